/*
 * Gives members the notices that are on the air in one ministry, and says who may read them. The
 * query reads the notices, keeps those of the ministry that cover the church's current day, and
 * sorts them. What is cached is therefore already cut to the day of the reading; a new day shows
 * only after another read.
 */
import type { ApiClient } from '@/core/api/client';
import { ApiError } from '@/core/api/errors';
import { type QueryOptions, READ_EACH_TIME } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { churchToday, instantOf } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import { permissoesDe } from '@/core/domain/permissions';
import type { User } from '@/core/domain/user';
import { avisos } from '@/features/communication/avisos/dados';
import type { Aviso } from '@/features/communication/registros';
import { canAccessMemberMinistryList } from '@/features/ministry-shell/access';
import type { MinistryPermissions } from '@/features/ministry-shell/context';

export const noticeKeys = {
  ministry: (scope: MemberScope, ministerioId: string) =>
    ministryShellKeys.tab(scope, ministerioId, 'avisos'),
};

export const NOTICE_TABLES = ['avisos'] as const;

/** On the air on that day; both ends count. */
export const noticeOnAir = (
  { ativo, inicioEm, fimEm }: Pick<Aviso, 'ativo' | 'inicioEm' | 'fimEm'>,
  dia: string,
): boolean => ativo && (!inicioEm || inicioEm <= dia) && (!fimEm || fimEm >= dia);

/**
 * Compares instants rather than texts, so that different time zones do not upset the order.
 */
function maisNovoPrimeiro(a: Aviso, b: Aviso): number {
  const [quandoA, quandoB] = [instantOf(a.criadoEm), instantOf(b.criadoEm)];
  // A missing instant makes this falsy, as do two equal ones. The texts are compared then, where
  // an empty date comes last, and finally the ids, so that the order stays the same at each read.
  const diferenca = quandoA && quandoB && quandoB - quandoA;
  return diferenca || comparar(b.criadoEm, a.criadoEm) || comparar(a.id, b.id);
}

/** The ministry's notices that are on the air, the newest first. */
export const selectMinistryNotices = (
  todos: readonly Aviso[],
  ministerioId: string,
  hoje: string,
): Aviso[] =>
  todos
    .filter((aviso) => aviso.ministerioId === ministerioId && noticeOnAir(aviso, hoje))
    .sort(maisNovoPrimeiro);

export const ministryNoticesOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<Aviso[]> => ({
  queryKey: noticeKeys.ministry(scope, ministerioId),
  // Without member access or without a ministry it gives an empty list and sends no request.
  // `churchToday()` runs after the `await`, so the day is that of the answer, not of the request.
  queryFn: async ({ signal }) =>
    scope.access === 'member' && ministerioId !== ''
      ? selectMinistryNotices(
          await avisos.ler(api, ministerioId, signal),
          ministerioId,
          churchToday(),
        )
      : [],
  ...READ_EACH_TIME,
});

/** An administrator reads the notices of a ministry only as one of its people. */
export const canReadMinistryNotices = (
  user: User | null,
  { ministerioId, areaDoMembro }: MinistryPermissions,
): boolean =>
  canAccessMemberMinistryList(user) &&
  areaDoMembro &&
  permissoesDe(user, ministerioId)?.areaDoMembro === true;

/**
 * Other failures, such as a 500 or a lost connection, say nothing about access and give false.
 */
export const isMinistryNoticesAccessError = (error: unknown): boolean =>
  error instanceof ApiError && [401, 403].includes(error.status);
