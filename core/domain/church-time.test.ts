/*
 * Checks how texts and instants become the church's days and hours, how an event's hour appears on
 * a phone in another zone, and how days are read on the device. Expected values are fixed strings,
 * and the zone is passed in wherever the device line matters.
 */
import {
  churchDay,
  churchHour,
  churchToday,
  civilDate,
  comoDataLocal,
  diaLocal,
  eventTime,
  wallHour,
} from '@/core/domain/church-time';

// The church is three hours behind UTC here, so 01:00Z is still 22:00 on the day before, and
// 03:00Z is its midnight. Without a zone the written day stands.
test.each([
  ['2025-03-10', '2025-03-10'],
  [' 2025-03-10 10:00 ', '2025-03-10'],
  ['2025-03-10T01:00:00Z', '2025-03-09'],
  ['2025-03-10 02:59:59.123456+0000', '2025-03-09'],
  ['2025-03-10t03:00z', '2025-03-10'],
  ['2025-03-10T01:00:00-03:00', '2025-03-10'],
  ['2025-02-30', ''],
  ['2025-03-10T24:00', ''],
  ['2025-03-10T10:00:60Z', ''],
  ['2025-03-10T10:00+99:00', ''],
  ['10/03/2025', ''],
  [undefined, ''],
])('churchDay %s', (texto, dia) => {
  expect(churchDay(texto)).toBe(dia);
});

test('the church’s clock decides today and the hour', () => {
  expect(churchToday(Date.UTC(2025, 2, 10, 2, 59))).toBe('2025-03-09');
  expect(churchToday(new Date(Number.NaN))).toBe('');
  expect(churchHour(new Date('2025-03-10T03:05:00Z'))).toBe('00:05');
  expect(churchHour('2025-03-10T22:05:00.5+00:00')).toBe('19:05');
  expect(churchHour('2025-03-10T19:30')).toBe('19:30');
  expect(churchHour('ontem')).toBe('');
});

test.each([
  ['7:05', '07:05'],
  [' 19:30:00.25 ', '19:30'],
  ['24:00', undefined],
  ['19:60', undefined],
  ['19:30:60', undefined],
  ['19h30', undefined],
])('wallHour %s', (texto, hora) => {
  expect(wallHour(texto)).toBe(hora);
});

test.each([
  ['0000-01-01', false],
  ['0001-01-01', true],
  ['2024-02-29', true],
  ['2025-02-29', false],
  ['2025-00-10', false],
  ['2025-1-10', false],
])('civilDate %s', (texto, existe) => {
  expect(civilDate(texto) !== undefined).toBe(existe);
});

// 19:00 at the church is 22:00 UTC, hence 07:00 the next day in Tokyo. The date appears only when
// the day differs, the year only when that differs too. An equal wall time, an alias of the
// church's zone, an empty name or an unknown zone gives no device line.
test.each([
  ['2025-03-10', '19:00', 'America/Manaus', '18:00 no horário do aparelho'],
  ['2025-03-10', '19:00', 'Asia/Tokyo', '11/03 · 07:00 no horário do aparelho'],
  ['2025-12-31', '23:00', 'Europe/Lisbon', '01/01/2026 · 02:00 no horário do aparelho'],
  ['2025-03-10', '19:00', 'America/Bahia', undefined],
  ['2025-03-10', '19:00', 'Brazil/East', undefined],
  ['2025-03-10', '19:00', 'America/Sao_Paulo', undefined],
  ['2025-03-10', '19:00', '', undefined],
  ['2025-03-10', '19:00', 'Lua/Cratera', undefined],
  // Daylight saving skipped the first hour and repeated the second.
  ['2018-11-04', '00:30', 'Asia/Tokyo', undefined],
  ['2019-02-16', '23:30', 'Asia/Tokyo', undefined],
])('eventTime %s %s seen in "%s"', (dia, hora, zona, device) => {
  expect(eventTime(dia, hora, zona)).toEqual({ church: `${hora} · horário de Brasília`, device });
});

test('eventTime needs a day and an hour', () => {
  expect(eventTime('amanhã', '19:00')).toBeUndefined();
  expect(eventTime('2025-03-10', '25:00')).toBeUndefined();
});

// A text without a trailing zone is cut to its first ten characters, so the words after the day do
// no harm.
test('on the device’s own calendar', () => {
  expect(diaLocal('2025-03-10')).toBe('2025-03-10');
  expect(diaLocal('2025-03-10T23:59 culto')).toBe('2025-03-10');
  expect(diaLocal('2025-02-30')).toBe('');
  expect(diaLocal('  ')).toBe('');
  expect(comoDataLocal('2025-03-10T01:00:00Z')?.toISOString()).toBe('2025-03-10T01:00:00.000Z');
  expect(comoDataLocal('2025-02-30T01:00:00Z')).toBeUndefined();
});
