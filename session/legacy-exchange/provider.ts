/*
 * Turns a ticket into a session of the sign-in provider. activate() takes four steps in a fixed
 * order: it gets the SDK's inner parts, redeems the ticket, has the server select the new session,
 * and publishes that session on the phone. The newest token is passed from step to step, and the
 * client object taken at the start must still be the SDK's own at publishing. A step that can't go
 * on returns nothing or false, with the reason reported under the run's current stage.
 */
import { version } from '@clerk/expo/package.json';
import { segmento } from '@/core/api/path';
import { ehRegistro } from '@/core/domain/registro';
import type { HttpTransport } from '@/platform/http';
import { post, readJson, statusClass } from '@/session/legacy-exchange/requests';
import type { ProviderAdapter, RunContext } from '@/session/legacy-exchange/run-context';
import type { QuorvaneTokenCache } from '@/session/legacy-exchange/token-cache';

type Session = { id: string };

type Client = {
  readonly signedInSessions: readonly Session[];
  __internal_toSnapshot?(): object;
  fromJSON?(json: object): unknown;
};

type UrlBuilder = { buildUrl(request: { method: 'POST'; path: string }): URL };

/** What the exchange uses of the provider's SDK, most of it made for the SDK's own packages. */
export type ProviderInstance = {
  session?: Session | null;
  client?: Client;
  getFapiClient?(): UrlBuilder | undefined;
  updateClient(client: Client): void;
};

type Resources = { urls: UrlBuilder; client: Required<Client> };

/**
 * Tells parts that are missing from an SDK that throws when asked for them: resources_missing or
 * setup_error. Both go out under the stage that activate() has set.
 */
function takeResources(provider: ProviderInstance, context: RunContext): Resources | undefined {
  try {
    const urls = provider.getFapiClient?.();
    const client = provider.client;
    if (urls && client && hasSnapshots(client)) return { urls, client };
    context.report('resources_missing');
  } catch {
    context.report('setup_error');
  }
  return undefined;
}

const hasSnapshots = (client: Client): client is Required<Client> =>
  client.__internal_toSnapshot !== undefined && client.fromJSON !== undefined;

type Call = { path: string; fields: Record<string, string>; authorization: string };

/**
 * Nothing for an address that isn't https, that carries a user or password, or that the SDK can't
 * build; the caller reports all three as invalid_url.
 */
function providerUrl(urls: UrlBuilder, path: string): string | undefined {
  try {
    const url = urls.buildUrl({ method: 'POST', path });
    if (url.protocol !== 'https:' || url.username !== '' || url.password !== '') return undefined;
    url.searchParams.set('_is_native', '1');
    return url.href;
  } catch {
    return undefined;
  }
}

/** One call to the provider as its phone SDK makes them; nothing when the run has to end. */
async function callProvider(
  fetch: HttpTransport,
  urls: UrlBuilder,
  { path, fields, authorization }: Call,
  context: RunContext,
): Promise<{ body: Record<string, unknown>; token: string } | undefined> {
  const url = providerUrl(urls, path);
  if (url === undefined) {
    context.report('invalid_url');
    return undefined;
  }
  const reply = await post(fetch, context, url, {
    headers: {
      'Content-Type': 'application/x-www-form-urlencoded',
      Authorization: authorization,
      'X-Mobile': '1',
      'X-Expo-SDK-Version': version,
    },
    body: new URLSearchParams(fields).toString(),
  });
  // Silent, because post() has already reported a missing reply and canContinue() reports its own
  // no.
  if (reply === undefined || !context.canContinue()) return undefined;
  if (!reply.ok) {
    context.report(statusClass(reply.status));
    return undefined;
  }
  const body = await readJson(reply, context);
  if (body === undefined) return undefined;
  // A body that is no record becomes {}, so the caller's checks of its fields report the trouble.
  // A reply without the header keeps the token that was sent.
  return {
    body: ehRegistro(body.value) ? body.value : {},
    token: reply.headers.get('authorization') ?? authorization,
  };
}

type Redeemed = { token: string; sessionId: string };

async function redeem(
  ticket: string,
  fetch: HttpTransport,
  urls: UrlBuilder,
  context: RunContext,
): Promise<Redeemed | undefined> {
  const report = context.at('redeem');
  const fields = { strategy: 'ticket', ticket };
  const call = { path: '/client/sign_ins', fields, authorization: '' };
  const answer = await callProvider(fetch, urls, call, context);
  if (answer === undefined || !context.canContinue()) return undefined;

  const { token, body } = answer;
  const signIn = ehRegistro(body.response) ? body.response : {};
  const sessionId = signIn.created_session_id;
  if (token === '') report('missing_token');
  else if (signIn.status !== 'complete') report('incomplete');
  else if (typeof sessionId !== 'string' || sessionId === '') report('missing_session');
  else return { token, sessionId };
  return undefined;
}

type Selected = { token: string; sessionId: string; client: object };

