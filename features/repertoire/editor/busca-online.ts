import type { ApiClient } from '@/core/api/client';
import { asDtoList, numero, texto, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { type Lido, registro, textoOu } from '@/core/api/registro';
import { lerAgora } from '@/core/data/data-cache';
import { ministryPath } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';
import { type AtalhoDeBusca, atalhosDeBusca } from '@/core/domain/song-links';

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

const resultadoDaBusca = registro({
  deezerId: positivo,
  titulo: texto,
  artista: texto,
  /** Where it plays. */
  link,
  album: texto,
  capa: link,
  duracaoSegundos: positivo,
  /** A few seconds to listen to. */
  previa: link,
  /** The song of this repertoire that already has it. */
  musicaId: texto,
});
type Obrigatorios = { deezerId: number; titulo: string; artista: string; link: string };
/** A recording found online. */
export type ResultadoDaBusca = Lido<typeof resultadoDaBusca> & Obrigatorios;

const serve = (lido: Lido<typeof resultadoDaBusca>): lido is ResultadoDaBusca =>
  Boolean(lido.deezerId && lido.titulo && lido.artista && lido.link);

const opcaoDeLink = registro({ titulo: textoOu(''), artista: textoOu(''), url: link });
type OpcaoDeLink = Lido<typeof opcaoDeLink> & { url: string };

/** The text of a song on another site: found for certain, or else what it might be. */
export type LinkAchado = { url?: string; opcoes: OpcaoDeLink[] };

export type FaixaDaBusca = {
  faixa: ResultadoDaBusca;
  bpm?: number;
  letra: LinkAchado;
  cifra: LinkAchado;
};

function linkAchado(valor: unknown): LinkAchado {
  if (!ehRegistro(valor)) return { opcoes: [] };
  const url = link(valor.url);
  if (url) return { url, opcoes: [] };
  const opcoes = asDtoList(valor.opcoes).map(opcaoDeLink);
  return {
    opcoes: opcoes.filter((opcao): opcao is OpcaoDeLink =>
      Boolean(opcao.titulo && opcao.artista && opcao.url),
    ),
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
  return asDtoList(await lerAgora(api, path, signal))
    .map(resultadoDaBusca)
    .filter(serve);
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
  const faixa = resultadoDaBusca(ehRegistro(dto.faixa) ? dto.faixa : {});
  if (!serve(faixa)) return undefined;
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
