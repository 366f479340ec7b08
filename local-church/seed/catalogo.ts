/*
 * Supplies a fixed set of five tracks, with three small helpers that turn an id or a name into an
 * address. The tracks differ in how much they carry: a field that a track lacks is left out, not
 * set to null, and letra and cifra come either as a single url or as a list of opcoes. Code that
 * reads the list has to cope with both shapes and with their absence.
 */
import type { Faixa } from '@/local-church/registros/repertorio';

/**
 * The number has to equal the deezer_id of the same entry, as nothing ties the two together: entry
 * 102 calls faixa(102).
 */
const faixa = (id: number) => `https://catalogo.orvu.example/faixa/${id}`;
/**
 * The name goes into the address unencoded, so it is passed in lower case, with hyphens and no
 * accents: 'Manhã de Graça' becomes 'manha-de-graca'.
 */
const letra = (nome: string) => `https://letras.orvu.example/${nome}`;
/**
 * Takes names in the same form as letra; a simplified version needs its own, as in
 * 'manha-de-graca-simples'.
 */
const cifra = (nome: string) => `https://cifras.orvu.example/${nome}`;

/** In the repertoire already, with this track as its recording. */
export const FAIXA_CONHECIDA = faixa(101);

/** What the church's online search finds: some tracks bring everything, some hardly their name. */
export const CATALOGO: Faixa[] = [
  {
    deezer_id: 101,
    titulo: 'Luz na Varanda',
    artista: 'Vozes do Vale',
    album: 'Canções da Varanda',
    link: FAIXA_CONHECIDA,
    capa: 'https://capas.orvu.example/varanda.png',
    duracao_segundos: 214,
    previa: 'https://previas.orvu.example/101.wav',
    bpm: 72,
    letra: { url: letra('luz-na-varanda') },
    cifra: { url: cifra('luz-na-varanda') },
  },
  {
    deezer_id: 102,
    titulo: 'Manhã de Graça',
    artista: 'Grupo Alvorecer',
    album: 'Manhãs',
    link: faixa(102),
    capa: 'https://capas.orvu.example/manhas.png',
    duracao_segundos: 248,
    previa: 'https://previas.orvu.example/102.wav',
    bpm: 118,
    letra: { url: letra('manha-de-graca') },
    cifra: {
      opcoes: [
        {
          titulo: 'Manhã de Graça',
          artista: 'Grupo Alvorecer',
          url: cifra('manha-de-graca'),
        },
        {
          titulo: 'Manhã de Graça (simplificada)',
          artista: 'Grupo Alvorecer',
          url: cifra('manha-de-graca-simples'),
        },
      ],
    },
  },
  {
    deezer_id: 103,
    titulo: 'Manhã de Graça (Ao Vivo)',
    artista: 'Grupo Alvorecer',
    album: 'Ao Vivo no Salão',
    link: faixa(103),
    duracao_segundos: 391,
    previa: 'https://previas.orvu.example/103.wav',
    letra: {
      opcoes: [
        { titulo: 'Manhã de Graça', artista: 'Grupo Alvorecer', url: letra('manha-de-graca') },
      ],
    },
  },
  {
    deezer_id: 104,
    titulo: 'Graça que Alcança Quem Já Não Esperava Mais Nada de Ninguém',
    artista: 'Coral Infantojuvenil da Serra e Convidados',
    link: faixa(104),
    capa: 'https://capas.orvu.example/perdida.png',
  },
  {
    deezer_id: 105,
    titulo: 'Coração de Barro',
    artista: 'Irmãos Peixoto',
    album: 'Barro e Mãos',
    link: faixa(105),
    duracao_segundos: 187,
    bpm: 96,
  },
];
