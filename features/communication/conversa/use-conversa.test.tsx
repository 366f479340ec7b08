/*
 * Tries `useConversa` and `lerAntigas` with a server whose answers are functions, so that a test
 * can change what the church has between two requests. The first test moves the screen in and out
 * of focus and follows the marks that were posted. The second calls `lerAntigas` on a cache filled
 * by hand and clears the conversation in the middle of its request.
 */
import '@/session/test-phone-globals';

import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { AppState } from 'react-native';
import { aplicarEventoNoCache } from '@/core/data/conversa/conversation-live';
import { paginaEm } from '@/core/data/conversa/conversation-reads';
import { estaAberto } from '@/core/data/conversa/open-channel';
import { createDataCache } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { lerAntigas, useConversa } from '@/features/communication/conversa/use-conversa';
import { MemberResourcesContext } from '@/session/member-resources';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use an outer variable only if the
 * name begins with "mock". It is read at each render, so a change shows only after `rerender`.
 */
let mockNaFrente = true;
jest.mock('expo-router/react-navigation', () => ({ useIsFocused: () => mockNaFrente }));

const MENSAGENS = '/api/ministerios/louvor/conversas/geral/mensagens?limite=50';
const LIDA = 'POST /api/ministerios/louvor/conversas/geral/lida';

test('only the conversation on top is open and marks what it shows; coming back to it reads anew', async () => {
  // The server answers with this same array: a push is a new message at the church, which the
  // phone doesn't know until it reads again.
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
  // Outlasts the 400 ms that `useMarcarLida` waits before it marks, with room for the requests.
  const assentar = () => act(() => new Promise((pronto) => setTimeout(pronto, 700)));
  const lidas = () => pedidos.filter(({ pedido }) => pedido === LIDA).map(({ body }) => body);

  await assentar();
  expect(estaAberto('louvor', 'geral')).toBe(true);
  expect(lidas()).toEqual([{ ate: '2027-03-10T10:00:00Z' }]);

  // A notification has opened another conversation over it.
  mockNaFrente = false;
  rerender(undefined);
  mensagens.push({ id: 'm2', criada_em: '2027-03-10T10:05:00Z' });
  // Brings m2 into the cache though the screen is covered, so the missing second mark is due to
  // the focus and not to an unknown message.
  await act(() => cache.invalidateQueries());
  await assentar();
  expect([estaAberto('louvor', 'geral'), lidas().length]).toEqual([false, 1]);

  mockNaFrente = true;
  // Nothing invalidates the cache after this push. A mark up to m3 therefore proves that coming
  // back has read anew.
  mensagens.push({ id: 'm3', criada_em: '2027-03-10T10:06:00Z' });
  rerender(undefined);
  await assentar();
  expect(estaAberto('louvor', 'geral')).toBe(true);
  // Only the last mark is looked at, since one for m2 may come before it if the reading takes
  // long.
  expect(lidas().at(-1)).toEqual({ ate: '2027-03-10T10:06:00Z' });
  unmount();
  expect(estaAberto('louvor', 'geral')).toBe(false);
  cache.clear();
});

test('older messages that are cleared while they are on their way arrive without their texts', async () => {
  const cache = createDataCache();
  // In the server's form, with `criada_em`; `nova` below goes straight into the cache and has the
  // form used there.
  const antiga = { id: 'm1', criada_em: '2027-03-10T09:00:00Z', texto: 'segredo', apagada: false };
  const nova = { id: 'm2', criadaEm: '2027-03-10T10:00:00Z', texto: 'oi' };
  cache.setQueryData(louvorKeys.mensagens(scope, 'louvor', 'geral'), {
    mensagens: [nova],
    temMais: true,
  });
  const { api } = servidorDeTeste({
    // `lerAntigas` asks for what came before m2, the first message of the page, with the colons of
    // its instant encoded.
    [`GET ${MENSAGENS.replace('?', '?antes=2027-03-10T10%3A00%3A00Z&')}`]: () => {
      // Copied before the clearing, so the first answer still carries the text.
      const resposta = [{ ...antiga }];
      // Clears only once. The clearing makes `lerAntigas` see other `exclusoes` and ask again; if
      // each request cleared anew, it would never end.
      if (!antiga.apagada) {
        Object.assign(antiga, { apagada: true, texto: '' });
        aplicarEventoNoCache(cache, scope, 'louvor', { tipo: 'conversa_limpa', canal: 'geral' });
      }
      return resposta;
    },
  });
  const conversa = { api, cache, scope, ministryId: 'louvor', canal: 'geral' };
  await lerAntigas(conversa);
  // The text is empty because the first answer was dropped and the second, read after the
  // clearing, was added.
  expect(paginaEm(cache, conversa)?.mensagens[0]).toMatchObject({ id: 'm1', texto: '' });
  cache.clear();
});
