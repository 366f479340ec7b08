/*
 * Builds the client through which the app calls its server. `request` hands the call to
 * `exchange`, which adds token and headers and repeats reads, and then turns the reply into a JSON
 * value or an error by its status. The methods for verbs, entities and paths are thin layers over
 * `request`; the event stream goes its own way and shares only address, token and transport. The
 * token getter is the one thing that changes after creation, and it is asked again at each
 * attempt. An abort signal is checked around the waits, so a cancelled call starts no further
 * request.
 */
import { readErrorReply } from '@/core/api/error-reply';
import {
  type ApiError,
  abortReason,
  checkAborted,
  connectionFailed,
  errorOfReply,
  isAbortError,
} from '@/core/api/errors';
import { assinarStreamInternal, type StreamEventCallback } from '@/core/api/event-stream';
import { withHeader } from '@/core/api/headers';
import { segmento } from '@/core/api/path';
import { BACK_OFF_MS, retryAfterMs } from '@/core/api/retry-after';
import { untilAborted } from '@/core/api/until-aborted';
import { meDtoToUser, SHARED_VERSION, type User } from '@/core/domain/user';
import { type HttpReply, type HttpTransport, httpFetch } from '@/platform/http';

export const API_CLIENT_VERSION = SHARED_VERSION;

const DEFAULT_ATTEMPTS = 3;

type Token = string | null | undefined;
/**
 * May answer at once or later. An empty string, `null`, `undefined` and a failure all mean that
 * there is no token.
 */
export type TokenGetter = () => Token | Promise<Token>;

export type RequestOptions = {
  method?: string;
  body?: unknown;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  /** For a request that is known to take its time, in place of the usual limit. */
  limitMs?: number;
};

/** What an operation with a method of its own still takes. */
export type CallOptions = Omit<RequestOptions, 'method' | 'body'>;

export type ApiClientOptions = {
  baseUrl?: string;
  getToken?: TokenGetter;
  fetchImpl?: HttpTransport;
  /** The number of attempts in all, not of repeats. */
  maxRetries?: number;
  sleepImpl?: (ms: number, signal?: AbortSignal) => Promise<void>;
};

export type ApiClient = {
  readonly baseUrl: string;
  /**
   * Takes effect from the next attempt on, also for calls already under way; with `null`, requests
   * go out without a token.
   */
  setTokenGetter(getter: TokenGetter | null): void;
  getToken(): Promise<string | null>;
  /** Completes with the reply's JSON value, or with nothing for an empty reply. */
  request(path: string, options?: RequestOptions): Promise<unknown>;
  get(path: string, options?: CallOptions): Promise<unknown>;
  post(path: string, body?: unknown, options?: CallOptions): Promise<unknown>;
  put(path: string, body?: unknown, options?: CallOptions): Promise<unknown>;
  patch(path: string, body?: unknown, options?: CallOptions): Promise<unknown>;
  delete(path: string, options?: CallOptions): Promise<unknown>;
  /**
   * Takes no call options, so a list can't be cancelled or given another limit.
   */
  list(entity: string, query?: Record<string, unknown>): Promise<unknown[]>;
  getEntity(entity: string, id: string | number, options?: CallOptions): Promise<unknown>;
  createEntity(entity: string, body: unknown, options?: CallOptions): Promise<unknown>;
  updateEntity(
    entity: string,
    id: string | number,
    body: unknown,
    options?: CallOptions,
  ): Promise<unknown>;
  patchEntity(
    entity: string,
    id: string | number,
    body: unknown,
    options?: CallOptions,
  ): Promise<unknown>;
  removeEntity(entity: string, id: string | number, options?: CallOptions): Promise<unknown>;
  /**
   * The four path methods are the same functions as `get`, `delete`, `patch` and `put`, under
   * second names.
   */
  getPath(path: string, options?: CallOptions): Promise<unknown>;
  removePath(path: string, options?: CallOptions): Promise<unknown>;
  patchPath(path: string, body?: unknown, options?: CallOptions): Promise<unknown>;
  putPath(path: string, body?: unknown, options?: CallOptions): Promise<unknown>;
  /** Follows a server-sent-event stream; completes when the stream ends. */
  assinarStream(
    path: string,
    onEvent: StreamEventCallback,
    signal?: AbortSignal,
    /** The server has taken the line. */
    onOpen?: () => void,
  ): Promise<void>;
  getMeRaw(options?: CallOptions): Promise<unknown>;
  getMe(fallbackEmail?: string, options?: CallOptions): Promise<User>;
};

const ABSOLUTE = /^https?:\/\//i;

export const kebab = (text: string): string => text.trim().replaceAll('_', '-');

export const entityPath = (entity: string): string => `/api/${kebab(entity)}`;

