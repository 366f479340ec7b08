/*
 * Serves the sign-in SDK over HTTP: its script, the state of a device, its sessions, and the steps
 * of signing in and up. A request is first matched to a client by the secret it carries, then to
 * the attempt named in its path, and only then does the step run. Steps change the client in
 * place, and reply sends the outcome together with the whole client. Refusals thrown anywhere on
 * the way become JSON errors in one handler. The church itself uses identify and endSessions,
 * which share the same clients.
 */
import { join } from 'node:path';
import { serveStatic } from '@hono/node-server/serve-static';
import { type Context, Hono } from 'hono';
import { compress } from 'hono/compress';
import { getCookie, setCookie } from 'hono/cookie';
import { etag } from 'hono/etag';
import type { Church } from '@/local-church/church';
import { type Client, createClients } from '@/local-church/provedor/clients';
import { Refusal } from '@/local-church/provedor/refusal';
import { createSessionTokens } from '@/local-church/provedor/session-token';
import { signInActions } from '@/local-church/provedor/sign-in';
import { signUpActions } from '@/local-church/provedor/sign-up';
import { createWire } from '@/local-church/provedor/wire';

/** Where the SDK's own script lies; a browser build asks its provider for it. */
const SDK_FILES = join(__dirname, '../../node_modules/@clerk/clerk-js/dist');
const CLIENT_COOKIE = '__client';
const ONE_YEAR_S = 365 * 24 * 3600;

/**
 * The sign-in provider, as its SDK sees it. The SDK sends PATCH and DELETE as POST; no two of them
 * share a path, so the method that it means need not be read.
 */
