/*
 * Pins down the rules of tempo, taps and accents, without a clock or any sound. Taps are folded
 * one by one into the list that still counts, and the tempo comes from that list. Accents are
 * positions from 0 in the code, and from 1 in words and addresses.
 */
import {
  bpmDosToques,
  limitarBpm,
  nomeDoAndamento,
  registrarToque,
  type Toques,
} from '@/features/music-tools/metronomo/andamento';
import {
  acentosNoCompasso,
  acentosNoEndereco,
  alternarAcento,
  COMPASSOS,
  type Compasso,
  descreverAcentos,
  intervaloDoClique,
  lerAcentosDoEndereco,
} from '@/features/music-tools/metronomo/compasso';

const compasso = (id: string) => COMPASSOS.find((um) => um.id === id) as Compasso;

test('a tempo stays within what the metronome keeps, and has its name', () => {
  expect([29.4, 120.5, 300.5, Number.NaN].map(limitarBpm)).toEqual([30, 121, 300, 120]);
  expect([59, 60, 76, 119, 120, 156, 175, 176].map(nomeDoAndamento)).toEqual([
    'Lento',
    'Adagio',
    'Andante',
    'Moderato',
    'Allegro',
    'Vivace',
    'Vivace',
    'Presto',
  ]);
  // 60,000 / 30 = 2000 ms. In 6/8 a beat at 120 lasts 500 ms and is split into three clicks.
  expect(intervaloDoClique(30, compasso('4/4'))).toBe(2000);
  expect(intervaloDoClique(120, compasso('6/8'))).toBeCloseTo(166.67);
});

// Each row has the tap times in ms, how many taps still count, and the tempo. A gap of 2000
// counts, one of 2001 starts afresh. In the last row the gap of 1900 goes with the first tap, and
// five gaps of 500 give 120.
test.each([
  ['a steady hand', [0, 500, 1000], 3, 120],
  ['a hand that is too fast', [0, 100, 200], 3, 300],
  ['the longest silence that counts', [0, 2000], 2, 30],
  ['a new song after a longer one', [0, 500, 2501], 1, undefined],
  ['one tap', [0], 1, undefined],
  ['two at once', [7, 7], 2, undefined],
  ['the first tap is forgotten at the seventh', [0, 1900, 2400, 2900, 3400, 3900, 4400], 6, 120],
])('taps: %s', (_, momentos, contados, bpm) => {
  const toques = momentos.reduce<Toques>(registrarToque, []);
  expect(toques).toHaveLength(contados);
  expect(bpmDosToques(toques)).toBe(bpm);
});

test('accents: set by hand, told in words, and fitted to another bar', () => {
  expect(alternarAcento([0, 3], 1)).toEqual([0, 1, 3]);
  expect(alternarAcento([0, 1, 3], 1)).toEqual([0, 3]);
  expect([[], [2], [0, 2], [0, 1, 3]].map(descreverAcentos)).toEqual([
    'Sem acento',
    'Acento no 3',
    'Acento no 1 e no 3',
    'Acento no 1, no 2 e no 4',
  ]);
  expect([[0, 3], [3], []].map((acentos) => acentosNoCompasso(acentos, compasso('3/4')))).toEqual([
    [0],
    [0],
    [],
  ]);
});

test('accents travel in an address, which is taken whole or not at all', () => {
  for (const acentos of [[], [0], [0, 2, 5]]) {
    expect(lerAcentosDoEndereco(acentosNoEndereco(acentos))).toEqual(acentos);
  }
  expect(lerAcentosDoEndereco('3,1,3')).toEqual([0, 2]);
  // An empty part reads as 0 and becomes position -1, so '1,,2' is refused; '13' becomes 12, one
  // past the last.
  for (const errado of [undefined, '', '13', '1,x', '1,,2', '0,1', '1.5']) {
    expect([errado, lerAcentosDoEndereco(errado)]).toEqual([errado, undefined]);
  }
});
