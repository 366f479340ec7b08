/*
 * Checks which of several overlapping writes still count, with "e1" begun twice and "e2" between
 * them.
 */
import { createOrderedMutationTracker } from '@/features/schedules/respostas/ordered-mutations';

test('only the latest write on a thing counts, and none from before the tracker was emptied', () => {
  const tracker = createOrderedMutationTracker();
  const [primeira, outra, segunda] = ['e1', 'e2', 'e1'].map(tracker.begin);
  const valem = () => [primeira, outra, segunda].map((escrita) => escrita?.isLatest());
  expect(valem()).toEqual([false, true, true]);
  tracker.invalidate();
  // Counting restarts at 1, the number that primeira had, yet primeira must not count again.
  expect(tracker.begin('e1').seq).toBe(1);
  expect(valem()).toEqual([false, false, false]);
});
