import {
  CancelledError,
  focusManager,
  type Query,
  QueryCache,
  QueryClient,
} from '@tanstack/react-query';
import type { ApiClient } from '@/core/api/client';
import { ApiError, checkAborted, isPassing } from '@/core/api/errors';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { watcherGroupOf } from '@/core/data/watcher-group';

export type DataCache = QueryClient;

declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: { tabelas?: readonly string[]; alheias?(data: unknown): readonly string[] };
  }
}

/** How one piece of data is read and kept; goes into observers, hooks and `fetchQuery` alike. */
export type QueryOptions<T, Reply = T> = {
  queryKey: readonly unknown[];
  queryFn: (context: { signal: AbortSignal }) => Promise<Reply>;
  /** What this screen shows of a reply that others show too: it is read once for all of them. */
  select?(reply: Reply): T;
  staleTime: number;
  gcTime?: number;
  retry?: false | number | ((failures: number, error: Error) => boolean);
  /** The member area reads it again when one of these tables changes, wherever it shows. */
  meta?: {
    tabelas: readonly string[];
    /** Those of them that can change nothing in what was read. */
    alheias?(data: Reply): readonly string[];
  };
  /** False while the screen is behind others: what it doesn't show isn't asked for at each change. */
  subscribed?: boolean;
  /** For a screen that sees by itself, each time that it comes to the front, what is to be read again. */
  refetchOnMount?: false;
  /** Off for what finds out by itself which of its parts are still the same. */
  structuralSharing?: false;
};

/**
 * A session's token lives for a minute. On a bad line it may run out on its way, and what the member
 * is looking at would go out of sight for that; the next try carries a new one.
 */
const withNewToken = (failures: number, error: Error): boolean =>
  failures === 0 && error instanceof ApiError && error.status === 401;

/** For what a watcher refreshes when its tables change: good until then. */
export const KEPT_FRESH = {
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
  retry: withNewToken,
} as const;

/**
 * A `staleTime` for what is never new enough. With 0, what was read before the phone's clock was set
 * back would pass for new until the clock has caught up.
 */
export const ALWAYS_OLD = Number.NEGATIVE_INFINITY;

/** For what every screen that shows it reads again. */
export const READ_EACH_TIME = {
  staleTime: ALWAYS_OLD,
  gcTime: Number.POSITIVE_INFINITY,
  retry: false,
} as const;

/** For lists that leaders look after: read again when a screen shows them after that. */
export const GOOD_FOR_A_MINUTE = { staleTime: 60_000, gcTime: 300_000, retry: false } as const;

/** For figures and suggestions, which change slowly. */
export const GOOD_FOR_FIVE_MINUTES = { staleTime: 300_000, retry: false } as const;

/** Reads past every cache on the way. A reply to a read that was cancelled meanwhile is dropped. */
export async function lerAgora(
  api: ApiClient,
  path: string,
  signal: AbortSignal | undefined,
): Promise<unknown> {
  const reply = await api.getPath(path, { signal, headers: { 'Cache-Control': 'no-store' } });
  checkAborted(signal);
  return reply;
}

/**
 * The settings make the browser behave like the phone, which reports neither focus nor
 * connection to the cache: a read offline fails at once instead of waiting for an event that
 * never comes, and what a screen reads again on coming back is the screen's own business.
 */
export function createDataCache(): DataCache {
  // A hidden browser tab would otherwise pause the second attempt of a read, for good.
  focusManager.setFocused(true);
  return new QueryClient({
    queryCache: new QueryCache({
      // What the church no longer shows to this person goes out of sight at once, on every screen.
      onError: (error, query) => {
        if (error instanceof ApiError && error.status === 403) query.setState({ data: undefined });
      },
    }),
    defaultOptions: {
      queries: {
        networkMode: 'always',
        refetchOnWindowFocus: false,
        refetchOnReconnect: false,
      },
      mutations: { networkMode: 'always' },
    },
  });
}

/**
 * Reads a query again. The screen that says why there is nothing would show its first loading each
 * time, so a read behind it finds out whether there is an answer now.
 */
async function readAgain(cache: DataCache, query: Query): Promise<void> {
  const { queryKey, queryHash, options, state } = query;
  if (query.isActive() && state.data === undefined && state.error && isPassing(state.error)) {
    const attempt = cache.query({
      queryKey: ['read-again', queryHash],
      queryFn: options.queryFn,
      gcTime: 0,
      retry: false,
    });
    const unanswered = await attempt.then(() => false, isPassing);
    if (unanswered) return;
  }
  await cache.invalidateQueries({ queryKey, exact: true });
}

/**
 * Reads one query again after its tables changed. Fails while a screen is left with the old
 * data, so that the watcher reports the same change once more; otherwise the old data would
 * count as fresh until the next change.
 */
export async function refreshMemberQuery(
  cache: DataCache,
  key: readonly unknown[],
  isCurrent: () => boolean,
): Promise<void> {
  if (!isCurrent()) return;
  // An older read still under way would clear the mark with data from before the change.
  await cache.cancelQueries({ queryKey: key, exact: true });
  if (!isCurrent()) return;
  const query = cache.getQueryCache().find({ queryKey: key, exact: true });
  if (query) await readAgain(cache, query);
  if (isCurrent() && query?.isActive() && query.state.isInvalidated) {
    throw query.state.error ?? new CancelledError();
  }
}