export function createProvider(church: Church) {
  const clients = createClients(church);
  const tokens = createSessionTokens(church.now);
  const wire = createWire(church, clients, tokens);
  const signIns = signInActions(church, clients);
  const signUps = signUpActions(church, clients);

  const isPhone = (c: Context) => c.req.query('_is_native') === '1';
  // Gives undefined for a device without a secret or with one that nobody holds; each route
  // decides what that means.
  const clientOf = (c: Context) =>
    clients.find(isPhone(c) ? c.req.header('authorization') : getCookie(c, CLIENT_COOKIE));

  const remember = (c: Context, client: Client) => {
    if (isPhone(c)) c.header('Authorization', client.secret);
    else {
      // The path keeps the cookie to the provider's own routes, and httpOnly keeps it from scripts
      // on the page.
      const options = { path: '/provedor', httpOnly: true, maxAge: ONE_YEAR_S } as const;
      setCookie(c, CLIENT_COOKIE, client.secret, { ...options, sameSite: 'Lax' });
    }
  };

  // An empty body gives an empty object, and of a repeated key the last value counts.
  const form = async (c: Context): Promise<Record<string, string>> =>
    Object.fromEntries(new URLSearchParams(await c.req.text()));

  /** Starting an attempt is what makes a device known; nobody starts one who is signed in. */
  const startingClient = (c: Context) => {
    const client = clientOf(c) ?? clients.create();
    // Sessions of deleted accounts are not live, so they don't stand in the way of a new attempt.
    if (clients.liveSessions(client).length > 0)
      throw new Refusal('session_exists', undefined, 400);
    return client;
  };

  const knownClient = (c: Context) => {
    const client = clientOf(c);
    if (!client) throw new Refusal('client_state_invalid');
    return client;
  };

  // A client holds one attempt of each kind. An id from an attempt that was replaced or completed
  // no longer matches and is refused.
  const current = <T extends { id: string }>(c: Context, attempt: T | null): T => {
    if (!attempt || attempt.id !== c.req.param('id')) throw new Refusal('client_state_invalid');
    return attempt;
  };

  const reply = (c: Context, client: Client, response: object) => {
    // Must come before wire.client, so that the client in the reply carries its new updatedAt;
    // with the old one the SDK would drop it.
    clients.changed(client);
    remember(c, client);
    return c.json({ response, client: wire.client(client) });
  };

  const app = new Hono().basePath('/provedor');

  app.onError((error, c) => {
    // Anything but a refusal is an error of the program and is thrown on, not dressed up as an
    // answer.
    if (!(error instanceof Refusal)) throw error;
    const { code, field, status } = error;
    const refusal = { code, message: code, long_message: code, meta: { param_name: field } };
    return c.json({ errors: [refusal] }, status);
  });

  app.use('/npm/*', compress(), etag());
  app.get(
    '/npm/@clerk/:package/dist/:file',
    serveStatic({
      root: SDK_FILES,
      rewriteRequestPath: (path) => path.slice(path.lastIndexOf('/')),
      // The browser may keep the script but must ask again before using it; with the etag above,
      // an unchanged script need not be sent again.
      onFound: (_file, c) => c.header('Cache-Control', 'no-cache'),
    }),
  );

  app.on(['GET', 'POST'], '/v1/environment', (c) => c.json({ response: {} }));
  // The phone looks here whether the provider is back, each time the app comes to the front.
  app.get('/v1/', (c) => c.json({}));

  app.get('/v1/client', (c) => c.json({ response: wire.client(clientOf(c)) }));

  // Signs out the whole device but keeps its client and secret. An unknown device gets a normal
  // answer too, since it has nothing to end.
  app.post('/v1/client/sessions', (c) => {
    const client = clientOf(c);
    if (client) {
      client.sessions = [];
      clients.changed(client);
    }
    return c.json({ response: wire.client(client) });
  });

  app.post('/v1/client/sessions/:id/touch', (c) => {
    const client = clientOf(c);
    const session = clients.ownSession(client, c.req.param('id'));
    session.lastActiveAt = clients.now();
    return c.json({ response: wire.session(session), client: wire.client(client) });
  });

  app.post('/v1/client/sessions/:id/tokens', (c) => {
    const session = clients.ownSession(clientOf(c), c.req.param('id'));
    return c.json({ object: 'token', jwt: tokens.issue(session.id, session.contaId) });
  });

  app.post('/v1/client/sign_ins', async (c) => {
    // Runs before the form is read, so a device that is signed in is refused whatever it sends.
    const client = startingClient(c);
    return reply(c, client, wire.signIn(signIns.start(client, await form(c))));
  });

  // The keys of steps are the last part of the URL, so renaming a step changes its route.
  for (const [name, step] of Object.entries(signIns.steps)) {
    app.post(`/v1/client/sign_ins/:id/${name}`, async (c) => {
      const client = knownClient(c);
      // Held in a variable because the last step clears client.signIn, while the reply still has
      // to show the completed attempt.
      const attempt = current(c, client.signIn);
      step(client, attempt, await form(c));
      return reply(c, client, wire.signIn(attempt));
    });
  }

  app.post('/v1/client/sign_ups', async (c) => {
    const client = startingClient(c);
    return reply(c, client, wire.signUp(signUps.start(client, await form(c))));
  });

  app.post('/v1/client/sign_ups/:id', async (c) => {
    const client = knownClient(c);
    const attempt = current(c, client.signUp);
    signUps.update(attempt, await form(c));
    return reply(c, client, wire.signUp(attempt));
  });

  for (const [name, step] of Object.entries(signUps.steps)) {
    app.post(`/v1/client/sign_ups/:id/${name}`, async (c) => {
      const client = knownClient(c);
      const attempt = current(c, client.signUp);
      step(client, attempt, await form(c));
      return reply(c, client, wire.signUp(attempt));
    });
  }

  return {
    app,

    /** Whom a request to the church comes from. */
    identify(token: string) {
      // A valid signature is not enough: the session must still be on some client and its account
      // must still exist. That makes a sign-out count at once, before the token expires.
      const sessionId = tokens.read(token);
      const conta = sessionId ? clients.contaOf(sessionId) : undefined;
      return conta ? { contaId: conta.id, email: conta.email } : null;
    },

    /** Signs an account out everywhere, as the provider's own console does. */
    endSessions: (contaId: string) => clients.endSessions(contaId),
  };
}
