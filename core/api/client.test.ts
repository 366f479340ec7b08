/*
 * Runs the API client against two local HTTP servers: `server` is the one the client belongs to,
 * `stranger` has another origin. A test sets `answer` to decide the reply, makes its calls and
 * then looks at what the servers have seen. Replies and records are reset before each test. Where
 * real time or the moment of an abort matters, a test passes its own `sleepImpl` or `fetchImpl`
 * instead.
 */
import type { ServerResponse } from 'node:http';
import { createApiClient, sleep } from '@/core/api/client';
import { asDtoList } from '@/core/api/dto';
import { ApiError } from '@/core/api/errors';
import { type Seen, startTestServer } from '@/core/api/test-server';

type Server = Awaited<ReturnType<typeof startTestServer>>;

let answer: (request: Seen, response: ServerResponse) => void;
let server: Server;
let stranger: Server;

beforeAll(async () => {
  // The arrow looks `answer` up at each request, so a test can replace it while the server is
  // running.
  server = await startTestServer((request, response) => answer(request, response));
  stranger = await startTestServer((_request, response) => response.end('{}'));
});
afterAll(() => Promise.all([server.close(), stranger.close()]));
beforeEach(() => {
  // Tests count requests from the start of this list, and one picks its reply by its length.
  server.seen.length = 0;
  stranger.seen.length = 0;
  answer = (_request, response) => response.end('{"ok":true}');
});

/**
 * The two slashes at the end are deliberate: the client must strip them, or the paths seen would
 * begin with '//'.
 */
const client = (options = {}) =>
  createApiClient({ baseUrl: `${server.url}//`, getToken: () => 'segredo', ...options });

/**
 * Makes the failure a value to compare. A call that succeeds against expectation yields a text
 * that matches none of the expected errors.
 */
const failureOf = (work: Promise<unknown>): Promise<unknown> =>
  work.then(
    () => 'no failure',
    (error) => error,
  );

test('a request carries token and JSON; a form keeps its own content type', async () => {
  const form = new FormData();
  form.append('nome', 'Lia');
  // Three things at once: the path has no leading slash, the method is in small letters, and a
  // `null` body is sent as JSON rather than left out.
  await client().request('api/x', { method: 'patch', body: null });
  await client().post('/api/fotos', form);

  const [json, multipart] = server.seen;
  expect(json).toMatchObject({ method: 'PATCH', url: '/api/x', body: 'null' });
  expect(json?.headers).toMatchObject({
    authorization: 'Bearer segredo',
    'content-type': 'application/json',
  });
  expect(multipart?.headers['content-type']).toMatch(/^multipart\/form-data; boundary=/);
  expect(multipart?.body).toContain('Lia');
});

test('only the own server sees the token', async () => {
  await client().get(`${stranger.url}/api/me`);
  // The scheme in capitals is still an absolute address of the same origin, so the token goes
  // along.
  await client().get(`${server.url.replace('http:', 'HTTP:')}/api/me`);
  expect(stranger.seen[0]?.headers.authorization).toBeUndefined();
  expect(server.seen[0]?.headers.authorization).toBe('Bearer segredo');
});

// An empty reply gives `undefined`, while a JSON `null` stays `null`; callers can tell the two
// apart.
test.each([
  ['no content', 204, '', undefined],
  ['a blank body', 200, ' \n', undefined],
  ['null', 200, 'null', null],
  ['a value', 201, '[1]', [1]],
])('a success with %s', async (_case, status, body, expected) => {
  answer = (_request, response) => response.writeHead(status).end(body);
  await expect(client().get('/api/x')).resolves.toEqual(expected);
});

// With status 200 the parser's own error comes through. A refusal with an unreadable body falls
// back to the message for its status.
test.each([
  ['HTML with status 200', 200, '<html>', { name: 'SyntaxError' }],
  [
    'HTML with status 401',
    401,
    '<html>',
    { status: 401, message: 'Sua sessão expirou. Faça login novamente.' },
  ],
  [
    'an explained refusal',
    422,
    '{"detail":"Falta o nome."}',
    { status: 422, message: 'Falta o nome.' },
  ],
])('a failure from %s', async (_case, status, body, expected) => {
  answer = (_request, response) => response.writeHead(status).end(body);
  expect(await failureOf(client().get('/api/x'))).toMatchObject(expected);
});

test('half a body is a lost connection, not a result', async () => {
  answer = (_request, response) => {
    // Announces 100 bytes, sends 3 and cuts the line. The 3 bytes are valid JSON on purpose: a
    // client that ignored the cut would take them for the result.
    response.writeHead(200, { 'Content-Length': 100 });
    response.write('[1]', () => response.destroy());
  };
  expect(await failureOf(client().post('/api/x', {}))).toMatchObject({
    status: 0,
    message: 'Falha de conexão. Verifique sua internet e tente novamente.',
  });
});

