/*
 * Runs the session refresh through a real API client against a fake church server, with a clock
 * and an app lifecycle that move only by hand. `startRefresh` wires these together, lets the first
 * round finish and returns controls plus records of what was published. Each test then changes
 * versions, roles or answers, advances time or brings the app back, and checks the requests sent,
 * the sessions and gates received, and the counters.
 */
import { createMobileApi } from '@/core/api/mobile-api';
import { createSessionRefresh } from '@/session/access/session-refresh';
import type { SessionState } from '@/session/session-kinds';
import {
  createHandClock,
  createHandLifecycle,
  createTestChurch,
  settle,
} from '@/session/test-world';

/**
 * `setUp` runs before the refresh exists, so an answer that it installs already applies to the
 * very first request.
 */
async function startRefresh(
  setUp: (church: ReturnType<typeof createTestChurch>) => void = () => {},
) {
  const { clock, advance } = createHandClock();
  const { lifecycle, setActive } = createHandLifecycle();
  const church = createTestChurch();
  church.setProfile('ana', { roles: ['membro', 'obreiro'] });
  setUp(church);
  const sessions: SessionState[] = [];
  let cleared = 0;
  const gates: SessionState[] = [];
  let renewals = 0;
  const refresh = createSessionRefresh({
    api: createMobileApi({
      baseUrl: 'https://igreja.example',
      getToken: () => 'token-ana',
      fetchImpl: church.fetchImpl,
    }).api,
    clock,
    lifecycle,
    awaited: true,
    renewToken: async () => {
      renewals += 1;
    },
    clearPrivateData: () => {
      cleared += 1;
    },
    onSession: (session) => sessions.push(session),
    onDoubt: (gate) => gates.push(gate),
  });
  await settle();
  // Reading empties the log, so each call returns just the requests made since the one before; a
  // bare `paths()` discards what came earlier.
  const paths = () => church.requests.splice(0).map(({ path }) => path);
  return {
    refresh,
    church,
    sessions,
    gates,
    advance,
    setActive,
    paths,
    // Handed out as functions because the counters are plain numbers: a property would keep the
    // value they had at the return.
    cleared: () => cleared,
    renewals: () => renewals,
  };
}

test('the profile is read again when the tables behind it change, and only then', async () => {
  const { church, sessions, advance, setActive, paths } = await startRefresh();
  expect(paths()).toEqual(['/api/atualizacoes', '/api/me']);
  church.versions.eventos = 2;
  await advance(15_000);
  expect(paths()).toEqual(['/api/atualizacoes']);
  church.versions.pessoas = 2;
  await advance(15_000);
  expect(paths()).toEqual(['/api/atualizacoes', '/api/me']);
  // Back in the app: asked anyway, and once is enough.
  church.versions.pessoas = 3;
  await advance(6_000);
  await setActive(true);
  expect(paths()).toEqual(['/api/atualizacoes', '/api/me']);
  // One from the start, one after `pessoas` changed and one from the return; the change to
  // `eventos` published nothing.
  expect(sessions).toHaveLength(3);
});

test('a role that was taken away clears what was read although the person stays in', async () => {
  const { church, sessions, advance, cleared } = await startRefresh();
  church.setProfile('ana', { roles: ['membro', 'obreiro', 'admin'] });
  church.versions.user_roles = 2;
  await advance(15_000);
  // Gaining `admin` takes nothing away, so what was read under the earlier roles may stay.
  expect(cleared()).toBe(0);

  church.setProfile('ana', { roles: ['membro'] });
  church.versions.user_roles = 3;
  await advance(15_000);
  expect(cleared()).toBe(1);
  expect(sessions.map(({ kind }) => kind)).toEqual(['approved', 'approved', 'approved']);
});

const gate = (code: string) => ({
  kind: 'error',
  message: expect.stringMatching(new RegExp(` Código ${code}\\.$`)),
});
const lost = () => Promise.reject(new TypeError('offline'));
const answering = (status: number) => () => ({ status });

