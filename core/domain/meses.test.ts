import { semanasDoMes, tituloDoMes } from '@/core/domain/meses';

test('a month is called by its name; what is none stays as it is', () => {
  expect(['2025-03', '2025-13'].map(tituloDoMes)).toEqual(['Março de 2025', '2025-13']);
});

test.each([
  ['2026-02', [0, 0, 0, 0], '2026-02-01', '2026-02-28'],
  // Begins on a Saturday and has 31 days.
  ['2025-03', [6, 0, 0, 0, 0, 5], '2025-02-23', '2025-04-05'],
  ['2025-05', [4, 0, 0, 0, 0], '2025-04-27', '2025-05-31'],
  ['2025-13', [], undefined, undefined],
  ['março', [], undefined, undefined],
])('%s has weeks with %j days of other months, from %s to %s', (mes, deFora, primeiro, ultimo) => {
  const semanas = semanasDoMes(mes);
  expect(semanas.map((semana) => semana.filter(({ fora }) => fora).length)).toEqual(deFora);
  expect(semanas.every((semana) => semana.length === 7)).toBe(true);
  expect([semanas[0]?.[0]?.data, semanas.at(-1)?.[6]?.data]).toEqual([primeiro, ultimo]);
});
