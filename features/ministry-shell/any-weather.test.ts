/*
 * Plays random trouble on a member area with an open ministry, then checks that it recovers. A
 * seed decides the failing requests, the clock jumps, the trips to the background and the changes
 * at the church. Session, member watcher, ministry subscription and three screens share one cache
 * and one hand-driven lifecycle. After the turmoil the line is mended; the screens must then show
 * the church's versions, with hardly any requests in the minute that follows.
 */
import { QueryObserver } from '@tanstack/react-query';
import { createMobileApi } from '@/core/api/mobile-api';
import { createDataCache, KEPT_FRESH, refreshMemberQueries } from '@/core/data/data-cache';
import { memberKeys } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { nativeClock } from '@/core/data/native-clock';
import { scope } from '@/core/data/test-scope';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { createMinistryShellSubscription } from '@/features/ministry-shell/subscription';
import type { HttpTransport } from '@/platform/http';
import { createSessionRefresh } from '@/session/access/session-refresh';
import { watchMemberData } from '@/session/member-watcher';
import { createHandLifecycle, createTestChurch } from '@/session/test-world';

// The timers and the clock are faked, so hours pass at once; `setImmediate` stays real.
beforeEach(() => jest.useFakeTimers({ doNotFake: ['setImmediate'] }));
afterEach(() => jest.useRealTimers());

/** The same numbers in [0, 1) for the same seed. */
function numbers(seed: number) {
  // The product stays below 2 ** 53, so the arithmetic is exact and a seed repeats its run.
  let state = seed;
  return () => {
    state = (state * 1_664_525 + 1_013_904_223) % 2 ** 32;
    return state / 2 ** 32;
  };
}

const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms);
/**
 * Moves the clock without running a timer, unlike `wait`.
 */
const hours = (count: number) => jest.setSystemTime(Date.now() + count * 3_600_000);

/** A member area with an open ministry, to which the seed lets happen what happens to phones. */
async function live(seed: number) {
  const random = numbers(seed);
  const church = createTestChurch();
  church.setProfile('ana');
  let fine = true;
  const fetchImpl: HttpTransport = async (url, request) => {
    // On a fine line luck is 0 and every reply passes. Otherwise above 0.8 the request throws,
    // above 0.6 it never settles, above 0.4 it is a 503, and the rest pass.
    const luck = fine ? 0 : random();
    const pause = () => new Promise((done) => setTimeout(done, random() * (fine ? 200 : 4000)));
    await pause();
    // The church is asked before the trouble strikes, so a lost reply is still a request that
    // arrived.
    const reply = await church.fetchImpl(url, request);
    await pause();
    if (luck > 0.8) throw new Error('fetch failed');
    if (luck > 0.6) await new Promise(() => {});
    return luck > 0.4 ? { ...reply, ok: false, status: 503 } : reply;
  };
  const baseUrl = 'https://igreja.example';
  const { api, dispose } = createMobileApi({ baseUrl, getToken: () => 'token-ana', fetchImpl });
  const cache = createDataCache();
  const { lifecycle, setActive } = createHandLifecycle();
  let isIn = false;
  const session = createSessionRefresh({
    api,
    lifecycle,
    group: watcherGroupOf(cache),
    awaited: false,
    renewToken: async () => {},
    clearPrivateData: () => {},
    onSession: ({ kind }) => {
      isIn = kind === 'approved';
    },
    onDoubt: () => {
      isIn = false;
    },
  });
  // On the fine line a request takes at most 400 ms, which leaves the session time to settle
  // before the watchers start.
  await wait(1000);
  const stopMember = watchMemberData({ api, cache, scope }, lifecycle);
  const ministry = createMinistryShellSubscription({
    api,
    cache,
    scope,
    lifecycle,
    ministerioId: 'm',
    clock: nativeClock,
  });

  // One screen under the member's home key and two under the ministry's, so that both kinds of key
  // are tried. Each answer is the table's version at the time of asking.
  const screens = ['escalas', 'avisos', 'eventos'].map((table, i) => {
    church.versions[table] = 1;
    church.answer(`GET /api/${table}`, () => ({ body: church.versions[table] }));
    const queryKey = i === 0 ? memberKeys.home(scope) : ministryShellKeys.tab(scope, 'm', table);
    const observer = new QueryObserver(cache, {
      ...KEPT_FRESH,
      queryKey,
      queryFn: ({ signal }) => api.getPath(`/api/${table}`, { signal }),
      meta: { tabelas: [table] },
    });
    // An observer fetches only once someone subscribes to it, even with an empty listener.
    return { table, queryKey, observer, close: observer.subscribe(() => {}) };
  });
  const any = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)];
  // Raises a version at the church and tells nobody. The returned table and key let a happening
  // pass the news on.
  const change = () => {
    const { table = '', queryKey = [] } = any(screens) ?? {};
    church.versions[table] = (church.versions[table] ?? 0) + 1;
    return { table, queryKey };
  };

  // One is drawn each turn with equal chance. `change` stands twice, so two in ten are changes
  // that the app must find out for itself.
  const happenings = [
    () => {},
    () => {
      fine = !fine;
    },
    () => setActive(false),
    () => setActive(true),
    // In the pocket the timers stand still.
    () => lifecycle.isActive() || hours(3),
    () => hours(random() * 2 - 1),
    change,
    change,
    // One's own write, and what the live line tells.
    () => refreshMemberQueries(cache, [change().queryKey], () => true),
    () => ministry.notifyTables([change().table]),
  ];
  for (let turn = 0; turn < 30; turn += 1) {
    any(happenings)?.();
    await wait(random() * 9000);
  }
  // The line is mended and the app brought to the front, then one more silent change is made,
  // which must be found within the 80 seconds.
  fine = true;
  await setActive(true);
  change();
  await wait(80_000);

  const shown = screens.map(({ observer }) => observer.getCurrentResult().data);
  const held = screens.map(({ table }) => church.versions[table]);
  // Emptied in place, so that just the requests of the quiet minute are counted.
  church.requests.length = 0;
  await wait(60_000);
  const asked = church.requests.map(({ path }) => path);
  for (const { close } of screens) close();
  ministry.stop();
  stopMember();
  session.stop();
  dispose();
  return { isIn, shown, held, asked };
}

test('whatever became of the line, the clock and the app, a screen ends with what the church holds, and the phone is calm', async () => {
  for (let seed = 1; seed <= 200; seed += 1) {
    const { isIn, shown, held, asked } = await live(seed * 7919);
    // The seed stands on both sides so that a failure names the run to repeat.
    expect({ seed, isIn, shown }).toEqual({ seed, isIn: true, shown: held });
    // In the quiet minute no data is fetched again; the one path allowed is the check for updates,
    // four times at most.
    expect(asked.filter((path) => path !== '/api/atualizacoes')).toEqual([]);
    expect(asked.length).toBeLessThanOrEqual(4);
  }
});
