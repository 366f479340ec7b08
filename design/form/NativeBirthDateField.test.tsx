/*
 * Checks where initialPickerDate opens: on the given day, on 2000-01-01 without a valid one, or on
 * the latest day if that is earlier.
 */
import { initialPickerDate } from '@/design/form/NativeBirthDateField';

test.each([
  ['1991-04-12', '2027-03-10', [1991, 3, 12]],
  ['', '2027-03-10', [2000, 0, 1]],
  ['2001-02-30', '2027-03-10', [2000, 0, 1]],
  ['2030-01-01', '2027-03-10', [2027, 2, 10]],
  ['', '1990-05-02', [1990, 4, 2]],
] as const)('for "%s", at the latest %s, the calendar opens at %j', (valor, maximo, [a, m, d]) => {
  expect(initialPickerDate(valor, maximo)).toEqual(new Date(a, m, d, 12));
});
