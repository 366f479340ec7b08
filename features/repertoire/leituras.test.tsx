/*
 * Plays reads of the repertoire against writes, using a fake server whose replies are held back
 * until a test releases them. A test changes the server's titles in place, starts reads through
 * the hooks or directly, and then chooses when each reply arrives. Hooks and direct calls share
 * one cache, so what one leaves there the other shows. The last test needs no server and checks
 * only how a list is paged.
 */
import { scope } from '@/core/data/test-scope';
import '@/session/test-phone-globals';

import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { ApiError, connectionFailed } from '@/core/api/errors';
import { createDataCache } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import { musicaDoDto, type Repertorio } from '@/core/data/repertoire';
import { servidorDeTeste } from '@/core/data/test-server';
import { cacheDoRepertorio } from '@/features/repertoire/cache-do-repertorio';
import { useRelerRepertorio, useRepertorio } from '@/features/repertoire/leituras';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import { usePaginacao } from '@/features/repertoire/lista/paginacao';
import { MemberResourcesContext } from '@/session/member-resources';

// The hooks are rendered without a navigator here, so the question of focus gets a fixed answer.
jest.mock('expo-router/react-navigation', () => ({ useIsFocused: () => true }));

const chave = louvorKeys.repertorio(scope, 'm');

/** A church whose answers wait until the test lets them go. */
function abrir() {
  // A cache for each call, so that no test starts with what another has read.
  const cache = createDataCache();
  // Shared with the tests, which change it in place to play somebody else's save. The position is
  // the id: `titulos[0]` is song '0'.
  const titulos = ['Santo'];
  // One entry for each request still unanswered, in order of arrival.
  const espera: (() => void)[] = [];
  const { api, enviados } = servidorDeTeste({
    'GET /api/ministerios/m/repertorio': () => {
      // As it stands when the request arrives.
      const reply = { musicas: titulos.map((titulo, id) => ({ id: String(id), titulo })) };
      // The reply is already built here, so a late release still delivers the old state: a request
      // that arrived at 'Santo' answers 'Santo' even after the title became 'Santo!'.
      return new Promise((resolve) => espera.push(() => resolve(reply)));
    },
  });
  const resources = { api, cache, scope };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MemberResourcesContext value={resources}>{children}</MemberResourcesContext>
  );
  // Waits until a request has arrived, then lets the oldest go. It also proves that a read was
  // started, since without one the wait fails.
  const responder = async () => {
    await waitFor(() => expect(espera).not.toHaveLength(0));
    await act(async () => espera.shift()?.());
  };
  return { cache, resources, titulos, enviados, responder, wrapper };
}

test('a read that began before a write does not undo it on the screen', async () => {
  const { cache, resources, titulos, enviados, responder, wrapper } = abrir();
  const { result, unmount } = renderHook(() => useRepertorio('m'), { wrapper });
  const mostradas = () => result.current?.data?.musicas.map(({ titulo }) => titulo);
  await responder();
  await waitFor(() => expect(mostradas()).toEqual(['Santo']));

  // The second read must have reached the server before the title changes below, or its reply
  // would carry the new title and prove nothing.
  act(() => void result.current?.refetch());
  await waitFor(() => expect(enviados()).toHaveLength(2));
  titulos[0] = 'Santo!';
  titulos.push('De outra pessoa');
  // Only the written song enters the cache. The other person's song is on the server alone, so the
  // screen shows one title until a later read.
  act(() => cacheDoRepertorio.musica(resources, 'm', musicaDoDto({ id: '0', titulo: 'Santo!' })));
  await waitFor(() => expect(mostradas()).toEqual(['Santo!']));
  // Lets the outdated read go, whose reply still says 'Santo'.
  await responder();
  expect(mostradas()).toEqual(['Santo!']);
  // What that read was for still comes.
  await responder();
  await waitFor(() => expect(mostradas()).toEqual(['Santo!', 'De outra pessoa']));

  act(() => cacheDoRepertorio.semMusica(resources, 'm', '0'));
  await waitFor(() => expect(mostradas()).toEqual(['De outra pessoa']));
  // Taking a song out of a repertoire that was not read must leave no entry, which could pass for
  // an empty repertoire.
  cacheDoRepertorio.semMusica(resources, 'outro', '0');
  expect(cache.getQueryData(louvorKeys.repertorio(scope, 'outro'))).toBeUndefined();
  unmount();
  cache.clear();
});

