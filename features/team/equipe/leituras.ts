import { useContext } from 'react';
import { teamQueryKeys } from '@/core/data/equipe';
import { ministryShellKeys } from '@/core/data/ministries';
import { useAcao } from '@/design/feedback/acao';
import { useLeituraDaGestao, useReler } from '@/features/management/leitura';
import {
  equipeDaGestaoOptions,
  funcoesDaGestaoOptions,
  pedidosParaServirOptions,
} from '@/features/team/equipe/dados';
import { MemberResourcesContext } from '@/session/member-resources';

export const useEquipeDaGestao = (ministerioId: string) =>
  useLeituraDaGestao(ministerioId, equipeDaGestaoOptions);

export const useFuncoesDaGestao = (ministerioId: string) =>
  useLeituraDaGestao(ministerioId, funcoesDaGestaoOptions);

export const usePedidosParaServir = (ministerioId: string) =>
  useLeituraDaGestao(ministerioId, pedidosParaServirOptions);

/** Reads again wherever a change of the team shows. */
export function useRelerEquipe(ministerioId: string) {
  const scope = useContext(MemberResourcesContext)?.scope;
  return useReler(
    ministerioId,
    // The list of ministries counts the people, and says whom they are led by.
    scope ? [teamQueryKeys.base(scope, ministerioId), ministryShellKeys.list(scope)] : [],
  );
}

/** Runs what changes a team. */
export const useAcaoDaEquipe = (
  ministerioId: string,
  reserva = 'Não foi possível salvar. Verifique a conexão e tente de novo.',
) => useAcao(useRelerEquipe(ministerioId), reserva);
