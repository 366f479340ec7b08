import {
  ClerkProvider,
  getClerkInstance,
  isClerkAPIResponseError,
  isClerkRuntimeError,
  useClerk,
} from '@clerk/expo';
import { type ReactNode, useState } from 'react';
import { normalizarEmail } from '@/core/domain/signup';
import { CLERK_PROXY_URL, CLERK_PUBLISHABLE_KEY } from '@/core/settings';
import { browserIsOffline } from '@/platform/offline-browser';
import { reloadPage } from '@/platform/reload-page';
import type { LostSession } from '@/session/auth/provider-action';
import type { SignInPort } from '@/session/provider/sign-in-port';
import { resilientTokenCache } from '@/session/provider/token-cache';
import { tokenStore } from '@/session/provider/token-store';

const CONNECTION = { publishableKey: CLERK_PUBLISHABLE_KEY, proxyUrl: CLERK_PROXY_URL };

const tokenCache = resilientTokenCache(tokenStore);

const LOAD_LIMIT_MS = 10_000;
const REQUEST_LIMIT_MS = 15_000;

/**
 * The phone's requests never time out by themselves, and a first load that hangs can't be taken up
 * again: only after it has failed does `reloadClerk` work. So every request gets a limit, before
 * the provider below sends the first one.
 */
function limitRequests(): void {
  const clerk = getClerkInstance({ ...CONNECTION, tokenCache });
  // In the browser there is nothing yet, and its requests end by themselves.
  if (!clerk || !('__internal_onBeforeRequest' in clerk)) return;
  const { __internal_onBeforeRequest: beforeRequest } = clerk;
  if (typeof beforeRequest !== 'function') return;
  beforeRequest((request: RequestInit) => {
    const limit = AbortSignal.timeout(clerk.loaded ? REQUEST_LIMIT_MS : LOAD_LIMIT_MS);
    request.signal = request.signal ? AbortSignal.any([request.signal, limit]) : limit;
  });
}

export function SignInProvider({ children }: { children: ReactNode }) {
  useState(limitRequests);
  return (
    <ClerkProvider
      {...CONNECTION}
      tokenCache={tokenCache}
      prefetchUI={false}
      telemetry={false}
      updateRequiredViewEnabled={false}
    >
      {children}
    </ClerkProvider>
  );
}

/** Loads what did not load at the start. In the browser the SDK can't, so the page starts anew. */
export async function reloadClerk(): Promise<void> {
  if (reloadPage) reloadPage();
  else await getClerkInstance().__internal_reloadInitialResources();
}

/** The SDK's errors are all named "e"; this gives them the names that reports may carry. */
export function namedClerkError(error: unknown): unknown {
  const name = isClerkAPIResponseError(error)
    ? 'ClerkAPIResponseError'
    : isClerkRuntimeError(error)
      ? error.code === 'clerk_offline'
        ? 'ClerkOfflineError'
        : 'ClerkRuntimeError'
      : undefined;
  if (!name || !(error instanceof Error)) return error;
  return Object.assign(new Error(error.message, { cause: error }), { name });
}

async function named<T>(work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch (error) {
    throw namedClerkError(error);
  }
}

type Clerk = ReturnType<typeof useClerk>;

async function signOut(clerk: Clerk): Promise<void> {
  // The SDK would report success, and the next start of the page find the member signed in.
  if (browserIsOffline()) throw new Error('The browser is offline.');
  // The callback keeps the browser from loading the whole page anew.
  await clerk.signOut(() => {});
}

type ClerkSession = NonNullable<Clerk['session']>;

/** When a token ends by the provider's clock, and how long it lasts; nothing for one that doesn't say so. */
function timeOf(token: string): { end: number; lasts: number } | undefined {
  try {
    const [, claims = ''] = token.split('.');
    const { iat, exp } = JSON.parse(atob(claims.replaceAll('-', '+').replaceAll('_', '/')));
    return { end: exp * 1000, lasts: (exp - iat) * 1000 };
  } catch {
    return undefined;
  }
}

/** On its way a token must not run out. */
const TOKEN_MARGIN_MS = 15_000;

/**
 * By a phone's clock that is a minute ahead each new token has run out already, and the SDK would ask for
 * another one before every request. So such a token is kept here for as long as it lasts.
 */
function tokensOfAnyClock() {
  let kept: { token: string; sessionId: string; since: number; until: number } | undefined;
  return {
    get: async (session: ClerkSession): Promise<string | null> => {
      const now = Date.now();
      if (kept?.sessionId === session.id && kept.since <= now && now < kept.until)
        return kept.token;
      kept = undefined;
      const token = await session.getToken();
      const time = token ? timeOf(token) : undefined;
      if (token && time && time.end <= now) {
        const until = now + time.lasts - TOKEN_MARGIN_MS;
        kept = { token, sessionId: session.id, since: now, until };
      }
      return token;
    },
    renew: (session: ClerkSession): Promise<string | null> => {
      kept = undefined;
      return session.getToken({ skipCache: true });
    },
  };
}

function portOver(clerk: Clerk): SignInPort {
  const tokens = tokensOfAnyClock();
  return {
    get loaded() {
      return clerk.loaded;
    },
    get session() {
      const { session } = clerk;
      return (
        session && {
          id: session.id,
          pendingTask: session.currentTask?.key ?? null,
          getToken: () => named(tokens.get(session)),
          renewToken: () => named(tokens.renew(session)),
        }
      );
    },
    get user() {
      const email = clerk.user?.primaryEmailAddress;
      const verified = email?.verification.status === 'verified';
      return clerk.user ? { verifiedEmail: verified ? email.emailAddress : null } : null;
    },
    addListener(onChange) {
      // The status tells of the loading, the other of whoever is signed in.
      clerk.on('status', onChange);
      const stopListening = clerk.addListener(onChange);
      return () => {
        clerk.off('status', onChange);
        stopListening();
      };
    },
    reload: () => named(reloadClerk()),
    signOut: () => named(signOut(clerk)),
    restoreSession: () => {
      const { lastActiveSessionId, signedInSessions } = clerk.client;
      const session = lastActiveSessionId ?? signedInSessions[0]?.id ?? null;
      return named(clerk.setActive({ session }));
    },
  };
}

export function useSignInPort(): SignInPort {
  const clerk = useClerk();
  const [port] = useState(() => portOver(clerk));
  return port;
}

/**
 * Signs in with a session that the provider has opened on this device already: the answer that said
 * so got lost. Only its own person gets it; anybody else's ends, to make room.
 */
async function takeUpSession(clerk: Clerk, email: string): Promise<LostSession> {
  await clerk.client.reload();
  const { signedInSessions } = clerk.client;
  const wanted = normalizarEmail(email);
  const own = signedInSessions.find(({ user }) => {
    const address = user?.primaryEmailAddress?.emailAddress;
    return address !== undefined && normalizarEmail(address) === wanted;
  });
  if (own) {
    await clerk.setActive({ session: own.id });
    return 'taken';
  }
  if (signedInSessions.length === 0) return undefined;
  await clerk.client.removeSessions();
  return 'ended';
}

export function useLostSession(): (email: string) => Promise<LostSession> {
  const clerk = useClerk();
  return (email) => takeUpSession(clerk, email);
}
