import { useContext } from 'react';
import { naoLidasOptions } from '@/core/data/conversation-reads';
import type { NaoLidas } from '@/core/data/conversations';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';
import { useRelerAoAparecer } from '@/session/use-reler-ao-aparecer';

/** How many messages the member has not read; nothing while they aren't known or not wanted. */
export function useNaoLidas(ligado = true): NaoLidas | undefined {
  const membro = useContext(MemberResourcesContext)?.scope.access === 'member';
  const totais = useMemberQuery(ligado && membro ? naoLidasOptions : undefined);
  useRelerAoAparecer((...de) => (ligado && membro ? [naoLidasOptions(...de)] : []));
  return totais?.data;
}
