import type { ApiClient } from '@/core/api/client';
import type { ClientErrorEvent } from '@/core/api/client-error-reports';
import { createSessionController } from '@/session/access/session-controller';
import {
  createHandClock,
  createHandLifecycle,
  createTestChurch,
  createTestProvider,
  settle,
} from '@/session/test-world';

/**
 * Repeats the text that resolution.ts keeps to itself; when the wording changes there, it has to
 * change here too.
 */
const BOOTSTRAP_FAILED =
  'Não foi possível concluir seu cadastro ou confirmar o acesso. Verifique a conexão e tente novamente. Sua conta não precisa ser criada de novo.';
/**
 * The wording of PENDING_TASK in published-session.ts, spelled out, so that a change there shows
 * up as a failed test.
 */
const PENDING_TASK =
  'Sua conta exige uma etapa adicional de segurança. Conclua essa etapa na área de membros na web e entre novamente.';
const SIGN_OUT_FAILED = 'Não foi possível sair. Tente novamente.';
/**
 * The code names the stage and what went wrong in it: refused('VERSOES-HTTP-503') ends in "Código
 * VERSOES-HTTP-503."
 */
const refused = (code: string) =>
  `Não foi possível confirmar seu acesso. Verifique a conexão e tente novamente. Código ${code}.`;

function createWorld() {
  const { clock, advance } = createHandClock();
  const { lifecycle, setActive, watchers } = createHandLifecycle();
  const provider = createTestProvider();
  const church = createTestChurch();
  const reports: ClientErrorEvent[] = [];
  const routes: string[] = [];
  const history: string[] = [];
  // Does nothing until enter has mounted the controller; a test that mounts by hand doesn't fill
  // it.
  let unmount = () => {};
  let launchLink: string | null = null;
  let openLink = (_link: string) => {};
  let resume = async () => {};
  let removeDevice = async (_api: ApiClient | undefined) => {};

  const controller = createSessionController({
    provider: provider.port,
    server: { baseUrl: 'https://igreja.example', fetchImpl: church.fetchImpl },
    signupRecovery: { resume: () => resume() },
    clock,
    // The same lifecycle for each check that starts, so setActive reaches whichever one is
    // running.
    createLifecycle: () => lifecycle,
    links: {
      launchLink: async () => launchLink,
      // Keeps the controller's callback, so that openLink can later play a link that arrives while
      // the app runs. A launch link goes the other way: the controller asks for it.
      onLink: (callback) => {
        openLink = callback;
        return () => {};
      },
    },
    openRoute: (route) => routes.push(route),
    removeDevice: (api) => removeDevice(api),
    report: (event) => reports.push(event),
  });
  // Grows only on a notification, so the resolvingClerk from before the load is missing. Entering
  // leaves three entries, signedOut, loadingProfile and approved, which later tests skip with
  // slice(3).
  controller.subscribe(() => history.push(controller.read().session.kind));

  return {
    controller,
    provider,
    church,
    advance,
    setActive,
    watchers,
    reports,
    routes,
    history,
    value: () => controller.read(),
    kind: () => controller.read().session.kind,
    // Falls back to the kind when there is no error, so one comparison can cover both sorts of
    // outcome.
    message: () => {
      const { session } = controller.read();
      return session.kind === 'error' ? session.message : session.kind;
    },
    openLink: async (link: string) => {
      openLink(link);
      await settle();
    },
    launchedBy: (link: string) => {
      launchLink = link;
    },
    onResume: (next: () => Promise<void>) => {
      resume = next;
    },
    onRemoveDevice: (next: typeof removeDevice) => {
      removeDevice = next;
    },
    unmount: () => unmount(),
    /** Mounted, with the provider loaded and this person signed in. */
    enter: async (name: string) => {
      // The profile has to be there before the sign-in, which starts the resolution that asks for
      // it. No differences are passed here, so a test whose very first profile must be unusual
      // mounts and signs in by hand.
      church.setProfile(name);
      unmount = controller.mount();
      await provider.load();
      await provider.signIn(name);
    },
  };
}

