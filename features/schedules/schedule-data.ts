import type { ApiClient } from '@/core/api/client';
import { asDtoList, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import {
  type DataCache,
  KEPT_FRESH,
  lerAgora,
  type QueryOptions,
  refreshMemberQuery,
} from '@/core/data/data-cache';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { ministryPath, ministryShellKeys } from '@/core/data/ministries';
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
import {
  canRespondToScheduleLine,
  type LinhaDaEscala,
  mapLinhaDaEscalaDto,
  type RespostaDaEscala,
  validateScheduleResponse,
} from '@/features/schedules/linha-da-escala';

const linhas = (scope: MemberScope, ministryId: string) =>
  ministryShellKeys.tab(scope, ministryId, 'escala');

export const scheduleKeys = {
  ministry: linhas,
  /** With a line for each schedule that has nobody yet. */
  ministryComVazias: (scope: MemberScope, ministryId: string) =>
    [...linhas(scope, ministryId), 'com-vazias'] as const,
};

export const availabilityKeys = {
  all: (scope: MemberScope) => [...memberKeys.scope(scope), 'availability'] as const,
  mine: (scope: MemberScope) => [...memberKeys.scope(scope), 'availability', 'mine'] as const,
};

export const servirJuntoKeys = {
  mine: (scope: MemberScope) => [...memberKeys.scope(scope), 'servir-junto'] as const,
};

export const disponibilidadeKeys = {
  mine: (scope: MemberScope) => [...memberKeys.scope(scope), 'disponibilidade'] as const,
};

export const SCHEDULE_TABLES = ['escalas', 'eventos', 'pessoas', 'funcoes_ministerio'] as const;

export const AVAILABILITY_TABLES = [
  'indisponibilidades',
  'escalas',
  ...TABELAS_DA_IDENTIDADE,
] as const;

export const SERVIR_JUNTO_TABLES = ['pessoas'] as const;

export const DISPONIBILIDADE_TABLES = [
  'pedidos_disponibilidade',
  'respostas_disponibilidade',
  'eventos',
  'indisponibilidades',
] as const;

export type LeituraDasLinhas = {
  /** Also the schedules that have nobody yet. */
  incluirVazias?: boolean;
};

const escalasPath = (ministryId: string) => `${ministryPath(ministryId)}/escalas`;

export async function fetchMinistrySchedule(
  api: ApiClient,
  ministryId: string,
  signal?: AbortSignal,
  { incluirVazias = false }: LeituraDasLinhas = {},
): Promise<LinhaDaEscala[]> {
  const path = `${escalasPath(ministryId)}${incluirVazias ? '?incluir_vazias=true' : ''}`;
  return asDtoList(await lerAgora(api, path, signal)).map(mapLinhaDaEscalaDto);
}

export const ministryScheduleOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministryId: string,
  { incluirVazias = false }: LeituraDasLinhas = {},
): QueryOptions<LinhaDaEscala[]> => ({
  queryKey: incluirVazias
    ? scheduleKeys.ministryComVazias(scope, ministryId)
    : scheduleKeys.ministry(scope, ministryId),
  queryFn: async ({ signal }) =>
    scope.access === 'member' && ministryId !== ''
      ? fetchMinistrySchedule(api, ministryId, signal, { incluirVazias })
      : [],
  ...KEPT_FRESH,
});

export const SO_A_PROPRIA_ESCALA = 'Você só pode responder à sua própria escala.';

export type RespostaParaEnviar = {
  ministryId: string;
  escalaId: string;
  resposta: RespostaDaEscala;
  /** The line that is answered, where the caller has it. */
  line?: LinhaDaEscala;
  /** Who answers; it must be the line's person. */
  expectedPessoaId?: string;
  signal?: AbortSignal;
};

