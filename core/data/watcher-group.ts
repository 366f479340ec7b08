import type { DataCache } from '@/core/data/data-cache';
import type { Atualizacoes } from '@/core/data/version-watcher';

type Read = () => Promise<Atualizacoes>;

/**
 * The watchers of one session. They ask the church together, for each request keeps the phone's radio
 * awake: whoever is due soon asks now, and one answer serves them all.
 */
export type WatcherGroup = {
  /** Has each watcher read now that would do so soon anyway. */
  readonly watchers: Set<() => void>;
  /** Asks whatever the others do, and lets them have the answer. */
  ask: (read: Read) => Promise<Atualizacoes>;
  /** The answer that somebody waits for already. Without one, or when it fails, asks as well. */
  share: (read: Read) => Promise<Atualizacoes>;
};

export function createWatcherGroup(): WatcherGroup {
  let awaited: Promise<Atualizacoes> | undefined;
  const ask = (read: Read) => {
    const answer = read();
    awaited = answer;
    const forget = () => {
      if (awaited === answer) awaited = undefined;
    };
    answer.then(forget, forget);
    return answer;
  };
  return {
    watchers: new Set(),
    ask,
    share: async (read) => {
      // Whoever asks in any case may be about to, woken by the same timer.
      await Promise.resolve();
      return awaited?.catch(read) ?? ask(read);
    },
  };
}

const groups = new WeakMap<DataCache, WatcherGroup>();

/** Of the session whose data the cache holds. */
export function watcherGroupOf(cache: DataCache): WatcherGroup {
  const group = groups.get(cache) ?? createWatcherGroup();
  groups.set(cache, group);
  return group;
}
