/*
 * Drives the notification hook against a fake push library and checks which conversations it
 * opens, marks for rereading or keeps silent. The mocks write to module-level state: listeners are
 * stored by name so that a test can fire them by hand, pushed routes are collected, and reading
 * and asking share one permission flag. Nothing resets that state between tests, so the first test
 * relies on starting with the permission off and no load counted.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ApiClient } from '@/core/api/client';
import { createApiClient } from '@/core/api/client';
import { abrirCanal, porEmCima } from '@/core/data/conversa/open-channel';
import { createDataCache } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import { scope } from '@/core/data/test-scope';
import {
  destinoDaNotificacao,
  deveMostrar,
  pedirPermissaoNaPrimeiraConversa,
  useNotificacoesDoMembro,
} from '@/features/communication/push-notifications';

/**
 * The channel carries blanks while the expected routes and cache keys say 'geral', so trimming is
 * covered wherever this payload is used.
 */
const conversa = { tipo: 'conversa', ministerio_id: 'm1', canal: ' geral ' };
const notificacao = (identifier: string, data: unknown = conversa) => ({
  notification: { request: { identifier, content: { data } } },
});

/**
 * Jest hoists `jest.mock` above the other code and lets a factory refer to outer variables only if
 * their names start with `mock`, so these prefixes have to stay.
 */
const mockPush = { granted: false, loads: 0 };
const mockListeners: Record<string, (event: unknown) => void> = {};
const mockRoutes: unknown[] = [];

jest.mock('expo-router', () => ({ router: { push: (route: unknown) => mockRoutes.push(route) } }));
jest.mock('@/platform/push', () => {
  const listen = (name: string) => (listener: (event: unknown) => void) => {
    mockListeners[name] = listener;
    // Removing deletes the entry, which is how an empty `mockListeners` proves after unmounting
    // that no listener was left behind.
    return { remove: () => delete mockListeners[name] };
  };
  return {
    readPushPermission: async () => ({ granted: mockPush.granted, canAskAgain: true }),
    askPushPermission: async () => {
      mockPush.granted = true;
      return { granted: true, canAskAgain: true };
    },
    readPushToken: async () => 'aparelho',
    loadNotifications: async () => {
      mockPush.loads += 1;
      return {
        AndroidImportance: { HIGH: 6 },
        setNotificationHandler: () => {},
        setNotificationChannelAsync: async () => {},
        addNotificationResponseReceivedListener: listen('tap'),
        addNotificationReceivedListener: listen('received'),
        addPushTokenListener: listen('token'),
        // Has the same identifier as the first tap fired by hand below, so the launch conversation
        // must be opened once and not twice.
        getLastNotificationResponse: () => notificacao('abriu-o-app'),
        clearLastNotificationResponse: () => {},
      };
    },
  };
});

/**
 * A real 5 ms wait, long enough for the chained promises of the mocks to settle and for the
 * zero-delay timer that does the navigation to fire.
 */
const tick = () => act(() => new Promise((done) => setTimeout(done, 5)));

test('nothing is loaded before the permission, which the first conversation asks for', async () => {
  const sent: string[] = [];
  const api: ApiClient = createApiClient({
    baseUrl: 'https://igreja.example',
    fetchImpl: async (url, { method }) => {
      sent.push(`${method} ${new URL(url).pathname}`);
      return {
        ok: true,
        status: 204,
        statusText: '',
        headers: { get: () => null },
        text: async () => '',
        json: async () => null,
      };
    },
  });
  const { unmount } = renderHook(() => useNotificacoesDoMembro(api, undefined, undefined));
  await tick();
  expect(mockPush.loads).toBe(0);

  await pedirPermissaoNaPrimeiraConversa();
  await tick();
  expect(mockPush.loads).toBe(1);
  expect(sent).toEqual(['POST /api/me/dispositivos']);

  // The tap that launched the app is told a second time, then another one comes.
  mockListeners.tap?.(notificacao('abriu-o-app'));
  mockListeners.tap?.(notificacao('outra', { ...conversa, canal: 'escala:7' }));
  // Four taps have been told by now, counting the launch one. The repeated identifier and this one
  // without a conversation add no route, which leaves two.
  mockListeners.tap?.(notificacao('aviso', { tipo: 'aviso' }));
  await tick();
  const pathname = '/(member)/ministries/conversa';
  expect(mockRoutes).toEqual([
    { pathname, params: { ministerio: 'm1', canal: 'geral' } },
    { pathname, params: { ministerio: 'm1', canal: 'escala:7' } },
  ]);

  // Its conversation is where the member left the app.
  const sair = porEmCima('m1', 'geral');
  // The identifier is new, so the duplicate check lets it through; it is the conversation
  // registered as being on top that keeps the count at 2.
  mockListeners.tap?.(notificacao('da-que-ficou-aberta'));
  await tick();
  expect(mockRoutes).toHaveLength(2);
  sair();

  unmount();
  expect(mockListeners).toEqual({});
});

test('a message that is told silently makes its conversation read again: the live line may be dead', async () => {
  const cache = createDataCache();
  const pagina = (canal: string) => louvorKeys.mensagens(scope, 'm1', canal);
  const canais = ['geral', 'escala:7'];
  for (const canal of canais) cache.setQueryData(pagina(canal), {});
  const api = createApiClient({ baseUrl: scope.baseUrl });
  mockPush.granted = true;
  const { unmount } = renderHook(() => useNotificacoesDoMembro(api, cache, scope));
  await tick();
  // This listener gets the notification itself, while the tap listener gets a response that wraps
  // it.
  mockListeners.received?.(notificacao('recado').notification);
  const velhas = canais.filter((canal) => cache.getQueryState(pagina(canal))?.isInvalidated);
  expect(velhas).toEqual(['geral']);
  unmount();
  cache.clear();
});

test('only the channel that is open is kept silent', () => {
  const fechar = abrirCanal('m1', 'geral');
  expect(deveMostrar(conversa)).toBe(false);
  // The same channel name in another ministry is another conversation, so both ids have to match
  // for silence.
  expect(deveMostrar({ ...conversa, ministerio_id: 'm2' })).toBe(true);
  expect(deveMostrar({ tipo: 'aviso' })).toBe(true);
  fechar();
  expect(deveMostrar(conversa)).toBe(true);
});

test.each([
  [{ ...conversa, canal: 'Geral' }],
  [{ ...conversa, canal: 'geral2' }],
  [{ ...conversa, canal: 'culto:' }],
  [{ ...conversa, ministerio_id: ' ' }],
  [{ ...conversa, ministerio_id: 7 }],
  [null],
])('%j leads to no conversation', (dados) => {
  expect(destinoDaNotificacao(dados)).toBeUndefined();
});
