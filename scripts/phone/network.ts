/** Android's HTTP client, on which the app's `fetch` stands. */
export function createNetwork(emit: (event: string, values: unknown[]) => void) {
  const requests = new Map<number, AbortController>();
  const texts = new Map<string, string>();

  async function sendRequest(
    method: string,
    url: string,
    id: number,
    headers: [string, string][],
    { string: body }: { string?: string },
    responseType: string,
  ) {
    const request = new AbortController();
    requests.set(id, request);
    const end = (error: string | null) => emit('didCompleteNetworkResponse', [id, error, false]);
    let reply: Response;
    let text: string;
    try {
      reply = await fetch(url, { method, headers, body, signal: request.signal });
      text = await reply.text();
    } catch (error) {
      return end(String(error));
    }
    emit('didReceiveNetworkResponse', [id, reply.status, Object.fromEntries(reply.headers), url]);
    const blobId = `reply-${id}`;
    if (responseType === 'blob') texts.set(blobId, text);
    const blob = { blobId, offset: 0, size: text.length };
    emit('didReceiveNetworkData', [id, responseType === 'blob' ? blob : text]);
    end(null);
  }

  return {
    Networking: { sendRequest, abortRequest: (id: number) => requests.get(id)?.abort() },
    FileReaderModule: { readAsText: async ({ blobId }: { blobId: string }) => texts.get(blobId) },
  };
}
