/*
 * Checks which answer the token cache gives when the storage under it is slow, fails or is
 * overtaken by a save or a clear. Fake storages settle or reject on cue, fake timers stand in for
 * the time limit, and a function passed to the cache plays the app's activity.
 */
import { resilientTokenCache } from '@/session/provider/token-cache';

const KEY = '__clerk_client_jwt';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** A storage whose next read settles when the test says so. */
function slowStorage() {
  const read = { resolve: (_token: string | null) => {}, reject: (_error: Error) => {} };
  return {
    read,
    getToken: () =>
      new Promise<string | null>((resolve, reject) => Object.assign(read, { resolve, reject })),
    saveToken: () => Promise.reject(new Error('cofre fechado')),
    clearToken: async () => {},
  };
}

test('a token outlives the app’s process until it is cleared', async () => {
  const stored = new Map<string, string>();
  // Each call builds a cache with an empty memory over the same map, so what it serves can only
  // come from the storage.
  const afterRestart = () =>
    resilientTokenCache({
      getToken: async (key) => stored.get(key) ?? null,
      saveToken: async (key, token) => void stored.set(key, token),
      clearToken: async (key) => void stored.delete(key),
    });
  await afterRestart().saveToken(KEY, 'meu');
  await expect(afterRestart().getToken(KEY)).resolves.toBe('meu');
  await afterRestart().clearToken(KEY);
  await expect(afterRestart().getToken(KEY)).resolves.toBeNull();
});

test('a token that was saved is served although the storage failed', async () => {
  const cache = resilientTokenCache(slowStorage());
  await cache.saveToken(KEY, 'novo');
  await expect(cache.getToken(KEY)).resolves.toBe('novo');
});

test('what is saved or cleared during a read is newer than what it reads', async () => {
  const storage = slowStorage();
  // In the background a failed read is passed on, so only the token saved meanwhile keeps the
  // second read below from rejecting.
  const cache = resilientTokenCache(storage, 2500, () => 'background');

  const beforeClear = cache.getToken(KEY);
  await cache.clearToken(KEY);
  // The wait for `clearToken` has let the read reach the storage; before that, `resolve` is still
  // the empty placeholder. The clear raised the key's count from 0 to 1, so 'velho' is dropped.
  storage.read.resolve('velho');
  await expect(beforeClear).resolves.toBeNull();

  const beforeSave = cache.getToken(KEY);
  await cache.saveToken(KEY, 'novo');
  storage.read.reject(new Error('cofre fechado'));
  await expect(beforeSave).resolves.toBe('novo');
});

test('a storage that does not answer is a failure, not "nobody signed in"', async () => {
  // The expectation is attached before the clock moves, or the rejection would come with nobody
  // handling it.
  const reading = expect(resilientTokenCache(slowStorage()).getToken(KEY)).rejects.toMatchObject({
    name: 'TokenCacheTimeoutError',
    message: 'Clerk token cache timed out',
  });
  await jest.advanceTimersByTimeAsync(2500);
  await reading;
});

test.each([
  ['in the foreground all along', ['active', 'active'], null],
  ['begun in the background', ['background', 'active'], 'cofre fechado'],
  ['ended in the background', ['active', 'background'], 'cofre fechado'],
] as const)('a failed read %s', async (_case, activities, failure) => {
  // The cache asks for the activity as the read begins and again once it has failed, so each entry
  // answers one question. After a 'background' start the second is not asked.
  const states = [...activities];
  const failing = { ...slowStorage(), getToken: () => Promise.reject(new Error('cofre fechado')) };
  const reading = resilientTokenCache(failing, 2500, () => states.shift() ?? 'active').getToken(
    KEY,
  );
  if (failure === null) await expect(reading).resolves.toBeNull();
  else await expect(reading).rejects.toThrow(failure);
});

test('a clear that fails is told, and forgets nothing', async () => {
  const clearToken = () => Promise.reject(new Error('cofre fechado'));
  const cache = resilientTokenCache({ ...slowStorage(), clearToken });
  // This save fails in the storage too, so the token that is served at the end comes from memory.
  await cache.saveToken(KEY, 'novo');
  await expect(cache.clearToken(KEY)).rejects.toThrow('cofre fechado');
  await expect(cache.getToken(KEY)).resolves.toBe('novo');
});
