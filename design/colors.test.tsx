/*
 * Pins the colour helpers to exact results, from reading one colour up to chips, shadows and
 * gradients, and then compares the two palettes themselves. Unreadable colours are fed in on
 * purpose, as the helpers must answer with a fallback instead of throwing. Many expected values
 * are literals taken from the palettes, so a changed palette colour fails here too.
 */
import {
  corComOpacidade,
  coresDoSegmento,
  corSegura,
  degradeDaCapa,
  fundoDeMatiz,
  luminanciaRelativa,
  misturarCores,
  sombraDeCartao,
  superficieDeChip,
  textoSobreCor,
  textoSobreMatiz,
} from '@/design/colors';
import { cores, coresClaras, coresEscuras, temaParaEsquema } from '@/design/theme';

// The inner array holds the arguments: where it has no second one, `reserva` is undefined and the
// brand's `primaria` takes over, as it does when both are unreadable.
test.each([
  [['#ABC'], '#aabbcc'],
  [['  #A95095 '], '#a95095'],
  [['abc'], '#a95095'],
  [['#abcd'], '#a95095'],
  [[null], '#a95095'],
  [['', '#FFF'], '#ffffff'],
  [['x', 'y'], '#a95095'],
] as const)('corSegura%j is %s', ([cor, reserva], esperada) => {
  expect(corSegura(cor, reserva)).toBe(esperada);
});

// Opacity is clamped to 0 to 1 and rounded to three decimals. With "red" and "blue" both
// unreadable, the last reserve #b0579c gives 176, 87, 156, not the brand's colour.
test.each([
  ['#fff', 1.5, undefined, 'rgba(255, 255, 255, 1)'],
  ['#fff', -1, undefined, 'rgba(255, 255, 255, 0)'],
  ['#fff', 0.12345, undefined, 'rgba(255, 255, 255, 0.123)'],
  ['red', 0.5, undefined, 'rgba(169, 80, 149, 0.5)'],
  ['red', 0.5, '#010203', 'rgba(1, 2, 3, 0.5)'],
  ['red', 0.5, 'blue', 'rgba(176, 87, 156, 0.5)'],
])('corComOpacidade(%s, %d, %s) is %s', (cor, opacidade, reserva, esperada) => {
  expect(corComOpacidade(cor, opacidade, reserva)).toBe(esperada);
});

// Half of 255 is 127.5, which rounds up to 128, or 80 in hex. A weight of 7 counts as 1.
test.each([
  ['#ffffff', 0.5, '#000000', '#808080'],
  ['#ffffff', 7, '#000000', '#ffffff'],
  ['?', 1, '#000000', '#a95095'],
  ['#ffffff', 0, '?', '#13161a'],
])('misturarCores(%s, %d, %s) is %s', (a, peso, b, esperada) => {
  expect(misturarCores(a, peso, b)).toBe(esperada);
});

test.each([
  ['#a95095', '#ffffff'],
  ['#cf78bd', '#13161a'],
  ['#777777', '#ffffff'],
  ['#808080', '#13161a'],
  ['no colour', '#ffffff'],
])('textoSobreCor(%s) is %s', (fundo, esperada) => {
  expect(textoSobreCor(fundo)).toBe(esperada);
});

test('luminance runs from black, and anything unreadable, to white', () => {
  expect(['#000', '?', '#fff'].map(luminanciaRelativa)).toEqual([0, 0, 1]);
  expect(luminanciaRelativa('#a95095')).toBeCloseTo(0.1634, 3);
});

test('tints fall back on a colour of the palette', () => {
  expect(fundoDeMatiz('?')).toBe('rgba(169, 80, 149, 0.16)');
  // The reserve must come from the palette passed in, here the dark one, and not from the brand's
  // default.
  expect(textoSobreMatiz('?', undefined, coresEscuras)).toBe(
    misturarCores(coresEscuras.primaria, 0.8, coresEscuras.texto),
  );
});

// Dark chips share an opacity of 0.2, while light ones have their own. For the first row's red
// channel, 169 × 0.78 + 20 × 0.22 = 136.22, which is 88 in hex. "neutro" is no known state and
// gets the neutral pair.
test.each([
  ['aguardando', coresClaras, 'rgba(169, 101, 27, 0.15)', '#88541c'],
  ['aguardando', coresEscuras, 'rgba(227, 154, 66, 0.2)', '#e6ae6a'],
  ['agora', coresClaras, 'rgba(0, 130, 144, 0.14)', misturarCores('#008290', 0.74, '#141821')],
  ['agora', coresEscuras, 'rgba(44, 184, 199, 0.2)', misturarCores('#2cb8c7', 0.8, '#f2f4f7')],
  ['substituto', coresClaras, 'rgba(193, 50, 52, 0.13)', misturarCores('#c13234', 0.8, '#141821')],
  ['confirmada', cores, 'rgba(40, 124, 66, 0.14)', misturarCores('#287c42', 0.8, '#13161a')],
  ['neutro', coresEscuras, '#1f242c', '#a3abb7'],
])('a chip for "%s"', (estado, paleta, fundo, texto) => {
  expect(superficieDeChip(estado, paleta)).toEqual({ fundo, texto });
});

test('segments, card shadows and covers', () => {
  expect(coresDoSegmento(coresClaras)).toMatchObject({ trilho: '#e1e6ed', ativo: '#ffffff' });
  expect(coresDoSegmento(coresEscuras)).toMatchObject({ trilho: '#1f242c', ativo: '#383d44' });
  expect(sombraDeCartao(coresEscuras)).toBeNull();
  expect(sombraDeCartao(cores)).toMatchObject({ shadowOpacity: 0.07, elevation: 1 });
  // The base is `agora` at 0.26 over black: green 130 gives 33.8, so 34, and blue 144 gives 37.44,
  // so 37.
  expect(degradeDaCapa().colors).toEqual([
    '#002225',
    'rgba(0, 34, 37, 0.86)',
    'rgba(0, 34, 37, 0.25)',
    'rgba(0, 34, 37, 0)',
  ]);
});

test('both palettes have the same roles in the same order, each a plain colour', () => {
  expect(Object.keys(coresEscuras)).toEqual(Object.keys(coresClaras));
  // A role added to or taken from the palettes has to change this count as well.
  expect(Object.keys(coresClaras)).toHaveLength(29);
  for (const cor of [...Object.values(coresClaras), ...Object.values(coresEscuras)]) {
    expect(cor).toMatch(/^#[0-9a-f]{6}$/);
  }
  expect(temaParaEsquema('light').colors.primarySoft).toBe('#f5eaf2');
  expect(temaParaEsquema('dark').colors.primarySoft).toBe('#2d2635');
});
