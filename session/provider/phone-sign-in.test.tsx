import { runInThisContext } from 'node:vm';
import { Worker } from 'node:worker_threads';

// The sign-in SDK as the phone runs it: no cookies, the client's token in a header, and that token
// in the phone's secure storage.

const mockStored = new Map<string, string>();
jest.mock('expo-secure-store', () => ({
  getItemAsync: async (key: string) => mockStored.get(key) ?? null,
  setItemAsync: async (key: string, value: string) => void mockStored.set(key, value),
  deleteItemAsync: async (key: string) => void mockStored.delete(key),
}));

/** In a thread of its own, for a server needs the globals of Node.js and not those of the phone. */
async function openChurch(): Promise<string> {
  const thread = new Worker(
    `require('tsx/cjs');
     const { startChurch } = require('./local-church/server.ts');
     startChurch().then(({ url }) => require('node:worker_threads').parentPort.postMessage(url));`,
    { eval: true },
  );
  const url = await new Promise<string>((resolve, reject) => {
    thread.once('message', resolve).once('error', reject);
  });
  thread.unref();
  return url;
}

const nodeFetch: typeof fetch = runInThisContext('fetch');

/** What was asked of the provider, by path. */
const asked: string[] = [];

/** Set while requests arrive but their answers get lost. */
let answersGetLost = false;

/** As if the phone had ended the app since the last time: only what it stored is left. */
function openApp() {
  jest.resetModules();
  // A phone has none; the one that the SDK would open never lets this process end.
  Reflect.deleteProperty(globalThis, 'BroadcastChannel');
  const phone = jest.requireActual<typeof import('@/session/provider/test-phone')>(
    '@/session/provider/test-phone',
  );
  // React Native puts its own globals in place while it loads.
  Object.assign(globalThis, {
    IS_REACT_ACT_ENVIRONMENT: false,
    // By this the SDK knows a phone; elsewhere it passes over network failures in silence.
    navigator: { product: 'ReactNative' },
    fetch: async (address: URL, { method, body, headers }: RequestInit) => {
      asked.push(new URL(String(address)).pathname);
      const plain = Object.fromEntries(new Headers(headers).entries());
      const response = await nodeFetch(String(address), { method, body, headers: plain });
      if (answersGetLost) throw new TypeError('Network request failed');
      return response;
    },
  });
  return phone.openSignIn();
}

const ANA = 'ana@orvu.test';
const SENHA = 'igreja-local';

test('a member stays signed in on the phone until she signs out', async () => {
  process.env.EXPO_PUBLIC_CLERK_PROXY_URL = `${await openChurch()}/provedor`;
  jest.spyOn(console, 'warn').mockImplementation();

  const first = openApp();
  await first.see('Conta: nenhuma');
  await first.app.signIn?.(ANA, 'errada');
  await first.see('Senha incorreta.');
  await first.app.signIn?.(ANA, SENHA);
  await first.see('Conta: conta-ana');
  first.close();

  const second = openApp();
  await second.see('Conta: conta-ana');
  await second.app.signOut?.();
  await second.see('Conta: nenhuma');
  second.close();

  const third = openApp();
  await third.see('Conta: nenhuma');
  third.close();
}, 30_000);

test.each([
  ['hers', ANA, 'conta-ana'],
  ['somebody else’s', 'davi@orvu.test', 'conta-davi'],
])(
  'the answer to a sign-in gets lost, and the next try, %s, leads in',
  async (_, next, account) => {
    process.env.EXPO_PUBLIC_CLERK_PROXY_URL = `${await openChurch()}/provedor`;
    mockStored.clear();
    const { app, see, close } = openApp();
    await see('Conta: nenhuma');
    await app.signIn?.(ANA, SENHA);
    await see('Conta: conta-ana');
    await app.signOut?.();
    await see('Conta: nenhuma');

    answersGetLost = true;
    await app.signIn?.(ANA, SENHA);
    await see('Falha de conexão. Verifique sua internet e tente novamente.');
    // The provider has let her in all the same, and refuses to do so twice.
    answersGetLost = false;
    await app.signIn?.(next, SENHA);
    await see(`Conta: ${account}`);
    close();
  },
  30_000,
);

test('a phone whose clock is ahead asks for a token when the last one ends, not before each request', async () => {
  process.env.EXPO_PUBLIC_CLERK_PROXY_URL = `${await openChurch()}/provedor`;
  mockStored.clear();
  const { now } = Date;
  let ahead = 180_000;
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() + ahead);
  const { app, see, close } = openApp();
  await see('Conta: nenhuma');
  await app.signIn?.(ANA, SENHA);
  await see('Conta: conta-ana');
  asked.length = 0;
  for (const later of [0, 10_000, 10_000, 30_000, 0]) {
    ahead += later;
    expect(await app.token?.()).toBeTruthy();
  }
  expect(asked.filter((path) => path.endsWith('/tokens'))).toHaveLength(2);
  close();
  clock.mockRestore();
}, 30_000);