describe('while the provider loads', () => {
  test('a provider that never loads is given up after 15 seconds, and again after each retry', async () => {
    const world = createWorld();
    world.controller.mount();
    expect(world.kind()).toBe('resolvingClerk');
    // One millisecond short of the limit: 14,999 + 1 = 15,000.
    await world.advance(14_999);
    expect(world.kind()).toBe('resolvingClerk');
    await world.advance(1);
    expect(world.kind()).toBe('clerkUnavailable');
    expect(world.reports).toEqual([
      { category: 'boot', code: 'CLERK-LOAD-TIMEOUT', stage: 'clerk_load', clerkSession: false },
    ]);

    // Holds the reload open, so that it can fail after its time limit has already passed.
    let fail = () => {};
    world.provider.onReload(
      () =>
        new Promise((_, reject) => {
          fail = () => reject(new TypeError('offline'));
        }),
    );
    world.value().retry();
    expect(world.kind()).toBe('resolvingClerk');
    expect(world.provider.calls).toEqual(['reload']);
    await world.advance(15_000);
    // The attempt was given up at 15 seconds. Its late rejection must not add a
    // CLERK-RELOAD-ERROR, so the list below holds just the two timeouts.
    fail();
    await settle();
    expect(world.kind()).toBe('clerkUnavailable');
    expect(world.reports.map(({ code }) => code)).toEqual([
      'CLERK-LOAD-TIMEOUT',
      'CLERK-LOAD-TIMEOUT',
    ]);
  });

  test('a reload that fails says so at once, and one that works opens the sign-in', async () => {
    const world = createWorld();
    world.controller.mount();
    await world.advance(15_000);
    world.provider.onReload(() => Promise.reject(new TypeError('offline')));
    world.value().retry();
    await settle();
    expect(world.kind()).toBe('clerkUnavailable');
    // Index 0 is the timeout from the first 15 seconds; this failure is reported without waiting
    // for another limit.
    expect(world.reports[1]).toEqual({
      category: 'boot',
      code: 'CLERK-RELOAD-ERROR',
      stage: 'clerk_reload',
      clerkSession: false,
      errorName: 'TypeError',
    });

    // A reload that works is one after which the provider is loaded; with nobody signed in, that
    // means signedOut.
    world.provider.onReload(() => world.provider.load());
    world.value().retry();
    await settle();
    expect(world.kind()).toBe('signedOut');
    // Four times the limit: a load timer that was still running would have added a third report.
    await world.advance(60_000);
    expect(world.reports).toHaveLength(2);
  });
});

