/*
 * Runs a ministry's subscription against a clock, an app lifecycle and a server that the tests
 * move by hand. `open` builds that world; a test then changes the table versions, sends something
 * through the stream or puts the app in the background, and compares what the listeners heard.
 * Time passes only through `advance`, and `settle` lets pending promises finish, so nothing waits
 * for a real clock or network.
 */
import { QueryObserver } from '@tanstack/react-query';
import { createApiClient } from '@/core/api/client';
import type { MinistryStreamRun } from '@/core/api/ministry-stream';
import { createDataCache, KEPT_FRESH } from '@/core/data/data-cache';
import { ministryShellKeys } from '@/core/data/ministries';
import { scope } from '@/core/data/test-scope';
import { watcherGroupOf } from '@/core/data/watcher-group';
import {
  createMinistryShellSubscription,
  type MinistryShellSubscriptionOptions,
} from '@/features/ministry-shell/subscription';
import { createHandClock, createHandLifecycle, settle } from '@/session/test-world';

/**
 * `options` comes last in the call below, so a test can replace any part, even with undefined, as
 * the one without a stream does.
 */
function open(options: Partial<MinistryShellSubscriptionOptions> = {}) {
  const { clock, advance } = createHandClock();
  const { lifecycle, setActive, watchers } = createHandLifecycle();
  // Tests change this object while the subscription is running, and the next read sees it.
  const server = {
    instancia: 'a',
    tabelas: {} as Record<string, number>,
    reads: 0,
    refuses: false,
    // A refused read is counted as well, and the versions are copied so that a later change
    // doesn't alter an answer already given.
    read: async () => {
      server.reads += 1;
      if (server.refuses) throw new Error('sem conexão');
      return { instancia: server.instancia, tabelas: { ...server.tabelas } };
    },
  };
  const streams: MinistryStreamRun[] = [];
  const cache = createDataCache();
  const subscription = createMinistryShellSubscription({
    api: createApiClient({ baseUrl: 'https://igreja.example' }),
    cache,
    scope,
    ministerioId: 'm1',
    lifecycle,
    clock,
    // Keeps each run so that a test can send events through it. The promise ends only on abort,
    // which makes the stream stay open until the subscription closes it.
    streamAdapter: (run) => {
      streams.push(run);
      return new Promise((end) => run.signal.addEventListener('abort', () => end()));
    },
    readVersions: server.read,
    ...options,
  });
  return { subscription, server, streams, cache, advance, setActive, watchers };
}

test('a change reaches those it concerns, in turn, and again until all have taken it', async () => {
  const { subscription, server, advance } = open();
  const heard: string[] = [];
  let offline = true;
  // Writes one entry on being called and another on finishing, so a failed attempt leaves only the
  // first.
  subscription.subscribeTables(['escalas'], async () => {
    heard.push('escalas…');
    await settle();
    if (offline) throw new Error('sem conexão');
    heard.push('escalas');
  });
  subscription.subscribeTables('*', () => heard.push('tudo'));
  subscription.subscribeTables(['avisos'], () => heard.push('avisos'));
  // The first read merely sets the baseline: no table has changed yet, and nobody is told.
  await settle();
  expect(heard).toEqual([]);

  server.tabelas.escalas = 1;
  await advance(15_000);
  // "tudo" comes although the listener before it failed, and "avisos" is left out because its
  // table didn't change.
  expect(heard.splice(0)).toEqual(['escalas…', 'tudo']);
  offline = false;
  // The failed change is delivered again although the version is still 1, also to the listener for
  // "*", which had already taken it.
  await advance(30_000);
  expect(heard.splice(0)).toEqual(['escalas…', 'escalas', 'tudo']);
  // Now that all have taken it, the same version brings nothing more.
  await advance(15_000);
  expect(heard).toEqual([]);

  // Under another `instancia` the earlier versions can't be compared, so every listener is told,
  // even "avisos", whose table has no version at all.
  server.instancia = 'b';
  await advance(15_000);
  expect(heard).toEqual(['escalas…', 'escalas', 'tudo', 'avisos']);
});

test('the stream closes with the app, and says on its return that something may be missing', async () => {
  const { subscription, streams, setActive } = open();
  const events: unknown[] = [];
  // Its failure must not keep the event from the listener registered after it.
  subscription.subscribeLiveEvents(() => {
    throw new Error('uma tela com defeito');
  });
  subscription.subscribeLiveEvents(({ tipo }) => events.push(tipo));
  await settle();
  streams[0]?.emitEvent({ tipo: 'mensagem' });

  await setActive(false);
  expect(streams.map(({ signal }) => signal.aborted)).toEqual([true]);
  // Becoming active twice in a row opens just one new stream.
  await setActive(true);
  await setActive(true);
  expect(streams.map(({ signal }) => signal.aborted)).toEqual([true, false]);
  // "reconectado" wasn't sent by the test's stream: it is what tells listeners, on the app's
  // return, that events may have been missed.
  expect(events).toEqual(['mensagem', 'reconectado']);
});

