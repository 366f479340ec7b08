import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, texto, textoCru } from '@/core/api/dto';
import { ApiError } from '@/core/api/errors';
import { lerAgora, type QueryOptions, READ_EACH_TIME } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { churchToday, instantOf } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import { permissoesDe } from '@/core/domain/permissions';
import type { User } from '@/core/domain/user';
import { canAccessMemberMinistryList } from '@/features/ministry-shell/access';
import type { MinistryPermissions } from '@/features/ministry-shell/context';

export type MinistryNotice = {
  id: string;
  ministerioId?: string;
  titulo: string;
  corpo: string;
  /** Empty when the server doesn't say. */
  criadoEm: string;
  /** Set only on one that was switched off. */
  ativo?: false;
  inicioEm?: string;
  fimEm?: string;
};

export const noticeKeys = {
  ministry: (scope: MemberScope, ministryId: string) =>
    ministryShellKeys.tab(scope, ministryId, 'avisos'),
};

export const NOTICE_TABLES = ['avisos'] as const;

function mapMinistryNoticeDto(dto: Dto): MinistryNotice | undefined {
  const id = texto(dto.id);
  if (!id) return undefined;
  return {
    id,
    ministerioId: texto(dto.ministerio_id),
    titulo: textoCru(dto.titulo) ?? '',
    corpo: textoCru(dto.corpo) ?? '',
    criadoEm: texto(dto.criado_em) ?? texto(dto.created_at) ?? '',
    ativo: dto.ativo === false ? false : undefined,
    inicioEm: textoCru(dto.inicio_em) || undefined,
    fimEm: textoCru(dto.fim_em) || undefined,
  };
}

/** On the air on that day; both ends count. */
export const noticeOnAir = (
  { ativo, inicioEm, fimEm }: { ativo?: boolean; inicioEm?: string; fimEm?: string },
  dia: string,
): boolean => ativo !== false && (!inicioEm || inicioEm <= dia) && (!fimEm || fimEm >= dia);

function maisNovoPrimeiro(a: MinistryNotice, b: MinistryNotice): number {
  const [quandoA, quandoB] = [instantOf(a.criadoEm), instantOf(b.criadoEm)];
  const diferenca = quandoA && quandoB && quandoB - quandoA;
  return diferenca || comparar(b.criadoEm, a.criadoEm) || comparar(a.id, b.id);
}

/** The ministry's notices that are on the air, the newest first. */
export const selectMinistryNotices = (
  avisos: readonly MinistryNotice[],
  ministryId: string,
  hoje: string,
): MinistryNotice[] =>
  avisos
    .filter((aviso) => aviso.ministerioId === ministryId && noticeOnAir(aviso, hoje))
    .sort(maisNovoPrimeiro);

async function fetchMinistryNotices(
  api: ApiClient,
  ministryId: string,
  signal?: AbortSignal,
): Promise<MinistryNotice[]> {
  const reply = await lerAgora(api, '/api/avisos?orderBy=criado_em&desc=true', signal);
  const avisos = asDtoList(reply).flatMap((dto) => mapMinistryNoticeDto(dto) ?? []);
  return selectMinistryNotices(avisos, ministryId, churchToday());
}

export const ministryNoticesOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministryId: string,
): QueryOptions<MinistryNotice[]> => ({
  queryKey: noticeKeys.ministry(scope, ministryId),
  queryFn: async ({ signal }) =>
    scope.access === 'member' && ministryId !== ''
      ? fetchMinistryNotices(api, ministryId, signal)
      : [],
  ...READ_EACH_TIME,
});

/** An administrator reads the notices of a ministry only as one of its people. */
export const canReadMinistryNotices = (
  user: User | null,
  { ministryId, areaDoMembro }: MinistryPermissions,
): boolean =>
  canAccessMemberMinistryList(user) &&
  areaDoMembro &&
  permissoesDe(user, ministryId)?.areaDoMembro === true;

export const isMinistryNoticesAccessError = (error: unknown): boolean =>
  error instanceof ApiError && [401, 403].includes(error.status);
