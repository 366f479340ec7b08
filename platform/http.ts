import { fetch as streamingFetch } from 'expo/fetch';

export type HttpRequest = {
  method?: string;
  headers?: Record<string, string>;
  body?: string | FormData;
  signal?: AbortSignal;
  /** Kept by whoever limits requests; the transports themselves know no time limits. */
  limitMs?: number;
  /** Without it, redirects are followed. */
  redirect?: 'error' | 'manual';
};

/** The part of a reply that the app uses; every `Response` fits. */
export type HttpReply = {
  readonly ok: boolean;
  readonly status: number;
  readonly statusText: string;
  readonly headers: { get(name: string): string | null };
  readonly body?: ReadableStream<Uint8Array> | null;
  text(): Promise<string>;
  json(): Promise<unknown>;
};

export type HttpTransport = (url: string, request: HttpRequest) => Promise<HttpReply>;

/** Whether a request may go out twice by itself where its connection breaks. `PhoneClient.kt` sees to it. */
export const repeatsWrites: boolean = false;

/**
 * The only client on the phone that gives a reply's body while it is still arriving, and that
 * refuses redirects. Its module runs when this is first called.
 */
export async function loadStreamingFetch(): Promise<HttpTransport> {
  const client = streamingFetch;
  return (url, request) => client(url, { ...request, credentials: 'omit' });
}

/**
 * The app's one way to the network. It keeps and sends no cookies: they would be shared with every
 * web view on the phone.
 *
 * The global `fetch` must be React Native's own (`EXPO_PUBLIC_USE_RN_FETCH=1` in `.env`). The
 * streaming client hands over what has arrived of a reply that was cut off as if it were whole; so
 * it serves only where the other can't: streams, and forms that carry a file.
 */
export const httpFetch: HttpTransport = async (url, request) => {
  if (request.headers?.Accept === 'text/event-stream') {
    // Compressed, a small event would wait in the server's or the phone's buffer.
    const headers = { ...request.headers, 'Accept-Encoding': 'identity' };
    return (await loadStreamingFetch())(url, { ...request, headers });
  }
  if (request.body instanceof FormData) return (await loadStreamingFetch())(url, request);
  return fetch(url, { ...request, credentials: 'omit' });
};
