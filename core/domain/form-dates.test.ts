/*
 * Checks the conversions between Date objects, stored texts and what date and time fields show or
 * take in.
 */
import {
  brDateToIso,
  comoDia,
  dataDoCampo,
  formatBrDateInput,
  horaComoDate,
  paraHora,
  paraYmd,
} from '@/core/domain/form-dates';

// Setting 31 April rolls over to 1 May, which no longer matches the text, so the day is refused. A
// day with an hour behind it already fails the pattern.
test.each([
  ['2024-02-29', '29/02/2024'],
  ['2023-02-29', 'Escolher'],
  ['2024-04-31', 'Escolher'],
  ['2024-00-10', 'Escolher'],
  ['2024-01-00', 'Escolher'],
  ['2024-13-01', 'Escolher'],
  ['2024-02-29T10:00', 'Escolher'],
  ['', 'Escolher'],
])('dataDoCampo %s', (texto, campo) => {
  expect(dataDoCampo(texto)).toBe(campo);
});

test('a day comes back from its noon on the device', () => {
  const dia = comoDia('2025-03-09');
  expect(dia?.getHours()).toBe(12);
  expect(dia && paraYmd(dia)).toBe('2025-03-09');
});

test.each([
  ['7:05', '07:05'],
  ['19:45:10', '19:45'],
  ['', '19:30'],
])('horaComoDate %s', (texto, hora) => {
  const base = new Date(2025, 2, 9, 3, 4, 5, 6);
  const data = horaComoDate(texto, base);
  expect([paraYmd(data), paraHora(data), data.getSeconds()]).toEqual(['2025-03-09', hora, 0]);
  // The picker's hour is set on a copy, so the caller's date keeps its 3 o'clock.
  expect(base.getHours()).toBe(3);
});

test.each([
  [' 05/01/2025 ', '2025-01-05'],
  ['31/02/2025', undefined],
  ['5/1/2025', undefined],
])('"%s" read as a day', (br, iso) => {
  expect(brDateToIso(br)).toBe(iso);
});

// The third text has nine digits; those after the eighth are dropped.
test('the slashes come while a date is typed', () => {
  expect(['05', '0501', '05/01/20251'].map(formatBrDateInput)).toEqual([
    '05',
    '05/01',
    '05/01/2025',
  ]);
});