/** Waits; when the signal aborts first, it fails with the signal's reason. */
export async function sleep(ms: number, signal?: AbortSignal): Promise<void> {
  // With a signal that is already aborted, no timer is started.
  checkAborted(signal);
  let timer: ReturnType<typeof setTimeout> | undefined;
  const wait = new Promise<void>((done) => {
    // A negative wait, `NaN` and infinity all become 0.
    timer = setTimeout(done, Number.isFinite(ms) ? Math.max(0, ms) : 0);
  });
  // After an abort the timer would otherwise run on to its end.
  await untilAborted(wait, signal).finally(() => clearTimeout(timer));
}

/**
 * `{ ativo: false, desc: 1, orderBy: 'nome' }` gives '?orderBy=nome&desc=true&ativo=false'. A
 * false `desc` is left out, whereas a filter that is false is sent.
 */
function queryString({ orderBy, desc, ...filters }: Record<string, unknown>): string {
  const query = new URLSearchParams();
  if (orderBy) query.append('orderBy', String(orderBy));
  if (desc) query.append('desc', 'true');
  for (const [key, value] of Object.entries(filters)) {
    if (value !== null && value !== undefined) query.append(key, String(value));
  }
  const text = query.toString();
  return text === '' ? '' : `?${text}`;
}

function sameOrigin(one: string, other: string): boolean {
  try {
    return new URL(one).origin === new URL(other).origin;
  } catch {
    // An address that can't be parsed, such as an empty base, counts as foreign, so the token
    // stays here.
    return false;
  }
}

/** What a failure of the transport means to the caller: its own cancellation, or no connection. */
function transportFailure(error: unknown, signal: AbortSignal | undefined): unknown {
  if (isAbortError(error)) return error;
  // The phone reports an abort as any other failure.
  return signal?.aborted ? abortReason(signal) : connectionFailed(error);
}

async function successValue(reply: HttpReply, signal: AbortSignal | undefined): Promise<unknown> {
  if (reply.status === 204) return undefined;
  // Status and headers have arrived by now, but the line can still break while the body is read.
  // That must look like a lost connection, not like bad JSON.
  const text = await reply.text().catch((error) => {
    throw transportFailure(error, signal);
  });
  // On the phone, text that was cut off by an abort looks complete.
  checkAborted(signal);
  // Text that isn't JSON fails with the parser's own SyntaxError, even though the status was a
  // success.
  return text.trim() === '' ? undefined : JSON.parse(text);
}

async function refusal(reply: HttpReply, signal: AbortSignal | undefined): Promise<ApiError> {
  const { status } = reply;
  // For other statuses, a failure while the reply is being read goes on to the caller in place of
  // the `ApiError`.
  if (status !== 401 && status !== 403) return readErrorReply(reply, signal);
  // That access is refused matters more than a cancellation: the session acts on it.
  if (signal?.aborted) return errorOfReply(status);
  // If the explanation can't be read, the status is enough to make the error.
  return readErrorReply(reply, signal).catch(() => errorOfReply(status));
}

