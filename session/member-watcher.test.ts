import { createMobileApi } from '@/core/api/mobile-api';
import { churchAgendaOptions, ministryAgendaOptions } from '@/core/data/agenda';
import { createDataCache } from '@/core/data/data-cache';
import { familiaOptions } from '@/core/data/familia';
import { homeOptions } from '@/core/data/home-data';
import { ministryListOptions } from '@/core/data/ministries';
import { scope } from '@/core/data/test-scope';
import { watchMemberData } from '@/session/member-watcher';
import {
  createHandClock,
  createHandLifecycle,
  createTestChurch,
  settle,
} from '@/session/test-world';

const OPTIONS = {
  igreja: churchAgendaOptions,
  ministerios: ministryAgendaOptions,
  inicio: homeOptions,
  familia: familiaOptions,
  lista: ministryListOptions,
};

test('a change marks what depends on it, and the end takes away what the identity read', async () => {
  const { clock, advance } = createHandClock();
  const church = createTestChurch();
  const cache = createDataCache();
  const { api } = createMobileApi({
    baseUrl: 'https://igreja.example',
    getToken: () => 'token-ana',
    fetchImpl: church.fetchImpl,
  });
  const keys = Object.entries(OPTIONS).map(
    ([name, options]) => [name, options(api, scope).queryKey] as const,
  );
  const stale = () => keys.filter(([, key]) => cache.getQueryState(key)?.isInvalidated);
  const fill = () => {
    for (const [name, key] of keys) cache.setQueryData(key, name);
  };
  for (const [name, key] of keys) {
    // The home was read before anybody followed the versions: a change since then is never told.
    cache.setQueryData(key, name, { updatedAt: name === 'inicio' ? clock.now() - 1 : undefined });
  }
  cache.setQueryData(['de outra pessoa'], 1);

  const stop = watchMemberData({ api, cache, scope }, createHandLifecycle().lifecycle, clock);
  await settle();
  expect(stale().map(([name]) => name)).toEqual(['inicio']);
  fill();
  for (const [table, expected] of [
    ['eventos', ['igreja', 'inicio']],
    ['eventos_ministerio', ['ministerios']],
    ['criancas', ['inicio', 'familia']],
    ['pessoa_ministerios', ['ministerios', 'inicio', 'lista']],
    ['musicas', []],
  ] as const) {
    church.versions[table] = 7;
    await advance(15_000);
    expect(stale().map(([name]) => name)).toEqual(expected);
    fill();
  }

  stop();
  expect(cache.getQueryCache().getAll()).toHaveLength(1);
  const asked = church.requests.length;
  await advance(60_000);
  expect(church.requests).toHaveLength(asked);
});
