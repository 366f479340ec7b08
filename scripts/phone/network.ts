/*
 * Carries the app's requests over Node's own `fetch` and reports back in two ways. `sendRequest`
 * reads the whole reply as text, then passes it on as events that bear the request's id;
 * `NativeRequest` fills a `NativeResponse`, whose body can be read whole or streamed. Both go
 * through `send`, so `cut` breaks off what is under way and makes later requests fail until
 * `mend`.
 */
import { NativeModule } from './natives';

type Emit = (event: string, values: unknown[]) => void;
type Headers = [string, string][];

/** Android's HTTP client: React Native's `fetch` stands on it, and the one that gives streams. */
export function createNetwork(emit: Emit) {
  // `start` leaves its controller in here, so `cut` can still break off a body that is being
  // streamed.
  const underWay = new Set<AbortController>();
  const requests = new Map<number, AbortController>();
  const texts = new Map<string, string>();
  /** The addresses asked for since the line was cut. */
  let lost: string[] | undefined;

  async function send(url: string, init: RequestInit, request: AbortController) {
    if (lost) {
      lost.push(url);
      throw new Error('java.net.UnknownHostException');
    }
    underWay.add(request);
    return fetch(url, { ...init, signal: request.signal });
  }

  async function sendRequest(
    method: string,
    url: string,
    id: number,
    headers: Headers,
    { string: body }: { string?: string },
    responseType: string,
  ) {
    const request = new AbortController();
    requests.set(id, request);
    const end = (error: string | null) => emit('didCompleteNetworkResponse', [id, error, false]);
    let reply: Response;
    let text: string;
    try {
      reply = await send(url, { method, headers, body }, request);
      // Read inside the `try`: a body that breaks off halfway ends with an error too, and no
      // response event goes out before it.
      text = await reply.text();
    } catch (error) {
      return end(String(error));
    } finally {
      underWay.delete(request);
    }
    emit('didReceiveNetworkResponse', [id, reply.status, Object.fromEntries(reply.headers), url]);
    const blobId = `reply-${id}`;
    // Request 7 leaves its text under `reply-7`, where `readAsText` finds it by the blob's id.
    if (responseType === 'blob') texts.set(blobId, text);
    const blob = { blobId, offset: 0, size: text.length };
    emit('didReceiveNetworkData', [id, responseType === 'blob' ? blob : text]);
    end(null);
  }

  class NativeResponse extends NativeModule {
    reply = new Response();
    cancelStreaming = () => {};
    get _rawHeaders() {
      return [...this.reply.headers];
    }
    get status() {
      return this.reply.status;
    }
    get statusText() {
      return this.reply.statusText;
    }
    get url() {
      return this.reply.url;
    }
    get redirected() {
      return this.reply.redirected;
    }
    text() {
      return this.reply.text();
    }
    arrayBuffer() {
      return this.reply.arrayBuffer();
    }
    async startStreaming() {
      // Not awaited: the app gets `null` at once, and the parts, the end or the failure follow as
      // events.
      this.passOn().then(
        () => this.emit('didComplete'),
        (error) => this.emit('didFailWithError', String(error)),
      );
      return null;
    }
    async passOn() {
      // A reply without a body has no parts, so `didComplete` follows directly.
      for await (const part of this.reply.body ?? []) this.emit('didReceiveResponseData', part);
    }
  }

  class NativeRequest extends NativeModule {
    request = new AbortController();
    response: NativeResponse;
    constructor(response: NativeResponse) {
      super();
      this.response = response;
      response.cancelStreaming = () => this.cancel();
    }
    async start(url: string, init: RequestInit, body: Uint8Array<ArrayBuffer> | null) {
      const { method, headers, redirect } = init;
      // Settles once the headers are in; until then the response shows the empty `Response` it was
      // made with.
      this.response.reply = await send(url, { method, headers, redirect, body }, this.request);
    }
    cancel() {
      this.request.abort();
    }
  }

  return {
    modules: {
      Networking: { sendRequest, abortRequest: (id: number) => requests.get(id)?.abort() },
      FileReaderModule: { readAsText: async ({ blobId }: { blobId: string }) => texts.get(blobId) },
      ExpoFetchModule: { NativeRequest, NativeResponse },
    },
    cut(): readonly string[] {
      // The caller holds this same array, so addresses asked for later still turn up in it.
      lost = [];
      for (const request of underWay) request.abort();
      underWay.clear();
      return lost;
    },
    mend() {
      lost = undefined;
    },
  };
}