describe('from a sign-in to the member area', () => {
  test('an approved profile opens it, with a client and a cache for exactly this person', async () => {
    const world = createWorld();
    await world.enter('ana');
    expect(world.history).toEqual(['signedOut', 'loadingProfile', 'approved']);
    const { modes, api, cache, sessionId, onboarding, requiredData } = world.value();
    expect({ modes, sessionId, onboarding, requiredData }).toEqual({
      modes: ['member'],
      sessionId: 'sessao-ana',
      onboarding: null,
      requiredData: null,
    });
    expect(cache).not.toBeNull();
    // Uses the client for a request, because its mere presence wouldn't show whose profile it
    // gets.
    expect(await api?.get('/api/me')).toMatchObject({ nome: 'ana' });
  });

  // The second column is what message() returns: the kind for the first two rows, the error text
  // for the third, where an id of a single blank doesn't count as a profile.
  test.each([
    [{ ativo: false }, 'inactive'],
    [{ status_aprovacao: 'recusado' }, 'rejected'],
    [{ id: ' ' }, 'Não foi possível confirmar seu perfil. Tente novamente.'],
  ])('the profile %j gives %s, without a client', async (differences, expected) => {
    const world = createWorld();
    world.church.setProfile('ana', differences);
    world.controller.mount();
    await world.provider.load();
    await world.provider.signIn('ana');
    expect(world.message()).toBe(expected);
    // The record of a closed session still carries the resolution's cache, but the value that
    // screens read must not hand it out.
    expect(world.value()).toMatchObject({ modes: [], api: null, cache: null, sessionId: null });
  });

  // The provider can hold a session before it has the user. publishedSession then has a session
  // without a record, which gives loadingProfile, and no resolution may have started yet.
  test('nothing is asked before the provider has named the person', async () => {
    const world = createWorld();
    world.controller.mount();
    await world.provider.load();
    await world.provider.signIn('ana', { withoutUser: true });
    expect(world.kind()).toBe('loadingProfile');
    expect(world.church.requests).toEqual([]);
  });

  test('a sign-up that could not be sent shows its error; the retry goes on from there', async () => {
    const world = createWorld();
    // Stands for a waiting sign-up that can't be sent. The resolution resumes it before its first
    // check of the access.
    world.onResume(() => Promise.reject(new TypeError('broken')));
    await world.enter('ana');
    expect(world.message()).toBe(BOOTSTRAP_FAILED);
    expect(world.reports).toEqual([
      {
        category: 'auth_session',
        code: 'BOOTSTRAP-ERRO',
        stage: 'bootstrap',
        reason: 'ERRO',
        errorName: 'TypeError',
        isSignedIn: true,
        clerkSession: true,
        tokenFailure: undefined,
      },
    ]);
    // The first check comes only after the sign-up has gone through, so its failure leaves the
    // church unasked.
    expect(world.church.requests).toEqual([]);

    world.onResume(async () => {});
    world.value().retry();
    // The error record stops counting the moment the retry begins, so the message gives way before
    // any answer has come.
    expect(world.kind()).toBe('loadingProfile');
    await settle();
    expect(world.kind()).toBe('approved');
  });

  test('a pending task closes everything, also to somebody who was in', async () => {
    const world = createWorld();
    await world.enter('ana');
    // Taken before the task appears, as an open screen would hold it. Further down it must be
    // dead, not merely gone from the published value.
    const { api } = world.value();
    await world.provider.signIn('ana', { pendingTask: 'setup-mfa' });
    expect(world.message()).toBe(PENDING_TASK);
    expect(world.reports).toEqual([
      {
        category: 'auth_session',
        code: 'CLERK-SESSION-TASK',
        stage: 'clerk_task',
        isSignedIn: true,
        clerkSession: true,
      },
    ]);
    await expect(api?.get('/api/me')).rejects.toMatchObject({ name: 'AbortError' });
  });
});

