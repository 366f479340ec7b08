/*
 * Builds the song collection of the worship ministry: songs with their versions, the
 * classifications and the folders. Nearly everything about a song is worked out from its position
 * in `TITULOS` with remainders, so the data is varied and yet the same on each run, apart from the
 * dates, which count back from `hoje`. A few positions have a constant of their own and step out
 * of the pattern to show a special case. Folders refer to songs by position as well, so changing
 * the order of the titles changes what the folders hold and which song shows which case.
 */
import type { Classificacoes, Musica, Pasta, Versao } from '@/local-church/registros/repertorio';
import { FAIXA_CONHECIDA } from '@/local-church/seed/catalogo';
import { caminhoDaImagem } from '@/local-church/seed/imagens';
import { instanteDe, somarDias } from '@/local-church/tempo';

/**
 * Must be the id of the worship ministry in the ministries' seed, because songs, classifications
 * and folders hang on it.
 */
const LOUVOR = 'min-louvor';

// biome-ignore format: one title a line would bury the rest of the file
const TITULOS = [
  'Luz na Varanda', 'Semente e Chuva', 'Casa de Portas Abertas', 'O Pão que Repartimos',
  'Amanhece em Nós', 'Barco no Cais', 'Mesa Posta', 'Voz no Vale', 'Lamparina',
  'Cantiga de Gratidão', 'Depois do Deserto', 'Fonte no Quintal', 'Um Só Abraço',
  'Firme o Passo', 'Terra Molhada', 'Sino de Domingo', 'Águas do Meio-Dia', 'Colheita',
  'Quando Eu Chorei', 'Jardim ao Entardecer', 'Tua Mão na Minha', 'Aprendiz', 'Vela Acesa',
  'Ninguém Fica de Fora', 'Manto e Coroa', 'Raiz Profunda', 'Céu de Outubro', 'Primeiro Amor',
  'Todo Fôlego', 'Rede na Outra Margem', 'Descanso', 'Nova Canção da Serra', 'Paz que Fica',
  'Pequenos Começos', 'Ponte', 'Silêncio e Louvor', 'Eu Te Vi de Longe', 'Trigo Dourado',
  'Alegria da Casa', 'Vem Sentar à Mesa', 'Pastor dos Montes', 'Orvalho', 'Fogo no Altar da Vila',
  'Meu Socorro Vem', 'Mil Gerações', 'Barro e Mãos', 'Palavra Viva', 'Noite Sem Medo',
  'O Peso Ficou para Trás', 'Roda de Louvor', 'Espera', 'Quando a Noite Parecia Não Ter Fim e a Tua Voz Chamou Cada um de Nós pelo Nome', 'Três Estrelas',
  'Presépio de Barro', 'Azeite', 'Perdão Sem Conta', 'Canto dos Simples', 'Travessia',
  'Sol da Justiça', 'Bem Perto', 'Tamborim', 'A Última Palavra', 'Amém da Manhã', 'Cidade Acordada',
];

/** "Cidade Acordada". */
export const NA_LIXEIRA = TITULOS.length - 1;

const ARTISTAS = ['Vozes do Vale', 'Coral da Serra', 'Irmãos Peixoto', 'Grupo Alvorecer', ''];
const TONS = ['G', 'D', 'A', 'E', 'C', 'Em', 'F', 'Bm', 'Bb', 'Db'];
const CLASSIFICACOES = ['Adoração', 'Celebração', 'Ceia', 'Oferta', 'Infantil', 'Natal'];
/**
 * Given as a second classification to songs 0 to 40, and listed in `seedClassificacoes` next to
 * the others.
 */
const CLASSIFICACAO_DE_QUASE_TODAS = 'Congregacional';

/**
 * Wraps around, so a caller may count past the end: with 64 titles, 64 gives 'musica-0' again.
 */
export const musicaId = (ordem: number) => `musica-${ordem % TITULOS.length}`;
/**
 * Every song has a version with this id except the one at `SEM_VERSOES`.
 */
export const versaoId = (ordem: number) => `${musicaId(ordem)}-original`;

/**
 * Repeats the list as often as needed: with ten keys, song 12 gets the one at position 2, 'A'. The
 * fallback is reached only with an empty list.
 */
const daLista = (lista: string[], posicao: number) => lista[posicao % lista.length] ?? '';

/** Some songs are there to show one thing each. */
const COM_TUDO = 0;
const SEM_LINKS = 7;
const COM_CAPA_PERDIDA = 9;
/**
 * Its key is a text that is not in `TONS`, so code that reads or transposes keys must cope with
 * one it can't parse.
 */
const COM_TOM_DE_PESSOA = 12;
export const SEM_TOM = 18;
/**
 * Divisible by 5, so it would have an acoustic version anyway; the constant adds the third.
 */
const COM_TRES_VERSOES = 20;
/**
 * The song itself stays in the list, with an empty `versoes`.
 */
const SEM_VERSOES = 21;

/**
 * The remainder by 3 shares out the cases: song 0 has a YouTube link, song 1 a link to another
 * host, song 2 none. Counting from 10 keeps the number at two digits up to song 63, which gives
 * the eleven characters of a YouTube video id.
 */
