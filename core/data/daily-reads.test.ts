/*
 * Plays out reads around midnight against a cache with a mounted observer and a fake clock, and
 * checks which church day the data are given. Each test begins at 23:50 with one read in flight,
 * which stays open until the test calls `responder`. The cache, the counter and that callback are
 * shared, so the setup starts them afresh and the tests must run one after another.
 */
import { QueryObserver } from '@tanstack/react-query';
import { ApiError } from '@/core/api/errors';
import { confirmedDay, renewDailyReads, watchDailyReads } from '@/core/data/daily-reads';
import { createDataCache, KEPT_FRESH } from '@/core/data/data-cache';
import { memberKeys } from '@/core/data/member-keys';
import { scope } from '@/core/data/test-scope';

const queryKey = memberKeys.home(scope);
const HOJE = '2027-03-07';
const AMANHA = '2027-03-08';

const cache = createDataCache();
/** The read that waits for its answer. */
let responder: (resposta: unknown) => void;
let pedidos = 0;
const options = {
  queryKey,
  queryFn: () =>
    new Promise((resolve, reject) => {
      pedidos += 1;
      // Each read replaces the callback, so only the latest can be answered through it; an Error
      // rejects, anything else resolves.
      responder = (resposta) => (resposta instanceof Error ? reject : resolve)(resposta);
    }),
  ...KEPT_FRESH,
};

const dia = () => confirmedDay(cache, queryKey, cache.getQueryState(queryKey));
const relogio = (texto: string) => jest.setSystemTime(new Date(`${texto}-03:00`));
const assentar = () => jest.advanceTimersByTimeAsync(0);

async function ler(resposta: unknown) {
  const leitura = cache.refetchQueries({ queryKey });
  // Lets the new read start and install its own `responder`; without it the answer would go to the
  // previous read.
  await assentar();
  responder(resposta);
  await leitura;
}

let largar: () => void;
beforeEach(async () => {
  jest.useFakeTimers();
  relogio(`${HOJE}T23:50:00`);
  // Must come before the observer subscribes, since a read whose start went unseen gets no day.
  watchDailyReads(cache);
  largar = new QueryObserver(cache, options).subscribe(() => {});
  await assentar();
  pedidos = 1;
});
afterEach(() => {
  largar();
  cache.clear();
  jest.useRealTimers();
});

test('an answer belongs to the day on which it was asked for', async () => {
  relogio(`${AMANHA}T00:00:05`);
  responder('de ontem');
  await assentar();
  expect(dia()).toBe(HOJE);

  // Not awaited: the reset waits for the new read, which is answered only further down.
  renewDailyReads(cache, scope, AMANHA);
  await assentar();
  expect([cache.getQueryData(queryKey), pedidos]).toEqual([undefined, 2]);
  responder('de hoje');
  await assentar();
  expect(dia()).toBe(AMANHA);
  await renewDailyReads(cache, scope, AMANHA);
  expect([cache.getQueryData(queryKey), pedidos]).toEqual(['de hoje', 2]);
});

test('a read that is under way at midnight starts anew; one of the new day is left alone', async () => {
  // Kept because the next read overwrites `responder`; the old one is answered last, to show that
  // it can't replace the new data.
  const deOntem = responder;
  relogio(`${AMANHA}T00:00:05`);
  renewDailyReads(cache, scope, AMANHA);
  await assentar();
  renewDailyReads(cache, scope, AMANHA);
  await assentar();
  expect(pedidos).toBe(2);
  responder('de hoje');
  deOntem('de ontem');
  await assentar();
  expect([cache.getQueryData(queryKey), dia()]).toEqual(['de hoje', AMANHA]);
});

test.each(['under way', 'failed'])(
  'what was read yesterday goes although a read of today is %s',
  async (leitura) => {
    responder('de ontem');
    await assentar();
    relogio(`${AMANHA}T09:00:00`);
    // The screen that comes to the front asks before anybody looks at the day.
    cache.refetchQueries({ queryKey });
    await assentar();
    if (leitura === 'failed') responder(new ApiError(500, ''));
    await assentar();
    // The mark already says today, but the data were confirmed by the read of 23:50, so they must
    // go.
    renewDailyReads(cache, scope, AMANHA);
    await assentar();
    expect(cache.getQueryData(queryKey)).toBeUndefined();
    responder('de hoje');
    await assentar();
    expect([cache.getQueryData(queryKey), dia()]).toEqual(['de hoje', AMANHA]);
  },
);

test('what a write put there belongs to the day on which it was sent', async () => {
  responder('lido');
  await assentar();
  // Taken at 23:50 and passed on after midnight: a manual write is dated by its `updatedAt`, not
  // by the moment it reaches the cache.
  const updatedAt = Date.now();
  relogio(`${AMANHA}T00:00:05`);
  cache.setQueryData(queryKey, 'escrito', { updatedAt });
  expect(dia()).toBe(HOJE);
  cache.setQueryData(queryKey, 'escrito depois', { updatedAt: Date.now() });
  expect(dia()).toBe(AMANHA);
  await renewDailyReads(cache, scope, AMANHA);
  expect([cache.getQueryData(queryKey), pedidos]).toEqual(['escrito depois', 1]);
});

test('a failure leaves what was read, and a refusal hides it', async () => {
  responder('lido');
  await assentar();
  expect(dia()).toBe(HOJE);
  await ler(new ApiError(500, ''));
  expect(dia()).toBe(HOJE);
  // The data stay in the cache; the 401 or 403 held as the query's error is what withholds the
  // day.
  await ler(new ApiError(403, ''));
  expect(dia()).toBeUndefined();
});
