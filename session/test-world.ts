import type { WatcherClock } from '@/core/data/native-clock';
import type { WatcherLifecycle } from '@/core/data/version-watcher';
import type { HttpReply, HttpTransport } from '@/platform/http';
import type { ProviderSession, SignInPort } from '@/session/provider/sign-in-port';
import type { SessionContextValue } from '@/session/session-value';

/** Lets everything that waits for no timer run to its end. */
export async function settle(): Promise<void> {
  for (let turn = 0; turn < 15; turn += 1) await new Promise((done) => setImmediate(done));
}

/** What the screens have while nobody is signed in; a test says what is different. */
export const SIGNED_OUT: SessionContextValue = {
  session: { kind: 'signedOut' },
  gate: null,
  modes: [],
  api: null,
  cache: null,
  sessionId: null,
  onboarding: null,
  requiredData: null,
  cancelEntry: () => {},
  retry: () => {},
  signOut: async () => {},
};

/** A clock that only the test moves. */
export function createHandClock() {
  let now = 0;
  let timers: { at: number; action: () => void }[] = [];
  const clock: WatcherClock = {
    now: () => now,
    random: () => 0,
    schedule: (action, delayMs) => {
      const timer = { at: now + delayMs, action };
      timers.push(timer);
      return () => {
        timers = timers.filter((other) => other !== timer);
      };
    },
  };
  const advance = async (ms: number) => {
    const end = now + ms;
    for (;;) {
      const next = timers.filter(({ at }) => at <= end).sort((a, b) => a.at - b.at)[0];
      if (!next) break;
      timers = timers.filter((other) => other !== next);
      now = next.at;
      next.action();
      await settle();
    }
    now = end;
    await settle();
  };
  return { clock, advance };
}

/** The app in front of the person, with focus and network, until the test says otherwise. */
export function createHandLifecycle() {
  const listeners = new Set<() => void>();
  let active = true;
  const lifecycle: WatcherLifecycle = {
    isActive: () => active,
    subscribe: (onChange) => {
      listeners.add(onChange);
      return () => listeners.delete(onChange);
    },
  };
  const setActive = async (now: boolean) => {
    active = now;
    for (const listener of listeners) listener();
    await settle();
  };
  return { lifecycle, setActive, watchers: () => listeners.size };
}

/** A sign-in provider whose sessions' tokens are "token-" and the person's name. */
export function createTestProvider() {
  const listeners = new Set<() => void>();
  const calls: string[] = [];
  let loaded = false;
  let session: ProviderSession | null | undefined;
  let user: SignInPort['user'] = null;
  let reload = async () => {};
  let signOut = async () => {};
  let restore = async () => {};
  let kept: ProviderSession | null = null;

  const tell = () => {
    for (const listener of [...listeners]) listener();
  };
  const emit = async () => {
    tell();
    await settle();
  };
  const port: SignInPort = {
    get loaded() {
      return loaded;
    },
    get session() {
      return session;
    },
    get user() {
      return user;
    },
    addListener: (onChange) => {
      listeners.add(onChange);
      return () => listeners.delete(onChange);
    },
    reload: () => {
      calls.push('reload');
      return reload();
    },
    signOut: async () => {
      calls.push('signOut');
      // As the SDK does: between the sessions first, and for good when it fails.
      kept = session ?? null;
      session = undefined;
      tell();
      await signOut();
      session = null;
      user = null;
      tell();
    },
    restoreSession: async () => {
      calls.push('restoreSession');
      await restore();
      session = kept;
      tell();
    },
  };

  return {
    port,
    calls,
    emit,
    load: () => {
      loaded = true;
      session ??= null;
      return emit();
    },
    signIn: (name: string, options: { pendingTask?: string; withoutUser?: boolean } = {}) => {
      session = {
        id: `sessao-${name}`,
        pendingTask: options.pendingTask ?? null,
        getToken: async () => `token-${name}`,
        renewToken: async () => {
          calls.push('renewToken');
        },
      };
      user = options.withoutUser ? null : { verifiedEmail: `${name}@exemplo.org` };
      return emit();
    },
    /** As the SDK sometimes does: the session is another one already, and the news of it follows. */
    changeSilently: (name: string) => {
      if (session)
        session = { ...session, id: `sessao-${name}`, getToken: async () => `token-${name}` };
    },
    endSession: () => {
      session = null;
      user = null;
      return emit();
    },
    onReload: (next: () => Promise<void>) => {
      reload = next;
    },
    onRestore: (next: () => Promise<void>) => {
      restore = next;
    },
    onSignOut: (next: () => Promise<void>) => {
      signOut = next;
    },
  };
}

type Answer = { status?: number; body?: unknown };
export type TestRequest = { method: string; path: string; person: string; body: unknown };

const reply = ({ status = 200, body = null }: Answer): HttpReply => {
  const text = body === null ? '' : JSON.stringify(body);
  return {
    ok: status >= 200 && status < 300,
    status,
    statusText: '',
    headers: { get: () => null },
    text: async () => text,
    json: async () => JSON.parse(text),
  };
};

/** The church's server: knows every person by the token and answers as the test has it answer. */
export function createTestChurch() {
  const requests: TestRequest[] = [];
  const profiles = new Map<string, Record<string, unknown>>();
  const answers = new Map<string, (request: TestRequest) => Answer | Promise<Answer>>();
  const versions: Record<string, number> = { eventos: 1 };

  const fetchImpl: HttpTransport = async (url, { method = 'GET', headers, body, signal }) => {
    const request: TestRequest = {
      method,
      path: new URL(url).pathname,
      person: headers?.Authorization?.replace('Bearer token-', '') ?? '',
      body: typeof body === 'string' ? JSON.parse(body) : undefined,
    };
    requests.push(request);
    const own = answers.get(`${method} ${request.path}`);
    const answer = own ? await own(request) : standard(request);
    if (signal?.aborted) throw new Error('fetch failed');
    return reply(answer);
  };

  const standard = ({ path, person }: TestRequest): Answer => {
    if (path === '/api/atualizacoes') return { body: { instancia: 'a', tabelas: versions } };
    if (path === '/api/me') return { body: profiles.get(person) };
    return {};
  };

  return {
    fetchImpl,
    requests,
    versions,
    /** What it answers where the test says nothing else. */
    standard,
    /** An approved member, but for what is said otherwise. */
    setProfile: (name: string, differences: Record<string, unknown> = {}) =>
      profiles.set(name, {
        id: `perfil-${name}`,
        nome: name,
        email: `${name}@exemplo.org`,
        pessoa_id: `pessoa-${name}`,
        ativo: true,
        status_aprovacao: 'aprovado',
        roles: ['membro'],
        ...differences,
      }),
    /** From now on; without an answer, as usual again. */
    answer: (call: string, own?: (request: TestRequest) => Answer | Promise<Answer>) => {
      if (own) answers.set(call, own);
      else answers.delete(call);
    },
  };
}
