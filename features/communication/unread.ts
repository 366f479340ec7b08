import { useContext, useEffect, useEffectEvent } from 'react';
import { type NaoLidas, naoLidasOptions } from '@/core/data/conversations';
import { onAppActivity } from '@/platform/app-activity';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';

/** How many messages the member has not read; nothing while they aren't known or not wanted. */
export function useNaoLidas(ligado = true): NaoLidas | undefined {
  const membro = useContext(MemberResourcesContext)?.scope.access === 'member';
  const totais = useMemberQuery(ligado && membro ? naoLidasOptions : undefined);
  const aoVoltar = useEffectEvent(() => {
    if (totais?.isStale) totais.refetch();
  });
  useEffect(
    () =>
      onAppActivity((atividade) => {
        if (atividade === 'active') aoVoltar();
      }),
    [],
  );
  return totais?.data;
}
