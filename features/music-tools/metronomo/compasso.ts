import { juntarNomes } from '@/core/domain/juntar-nomes';
import { limitarBpm } from '@/features/music-tools/metronomo/andamento';

export type Compasso = {
  readonly id: string;
  readonly rotulo: string;
  /** Clicks in one bar. */
  readonly tempos: number;
  /** The tempo counts dotted quarter notes, and each of them has three clicks. */
  readonly colcheia: boolean;
};

export const QUATRO_POR_QUATRO: Compasso = {
  id: '4/4',
  rotulo: '4/4',
  tempos: 4,
  colcheia: false,
};

export const COMPASSOS: readonly Compasso[] = [
  { id: '2/4', rotulo: '2/4', tempos: 2, colcheia: false },
  { id: '3/4', rotulo: '3/4', tempos: 3, colcheia: false },
  QUATRO_POR_QUATRO,
  { id: '6/8', rotulo: '6/8', tempos: 6, colcheia: true },
];

/** Milliseconds from one click to the next. */
export const intervaloDoClique = (bpm: number, { colcheia }: Compasso): number =>
  60_000 / limitarBpm(bpm) / (colcheia ? 3 : 1);

/** The accented clicks of a bar, from 0 and ascending. Without any, all sound alike. */
export type Acentos = readonly number[];

export const ACENTO_PADRAO: Acentos = [0];

const emOrdem = (posicoes: Iterable<number>): Acentos =>
  [...new Set(posicoes)].sort((a, b) => a - b);

export const alternarAcento = (acentos: Acentos, posicao: number): Acentos =>
  acentos.includes(posicao)
    ? acentos.filter((outra) => outra !== posicao)
    : emOrdem([...acentos, posicao]);

/** What is left of the accents in another bar; a bar that had one keeps one. */
export function acentosNoCompasso(acentos: Acentos, { tempos }: Compasso): Acentos {
  const dentro = acentos.filter((posicao) => posicao < tempos);
  return dentro.length > 0 || acentos.length === 0 ? dentro : ACENTO_PADRAO;
}

export const descreverAcentos = (acentos: Acentos): string =>
  acentos.length === 0
    ? 'Sem acento'
    : `Acento ${juntarNomes(acentos.map((posicao) => `no ${posicao + 1}`))}`;

/** As a screen's address carries them: "1,3", or "0" for none. */
export const acentosNoEndereco = (acentos: Acentos): string =>
  acentos.map((posicao) => posicao + 1).join(',') || '0';

/** Nothing for an address that isn't right to its end. */
export function lerAcentosDoEndereco(texto: string | undefined): Acentos | undefined {
  if (!texto) return undefined;
  if (texto === '0') return [];
  const posicoes = texto.split(',').map((parte) => Number(parte) - 1);
  return posicoes.every((posicao) => Number.isInteger(posicao) && posicao >= 0 && posicao < 12)
    ? emOrdem(posicoes)
    : undefined;
}
