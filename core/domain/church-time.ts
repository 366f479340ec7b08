import { comoDia, paraYmd } from '@/core/domain/form-dates';

/**
 * The church's clock decides every day and hour in the app, whatever zone the phone is set to.
 *
 * Days travel as YYYY-MM-DD, months as YYYY-MM, hours as HH:MM. A "civil date" is a day kept as its
 * midnight in UTC and used as a calendar date only, so no zone and no daylight saving can move it.
 */

export const CHURCH_TIME_ZONE = 'America/Sao_Paulo';
export const CHURCH_TIME_LABEL = 'horário de Brasília';

export type Instant = Date | number;
export type EventTime = { church: string; device?: string };

const DAY_MS = 86_400_000;

// Building a formatter takes ten milliseconds and more on a cheap phone: one per zone, for good.
const formatters = new Map<string, Intl.DateTimeFormat>();

/** Throws a RangeError for a zone that the phone does not know. */
function formatterOf(timeZone: string): Intl.DateTimeFormat {
  let formatter = formatters.get(timeZone);
  if (!formatter) {
    formatter = new Intl.DateTimeFormat('en-US', {
      timeZone,
      hourCycle: 'h23',
      year: 'numeric',
      month: '2-digit',
      day: '2-digit',
      hour: '2-digit',
      minute: '2-digit',
      second: '2-digit',
    });
    formatters.set(timeZone, formatter);
  }
  return formatter;
}

type WallTime = { day: string; hour: string; second: string };

function wallTime(timeZone: string, instant: Instant): WallTime {
  const parts = new Map<string, string>();
  for (const { type, value } of formatterOf(timeZone).formatToParts(instant)) {
    parts.set(type, value);
  }
  const read = (type: Intl.DateTimeFormatPartTypes, digits = 2) => {
    const value = parts.get(type);
    if (!value) throw new RangeError('Não foi possível ler o horário de Brasília.');
    return value.padStart(digits, '0');
  };
  return {
    day: `${read('year', 4)}-${read('month')}-${read('day')}`,
    hour: `${read('hour')}:${read('minute')}`,
    second: read('second'),
  };
}

const isValid = (instant: Instant) => !Number.isNaN(new Date(instant).getTime());

export function civilDate(text: string): Date | undefined {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(text)) return undefined;
  const date = new Date(`${text}T00:00:00Z`);
  return civilDay(date) === text ? date : undefined;
}

export function civilDay(date: Date): string {
  const year = date.getUTCFullYear();
  return year >= 1 && year <= 9999 ? date.toISOString().slice(0, 10) : '';
}

export function wallHour(text: string | null | undefined): string | undefined {
  const match = /^(\d{1,2}):([0-5]\d)(?::[0-5]\d(?:\.\d+)?)?$/.exec(text?.trim() ?? '');
  return match?.[1] && Number(match[1]) <= 23
    ? `${match[1].padStart(2, '0')}:${match[2]}`
    : undefined;
}

const TIMESTAMP =
  /^(\d{4}-\d{2}-\d{2})(?:[t ](\d{2}:\d{2})(?::([0-5]\d)(?:\.(\d+))?)?(z|[+-](?:[01]\d|2[0-3]):?[0-5]\d)?)?$/i;

/** `instant` only where the text names a zone; without one, day and hour are the church's own. */
function readTimestamp(text: string): { day: string; hour?: string; instant?: number } | undefined {
  const match = TIMESTAMP.exec(text.trim());
  const day = match?.[1];
  if (!match || !day || !civilDate(day)) return undefined;
  if (match[2] === undefined) return { day };
  const hour = wallHour(match[2]);
  if (!hour) return undefined;
  const zone = match[5]?.toUpperCase();
  if (!zone) return { day, hour };
  // The one spelling that every engine reads alike: the server's has microseconds and bare offsets.
  const milliseconds = (match[4] ?? '').slice(0, 3).padEnd(3, '0');
  const offset = zone === 'Z' ? zone : `${zone.slice(0, 3)}:${zone.slice(-2)}`;
  const instant = Date.parse(`${day}T${hour}:${match[3] ?? '00'}.${milliseconds}${offset}`);
  return { day, hour, instant };
}

/** The instant that a text with a zone names; 0 for any other text. */
export const instantOf = (text: string): number => readTimestamp(text)?.instant || 0;

