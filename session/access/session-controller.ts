import type { ApiClient } from '@/core/api/client';
import { type ClientErrorEvent, safeErrorName } from '@/core/api/client-error-reports';
import type { WatcherClock } from '@/core/data/native-clock';
import { withTimeLimit } from '@/core/data/time-limit';
import type { WatcherLifecycle } from '@/core/data/version-watcher';
import type { HttpTransport } from '@/platform/http';
import { keepEqual } from '@/session/access/keep-equal';
import {
  PENDING_TASK,
  type ProviderView,
  publishedSession,
} from '@/session/access/published-session';
import { errorRecord, type ResolutionRecord, startResolution } from '@/session/access/resolution';
import { destinationRoute, externalEntry, type InternalDestination } from '@/session/app-links';
import type { SignupRecovery } from '@/session/pending-signup';
import { type ClerkLoadWatcher, watchClerkLoad } from '@/session/provider/clerk-load';
import type { SignInPort } from '@/session/provider/sign-in-port';
import { availableModes } from '@/session/session-kinds';
import type { SessionContextValue } from '@/session/session-value';

const SIGN_OUT_FAILED = 'Não foi possível sair. Tente novamente.';
/** The screen that waits for the end of a sign-out has no button. */
const SIGN_OUT_LIMIT_MS = 15_000;

type SessionControllerOptions = {
  provider: SignInPort;
  server: { baseUrl: string; fetchImpl?: HttpTransport };
  signupRecovery: Pick<SignupRecovery, 'resume'>;
  clock: WatcherClock;
  createLifecycle: () => WatcherLifecycle;
  links: {
    launchLink: () => Promise<string | null>;
    onLink: (callback: (link: string) => void) => () => void;
  };
  openRoute: (route: ReturnType<typeof destinationRoute>) => void;
  /** Ends this phone's notifications. Waits for a bounded time only. */
  removeDevice: (api: ApiClient | undefined) => Promise<void>;
  report: (event: ClientErrorEvent) => void;
};

type SessionController = {
  /** Begins to follow the provider and the app links; returns the end of it. */
  mount: () => () => void;
  subscribe: (onChange: () => void) => () => void;
  read: () => SessionContextValue;
};

const sameValue = (one: SessionContextValue, other: SessionContextValue) =>
  one.session === other.session &&
  one.gate === other.gate &&
  one.onboarding === other.onboarding &&
  one.requiredData === other.requiredData &&
  one.api === other.api &&
  one.cache === other.cache &&
  one.sessionId === other.sessionId;

/**
 * Joins the two who decide about the session: the sign-in provider knows who is signed in, the
 * church's server what that person may see. Each session of the provider is resolved into one
 * published session; a retry and an app link resolve it anew.
 */
