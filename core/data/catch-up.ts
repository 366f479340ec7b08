import type { Query } from '@tanstack/react-query';
import { isPassing } from '@/core/api/errors';
import { type DataCache, refreshMemberQuery } from '@/core/data/data-cache';
import { interessa, tabelasMudadas } from '@/core/data/version-watcher';
import { type Atualizacoes, readAt, watcherGroupOf } from '@/core/data/watcher-group';

/** The tables by which what was read may change. */
function followed({ meta, state }: Query): readonly string[] {
  const tables = meta?.tabelas ?? [];
  const others = state.data === undefined ? undefined : meta?.alheias?.(state.data);
  return others ? tables.filter((table) => !others.includes(table)) : tables;
}

/** Have the tables that something follows stayed as they were at `then`? */
function unchanged(
  query: Query,
  then: Atualizacoes | undefined,
  now: Atualizacoes | undefined,
): boolean {
  const follows = followed(query);
  if (follows.length === 0) return true;
  if (!then || !now) return false;
  const change = tabelasMudadas(then, now);
  return !change || !interessa(change, follows);
}

/** Is it older than its tables, left old by a refresh, or missing for want of a reply? */
function isBehind(query: Query, now: Atualizacoes | undefined): boolean {
  const { data, error, isInvalidated } = query.state;
  const { begun, brought } = readAt(query);
  // A refusal stays one until something changes.
  if (error && !isPassing(error) && unchanged(query, begun, now)) return false;
  return data === undefined ? error !== null : isInvalidated || !unchanged(query, brought, now);
}

const refreshes = new WeakMap<Query, Promise<void>>();
/** For which answer something was read again last. Where that failed, the next answer is soon enough. */
const tries = new WeakMap<Query, Atualizacoes>();

async function catchUpOne(
  cache: DataCache,
  query: Query,
  isCurrent: () => boolean,
  changed: readonly string[],
): Promise<void> {
  const now = watcherGroupOf(cache).heard();
  const { fetchStatus, data } = query.state;
  const isNewRead = unchanged(query, readAt(query).begun, now);
  // One that is new enough will do, and where there is nothing yet, a screen waits for any.
  if (fetchStatus !== 'idle' && (isNewRead || data === undefined))
    await query.promise?.catch(() => {});
  const told = followed(query).some((table) => changed.includes(table));
  const isNew = now === undefined || tries.get(query) !== now;
  if (!isCurrent() || !(told || (isNew && isBehind(query, now)))) return;
  if (now) tries.set(query, now);
  await refreshMemberQuery(cache, query.queryKey, isCurrent);
}

type CatchUp = {
  isCurrent?: () => boolean;
  /** Takes along only what follows tables. */
  followers?: boolean;
  /** Tables that have changed, though no versions tell of it yet. */
  changed?: readonly string[];
};

/**
 * Reads again what stands below a key and is behind the versions that were heard last. What stands there
 * was read at some versions itself: whatever has changed since shows, however many answers were lost in
 * between, and nothing is read twice for the same change. What can't be read now is behind next time too.
 */
export async function catchUp(
  cache: DataCache,
  below: readonly unknown[],
  { isCurrent = () => true, followers = false, changed = [] }: CatchUp = {},
): Promise<void> {
  const queries = cache
    .getQueryCache()
    .findAll({ queryKey: below, predicate: ({ meta }) => !followers || Boolean(meta?.tabelas) });
  await Promise.all(
    queries.map(async (query) => {
      const before = refreshes.get(query);
      const refresh = (async () => {
        await before;
        await catchUpOne(cache, query, isCurrent, changed).catch(() => {});
      })();
      refreshes.set(query, refresh);
      await refresh;
    }),
  );
}
