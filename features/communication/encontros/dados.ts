import type { ApiClient } from '@/core/api/client';
import { type Dto, texto } from '@/core/api/dto';
import { ministryAgendaOptions } from '@/core/data/agenda';
import { ALWAYS_OLD, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { collator } from '@/core/domain/collator';
import { comparar } from '@/core/domain/comparar';
import { somarDias } from '@/core/domain/datas';
import { type Periodo, periodoDoFiltro } from '@/core/domain/meses';
import { type MinistryMeeting, mapMinistryMeetingDto } from '@/features/communication/registros';

export const ehDoMinisterio = ({ ministerio_id }: Dto, ministerioId: string): boolean =>
  texto(ministerio_id) === ministerioId;

/** The agenda's own list of all ministries, read anew at each opening: others answer all the time. */
export const nativeMinistryMeetingsOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<Dto[]> => ({ ...ministryAgendaOptions(api, scope), staleTime: ALWAYS_OLD });

/**
 * The ministry's meetings by day. From today on the early ones come first, and before that the late ones.
 */
export function selectMinistryMeetings(
  linhas: readonly Dto[],
  ministerioId: string,
  hoje: string,
): MinistryMeeting[] {
  return linhas
    .filter((dto) => ehDoMinisterio(dto, ministerioId))
    .map(mapMinistryMeetingDto)
    .filter(({ data }) => data !== '')
    .sort((a, b) => {
      const porHora = comparar(a.hora, b.hora) * (a.data < hoje ? -1 : 1);
      return (
        comparar(a.data, b.data) ||
        porHora ||
        collator.compare(a.titulo, b.titulo) ||
        comparar(a.id, b.id)
      );
    });
}

type MeetingFilter = {
  /** Without it all that are to come, whatever the period. */
  scope?: 'proximos' | 'passados';
  period?: 'todos' | '7dias' | 'semana' | 'mes';
  /** YYYY-MM; this month, unless told otherwise. */
  month?: string;
};

/**
 * Of meetings that `selectMinistryMeetings` gives, those to come or those that have been, the latest day
 * first, all or within a period. What has been is cut by months only.
 */
export function filterMeetings(
  encontros: readonly MinistryMeeting[],
  hoje: string,
  { scope, period = 'todos', month }: MeetingFilter,
): { meetings: MinistryMeeting[]; periodRange?: Periodo } {
  const passados = scope === 'passados';
  const meetings = passados
    ? encontros.filter(({ data }) => data < hoje).sort((a, b) => comparar(b.data, a.data))
    : encontros.filter(({ data }) => data >= hoje);
  if (passados ? period !== 'mes' : !scope || period === 'todos') return { meetings };

  const { de, ate } = periodoDoFiltro(period, hoje, month || hoje.slice(0, 7));
  const periodRange = {
    de: !passados && period === 'mes' && de < hoje ? hoje : de,
    ate: passados && ate >= hoje ? somarDias(hoje, -1) : ate,
  };
  return {
    meetings: meetings.filter(({ data }) => data >= periodRange.de && data <= periodRange.ate),
    periodRange,
  };
}

export type DiaDeEncontros = { dia: string; itens: MinistryMeeting[] };

export function groupMeetingsByDay(encontros: readonly MinistryMeeting[]): DiaDeEncontros[] {
  const dias = new Map<string, MinistryMeeting[]>();
  for (const encontro of encontros) {
    dias.set(encontro.data, [...(dias.get(encontro.data) ?? []), encontro]);
  }
  return [...dias].map(([dia, itens]) => ({ dia, itens }));
}

/** How many are coming, and whether there is still room for this person. */
export function getMeetingCapacityState(
  { confirmadasPessoaIds, vagas }: Pick<MinistryMeeting, 'confirmadasPessoaIds' | 'vagas'>,
  pessoaId: string | undefined,
) {
  const confirmadas = new Set(confirmadasPessoaIds);
  const isConfirmedByMe = pessoaId !== undefined && confirmadas.has(pessoaId);
  return {
    confirmedCount: confirmadas.size,
    vagas,
    isConfirmedByMe,
    isFull: vagas !== undefined && confirmadas.size >= vagas && !isConfirmedByMe,
  };
}
