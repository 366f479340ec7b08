/*
 * Checks the layout of the keys, the search for the key under a point and the limits on where a
 * keyboard begins, using notes from C4 to C5.
 */
import { limitarInicio, teclaNoPonto, teclasDoTeclado } from '@/features/music-tools/piano/teclas';

const [DO, DO_SUSTENIDO, RE, MI, FA, DO_DE_CIMA] = [60, 61, 62, 64, 65, 72];

test('a keyboard has its keys, the black ones last', () => {
  const contar = (oitavas: number) => {
    const teclas = teclasDoTeclado(DO, oitavas);
    const pretas = teclas.filter(({ preta }) => preta);
    expect(teclas.slice(-pretas.length)).toEqual(pretas);
    return [teclas.length - pretas.length, pretas.length];
  };
  expect([1, 2].map(contar)).toEqual([
    [8, 5],
    [15, 10],
  ]);
});

// One octave has 8 white keys, each 1/8 wide. C sharp is centred on the border at 1/8 and covers
// 0.0875 to 0.1625, down to 0.6. On a border below that, the left key wins because it is found
// first.
test.each([
  ['the right edge', 1, 1, DO_DE_CIMA],
  ['between two white keys, above', 1 / 8, 0.3, DO_SUSTENIDO],
  ['as far down as the black keys reach', 1 / 8, 0.6, DO_SUSTENIDO],
  ['between two white keys, below', 1 / 8, 0.61, DO],
  ['right of it, below', 1 / 8 + 0.001, 0.61, RE],
  ['above, where no black key is', 3 / 8, 0.3, MI],
  ['right of that', 3 / 8 + 0.001, 0.3, FA],
  ['beside the keyboard', 1.01, 0.5, undefined],
  ['above it', 0.5, -0.01, undefined],
  ['before it has a size', Number.NaN, 0.5, undefined],
])('the key under a finger: %s', (_, x, y, nota) => {
  expect(teclaNoPonto(teclasDoTeclado(DO, 1), x, y)).toBe(nota);
});

test('a keyboard moves no further than there are sounds', () => {
  // Two octaves take 24 notes, so the last start is 84 - 24 = 60; a start of 30 is raised to 36.
  expect([limitarInicio(70, 2, 36, 84), limitarInicio(30, 1, 36, 84)]).toEqual([60, 36]);
  expect(limitarInicio(80, 1, 36, 84)).toBe(72);
});