describe('the re-check of an approved session', () => {
  // Repeats the same ten minutes fifty times, each time losing a different one of every fifty
  // requests, so that no unlucky position can throw the member out.
  test('ten minutes of use with one request in fifty lost: the member never leaves the screen', async () => {
    // Four ways to lose a request: no connection, a gateway error, too many requests, and a reply
    // that arrives but holds a hotel network's text instead of data.
    const losses = [
      () => Promise.reject(new TypeError('connection reset')),
      () => ({ status: 502 }),
      () => ({ status: 429 }),
      () => ({ body: 'Entre na rede do hotel' }),
    ];
    let lost = 0;
    // Whichever one in fifty it is.
    for (let asked = 0; asked < 50; asked += 1) {
      const world = createWorld();
      await world.enter('ana');
      const { api, cache } = world.value();
      cache?.setQueryData(['agenda'], 'aberta');
      world.history.length = 0;
      // Shifts the place of the loss: starting at 0 loses the 50th request, starting at 49 the
      // very first. Both paths share the count, and it begins only after the entry.
      let count = asked;
      for (const path of ['/api/atualizacoes', '/api/me']) {
        world.church.answer(`GET ${path}`, (request) => {
          count += 1;
          if (count % 50 !== 0) return world.church.standard(request);
          // Counted across all the worlds, so the kinds of loss take turns: the first is index 1,
          // a 502, and the fourth is index 0, a broken connection.
          lost += 1;
          return losses[lost % losses.length]?.() ?? {};
        });
      }
      for (let minute = 0; minute < 10; minute += 1) {
        // A changed version gives the re-check a reason to read the profile again, so that /api/me
        // is exposed to losses too.
        world.church.versions.pessoas = minute;
        // 40 seconds in use, 5 in the background and 15 after the return make one minute.
        await world.advance(40_000);
        await world.setActive(false);
        await world.advance(5_000);
        await world.setActive(true);
        await world.advance(15_000);
      }
      // It was emptied after the entry, so a single notification in the ten minutes would show
      // here, even one that leaves the kind at approved.
      expect(world.history).toEqual([]);
      expect(world.value()).toMatchObject({ gate: null, api, cache });
      expect(cache?.getQueryData(['agenda'])).toBe('aberta');
      world.unmount();
    }
    // Guards the test itself: with hardly any request lost, the checks above would pass without
    // proving anything.
    expect(lost).toBeGreaterThan(50);
  });

  test('a server out of reach puts a gate before the open screens; the retry there leads back', async () => {
    const world = createWorld();
    await world.enter('ana');
    const { api, cache } = world.value();
    cache?.setQueryData(['agenda'], 'aberta');

    world.church.answer('GET /api/atualizacoes', () => ({ status: 503 }));
    await world.advance(30_000);
    // The gate stands beside the session and doesn't replace it. That is why client, cache and
    // open screens can survive an outage.
    expect(world.value().gate).toEqual({ kind: 'error', message: refused('VERSOES-HTTP-503') });
    expect(world.reports).toMatchObject([
      { code: 'VERSOES-HTTP-503', category: 'auth_session', stage: 'VERSOES', isSignedIn: true },
    ]);

    world.value().retry();
    // The retry answers at once by turning the gate into a loading one; the check behind it has
    // only begun.
    expect(world.value().gate).toEqual({ kind: 'loadingProfile' });
    await settle();
    // The church is still out of reach, so the awaited check has to end in an error again and not
    // load for ever.
    await world.advance(10_500);
    expect(world.value().gate).toMatchObject({ kind: 'error' });
    // Without a function, answer gives the endpoint back its standard reply.
    world.church.answer('GET /api/atualizacoes');
    world.value().retry();
    await settle();
    expect(world.value()).toMatchObject({ session: { kind: 'approved' }, gate: null, api, cache });
    expect(cache?.getQueryData(['agenda'])).toBe('aberta');
  });

  // Unlike an outage, a 403 is an answer. It takes away client and data instead of putting a gate
  // before them.
  test('a refusal closes the area, and the next yes opens it with a new client', async () => {
    const world = createWorld();
    await world.enter('ana');
    const { api, cache } = world.value();
    cache?.setQueryData(['segredo'], 1);

    world.church.answer('GET /api/atualizacoes', () => ({ status: 403 }));
    await world.advance(15_000);
    expect(world.message()).toBe(refused('VERSOES-HTTP-403'));
    expect(world.value()).toMatchObject({ gate: null, api: null, cache: null });
    // This is the cache that the screens held. It has to be emptied itself, because dropping the
    // reference would leave the data with whoever still has it.
    expect(cache?.getQueryCache().getAll()).toEqual([]);
    await expect(api?.get('/api/me')).rejects.toMatchObject({ name: 'AbortError' });

    world.church.answer('GET /api/atualizacoes');
    // Nobody presses retry here: the re-check goes on after a refusal and opens the area by
    // itself.
    await world.advance(30_000);
    expect(world.kind()).toBe('approved');
    expect(await world.value().api?.get('/api/me')).toMatchObject({ nome: 'ana' });
  });

  test('a 401 has the provider look whether the session has ended elsewhere', async () => {
    const world = createWorld();
    await world.enter('ana');
    world.church.answer('GET /api/atualizacoes', () => ({ status: 401 }));
    await world.advance(15_000);
    expect(world.value().gate).toMatchObject({ message: refused('VERSOES-HTTP-401') });
    // A 401 may only mean an old token, so the provider is asked for a new one before anybody is
    // signed out.
    expect(world.provider.calls).toEqual(['renewToken']);
    await world.provider.endSession();
    // Without a session at the provider the record no longer counts, and its gate goes with it.
    expect(world.value()).toMatchObject({ session: { kind: 'signedOut' }, gate: null });
  });

  test('an equal profile wakes nobody, a changed one is published', async () => {
    const world = createWorld();
    await world.enter('ana');
    const before = world.value();
    await world.advance(6_000);
    await world.setActive(true);
    // One request from the entry and one from the return to the app, so the profile really was
    // read a second time.
    expect(world.church.requests.filter(({ path }) => path === '/api/me')).toHaveLength(2);
    // Compares identity, not content: a new object with the same content would make the screens
    // draw again.
    expect(world.value()).toBe(before);

    world.church.setProfile('ana', { ativo: false });
    world.church.versions.profiles = 2;
    await world.advance(18_000);
    expect(world.kind()).toBe('inactive');
  });
});

