/*
 * Reads and writes the member's unavailability periods, the servir-junto wish and the availability
 * requests over the API, and describes the reads to the query cache. Each read is a fetch function
 * wrapped in options with a key under the member's scope; for anyone but a member the query
 * function gives an empty value without a request. The functions that send a change don't touch
 * the cache, so their callers have to update or invalidate it. The last function does that for
 * everything that hangs on the periods.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import {
  type DataCache,
  KEPT_FRESH,
  lerAgora,
  type QueryOptions,
  refreshMemberQueries,
} from '@/core/data/data-cache';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import {
  type Indisponibilidade,
  type IndisponibilidadeCriada,
  mapIndisponibilidadeCriadaDto,
  mapIndisponibilidadeDto,
  type NovaIndisponibilidade,
} from '@/features/schedules/disponibilidade/indisponibilidade';
import {
  mapPedidoDeDisponibilidadeDto,
  type PedidoDeDisponibilidade,
} from '@/features/schedules/disponibilidade/pedido-de-disponibilidade';
import {
  mapServirJuntoDto,
  type ServirJunto,
} from '@/features/schedules/disponibilidade/servir-junto';

export const availabilityKeys = {
  // A prefix of `mine`, so a filter on it that isn't exact reaches the list too.
  all: (scope: MemberScope) => [...memberKeys.scope(scope), 'availability'] as const,
  mine: (scope: MemberScope) => [...memberKeys.scope(scope), 'availability', 'mine'] as const,
};

export const servirJuntoKeys = {
  mine: (scope: MemberScope) => [...memberKeys.scope(scope), 'servir-junto'] as const,
};

export const disponibilidadeKeys = {
  mine: (scope: MemberScope) => [...memberKeys.scope(scope), 'disponibilidade'] as const,
};

const AVAILABILITY_TABLES = ['indisponibilidades', 'escalas', ...TABELAS_DA_IDENTIDADE] as const;

const SERVIR_JUNTO_TABLES = ['pessoas'] as const;

const DISPONIBILIDADE_TABLES = [
  'pedidos_disponibilidade',
  'respostas_disponibilidade',
  'eventos',
  'indisponibilidades',
] as const;

const MINHAS_INDISPONIBILIDADES = '/api/indisponibilidades/minhas';

export async function fetchMyAvailability(
  api: ApiClient,
  signal?: AbortSignal,
): Promise<Indisponibilidade[]> {
  const reply = await lerAgora(api, MINHAS_INDISPONIBILIDADES, signal);
  // A null reply becomes an empty list, but an object in place of the list throws. A broken reply
  // is thus a failed read and can't pass for a member without periods.
  return asDtoList(reply).map(mapIndisponibilidadeDto);
}

export const myAvailabilityOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<Indisponibilidade[]> => ({
  queryKey: availabilityKeys.mine(scope),
  // The signal comes from the cache and is handed on, so cancelling the query can also stop the
  // request.
  queryFn: async ({ signal }) =>
    scope.access === 'member' ? fetchMyAvailability(api, signal) : [],
  ...KEPT_FRESH,
  meta: { tabelas: AVAILABILITY_TABLES },
});

export async function markMyAvailability(
  api: ApiClient,
  { dataInicio, dataFim, motivo }: NovaIndisponibilidade,
  signal?: AbortSignal,
): Promise<IndisponibilidadeCriada> {
  const body = { data_inicio: dataInicio, data_fim: dataFim, motivo };
  // The reply is one record that holds both the new period and the days freed by it, so it isn't
  // read as a list.
  const reply = await api.post(MINHAS_INDISPONIBILIDADES, body, { signal });
  return mapIndisponibilidadeCriadaDto(umRegistro(reply));
}

export async function deleteMyAvailability(
  api: ApiClient,
  id: string,
  signal?: AbortSignal,
): Promise<void> {
  // Resolves to nothing. The caller takes the period out of the cached list once this has
  // succeeded.
  await api.removePath(`${MINHAS_INDISPONIBILIDADES}/${segmento(id)}`, { signal });
}

const SERVIR_JUNTO = '/api/me/servir-junto';

export async function fetchServirJunto(api: ApiClient, signal?: AbortSignal): Promise<ServirJunto> {
  return mapServirJuntoDto(umRegistro(await lerAgora(api, SERVIR_JUNTO, signal)));
}

/** Null for a visitor, who serves nowhere. */
export const servirJuntoOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<ServirJunto | null> => ({
  queryKey: servirJuntoKeys.mine(scope),
  queryFn: async ({ signal }) => (scope.access === 'member' ? fetchServirJunto(api, signal) : null),
  ...KEPT_FRESH,
  meta: { tabelas: SERVIR_JUNTO_TABLES },
});

