import type { ApiClient } from '@/core/api/client';
import { asStringList, type Dto, numero, texto, textoCru } from '@/core/api/dto';
import { ministryAgendaOptions } from '@/core/data/agenda';
import { ALWAYS_OLD, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { churchDay, wallHour } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';

/** A meeting of one ministry as its people see it. */
export type MinistryMeeting = {
  id: string;
  ministerioId: string;
  titulo: string;
  descricao?: string;
  /** The church's day. */
  data: string;
  /** HH:MM; empty for none. */
  hora: string;
  local?: string;
  mapsUrl?: string;
  categoria?: string;
  cancelado: boolean;
  /** Missing where there is room for all. */
  vagas?: number;
  serieId?: string;
  confirmadasPessoaIds: readonly string[];
  ministerioCor?: string;
};

const lugares = (valor: unknown): number | undefined =>
  Math.max(0, Math.floor(numero(valor) ?? 0)) || undefined;

export const ehDoMinisterio = ({ ministerio_id }: Dto, ministryId: string): boolean =>
  texto(ministerio_id) === ministryId;

export const mapMinistryMeetingDto = (dto: Dto): MinistryMeeting => ({
  id: textoCru(dto.id) ?? '',
  ministerioId: texto(dto.ministerio_id) ?? '',
  titulo: textoCru(dto.titulo) ?? '',
  descricao: texto(dto.descricao),
  data: churchDay(textoCru(dto.data)),
  hora: wallHour(textoCru(dto.hora)) ?? '',
  local: texto(dto.local),
  mapsUrl: texto(dto.maps_url),
  categoria: texto(dto.categoria),
  cancelado: dto.cancelado === true,
  vagas: lugares(dto.vagas),
  serieId: texto(dto.serie_id),
  confirmadasPessoaIds: Array.isArray(dto.confirmadas_pessoa_ids)
    ? asStringList(dto.confirmadas_pessoa_ids)
    : [],
  ministerioCor: texto(dto.ministerio_cor),
});

/** The agenda's own list of all ministries, read anew at each opening: others answer all the time. */
export const nativeMinistryMeetingsOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<Dto[]> => ({ ...ministryAgendaOptions(api, scope), staleTime: ALWAYS_OLD });

const portugues = new Intl.Collator('pt-BR');

/**
 * The ministry's meetings by day. From today on the early ones come first, and before that the late ones.
 */
export function selectMinistryMeetings(
  linhas: readonly Dto[],
  ministryId: string,
  hoje: string,
): MinistryMeeting[] {
  return linhas
    .filter((dto) => ehDoMinisterio(dto, ministryId))
    .map(mapMinistryMeetingDto)
    .filter(({ data }) => data !== '')
    .sort((a, b) => {
      const porHora = comparar(a.hora, b.hora) * (a.data < hoje ? -1 : 1);
      return (
        comparar(a.data, b.data) ||
        porHora ||
        portugues.compare(a.titulo, b.titulo) ||
        comparar(a.id, b.id)
      );
    });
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
