import { useContext } from 'react';
import type { ApiClient } from '@/core/api/client';
import type { QueryOptions } from '@/core/data/data-cache';
import { teamQueryKeys } from '@/core/data/equipe';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { useAcao } from '@/design/feedback/acao';
import { temDireito, useGestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import {
  equipeDaGestaoOptions,
  funcoesDaGestaoOptions,
  pedidosParaServirOptions,
} from '@/features/team/equipe/dados';
import { useConsulta, useOpcoes } from '@/session/leitura';
import { MemberResourcesContext } from '@/session/member-resources';

type Opcoes<T> = (api: ApiClient, scope: MemberScope, ministerioId: string) => QueryOptions<T[]>;

/** For who may write in the ministry; else nothing is read. */
function useLista<T>(ministerioId: string, opcoes: Opcoes<T>) {
  const { gestao } = useGestao(ministerioId);
  return useConsulta(
    useOpcoes(temDireito(gestao) && (({ api, scope }) => opcoes(api, scope, ministerioId))),
  );
}

export const useEquipeDaGestao = (ministerioId: string) =>
  useLista(ministerioId, equipeDaGestaoOptions);

export const useFuncoesDaGestao = (ministerioId: string) =>
  useLista(ministerioId, funcoesDaGestaoOptions);

export const usePedidosParaServir = (ministerioId: string) =>
  useLista(ministerioId, pedidosParaServirOptions);

/** Runs what changes a team, and reads again wherever that shows. */
export function useAcaoDaEquipe(
  ministerioId: string,
  reserva = 'Não foi possível salvar. Verifique a conexão e tente de novo.',
) {
  const scope = useContext(MemberResourcesContext)?.scope;
  const reler = useReler(
    ministerioId,
    // The list of ministries counts the people, and says whom they are led by.
    scope ? [teamQueryKeys.base(scope, ministerioId), ministryShellKeys.list(scope)] : [],
  );
  return useAcao(reler, reserva);
}
