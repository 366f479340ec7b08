/*
 * Checks month arithmetic on plain "YYYY-MM" texts: names, sums, calendar grids and the periods
 * that filters stand for. Texts that are no month, such as "2025-13", run through nearly every
 * test, because they must give empty results and not throw.
 */
import { nomeDoMes, tituloDoMes } from '@/core/domain/datas';
import { gradeDoMes, periodoDoFiltro, semanasDoMes, somarMeses } from '@/core/domain/meses';

test('a month is called by its name; what is none stays as it is', () => {
  expect(['2025-03', '2025-13'].map(tituloDoMes)).toEqual(['Março de 2025', '2025-13']);
});

// The list has one number for each week. March 2025 has 6 empty cells and 31 days: 37 cells need 6
// weeks, or 42 cells, so the last week borrows 5 days.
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

test('months in words and sums', () => {
  expect(['2025-03', '2025-13'].map(nomeDoMes)).toEqual(['março de 2025', '']);
  expect(somarMeses('2025-01', -1)).toBe('2024-12');
  expect(somarMeses('2025-13', 1)).toBe('');
  const marco = gradeDoMes('2025-03');
  expect([marco.vazias, marco.dias.length, marco.dias[0]]).toEqual([6, 31, '2025-03-01']);
  expect(gradeDoMes('2024-02').dias.at(-1)).toBe('2024-02-29');
  expect(gradeDoMes('2025-13')).toEqual({ vazias: 0, dias: [] });
});

// 5 March 2025 is a Wednesday, so its week goes back 3 days to 2 March; a Sunday starts its own
// week. The month filter ignores the day.
test.each([
  ['7dias', '2025-03-05', '2025-03', { de: '2025-03-05', ate: '2025-03-11' }],
  ['semana', '2025-03-05', '2025-03', { de: '2025-03-02', ate: '2025-03-08' }],
  ['semana', '2025-03-02', '2025-03', { de: '2025-03-02', ate: '2025-03-08' }],
  ['semana', 'x', '2025-03', { de: '', ate: '' }],
  ['7dias', 'x', '2025-03', { de: 'x', ate: '' }],
  ['mes', 'x', '2025-04', { de: '2025-04-01', ate: '2025-04-30' }],
  ['mes', '2025-03-05', '2025-13', { de: '', ate: '' }],
])('periodoDoFiltro %s %s %s', (filtro, de, mes, periodo) => {
  expect(periodoDoFiltro(filtro, de, mes)).toEqual(periodo);
});
