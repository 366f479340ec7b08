import type { ApiClient } from '@/core/api/client';
import { catchUp } from '@/core/data/catch-up';
import { watchDailyReads } from '@/core/data/daily-reads';
import { clearMemberScope, type DataCache, readUnderWayAgain } from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { nativeClock, type WatcherClock } from '@/core/data/native-clock';
import {
  createVersionWatcher,
  lerAtualizacoes,
  RESPIRO_MS,
  type WatcherLifecycle,
} from '@/core/data/version-watcher';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { createAppLifecycle } from '@/session/app-lifecycle';

/** What the screens of the member area read and write with. */
export type MemberResources = {
  readonly api: ApiClient;
  readonly cache: DataCache;
  /** Heads the key of every query, so that no identity sees what another one read. */
  readonly scope: MemberScope;
};

/**
 * Keeps fresh whatever follows the church's tables, by the `meta` of its options. The end of an identity
 * takes everything with it that was read for it.
 */
export function watchMemberData(
  { api, cache, scope }: MemberResources,
  lifecycle: WatcherLifecycle = createAppLifecycle(),
  clock: WatcherClock = nativeClock,
): () => void {
  watchDailyReads(cache);
  let alive = true;
  let leftAt: number | undefined;
  const endReturns = lifecycle.subscribe(() => {
    if (!lifecycle.isActive()) {
      leftAt ??= clock.now();
      return;
    }
    // Whoever only looked at the phone's notices has lost no line, and a slow reply is still on its way.
    const wasAway = leftAt !== undefined && Math.abs(clock.now() - leftAt) >= RESPIRO_MS;
    leftAt = undefined;
    if (wasAway) readUnderWayAgain(cache, memberKeys.scope(scope));
  });
  const group = watcherGroupOf(cache);
  group.read = () => lerAtualizacoes(api);
  const watcher = createVersionWatcher({
    clock,
    lifecycle,
    group,
    read: (signal) => group.share(() => lerAtualizacoes(api, signal)),
    onVersions: () =>
      catchUp(cache, memberKeys.scope(scope), { isCurrent: () => alive, followers: true }),
  });
  return () => {
    alive = false;
    group.read = undefined;
    endReturns();
    watcher.stop();
    clearMemberScope(cache, scope);
  };
}