test('after a write the repertoire counts as old; it is read when nobody knows what became of it', async () => {
  const { cache, titulos, enviados, responder, wrapper } = abrir();
  const vazio: Repertorio = { musicas: [], classificacoes: [], pastas: [] };
  cache.setQueryData(chave, vazio);
  // The trash is seeded because marking goes by the beginning of the key: invalidating the
  // repertoire must reach it too.
  cache.setQueryData(louvorKeys.lixeira(scope, 'm'), []);
  const { result, unmount } = renderHook(() => useRelerRepertorio('m'), { wrapper });

  await result.current();
  // With a 422 the server has clearly refused, so the outcome is known and nothing is read.
  await result.current(new ApiError(422, 'Falta o título.'));
  expect(enviados()).toEqual([]);
  expect(cache.getQueryState(chave)?.isInvalidated).toBe(true);
  expect(cache.getQueryState(louvorKeys.lixeira(scope, 'm'))?.isInvalidated).toBe(true);

  // Not awaited yet: the read inside hangs until `responder` releases it, and awaiting here would
  // block the test.
  const releitura = result.current(connectionFailed('cut'));
  await responder();
  await releitura;
  expect(cache.getQueryData<Repertorio>(chave)?.musicas).toMatchObject([{ titulo: titulos[0] }]);
  unmount();
  cache.clear();
});

test('who sends back whole songs starts from what others have saved meanwhile', async () => {
  const { cache, resources, titulos, enviados, responder, wrapper } = abrir();
  cache.setQueryData(chave, { musicas: [], classificacoes: [], pastas: [] });
  const mostrar = (aoAbrir: boolean) =>
    renderHook(() => useRepertorio('m', { aoAbrir }), { wrapper });
  // The data was put in just now, which is new enough for a screen that only shows it.
  const lista = mostrar(false);
  expect(enviados()).toHaveLength(0);

  // Same entry, but read on opening all the same. `isFetchedAfterMount` tells the editor when its
  // data is no longer from before.
  const editor = mostrar(true);
  expect(editor.result.current?.isFetchedAfterMount).toBe(false);
  await responder();
  await waitFor(() => expect(editor.result.current?.isFetchedAfterMount).toBe(true));
  expect(editor.result.current?.data?.musicas).toMatchObject([{ titulo: 'Santo' }]);

  act(() => void editor.result.current?.refetch());
  await waitFor(() => expect(enviados()).toHaveLength(2));
  titulos[0] = 'Santo!';
  // Must not join the read under way, which took 'Santo' with it. The third request shows that it
  // started its own.
  const agora = lerRepertorioAgora(resources, 'm');
  await waitFor(() => expect(enviados()).toHaveLength(3));
  await responder();
  await responder();
  await expect(agora).resolves.toMatchObject({ musicas: [{ titulo: 'Santo!' }] });
  lista.unmount();
  editor.unmount();
  cache.clear();
});

test('a list grows by a page, however often it is asked to, and a new search begins anew', () => {
  const lista = (tamanho: number) => Array.from({ length: tamanho }, (_, i) => i);
  // Each render builds a new array, so the page count has to follow the search text and not the
  // identity of the list.
  const { result, rerender } = renderHook(
    ({ tamanho, busca }: { tamanho: number; busca: string }) => usePaginacao(lista(tamanho), busca),
    { initialProps: { tamanho: 65, busca: '' } },
  );
  // Two requests within one render count as one page: 30 become 60, not all 65.
  const mostrar = () =>
    act(() => {
      result.current.mostrarMais();
      result.current.mostrarMais();
    });
  mostrar();
  expect(result.current).toMatchObject({ itens: lista(60), temMais: true });
  // Somebody has added a song.
  rerender({ tamanho: 66, busca: '' });
  expect(result.current).toMatchObject({ itens: lista(60), total: 66 });
  // The first goes from 60 to the end at 66, the second finds nothing more to add.
  mostrar();
  mostrar();
  expect(result.current).toMatchObject({ itens: lista(66), temMais: false });
  rerender({ tamanho: 66, busca: 'a' });
  expect(result.current.itens).toHaveLength(30);
});