export async function setServirJunto(
  api: ApiClient,
  ativo: boolean,
  signal?: AbortSignal,
): Promise<ServirJunto> {
  // The reply goes through the same mapper as the read, so a caller can put the result straight
  // into the cache under the same key.
  return mapServirJuntoDto(umRegistro(await api.putPath(SERVIR_JUNTO, { ativo }, { signal })));
}

const MINHA_DISPONIBILIDADE = '/api/minha-disponibilidade';

export async function fetchMeusPedidosDeDisponibilidade(
  api: ApiClient,
  signal?: AbortSignal,
): Promise<PedidoDeDisponibilidade[]> {
  const reply = await lerAgora(api, MINHA_DISPONIBILIDADE, signal);
  return asDtoList(reply).map(mapPedidoDeDisponibilidadeDto);
}

export const disponibilidadeOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<PedidoDeDisponibilidade[]> => ({
  queryKey: disponibilidadeKeys.mine(scope),
  queryFn: async ({ signal }) =>
    scope.access === 'member' ? fetchMeusPedidosDeDisponibilidade(api, signal) : [],
  ...KEPT_FRESH,
  meta: { tabelas: DISPONIBILIDADE_TABLES },
});

/** `pode`: the events at which the member can serve; all others of the request count as "nao". */
export async function responderDisponibilidade(
  api: ApiClient,
  pedidoId: string,
  pode: readonly string[],
  signal?: AbortSignal,
): Promise<PedidoDeDisponibilidade | undefined> {
  const path = `${MINHA_DISPONIBILIDADE}/${segmento(pedidoId)}`;
  const reply = await api.putPath(path, { pode }, { signal });
  // An empty reply, such as a 204, gives undefined: the answer was accepted, but the caller has to
  // read the request again to show it.
  return reply ? mapPedidoDeDisponibilidadeDto(umRegistro(reply)) : undefined;
}

/** Reads again what a change of the member's unavailability changes, in every ministry. */
export async function invalidateAvailabilityRelatedQueries(
  cache: DataCache,
  scope: MemberScope,
  isAlive: () => boolean,
): Promise<void> {
  const cabeca = ministryShellKeys.all(scope);
  const escalas = {
    queryKey: cabeca,
    // Picks keys by position after the common head. With a head of length n, position n must be
    // 'ministry' and n + 2 must be 'escala'; n + 1 is left open, which is how one filter reaches
    // every ministry. A new schedule key has to keep this shape, or it stays old after a change.
    predicate: ({ queryKey }: { queryKey: readonly unknown[] }) =>
      queryKey[cabeca.length] === 'ministry' && queryKey[cabeca.length + 2] === 'escala',
  };
  // A read already under way could finish with the schedules of before and pass for fresh, so it
  // is cancelled ahead of the invalidation. isAlive is asked again after that wait, since the
  // answer may have changed meanwhile.
  const relerEscalas = async () => {
    if (!isAlive()) return;
    await cache.cancelQueries(escalas);
    if (isAlive()) await cache.invalidateQueries(escalas);
  };
  // The list and the home are named by their keys, while the schedules are found by the shape of
  // theirs. Neither depends on the other, so they run side by side.
  await Promise.all([
    refreshMemberQueries(cache, [availabilityKeys.mine(scope), memberKeys.home(scope)], isAlive),
    relerEscalas(),
  ]);
}
