/*
 * Runs a mounted query and `useReler` on one shared cache, with each reply held back until the
 * test lets it go. The record is written between the first request and its reply, which is when a
 * list could end up showing the older state.
 */
import { scope } from '@/core/data/test-scope';
import '@/session/test-phone-globals';

import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { createDataCache } from '@/core/data/data-cache';
import { ministryShellKeys } from '@/core/data/ministries';
import { servidorDeTeste } from '@/core/data/test-server';
import { useReler } from '@/features/management/leitura';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';

test('what is written while a list is first being read shows in it', async () => {
  const { api } = servidorDeTeste({});
  const resources = { api, cache: createDataCache(), scope };
  const livro = ['Oferta'];
  const respostas: (() => void)[] = [];
  const { result, unmount } = renderHook(
    () => {
      const lido = useMemberQuery(() => ({
        queryKey: [...ministryShellKeys.ministry(scope, 'm'), 'livro'],
        queryFn: () => {
          // As it stands when the request arrives.
          const agora = [...livro];
          // Leaves the resolver outside, so that the test decides when this reply arrives.
          return new Promise<string[]>((pronto) => respostas.push(() => pronto(agora)));
        },
        staleTime: 60_000,
      }));
      return { lido, reler: useReler('m') };
    },
    {
      wrapper: ({ children }: { children: ReactNode }) => (
        <MemberResourcesContext value={resources}>{children}</MemberResourcesContext>
      ),
    },
  );
  await waitFor(() => expect(respostas).toHaveLength(1));
  // The first request has already copied `['Oferta']`: only a second one can bring this entry.
  livro.push('Cabos');
  act(() => void result.current.reler());
  await act(async () => respostas[0]?.());
  // Without a second request this does nothing, and the expectation below runs out of time on
  // `['Oferta']`.
  await act(async () => respostas[1]?.());
  await waitFor(() => expect(result.current.lido?.data).toEqual(['Oferta', 'Cabos']));
  unmount();
  resources.cache.clear();
});