/** After a write: a read that fails now stays marked old, and is no failure of the write. */
export async function refreshMemberQueries(
  cache: DataCache,
  keys: readonly (readonly unknown[])[],
  isCurrent: () => boolean,
): Promise<void> {
  await watcherGroupOf(cache).look();
  await Promise.allSettled(keys.map((key) => refreshMemberQuery(cache, key, isCurrent)));
}

/**
 * Reads again what stands below a key, or at it alone, for a change that no table version tells of. A
 * first read that is under way may have begun before it, but a screen is waiting: it is let through, and
 * followed by another one.
 */
export async function readOnceMore(
  cache: DataCache,
  below: readonly unknown[],
  exact = false,
): Promise<void> {
  const reads = cache
    .getQueryCache()
    .findAll({ queryKey: below, exact })
    .filter((query) => !readSinceTheWrite(query))
    .map(async (query) => {
      const filter = { queryKey: query.queryKey, exact: true };
      const isFirst = query.state.data === undefined && query.state.fetchStatus !== 'idle';
      await cache.invalidateQueries(filter);
      if (isFirst && query.state.data !== undefined) await cache.invalidateQueries(filter);
    });
  await Promise.all(reads);
}

/**
 * Changes what has been read, where there is anything. It gets no newer by that: what else it doesn't
 * know is still to be read when it was due.
 */
export function amend<T>(
  cache: DataCache,
  queryKey: readonly unknown[],
  change: (data: T) => T,
): void {
  const query = cache.getQueryCache().find({ queryKey, exact: true });
  if (query?.state.data === undefined) return;
  const { dataUpdatedAt: updatedAt, isInvalidated } = query.state;
  cache.setQueryData<T>(queryKey, (data) => data && change(data), { updatedAt });
  if (isInvalidated) query.invalidate();
}

/**
 * What the server holds at this moment, for whoever decides by it or sends it back changed. The screens
 * show it too.
 */
export async function readNow<T>(cache: DataCache, options: QueryOptions<T>): Promise<T> {
  const { queryKey, queryFn } = options;
  // One that is under way may have begun before somebody else's change.
  await cache.cancelQueries({ queryKey, exact: true });
  let reply: { data: T } | undefined;
  while (!reply) {
    // A read that somebody cancels ends well all the same, with the data from before it.
    await cache.fetchQuery({
      ...options,
      staleTime: ALWAYS_OLD,
      queryFn: async (context) => {
        const data = await queryFn(context);
        reply = { data };
        return data;
      },
    });
    if (!reply && cache.getQueryData(queryKey) === undefined) throw new CancelledError();
  }
  return reply.data;
}

/** For a screen that comes to the front: reads what is older than its `staleTime`. Never fails. */
export async function readIfOld<T, Reply>(
  cache: DataCache,
  options: QueryOptions<T, Reply>,
): Promise<void> {
  const { dataUpdatedAt = 0 } = cache.getQueryState(options.queryKey) ?? {};
  // By a phone's clock that was set back since then it would pass for new until the clock has caught up.
  const isOfTheFuture = dataUpdatedAt > Date.now();
  await cache.prefetchQuery(isOfTheFuture ? { ...options, staleTime: ALWAYS_OLD } : options);
}

/**
 * On coming back to the app: what a screen still waits for may have lost its line in the pocket, where no
 * time limit runs either. To wait on would end in a failure.
 */
export async function readUnderWayAgain(
  cache: DataCache,
  below: readonly unknown[],
): Promise<void> {
  const underWay = cache
    .getQueryCache()
    .findAll({ queryKey: below, type: 'active', fetchStatus: 'fetching' });
  await Promise.all(
    underWay.map(async (query) => {
      await query.cancel({ revert: true, silent: true });
      await cache.refetchQueries({ queryKey: query.queryKey, exact: true, type: 'active' });
    }),
  );
}

/** How many replies a query had when a write had just read it. */
const readByWrites = new WeakMap<Query, number>();

/** Once only: what is asked for after that may be about another change. */
function readSinceTheWrite(query: Query): boolean {
  const replies = readByWrites.get(query);
  readByWrites.delete(query);
  return replies === query.state.dataUpdateCount && !query.state.isInvalidated;
}

/** `readNow`, for a write that looks at what it has done: the next `readOnceMore` leaves that out. */
export async function readAfterWrite<T>(cache: DataCache, options: QueryOptions<T>): Promise<T> {
  const data = await readNow(cache, options);
  const query = cache.getQueryCache().find({ queryKey: options.queryKey, exact: true });
  if (query) readByWrites.set(query, query.state.dataUpdateCount);
  return data;
}

/** Drops everything that was read for one identity. */
export function clearMemberScope(cache: DataCache, scope: MemberScope): void {
  cache.removeQueries({ queryKey: memberKeys.scope(scope) });
}