test('reads are repeated after a lost connection and after 429, writes never', async () => {
  const waits: number[] = [];
  const sleepImpl = async (ms: number) => {
    waits.push(ms);
  };
  const turns = [
    (response: ServerResponse) => response.destroy(),
    (response: ServerResponse) => response.writeHead(429, { 'Retry-After': '7' }).end(),
    (response: ServerResponse) => response.end('"enfim"'),
  ];
  // The request is already in `seen` when it is answered, so the first one takes turn 0.
  answer = (_request, response) => turns[server.seen.length - 1]?.(response);
  await expect(client({ sleepImpl }).request('/api/x', { method: 'get' })).resolves.toBe('enfim');
  // The first wait is the back-off for attempt 1; the second is the 7 seconds that the server
  // asked for.
  expect(waits).toEqual([1500, 7000]);

  // Starts the turns over, so the write meets the lost connection of turn 0.
  server.seen.length = 0;
  expect(await failureOf(client({ sleepImpl }).post('/api/x', {}))).toBeInstanceOf(ApiError);
  expect(server.seen).toHaveLength(1);
});

test('429 on the last attempt is shown as such', async () => {
  answer = (_request, response) => response.writeHead(429).end();
  // One attempt in all, so the first 429 is already the final answer and there is no wait.
  expect(await failureOf(client({ maxRetries: 1 }).get('/api/x'))).toMatchObject({
    status: 429,
    message: expect.stringContaining('muitos acessos'),
  });
});

test('a cancelled call ends with its own reason, and sends nothing while the token is awaited', async () => {
  const leaving = new AbortController();
  // This token never comes; nothing but the abort can end the call.
  const getToken = () => new Promise<string>(() => {});
  const waiting = failureOf(client({ getToken }).get('/api/x', { signal: leaving.signal }));
  const reason = new Error('saiu da tela');
  leaving.abort(reason);
  expect(await waiting).toBe(reason);
  expect(server.seen).toHaveLength(0);
});

test('a refused access outweighs a cancellation', async () => {
  const leaving = new AbortController();
  const fetchImpl = async () => {
    // Cancels while the 403 is already on its way. The detail 'x' isn't shown, because after a
    // cancellation the error is made from the status alone.
    leaving.abort();
    return new Response('{"detail":"x"}', { status: 403 });
  };
  const error = await failureOf(client({ fetchImpl }).get('/x', { signal: leaving.signal }));
  expect(error).toMatchObject({
    status: 403,
    message: 'Você não tem permissão para realizar esta ação.',
  });
});

test('entities: query in order, ids as one segment', async () => {
  answer = (_request, response) => response.end('[]');
  // `orderBy` and `desc` come first wherever they stand. `false` is a real filter value and is
  // sent; `null` is left out.
  await client().list(' pessoa_ministerios ', {
    ativo: false,
    vazio: null,
    desc: 1,
    orderBy: 'nome',
  });
  await client().getEntity('pessoas', 'a/b');
  expect(server.seen.map(({ url }) => url)).toEqual([
    '/api/pessoa-ministerios?orderBy=nome&desc=true&ativo=false',
    '/api/pessoas/a%2Fb',
  ]);
  // As path segments these would name another resource: '..' would climb out of the entity.
  for (const id of ['', '.', '..']) {
    await expect(client().removeEntity('pessoas', id)).rejects.toThrow(TypeError);
  }
  answer = (_request, response) => response.end('{}');
  await expect(client().list('pessoas')).rejects.toThrow('A resposta da lista não é uma lista.');
});

test('a list reply keeps its records only', () => {
  // Entries that aren't records, nested arrays included, are dropped silently; only a reply that
  // is no list at all fails.
  expect(asDtoList([{ id: 1 }, null, 2, [], { id: 3 }])).toEqual([{ id: 1 }, { id: 3 }]);
  expect(asDtoList(null)).toEqual([]);
  expect(() => asDtoList({})).toThrow('Não foi possível ler a resposta do servidor.');
});

test('a wait ends at once when it is cancelled', async () => {
  const leaving = new AbortController();
  // A minute is far longer than the test may take, so it passes only if the abort ends the wait.
  const waiting = sleep(60_000, leaving.signal);
  leaving.abort(new Error('saiu'));
  await expect(waiting).rejects.toThrow('saiu');
  await expect(sleep(Number.NaN)).resolves.toBeUndefined();
});
