/*
 * Plays scripted connections to the ministry stream adapter and compares what its owner gets to
 * see. `follow` keeps events, table notices, waits and the final status in one log, so their order
 * counts as much as their content. The timers are fake: a wait is logged and not sat out, and time
 * moves only when a test or a logged wait moves it.
 */
import type { ApiClient } from '@/core/api/client';
import { ApiError, abortError } from '@/core/api/errors';
import {
  createMinistryScheduleStreamAdapter,
  type MinistryStreamAdapterOptions,
} from '@/core/api/ministry-stream';

type Connection = Parameters<ApiClient['assinarStream']>;
/**
 * Plays one connection: returning ends it, a rejection makes it fail.
 */
type Turn = (send: (data: unknown) => void, accept: () => void) => void | Promise<void>;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Runs an adapter over connections that behave as told; after the last one the owner leaves. */
async function follow(turns: Turn[], options: MinistryStreamAdapterOptions = {}) {
  const owner = new AbortController();
  const log: unknown[] = [];
  const paths: string[] = [];
  const api = {
    async assinarStream(...[path, onEvent, , onOpen]: Connection) {
      const turn = turns[paths.length];
      paths.push(path);
      if (turn === undefined) return owner.abort();
      await turn(
        (data) => onEvent('message', JSON.stringify(data)),
        () => onOpen?.(),
      );
    },
  };
  const adapter = createMinistryScheduleStreamAdapter({
    clock: {
      random: () => 0.999,
      sleep: async (ms) => {
        log.push(ms);
        // Longer than the default window of 50 ms, so a notice asked for before the wait is logged
        // right after it.
        await jest.advanceTimersByTimeAsync(100);
      },
      schedule(action, ms) {
        const timer = setTimeout(action, ms);
        return () => clearTimeout(timer);
      },
    },
    jitterMs: 0,
    onStatusChange: (status, http) => {
      if (status === 'stopped') log.push(http === undefined ? status : `${status} ${http}`);
    },
    ...options,
  });
  await adapter({
    ministryId: 'a/b',
    api,
    signal: owner.signal,
    notifyTables: (tables) => {
      log.push(tables);
    },
    emitEvent: (event) => log.push(event.tipo),
  });
  return { log, paths };
}

const fail = (error: unknown) => () => Promise.reject(error);
const lost = fail(new Error('conexão perdida'));

test('waits longer after each fruitless connection, and tells that events may be missing', async () => {
  // The third turn ends without an error but also without an event, so the wait still doubles to
  // 4000. The notice requested before the fourth connection is dropped as the owner leaves.
  const { log, paths } = await follow([lost, lost, () => {}]);
  expect(log).toEqual([
    1000,
    ...['reconectado', 2000, ['escalas']],
    ...['reconectado', 4000, ['escalas']],
    ...['reconectado', 'stopped'],
  ]);
  expect(paths[0]).toBe('/api/ministerios/a%2Fb/stream');
});

test('what happened while a line was being made is asked for once it stands, the first one too', async () => {
  const { log } = await follow([
    (send, accept) => {
      accept();
      send({ tipo: 'culto' });
    },
    lost,
    (_send, accept) => accept(),
  ]);
  expect(log.filter((entry) => typeof entry === 'string')).toEqual([
    ...['reconectado', 'culto'],
    // Before the second line, which never stood; before the third and once it did; before the last.
    ...['reconectado', 'reconectado', 'reconectado', 'reconectado', 'stopped'],
  ]);
});

test('429 slows down from the same count; an event starts it anew, nonsense does not', async () => {
  const busy = fail(new ApiError(429, ''));
  const { log } = await follow([
    lost,
    (send) => send([1]),
    busy,
    (send) => send({ tipo: 'oracao' }),
    busy,
  ]);
  const waits = log.filter((entry) => typeof entry === 'number');
  // The counts behind these waits are 1, 2, 3, 0 and 1: 15,000 doubled twice gives 60,000, and
  // after the event the next 429 starts from 15,000 again.
  expect(waits).toEqual([1000, 2000, 60_000, 1000, 15_000]);
});

test('jitter comes on top, and unusable settings count as absent', async () => {
  const { log } = await follow([lost], { jitterMs: 500, baseReconnectMs: -1 });
  // The negative base falls back to 1000, and floor(0.999 * 500) adds 499.
  expect(log[0]).toBe(1499);
});

test('schedule events within the window make one notice', async () => {
  const { log } = await follow([
    async (send) => {
      for (const _ of [1, 2, 3]) send({ tipo: 'escala' });
      // The window runs from the first of the three, so it closes at 50 ms, after the culto and
      // before the mensagem.
      await jest.advanceTimersByTimeAsync(49);
      send({ tipo: 'culto' });
      await jest.advanceTimersByTimeAsync(1);
      send({ tipo: 'mensagem' });
    },
  ]);
  const received = log.slice(0, log.indexOf(1000));
  expect(received).toEqual(['escala', 'escala', 'escala', 'culto', ['escalas'], 'mensagem']);
});

test.each([401, 403, 404])(
  '%i ends it for good and has the memberships read again',
  async (status) => {
    const { log, paths } = await follow([fail(new ApiError(status, ''))]);
    expect(log).toEqual([`stopped ${status}`, ['pessoa_ministerios', 'user_roles']]);
    expect(paths).toHaveLength(1);
  },
);

test('ends silently with the session that owns the connection', async () => {
  // The owner's signal has not aborted here; the AbortError alone ends the loop, with no wait and
  // no "stopped".
  expect((await follow([fail(abortError())])).log).toEqual([]);
});

test('leaving ends it although the connection stays open', async () => {
  const owner = new AbortController();
  const emitEvent = jest.fn();
  let send: Connection[1] = () => {};
  const running = createMinistryScheduleStreamAdapter()({
    ministryId: 'louvor',
    api: {
      assinarStream(_path, onEvent) {
        send = onEvent;
        // Never settles, so the adapter can return only by watching the signal itself.
        return new Promise(() => {});
      },
    },
    signal: owner.signal,
    notifyTables: () => {},
    emitEvent,
  });
  owner.abort();
  await running;
  // A connection may still deliver after the owner has left, and the adapter's listener has to
  // drop it.
  send('message', '{"tipo":"culto"}');
  expect(emitEvent).not.toHaveBeenCalled();
});

test('an owner who leaves on hearing an event is told nothing more', async () => {
  const owner = new AbortController();
  const notifyTables = jest.fn();
  // With a window of 0 the notice waits in a microtask and not on a timer; leaving inside
  // `emitEvent` still cancels it before it runs.
  await createMinistryScheduleStreamAdapter({ coalesceMs: 0 })({
    ministryId: 'louvor',
    api: { assinarStream: async (_path, onEvent) => onEvent('message', '{"tipo":"escala"}') },
    signal: owner.signal,
    notifyTables,
    emitEvent: () => owner.abort(),
  });
  expect(notifyTables).not.toHaveBeenCalled();
});