describe('two people on one phone', () => {
  test('an answer for the first never reaches the second', async () => {
    const world = createWorld();
    world.church.setProfile('bia');
    // Holds back the reply for ana until bia has signed in, the moment at which a late answer
    // could do harm.
    let answerAna = () => {};
    world.church.answer('GET /api/me', ({ person }) =>
      person === 'ana'
        ? new Promise((resolve) => {
            answerAna = () => resolve({ body: { id: 'perfil-ana', nome: 'ana', ativo: true } });
          })
        : { body: { id: `perfil-${person}`, nome: person, ativo: true } },
    );
    await world.enter('ana');
    expect(world.kind()).toBe('loadingProfile');
    await world.provider.signIn('bia');
    answerAna();
    await settle();
    expect(world.value().session).toMatchObject({ kind: 'approved', profile: { nome: 'bia' } });
    // One approval in the whole history: ana's profile wasn't shown even for a moment.
    expect(world.history.filter((kind) => kind === 'approved')).toHaveLength(1);
  });

  test('the second gets a cache and a client of their own, the first ones are dead', async () => {
    const world = createWorld();
    world.church.setProfile('bia');
    await world.enter('ana');
    const first = world.value();
    first.cache?.setQueryData(['segredo'], 'da ana');
    await first.signOut();
    expect(world.kind()).toBe('signedOut');
    expect(first.cache?.getQueryCache().getAll()).toEqual([]);

    // Counts from here, so that the requests ana rightly made before don't matter.
    const before = world.church.requests.length;
    await world.provider.signIn('bia');
    const second = world.value();
    expect(second.session).toMatchObject({ kind: 'approved', profile: { nome: 'bia' } });
    expect(second.cache).not.toBe(first.cache);
    expect(second.cache?.getQueryCache().getAll()).toEqual([]);
    await expect(first.api?.get('/api/me')).rejects.toMatchObject({ name: 'AbortError' });
    // Long enough for a re-check left over from ana to give itself away with a request.
    await world.advance(60_000);
    const people = world.church.requests.slice(before).map(({ person }) => person);
    expect(new Set(people)).toEqual(new Set(['bia']));
  });
});

test('nothing is asked or shown for one person with the session of another', async () => {
  const world = createWorld();
  await world.enter('ana');
  const { api } = world.value();
  const asked = world.church.requests.length;
  // The provider now holds another session, but the controller hasn't been told. Only the
  // comparison of session ids before each token and each answer can notice it.
  world.provider.changeSilently('bia');
  // No token is given out for a session that isn't the current one, so the call fails with status
  // 0 and no request leaves the phone.
  await expect(api?.get('/api/me')).rejects.toMatchObject({ status: 0 });
  await world.advance(15_000);
  expect(world.church.requests).toHaveLength(asked);
  // A failure under somebody else's session says nothing about this one, so it isn't reported
  // either.
  expect(world.reports).toEqual([]);
});

