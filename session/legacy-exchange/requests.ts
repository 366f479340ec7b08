import type { HttpReply, HttpRequest, HttpTransport } from '@/platform/http';
import type { RunContext } from '@/session/legacy-exchange/run-context';

export class ExchangeTransportImportError extends Error {}

/** The exchange's way to the network, loaded with the first request. */
export function createQuorvaneFetch(load: () => Promise<HttpTransport>): HttpTransport {
  return async (url, request) => {
    let transport: HttpTransport;
    try {
      transport = await load();
    } catch (cause) {
      throw new ExchangeTransportImportError('Exchange transport unavailable', { cause });
    }
    if (request.signal?.aborted) throw new Error('Exchange aborted');
    return transport(url, request);
  };
}

/** One POST of the exchange; nothing when no reply came, which is then reported. */
export async function post(
  fetch: HttpTransport,
  context: RunContext,
  url: string,
  { headers, body }: Pick<HttpRequest, 'headers' | 'body'>,
): Promise<HttpReply | undefined> {
  const { signal } = context;
  try {
    return await fetch(url, { method: 'POST', headers, body, redirect: 'manual', signal });
  } catch (error) {
    const notLoaded = error instanceof ExchangeTransportImportError;
    context.report(signal.aborted ? 'aborted' : notLoaded ? 'transport_import' : 'transport');
    return undefined;
  }
}

/** The reply's JSON value in a record; nothing when it can't be read, which is then reported. */
export async function readJson(
  reply: HttpReply,
  context: RunContext,
): Promise<{ value: unknown } | undefined> {
  try {
    return { value: await reply.json() };
  } catch {
    context.report(context.signal.aborted ? 'aborted' : 'invalid_json');
    return undefined;
  }
}

export function statusClass(status: number): string {
  const hundreds = Math.floor(status / 100);
  return hundreds >= 3 && hundreds <= 5 ? `http_${hundreds}xx` : 'http_other';
}
