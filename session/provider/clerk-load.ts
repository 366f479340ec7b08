/*
 * Gives the sign-in provider 15 seconds to load, then marks it unavailable and reports why.
 * `disarm` cancels the running timer and also marks the current attempt, so each `retry` starts a
 * new limit and makes the failures of older reloads count for nothing.
 */
import { type ClientErrorEvent, safeErrorName } from '@/core/api/client-error-reports';
import { nativeClock, type WatcherClock } from '@/core/data/native-clock';

const LOAD_LIMIT_MS = 15_000;

type ClerkLoadOptions = {
  isLoaded: boolean;
  reload: () => Promise<void>;
  hasSession: () => boolean;
  setUnavailable: (unavailable: boolean) => void;
  report: (event: ClientErrorEvent) => void;
  clock?: WatcherClock;
};

export type ClerkLoadWatcher = { retry: () => void; dispose: () => void };

/** Waits for the sign-in provider to load, and says when it has taken too long. */
export function watchClerkLoad({
  isLoaded,
  reload,
  hasSession,
  setUnavailable,
  report,
  clock = nativeClock,
}: ClerkLoadOptions): ClerkLoadWatcher | null {
  // Already loaded: an earlier notice is taken back and there is nothing to watch or dispose of.
  if (isLoaded) {
    setUnavailable(false);
    return null;
  }

  let disposed = false;
  let disarm: (() => void) | undefined;

  const giveUp = (event: ClientErrorEvent) => {
    disarm?.();
    disarm = undefined;
    setUnavailable(true);
    // `event` is spread last, so its fields win over the two defaults.
    report({ category: 'boot', clerkSession: hasSession(), ...event });
  };
  const arm = () => {
    // Cancels the previous limit first, or an old timer could give up in the middle of a new
    // attempt.
    disarm?.();
    const cancel = clock.schedule(
      () => giveUp({ code: 'CLERK-LOAD-TIMEOUT', stage: 'clerk_load' }),
      LOAD_LIMIT_MS,
    );
    disarm = cancel;
    return cancel;
  };

  arm();
  return {
    retry: () => {
      if (disposed) return;
      setUnavailable(false);
      const own = arm();
      reload().catch((error) => {
        // Whoever has given up already, or tried again since, is not told twice.
        if (disarm !== own) return;
        giveUp({
          code: 'CLERK-RELOAD-ERROR',
          stage: 'clerk_reload',
          errorName: safeErrorName(error),
        });
      });
    },
    dispose: () => {
      disposed = true;
      disarm?.();
      // A reload that fails after this finds `disarm` changed and reports nothing.
      disarm = undefined;
    },
  };
}