export const churchToday = (instant: Instant = Date.now()): string =>
  isValid(instant) ? wallTime(CHURCH_TIME_ZONE, instant).day : '';

export function churchHour(value: Instant | string): string {
  if (typeof value !== 'string') {
    return isValid(value) ? wallTime(CHURCH_TIME_ZONE, value).hour : '';
  }
  const timestamp = readTimestamp(value);
  return timestamp?.instant === undefined ? (timestamp?.hour ?? '') : churchHour(timestamp.instant);
}

export function churchDay(text: string | null | undefined): string {
  const timestamp = readTimestamp(text ?? '');
  return timestamp?.instant === undefined ? (timestamp?.day ?? '') : churchToday(timestamp.instant);
}

/** Nothing for an hour that a daylight-saving change skipped or repeated. */
function instantOfChurchTime(day: string, hour: string): number | undefined {
  const asUtc = Date.parse(`${day}T${hour}:00Z`);
  const found = new Set<number>();
  for (const probe of [asUtc - DAY_MS, asUtc, asUtc + DAY_MS]) {
    const there = wallTime(CHURCH_TIME_ZONE, probe);
    const offset = Date.parse(`${there.day}T${there.hour}:${there.second}Z`) - probe;
    const candidate = asUtc - offset;
    if (!isValid(candidate)) continue;
    const back = wallTime(CHURCH_TIME_ZONE, candidate);
    if (back.day === day && back.hour === hour && back.second === '00') found.add(candidate);
  }
  const [instant] = found;
  return found.size === 1 ? instant : undefined;
}

const deviceZone = { offsets: '', name: '' };

/**
 * The zone that the phone is set to. Asking for its name costs a formatter, so it is asked again
 * only after the clock moved.
 */
export function deviceTimeZone(): string {
  const year = new Date().getFullYear();
  const offsets = [0, 6].map((month) => new Date(year, month, 1).getTimezoneOffset()).join();
  if (offsets !== deviceZone.offsets) {
    deviceZone.name = new Intl.DateTimeFormat().resolvedOptions().timeZone;
    deviceZone.offsets = offsets;
  }
  return deviceZone.name;
}

function isChurchZone(timeZone: string): boolean {
  if (timeZone === '' || timeZone === CHURCH_TIME_ZONE) return true;
  const resolved = (zone: string) => formatterOf(zone).resolvedOptions().timeZone;
  return resolved(timeZone) === resolved(CHURCH_TIME_ZONE);
}

function deviceLine(day: string, hour: string, timeZone: string): string | undefined {
  try {
    if (isChurchZone(timeZone)) return undefined;
  } catch (error) {
    if (error instanceof RangeError) return undefined;
    throw error;
  }
  const instant = instantOfChurchTime(day, hour);
  if (instant === undefined) return undefined;
  const there = wallTime(timeZone, instant);
  if (there.day === day && there.hour === hour) return undefined;
  const [year, month, dayOfMonth] = there.day.split('-');
  const otherYear = year === day.slice(0, 4) ? '' : `/${year}`;
  const otherDay = there.day === day ? '' : `${dayOfMonth}/${month}${otherYear} · `;
  return `${otherDay}${there.hour} no horário do aparelho`;
}

/** An event's hour at the church, and on the phone's own clock where that shows another time. */
export function eventTime(
  dayText: string,
  hourText: string,
  timeZone: string = deviceTimeZone(),
): EventTime | undefined {
  const day = churchDay(dayText);
  const hour = wallHour(hourText);
  if (!day || !hour) return undefined;
  const church = `${hour} · ${CHURCH_TIME_LABEL}`;
  const device = deviceLine(day, hour, timeZone);
  return device === undefined ? { church } : { church, device };
}

/** The instant that the text names; noon on the device for a text that names no zone. */
export function comoDataLocal(text: string | null | undefined): Date | undefined {
  const trimmed = text?.trim() ?? '';
  if (/\d{2}:\d{2}/.test(trimmed) && /(?:z|[+-]\d{2}:?\d{2})$/i.test(trimmed)) {
    const instant = readTimestamp(trimmed)?.instant;
    return instant === undefined ? undefined : new Date(instant);
  }
  return comoDia(trimmed.slice(0, 10));
}

/** The day on the device's own calendar. */
export function diaLocal(text: string | null | undefined): string {
  const date = comoDataLocal(text);
  return date ? paraYmd(date) : '';
}
