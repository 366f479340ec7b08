import type { Musica, Repertorio, Versao } from '@/core/data/repertoire';
import type { MusicaDoCulto } from '@/core/data/services';
import { semAcento } from '@/core/domain/sem-acento';
import { lugarNoCulto } from '@/features/repertoire/musica/lugar-no-culto';
import { acharVersao, ordenarMusicas } from '@/features/repertoire/musicas';

/** A service's song with what the repertoire knows of it. */
export type MusicaResolvida = {
  item: MusicaDoCulto;
  /** Missing when the song has left the repertoire, or while that isn't read. */
  musica?: Musica;
  versao?: Versao;
  /** The service's own key, or else the version's. */
  tom?: string;
};

export function resolverMusica(item: MusicaDoCulto, repertorio?: Repertorio): MusicaResolvida {
  const musica = repertorio?.musicas.find(({ id }) => id === item.musicaId);
  const versao = acharVersao(musica, item.versaoId);
  return { item, musica, versao, tom: item.tom || versao?.tom };
}

/**
 * "Música 2 · Tom G"; nothing for a song that isn't sung at the service. `vez`: which time it is, from 1
 * on.
 */
export type DescreverMusica = (musicaId: string, vez: number) => string | undefined;

export const descreverMusicas =
  (resolvidas: readonly MusicaResolvida[]): DescreverMusica =>
  (musicaId, vez) => {
    const musicas = resolvidas.map(({ item }) => item);
    const lugar = lugarNoCulto(musicas, { musicaId, vez });
    const tom = lugar && resolvidas[lugar.indice]?.tom;
    return lugar && `Música ${lugar.indice + 1}${tom ? ` · Tom ${tom}` : ''}`;
  };

/** Made once for each song, as the search runs at every letter typed. */
const textosDeBusca = new WeakMap<Musica, string>();

function textoDeBusca(musica: Musica): string {
  const pronto = textosDeBusca.get(musica);
  if (pronto !== undefined) return pronto;
  const { titulo, artista, album = '', versoes } = musica;
  const daVersao = versoes.flatMap(({ nome, classificacoes }) => [nome, ...classificacoes]);
  const texto = semAcento([titulo, artista, album, ...daVersao].join(' '));
  textosDeBusca.set(musica, texto);
  return texto;
}

/** Here the versions' names and classifications count too: "louvor", "ceia". By title. */
export function buscarNoRepertorio(musicas: readonly Musica[], busca = ''): Musica[] {
  const palavras = semAcento(busca).split(' ');
  return ordenarMusicas(musicas).filter((musica) =>
    palavras.every((palavra) => textoDeBusca(musica).includes(palavra)),
  );
}
