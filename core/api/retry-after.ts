/** The wait after attempt n is n times this, when the server names none. */
export const BACK_OFF_MS = 1500;
const MAX_WAIT_MS = 120_000;

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

const FIXED = /^([A-Z][a-z]{2}), (\d{2}) ([A-Z][a-z]{2}) (\d{4}) (\d{2}):(\d{2}):(\d{2}) GMT$/;
const TWO_DIGIT_YEAR =
  /^(Monday|Tuesday|Wednesday|Thursday|Friday|Saturday|Sunday), (\d{2})-([A-Z][a-z]{2})-(\d{2}) (\d{2}:\d{2}:\d{2}) GMT$/;
const C_LIBRARY = /^([A-Z][a-z]{2}) ([A-Z][a-z]{2}) (\d{2}| \d) (\d{2}:\d{2}:\d{2}) (\d{4})$/;

function parseFixed(text: string): number | undefined {
  const match = FIXED.exec(text);
  if (match === null) return undefined;
  const [, , day, month = '', year, hours, minutes, seconds] = match;
  const instant = Date.UTC(
    Number(year),
    MONTHS.indexOf(month),
    Number(day),
    Number(hours),
    Number(minutes),
    Number(seconds),
  );
  // Written back, a wrong weekday or a day beyond the month's end shows.
  return new Date(instant).toUTCString() === text ? instant : undefined;
}

/** The year that the two digits mean: at most 50 years ahead of now, else the century before. */
function fullYear(twoDigits: string, rest: (year: number) => string, now: number): number {
  const limit = new Date(now);
  limit.setUTCFullYear(limit.getUTCFullYear() + 50);
  const year = Math.floor(limit.getUTCFullYear() / 100) * 100 + Number(twoDigits);
  return Date.parse(rest(year)) > limit.getTime() ? year - 100 : year;
}

/** An HTTP date in any of its three forms, in milliseconds. */
export function parseHttpDate(text: string, now: number): number | undefined {
  const short = TWO_DIGIT_YEAR.exec(text);
  if (short !== null) {
    const [, weekday = '', day, month = '', twoDigits = '', time] = short;
    const monthNumber = String(MONTHS.indexOf(month) + 1).padStart(2, '0');
    const year = fullYear(twoDigits, (y) => `${y}-${monthNumber}-${day}T${time}Z`, now);
    return parseFixed(`${weekday.slice(0, 3)}, ${day} ${month} ${year} ${time} GMT`);
  }
  const c = C_LIBRARY.exec(text);
  if (c !== null) {
    const [, weekday, month, day = '', time, year] = c;
    return parseFixed(`${weekday}, ${day.replace(' ', '0')} ${month} ${year} ${time} GMT`);
  }
  return parseFixed(text);
}

/** How long to wait before the next attempt after a reply 429. */
export function retryAfterMs(header: string | null, attempt: number, now: number): number {
  const fallback = attempt * BACK_OFF_MS;
  const text = header?.trim() ?? '';
  if (/^\d+(\.\d+)?$/.test(text)) {
    const wait = Math.round(Number(text) * 1000);
    return Number.isFinite(wait) ? Math.min(wait, MAX_WAIT_MS) : fallback;
  }
  const date = parseHttpDate(text, now);
  return date === undefined ? fallback : Math.min(Math.max(0, date - now), MAX_WAIT_MS);
}
