/*
 * Exercises the arrival of a session and the upkeep of a grant against a test church that is
 * started anew for each test, with plain objects in place of the phone's native module. One helper
 * builds an installation whose sign-in merely flips a flag, another a phone that remembers the
 * owner of its grant. Both write their reports to one shared list, emptied before each test, so
 * the tests can check the order of events as well as the outcome.
 */
import { createPlayHandoff } from '@/features/distribution/handoff/arrival';
import { createGrantSync, syncHandoffGrant } from '@/features/distribution/handoff/grant';
import type { GrantState, OrvuAndroidHandoff } from '@/features/distribution/handoff/native';
import { requestHandoffGrant, requestHandoffToken } from '@/features/distribution/handoff/requests';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';
import type { HttpTransport } from '@/platform/http';

/**
 * Has to be https because handoffUrl asks for that scheme; naIgreja then swaps this prefix for the
 * address of the running test church.
 */
const BASE = 'https://igreja.example';

let igreja: TestChurch;
let relatos: string[];
beforeEach(async () => {
  igreja = await startTestChurch();
  relatos = [];
});
afterEach(() => igreja.stop());

const report = ({ stage, reason }: { stage: string; reason: string }) => {
  relatos.push(`${stage} ${reason}`);
};

/** To the church of this test, which has no certificate. */
const naIgreja: HttpTransport = (url, { redirect, ...pedido }) =>
  fetch(url.replace(BASE, igreja.url), { ...pedido, redirect });

/**
 * Signs a member in and asks the test church for a genuine token. The reports of this preparation
 * are dropped, so relatos begins with the arrival itself.
 */
async function pedirToken(quem = 'ana') {
  const { client } = await igreja.entrar(quem);
  const token = await requestHandoffToken({
    baseUrl: BASE,
    getToken: client.getToken,
    fetch: naIgreja,
    report: () => {},
  });
  if (!token) throw new Error('no token');
  return token;
}

type Celular = Partial<Pick<OrvuAndroidHandoff, 'getInstallReferrer' | 'queryHandoffProvider'>>;

/**
 * Passing null means a phone without the native module. Otherwise the defaults describe a phone
 * with nothing to offer, and the spread comes last so that a test overrides just the calls it
 * cares about.
 */
function instalar(celular: Celular | null, opcoes: { variant?: 'play' | 'sideload' } = {}) {
  const ausente = Object.assign(new Error('x'), { code: 'ERR_HANDOFF_NOT_INSTALLED' });
  const native: OrvuAndroidHandoff = {
    getInstallReferrer: async () => null,
    queryHandoffProvider: () => Promise.reject(ausente),
    handoffGrantState: async () => null,
    setHandoffGrant: async () => undefined,
    ...celular,
  };
  const passagem = createPlayHandoff({
    platform: 'android',
    variant: opcoes.variant ?? 'play',
    loadNative: () => (celular ? native : null),
    report,
  });
  // Ties redeem to hasSession as a real sign-in would: after either redeem or entrarAMao, the
  // arrival code sees a session.
  let dentro = false;
  const redeem = jest.fn(async (_ticket: string) => {
    dentro = true;
    return true;
  });
  return {
    redeem,
    entrarAMao: () => {
      dentro = true;
    },
    comecar: (fetchImpl: HttpTransport = naIgreja) =>
      passagem.start({ baseUrl: BASE, fetch: fetchImpl, hasSession: () => dentro, redeem }),
  };
}

test('a token that came with the store signs in, once for each start of the app', async () => {
  const token = await pedirToken();
  const app = instalar({ getInstallReferrer: async () => `handoff=${token}` });
  // The second start comes before the first has finished and gets the same promise: two answers of
  // true, but a single exchange and a single redeem.
  await expect(Promise.all([app.comecar(), app.comecar()])).resolves.toEqual([true, true]);
  expect(app.redeem).toHaveBeenCalledTimes(1);
  expect(relatos).toEqual([
    'entry started',
    'referrer token_found',
    'exchange issued',
    'activation success',
  ]);
});

