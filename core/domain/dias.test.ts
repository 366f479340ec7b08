/*
 * Checks day names, written forms and sums of days, each also with an input for which the answer
 * is an empty text.
 */
import { diaCurto, diaDaSemana, diaPorExtenso, somarDias } from '@/core/domain/dias';

test('days in words and sums', () => {
  expect(diaDaSemana('2025-03-03')).toBe('Segunda');
  expect(diaPorExtenso('2025-03-03T01:00:00Z')).toBe('Domingo, 2 de março');
  expect(diaCurto('2025-03-03')).toBe('3/3');
  expect([diaDaSemana(''), diaPorExtenso('x'), diaCurto('x')]).toEqual(['', '', '']);
  expect(somarDias('2024-02-28', 2)).toBe('2024-03-01');
  expect(somarDias('9999-12-31', 1)).toBe('');
});