/** Answers for all roles that the member has in the schedule. */
export async function respondToMinistrySchedule(
  api: ApiClient,
  { ministryId, escalaId, resposta, line, expectedPessoaId, signal }: RespostaParaEnviar,
): Promise<void> {
  const propria = line
    ? line.escalaId === escalaId && canRespondToScheduleLine(line, expectedPessoaId)
    : expectedPessoaId !== '';
  if (!propria) throw new Error(SO_A_PROPRIA_ESCALA);
  const path = `${escalasPath(ministryId)}/${segmento(escalaId)}`;
  await api.patchPath(path, validateScheduleResponse(resposta), { signal });
}

const MINHAS_INDISPONIBILIDADES = '/api/indisponibilidades/minhas';

export async function fetchMyAvailability(
  api: ApiClient,
  signal?: AbortSignal,
): Promise<Indisponibilidade[]> {
  const reply = await lerAgora(api, MINHAS_INDISPONIBILIDADES, signal);
  return asDtoList(reply).map(mapIndisponibilidadeDto);
}

export const myAvailabilityOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<Indisponibilidade[]> => ({
  queryKey: availabilityKeys.mine(scope),
  queryFn: async ({ signal }) =>
    scope.access === 'member' ? fetchMyAvailability(api, signal) : [],
  ...KEPT_FRESH,
});

export async function markMyAvailability(
  api: ApiClient,
  { dataInicio, dataFim, motivo }: NovaIndisponibilidade,
  signal?: AbortSignal,
): Promise<IndisponibilidadeCriada> {
  const body = { data_inicio: dataInicio, data_fim: dataFim, motivo };
  const reply = await api.post(MINHAS_INDISPONIBILIDADES, body, { signal });
  return mapIndisponibilidadeCriadaDto(umRegistro(reply));
}

export async function deleteMyAvailability(
  api: ApiClient,
  id: string,
  signal?: AbortSignal,
): Promise<void> {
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
});

export async function setServirJunto(
  api: ApiClient,
  ativo: boolean,
  signal?: AbortSignal,
): Promise<ServirJunto> {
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
  return reply ? mapPedidoDeDisponibilidadeDto(umRegistro(reply)) : undefined;
}

/** After a write: a read that fails now stays marked old, and is no failure of the write. */
async function reler(
  cache: DataCache,
  chaves: readonly (readonly unknown[])[],
  isAlive: () => boolean,
): Promise<void> {
  await Promise.allSettled(chaves.map((chave) => refreshMemberQuery(cache, chave, isAlive)));
}

/** What an answer to a schedule changes. */
const chavesDaResposta = (scope: MemberScope, ministryId: string) => [
  scheduleKeys.ministry(scope, ministryId),
  scheduleKeys.ministryComVazias(scope, ministryId),
  memberKeys.home(scope),
  availabilityKeys.mine(scope),
];

/** Reads again what an answer to a schedule changes. */
export const invalidateScheduleRelatedQueries = (
  cache: DataCache,
  scope: MemberScope,
  ministryId: string,
  isAlive: () => boolean,
): Promise<void> => reler(cache, chavesDaResposta(scope, ministryId), isAlive);

/** The same without reading now: what the screens show is read again once the server answers. */
export async function marcarEscalasVelhas(
  cache: DataCache,
  scope: MemberScope,
  ministryId: string,
): Promise<void> {
  await Promise.all(
    chavesDaResposta(scope, ministryId).map((queryKey) =>
      cache.invalidateQueries({ queryKey, exact: true, refetchType: 'none' }),
    ),
  );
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
    predicate: ({ queryKey }: { queryKey: readonly unknown[] }) =>
      queryKey[cabeca.length] === 'ministry' && queryKey[cabeca.length + 2] === 'escala',
  };
  const relerEscalas = async () => {
    if (!isAlive()) return;
    await cache.cancelQueries(escalas);
    if (isAlive()) await cache.invalidateQueries(escalas);
  };
  await Promise.all([
    reler(cache, [availabilityKeys.mine(scope), memberKeys.home(scope)], isAlive),
    relerEscalas(),
  ]);
}
