/*
 * Pins the Portuguese texts for a schedule's day and the Sunday-first weeks of a month, including
 * what comes back for dates and months that can't be read.
 */
import {
  cabecalhoDoDia,
  linhaDaData,
  quandoDaEscala,
  semanasDoMes,
  tituloDoMes,
} from '@/features/schedules/schedule-dates';

// 5 January 2025 is a Sunday.
test.each([
  ['2025-01-05', '2025-01-05', 'jan · hoje', 'Dom, 5 jan · hoje'],
  ['2025-01-05', '2025-01-04', 'jan · amanhã', 'Dom, 5 jan · amanhã'],
  ['2025-01-05', '2025-01-06', 'jan · ontem', 'Dom, 5 jan · ontem'],
  ['2025-01-05', '2024-12-31', 'jan · daqui a 5 dias', 'Dom, 5 jan · daqui a 5 dias'],
  ['2025-01-05', '2025-01-07', 'jan · há 2 dias', 'Dom, 5 jan · há 2 dias'],
  ['2025-01-05', '', 'jan', 'Dom, 5 jan'],
  ['31/12', '2025-01-07', '', ''],
])('%s, seen on "%s"', (data, hoje, detalhe, linha) => {
  expect(cabecalhoDoDia(data, hoje).detalhe).toBe(detalhe);
  // An empty today leaves out the distance, while an unreadable date empties both texts.
  expect(linhaDaData(data, hoje)).toBe(linha);
});

test('a schedule says when it is, with or without an hour', () => {
  const data = '2025-01-05';
  expect(quandoDaEscala({ data, hora: '19:30' }, '2025-01-04')).toEqual({
    data: 'Dom, 5 jan · 19:30',
    distancia: 'amanhã',
  });
  expect(quandoDaEscala({ data }, '2025-01-04').data).toBe('Dom, 5 jan');
});

test('months: their titles and their weeks', () => {
  expect(['2025-03', '2025-13'].map(tituloDoMes)).toEqual(['Março de 2025', '2025-13']);
  const fora = (mes: string) => semanasDoMes(mes).map((s) => s.filter((dia) => dia.fora).length);
  // February 2026 begins on a Sunday and has 28 days, so four weeks need no days from outside.
  expect(fora('2026-02')).toEqual([0, 0, 0, 0]);
  // Begins on a Saturday and has 31 days.
  expect(fora('2025-03')).toEqual([6, 0, 0, 0, 0, 5]);
  // Six days come before Saturday 1 March, so the grid starts on 23 February; 6 + 31 + 5 fills six
  // weeks.
  expect(semanasDoMes('2025-03')[0]?.[0]).toEqual({ data: '2025-02-23', numero: 23, fora: true });
  expect(semanasDoMes('março')).toEqual([]);
});
