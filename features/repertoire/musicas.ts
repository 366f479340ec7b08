import type { Musica, Versao } from '@/core/data/repertoire';
import { collator } from '@/core/domain/collator';
import { semAcento } from '@/core/domain/sem-acento';
import { criterioDosFiltros, type FiltrosDoRepertorio } from '@/features/repertoire/filtros';

/** What a song is found and ordered by, with the accents already folded. */
type Dobrada = { titulo: string; artista: string; tudo: string };

// Folding and ordering a thousand songs takes long enough to be felt at every letter typed. What is
// kept here goes with its song or list; a re-read brings new ones only where something changed.
const dobradas = new WeakMap<Musica, Dobrada>();
const ordens = new WeakMap<readonly Musica[], readonly Musica[]>();

function dobrar(musica: Musica): Dobrada {
  const pronta = dobradas.get(musica);
  if (pronta) return pronta;
  const titulo = semAcento(musica.titulo);
  const artista = semAcento(musica.artista);
  const tudo = `${titulo} ${artista} ${semAcento(musica.album ?? '')}`;
  const dobrada = { titulo, artista, tudo };
  dobradas.set(musica, dobrada);
  return dobrada;
}

function emOrdem(musicas: readonly Musica[]): readonly Musica[] {
  const pronta = ordens.get(musicas);
  if (pronta) return pronta;
  const ordem = [...musicas].sort((a, b) => collator.compare(dobrar(a).titulo, dobrar(b).titulo));
  ordens.set(musicas, ordem);
  return ordem;
}

/** By title. */
export const ordenarMusicas = (musicas: readonly Musica[]): Musica[] => [...emOrdem(musicas)];

/** The chosen version. Where none was chosen, or it has been deleted, the first one stands for it. */
export const acharVersao = (musica: Musica | undefined, id: string | undefined) =>
  musica?.versoes.find((versao) => versao.id === id) ?? musica?.versoes[0];

export const versaoPrincipal = (musica: Musica): Versao | undefined => musica.versoes[0];

/** "Coral Jovem · Adoração, Ceia" */
export const subtituloDaMusica = (musica: Musica): string =>
  [musica.artista, versaoPrincipal(musica)?.classificacoes.filter(Boolean).join(', ')]
    .filter(Boolean)
    .join(' · ');

/** For a search that `filtrarMusicas` answers with nothing. */
export const OUTRA_PALAVRA = 'Tente outra palavra — a busca olha título, artista e álbum.';

/** The songs with every word of the search somewhere in title, artist or album, by title. */
export function filtrarMusicas(
  musicas: readonly Musica[],
  busca: string,
  filtros: FiltrosDoRepertorio,
): Musica[] {
  const palavras = semAcento(busca).split(' ');
  const atende = criterioDosFiltros(filtros);
  return emOrdem(musicas).filter((musica) => {
    const { tudo } = dobrar(musica);
    return palavras.every((palavra) => tudo.includes(palavra)) && atende(musica);
  });
}

export type ArtistaDoRepertorio = {
  nome: string;
  /** How many songs. */
  musicas: number;
};

/** Each artist once, by name, however the songs spell it; the first song's spelling shows. */
export function agruparArtistas(musicas: readonly Musica[]): ArtistaDoRepertorio[] {
  const artistas = new Map<string, ArtistaDoRepertorio>();
  for (const musica of musicas) {
    const { artista } = dobrar(musica);
    if (!artista) continue;
    const conhecido = artistas.get(artista);
    if (conhecido) conhecido.musicas += 1;
    else artistas.set(artista, { nome: musica.artista.trim(), musicas: 1 });
  }
  return [...artistas].sort(([a], [b]) => collator.compare(a, b)).map(([, artista]) => artista);
}

export function filtrarArtistas(
  artistas: readonly ArtistaDoRepertorio[],
  busca: string,
): ArtistaDoRepertorio[] {
  const texto = semAcento(busca);
  return artistas.filter(({ nome }) => !texto || semAcento(nome).includes(texto));
}

/** By title. */
export function musicasDoArtista(musicas: readonly Musica[], nome: string): Musica[] {
  const artista = semAcento(nome);
  return emOrdem(musicas).filter((musica) => dobrar(musica).artista === artista);
}
