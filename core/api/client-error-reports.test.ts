/*
 * Drives the telemetry reporter with a recording transport and a clock that the tests set, and
 * checks which events leave and what their bodies hold. `reporting` builds a fresh reporter, so
 * what one test or table row has sent holds nothing back in another. The transport notes the
 * request and then fails, which also runs the path where a failed send is swallowed. It is called
 * before `report` returns, so the tests can look at `sent` without awaiting anything.
 */
import {
  type ClientErrorEvent,
  createTelemetryReporter,
  safeErrorName,
  type TelemetryContext,
} from '@/core/api/client-error-reports';
import { MissingSessionTokenError } from '@/core/api/mobile-api';
import type { HttpRequest } from '@/platform/http';

const CONTEXT: TelemetryContext = {
  baseUrl: 'https://igreja.test/base/',
  platform: 'android',
  osVersion: '14',
  appVersion: '1.2.0',
  buildNumber: 7,
};

const BOOT = { category: 'boot', stage: 'fonts', code: 'FONTS-LOAD-ERROR' };
/**
 * Neither this nor the handoff has a `code`: the reporter sets a fixed one for these two
 * categories.
 */
const EXCHANGE = { category: 'quorvane_exchange', stage: 'ticket', reason: 'deadline' };
const HANDOFF = { category: 'handoff', stage: 'entry', reason: 'started' };

function reporting(context: Partial<TelemetryContext> = {}) {
  const sent: { url: string; request: HttpRequest }[] = [];
  // An object rather than a number, so that a test can move the time after the reporter was built.
  const clock = { now: Date.UTC(2026, 0, 1) };
  const report = createTelemetryReporter(
    () => ({ ...CONTEXT, ...context }),
    async (url, request) => {
      sent.push({ url, request });
      throw new Error('sem conexão');
    },
    () => clock.now,
  );
  // With nothing sent, the text is 'undefined', which `JSON.parse` refuses, so a missing report
  // fails the test.
  const body = () => JSON.parse(String(sent.at(-1)?.request.body));
  return { report, sent, clock, body };
}

test('a report says what happened and nothing about a person', () => {
  const { report, sent } = reporting();
  report({
    category: 'auth_session',
    stage: 'bootstrap',
    code: 'BOOTSTRAP-HTTP-503',
    isSignedIn: true,
    clerkSession: false,
    tokenFailure: { reason: 'exception', errorName: 'TypeError' },
    errorName: 'Ana Souza',
    transportErrorName: 'NetworkError',
  });
  // The slash at the end of `baseUrl` must not turn into a double one.
  expect(sent[0]?.url).toBe('https://igreja.test/base/api/telemetry/client-errors');
  expect(sent[0]?.request).toMatchObject({ method: 'POST', redirect: 'error' });
  // Compared as text, so the order of the fields counts too. 'Ana Souza' is no known error name
  // and leaves no trace, and the build number 7 travels as a string.
  expect(sent[0]?.request.body).toBe(
    JSON.stringify({
      client: 'mobile',
      platform: 'android',
      osVersion: '14',
      appVersion: '1.2.0',
      buildNumber: '7',
      category: 'auth_session',
      code: 'BOOTSTRAP-HTTP-503',
      stage: 'bootstrap',
      message:
        'clerkSession=false tokenFailure=exception tokenError=TypeError transportError=NetworkError',
      isSignedIn: true,
      timestamp: '2026-01-01T00:00:00.000Z',
    }),
  );
});