describe('signing out', () => {
  test('a session that ended elsewhere also ends this phone’s notifications, once', async () => {
    const world = createWorld();
    const removals: unknown[] = [];
    world.onRemoveDevice(async (api) => {
      removals.push(api);
    });
    await world.enter('ana');
    // This first call comes from the time after the load, when nobody was signed in. There is no
    // client for it, hence undefined.
    expect(removals).toEqual([undefined]);
    await world.provider.endSession();
    expect(removals).toEqual([undefined, undefined]);
    await world.provider.signIn('ana');
    const { api, signOut } = world.value();
    await signOut();
    // Signing out by hand passes the client that still works, and the signedOut that follows
    // doesn't remove the device a second time.
    expect(removals).toEqual([undefined, undefined, api]);
  });

  test('closes the member area at once, then the phone, then the provider', async () => {
    const world = createWorld();
    await world.enter('ana');
    world.onRemoveDevice(async (api) => {
      // If the provider had been called already, this would throw before the DELETE is sent, and
      // the check of the last request below would fail.
      expect(world.provider.calls).toEqual([]);
      await api?.delete('/api/me/dispositivos/aparelho');
    });
    const end = world.value().signOut();
    // Read before anything is awaited: the area has to close in the same step as the call. The
    // signingOut rule comes first in publishedSession, so the approved record no longer matters.
    expect(world.value()).toMatchObject({ session: { kind: 'resolvingClerk' }, modes: [] });
    // Whatever happens meanwhile, the area stays closed.
    await world.openLink('orvu://retorno?destino=/app/agenda');
    await end;
    expect(world.church.requests.at(-1)).toMatchObject({ method: 'DELETE', person: 'ana' });
    expect(world.provider.calls).toEqual(['signOut']);
    // Skips the three entries from entering. The link opened meanwhile has added none of its own.
    expect(world.history.slice(3)).toEqual(['resolvingClerk', 'signedOut']);
    expect(world.watchers()).toBe(0);
  });

  // The third column is the time to wait: a rejection needs none, while a sign-out that never ends
  // is given up after 15,000 ms with a TimeoutError.
  test.each([
    ['fails', () => Promise.reject(new TypeError('offline')), 0, 'TypeError'],
    ['never ends', () => new Promise<void>(() => {}), 15_000, 'TimeoutError'],
  ])('one that %s leaves a gate, from which a retry leads back', async (_, act, ms, errorName) => {
    const world = createWorld();
    await world.enter('ana');
    world.provider.onSignOut(act);
    // Not awaited, because in the second row it can end only when the clock is moved below.
    world.value().signOut();
    await world.openLink('orvu://retorno');
    await world.advance(ms);
    // Neither the link before nor this news from the provider may lead past the gate.
    await world.provider.emit();
    expect(world.message()).toBe(SIGN_OUT_FAILED);
    expect(world.watchers()).toBe(0);
    expect(world.reports).toEqual([
      {
        category: 'auth_session',
        code: 'CLERK-SIGNOUT-ERROR',
        stage: 'clerk_signout',
        isSignedIn: true,
        clerkSession: false,
        errorName,
      },
    ]);

    world.value().retry();
    await settle();
    // The failed sign-out has left the provider without a current session, so the new resolution
    // restores it before it asks anything.
    expect(world.provider.calls).toEqual(['signOut', 'restoreSession']);
    expect(world.kind()).toBe('approved');
  });

  test('after a failed one, a retry that fails as well still leaves a gate', async () => {
    const world = createWorld();
    await world.enter('ana');
    world.provider.onSignOut(() => Promise.reject(new TypeError('offline')));
    // Can be awaited although the provider rejects: the failure turns into the gate and isn't
    // thrown at the caller.
    await world.value().signOut();
    world.provider.onRestore(() => Promise.reject(new TypeError('offline')));
    world.value().retry();
    expect(world.kind()).toBe('loadingProfile');
    await settle();
    // No session is current here, which otherwise keeps a resolution silent. It publishes this
    // error all the same, because without it there would be nothing to retry from.
    expect(world.message()).toBe(BOOTSTRAP_FAILED);
    expect(world.reports.at(-1)).toMatchObject({
      code: 'BOOTSTRAP-SEM-TOKEN',
      clerkSession: false,
      tokenFailure: { reason: 'session_unavailable' },
    });
  });

  test('is over at once where nobody is signed in any more', async () => {
    const world = createWorld();
    await world.enter('ana');
    await world.provider.endSession();
    expect(world.kind()).toBe('signedOut');
    // The provider has no session left to end, so the value must not get stuck in resolvingClerk.
    await world.value().signOut();
    expect(world.kind()).toBe('signedOut');
  });
});

