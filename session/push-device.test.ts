/*
 * Follows a phone's push registration through sign-in and sign-out, against a test church that
 * records the requests and a mocked push platform that counts dropped tokens. The module under
 * test keeps its state between tests, so each test begins with `start`, which signs out whoever is
 * left before it resets the counters.
 */
import { createMobileApi, type MobileApi } from '@/core/api/mobile-api';
import { registrarAparelho, removerAparelhoAntesDeSair } from '@/session/push-device';
import { createTestChurch, settle } from '@/session/test-world';

const mockPush = { granted: true, dropped: 0, shown: 0 };
jest.mock('@/platform/push', () => ({
  readPushPermission: async () => ({ granted: mockPush.granted, canAskAgain: false }),
  // The colon and the slash show that the token is encoded in the path of the DELETE.
  readPushToken: async () => 'aparelho:1/2',
  dropPushToken: async () => {
    mockPush.dropped += 1;
  },
  clearNotifications: async () => {
    mockPush.shown = 0;
  },
}));

let mobile: MobileApi | undefined;

async function start() {
  // Whoever was here before leaves.
  await removerAparelhoAntesDeSair(undefined);
  // Signing out returns before the token is dropped; a drop that ended after the reset below would
  // count for the next test.
  await settle();
  Object.assign(mockPush, { granted: true, dropped: 0, shown: 3 });
  const church = createTestChurch();
  mobile = createMobileApi({
    baseUrl: 'https://igreja.example',
    getToken: () => 'token-ana',
    fetchImpl: church.fetchImpl,
  });
  const calls = () => church.requests.map(({ method, path }) => `${method} ${path}`);
  return { church, api: mobile.api, calls };
}

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());
afterEach(() => mobile?.dispose());

test('a removal that the server confirms is enough, and no message stays on the phone', async () => {
  const { api, calls } = await start();
  await registrarAparelho(api);
  // The token is known by now, so this call ends without a second POST.
  await registrarAparelho(api);
  await removerAparelhoAntesDeSair(api);
  await settle();
  expect(calls()).toEqual([
    'POST /api/me/dispositivos',
    'DELETE /api/me/dispositivos/aparelho%3A1%2F2',
  ]);
  expect([mockPush.dropped, mockPush.shown]).toEqual([0, 0]);
});

test.each([
  ['refuses', async () => ({ status: 500 })],
  ['keeps silent', () => new Promise<never>(() => {})],
])('where the server %s, the phone drops its token', async (_, answer) => {
  const { church, api } = await start();
  await registrarAparelho(api);
  church.answer('DELETE /api/me/dispositivos/aparelho%3A1%2F2', answer);
  // The silent server would otherwise hold the sign-out for the default 2500 ms.
  await removerAparelhoAntesDeSair(api, 20);
  await settle();
  expect(mockPush.dropped).toBe(1);
});

test.each([
  [true, 1],
  [false, 0],
])('without a client and with the permission %s it drops %i tokens', async (granted, dropped) => {
  const { church } = await start();
  // With no registration known in this run, the permission alone decides whether a token is
  // dropped.
  mockPush.granted = granted;
  await removerAparelhoAntesDeSair(undefined);
  await settle();
  expect(mockPush.dropped).toBe(dropped);
  expect(church.requests).toEqual([]);
});

test('a registration that ends after the sign-out does not count for the next member', async () => {
  const { church, api, calls } = await start();
  let answer = () => {};
  church.answer(
    'POST /api/me/dispositivos',
    () =>
      new Promise((resolve) => {
        answer = () => resolve({});
      }),
  );
  const registration = registrarAparelho(api);
  await settle();
  // The POST is still open, so there is no known token to remove at the server, and the phone
  // drops its own instead.
  await removerAparelhoAntesDeSair(api);
  answer();
  await registration;
  expect(mockPush.dropped).toBe(1);

  church.answer('POST /api/me/dispositivos');
  // Had the late answer been taken as this member's registration, this call would return early and
  // the second POST would be missing.
  await registrarAparelho(api);
  expect(calls()).toEqual(['POST /api/me/dispositivos', 'POST /api/me/dispositivos']);
});
