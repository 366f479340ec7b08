/*
 * Merges two sources of change for one open ministry, a version watcher and an optional live
 * stream, and hands both to the screens that subscribed. Changed tables from either source go
 * through `dispatch` to the table subscribers, beside a catch-up of the ministry's cached data;
 * live events go to the event subscribers alone. The stream opens and aborts with the app's
 * lifecycle, and the watcher hears of that lifecycle through a listener set kept here. All state
 * lives in one closure, and `stop` ends it for good.
 */
import type { ApiClient } from '@/core/api/client';
import {
  MINISTRY_STREAM_RECONNECTED,
  type MinistryStreamAdapter,
  type MinistryStreamEvent,
} from '@/core/api/ministry-stream';
import { catchUp } from '@/core/data/catch-up';
import { type DataCache, refreshMemberQuery } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import type { WatcherClock } from '@/core/data/native-clock';
import {
  createVersionWatcher,
  interessa,
  lerAtualizacoes,
  type MudancaDeTabelas,
  type WatcherLifecycle,
} from '@/core/data/version-watcher';
import { type Atualizacoes, watcherGroupOf } from '@/core/data/watcher-group';
import type { MinistryShellSubscription } from '@/features/ministry-shell/context';

export type MinistryShellSubscriptionOptions = {
  readonly api: ApiClient;
  readonly cache: DataCache;
  readonly scope: MemberScope;
  readonly ministerioId: string;
  readonly lifecycle: WatcherLifecycle;
  readonly clock: WatcherClock;
  /** Only for a member who may have the ministry's stream. */
  readonly streamAdapter?: MinistryStreamAdapter;
  readonly readVersions?: (signal: AbortSignal) => Promise<Atualizacoes>;
};

type TableSubscriber = {
  readonly tables: readonly string[] | '*';
  readonly onChanges: (changed: MudancaDeTabelas, signal: AbortSignal) => unknown;
};

const ignoring = (action: () => void) => () => {
  try {
    action();
  } catch {
    // One screen's failure is not the others'.
  }
};