// A row holds the case, the event, what differs from `CONTEXT`, and whether a request is expected.
// `toString` stands for the keys that plain objects inherit: a careless lookup would find it.
test.each<[string, ClientErrorEvent, Partial<TelemetryContext>, boolean]>([
  ['category, stage and code each by itself', { ...BOOT, category: 'auth_session' }, {}, true],
  ['a status that does not exist', { ...BOOT, code: 'BOOTSTRAP-HTTP-600' }, {}, false],
  ['a code in small letters', { ...BOOT, code: 'bootstrap-erro' }, {}, false],
  ['an unknown category', { ...BOOT, category: 'outra' }, {}, false],
  ['a reason for every stage', EXCHANGE, {}, true],
  ['a reason of another stage', { ...EXCHANGE, stage: 'marker', reason: 'issued' }, {}, false],
  ['an inherited key as stage', { ...EXCHANGE, stage: 'toString' }, {}, false],
  ['the handoff from Android', HANDOFF, {}, true],
  ['the handoff from elsewhere', HANDOFF, { platform: 'ios' }, false],
  ['a general report over http', BOOT, { baseUrl: 'http://igreja.test' }, true],
  ['a diagnostic over http', HANDOFF, { baseUrl: 'http://igreja.test' }, false],
  ['an address with a query', BOOT, { baseUrl: 'https://igreja.test/?' }, false],
  ['an address with a password', BOOT, { baseUrl: 'https://a:b@igreja.test' }, false],
  ['no address', BOOT, { baseUrl: '' }, false],
])('%s', (_case, event, context, goesOut) => {
  const { report, sent } = reporting(context);
  report(event);
  expect(sent).toHaveLength(goesOut ? 1 : 0);
});

test('the same report goes out once in 30 seconds, also after the clock went back', () => {
  const { report, sent, clock } = reporting();
  // Counted from the start, the reports come at 0, 10, 31 and -29 seconds. The second is held
  // back; the third is 31 seconds after the first; the fourth goes out because the remembered time
  // now lies in the future.
  for (const wait of [0, 10_000, 21_000, -60_000]) {
    clock.now += wait;
    report(BOOT);
  }
  expect(sent).toHaveLength(3);
});

// A version with too many or too few parts becomes 'unknown', but a build number that doesn't fit
// is left out of the JSON altogether.
test.each([
  ['14.0.1', 'osVersion', '14.0.1'],
  ['14.0.1.2', 'osVersion', 'unknown'],
  ['10.20.300', 'appVersion', '10.20.300'],
  ['1', 'appVersion', 'unknown'],
  ['123456', 'buildNumber', '123456'],
  ['1234567', 'buildNumber', undefined],
])('version %s as %s', (version, field, expected) => {
  const { report, body } = reporting({ [field]: version });
  report(BOOT);
  expect(body()[field]).toBe(expected);
});

test('of a record of the earlier platform only known facts travel, and only where they help', () => {
  const { report, body } = reporting();
  const shape = [
    'source=suite',
    'bytes=2147483648',
    'class=App.User',
    'id=1=2',
    'username=ana',
    'root_key=senha',
    'root_key=user_session',
    'suite1=group.br.quorvane',
    'source=suite',
    7,
  ];
  // What stays keeps its order, and the second 'source=suite' is dropped as a repeat.
  report({ ...EXCHANGE, stage: 'entry', reason: 'started', shape });
  expect(body().shape).toEqual([
    'source=suite',
    'class=App.User',
    'root_key=user_session',
    'suite1=group.br.quorvane',
  ]);
  // Another stage and reason make another key, so this report isn't held back as a repeat of the
  // one before.
  report({ ...EXCHANGE, shape });
  expect(body().shape).toBeUndefined();
});

test('only known error names are named', () => {
  // Even looking at the name of this one throws; the answer must still be a plain 'UnknownError'.
  const hostile = Object.defineProperty({}, 'name', {
    get() {
      throw new Error('x');
    },
  });
  const failures = [
    new TypeError(),
    new MissingSessionTokenError(),
    { name: 'Ana' },
    'x',
    null,
    hostile,
  ];
  expect(failures.map(safeErrorName)).toEqual([
    'TypeError',
    'ApiError',
    'UnknownError',
    'UnknownError',
    'UnknownError',
    'UnknownError',
  ]);
});
