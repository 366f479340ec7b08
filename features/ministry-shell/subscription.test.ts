import { createApiClient } from '@/core/api/client';
import type { MinistryStreamRun } from '@/core/api/ministry-stream';
import { createDataCache } from '@/core/data/data-cache';
import { ministryShellKeys } from '@/core/data/ministries';
import { scope } from '@/core/data/test-scope';
import {
  createMinistryShellSubscription,
  type MinistryShellSubscriptionOptions,
} from '@/features/ministry-shell/subscription';
import { createHandClock, createHandLifecycle, settle } from '@/session/test-world';

const AVISOS = ministryShellKeys.tab(scope, 'm1', 'avisos');

function open(options: Partial<MinistryShellSubscriptionOptions> = {}) {
  const { clock, advance } = createHandClock();
  const { lifecycle, setActive, watchers } = createHandLifecycle();
  const server = { instancia: 'a', tabelas: {} as Record<string, number>, reads: 0 };
  const streams: MinistryStreamRun[] = [];
  const cache = createDataCache();
  cache.setQueryData(AVISOS, 'de ontem', { updatedAt: -1 });
  const subscription = createMinistryShellSubscription({
    api: createApiClient({ baseUrl: 'https://igreja.example' }),
    cache,
    scope,
    ministryId: 'm1',
    lifecycle,
    clock,
    streamAdapter: (run) => {
      streams.push(run);
      return new Promise((end) => run.signal.addEventListener('abort', () => end()));
    },
    readVersions: async () => {
      server.reads += 1;
      return { instancia: server.instancia, tabelas: { ...server.tabelas } };
    },
    ...options,
  });
  return { subscription, server, streams, cache, advance, setActive, watchers };
}

test('a change reaches those it concerns, in turn, and again until all have taken it', async () => {
  const { subscription, server, advance } = open();
  const heard: string[] = [];
  let offline = true;
  subscription.subscribeTables(['escalas'], async () => {
    heard.push('escalas…');
    await settle();
    if (offline) throw new Error('sem conexão');
    heard.push('escalas');
  });
  subscription.subscribeTables('*', () => heard.push('tudo'));
  subscription.subscribeTables(['avisos'], () => heard.push('avisos'));
  await settle();
  expect(heard).toEqual([]);

  server.tabelas.escalas = 1;
  await advance(15_000);
  expect(heard.splice(0)).toEqual(['escalas…', 'tudo']);
  offline = false;
  await advance(30_000);
  expect(heard.splice(0)).toEqual(['escalas…', 'escalas', 'tudo']);
  await advance(15_000);
  expect(heard).toEqual([]);

  server.instancia = 'b';
  await advance(15_000);
  expect(heard).toEqual(['escalas…', 'escalas', 'tudo', 'avisos']);
});

test('the stream closes with the app, and says on its return that something may be missing', async () => {
  const { subscription, streams, setActive } = open();
  const events: unknown[] = [];
  subscription.subscribeLiveEvents(() => {
    throw new Error('uma tela com defeito');
  });
  subscription.subscribeLiveEvents(({ tipo }) => events.push(tipo));
  await settle();
  streams[0]?.emitEvent({ tipo: 'mensagem' });

  await setActive(false);
  expect(streams.map(({ signal }) => signal.aborted)).toEqual([true]);
  await setActive(true);
  await setActive(true);
  expect(streams.map(({ signal }) => signal.aborted)).toEqual([true, false]);
  expect(events).toEqual(['mensagem', 'reconectado']);
});

test('without the right to it no stream opens, and the versions are read all the same', async () => {
  const { streams, server } = open({ streamAdapter: undefined });
  await settle();
  expect([streams.length, server.reads]).toEqual([0, 1]);
});

test('the baseline comes once, also to those who ask late, but never to those who left', async () => {
  const { subscription, cache } = open();
  const heard: string[] = [];
  for (const key of ['do membro', 'de outra tela']) {
    cache.setQueryData([key], 'de ontem', { updatedAt: -1 });
  }
  subscription.follow(['pessoas'], ['do membro']);
  subscription.subscribeBaseline(() => heard.push('cedo'));
  subscription.subscribeBaseline(() => heard.push('saiu'))();
  expect(heard).toEqual([]);
  await settle();
  subscription.subscribeBaseline(() => heard.push('tarde'));
  expect(heard).toEqual(['cedo', 'tarde']);
  // What was read before it may lack changes that no version will tell of.
  const velhas = [AVISOS, ['do membro'], ['de outra tela']].map(
    (key) => cache.getQueryState(key)?.isInvalidated,
  );
  expect(velhas).toEqual([true, true, false]);
});

test('what is followed counts as fresh only as long as it is', async () => {
  const { subscription, server, cache, advance } = open();
  const [lida, doMembro] = [ministryShellKeys.tab(scope, 'm1', 'escala'), ['do membro']];
  const velhas = () => [lida, doMembro].map((key) => cache.getQueryState(key)?.isInvalidated);
  await settle();
  await advance(10_000);
  for (const key of [lida, doMembro]) cache.setQueryData(key, '', { updatedAt: 10_000 });
  subscription.follow(['escalas'], doMembro);
  server.tabelas.escalas = 1;
  await advance(5000);
  expect(velhas()).toEqual([false, true]);
  // Its screen opens only now.
  subscription.follow(['escalas'], lida);
  expect(velhas()).toEqual([true, true]);

  for (const key of [lida, doMembro]) cache.setQueryData(key, '', { updatedAt: 15_000 });
  subscription.stop();
  expect(velhas()).toEqual([true, true]);
});

test('after its end nothing is heard, read or touched', async () => {
  const { subscription, streams, server, cache, advance, watchers } = open();
  const heard: string[] = [];
  const listen = () => {
    subscription.subscribeBaseline(() => heard.push('base'));
    subscription.subscribeTables('*', () => heard.push('tabela'));
    subscription.subscribeLiveEvents(() => heard.push('evento'));
  };
  listen();
  cache.setQueryData(['lista'], 1);
  subscription.stop();
  subscription.stop();
  listen();
  subscription.emitLiveEvent({ tipo: 'mensagem' });
  await subscription.notifyTables(['escalas']);
  await subscription.invalidateQuery(['lista']);
  await advance(60_000);
  expect(heard).toEqual([]);
  expect([streams.length, server.reads, watchers()]).toEqual([0, 1, 0]);
  expect(cache.getQueryState(['lista'])?.isInvalidated).toBe(false);
  cache.clear();
});
