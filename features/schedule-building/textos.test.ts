/*
 * Checks the one-decimal text, comma included, for whole and fractional numbers.
 */
import { umaCasa } from '@/features/schedule-building/textos';

test('an exact half goes up', () => {
  expect([3, 2.25, 29 / 20, 1 / 3].map(umaCasa)).toEqual(['3,0', '2,3', '1,5', '0,3']);
});