export function createApiClient(options: ApiClientOptions = {}): ApiClient {
  const {
    fetchImpl = httpFetch,
    maxRetries: attempts = DEFAULT_ATTEMPTS,
    sleepImpl = sleep,
  } = options;
  // `NaN` would be the worst case: no attempt number ever reaches it, so a failing read would be
  // repeated without end.
  if (!Number.isInteger(attempts) || attempts < 1) {
    throw new Error('O número de tentativas deve ser um inteiro positivo.');
  }
  const baseUrl = (options.baseUrl ?? '').replace(/\/+$/, '');
  let tokenGetter = options.getToken ?? null;

  function resolveUrl(path: string): string {
    // A full address is used as it stands, which is why `mayCarryToken` must judge it before a
    // token is attached.
    if (ABSOLUTE.test(path)) return path;
    return `${baseUrl}${path.startsWith('/') ? '' : '/'}${path}`;
  }

  /** Only the church's own server may see the session token. */
  const mayCarryToken = (path: string): boolean =>
    !ABSOLUTE.test(path) || sameOrigin(path, baseUrl);

  async function getToken(): Promise<string | null> {
    try {
      // `||` rather than `??`, so that an empty string also becomes `null` and no bare 'Bearer '
      // header is sent.
      return (await tokenGetter?.()) || null;
    } catch {
      // A getter that fails doesn't stop the request; it goes out without a token and the server
      // decides.
      return null;
    }
  }

  async function tokenForRequest(signal: AbortSignal | undefined): Promise<string | null> {
    checkAborted(signal);
    // A getter may take long or never answer, so the wait for it must end with the signal too.
    return untilAborted(getToken(), signal);
  }

  async function exchange(path: string, method: string, init: RequestOptions): Promise<HttpReply> {
    const { body, signal, limitMs } = init;
    const isForm = body instanceof FormData;
    // `undefined` means no body, while `null` is sent as the JSON text 'null'. Done once, before
    // the loop, so that a repeat sends the same content.
    const payload = isForm || body === undefined ? body : JSON.stringify(body);

    // Has no end condition of its own: the last attempt always leaves by `return` or `throw`.
    for (let attempt = 1; ; attempt++) {
      // A new copy per attempt keeps the caller's object unchanged and carries no token over from
      // the attempt before.
      let headers = { ...init.headers };
      const token = mayCarryToken(path) ? await tokenForRequest(signal) : null;
      // The only check before sending for an address that carries no token, and it also catches an
      // abort that came just as the token did.
      checkAborted(signal);
      if (token !== null) headers = withHeader(headers, 'Authorization', `Bearer ${token}`);
      // A form's own content type, with its boundary, is the transport's business.
      if (payload !== undefined && !isForm) {
        headers = withHeader(headers, 'Content-Type', 'application/json');
      }

      // Only reads are repeated: a write that got no answer may have been done all the same.
      const last = method !== 'GET' || attempt >= attempts;
      // Grows with the attempt: 1500 ms after the first, 3000 ms after the second. A 429 replaces
      // it with what `retryAfterMs` makes of the header.
      let wait = attempt * BACK_OFF_MS;
      try {
        const request = { method, headers, body: payload, signal, limitMs };
        const reply = await fetchImpl(resolveUrl(path), request);
        // Only 429 is repeated. Other error statuses, and a 429 on the last attempt, go back as
        // replies for `request` to turn into errors.
        if (last || reply.status !== 429) return reply;
        wait = retryAfterMs(reply.headers.get('Retry-After'), attempt, Date.now());
      } catch (error) {
        const failure = transportFailure(error, signal);
        // On earlier attempts of a read the failure is dropped here and the loop goes on to the
        // wait.
        if (last || signal?.aborted || isAbortError(error)) throw failure;
      }
      await sleepImpl(wait, signal);
    }
  }

  async function request(path: string, init: RequestOptions = {}): Promise<unknown> {
    // In capitals because `exchange` compares with 'GET': a read given as 'get' would otherwise
    // count as a write and not be repeated.
    const reply = await exchange(path, (init.method ?? 'GET').toUpperCase(), init);
    if (!reply.ok) throw await refusal(reply, init.signal);
    return successValue(reply, init.signal);
  }

  const withMethod = (method: string) => (path: string, init?: CallOptions) =>
    request(path, { ...init, method });
  const withBody = (method: string) => (path: string, body?: unknown, init?: CallOptions) =>
    request(path, { ...init, method, body });
  const [get, remove] = [withMethod('GET'), withMethod('DELETE')];
  const [post, put, patch] = [withBody('POST'), withBody('PUT'), withBody('PATCH')];
  // The id becomes one segment: 'a/b' turns into 'a%2Fb'. An empty id, '.' and '..' throw a
  // TypeError.
  const ofEntity = (entity: string, id: string | number): string =>
    `${entityPath(entity)}/${segmento(String(id))}`;
  const getMeRaw = (init?: CallOptions): Promise<unknown> => get('/api/me', init);

  return {
    baseUrl,
    setTokenGetter: (getter) => {
      tokenGetter = getter;
    },
    getToken,
    request,
    get,
    post,
    put,
    patch,
    delete: remove,
    list: async (entity, query = {}) => {
      // An empty reply and a JSON `null` both count as an empty list.
      const reply = (await get(`${entityPath(entity)}${queryString(query)}`)) ?? [];
      if (!Array.isArray(reply)) throw new TypeError('A resposta da lista não é uma lista.');
      return reply;
    },
    // The methods that take an id are `async` so that the throw of `ofEntity` reaches the caller
    // as a rejected promise. `createEntity` has no id to check.
    getEntity: async (entity, id, init) => get(ofEntity(entity, id), init),
    createEntity: (entity, body, init) => post(entityPath(entity), body, init),
    updateEntity: async (entity, id, body, init) => put(ofEntity(entity, id), body, init),
    patchEntity: async (entity, id, body, init) => patch(ofEntity(entity, id), body, init),
    removeEntity: async (entity, id, init) => remove(ofEntity(entity, id), init),
    getPath: get,
    removePath: remove,
    patchPath: patch,
    putPath: put,
    // Doesn't pass through `exchange`, so the repeats and the handling of 429 there don't apply,
    // and the token is read once, at the start.
    assinarStream: async (path, onEvent, signal, onOpen) => {
      const token = mayCarryToken(path) ? await getToken() : null;
      const headers = token === null ? undefined : { Authorization: `Bearer ${token}` };
      await assinarStreamInternal(fetchImpl, resolveUrl(path), headers, onEvent, signal, onOpen);
    },
    getMeRaw,
    getMe: async (fallbackEmail, init) => meDtoToUser(await getMeRaw(init), fallbackEmail),
  };
}
