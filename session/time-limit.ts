import type { WatcherClock } from '@/core/data/version-watcher';

/** The work's own end, or a "TimeoutError" when it takes too long; the work itself runs on. */
export function withTimeLimit<T>(clock: WatcherClock, ms: number, work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const disarm = clock.schedule(
      () => reject(Object.assign(new Error('Time limit passed.'), { name: 'TimeoutError' })),
      ms,
    );
    work.then(resolve, reject).finally(disarm);
  });
}
