/*
 * Checks both directions between ISO days and Brazilian dates, and the typing mask.
 */
import { brDateToIso, formatBrDateInput, isoToBrDate } from '@/core/domain/br-dates';

// The day is the first ten characters, with no zone conversion.
test.each([
  ['2025-01-05T19:00:00Z', '05/01/2025'],
  ['0000-01-05', ''],
  ['05/01/2025', ''],
])('%s as Brazilians write it', (iso, br) => {
  expect(isoToBrDate(iso)).toBe(br);
});

// February 31 has the right shape but fails the calendar check.
test.each([
  [' 05/01/2025 ', '2025-01-05'],
  ['31/02/2025', undefined],
  ['5/1/2025', undefined],
])('"%s" read as a day', (br, iso) => {
  expect(brDateToIso(br)).toBe(iso);
});

test('the slashes come while a date is typed', () => {
  expect(['05', '0501', '05/01/20251'].map(formatBrDateInput)).toEqual([
    '05',
    '05/01',
    '05/01/2025',
  ]);
});