export function createSessionController({
  provider,
  server,
  signupRecovery,
  clock,
  createLifecycle,
  links,
  openRoute,
  removeDevice,
  report,
}: SessionControllerOptions): SessionController {
  const listeners = new Set<() => void>();
  let mounted = false;

  let view: ProviderView = {
    loaded: false,
    sessionId: null,
    pendingTask: null,
    hasUser: false,
    verifiedEmail: null,
  };
  let unavailable = false;
  let loadWatcher: ClerkLoadWatcher | null = null;

  let retries = 0;
  let acceptedLinks = 0;
  let destination: InternalDestination | null = null;
  let cancelNavigation = () => {};

  /** What the latest resolution was started for. */
  let resolvedFor = '';
  let stopResolution = () => {};
  let record: ResolutionRecord | null = null;
  let leaving: { sessionId: string | null; end: Promise<void> } | null = null;

  const resolutionKey = () =>
    view.loaded && view.sessionId && view.hasUser
      ? `${view.sessionId}:${retries}:${acceptedLinks}`
      : '';

  const dueFor = () =>
    JSON.stringify([resolutionKey(), view.sessionId, view.pendingTask, view.verifiedEmail]);

  // --- What everybody reads ---------------------------------------------------------------------

  function compose(last?: SessionContextValue): SessionContextValue {
    const key = resolutionKey();
    const signingOut = leaving !== null;
    const session = keepEqual(
      last?.session,
      publishedSession({ view, signingOut, unavailable, key, record }),
    );
    const approved = session.kind === 'approved' ? record : null;
    return {
      session,
      gate: keepEqual(last?.gate, approved?.gate?.session ?? null),
      modes: availableModes(session),
      onboarding: approved?.onboarding ?? null,
      requiredData: approved?.requiredData ?? null,
      api: approved?.api ?? null,
      cache: approved?.cache ?? null,
      sessionId: approved ? view.sessionId : null,
      cancelEntry,
      retry,
      signOut,
    };
  }

  let value = compose();

  function update(): void {
    const next = compose(value);
    if (!sameValue(value, next)) {
      value = next;
      for (const listener of listeners) listener();
    }
    followDestination();
  }

  /** The place that a link asked for opens as soon as the member area is there to show it. */
  function followDestination(): void {
    if (value.session.kind !== 'approved') {
      cancelNavigation();
    } else if (destination) {
      const route = destinationRoute(destination);
      destination = null;
      cancelNavigation = clock.schedule(() => openRoute(route), 0);
    }
  }

  // --- The provider -----------------------------------------------------------------------------

  function observe(): void {
    const { loaded, session, user } = provider;
    // Between two sessions nothing is decided yet, and the last one counts on.
    if (!mounted || (loaded && session === undefined)) return;
    const before = view;
    view = {
      loaded,
      sessionId: session?.id ?? null,
      pendingTask: session?.pendingTask ?? null,
      hasUser: user !== null,
      verifiedEmail: user?.verifiedEmail ?? null,
    };
    if (loaded !== before.loaded) watchLoading();
    // Gone without a sign-out here, perhaps while the app was closed: this phone must not go on
    // showing that member's messages.
    const hasGone = before.loaded
      ? before.sessionId !== null && before.sessionId !== view.sessionId
      : view.sessionId === null;
    if (loaded && hasGone && !leaving) removeDevice(undefined);
    resolve();
  }

  function watchLoading(): void {
    loadWatcher?.dispose();
    loadWatcher = watchClerkLoad({
      isLoaded: view.loaded,
      reload: provider.reload,
      hasSession: () => Boolean(provider.session),
      setUnavailable: (now) => {
        unavailable = now;
        update();
      },
      report,
      clock,
    });
  }

  // --- Resolutions ------------------------------------------------------------------------------

  /** Replaces the resolution once what it was started for has changed. */
  function resolve(): void {
    // Nothing may open the member area once more to somebody who is leaving it.
    const isLeaving = leaving !== null && leaving.sessionId === view.sessionId;
    if (resolvedFor !== dueFor() && !(isLeaving && view.sessionId)) {
      resolvedFor = dueFor();
      stopResolution();
      leaving = null;
      record = null;
      const key = resolutionKey();
      if (key && view.sessionId) start(key, view.sessionId);
    }
    update();
  }

  function start(key: string, sessionId: string): void {
    if (view.pendingTask) {
      report({
        category: 'auth_session',
        code: 'CLERK-SESSION-TASK',
        stage: 'clerk_task',
        isSignedIn: true,
        clerkSession: Boolean(provider.session),
      });
      record = errorRecord(key, PENDING_TASK);
      return;
    }
    const resolution = startResolution({
      key,
      sessionId,
      verifiedEmail: view.verifiedEmail,
      provider,
      server,
      signupRecovery,
      clock,
      createLifecycle,
      report,
      publish: (published) => {
        record = published;
        update();
      },
    });
    stopResolution = resolution.stop;
  }

  // --- App links --------------------------------------------------------------------------------

  function acceptLink(link: string): void {
    const entry = externalEntry(link);
    if (!entry) return;
    destination = entry.destination;
    acceptedLinks += 1;
    resolve();
  }

  function followLinks(): () => void {
    let following = true;
    let heardOne = false;
    const stopListening = links.onLink((link) => {
      heardOne = true;
      acceptLink(link);
    });
    links.launchLink().then(
      (link) => {
        // A link that was opened since then is the one that the person wants.
        if (link && following && !heardOne) acceptLink(link);
      },
      () => {},
    );
    return () => {
      following = false;
      stopListening();
    };
  }

  // --- What the screens ask for -----------------------------------------------------------------

  function cancelEntry(): void {
    destination = null;
  }

  function retry(): void {
    if (leaving || (value.gate && record?.gate?.retry())) return;
    stopResolution();
    if (!view.loaded) loadWatcher?.retry();
    retries += 1;
    resolve();
  }

  function signOut(): Promise<void> {
    if (leaving) return leaving.end;
    const { api } = value;
    const { sessionId } = view;
    destination = null;
    record = null;
    const end = Promise.resolve().then(() => leave(sessionId, api ?? undefined));
    leaving = { sessionId, end };
    update();
    return end;
  }

  async function leave(sessionId: string | null, api: ApiClient | undefined): Promise<void> {
    // Only now does the client still have a token to ask with.
    await removeDevice(api).catch(() => {});
    // The session may have ended elsewhere meanwhile; whoever has signed in since stays.
    if (view.sessionId === sessionId) {
      stopResolution();
      await endProviderSession(sessionId);
    }
    leaving = null;
    update();
  }

  async function endProviderSession(sessionId: string | null): Promise<void> {
    try {
      await withTimeLimit(clock, SIGN_OUT_LIMIT_MS, provider.signOut());
      if (sessionId && view.sessionId === sessionId) throw new Error('The session has not ended.');
    } catch (failure) {
      report({
        category: 'auth_session',
        code: 'CLERK-SIGNOUT-ERROR',
        stage: 'clerk_signout',
        isSignedIn: view.sessionId !== null,
        clerkSession: Boolean(provider.session),
        errorName: safeErrorName(failure),
      });
      record = errorRecord(resolutionKey(), SIGN_OUT_FAILED);
      // The gate stays until the person asks for more.
      resolvedFor = dueFor();
    }
  }

  return {
    mount: () => {
      mounted = true;
      watchLoading();
      observe();
      const stopObserving = provider.addListener(observe);
      const stopLinks = followLinks();
      return () => {
        mounted = false;
        stopObserving();
        stopLinks();
        loadWatcher?.dispose();
        cancelNavigation();
        stopResolution();
        resolvedFor = '';
      };
    },
    subscribe: (onChange) => {
      listeners.add(onChange);
      return () => listeners.delete(onChange);
    },
    read: () => value,
  };
}
