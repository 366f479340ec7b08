import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, texto, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { lerAgora } from '@/core/data/data-cache';
import { ministryPath } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';
import { type AtalhoDeBusca, atalhosDeBusca } from '@/core/domain/song-links';

/** A recording found online. */
export type ResultadoDaBusca = {
  deezerId: number;
  titulo: string;
  artista: string;
  /** Where it plays. */
  link: string;
  album?: string;
  capa?: string;
  duracaoSegundos?: number;
  /** A few seconds to listen to. */
  previa?: string;
  /** The song of this repertoire that already has it. */
  musicaId?: string;
};

export type OpcaoDeLink = { titulo: string; artista: string; url: string };

/** The text of a song on another site: found for certain, or else what it might be. */
export type LinkAchado = { url?: string; opcoes: OpcaoDeLink[] };

export type FaixaDaBusca = {
  faixa: ResultadoDaBusca;
  bpm?: number;
  letra: LinkAchado;
  cifra: LinkAchado;
};

/** The members open these, so nothing but web pages gets through. */
function link(valor: unknown): string | undefined {
  const url = texto(valor);
  return url?.startsWith('https://') ? url : undefined;
}

/** Rounded; nothing for a number that then isn't at least 1. */
function positivo(valor: unknown): number | undefined {
  const inteiro = Math.round(numero(valor) ?? 0);
  return inteiro >= 1 ? inteiro : undefined;
}

function resultadoDaBuscaDoDto(dto: Dto): ResultadoDaBusca | undefined {
  const deezerId = numero(dto.deezer_id);
  const titulo = texto(dto.titulo);
  const artista = texto(dto.artista);
  const pagina = link(dto.link);
  if (!deezerId || !positivo(deezerId) || !titulo || !artista || !pagina) return undefined;
  return {
    deezerId,
    titulo,
    artista,
    link: pagina,
    album: texto(dto.album),
    capa: link(dto.capa),
    duracaoSegundos: positivo(dto.duracao_segundos),
    previa: link(dto.previa),
    musicaId: texto(dto.musica_id),
  };
}

function linkAchado(valor: unknown): LinkAchado {
  if (!ehRegistro(valor)) return { opcoes: [] };
  const url = link(valor.url);
  if (url) return { url, opcoes: [] };
  return {
    opcoes: asDtoList(valor.opcoes).flatMap((opcao) => {
      const titulo = texto(opcao.titulo);
      const artista = texto(opcao.artista);
      const pagina = link(opcao.url);
      return titulo && artista && pagina ? [{ titulo, artista, url: pagina }] : [];
    }),
  };
}

const buscaPath = (ministerioId: string) => `${ministryPath(ministerioId)}/repertorio/busca`;

export function termoDeBuscaValido(termo: string): boolean {
  const { length } = termo.trim();
  return length >= 2 && length <= 100;
}

export async function buscarMusicas(
  api: ApiClient,
  ministerioId: string,
  termo: string,
  signal: AbortSignal,
): Promise<ResultadoDaBusca[]> {
  const path = `${buscaPath(ministerioId)}?q=${encodeURIComponent(termo.trim())}`;
  return asDtoList(await lerAgora(api, path, signal)).flatMap(
    (dto) => resultadoDaBuscaDoDto(dto) ?? [],
  );
}

/** What is known of a recording; nothing when it can't be found any more. */
export async function fetchFaixaDaBusca(
  api: ApiClient,
  ministerioId: string,
  deezerId: number,
  signal?: AbortSignal,
): Promise<FaixaDaBusca | undefined> {
  const reply = await lerAgora(
    api,
    `${buscaPath(ministerioId)}/${segmento(String(deezerId))}`,
    signal,
  );
  if (reply === undefined || reply === null) return undefined;
  const dto = umRegistro(reply);
  const faixa = ehRegistro(dto.faixa) ? resultadoDaBuscaDoDto(dto.faixa) : undefined;
  if (!faixa) return undefined;
  return {
    faixa,
    bpm: positivo(dto.bpm),
    letra: linkAchado(dto.letra),
    cifra: linkAchado(dto.cifra),
  };
}

/** Where to look for a song on another site. */
export const procurarNoSite = (
  servico: AtalhoDeBusca['servico'],
  musica: { titulo: string; artista: string },
): string | undefined => atalhosDeBusca(musica).find((atalho) => atalho.servico === servico)?.url;
