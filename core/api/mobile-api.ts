import { type ApiClient, createApiClient, type TokenGetter } from '@/core/api/client';
import { safeErrorName } from '@/core/api/client-error-reports';
import { ApiError, abortReason, checkAborted, connectionFailed } from '@/core/api/errors';
import { headerOf } from '@/core/api/headers';
import { untilAborted } from '@/core/api/until-aborted';
import { type HttpReply, type HttpTransport, httpFetch } from '@/platform/http';

const TOKEN_LIMIT_MS = 15_000;
const REQUEST_LIMIT_MS = 15_000;
/** A photo on a slow line must be able to arrive. */
const UPLOAD_LIMIT_MS = 60_000;
/** Text of this length carries a photo, or takes as long as one. */
const LARGE_TEXT = 50_000;

/** Why no session token could be had. */
export type TokenFailure = {
  reason: 'timeout' | 'empty' | 'exception' | 'session_unavailable';
  errorName?: string;
};

export type MobileApiOptions = {
  baseUrl: string;
  getToken: TokenGetter;
  onTokenFailure?: (failure: TokenFailure) => void;
  fetchImpl?: HttpTransport;
};

export type MobileApi = {
  api: ApiClient;
  /** Ends everything in flight, for good. */
  dispose(): void;
};

export class MissingSessionTokenError extends ApiError {
  constructor() {
    super(401, 'Sua sessão está indisponível. Entre novamente ou tente de novo.');
  }
}

const isRefusal = (status: number): boolean => status === 401 || status === 403;

/** The reply with its body already read. */
function readReply({ ok, status, statusText, headers }: HttpReply, text: string): HttpReply {
  return {
    ok,
    status,
    statusText,
    headers,
    text: async () => text,
    json: async () => JSON.parse(text),
  };
}

/** A signal that aborts with the first of the others; `release` stops it listening to them. */
function anyOf(...signals: (AbortSignal | undefined)[]) {
  const own = new AbortController();
  const abort = () => own.abort();
  for (const signal of signals) {
    if (signal?.aborted) abort();
    signal?.addEventListener('abort', abort);
  }
  const release = () => {
    for (const signal of signals) signal?.removeEventListener('abort', abort);
  };
  return { signal: own.signal, abort, release };
}

/**
 * The church's API for one signed-in session: each request is made once, within a time limit, and
 * never without the session's token.
 *
 * A request that ran out of time ends with the abort error, as a cancelled one does. Only a caller
 * whose own signal has aborted should keep silent about it.
 */
export function createMobileApi(options: MobileApiOptions): MobileApi {
  const { baseUrl, getToken, onTokenFailure, fetchImpl = httpFetch } = options;
  const lifetime = new AbortController();

  async function limitedToken(): Promise<string | null> {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const late = new Promise<'late'>((done) => {
      timer = setTimeout(() => done('late'), TOKEN_LIMIT_MS);
    });
    const answer = (async () => ({ token: await getToken() }))();
    try {
      const first = await untilAborted(Promise.race([answer, late]), lifetime.signal);
      if (first !== 'late' && first.token) return first.token;
      onTokenFailure?.({ reason: first === 'late' ? 'timeout' : 'empty' });
      return null;
    } catch (error) {
      if (!lifetime.signal.aborted) {
        onTokenFailure?.({ reason: 'exception', errorName: safeErrorName(error) });
      }
      throw error;
    } finally {
      clearTimeout(timer);
    }
  }

  const guardedTransport: HttpTransport = async (url, request) => {
    checkAborted(lifetime.signal);
    if (headerOf(request.headers, 'Authorization') === undefined) {
      throw new MissingSessionTokenError();
    }
    if (headerOf(request.headers, 'Accept') === 'text/event-stream') return fetchImpl(url, request);
    checkAborted(request.signal);

    const { signal, abort, release } = anyOf(lifetime.signal, request.signal);
    const { body } = request;
    const isUpload = typeof body === 'string' ? body.length >= LARGE_TEXT : body !== undefined;
    const timer = setTimeout(
      abort,
      request.limitMs ?? (isUpload ? UPLOAD_LIMIT_MS : REQUEST_LIMIT_MS),
    );
    let refusal: HttpReply | undefined;

    async function exchange(): Promise<HttpReply> {
      const reply = await fetchImpl(url, { ...request, signal });
      checkAborted(signal);
      if (isRefusal(reply.status)) refusal = reply;
      const text = await reply.text();
      // On the phone, text that was cut off by the abort looks complete.
      checkAborted(signal);
      return readReply(reply, text);
    }

    try {
      return await untilAborted(exchange(), signal);
    } catch (error) {
      // That access is refused is known, even if the reasons never arrived.
      if (refusal !== undefined) return readReply(refusal, '');
      throw error;
    } finally {
      clearTimeout(timer);
      release();
    }
  };

  const client = createApiClient({
    baseUrl,
    getToken: limitedToken,
    fetchImpl: guardedTransport,
    maxRetries: 1,
  });

  const assinarStream: ApiClient['assinarStream'] = async (path, onEvent, callerSignal, onOpen) => {
    checkAborted(lifetime.signal);
    checkAborted(callerSignal);
    const { signal, abort, release } = anyOf(lifetime.signal, callerSignal);
    const deliver = (event: string, data: string) => {
      if (!signal.aborted) onEvent(event, data);
    };
    const opened = () => {
      if (!signal.aborted) onOpen?.();
    };
    try {
      await untilAborted(client.assinarStream(path, deliver, signal, opened), signal);
    } catch (error) {
      // The phone reports the abort of a stream as any other failure.
      if (signal.aborted) throw abortReason(signal);
      // Not the server's refusal: on a bad line there is no token for a while.
      throw error instanceof MissingSessionTokenError ? connectionFailed(error) : error;
    } finally {
      // Android leaves a stream whose reader has gone open until the server says something more.
      abort();
      release();
    }
  };

  return {
    api: { ...client, assinarStream },
    dispose() {
      lifetime.abort();
      client.setTokenGetter(null);
    },
  };
}
