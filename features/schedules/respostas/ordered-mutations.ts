/** One write among others on the same thing. */
export type OrderedMutation = {
  readonly seq: number;
  /** False for good once a later write on the same thing has begun, or the tracker was emptied. */
  readonly isLatest: () => boolean;
};

/**
 * Orders writes that overlap, so that only the latest one on a thing acts on the screen. A screen
 * keeps one for its whole life, and empties it when it closes or shows somebody else's data.
 */
export type OrderedMutationTracker = {
  readonly begin: (key: string) => OrderedMutation;
  readonly isCurrent: (key: string, seq: number) => boolean;
  readonly invalidate: () => void;
};

export function createOrderedMutationTracker(): OrderedMutationTracker {
  let generation = 0;
  const last = new Map<string, number>();
  const isCurrent = (key: string, seq: number) => last.get(key) === seq;
  return {
    begin(key) {
      const begun = generation;
      const seq = (last.get(key) ?? 0) + 1;
      last.set(key, seq);
      return { seq, isLatest: () => generation === begun && isCurrent(key, seq) };
    },
    isCurrent,
    invalidate() {
      generation += 1;
      last.clear();
    },
  };
}
