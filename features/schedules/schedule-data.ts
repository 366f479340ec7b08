import type { ApiClient } from '@/core/api/client';
import { asDtoList } from '@/core/api/dto';
import {
  type DataCache,
  KEPT_FRESH,
  lerAgora,
  type QueryOptions,
  refreshMemberQueries,
} from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { escalaPath, escalasPath } from '@/core/data/schedule-months';
import { availabilityKeys } from '@/features/schedules/disponibilidade/availability-data';
import {
  canRespondToScheduleLine,
  type LinhaDaEscala,
  mapLinhaDaEscalaDto,
  type RespostaDaEscala,
  validateScheduleResponse,
} from '@/features/schedules/linha-da-escala';

const linhas = (scope: MemberScope, ministerioId: string) =>
  ministryShellKeys.tab(scope, ministerioId, 'escala');

export const scheduleKeys = {
  ministry: linhas,
  /** With a line for each schedule that has nobody yet. */
  ministryComVazias: (scope: MemberScope, ministerioId: string) =>
    [...linhas(scope, ministerioId), 'com-vazias'] as const,
};

export const SCHEDULE_TABLES = ['escalas', 'eventos', 'pessoas', 'funcoes_ministerio'] as const;

export type LeituraDasLinhas = {
  /** Also the schedules that have nobody yet. */
  incluirVazias?: boolean;
};

export async function fetchMinistrySchedule(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
  { incluirVazias = false }: LeituraDasLinhas = {},
): Promise<LinhaDaEscala[]> {
  const path = `${escalasPath(ministerioId)}${incluirVazias ? '?incluir_vazias=true' : ''}`;
  return asDtoList(await lerAgora(api, path, signal)).map(mapLinhaDaEscalaDto);
}

export const ministryScheduleOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  { incluirVazias = false }: LeituraDasLinhas = {},
): QueryOptions<LinhaDaEscala[]> => ({
  queryKey: incluirVazias
    ? scheduleKeys.ministryComVazias(scope, ministerioId)
    : scheduleKeys.ministry(scope, ministerioId),
  queryFn: async ({ signal }) =>
    scope.access === 'member' && ministerioId !== ''
      ? fetchMinistrySchedule(api, ministerioId, signal, { incluirVazias })
      : [],
  ...KEPT_FRESH,
  meta: { tabelas: SCHEDULE_TABLES },
});

export const SO_A_PROPRIA_ESCALA = 'Você só pode responder à sua própria escala.';

export type RespostaParaEnviar = {
  ministerioId: string;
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
  { ministerioId, escalaId, resposta, line, expectedPessoaId, signal }: RespostaParaEnviar,
): Promise<void> {
  const propria = line
    ? line.escalaId === escalaId && canRespondToScheduleLine(line, expectedPessoaId)
    : expectedPessoaId !== '';
  if (!propria) throw new Error(SO_A_PROPRIA_ESCALA);
  const path = escalaPath(ministerioId, escalaId);
  await api.patchPath(path, validateScheduleResponse(resposta), { signal });
}

/** What an answer to a schedule changes. */
const chavesDaResposta = (scope: MemberScope, ministerioId: string) => [
  scheduleKeys.ministry(scope, ministerioId),
  scheduleKeys.ministryComVazias(scope, ministerioId),
  memberKeys.home(scope),
  availabilityKeys.mine(scope),
];

/** Reads again what an answer to a schedule changes. */
export const invalidateScheduleRelatedQueries = (
  cache: DataCache,
  scope: MemberScope,
  ministerioId: string,
  isAlive: () => boolean,
): Promise<void> => refreshMemberQueries(cache, chavesDaResposta(scope, ministerioId), isAlive);

/** The same without reading now: what the screens show is read again once the server answers. */
export async function marcarEscalasVelhas(
  cache: DataCache,
  scope: MemberScope,
  ministerioId: string,
): Promise<void> {
  await Promise.all(
    chavesDaResposta(scope, ministerioId).map((queryKey) =>
      cache.invalidateQueries({ queryKey, exact: true, refetchType: 'none' }),
    ),
  );
}
