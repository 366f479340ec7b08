/*
 * Feeds the stream reader bodies built by hand, and once a real connection, and checks which
 * events reach the listener and how the promise ends. The bodies decide where chunks are cut and
 * whether they ever close, so a test can stop a character, a frame or a whole connection halfway.
 */
import { assinarStreamInternal } from '@/core/api/event-stream';
import { startTestServer } from '@/core/api/test-server';

/**
 * The comment, and the frame with only id and retry, carry no data and make no call, while an
 * empty data line does make one. The last frame lacks its blank line, so it is dropped when the
 * stream ends.
 */
const STREAM = [
  ': ping\r\n\r\n',
  'event: aviso\rdata:  {"nome":"Conceição 🎵"}  \r\r',
  'data: um\r\ndata: dois\r\n\r\n',
  'id: 7\nretry: 10\n\n',
  'data:\n\n',
  'data: sem fim\n',
].join('');

const EVENTS = [
  ['aviso', '{"nome":"Conceição 🎵"}'],
  ['message', 'um\ndois'],
  ['message', ''],
];

// At one byte a time the four bytes of the emoji and both halves of a "\r\n" come in separate
// reads; at 1000 everything comes in one.
test.each([1, 2, 3, 1000])('events are whole when %i bytes arrive at a time', async (size) => {
  const bytes = new TextEncoder().encode(STREAM);
  const body = new ReadableStream<Uint8Array>({
    start(controller) {
      for (let i = 0; i < bytes.length; i += size) controller.enqueue(bytes.slice(i, i + size));
      controller.close();
    },
  });
  const events: string[][] = [];
  await assinarStreamInternal(
    async () => new Response(body),
    '/stream',
    {},
    (...event) => events.push(event),
  );
  expect(events).toEqual(EVENTS);
});

test('a line that breaks in the middle of a character fails after what came whole', async () => {
  const server = await startTestServer((_request, response) => {
    const whole = Buffer.from('data: oração\n\ndata: ç');
    // The last letter takes two bytes in UTF-8, and only the first of them is sent.
    response.write(whole.subarray(0, whole.length - 1), () => response.destroy());
  });
  const events: string[] = [];
  const stream = assinarStreamInternal(
    (url, request) => fetch(url, request),
    server.url,
    {},
    (_name, data) => events.push(data),
  );
  await expect(stream).rejects.toThrow();
  expect(events).toEqual(['oração']);
  expect(server.seen[0]?.headers.accept).toBe('text/event-stream');
  await server.close();
});

test('a failing listener ends the stream and the connection', async () => {
  let cancelled = false;
  // This body never closes by itself, so only the reader's cancel can set the flag.
  const body = new ReadableStream<Uint8Array>({
    start: (controller) => controller.enqueue(new TextEncoder().encode('data: x\n\n')),
    cancel: () => {
      cancelled = true;
    },
  });
  const listener = () => {
    throw new Error('tela quebrada');
  };
  const stream = assinarStreamInternal(async () => new Response(body), '/stream', {}, listener);
  await expect(stream).rejects.toThrow('tela quebrada');
  expect(cancelled).toBe(true);
});

test('a refused stream says why', async () => {
  const refuse = async () =>
    new Response('{"detail":"Ministério não encontrado."}', { status: 404 });
  await expect(assinarStreamInternal(refuse, '/stream', {}, () => {})).rejects.toMatchObject({
    status: 404,
    message: 'Ministério não encontrado.',
  });
});

test('once it has shown a heartbeat, two minutes of silence are a lost connection', async () => {
  jest.useFakeTimers();
  let send = (_text: string) => {};
  let cancelled = false;
  const body = new ReadableStream<Uint8Array>({
    start: (controller) => {
      send = (text) => controller.enqueue(new TextEncoder().encode(text));
    },
    cancel: () => {
      cancelled = true;
    },
  });
  const ended = jest.fn();
  assinarStreamInternal(
    async () => new Response(body),
    '/stream',
    {},
    () => {},
  ).catch(ended);
  // A server without heartbeats may have nothing to say for hours.
  send('data: x\n\n');
  await jest.advanceTimersByTimeAsync(3_600_000);
  // Each arrival starts the two minutes anew, so 119,999 ms after either text is still 1 ms short.
  for (const text of [': ping\n\n', 'data: y\n\n']) {
    send(text);
    await jest.advanceTimersByTimeAsync(119_999);
  }
  expect(ended).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(ended).toHaveBeenCalledWith(expect.objectContaining({ status: 0 }));
  expect(cancelled).toBe(true);
  jest.useRealTimers();
});