/** Keeps the data of an open ministry fresh while the app is in use: by table versions and live. */
export function createMinistryShellSubscription({
  api,
  cache,
  scope,
  ministerioId,
  lifecycle,
  clock,
  streamAdapter,
  readVersions = (signal) => lerAtualizacoes(api, signal),
}: MinistryShellSubscriptionOptions): MinistryShellSubscription {
  let stopped = false;
  let baseline = false;
  let stream: AbortController | undefined;
  // Set at the first opening and never reset, so each later opening counts as a reconnection and
  // is announced as one.
  let hadStream = false;
  // Each callback sits in an object of its own: a Set would merge one function registered twice,
  // and the first unsubscribe would then remove both.
  const waiting = new Set<{ run: () => void }>();
  const tableSubscribers = new Set<TableSubscriber>();
  const eventSubscribers = new Set<{ tell: (event: MinistryStreamEvent) => void }>();
  const watcherListeners = new Set<() => void>();
  const group = watcherGroupOf(cache);

  const isActive = () => !stopped;
  const catchUpMinistry = (changed?: readonly string[]) =>
    catchUp(cache, ministryShellKeys.ministry(scope, ministerioId), {
      isCurrent: isActive,
      changed,
    });

  // After `stop` nothing is added and the caller gets an unsubscribe that does nothing, so the
  // cleared sets stay empty.
  const join = <T>(set: Set<T>, one: T) => {
    if (stopped) return () => {};
    set.add(one);
    return () => {
      set.delete(one);
    };
  };

  /** One after another. Fails, once all have run, when one of them could not take the change. */
  const dispatch = async (changed: MudancaDeTabelas, signal: AbortSignal) => {
    const failures: unknown[] = [];
    // Subscribers may join or leave during the awaits. The copy keeps newcomers out of this round,
    // and the `has` check below skips those who left before their turn.
    for (const subscriber of [...tableSubscribers]) {
      if (stopped || signal.aborted) return;
      if (!tableSubscribers.has(subscriber) || !interessa(changed, subscriber.tables)) continue;
      try {
        await subscriber.onChanges(changed, signal);
      } catch (error) {
        failures.push(error);
      }
    }
    if (failures.length > 0) throw failures[0];
  };

  const notifyTables = async (tables: readonly string[]) => {
    if (stopped || tables.length === 0) return;
    // The answer only decides what the catch-up is given, an empty list or the table names; the
    // subscribers hear of the tables either way.
    const known = await group.look();
    await Promise.all([
      catchUpMinistry(known ? [] : tables),
      // What fails here is told again by the table versions.
      dispatch(new Set(tables), new AbortController().signal).catch(() => {}),
    ]);
  };

  const emitLiveEvent = (event: MinistryStreamEvent) => {
    for (const subscriber of [...eventSubscribers]) {
      if (eventSubscribers.has(subscriber)) ignoring(() => subscriber.tell(event))();
    }
  };

  const openStream = async (adapter: MinistryStreamAdapter) => {
    const run = new AbortController();
    const { signal } = run;
    // Set before the first await, so a lifecycle notice arriving meanwhile finds a stream and
    // doesn't open a second one.
    stream = run;
    const reopened = hadStream;
    hadStream = true;
    // Whoever is creating the subscription has not registered its screens yet.
    await Promise.resolve();
    if (reopened && !signal.aborted) emitLiveEvent({ tipo: MINISTRY_STREAM_RECONNECTED });
    if (!signal.aborted) {
      await adapter({
        ministryId: ministerioId,
        api,
        signal,
        notifyTables,
        emitEvent: emitLiveEvent,
      }).catch(() => {});
    }
    // The app may have gone inactive and come back while this run was ending, and `stream` then
    // belongs to a newer run that must stay. Once cleared, the next lifecycle notice with the app
    // active opens another.
    if (stream === run) stream = undefined;
  };

  const followLifecycle = () => {
    if (!lifecycle.isActive()) {
      stream?.abort();
      stream = undefined;
    } else if (streamAdapter && !stream) {
      openStream(streamAdapter);
    }
  };

  const endLifecycle = lifecycle.subscribe(() => {
    if (stopped) return;
    followLifecycle();
    for (const listener of [...watcherListeners]) listener();
  });

  const watcher = createVersionWatcher({
    clock,
    group,
    lifecycle: {
      isActive: () => !stopped && lifecycle.isActive(),
      subscribe: (onChange) => join(watcherListeners, onChange),
    },
    read: (signal) => group.share(() => readVersions(signal)),
    onChanges: dispatch,
    onBaseline: () => {
      baseline = true;
      // `delete` is true only for an entry still waiting, so each callback runs once, and one that
      // an earlier callback unsubscribed is skipped.
      for (const one of [...waiting]) if (waiting.delete(one)) one.run();
    },
    onVersions: () => catchUpMinistry(),
  });
  followLifecycle();

  return {
    subscribeBaseline: (run) => {
      const one = { run: ignoring(run) };
      // Before the baseline the callback waits in the set; afterwards it runs at once, before this
      // call returns.
      if (!baseline) return join(waiting, one);
      if (!stopped) one.run();
      return () => {};
    },
    subscribeTables: (tables, onChanges) => join(tableSubscribers, { tables, onChanges }),
    subscribeLiveEvents: (tell) => join(eventSubscribers, { tell }),
    invalidateQuery: (key) => refreshMemberQuery(cache, key, isActive),
    notifyTables,
    emitLiveEvent,
    isActive,
    stop: () => {
      if (stopped) return;
      // Comes first, so that whatever the teardown below sets off already sees the subscription as
      // ended.
      stopped = true;
      stream?.abort();
      watcher.stop();
      endLifecycle();
      for (const set of [waiting, tableSubscribers, eventSubscribers, watcherListeners])
        set.clear();
    },
  };
}