describe('a check that fails', () => {
  test.each([
    ['GET /api/atualizacoes', lost, 'VERSOES-TRANSPORTE'],
    ['GET /api/atualizacoes', answering(429), 'VERSOES-HTTP-429'],
    ['GET /api/me', answering(502), 'PERFIL-HTTP-502'],
  ])('%s: only the fourth lost answer in a row closes (%#)', async (call, answer, code) => {
    const { church, gates, advance, setActive, cleared, paths } = await startRefresh();
    await advance(6_000);
    church.answer(call, answer);
    // Drops the requests of the start, so that the count below begins with the return to the app.
    paths();
    await setActive(true);
    // The return asks at 0 ms and the repeats follow at 1,500, 4,500 and 10,500 ms. This stops at
    // 10,499, one millisecond before the fourth answer.
    await advance(1_500 + 3_000 + 5_999);
    expect(gates).toEqual([]);
    await advance(1);
    expect(gates).toEqual([gate(code)]);
    expect(paths().filter((path) => call.endsWith(path))).toHaveLength(4);
    // Out of sight is enough: the next answer may be yes.
    expect(cleared()).toBe(0);
  });

  test('a 401 has the token renewed and is asked once more', async () => {
    const { church, gates, advance, renewals } = await startRefresh();
    let refusals = 1;
    church.answer('GET /api/atualizacoes', () =>
      refusals-- > 0 ? { status: 401 } : { body: { instancia: 'a', tabelas: church.versions } },
    );
    await advance(15_000);
    expect([renewals(), gates]).toEqual([1, []]);
    // Now the repeat is refused too. The total of renewals goes from 1 to 2, so one check renews
    // once and then closes without waiting for four lost answers.
    refusals = 2;
    await advance(15_000);
    expect([renewals(), gates]).toEqual([2, [gate('VERSOES-HTTP-401')]]);
  });

  test('a 403 closes at once and for good', async () => {
    const { church, sessions, gates, advance, cleared } = await startRefresh();
    church.answer('GET /api/atualizacoes', answering(403));
    await advance(15_000);
    // The gate arrives as a session, not as a doubt, and the private data is cleared once.
    expect([sessions.at(-1), gates, cleared()]).toEqual([gate('VERSOES-HTTP-403'), [], 1]);
  });

  test('away from the app it does not count, and the return asks again', async () => {
    const { church, sessions, gates, advance, setActive, paths } = await startRefresh();
    let fail = () => {};
    // The request stays open until `fail` is called, so its failure can land while the app is
    // away.
    church.answer(
      'GET /api/atualizacoes',
      () =>
        new Promise((_, reject) => {
          fail = () => reject(new TypeError('offline'));
        }),
    );
    await advance(15_000);
    await setActive(false);
    fail();
    await advance(1_000);
    expect(gates).toEqual([]);
    church.answer('GET /api/atualizacoes');
    paths();
    await setActive(true);
    expect(paths()).toEqual(['/api/atualizacoes', '/api/me']);
    expect(sessions.map(({ kind }) => kind)).toEqual(['approved', 'approved']);
  });

  test('whoever waits at the door without a network is not left waiting', async () => {
    const { sessions, advance, setActive } = await startRefresh((church) =>
      church.answer('GET /api/atualizacoes', lost),
    );
    // The phone tells that there is none only after the first request has failed.
    await setActive(false);
    await advance(1_500);
    // With no approved session before it, the failure comes through `onSession` after a single
    // repeat delay, not after the whole 10,500 ms.
    expect(sessions).toEqual([gate('VERSOES-TRANSPORTE')]);
  });
});

test('what arrives after the end is published to nobody', async () => {
  let answer = () => {};
  const { refresh, sessions } = await startRefresh((church) =>
    church.answer(
      'GET /api/me',
      () =>
        new Promise((resolve) => {
          // The profile request hangs here, which leaves the refresh halfway through its first
          // round when it is stopped.
          answer = () => resolve({ status: 500 });
        }),
    ),
  );
  refresh.stop();
  answer();
  // Gives the late 500 time to travel through the client; without this the check would pass before
  // anything could be published.
  await settle();
  expect(sessions).toEqual([]);
});