describe('app links', () => {
  test('the place that a link asks for opens once, after the approval', async () => {
    const world = createWorld();
    world.launchedBy('orvu://retorno?destino=/app/agenda');
    world.church.setProfile('ana');
    world.controller.mount();
    await world.provider.load();
    expect(world.kind()).toBe('signedOut');
    await world.provider.signIn('ana');
    expect(world.routes).toEqual([]);
    // The approval only schedules the route. A step of 0 ms lets that timer run, which is why the
    // list was still empty a line earlier.
    await world.advance(0);
    expect(world.routes).toEqual(['/(member)/(tabs)/agenda']);
    world.value().retry();
    await settle();
    await world.advance(0);
    // The retry brings a second approval, but the place was used up by the first.
    expect(world.routes).toHaveLength(1);
  });

  test('a link to somebody who is in resolves the session anew', async () => {
    const world = createWorld();
    await world.enter('ana');
    await world.openLink('orvu://retorno?destino=/app/perfil');
    await world.advance(0);
    expect(world.history.slice(3)).toEqual(['loadingProfile', 'approved']);
    expect(world.routes).toEqual(['/(member)/(tabs)/profile']);

    await world.openLink('orvu://retorno?destino=/app/financeiro');
    await world.openLink('https://igreja.example/app');
    await world.advance(0);
    // Two links, but only one new round, and neither opens a place: the history gains two entries
    // and the routes stay at one.
    expect(world.history.slice(5)).toEqual(['loadingProfile', 'approved']);
    expect(world.routes).toHaveLength(1);
  });

  test('the place is forgotten when asked to, and when the area closes before it opened', async () => {
    const world = createWorld();
    world.church.setProfile('ana');
    world.controller.mount();
    await world.provider.load();
    await world.openLink('orvu://retorno?destino=/app/agenda');
    // Forgets the place while nobody is signed in, so the approval that follows has nothing to
    // open.
    world.value().cancelEntry();
    await world.provider.signIn('ana');
    await world.advance(0);
    expect(world.routes).toEqual([]);

    await world.openLink('orvu://retorno?destino=/app/agenda');
    // Approved again, but the clock hasn't moved, so the place is still waiting when the sign-out
    // comes. It must not open for the next sign-in.
    expect(world.kind()).toBe('approved');
    await world.value().signOut();
    await world.provider.signIn('ana');
    await world.advance(0);
    expect(world.routes).toEqual([]);
  });
});

