/*
 * Runs the exchange against a pretend phone: startup, token cache, provider adapter and requests
 * are the app's own, while the native module, the provider's SDK and the network are fakes.
 * phone() builds one such setting and hands back what a test looks at afterwards: the reports as
 * "stage reason" strings, the requests in order and the stored tokens. Most tests change one thing
 * in the setting, call start() and read from the reports where the run ended. A startup remembers
 * its run, so a fresh exchange needs a fresh phone.
 */
import type { HttpRequest, HttpTransport } from '@/platform/http';
import { createQuorvaneClerk, type ProviderInstance } from '@/session/legacy-exchange/provider';
import { createQuorvaneFetch } from '@/session/legacy-exchange/requests';
import { createQuorvaneStartup } from '@/session/legacy-exchange/startup';
import { createQuorvaneTokenCache } from '@/session/legacy-exchange/token-cache';
import type { TokenCache } from '@/session/provider/token-cache';

const OWN_KEY = '__clerk_client_jwt';
/**
 * Passes checkCredentials as it stands: visible ASCII without ":", 2 × 20 = 40 hex digits, and a
 * positive whole id. The first three failing rows further down break one of these at a time.
 */
const STORED = { username: 'ana@igreja', api_key: 'a1'.repeat(20), id: 7 };
const CLIENT = {
  id: 'client_novo',
  last_active_session_id: 'sess/1',
  sessions: [{ id: 'sess/1', status: 'active' }],
};

type Answers = Record<'ticket' | 'signIn' | 'touch', () => Response | Promise<Response>>;

const json = (body: unknown, init?: ResponseInit) => new Response(JSON.stringify(body), init);

/**
 * Answers that carry a run to its end. The new token travels in the sign-in's authorization
 * header; touch sends none, so the adapter keeps the token it sent.
 */
const GOOD: Answers = {
  ticket: () => json({ ticket: 'bilhete' }),
  signIn: () =>
    json(
      { response: { status: 'complete', created_session_id: 'sess/1' } },
      { headers: { authorization: 'jwt-novo' } },
    ),
  touch: () => json({ response: {}, client: CLIENT }),
};

/** A phone with the earlier app's record on it, the provider's SDK, and both servers. */
function phone({
  answers = {},
  stored = {},
  provider: own = {},
}: {
  answers?: Partial<Answers>;
  stored?: object;
  provider?: Partial<ProviderInstance>;
} = {}) {
  const reports: string[] = [];
  const requests: { url: string; request: HttpRequest }[] = [];
  const storage = new Map([[OWN_KEY, 'jwt-velho']]);
  const tokens: TokenCache = {
    getToken: async (key) => storage.get(key) ?? null,
    saveToken: async (key, token) => void storage.set(key, token),
    clearToken: async (key) => void storage.delete(key),
  };
  const tokenCache = createQuorvaneTokenCache(tokens, tokens, () => {});

  const client = {
    json: { id: 'client_velho', sessions: [] as { id: string }[] },
    get signedInSessions() {
      return this.json.sessions;
    },
    __internal_toSnapshot() {
      return this.json;
    },
    fromJSON(json: object) {
      Object.assign(this, { json });
    },
  };
  const provider: ProviderInstance = {
    session: null,
    client,
    getFapiClient: () => ({ buildUrl: ({ path }) => new URL(`https://entrada.test/v1${path}`) }),
    updateClient: jest.fn(),
    ...own,
  };

  const transport: HttpTransport = async (url, request) => {
    // Noted before the answer is made, so that an answer can find its own request as the last one.
    requests.push({ url, request });
    const all = { ...GOOD, ...answers };
    const answer = url.includes('/sign_ins')
      ? all.signIn
      : url.includes('/touch')
        ? all.touch
        : all.ticket;
    return answer();
  };
  const fetch = createQuorvaneFetch(async () => transport);
  const native = {
    probeLaunch: async () => ['source=standard'],
    readStartup: async () => ({ reason: 'read_ok', credentials: { ...STORED, ...stored } }),
    prepareCleanup: async () => 'saved',
    clearLegacyUser: jest.fn(async () => 'removed'),
  };
  const startup = createQuorvaneStartup(
    'ios',
    () => native,
    ({ stage, reason }) => reports.push(`${stage} ${reason}`),
  );
  // Passes no timeoutMs, so the default deadline of run.ts applies. A second call joins the first
  // run, and its own options go unused.
  const start = () =>
    startup.start({
      baseUrl: 'https://igreja.test/',
      fetch,
      clerk: createQuorvaneClerk(provider, tokenCache, fetch),
    });
  return { startup, start, reports, requests, tokenCache, storage, provider, client, native };
}

test('on Android one report says that there is nothing to take over, whatever is called', async () => {
  const reports: unknown[] = [];
  const load = jest.fn();
  const startup = createQuorvaneStartup('android', load, (report) => reports.push(report));
  await startup.launch();
  startup.noteEntry(false);
  startup.noteEntry(true);
  await expect(startup.recover(async () => true)).resolves.toBe(false);
  // toEqual passes over the undefined shape in the report. The two noteEntry calls come down to
  // one report because the first sets a flag; launch and recover return before they could make
  // one.
  expect(reports).toEqual([{ stage: 'entry', reason: 'platform_unsupported' }]);
  expect(load).not.toHaveBeenCalled();
});

