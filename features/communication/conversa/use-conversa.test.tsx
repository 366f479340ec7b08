import '@/session/test-phone-globals';

import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { AppState } from 'react-native';
import { createDataCache } from '@/core/data/data-cache';
import { estaAberto } from '@/core/data/open-channel';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { useConversa } from '@/features/communication/conversa/use-conversa';
import { MemberResourcesContext } from '@/session/member-resources';

let mockNaFrente = true;
jest.mock('expo-router/react-navigation', () => ({ useIsFocused: () => mockNaFrente }));

const MENSAGENS = '/api/ministerios/louvor/conversas/geral/mensagens?limite=50';
const LIDA = 'POST /api/ministerios/louvor/conversas/geral/lida';

test('only the conversation on top is open and marks what it shows; coming back to it reads anew', async () => {
  const mensagens = [{ id: 'm1', criada_em: '2027-03-10T10:00:00Z' }];
  const { api, pedidos } = servidorDeTeste({
    [`GET ${MENSAGENS}`]: () => mensagens,
    [LIDA]: () => null,
  });
  AppState.currentState = 'active';
  const cache = createDataCache();
  const recursos = { api, cache, scope };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MemberResourcesContext value={recursos}>{children}</MemberResourcesContext>
  );
  const { rerender, unmount } = renderHook(() => useConversa('louvor', 'geral'), { wrapper });
  const assentar = () => act(() => new Promise((pronto) => setTimeout(pronto, 700)));
  const lidas = () => pedidos.filter(({ pedido }) => pedido === LIDA).map(({ body }) => body);

  await assentar();
  expect(estaAberto('louvor', 'geral')).toBe(true);
  expect(lidas()).toEqual([{ ate: '2027-03-10T10:00:00Z' }]);

  // A notification has opened another conversation over it.
  mockNaFrente = false;
  rerender(undefined);
  mensagens.push({ id: 'm2', criada_em: '2027-03-10T10:05:00Z' });
  await act(() => cache.invalidateQueries());
  await assentar();
  expect([estaAberto('louvor', 'geral'), lidas().length]).toEqual([false, 1]);

  mockNaFrente = true;
  mensagens.push({ id: 'm3', criada_em: '2027-03-10T10:06:00Z' });
  rerender(undefined);
  await assentar();
  expect(estaAberto('louvor', 'geral')).toBe(true);
  expect(lidas().at(-1)).toEqual({ ate: '2027-03-10T10:06:00Z' });
  unmount();
  expect(estaAberto('louvor', 'geral')).toBe(false);
  cache.clear();
});
