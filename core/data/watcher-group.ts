import type { Query, QueryClient } from '@tanstack/react-query';
import { ApiError } from '@/core/api/errors';
import { nativeClock } from '@/core/data/native-clock';
import { withTimeLimit } from '@/core/data/time-limit';

/** The version of every table, as the server's reply tells it. */
export type Atualizacoes = {
  /** Versions of different server instances can't be compared. */
  readonly instancia: string;
  /** Compared only for equality; a missing table counts as version 0. */
  readonly tabelas: Readonly<Record<string, unknown>>;
};

type Read = () => Promise<Atualizacoes>;

/** Longer than that nobody waits for the versions before reading what has changed. */
const LOOK_LIMIT_MS = 2000;

/**
 * The watchers of one session. They ask the church together, for each request keeps the phone's radio
 * awake: whoever is due soon asks now, and one answer serves them all.
 */
export type WatcherGroup = {
  /** Has each watcher read now that would do so soon anyway. */
  readonly watchers: Set<() => void>;
  /** Asks whatever the others do, and lets them have the answer. */
  ask: (read: Read) => Promise<Atualizacoes>;
  /** The answer that somebody waits for already. Without one, or where it is lost, asks as well. */
  share: (read: Read) => Promise<Atualizacoes>;
  /** How to ask between the watchers' turns, while the member area is open. */
  read?: Read;
  /**
   * For a change that was made here, or that the live stream tells of: what is read after that answer
   * needs no second read at the next turn. Says whether there was one; never fails, nor waits for long.
   * On coming back to the app, the answer that others wait for will do: give `share`.
   */
  look: (how?: (read: Read) => Promise<Atualizacoes>) => Promise<boolean>;
  /** The last answer. */
  heard: () => Atualizacoes | undefined;
  /** When that came, as `Date.now`. A line that has gone makes no read fail: there is only silence. */
  heardAt: () => number;
};

export function createWatcherGroup(): WatcherGroup {
  let awaited: Promise<Atualizacoes> | undefined;
  let turns = 0;
  let last: { turn: number; versions: Atualizacoes; at: number } | undefined;
  const ask = (read: Read) => {
    turns += 1;
    const turn = turns;
    const answer = read();
    awaited = answer;
    const forget = () => {
      if (awaited === answer) awaited = undefined;
    };
    answer.then((versions) => {
      if (!last || last.turn < turn) last = { turn, versions, at: Date.now() };
      forget();
    }, forget);
    return answer;
  };
  const group: WatcherGroup = {
    watchers: new Set(),
    ask,
    share: async (read) => {
      // Whoever asks in any case may be about to, woken by the same timer.
      await Promise.resolve();
      const answer = awaited?.catch((error) => {
        // A church in trouble gets no more questions than it must.
        if (error instanceof ApiError && error.status > 0) throw error;
        return ask(read);
      });
      return answer ?? ask(read);
    },
    look: async (how = ask) =>
      group.read !== undefined &&
      withTimeLimit(nativeClock, LOOK_LIMIT_MS, how(group.read)).then(
        () => true,
        () => false,
      ),
    heard: () => last?.versions,
    heardAt: () => last?.at ?? 0,
  };
  return group;
}

type ReadAt = {
  /** What had been heard when the last read began: what it brings is at least as new. */
  begun?: Atualizacoes;
  /** The same of the read that brought the data. */
  brought?: Atualizacoes;
};

const reads = new WeakMap<Query, ReadAt>();

/** The versions at which something was read. */
export const readAt = (query: Query): ReadAt => reads.get(query) ?? {};

const groups = new WeakMap<QueryClient, WatcherGroup>();

/** Of the session whose data the cache holds. */
export function watcherGroupOf(cache: QueryClient): WatcherGroup {
  const known = groups.get(cache);
  if (known) return known;
  const group = createWatcherGroup();
  groups.set(cache, group);
  cache.getQueryCache().subscribe((event) => {
    if (event.type !== 'updated') return;
    const { query, action } = event;
    const { begun, brought } = readAt(query);
    if (action.type === 'fetch') reads.set(query, { begun: group.heard(), brought });
    if (action.type !== 'success') return;
    // What a write changes there gets no newer by that.
    reads.set(query, { begun, brought: action.manual ? (brought ?? group.heard()) : begun });
  });
  return group;
}