function videoDa(ordem: number): string | null {
  if (ordem % 3 === 0) return `https://www.youtube.com/watch?v=orvuCanto${10 + ordem}`;
  return ordem % 3 === 1 ? `https://videos.orvu.example/${ordem + 1}` : null;
}

/**
 * The first match wins: song 16 fits both remainders and gets 'varanda', while song 1 gets 'serra'
 * and song 2 nothing.
 */
function capaDa(ordem: number): string | null {
  if (ordem === COM_CAPA_PERDIDA) return 'https://capas.orvu.example/perdida.png';
  if (ordem % 4 === 0) return caminhoDaImagem('varanda');
  return ordem % 5 === 1 ? caminhoDaImagem('serra') : null;
}

function tomDa(ordem: number): string | null {
  if (ordem === SEM_TOM) return null;
  return ordem === COM_TOM_DE_PESSOA ? 'tom da Ana' : daLista(TONS, ordem);
}

function versoesDa(ordem: number): Versao[] {
  const pagina = ordem + 1;
  // Tempo runs from 64 to 139 and length from 190 to 359 seconds, with gaps where the value is
  // unknown: song 3 has no tempo and song 5 no length. Song 7 has 64 + 77 % 76 = 65 beats per
  // minute.
  const original: Versao = {
    id: versaoId(ordem),
    nome: 'Original',
    tom: tomDa(ordem),
    bpm: ordem % 7 === 3 ? null : 64 + ((ordem * 11) % 76),
    duracao_segundos: ordem % 9 === 5 ? null : 190 + ((ordem * 37) % 170),
    observacao: null,
    classificacoes: [
      daLista(CLASSIFICACOES, ordem),
      ...(ordem <= 40 ? [CLASSIFICACAO_DE_QUASE_TODAS] : []),
    ],
    video: videoDa(ordem),
    letra: `https://letras.orvu.example/${pagina}`,
    cifra: ordem % 2 || ordem === COM_TUDO ? `https://cifras.orvu.example/${pagina}` : null,
    audio: ordem === COM_TUDO ? FAIXA_CONHECIDA : null,
    referencias: [],
  };
  // Starts as a copy of the original, so links and classifications stay the same, and takes the
  // next key in the list: song 0 is in G, its acoustic version in D.
  const acustica: Versao = {
    ...original,
    id: `${musicaId(ordem)}-acustica`,
    nome: 'Acústica',
    tom: daLista(TONS, ordem + 1),
    observacao: 'Só violão e vozes até o segundo refrão.',
    referencias: [{ titulo: 'Ensaio gravado', url: `https://ensaios.orvu.example/${pagina}` }],
  };
  // The special songs must be settled before the general rule below, or song 20 would come out
  // with two versions.
  if (ordem === SEM_VERSOES) return [];
  if (ordem === SEM_LINKS) return [{ ...original, video: null, letra: null, cifra: null }];
  if (ordem === COM_TRES_VERSOES) {
    const infantil = { ...original, id: `${musicaId(ordem)}-infantil`, nome: 'Com as crianças' };
    return [original, acustica, infantil];
  }
  // The folder 'pasta-ensaiar' counts on this rule, as it points to the acoustic versions of songs
  // 0, 5 and 10.
  return ordem % 5 === 0 ? [original, acustica] : [original];
}

/**
 * Song 0 was changed yesterday and each following one a day earlier, so sorting by newest change
 * gives the order of `TITULOS`.
 */
export const seedMusicas = (hoje: string): Musica[] =>
  TITULOS.map((titulo, ordem) => ({
    id: musicaId(ordem),
    ministerio_id: LOUVOR,
    titulo,
    artista: daLista(ARTISTAS, ordem),
    album: ordem % 4 === 0 ? 'Canções da Varanda' : null,
    observacao: ordem === COM_TUDO ? 'Termina baixinho, sem repetir o refrão.' : null,
    capa: capaDa(ordem),
    atualizada_em: instanteDe(somarDias(hoje, -1 - ordem), '20:00'),
    na_lixeira: ordem === NA_LIXEIRA,
    versoes: versoesDa(ordem),
  }));

/**
 * One record per ministry, with the ministry's id as its own. It has to name every classification
 * that `versoesDa` hands out.
 */
export const seedClassificacoes = (): Classificacoes[] => [
  { id: LOUVOR, nomes: [...CLASSIFICACOES, CLASSIFICACAO_DE_QUASE_TODAS] },
];

/**
 * Shows the three kinds of folder: items that name only a song, items that name a version too, and
 * no items at all.
 */
export const seedPastas = (): Pasta[] => [
  {
    id: 'pasta-ceia',
    ministerio_id: LOUVOR,
    nome: 'Ceia',
    descricao: 'Para o primeiro domingo do mês',
    itens: [3, 6, 39].map((ordem) => ({ musica_id: musicaId(ordem), versao_id: null })),
  },
  {
    id: 'pasta-ensaiar',
    ministerio_id: LOUVOR,
    nome: 'A ensaiar',
    descricao: null,
    itens: [0, 5, 10].map((ordem) => ({
      musica_id: musicaId(ordem),
      versao_id: `${musicaId(ordem)}-acustica`,
    })),
  },
  { id: 'pasta-natal', ministerio_id: LOUVOR, nome: 'Natal', descricao: null, itens: [] },
];
