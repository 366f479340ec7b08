import type { UseQueryResult } from '@tanstack/react-query';
import type { ApiClient } from '@/core/api/client';
import { ApiError } from '@/core/api/errors';
import type { QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { temDireito, useGestao } from '@/features/management/gestao';
import { useConsulta, useOpcoes } from '@/session/leitura';
import { useRelerAoAparecer } from '@/session/use-reler-ao-aparecer';

/**
 * What only a ministry's leaders read; for anybody else nothing is asked. A screen that shows again
 * after a while reads it anew.
 */
export function useLeituraDaLideranca<T>(
  ministerioId: string,
  opcoes: (api: ApiClient, scope: MemberScope) => QueryOptions<T>,
): UseQueryResult<T> | undefined {
  const { gestao } = useGestao(ministerioId);
  const pode = temDireito(gestao);
  useRelerAoAparecer((api, scope) => (pode ? [opcoes(api, scope)] : []));
  return useConsulta(useOpcoes(pode && (({ api, scope }) => opcoes(api, scope)))).result;
}

/** Why a leaders' read failed; `texto` unless the church refused it. */
export const textoDoErroDeLeitura = (erro: unknown, texto: string): string =>
  erro instanceof ApiError && (erro.status === 403 || erro.status === 404)
    ? 'Só quem lidera este ministério vê esta parte.'
    : texto;
