/*
 * Runs the session refresh with a real API client against a test church, with a clock and an app
 * lifecycle that are moved by hand. `startRefresh` returns once the first reads have settled. From
 * there a test changes a profile or a table version, advances the clock and looks at the requests,
 * the published sessions and the cache. The poll compares versions only, so a changed profile
 * needs a raised version with it.
 */
import { createMobileApi } from '@/core/api/mobile-api';
import { createDataCache } from '@/core/data/data-cache';
import type { SessionState } from '@/session/session-kinds';
import { createSessionRefresh } from '@/session/session-refresh';
import {
  createHandClock,
  createHandLifecycle,
  createTestChurch,
  settle,
} from '@/session/test-world';

async function startRefresh(
  setUp: (church: ReturnType<typeof createTestChurch>) => void = () => {},
) {
  const { clock, advance } = createHandClock();
  const { lifecycle, setActive } = createHandLifecycle();
  const church = createTestChurch();
  church.setProfile('ana', { roles: ['membro', 'obreiro'] });
  // Comes before the refresh is created, so that its first reads already meet the prepared
  // answers.
  setUp(church);
  const sessions: SessionState[] = [];
  let cleared = 0;
  const cache = createDataCache();
  const refresh = createSessionRefresh({
    cache,
    api: createMobileApi({
      baseUrl: 'https://igreja.example',
      getToken: () => 'token-ana',
      fetchImpl: church.fetchImpl,
    }).api,
    clock,
    lifecycle,
    clearPrivateData: () => {
      cleared += 1;
    },
    onSession: (session) => sessions.push(session),
  });
  await settle();
  // Takes the requests out as it reports them, so each call tells only what came since the one
  // before.
  const paths = () => church.requests.splice(0).map(({ path }) => path);
  return { refresh, cache, church, sessions, advance, setActive, paths, cleared: () => cleared };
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
  // Short of the 15 seconds of a poll, so it is the return to the app that asks. It marks the
  // profile as needed, `read` fetches it, and the change in `pessoas` then finds it just read and
  // doesn't fetch it again.
  await advance(6_000);
  await setActive(true);
  expect(paths()).toEqual(['/api/atualizacoes', '/api/me']);
  expect(sessions).toHaveLength(3);
});

test('a role that was taken away empties the cache although the person stays in', async () => {
  const { cache, church, sessions, advance, cleared } = await startRefresh();
  cache.setQueryData(['escalas'], []);
  church.setProfile('ana', { roles: ['membro', 'obreiro', 'admin'] });
  church.versions.user_roles = 2;
  await advance(15_000);
  // Gaining `admin` keeps the cached entry; losing it below clears the cache, without the session
  // leaving `approved`.
  expect(cache.getQueryCache().getAll()).toHaveLength(1);
  expect(cleared()).toBe(0);

  church.setProfile('ana', { roles: ['membro'] });
  church.versions.user_roles = 3;
  await advance(15_000);
  expect(cache.getQueryCache().getAll()).toEqual([]);
  expect(cleared()).toBe(1);
  expect(sessions.map(({ kind }) => kind)).toEqual(['approved', 'approved', 'approved']);
});

test.each([
  ['GET /api/atualizacoes', () => Promise.reject(new TypeError('offline')), 'VERSOES-TRANSPORTE'],
  ['GET /api/me', () => ({ status: 401 }), 'PERFIL-HTTP-401'],
])('a failed %s closes everything with a code', async (call, answer, code) => {
  const { sessions, cleared } = await startRefresh((church) => church.answer(call, answer));
  expect(sessions).toEqual([
    { kind: 'error', message: expect.stringMatching(new RegExp(` Código ${code}\\.$`)) },
  ]);
  expect(cleared()).toBe(1);
});

test('what arrives after the end is published to nobody', async () => {
  let answer = () => {};
  const { refresh, sessions } = await startRefresh((church) =>
    church.answer(
      'GET /api/me',
      () =>
        new Promise((resolve) => {
          answer = () => resolve({ status: 500 });
        }),
    ),
  );
  // The profile read is still open here. Its 500 comes after `stopped` is set, so `failClosed`
  // returns before it publishes an error.
  refresh.stop();
  answer();
  await settle();
  expect(sessions).toEqual([]);
});
