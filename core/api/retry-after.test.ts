/*
 * Checks the wait worked out from a header value against a fixed present moment. The attempt is 2
 * throughout, so 3000 in the table means the header was not understood and 2 times 1500 was used.
 */
import { retryAfterMs } from '@/core/api/retry-after';

// A Thursday.
const NOW = Date.UTC(2026, 9, 15, 12, 0, 0);

// The year 77 would be 2077, more than 50 years after `NOW`, so it is read as 1977 and the wait is
// 0.
test.each([
  ['nothing', null, 3000],
  ['seconds', ' 2 ', 2000],
  ['a fraction', '0.0004', 0],
  ['more than the longest wait', '1000', 120_000],
  ['a number too large', '9'.repeat(400), 3000],
  ['no number and no date', '-5', 3000],
  ['a date', 'Thu, 15 Oct 2026 12:00:10 GMT', 10_000],
  ['a date gone by', 'Thu, 15 Oct 2026 11:00:00 GMT', 0],
  ['a wrong weekday', 'Fri, 15 Oct 2026 12:00:10 GMT', 3000],
  ['a day that does not exist', 'Wed, 31 Sep 2026 12:00:10 GMT', 3000],
  ['the older form', 'Thursday, 15-Oct-26 12:00:10 GMT', 10_000],
  ['the older form, last century', 'Saturday, 15-Oct-77 12:00:10 GMT', 0],
  ['the form of the C library', 'Thu Oct 15 12:00:10 2026', 10_000],
])('the wait before the third attempt after %s', (_case, header, expected) => {
  expect(retryAfterMs(header, 2, NOW)).toBe(expected);
});
