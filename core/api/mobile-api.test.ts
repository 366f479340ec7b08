/*
 * Runs the mobile API against an HTTP server of its own while the clock is fake, so time limits
 * are checked to the millisecond without waiting. A test first sets the reply with `answering`,
 * then starts a call, waits until the request has `arrived` and only then moves the clock.
 * `outcome` watches a call that may stay open or fail. One server and its list of seen requests
 * serve all the tests.
 */
import type { ServerResponse } from 'node:http';
import { createMobileApi, type MobileApiOptions } from '@/core/api/mobile-api';
import { type Seen, startTestServer } from '@/core/api/test-server';

let answer: (request: Seen, response: ServerResponse) => void;
let server: Awaited<ReturnType<typeof startTestServer>>;
let arrived: Promise<void>;

beforeAll(async () => {
  // Looks `answer` up at each request, so a test can replace it long after the server has started.
  server = await startTestServer((request, response) => answer(request, response));
});
afterAll(() => server.close());
beforeEach(() => {
  server.seen.length = 0;
  // Node's network code needs these three to make progress; faking them too could leave real
  // requests hanging while the clock stands still.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
});
afterEach(() => jest.useRealTimers());

/** The server answers with this, and `arrived` tells when it has. */
function answering(reply: (response: ServerResponse) => void): void {
  // The executor runs at once, so the new `answer` is in place before the caller sends anything.
  arrived = new Promise((done) => {
    answer = (_request, response) => {
      reply(response);
      done();
    };
  });
}

const mobile = (options: Partial<MobileApiOptions> = {}) =>
  createMobileApi({ baseUrl: server.url, getToken: () => 'segredo', ...options });

/**
 * `state` shows at any moment whether the call has ended. Both outcomes are handled, so `done`
 * never rejects and a failure is read from `state.error`.
 */
function outcome(work: Promise<unknown>) {
  const state: { value?: unknown; error?: unknown; settled: boolean } = { settled: false };
  const done = work.then(
    (value) => Object.assign(state, { value, settled: true }),
    (error) => Object.assign(state, { error, settled: true }),
  );
  return { state, done };
}

test('a server that never answers is given up after 15 seconds, an upload after 60', async () => {
  // A plain record gets the longer limit too when it is big: the 200,000 characters of `foto`
  // count as an upload just as a form does.
  for (const [body, limit] of [
    [{ nome: 'Ana' }, 15_000],
    [new FormData(), 60_000],
    [{ foto: 'x'.repeat(200_000) }, 60_000],
  ] as const) {
    answering(() => {});
    const { state, done } = outcome(mobile().api.post('/api/x', body));
    await arrived;
    await jest.advanceTimersByTimeAsync(limit - 1);
    expect(state.settled).toBe(false);
    await jest.advanceTimersByTimeAsync(1);
    await done;
    expect(state.error).toMatchObject({ name: 'AbortError' });
  }
});

// A 200 is worth nothing without its body, so running out of time fails it as cancelled. A 403 has
// already said the main thing, and the fixed text of its status is shown.
test.each([
  [200, { name: 'AbortError' }],
  [403, { status: 403, message: 'Você não tem permissão para realizar esta ação.' }],
])('a reply %i whose body never ends', async (status, expected) => {
  answering((response) => response.writeHead(status).write('{"detail":'));
  let headArrived = () => {};
  const head = new Promise<void>((done) => {
    headArrived = done;
  });
  // `arrived` tells only that the server has written. The clock must not move before the client
  // holds the status, or the 403 could end as a plain timeout.
  const fetchImpl: MobileApiOptions['fetchImpl'] = async (url, request) => {
    const reply = await fetch(url, request);
    headArrived();
    return reply;
  };
  const { state, done } = outcome(mobile({ fetchImpl }).api.get('/api/x'));
  await head;
  await jest.advanceTimersByTimeAsync(15_000);
  await done;
  expect(state.error).toMatchObject(expected);
});

