import { type ApiClient, sleep } from '@/core/api/client';
import { ApiError, isAbortError } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { parseMinistryStreamPayload } from '@/core/api/stream-payload';
import { untilAborted } from '@/core/api/until-aborted';

/**
 * The type of the event that tells a stream's owner that others may have been missed. It comes before
 * each new connection, and again once the church has taken the line, the first one too: what changed
 * in between was told to nobody.
 */
export const MINISTRY_STREAM_RECONNECTED = 'reconectado';

export const MINISTRY_STREAM_LIVE_TYPES = [
  'oracao',
  'escala',
  'mensagem',
  'mensagem_apagada',
  'conversa_limpa',
  'culto',
] as const;

/** What one event says: "tipo" and the fields that the type needs, as the server sent them. */
export type MinistryStreamEvent = Readonly<Record<string, unknown>>;

export type StreamStatus = 'connected' | 'reconnecting' | 'stopped';

type StreamClock = {
  /** From 0 up to, not including, 1. */
  random(): number;
  /** Ends early when the signal aborts; never fails. */
  sleep(ms: number, signal: AbortSignal): Promise<void>;
  schedule(action: () => void, ms: number): () => void;
};

export type MinistryStreamAdapterOptions = {
  baseReconnectMs?: number;
  maxReconnectMs?: number;
  rateLimitReconnectMs?: number;
  maxRateLimitReconnectMs?: number;
  jitterMs?: number;
  coalesceMs?: number;
  clock?: StreamClock;
  onStatusChange?: (status: StreamStatus, httpStatus?: number) => void;
};

export type MinistryStreamRun = {
  ministryId: string;
  api: Pick<ApiClient, 'assinarStream'>;
  signal: AbortSignal;
  /** Tells the owner that these tables changed. */
  notifyTables: (tables: readonly string[]) => void | Promise<void>;
  emitEvent: (event: MinistryStreamEvent) => void;
};

/** Keeps one ministry's live stream open until the signal aborts or the server refuses for good. */
export type MinistryStreamAdapter = (run: MinistryStreamRun) => Promise<void>;

const systemClock: StreamClock = {
  random: Math.random,
  sleep: (ms, signal) => sleep(ms, signal).catch(() => {}),
  schedule(action, ms) {
    const timer = setTimeout(action, ms);
    return () => clearTimeout(timer);
  },
};

function orDefault(value: unknown, fallback: number): number {
  return typeof value === 'number' && Number.isFinite(value) && value >= 0 ? value : fallback;
}

/** The wait before the next connection, after n connections in a row without a valid event. */
export function reconnectDelay(
  n: number,
  firstMs: number,
  capMs: number,
  jitterMs: number,
  random: number,
): number {
  const step = Math.min(capMs, firstMs * 2 ** Math.max(0, n - 1));
  const delay = step + Math.floor(random * jitterMs);
  return Number.isFinite(delay) && delay >= 0 ? delay : capMs;
}

/** Gathers what is requested within the window, counted from the first request, into one call. */
function coalesced(clock: StreamClock, windowMs: number, action: () => void) {
  let cancelTimer: (() => void) | undefined;
  let pending = false;
  const flush = () => {
    cancelTimer = undefined;
    if (!pending) return;
    pending = false;
    action();
  };
  return {
    request() {
      if (pending) return;
      pending = true;
      if (windowMs > 0) cancelTimer = clock.schedule(flush, windowMs);
      else Promise.resolve().then(flush);
    },
    drop() {
      pending = false;
      cancelTimer?.();
      cancelTimer = undefined;
    },
  };
}

export function createMinistryScheduleStreamAdapter(
  options: MinistryStreamAdapterOptions = {},
): MinistryStreamAdapter {
  const { clock = systemClock, onStatusChange } = options;
  const baseMs = orDefault(options.baseReconnectMs, 1000);
  const maxMs = orDefault(options.maxReconnectMs, 30_000);
  const rateLimitMs = orDefault(options.rateLimitReconnectMs, 15_000);
  const maxRateLimitMs = orDefault(options.maxRateLimitReconnectMs, 60_000);
  const jitterMs = orDefault(options.jitterMs, 500);
  const coalesceMs = orDefault(options.coalesceMs, 50);

  return async ({ ministryId, api, signal, notifyTables, emitEvent }) => {
    const path = `/api/ministerios/${segmento(ministryId)}/stream`;
    const notify = async (tables: readonly string[]) => {
      try {
        await notifyTables(tables);
      } catch {
        // The owner reads its tables again anyway, only later.
      }
    };
    const schedulesChanged = coalesced(clock, coalesceMs, () => notify(['escalas']));
    const stop = () => {
      schedulesChanged.drop();
      onStatusChange?.('stopped');
    };
    if (signal.aborted) return stop();
    signal.addEventListener('abort', stop);

    /** Connections in a row that brought no valid event. */
    let fruitless = 0;
    let reconnecting = false;

    const receive = (_name: string, data: string) => {
      if (signal.aborted) return;
      const event = parseMinistryStreamPayload(data);
      if (event === null) return;
      fruitless = 0;
      // First, as the owner may leave on hearing the event, and then must be told nothing more.
      if (event.tipo === 'escala') schedulesChanged.request();
      emitEvent(event);
    };

    const mayHaveMissed = () => {
      if (!signal.aborted) emitEvent({ tipo: MINISTRY_STREAM_RECONNECTED });
    };

    while (!signal.aborted) {
      fruitless += 1;
      let failure: unknown;
      try {
        if (reconnecting) {
          schedulesChanged.request();
          mayHaveMissed();
        }
        onStatusChange?.('connected');
        await untilAborted(api.assinarStream(path, receive, signal, mayHaveMissed), signal);
      } catch (error) {
        failure = error;
      }
      if (signal.aborted || isAbortError(failure)) break;

      const status = failure instanceof ApiError ? failure.status : undefined;
      if (status === 401 || status === 403 || status === 404) {
        // The member has lost this ministry, so what they belong to is read again.
        onStatusChange?.('stopped', status);
        await untilAborted(notify(['pessoa_ministerios', 'user_roles']), signal).catch(() => {});
        break;
      }
      reconnecting = true;
      const [firstMs, capMs] = status === 429 ? [rateLimitMs, maxRateLimitMs] : [baseMs, maxMs];
      const delay = reconnectDelay(fruitless, firstMs, capMs, jitterMs, clock.random());
      onStatusChange?.('reconnecting', status);
      await clock.sleep(delay, signal);
    }

    signal.removeEventListener('abort', stop);
    schedulesChanged.drop();
  };
}
