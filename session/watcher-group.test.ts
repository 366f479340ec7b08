/*
 * Runs several version watchers in one group against a test church, on a clock moved by hand, and
 * counts how often they ask for `/api/atualizacoes`. `enter` opens the session with its own
 * watchers, and `follow` adds one more. Tests let time pass with `advance`, then compare the
 * requests made with what a shared check would need.
 */
import { createMobileApi } from '@/core/api/mobile-api';
import { createDataCache } from '@/core/data/data-cache';
import { createVersionWatcher, lerAtualizacoes } from '@/core/data/version-watcher';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { createSessionRefresh } from '@/session/access/session-refresh';
import { watchMemberData } from '@/session/member-watcher';
import {
  createHandClock,
  createHandLifecycle,
  createTestChurch,
  settle,
} from '@/session/test-world';

const scope = { baseUrl: '', sessionId: 's', userId: 'ana', access: 'member' } as const;

/** A session with its member area open, to which a test adds watchers of its own. */
async function enter(random?: () => number) {
  const { clock, advance } = createHandClock();
  const { lifecycle, setActive } = createHandLifecycle();
  const church = createTestChurch();
  church.setProfile('ana');
  const cache = createDataCache();
  const group = watcherGroupOf(cache);
  const { api } = createMobileApi({
    baseUrl: 'https://igreja.example',
    getToken: () => 'token-ana',
    fetchImpl: church.fetchImpl,
  });
  let turn = 0;
  // By default the random numbers step through sevenths, 0 to 6/7 and round again, so draws differ
  // from each other yet every run is the same.
  const restless = { ...clock, random: random ?? (() => (turn++ % 7) / 7) };
  createSessionRefresh({
    api,
    lifecycle,
    group,
    clock: restless,
    awaited: false,
    renewToken: async () => {},
    clearPrivateData: () => {},
    onSession: () => {},
    onDoubt: () => {},
  });
  await settle();
  watchMemberData({ api, cache, scope }, lifecycle, restless);
  await settle();
  // A `read` given by a test replaces the shared one, so it doesn't go through `group.share`.
  const follow = (
    read = (signal: AbortSignal) => group.share(() => lerAtualizacoes(api, signal)),
  ) => {
    const heard: unknown[] = [];
    const reads: number[] = [];
    createVersionWatcher({
      clock: restless,
      lifecycle,
      group,
      read: (signal) => {
        reads.push(clock.now());
        return read(signal);
      },
      onChanges: async (change) => heard.push(...change),
    });
    return { heard, reads };
  };
  // Empties the whole request log, so each call counts only what came since the one before. A bare
  // `asked()` just starts the count anew.
  const asked = () =>
    church.requests.splice(0).filter(({ path }) => path === '/api/atualizacoes').length;
  return { church, follow, asked, advance, setActive };
}

test('who follows the versions asks with the others, and hears of each change', async () => {
  const { church, follow, asked, advance, setActive } = await enter();
  // The new watcher joins eight seconds after the others; the minute that follows is left out of
  // the count.
  await advance(8_000);
  const { heard } = follow();
  await advance(60_000);
  asked();
  await advance(600_000);
  // Ten minutes of 15 to 18 seconds each.
  expect(asked()).toBeLessThanOrEqual(40);

  await setActive(false);
  church.versions.avisos = 1;
  await setActive(true);
  // `splice(0)` also empties `heard`, so the last expectation sees the second change alone.
  expect([asked(), heard.splice(0)]).toEqual([1, ['avisos']]);

  // The one answer is lost.
  church.versions.avisos = 2;
  let lost = 0;
  church.answer('GET /api/atualizacoes', (request) => {
    lost += 1;
    // Only the first request fails; the change must still arrive within the 20 seconds, by a later
    // one.
    return lost === 1 ? { status: 503 } : church.standard(request);
  });
  await advance(20_000);
  expect(heard).toEqual(['avisos']);
});

test('who comes in right between two checks asks with the others from then on', async () => {
  const { follow, asked, advance } = await enter(() => 0.9);
  await advance(8_800);
  follow();
  await settle();
  await advance(60_000);
  asked();
  await advance(600_000);
  expect(asked()).toBeLessThanOrEqual(40);
});

test('a church that can’t answer isn’t asked again at once by everybody who waits', async () => {
  const { church, follow, asked, advance } = await enter();
  follow();
  await advance(60_000);
  church.answer('GET /api/atualizacoes', () => ({ status: 503 }));
  asked();
  await advance(60_000);
  // Twelve, if they did.
  expect(asked()).toBeLessThanOrEqual(8);
});

test('who was not answered keeps its distance, whatever the others ask', async () => {
  const { follow, advance } = await enter();
  const { reads } = follow(() => Promise.reject(new Error('sem rede')));
  await advance(240_000);
  // Gaps between one read and the next: reads at 0, 22,000 and 75,000 give 22,000 and 53,000. The
  // first gap has a lower floor than those after it.
  const waits = reads.slice(1).map((at, i) => at - (reads[i] ?? 0));
  expect(waits[0]).toBeGreaterThanOrEqual(21_000);
  expect(Math.min(...waits.slice(1))).toBeGreaterThanOrEqual(51_000);
});

test('a check that lost its line in the pocket keeps nobody waiting on the return', async () => {
  const { church, follow, asked, advance, setActive } = await enter();
  const { heard } = follow();
  await advance(60_000);
  // This promise never settles, so a check begun now is still open when the app leaves the front.
  church.answer('GET /api/atualizacoes', () => new Promise(() => {}));
  await advance(20_000);
  await setActive(false);
  await advance(3 * 3_600_000);
  church.answer('GET /api/atualizacoes');
  church.versions.avisos = 1;
  // Drops the hung check from the count: the 1 below is the request made on the return.
  asked();
  await setActive(true);
  expect([asked(), heard]).toEqual([1, ['avisos']]);
});