test('one that is refused leaves the way by the other installation', async () => {
  const token = await pedirToken();
  const app = instalar({
    // Well formed, with h1_ and 43 characters, so it gets past the format check and it is the
    // church that refuses it.
    getInstallReferrer: async () => `handoff=h1_${'x'.repeat(43)}`,
    queryHandoffProvider: async () => token,
  });
  await expect(app.comecar()).resolves.toBe(true);
  expect(relatos).toEqual([
    'entry started',
    'referrer token_found',
    'exchange denied',
    'provider token_found',
    'exchange issued',
    'activation success',
  ]);
});

test('somebody who signs in by hand while the ticket is on its way stays', async () => {
  const token = await pedirToken();
  const app = instalar({ getInstallReferrer: async () => `handoff=${token}` });
  const devagar: HttpTransport = async (url, pedido) => {
    // The sign-in by hand falls after the church has answered and before the arrival code sees the
    // reply. That is the gap which the second session check in attempt covers.
    const resposta = await naIgreja(url, pedido);
    app.entrarAMao();
    return resposta;
  };
  await expect(app.comecar(devagar)).resolves.toBe(true);
  expect(app.redeem).not.toHaveBeenCalled();
  expect(relatos.at(-1)).toBe('entry session_present');
});

const negado = Object.assign(new Error('x'), { code: 'ERR_HANDOFF_DENIED' });
/**
 * Builds a transport that ignores the request. The Response is made inside the inner function
 * because a body can be read only once.
 */
const responder =
  (body: string | null, init?: ResponseInit): HttpTransport =>
  async () =>
    new Response(body, init);
const comToken = { getInstallReferrer: async () => `handoff=h1_${'x'.repeat(43)}` };

// Each row gives a name, a phone, a transport and the reports expected after "entry started"; an
// undefined transport falls back to naIgreja. The mapped rows share one well-formed token and
// differ in the reply alone: status 503 should give "exchange http_5xx", followed by the provider
// being asked. The long ticket has 4097 characters, one more than is accepted.
test.each<[string, Celular | null, HttpTransport | undefined, string[]]>([
  ['no module', null, undefined, ['referrer module_missing']],
  ['no other installation', {}, undefined, ['provider not_installed']],
  [
    'a referrer without a token',
    { getInstallReferrer: async () => 'utm_source=x' },
    undefined,
    ['referrer no_token', 'provider not_installed'],
  ],
  [
    'a referrer that can’t be read',
    {
      // The same error on both roads: the referrer road ignores its code and says "unavailable",
      // while the provider road translates it to "denied".
      getInstallReferrer: () => Promise.reject(negado),
      queryHandoffProvider: () => Promise.reject(negado),
    },
    undefined,
    ['referrer unavailable', 'provider denied'],
  ],
  ['nonsense', { queryHandoffProvider: async () => 'h1_x' }, undefined, ['provider empty']],
  ...(
    [
      ['a blank ticket', responder('{"ticket":" "}'), 'invalid_ticket'],
      ['a ticket too long', responder(`{"ticket":"${'x'.repeat(4097)}"}`), 'invalid_ticket'],
      ['no JSON', responder('<p>'), 'invalid_json'],
      [
        'refused for now',
        responder(null, { status: 401, headers: { 'X-Handoff-Outcome': 'retryable' } }),
        'retryable',
      ],
      ['too many', responder(null, { status: 429 }), 'rate_limited'],
      ['an error', responder(null, { status: 503 }), 'http_5xx'],
      ['no line', () => Promise.reject(new Error('cut')), 'transport'],
    ] as const
  ).map(
    ([nome, transporte, razao]) =>
      [
        nome,
        comToken,
        transporte,
        ['referrer token_found', `exchange ${razao}`, 'provider not_installed'],
      ] as [string, Celular, HttpTransport, string[]],
  ),
])('without a session to take over: %s', async (_nome, celular, transporte, esperados) => {
  const app = instalar(celular);
  await expect(app.comecar(transporte)).resolves.toBe(false);
  expect(app.redeem).not.toHaveBeenCalled();
  expect(relatos).toEqual(['entry started', ...esperados]);
});