test.each([
  ['stays silent', () => new Promise<string>(() => {}), { reason: 'timeout' }],
  ['has none', () => '', { reason: 'empty' }],
  [
    'fails',
    () => Promise.reject(new TypeError('x')),
    { reason: 'exception', errorName: 'TypeError' },
  ],
])('nothing is sent when the provider %s', async (_case, getToken, failure) => {
  const onTokenFailure = jest.fn();
  const { api } = mobile({ getToken, onTokenFailure });
  const request = outcome(api.get('/api/x'));
  const stream = outcome(api.assinarStream('/api/x', () => {}));
  // Needed for the silent provider only; the other two fail without any time passing.
  await jest.advanceTimersByTimeAsync(15_000);
  await Promise.all([request.done, stream.done]);

  // The 401 is carried inside an error of status 0, which the ministry stream answers with another
  // attempt, whereas a bare 401 would stop it.
  const missing = expect.objectContaining({
    status: 401,
    message: 'Sua sessão está indisponível. Entre novamente ou tente de novo.',
  });
  // No refusal by the server, which would end a live stream for good.
  for (const { state } of [request, stream]) {
    expect(state.error).toMatchObject({ status: 0, body: missing });
  }
  expect(onTokenFailure.mock.calls).toEqual([[failure], [failure]]);
  expect(server.seen).toHaveLength(0);
});

test('disposing ends what is in flight, and later calls at once', async () => {
  const getToken = jest.fn(() => 'segredo');
  const { api, dispose } = mobile({ getToken });
  answering(() => {});
  const { state, done } = outcome(api.get('/api/x'));
  await arrived;
  dispose();
  dispose();
  await done;
  expect(state.error).toMatchObject({ name: 'AbortError' });

  // Forgets the call made for the first request, so the last check covers only what came after
  // disposing.
  getToken.mockClear();
  await expect(api.get('/api/x')).rejects.toMatchObject({ name: 'AbortError' });
  await expect(api.assinarStream('/api/x', () => {})).rejects.toMatchObject({ name: 'AbortError' });
  expect(getToken).not.toHaveBeenCalled();
});

test('after disposing, no event of an open stream is delivered', async () => {
  const events: string[] = [];
  // Both frames leave in one write, so the second may already be in hand when the listener
  // disposes on the first. It must be held back all the same.
  answering((response) => response.write('data: um\n\ndata: dois\n\n'));
  const { api, dispose } = mobile();
  const stream = api.assinarStream('/api/x', (_name, data) => {
    events.push(data);
    dispose();
  });
  await expect(stream).rejects.toMatchObject({ name: 'AbortError' });
  expect(events).toEqual(['um']);
});

test('a stream that was given up is ended at the server too', async () => {
  answering((response) => response.write('data: um\n\n'));
  const requests: (AbortSignal | undefined)[] = [];
  const fetchImpl: MobileApiOptions['fetchImpl'] = (url, request) => {
    requests.push(request.signal);
    return fetch(url, request);
  };
  const stream = mobile({ fetchImpl }).api.assinarStream('/api/x', () => {
    throw new Error('broken');
  });
  await expect(stream).rejects.toThrow('broken');
  // One request and no second attempt, with its own signal aborted by the listener's failure.
  expect(requests.map((signal) => signal?.aborted)).toEqual([true]);
});

// 205 is a success and gives undefined. 304 is none, and being neither in the table of messages
// nor 500 or above, it gets the general text.
test.each([
  [205, undefined],
  [304, { status: 304, message: 'Ocorreu um erro inesperado. Tente novamente.' }],
])('a reply %i has no body', async (status, error) => {
  answering((response) => response.writeHead(status).end());
  const { state, done } = outcome(mobile().api.get('/api/x'));
  await done;
  if (error === undefined) expect(state).toEqual({ settled: true, value: undefined });
  else expect(state.error).toMatchObject(error);
});
