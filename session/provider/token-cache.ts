import { nativeClock } from '@/core/data/native-clock';
import { withTimeLimit } from '@/core/data/time-limit';
import { type AppActivity, appActivity } from '@/platform/app-activity';

/** Where the sign-in provider keeps its client token; keys and tokens are its own. */
export type TokenCache = {
  getToken(key: string): Promise<string | null>;
  saveToken(key: string, token: string): Promise<void>;
  clearToken?(key: string): Promise<void>;
};

export const TOKEN_CACHE_TIMEOUT_MS = 2500;

export class TokenCacheTimeoutError extends Error {
  constructor() {
    super('Clerk token cache timed out');
    this.name = 'TokenCacheTimeoutError';
  }
}

const bounded = <T>(call: () => Promise<T>, timeoutMs: number): Promise<T> =>
  withTimeLimit(
    nativeClock,
    timeoutMs,
    Promise.resolve().then(call),
    () => new TokenCacheTimeoutError(),
  );

/**
 * Keeps the member signed in while the phone's storage hangs or fails. The provider takes "no
 * token" for "nobody is signed in", so it is told so only when that can be believed: a read that
 * ran out of time, or failed while the app was in the background, is passed on as a failure.
 */
export function resilientTokenCache(
  inner: TokenCache | undefined,
  timeoutMs: number = TOKEN_CACHE_TIMEOUT_MS,
  readActivity: () => AppActivity = appActivity,
): Required<TokenCache> {
  const memory = new Map<string, string>();
  const clears = new Map<string, number>();
  const clearsOf = (key: string): number => clears.get(key) ?? 0;
  const inForeground = (): boolean => readActivity() === 'active';

  return {
    async getToken(key) {
      const known = memory.get(key);
      if (known !== undefined) return known;
      if (inner === undefined) return null;

      const clearsBefore = clearsOf(key);
      const wasCleared = () => clearsOf(key) !== clearsBefore;
      let startedInForeground = false;
      let stored: string | null = null;
      try {
        stored = await bounded(() => {
          startedInForeground = inForeground();
          return inner.getToken(key);
        }, timeoutMs);
      } catch (error) {
        const late = error instanceof TokenCacheTimeoutError;
        const believable = !late && startedInForeground && inForeground();
        if (!believable && !memory.has(key) && !wasCleared()) throw error;
      }

      // What was saved or cleared while the storage was reading is newer than what it read.
      const saved = memory.get(key);
      if (saved !== undefined) return saved;
      if (wasCleared() || !stored) return null;
      memory.set(key, stored);
      return stored;
    },

    async saveToken(key, token) {
      memory.set(key, token);
      if (inner === undefined) return;
      // The provider fails the whole request when a save fails; memory serves the token meanwhile.
      await bounded(() => inner.saveToken(key, token), timeoutMs).catch(() => {});
    },

    async clearToken(key) {
      await bounded(async () => inner?.clearToken?.(key), timeoutMs);
      clears.set(key, clearsOf(key) + 1);
      memory.delete(key);
    },
  };
}
