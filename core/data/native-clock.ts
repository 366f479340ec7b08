export type WatcherClock = {
  /** As `Date.now`, which dates what the cache holds. */
  now: () => number;
  /** In [0, 1). */
  random: () => number;
  /** Gives the timer's cancel operation. */
  schedule: (action: () => void, delayMs: number) => () => void;
};

export const nativeClock: WatcherClock = {
  now: () => Date.now(),
  random: () => Math.random(),
  schedule: (action, delay) => {
    const timer = setTimeout(action, delay);
    return () => clearTimeout(timer);
  },
};
