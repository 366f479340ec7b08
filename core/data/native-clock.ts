import type { WatcherClock } from '@/core/data/version-watcher';

export const nativeClock: WatcherClock = {
  now: () => Date.now(),
  random: () => Math.random(),
  schedule: (action, delay) => {
    const timer = setTimeout(action, delay);
    return () => clearTimeout(timer);
  },
};
