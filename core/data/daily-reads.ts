import type { Query } from '@tanstack/react-query';
import { ApiError } from '@/core/api/errors';
import { checkinKeys } from '@/core/data/checkin/kids-checkin';
import type { DataCache } from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { churchToday } from '@/core/domain/church-time';

/**
 * The home, the service presence and the children's check-in describe one church day: the one on which
 * their read began, or on which the write was sent that put them into the cache. A reply that was on
 * its way at midnight belongs to no new day.
 */
type DailyReadMark = {
  startedAt: number;
  /** Grows from one read or write to the next, whatever becomes of the phone's clock. */
  turn: number;
  /** Of the read or write that brought the latest data. */
  confirmation?: { startedAt: number; updateCount: number };
};

const marks = new WeakMap<Query, DailyReadMark>();
const watched = new WeakSet<DataCache>();
let turns = 0;

/** To be called before the first read, for a read that nobody saw begin has no day. */
export function watchDailyReads(cache: DataCache): void {
  if (watched.has(cache)) return;
  watched.add(cache);
  cache.getQueryCache().subscribe((event) => {
    if (event.type !== 'updated' || event.query.queryKey[0] !== memberKeys.all[0]) return;
    const { query, action } = event;
    const mark = marks.get(query);
    if (action.type === 'fetch') {
      turns += 1;
      marks.set(query, { ...mark, startedAt: Date.now(), turn: turns });
    } else if (action.type === 'success') {
      const startedAt = action.manual ? query.state.dataUpdatedAt : mark?.startedAt;
      if (startedAt === undefined) return;
      const updateCount = query.state.dataUpdateCount;
      if (action.manual) turns += 1;
      const turn = action.manual ? turns : (mark?.turn ?? 0);
      marks.set(query, { startedAt, turn, confirmation: { startedAt, updateCount } });
    }
  });
}

/** The church no longer lets this person see what was read. */
export const accessDenied = (error: unknown): boolean =>
  error instanceof ApiError && (error.status === 401 || error.status === 403);

type Result = { data: unknown; error: unknown; dataUpdatedAt: number };

const find = (cache: DataCache, queryKey: readonly unknown[]) =>
  cache.getQueryCache().find({ queryKey, exact: true });

/** The church day that the data of a result describe; absent when they may not be shown at all. */
export function confirmedDay(
  cache: DataCache,
  queryKey: readonly unknown[],
  result: Result | undefined,
): string | undefined {
  if (result?.data === undefined || accessDenied(result.error)) return undefined;
  const query = find(cache, queryKey);
  if (query?.state.data !== result.data) return undefined;
  if (query.state.dataUpdatedAt !== result.dataUpdatedAt) return undefined;
  const confirmation = marks.get(query)?.confirmation;
  return confirmation?.updateCount === query.state.dataUpdateCount
    ? churchToday(confirmation.startedAt)
    : undefined;
}

/** Was the one asked for before the other, so that the two may contradict each other? */
export function askedBefore(
  cache: DataCache,
  queryKey: readonly unknown[],
  other: readonly unknown[],
): boolean {
  const turnOf = (key: readonly unknown[]) => {
    const query = find(cache, key);
    return (query && marks.get(query)?.turn) ?? 0;
  };
  return turnOf(queryKey) < turnOf(other);
}

/** What stands there must be of the day itself: a read that is under way may fail, and leave it. */
function isOf(day: string, query: Query): boolean {
  const { data, dataUpdateCount, fetchStatus } = query.state;
  const mark = marks.get(query);
  const began = (read: { startedAt: number } | undefined) =>
    read !== undefined && churchToday(read.startedAt) === day;
  if (fetchStatus !== 'idle' && !began(mark)) return false;
  const brought = mark?.confirmation;
  return data === undefined || (brought?.updateCount === dataUpdateCount && began(brought));
}

/** Drops what was read on another day; what a screen shows is read again. */
export async function renewDailyReads(
  cache: DataCache,
  scope: MemberScope,
  day: string,
): Promise<void> {
  watchDailyReads(cache);
  const keys = [
    memberKeys.home(scope),
    checkinKeys.servicePresence(scope),
    checkinKeys.kidsOptions(scope),
    checkinKeys.kidsToday(scope),
  ];
  await Promise.all(
    keys.map(async (queryKey) => {
      const query = find(cache, queryKey);
      if (!query || isOf(day, query)) return;
      marks.delete(query);
      await cache.resetQueries({ queryKey, exact: true });
    }),
  );
}
