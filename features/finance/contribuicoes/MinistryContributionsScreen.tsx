import { useLayoutEffect } from 'react';
import { ContributionsPanel } from '@/features/finance/contribuicoes/ContributionsPanel';
import { useContributionQuery } from '@/features/finance/contribuicoes/leitura';
import {
  type MinistryTabEntry,
  type MinistryTabProbe,
  type MinistryTabScreenProps,
  useMinistryShell,
} from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';

/** What a member owes and gives in one ministry. */
function MinistryContributionsScreen({ ministry, permissions }: MinistryTabScreenProps) {
  const { scope, user } = useMinistryShell();
  if (scope?.access !== 'member' || scope.userId !== user?.id || !permissions.areaDoMembro) {
    return null;
  }
  return (
    <ContributionsPanel
      key={JSON.stringify([scope, ministry.id, user.pessoaId])}
      ministryId={ministry.id}
      personId={user.pessoaId ?? null}
      ministryColor={ministry.cor}
    />
  );
}

/** The tab is there for who has something in the ministry's books. */
const ContributionsAvailability: MinistryTabProbe<boolean> = ({ context, onValue }) => {
  const { ministry, permissions, user } = context;
  const leitura = useContributionQuery(
    ministry.id,
    user.pessoaId ?? null,
    undefined,
    permissions.areaDoMembro,
  );
  const temAlgo = permissions.areaDoMembro && leitura?.data?.temAlgo === true;
  useLayoutEffect(() => onValue(temAlgo));
  return null;
};

export const ministryTab: MinistryTabEntry = {
  id: 'contribuicoes',
  label: MINISTRY_TAB_LABELS.contribuicoes,
  ready: true,
  Availability: ContributionsAvailability,
  Screen: MinistryContributionsScreen,
};
