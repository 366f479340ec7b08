/*
 * Puts the contributions tab into a ministry: a probe that says whether there is anything to show,
 * and the screen behind it. The probe reads the year that the church chooses, reports a boolean
 * through `onValue` and draws nothing. The screen reads nothing itself and hands ministry, person
 * and colour to the panel. Without `areaDoMembro` the probe reports false and the screen stays
 * empty.
 */
import { useEffect, useLayoutEffect } from 'react';
import { churchToday } from '@/core/domain/church-time';
import { ContributionsPanel } from '@/features/finance/contribuicoes/ContributionsPanel';
import { contributionsKey } from '@/features/finance/contribuicoes/dados';
import { useContributionQuery } from '@/features/finance/contribuicoes/leitura';
import {
  type MinistryTabEntry,
  type MinistryTabProbe,
  type MinistryTabScreenProps,
  useMinistryShell,
} from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { useChurchToday } from '@/session/use-church-today';

/** What a member owes and gives in one ministry. */
function MinistryContributionsScreen({ ministry, permissions }: MinistryTabScreenProps) {
  const { scope, user } = useMinistryShell();
  // A scope left from another user draws nothing, so that the panel never joins one person's scope
  // to another's `pessoaId`.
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
  const { ministry, permissions, user, cache, scope } = context;
  const { pessoaId = null } = user;
  const leitura = useContributionQuery(ministry.id, pessoaId, undefined, permissions.areaDoMembro);
  // What is owed changes with the month, though nobody has written anything.
  const hoje = useChurchToday();
  // The church's day of the last read; without data it is undefined, and nothing is asked again.
  const lidoEm = leitura?.data && churchToday(leitura.dataUpdatedAt);
  /** Each day once more while it can't be read. */
  const reler = lidoEm !== undefined && lidoEm.slice(0, 7) !== hoje.slice(0, 7) && hoje;
  // `reler` is today's date, not just true, so it changes daily: read on 2027-03-31, it becomes
  // '2027-04-01', then '2027-04-02' if that read failed. A read in April makes it false.
  useEffect(() => {
    if (reler) {
      cache.invalidateQueries({ queryKey: contributionsKey(scope, ministry.id, pessoaId) });
    }
  }, [reler, cache, scope, ministry.id, pessoaId]);
  const temAlgo = permissions.areaDoMembro && leitura?.data?.temAlgo === true;
  // Without a dependency list it reports after each render, before the screen is painted.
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
