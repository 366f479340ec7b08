/*
 * Follows one session from signed out to the member area, against a test church that lists its
 * requests. The order of the steps is the point: the versions are asked for first, then the
 * session opens and sends the first reads, and only after a change at the church does the watcher
 * start. It must still notice that change.
 */
import { createMobileApi } from '@/core/api/mobile-api';
import { churchAgendaOptions } from '@/core/data/agenda';
import { createDataCache } from '@/core/data/data-cache';
import { lerAtualizacoes } from '@/core/data/version-watcher';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { meDtoToUser } from '@/core/domain/user';
import { subscribeAfterFirstReads } from '@/session/first-reads';
import { watchMemberData } from '@/session/member-watcher';
import { sessionFromProfile } from '@/session/session-kinds';
import type { SessionContextValue } from '@/session/session-value';
import {
  createHandClock,
  createHandLifecycle,
  createTestChurch,
  SIGNED_OUT,
  settle,
} from '@/session/test-world';

const church = createTestChurch();
const { api } = createMobileApi({
  baseUrl: 'https://igreja.example',
  getToken: () => 'token-ana',
  fetchImpl: church.fetchImpl,
});
const cache = createDataCache();
const scope = { baseUrl: api.baseUrl, sessionId: 's', userId: 'ana', access: 'member' } as const;

const member: SessionContextValue = {
  ...SIGNED_OUT,
  session: sessionFromProfile(
    meDtoToUser({ id: 'ana', ativo: true, status_aprovacao: 'aprovado', roles: ['membro'] }),
  ),
  api,
  cache,
  sessionId: 's',
};

test('the church is asked before the area is drawn, and what changes in between is not missed', async () => {
  let value = SIGNED_OUT;
  let change = () => {};
  // Returns the paths requested so far, so each result shows what was already sent when the
  // screens were told.
  const drawn = jest.fn(() => church.requests.map(({ path }) => path));
  subscribeAfterFirstReads({
    subscribe: (onChange) => {
      change = onChange;
      return () => {};
    },
    read: () => value,
  })(drawn);

  await watcherGroupOf(cache).ask(() => lerAtualizacoes(api));
  value = member;
  change();
  expect(drawn).not.toHaveBeenCalled();
  // The opening change is passed on by a zero timeout, after the reads have begun; a short real
  // wait lets it fire.
  await new Promise((done) => setTimeout(done, 5));
  expect(drawn.mock.results[0]?.value).toEqual([
    '/api/atualizacoes',
    '/api/meu-inicio',
    '/api/eventos',
    '/api/eventos-ministerio',
    '/api/ministerios',
  ]);
  // The api was already there, so this change is passed on at once and starts no reads.
  change();
  expect(drawn).toHaveBeenCalledTimes(2);

  church.versions.eventos = 2;
  const { clock, advance } = createHandClock();
  const stop = watchMemberData({ api, cache, scope }, createHandLifecycle().lifecycle, clock);
  await settle();
  const { queryKey } = churchAgendaOptions(api, scope);
  // Puts fresh data in the cache, so that a later invalidation can only come from the watcher.
  cache.setQueryData(queryKey, []);
  expect(cache.getQueryState(queryKey)?.isInvalidated).toBe(false);
  await advance(15_000);
  expect(cache.getQueryState(queryKey)?.isInvalidated).toBe(true);
  stop();
});