test('without the right to it no stream opens, and the versions are read all the same', async () => {
  const { streams, server } = open({ streamAdapter: undefined });
  await settle();
  // The single read is the one for the baseline.
  expect([streams.length, server.reads]).toEqual([0, 1]);
});

test('the baseline comes once, also to those who ask late, but never to those who left', async () => {
  const { subscription } = open();
  const heard: string[] = [];
  subscription.subscribeBaseline(() => heard.push('cedo'));
  // Leaves again at once, before the baseline has arrived.
  subscription.subscribeBaseline(() => heard.push('saiu'))();
  expect(heard).toEqual([]);
  await settle();
  // The baseline is already there, so this one is called during the subscription itself, with no
  // need to settle.
  subscription.subscribeBaseline(() => heard.push('tarde'));
  expect(heard).toEqual(['cedo', 'tarde']);
});

test('what the stream tells is read at once, and not again when the versions tell of it', async () => {
  const { subscription, server, cache, advance } = open();
  const reads: string[] = [];
  // Stands for a screen that shows one table: while it is observed, its query can be read again
  // when that table changes.
  const show = (table: string) =>
    new QueryObserver(cache, {
      ...KEPT_FRESH,
      queryKey: ministryShellKeys.tab(scope, 'm1', table),
      // `push` returns the new length, which also gives the query a result; a query function may
      // not resolve to undefined.
      queryFn: async () => reads.push(table),
      meta: { tabelas: [table] },
    }).subscribe(() => {});
  // The cache's own watchers read the versions from the same hand-made server as the subscription.
  watcherGroupOf(cache).read = server.read;
  await settle();
  const closings = ['escalas', 'avisos'].map(show);
  await settle();
  // Drops the first read of each query, so that only reads caused by a change are counted.
  reads.length = 0;

  server.tabelas.escalas = 1;
  // "avisos" is observed too, and its absence shows that only the table named is read.
  await subscription.notifyTables(['escalas']);
  expect(reads).toEqual(['escalas']);
  // Long enough for another look at the versions, which finds 1 and must not repeat the read that
  // the stream already caused.
  await advance(20_000);
  expect(reads).toEqual(['escalas']);
  // Somebody else's, between what the stream told and the next look.
  server.tabelas.escalas = 2;
  // Version 2 is read because of the stream. Version 3 comes after it, so the next look has to
  // bring a third read.
  await subscription.notifyTables(['escalas']);
  server.tabelas.escalas = 3;
  await advance(20_000);
  expect(reads).toEqual(['escalas', 'escalas', 'escalas']);

  // Even when the versions can't be read, what the stream told still causes the read.
  server.refuses = true;
  await subscription.notifyTables(['escalas']);
  expect(reads).toHaveLength(4);
  // The observers are closed and the subscription stopped so that no timer outlives the test.
  for (const close of closings) close();
  subscription.stop();
});

test('after its end nothing is heard, read or touched', async () => {
  const { subscription, streams, server, cache, advance, watchers } = open();
  const heard: string[] = [];
  const listen = () => {
    subscription.subscribeBaseline(() => heard.push('base'));
    subscription.subscribeTables('*', () => heard.push('tabela'));
    subscription.subscribeLiveEvents(() => heard.push('evento'));
  };
  // Registers before the baseline has arrived, so these listeners are still waiting when the end
  // comes.
  listen();
  cache.setQueryData(['lista'], 1);
  subscription.stop();
  // Stopping twice must do no harm.
  subscription.stop();
  // Subscribing after the end is allowed, but brings nothing.
  listen();
  subscription.emitLiveEvent({ tipo: 'mensagem' });
  await subscription.notifyTables(['escalas']);
  await subscription.invalidateQuery(['lista']);
  await advance(60_000);
  expect(heard).toEqual([]);
  // The one read had begun on opening, before the stop. No stream was opened, and no watcher of
  // the app's lifecycle is left.
  expect([streams.length, server.reads, watchers()]).toEqual([0, 1, 0]);
  // The cache outlives the subscription, so a late `invalidateQuery` must leave its entries as
  // they are.
  expect(cache.getQueryState(['lista'])?.isInvalidated).toBe(false);
  cache.clear();
});