test('who is signed in to the earlier app starts signed in', async () => {
  const { start, reports, requests, tokenCache, provider, native } = phone();
  // Both calls share one run, which is why three requests and one removal are expected below, not
  // six and two.
  await Promise.all([start(), start()]);

  expect(reports).toEqual(['entry started', 'read read_ok', 'ticket issued', 'activation success']);
  // The slash in the session id has to be escaped, or it would split the path: sess/1 becomes
  // sess%2F1.
  expect(requests.map(({ url }) => url)).toEqual([
    'https://igreja.test/api/auth/quorvane-troca',
    'https://entrada.test/v1/client/sign_ins?_is_native=1',
    'https://entrada.test/v1/client/sessions/sess%2F1/touch?_is_native=1',
  ]);
  expect(requests.map(({ request }) => request.body)).toEqual([
    JSON.stringify(STORED),
    'strategy=ticket&ticket=bilhete',
    'intent=select_session',
  ]);
  expect(requests[2]?.request.headers).toMatchObject({ Authorization: 'jwt-novo' });
  expect(provider.session).toEqual({ id: 'sess/1', status: 'active' });
  await expect(tokenCache.getToken(OWN_KEY)).resolves.toBe('jwt-novo');
  expect(native.clearLegacyUser).toHaveBeenCalledTimes(1);
});

const outcome = (value: string) => ({ headers: { 'X-Quorvane-Exchange-Outcome': value } });

// Columns: what is wrong, the setting that makes it so, and a report that must be among those
// made. The ticket of 4097 characters is one over the limit; a 503 becomes http_5xx unless the
// outcome header says retryable.
test.each<[string, Parameters<typeof phone>[0], string]>([
  ['a user name with ":"', { stored: { username: 'a:b' } }, 'validation invalid_credentials'],
  ['a short key', { stored: { api_key: 'a' } }, 'validation invalid_credentials'],
  ['a broken id', { stored: { id: 1.5 } }, 'validation invalid_id'],
  [
    'a denial',
    { answers: { ticket: () => json({}, { status: 401, ...outcome('denied') }) } },
    'ticket denied',
  ],
  [
    'a busy server',
    { answers: { ticket: () => json({}, { status: 503, ...outcome('retryable') }) } },
    'ticket retryable',
  ],
  ['a broken server', { answers: { ticket: () => json({}, { status: 503 }) } }, 'ticket http_5xx'],
  [
    'a ticket that is too long',
    { answers: { ticket: () => json({ ticket: 'x'.repeat(4097) }) } },
    'ticket invalid_ticket',
  ],
  ['HTML', { answers: { signIn: () => new Response('<html>') } }, 'redeem invalid_json'],
  [
    'another last session',
    { answers: { touch: () => json({ client: { ...CLIENT, last_active_session_id: 'x' } }) } },
    'select session_mismatch',
  ],
  [
    'an ended session',
    {
      answers: {
        // The client sits under meta here, the second place where the adapter looks. Its last
        // active session does match, so the run gets past that check and fails on the status
        // 'ended'.
        touch: () =>
          json({ meta: { client: { ...CLIENT, sessions: [{ id: 'sess/1', status: 'ended' }] } } }),
      },
    },
    'select session_ineligible',
  ],
  ['a session of its own', { provider: { session: { id: 'x' } } }, 'entry session_present'],
  [
    'an SDK without its inner parts',
    { provider: { client: undefined } },
    'clerk_prepare resources_missing',
  ],
])('%s ends the exchange and leaves the earlier record', async (_case, setting, last) => {
  const { start, reports, native } = phone(setting);
  await start();
  expect(reports).toContain(last);
  expect(native.clearLegacyUser).not.toHaveBeenCalled();
});

test('a session that can not be published is undone', async () => {
  // Throws on the first call, the publishing one, and works on the second, with which the undo
  // hands the old client back.
  const updateClient = jest.fn().mockImplementationOnce(() => {
    throw new Error('x');
  });
  const { start, reports, tokenCache, storage, provider, client } = phone({
    provider: { updateClient },
  });
  await start();
  expect(reports.at(-1)).toBe('activation publish_error');
  expect(provider.session).toBeNull();
  expect(client.json.id).toBe('client_velho');
  expect(updateClient).toHaveBeenCalledTimes(2);
  await expect(tokenCache.getToken(OWN_KEY)).resolves.toBe('jwt-velho');
  expect([...storage.keys()]).toEqual([OWN_KEY]);
});

test('the deadline ends a run that still waits, and its request', async () => {
  jest.useFakeTimers();
  let signal: AbortSignal | undefined;
  const { start, reports, requests } = phone({
    answers: {
      signIn: () =>
        new Promise((_, reject) => {
          signal = requests.at(-1)?.request.signal;
          // Heeds the signal as a real fetch does. Without this the promise would stay open and
          // 'redeem aborted' would not be reported.
          signal?.addEventListener('abort', () => reject(new Error('fetch failed')));
        }),
    },
  });
  const run = start();
  await jest.advanceTimersByTimeAsync(9000);
  await run;
  jest.useRealTimers();
  expect(signal?.aborted).toBe(true);
  // The timer reports the deadline and the broken-off request reports itself; sorting keeps the
  // test from depending on which comes first.
  expect(reports.slice(-2).sort()).toEqual(['redeem aborted', 'redeem deadline']);
});

test('a start after an adopted sign-in only finishes the clean-up', async () => {
  const { startup, start, reports, requests } = phone();
  // The answer true says that the exchanged client is the selected one. recover() then removes the
  // record, and start() finds that result and stops before it reads anything.
  await expect(startup.recover(async () => true)).resolves.toBe(true);
  await start();
  expect(reports).toEqual(
    expect.arrayContaining(['cleanup pending_discard_completed', 'entry previously_adopted']),
  );
  expect(requests).toHaveLength(0);
});
