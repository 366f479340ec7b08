/*
 * Checks the suggested deadline, the default message and the deadline's errors with fixed days
 * passed in, so the results don't depend on the clock.
 */
import {
  erroDoPrazo,
  prazoSugerido,
  recadoPadrao,
} from '@/features/schedule-building/disponibilidade/pergunta';

// In the second row two days before the service is today itself, so the 31st is expected instead.
test.each([
  ['two days before the first service', '2025-04-03', '2025-03-10', '2025-04-01'],
  ['tomorrow at the earliest', '2025-04-01', '2025-03-30', '2025-03-31'],
  ['two days before a month without services', undefined, '2025-03-10', '2025-03-30'],
])('the suggested deadline: %s', (_quando, primeiroCulto, hoje, prazo) => {
  expect(prazoSugerido(primeiroCulto, '2025-04', hoje)).toBe(prazo);
});

test('the question names the deadline, which may be today', () => {
  expect(recadoPadrao('2025-04', '2025-03-30')).toMatch(/até o dia 30 em quais cultos de abril /);
  expect(['', '2025-03-09', '2025-03-10'].map((dia) => erroDoPrazo(dia, '2025-03-10'))).toEqual([
    'Escolha até quando a equipe pode responder.',
    'O prazo para responder já passou.',
    undefined,
  ]);
});