test('an installation from a file takes nothing over', async () => {
  // This phone does offer a token, so it is the variant alone that stops the run, before "entry
  // started" is reported.
  await expect(instalar(comToken, { variant: 'sideload' }).comecar()).resolves.toBe(false);
  expect(relatos).toEqual(['entry variant_other']);
});

/** The phone's store for a grant, and a sync for whoever is signed in by then. */
function cofre(inicial: GrantState | null = null) {
  let estado = inicial;
  let quem: string | null = 'ana';
  // One queue for the whole phone, so calls of acertar run in the order they were made.
  const naVez = createGrantSync();
  const native: OrvuAndroidHandoff = {
    getInstallReferrer: async () => null,
    queryHandoffProvider: async () => null,
    handoffGrantState: async () => estado,
    setHandoffGrant: async (_concessao, _origem, owner) => {
      // Every stored grant is dated 1000, whatever time the sync was given; the ages in the tests
      // count from there.
      estado = owner ? { owner, updatedAt: 1000 } : null;
    },
  };
  return {
    dono: () => estado?.owner,
    entrar: (novo: string | null) => {
      quem = novo;
    },
    acertar: (request = async (): Promise<string | undefined> => 'c1_x', now = 1000) => {
      // The member is fixed when acertar is called, not when the queue gets to it. If quem changes
      // in between, isCurrent turns false and the grant isn't stored.
      const userId = quem;
      const isCurrent = () => quem === userId;
      return naVez(() =>
        syncHandoffGrant({ native, userId, baseUrl: BASE, now, request, report, isCurrent }),
      );
    },
  };
}

test('a grant is the member’s who is signed in: kept for a day, given to the next one, and cleared', async () => {
  const celular = cofre();
  const { client } = await igreja.entrar('ana');
  const pedir = jest.fn(() =>
    requestHandoffGrant({ baseUrl: BASE, getToken: client.getToken, fetch: naIgreja, report }),
  );
  await celular.acertar(pedir);
  // At 2000 the grant is 1000 ms old, well within the day, so nothing is requested or reported.
  await celular.acertar(pedir, 2000);
  expect(pedir).toHaveBeenCalledTimes(1);
  // Exactly 24 hours old: the age must be below GRANT_REFRESH_MS to be kept, so the limit itself
  // already renews.
  await celular.acertar(pedir, 1000 + 24 * 3_600_000);
  expect(pedir).toHaveBeenCalledTimes(2);
  celular.entrar('davi');
  // The age is back to 0 here, so it is the change of owner alone that brings a new request.
  await celular.acertar(pedir);
  expect(celular.dono()).toBe('davi');
  celular.entrar(null);
  await celular.acertar(pedir);
  expect(celular.dono()).toBeUndefined();
  // Four reports for five calls, because the sync at 2000 returned silently.
  expect(relatos).toEqual(['grant stored', 'grant stored', 'grant stored', 'grant cleared']);
});

test('a sign-out while a grant is asked for leaves none behind', async () => {
  const celular = cofre();
  // Replaced by the resolver of the pending request, so the test decides when the grant arrives.
  let responderAgora = (_concessao: string) => {};
  const pedida = celular.acertar(
    () =>
      new Promise((resolve) => {
        responderAgora = resolve;
      }),
  );
  // Lets the queue reach the request first; until then responderAgora is still the empty function.
  await new Promise((r) => setTimeout(r, 5));
  celular.entrar(null);
  const saida = celular.acertar();
  // The grant for ana arrives after she has left: isCurrent keeps it from being stored, and the
  // queued second sync finds no owner to clear.
  responderAgora('c1_da-ana');
  await Promise.all([pedida, saida]);
  expect(celular.dono()).toBeUndefined();
});
