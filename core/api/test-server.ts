/*
 * Serves HTTP on the loopback address: it reads a request's body to its end, adds the request to a
 * shared list, and only then calls `answer`, which has to end the response itself.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';

export type Seen = {
  method?: string;
  url?: string;
  headers: IncomingMessage['headers'];
  body: string;
};

/** A small real server for tests; it remembers what came in. */
export async function startTestServer(
  answer: (request: Seen, response: ServerResponse) => void,
): Promise<{ url: string; seen: Seen[]; close(): Promise<void> }> {
  const seen: Seen[] = [];
  const server = createServer(async (request, response) => {
    let body = '';
    for await (const chunk of request) body += chunk;
    const { method, url, headers } = request;
    seen.push({ method, url, headers, body });
    answer({ method, url, headers, body }, response);
  });
  // Port 0 lets the system pick a free port, which is known only once the server listens.
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const address = server.address();
  const port = typeof address === 'object' && address !== null ? address.port : 0;
  return {
    url: `http://127.0.0.1:${port}`,
    seen,
    close: () =>
      new Promise((done) => {
        server.close(() => done());
        // Kept-alive connections would hold up the close, so they are cut.
        server.closeAllConnections();
      }),
  };
}
