import type { WatcherClock } from '@/core/data/native-clock';

const timeoutError = () => Object.assign(new Error('Time limit passed.'), { name: 'TimeoutError' });

/** The work's own end, or a failure when it takes too long; the work itself runs on. */
export function withTimeLimit<T>(
  clock: WatcherClock,
  ms: number,
  work: Promise<T>,
  failure: () => Error = timeoutError,
): Promise<T> {
  return new Promise((resolve, reject) => {
    const disarm = clock.schedule(() => reject(failure()), ms);
    work.then(resolve, reject).finally(disarm);
  });
}