describe('saving from the member area', () => {
  const REFUSED = 'Não foi possível confirmar o cadastro desta conta.';
  // A profile with both things to save: it offers the optional questions, and of the required data
  // only the sex is missing.
  const asked = {
    onboarding_opcional: true,
    dados_da_ficha: {
      pode_preencher: true,
      pessoa_vinculada: true,
      membro: true,
      falta_sexo: true,
    },
  };

  test('one save at a time; a saved one checks the access again', async () => {
    const world = createWorld();
    await world.enter('ana');
    world.church.setProfile('ana', asked);
    world.value().retry();
    await settle();
    const { onboarding, requiredData, api, cache } = world.value();
    cache?.setQueryData(['inicio'], 'de antes');
    // The key joins the resolution's own key, the person and the two gaps, birth date and sex. The
    // version is 1 because the retry started a new resolution, which counts its confirmations
    // afresh.
    expect(requiredData).toMatchObject({
      key: '["sessao-ana:1:0","pessoa-ana",false,true]',
      missing: { birthDate: false, sex: true },
      confirmationVersion: 1,
    });

    // Keeps the reply waiting, so that the first save is still under way when the others are
    // tried.
    let finish = () => {};
    world.church.answer(
      'POST /api/me/onboarding/pular',
      () =>
        new Promise((resolve) => {
          finish = () => resolve({});
        }),
    );
    const saved = onboarding?.save({ kind: 'skip' });
    await settle();
    // Both kinds of save share one place. The questions refuse by throwing, the required data by
    // returning an error.
    await expect(onboarding?.save({ kind: 'skip' })).rejects.toThrow(REFUSED);
    expect(await requiredData?.save({ birthDate: '', sex: 'F' })).toEqual({
      kind: 'error',
      message: REFUSED,
    });

    world.church.setProfile('ana', { ...asked, onboarding_opcional: false });
    // Holds back the check that follows the save, to look at the value in between.
    let confirm = () => {};
    world.church.answer(
      'GET /api/me',
      (request) =>
        new Promise((resolve) => {
          confirm = () => resolve(world.church.standard(request));
        }),
    );
    finish();
    await saved;
    await settle();
    // The screens that are open go on with what they have, also until the answer is there.
    expect(world.value()).toMatchObject({ session: { kind: 'approved' }, api, cache });
    expect(cache?.getQueryData(['inicio'])).toBe('de antes');
    // Only later requests get the standard reply again; the one already held is still waiting for
    // confirm.
    world.church.answer('GET /api/me');
    confirm();
    await settle();
    expect(world.value().onboarding).toBeNull();
    // The second confirmation within the same resolution. The key is unchanged, so only this
    // number tells the form that the church has answered anew.
    expect(world.value().requiredData?.confirmationVersion).toBe(2);
    expect(world.value()).toMatchObject({ api, cache });
    expect(cache?.getQueryData(['inicio'])).toBe('de antes');

    // Works now because the first save has given up its place when it ended.
    const result = await world.value().requiredData?.save({ birthDate: '', sex: 'F' });
    expect(result).toEqual({ kind: 'saved' });
    expect(world.church.requests.find(({ method }) => method === 'PUT')).toMatchObject({
      path: '/api/me/dados-obrigatorios',
      person: 'ana',
      body: { sexo: 'F' },
    });
  });

  test('a save whose reply is lost is told by what the church asks for at once', async () => {
    const world = createWorld();
    await world.enter('ana');
    const ask = async (what: Record<string, unknown>) => {
      world.church.setProfile('ana', what);
      world.value().retry();
      await settle();
    };
    // The church takes on the new profile and then answers 502, so the phone can't tell from the
    // reply whether the save arrived.
    const lose = (endpoint: string, after: Record<string, unknown>) =>
      world.church.answer(endpoint, () => {
        world.church.setProfile('ana', after);
        return { status: 502 };
      });
    await ask(asked);
    lose('POST /api/me/onboarding/pular', asked);
    // Afterwards the church still offers the questions, so the save can't have arrived and the
    // failure is passed on.
    await expect(world.value().onboarding?.save({ kind: 'skip' })).rejects.toThrow();
    lose('POST /api/me/onboarding/pular', { ...asked, onboarding_opcional: false });
    // The same 502, but the questions are no longer offered: that proves the save, and it counts
    // as done.
    await expect(world.value().onboarding?.save({ kind: 'skip' })).resolves.toBeUndefined();
    await settle();
    expect(world.value().onboarding).toBeNull();

    // The line goes with the reply, and is back a moment later.
    lose('PUT /api/me/dados-obrigatorios', {});
    // Now the question what became of the save fails too, so for the moment an error is all that
    // can be said.
    world.church.answer('GET /api/me', () => ({ status: 503 }));
    const saved = await world.value().requiredData?.save({ birthDate: '', sex: 'F' });
    expect(saved).toMatchObject({ kind: 'error' });
    world.church.answer('GET /api/me');
    // The first of the waits before the church is asked again. It answers now, the access is
    // checked anew, and the gap is gone without another save.
    await world.advance(3000);
    expect(world.value()).toMatchObject({ requiredData: null, gate: null });
  });

  test('a save ends when the person behind the account changes', async () => {
    const world = createWorld();
    await world.enter('ana');
    world.church.setProfile('ana', asked);
    world.value().retry();
    await settle();
    // Never answers, so only an abort can end this save.
    world.church.answer('PUT /api/me/dados-obrigatorios', () => new Promise(() => {}));
    const result = world.value().requiredData?.save({ birthDate: '', sex: 'F' });
    await settle();
    world.church.setProfile('ana', { ...asked, pessoa_id: 'outra' });
    // The new version leads the re-check to read the profile, where the person has changed. That
    // aborts the save meant for the person before.
    world.church.versions.pessoas = 2;
    await world.advance(15_000);
    expect(await result).toMatchObject({ kind: 'error' });
    // The new form belongs to the other person; the key differs, so nothing typed for the first
    // can pass as theirs.
    expect(world.value().requiredData?.key).toContain('"outra"');
  });
});
