/*
 * Checks the arithmetic behind a long list without drawing anything: which rows get a place, where
 * each row begins, and which row lies at a given height. Results that change nothing must be the
 * very same object, which toBe checks.
 */
import {
  calcularTopos,
  juntarAlturas,
  linhaEm,
  ocuparLugares,
  SEM_MEDIDAS,
} from '@/design/list/lugares';

test('every row within reach has one place, and places are used again', () => {
  let lugares: readonly number[] = [0, 1, 2, 3];
  // Each step starts from the places the last one left. For 495 to 510 all 21 places stay in use,
  // so rows up to 515 are kept; at the end they reach back to 979.
  for (const { de, ate, total = 1000, mostradas = [de, de + 20] } of [
    { de: 0, ate: 20 },
    { de: 13, ate: 33 },
    { de: 500, ate: 520 },
    { de: 495, ate: 510 },
    { de: 990, ate: 999, mostradas: [979, 999] },
    { de: 0, ate: 2, total: 3, mostradas: [0, 2] },
  ]) {
    const antes = lugares;
    lugares = ocuparLugares(antes, { de, ate, total });
    const [primeira = 0, ultima = 0] = mostradas;
    const esperadas = Array.from({ length: ultima - primeira + 1 }, (_, i) => primeira + i);
    expect([...lugares].sort((a, b) => a - b)).toEqual(esperadas);
    // Rows that stay must keep their place, checked only while the number of places is unchanged.
    for (const linha of antes.length === lugares.length ? antes : []) {
      if (esperadas.includes(linha)) expect(lugares.indexOf(linha)).toBe(antes.indexOf(linha));
    }
    expect(ocuparLugares(lugares, { de, ate, total })).toBe(lugares);
  }
});

test('rows stand one below the other, whatever their heights; unseen ones count as the usual', () => {
  const chaves = ['a', 'b', 'c', 'd', 'e'];
  const alturas = juntarAlturas(
    SEM_MEDIDAS,
    new Map([
      ['a', 67],
      ['b', 68],
      ['c', 90],
    ]),
  );
  const topos = calcularTopos(chaves, alturas, 10);
  // The usual height is 68, the middle of 67, 68 and 90, so d ends at 255 + 68 + 10 = 333.
  expect(topos).toEqual([0, 77, 155, 255, 333, 411]);
  expect([-50, 76, 77, 300, 9000].map((y) => linhaEm(topos, y))).toEqual([0, 0, 1, 3, 4]);

  // Whole pixels at another place: taken for a change, the list would be drawn without an end.
  expect(juntarAlturas(alturas, new Map([['b', 68.4]]))).toBe(alturas);
  // What shows must not be pushed about by rows above it that were never seen.
  const depois = juntarAlturas(alturas, new Map([['e', 200]]));
  expect(calcularTopos(chaves, depois, 10).slice(0, 5)).toEqual(topos.slice(0, 5));
});
