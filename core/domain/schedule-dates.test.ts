/*
 * Checks the texts for a schedule's day. Today is passed in as a day, so the results do not depend
 * on the clock.
 */
import { cabecalhoDoDia, linhaDaData, quandoDaEscala } from '@/core/domain/schedule-dates';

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
  // An empty today removes only the distance, while an unreadable day such as '31/12' empties both
  // texts.
  expect(cabecalhoDoDia(data, hoje).detalhe).toBe(detalhe);
  expect(linhaDaData(data, hoje)).toBe(linha);
});

test('a schedule says when it is, with or without an hour', () => {
  const data = '2025-01-05';
  expect(quandoDaEscala({ data, hora: '19:30' }, '2025-01-04')).toEqual({
    data: 'Dom, 5 jan · 19:30',
    distancia: 'amanhã',
  });
  // Without an hour the separator must vanish too.
  expect(quandoDaEscala({ data }, '2025-01-04').data).toBe('Dom, 5 jan');
});