async function selectSession(
  { token: redeemedToken, sessionId }: Redeemed,
  fetch: HttpTransport,
  urls: UrlBuilder,
  context: RunContext,
): Promise<Selected | undefined> {
  const report = context.at('select');
  const path = `/client/sessions/${segmento(sessionId)}/touch`;
  const call = { path, fields: { intent: 'select_session' }, authorization: redeemedToken };
  const answer = await callProvider(fetch, urls, call, context);
  if (answer === undefined || !context.canContinue()) return undefined;

  const { token, body } = answer;
  // The client comes at the top of the body or under meta; the second is read when the first is
  // null or absent.
  const client = body.client ?? (ehRegistro(body.meta) ? body.meta.client : undefined);
  if (!ehRegistro(client) || typeof client.id !== 'string' || !Array.isArray(client.sessions)) {
    report('invalid_response');
    return undefined;
  }
  // Entries that are no records are dropped first, so that reading id and status can't throw.
  // 'pending' is as good as 'active' here; an 'ended' session is not usable.
  const usable = client.sessions
    .filter(ehRegistro)
    .some(({ id, status }) => id === sessionId && (status === 'active' || status === 'pending'));
  // Being in the list is not enough: with sess/1 redeemed and x as the last active session, the
  // run ends in session_mismatch.
  if (client.last_active_session_id !== sessionId) report('session_mismatch');
  else if (!usable) report('session_ineligible');
  else return { token, sessionId, client };
  return undefined;
}

/** Hands the new session to the SDK, or leaves the SDK and the storage as they were. */
async function publish(
  provider: ProviderInstance,
  tokenCache: QuorvaneTokenCache,
  client: Required<Client>,
  { token, sessionId, client: selectedClient }: Selected,
  context: RunContext,
  prepareCleanup: () => Promise<boolean>,
): Promise<boolean> {
  // The reason to report if the next step throws. attempt() changes it as it moves on, so that one
  // catch below serves all the steps.
  let failure = 'secure_store_error';
  let snapshot: object | undefined;
  let selectionMade = false;

  async function attempt(): Promise<boolean> {
    const report = context.at('activation');
    await tokenCache.stage(token);
    if (!context.canContinue()) return false;
    // The SDK may have replaced its client during the waits, and a session loaded into the old
    // object would not reach the new one. Asked again after prepareCleanup(), which waits too.
    if (provider.client !== client) {
      report('client_changed');
      return false;
    }
    // A deadline that falls into this wait is then reported under cleanup. The marker is saved
    // before the new client is selected, so that no start is cut short with the selection made and
    // the record unmarked.
    context.at('cleanup');
    if (!(await prepareCleanup()) || !context.canContinue()) return false;
    context.at('activation');
    if (provider.client !== client) {
      report('client_changed');
      return false;
    }

    // From here on the SDK's client is changed in place, so its old state is taken first for
    // undo().
    failure = 'snapshot_error';
    snapshot = client.__internal_toSnapshot();
    failure = 'hydrate_error';
    client.fromJSON(selectedClient);
    const session = client.signedInSessions.find(({ id }) => id === sessionId);
    if (session === undefined) {
      report('session_missing');
      return false;
    }
    // The last question has to come before provider.session is set: afterwards canContinue() would
    // take the new session for one that the provider holds by itself.
    if (!context.canContinue()) return false;
    failure = 'selection_error';
    await tokenCache.select(true);
    selectionMade = true;
    failure = 'publish_error';
    provider.session = session;
    provider.updateClient(client);
    return true;
  }

  async function undo(): Promise<void> {
    const report = context.at('activation');
    // True from the start when nothing was selected, so a failure before that point still discards
    // the staged token.
    let unselected = !selectionMade;
    try {
      if (selectionMade) {
        // Comes first: if it throws, the later steps are skipped, and the exchanged client stays
        // selected with its token.
        await tokenCache.select(false);
        unselected = true;
        provider.session = null;
      }
      if (snapshot !== undefined) client.fromJSON(snapshot);
      if (selectionMade) provider.updateClient(client);
    } catch {
      report('rollback_error');
    }
    // While the exchanged client is still the selected one, its token is the only one there is.
    if (unselected) await tokenCache.discard().catch(() => report('discard_error'));
  }

  const published = await attempt().catch(() => {
    context.report(failure);
    return false;
  });
  if (!published) await undo();
  return published;
}

/** The sign-in provider as the exchange sees it. */
export function createQuorvaneClerk(
  provider: ProviderInstance,
  tokenCache: QuorvaneTokenCache | undefined,
  fetch: HttpTransport,
): ProviderAdapter {
  return {
    hasSession: () => !!provider.session,
    async activate(ticket, context, prepareCleanup) {
      context.at('clerk_prepare');
      if (tokenCache === undefined) {
        context.report('cache_missing');
        return false;
      }
      const resources = takeResources(provider, context);
      if (resources === undefined) return false;
      const { urls, client } = resources;
      const redeemed = await redeem(ticket, fetch, urls, context);
      if (redeemed === undefined) return false;
      const selected = await selectSession(redeemed, fetch, urls, context);
      if (selected === undefined) return false;
      return publish(provider, tokenCache, client, selected, context, prepareCleanup);
    },
  };
}
