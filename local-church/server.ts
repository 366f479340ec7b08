import { createServer } from 'node:http';
import { getRequestListener, type HttpBindings } from '@hono/node-server';
import { Hono } from 'hono';
import { createApi } from '@/local-church/api/app';
import { appFiles } from '@/local-church/app-files';
import { createChurch } from '@/local-church/church';
import { disturbed, type Fault } from '@/local-church/faults';
import { createProvider } from '@/local-church/provedor/provider';

export type RequestSeen = {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  /** JSON as its value, anything else as text. */
  body: unknown;
};

export type RunningChurch = Awaited<ReturnType<typeof startChurch>>;

type Options = {
  /** 0: any free port. */
  port?: number;
  /** Its passwords are known to everybody, so only this machine gets an answer unless it says otherwise. */
  host?: string;
  /** The folder of the browser build. */
  files?: string;
  now?: () => Date;
  /** How long new suggestions take, in milliseconds: about 20 s in life. */
  sugestaoLeva?: number;
};

/** Enough for a test to look back on; a church that runs for days must not grow. */
const REQUESTS_KEPT = 2000;

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

export async function startChurch({
  port = 0,
  host = 'localhost',
  files,
  now = () => new Date(),
  sugestaoLeva,
}: Options = {}) {
  let ahead = 0;
  const church = createChurch({
    now: () => new Date(now().getTime() + ahead),
    sugestaoLeva,
  });
  const provider = createProvider(church);
  const requests: RequestSeen[] = [];
  let faults: { endpoint: RegExp; fault: Fault; left: number }[] = [];

  const services = new Hono();
  services.route('/', provider.app);
  services.route('/', createApi(church, provider.identify));

  const app = new Hono<{ Bindings: HttpBindings }>();
  app.on(['GET', 'POST', 'PUT', 'PATCH', 'DELETE'], ['/api/*', '/provedor/*'], async (c) => {
    const request = c.req.raw;
    requests.push({
      method: c.req.method,
      path: c.req.path,
      query: c.req.query(),
      headers: c.req.header(),
      body: parsed(request.body ? await request.clone().text() : ''),
    });
    if (requests.length > REQUESTS_KEPT) requests.shift();

    const answer = async () => services.fetch(request, c.env);
    const hit = faults.find(({ endpoint }) => endpoint.test(`${c.req.method} ${c.req.path}`));
    if (!hit) return answer();
    hit.left -= 1;
    if (hit.left === 0) faults = faults.filter((fault) => fault !== hit);
    return disturbed(hit.fault, answer, c.env.outgoing);
  });
  if (files) app.route('/', appFiles(files));

  // A test shares its process with the church and keeps the `Request` and `Response` of Node.js.
  const server = createServer(getRequestListener(app.fetch, { overrideGlobalObjects: false }));
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, resolve);
  });
  const address = server.address();

  return {
    url: `http://localhost:${address && typeof address === 'object' ? address.port : port}`,
    /** The server's own state: what is changed here was changed by somebody else. */
    church,
    requests,
    endSessions: provider.endSessions,

    /**
     * Lets an endpoint go wrong until the function that this returns is called, or `times` times.
     * `endpoint` is "GET /api/me"; a "*" stands for anything, also within the path.
     */
    disturb(endpoint: string, fault: Fault, { times = Number.POSITIVE_INFINITY } = {}) {
      const pattern = endpoint.split('*').map((text) => text.replace(/[.+?^${}()|[\]\\]/g, '\\$&'));
      const entry = { endpoint: new RegExp(`^${pattern.join('.*')}$`), fault, left: times };
      faults = [entry, ...faults];
      return () => {
        faults = faults.filter((fault) => fault !== entry);
      };
    },

    /** Lets time pass at once. Only the church's: the browser has a clock of its own. */
    advance(ms: number) {
      ahead += ms;
      church.live.beat();
    },

    /** The phones that have a ministry open, each with a line on which the church speaks. */
    streams: {
      open: () =>
        church.live.listeners().map(({ ministerioId, perfilId }) => ({ ministerioId, perfilId })),
      /** Ends them all, as a restart of the server does. */
      close() {
        for (const listener of church.live.listeners()) listener.end();
      },
      /** They stay open and nothing comes any more, not even a sign of life; new ones work. */
      kill: church.live.kill,
    },

    stop: () =>
      new Promise<void>((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}
