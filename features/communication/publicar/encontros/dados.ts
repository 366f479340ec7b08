import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, texto, textoCru, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { wallHour } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

export type CamposDoEncontro = {
  titulo: string;
  descricao: string;
  data: string;
  /** Empty for none. */
  hora: string;
  local: string;
  mapsUrl: string;
  categoria: string;
  /** 0 for as many as will come. */
  vagas: number;
  visibilidade: 'ministerio' | 'igreja';
  mostrarNoSite: boolean;
  cancelado: boolean;
};

/** A meeting as its leaders see it. */
export type Encontro = CamposDoEncontro & {
  id: string;
  ministerioId: string;
  serieId?: string;
  /** How many have said that they will come. */
  confirmadas: number;
};

function mapearEncontro(dto: Dto): Encontro | undefined {
  const [id, ministerioId] = [texto(dto.id), texto(dto.ministerio_id)];
  const data = textoCru(dto.data)?.slice(0, 10) ?? '';
  if (!id || !ministerioId || !/^\d{4}-\d{2}-\d{2}$/.test(data)) return undefined;
  return {
    id,
    ministerioId,
    titulo: textoCru(dto.titulo) ?? '',
    descricao: texto(dto.descricao) ?? '',
    data,
    hora: wallHour(textoCru(dto.hora)) ?? '',
    local: texto(dto.local) ?? '',
    mapsUrl: texto(dto.maps_url) ?? '',
    categoria: texto(dto.categoria) ?? '',
    vagas: Math.max(0, numero(dto.vagas) ?? 0),
    visibilidade: dto.visibilidade === 'igreja' ? 'igreja' : 'ministerio',
    mostrarNoSite: dto.mostrar_no_site === true,
    cancelado: dto.cancelado === true,
    serieId: texto(dto.serie_id),
    confirmadas: Array.isArray(dto.confirmadas_pessoa_ids) ? dto.confirmadas_pessoa_ids.length : 0,
  };
}

/** As the church keeps them: only what the whole church may see can be on the site. */
export const camposDoEncontro = ({
  titulo,
  descricao,
  data,
  hora,
  local,
  mapsUrl,
  categoria,
  vagas,
  visibilidade,
  mostrarNoSite,
  cancelado,
}: CamposDoEncontro): CamposDoEncontro => ({
  titulo: titulo.trim(),
  descricao: descricao.trim(),
  data,
  hora,
  local: local.trim(),
  mapsUrl: mapsUrl.trim(),
  categoria,
  vagas,
  visibilidade,
  mostrarNoSite: visibilidade === 'igreja' && mostrarNoSite,
  cancelado,
});

/** Those without an hour come first in their day. */
export const porDiaEHora = (a: Encontro, b: Encontro): number =>
  comparar(a.data, b.data) || comparar(a.hora, b.hora);

/** By day and hour. */
export async function lerEncontrosDoMinisterio(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<Encontro[]> {
  return asDtoList(await lerAgora(api, '/api/eventos-ministerio?orderBy=data', signal))
    .flatMap((dto) => mapearEncontro(dto) ?? [])
    .filter((encontro) => encontro.ministerioId === ministerioId)
    .sort(porDiaEHora);
}

export const chaveDosEncontros = (scope: MemberScope, ministerioId: string) =>
  chaveDaGestao({ scope }, ministerioId, 'agenda');

export const agendaDaGestaoOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<Encontro[]> => ({
  queryKey: chaveDosEncontros(scope, ministerioId),
  queryFn: ({ signal }) => lerEncontrosDoMinisterio(api, ministerioId, signal),
  ...GOOD_FOR_A_MINUTE,
});

function linhaDoEncontro(campos: CamposDoEncontro) {
  const { mapsUrl, mostrarNoSite, ...limpos } = camposDoEncontro(campos);
  return {
    ...limpos,
    descricao: limpos.descricao || null,
    maps_url: mapsUrl || null,
    vagas: limpos.vagas || null,
    mostrar_no_site: mostrarNoSite,
  };
}

const novaLinha = (ministerioId: string, campos: CamposDoEncontro) => ({
  ministerio_id: ministerioId,
  ...linhaDoEncontro({ ...campos, cancelado: false }),
});

/** Its id, unless the church doesn't say. */
export async function criarEncontro(
  api: ApiClient,
  ministerioId: string,
  campos: CamposDoEncontro,
): Promise<string | undefined> {
  const criado = await api.post('/api/eventos-ministerio', novaLinha(ministerioId, campos));
  return asDtoList([criado]).map(({ id }) => texto(id))[0];
}

export type DataPulada = { data: string; motivo: string };
export type ResultadoDaSerie = { serieId?: string; criados: number; pulados: DataPulada[] };

/** The same meeting on several days. The church may leave out some, and says why. */
export async function criarSerieDeEncontros(
  api: ApiClient,
  ministerioId: string,
  campos: CamposDoEncontro,
  datas: readonly string[],
): Promise<ResultadoDaSerie> {
  const modelo = novaLinha(ministerioId, campos);
  const { serie_id, criados, pulados } = umRegistro(
    await api.post('/api/eventos-ministerio/serie', { modelo, datas }),
  );
  return {
    serieId: texto(serie_id),
    criados: Array.isArray(criados) ? criados.length : 0,
    pulados: asDtoList(pulados).map(({ data, motivo }) => ({
      data: textoCru(data) ?? '',
      motivo: textoCru(motivo) ?? '',
    })),
  };
}

export const editarEncontro = (api: ApiClient, id: string, campos: CamposDoEncontro) =>
  api.patch(`/api/eventos-ministerio/${segmento(id)}`, linhaDoEncontro(campos));

export const apagarEncontro = (api: ApiClient, id: string) =>
  api.delete(`/api/eventos-ministerio/${segmento(id)}`);

/** Those of a day and later; all of them without one. */
export const apagarEncontrosDaSerie = (api: ApiClient, serieId: string, aPartirDe?: string) =>
  api.delete(
    `/api/eventos-ministerio/serie/${segmento(serieId)}${
      aPartirDe ? `?${new URLSearchParams({ a_partir_de: aPartirDe })}` : ''
    }`,
  );
