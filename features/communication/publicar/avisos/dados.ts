/*
 * Reads and writes notices for those who manage a ministry, and translates between the church's
 * rows and `Aviso`. Reading drops unusable rows, keeps one ministry and sorts; writing sends the
 * whole row, with empty days turned into null. An existing notice takes its id, dates and author
 * along on each write, which is what lets `recriarAviso` restore a deleted one from the object
 * alone. So keep the full `Aviso` until undoing is no longer offered.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, texto, textoCru } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { comparar } from '@/core/domain/comparar';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

export type CamposDoAviso = {
  titulo: string;
  corpo: string;
  ativo: boolean;
  /** First and last day on the air; empty for none. */
  inicioEm: string;
  fimEm: string;
};

/** A notice as its leaders see it: also switched off, ended or still to come. */
export type Aviso = CamposDoAviso & {
  id: string;
  ministerioId: string;
  /**
   * Falls back to `created_at` and then to an empty text. A row that had only `created_at` is thus
   * written back with both.
   */
  criadoEm: string;
  /**
   * Kept beside `criadoEm` so that it can be sent back as it came.
   */
  createdAt?: string;
  autorId?: string;
};

/**
 * Gives undefined for a row without an id or a ministry, as it could be neither addressed nor
 * assigned. Only an explicit false switches a notice off: a row without `ativo` counts as on.
 */
function mapearAviso(dto: Dto): Aviso | undefined {
  const [id, ministerioId] = [texto(dto.id), texto(dto.ministerio_id)];
  if (!id || !ministerioId) return undefined;
  return {
    id,
    ministerioId,
    titulo: textoCru(dto.titulo) ?? '',
    corpo: textoCru(dto.corpo) ?? '',
    ativo: dto.ativo !== false,
    inicioEm: texto(dto.inicio_em) ?? '',
    fimEm: texto(dto.fim_em) ?? '',
    criadoEm: texto(dto.criado_em) ?? texto(dto.created_at) ?? '',
    createdAt: texto(dto.created_at),
    autorId: texto(dto.autor_id),
  };
}

/**
 * Picks just these five fields, so a whole `Aviso` may be passed in and its id, dates and author
 * stay behind.
 */
export const camposDoAviso = ({
  titulo,
  corpo,
  ativo,
  inicioEm,
  fimEm,
}: CamposDoAviso): CamposDoAviso => ({
  titulo: titulo.trim(),
  corpo: corpo.trim(),
  ativo,
  inicioEm,
  fimEm,
});

/** The newest first. */
export async function lerAvisosDoMinisterio(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<Aviso[]> {
  // The request names no ministry, so the rows of others are removed here. `?? []` makes `flatMap`
  // skip rows that could not be mapped. Notices without a date sort last.
  return asDtoList(await lerAgora(api, '/api/avisos?orderBy=criado_em&desc=true', signal))
    .flatMap((dto) => mapearAviso(dto) ?? [])
    .filter((aviso) => aviso.ministerioId === ministerioId)
    .sort((a, b) => comparar(b.criadoEm, a.criadoEm));
}

export const chaveDosAvisos = (scope: MemberScope, ministerioId: string) =>
  chaveDaGestao({ scope }, ministerioId, 'avisos');

export const avisosDaGestaoOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<Aviso[]> => ({
  queryKey: chaveDosAvisos(scope, ministerioId),
  queryFn: ({ signal }) => lerAvisosDoMinisterio(api, ministerioId, signal),
  ...GOOD_FOR_A_MINUTE,
});

/**
 * The days are sent as null rather than left out, so that an end day that was removed is cleared
 * in the row too.
 */
const linhaDoAviso = (ministerioId: string, campos: CamposDoAviso) => ({
  ministerio_id: ministerioId,
  titulo: campos.titulo.trim(),
  corpo: campos.corpo.trim(),
  ativo: campos.ativo,
  inicio_em: campos.inicioEm || null,
  fim_em: campos.fimEm || null,
});

/** With what the church has given it, so that it stays the same notice. */
const linhaDoExistente = (aviso: Aviso, campos: CamposDoAviso) => ({
  id: aviso.id,
  ...linhaDoAviso(aviso.ministerioId, campos),
  criado_em: aviso.criadoEm || undefined,
  created_at: aviso.createdAt,
  autor_id: aviso.autorId,
});

export async function criarAviso(
  api: ApiClient,
  ministerioId: string,
  campos: CamposDoAviso,
): Promise<Aviso | undefined> {
  // The single answer is wrapped so that it passes through the same reader as a list. Undefined
  // means that the answer held no usable notice, not that nothing was created; a failed request
  // rejects instead.
  const [criado] = asDtoList([await api.post('/api/avisos', linhaDoAviso(ministerioId, campos))]);
  return criado && mapearAviso(criado);
}

export const salvarAviso = (api: ApiClient, aviso: Aviso, campos: CamposDoAviso) =>
  api.put(`/api/avisos/${segmento(aviso.id)}`, linhaDoExistente(aviso, campos));

export const apagarAviso = (api: ApiClient, id: string) =>
  api.delete(`/api/avisos/${segmento(id)}`);

/** Brings a deleted notice back, with its id, its age and its author. */
export const recriarAviso = (api: ApiClient, aviso: Aviso) =>
  api.post('/api/avisos', linhaDoExistente(aviso, aviso));
