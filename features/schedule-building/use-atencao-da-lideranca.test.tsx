/*
 * Runs `useAtencaoDaLideranca` against a test server that knows a single address: January of
 * ministry "b". The other readings fail, which shows how the hook treats ministries that were read
 * in part or not at all.
 */
import { scope } from '@/core/data/test-scope';
import '@/session/test-phone-globals';

import { renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { createDataCache } from '@/core/data/data-cache';
import { mapMinistrySummaryDto } from '@/core/data/ministries';
import { servidorDeTeste } from '@/core/data/test-server';
import { useAtencaoDaLideranca } from '@/features/schedule-building/use-atencao-da-lideranca';
import { MemberResourcesContext } from '@/session/member-resources';

jest.mock('expo-router/react-navigation', () => ({ useIsFocused: () => true }));
// So late in December, the next month falls in another year: the hook must ask for 2025-12 and
// 2026-01.
jest.mock('@/session/use-church-today', () => ({ useChurchToday: () => '2025-12-28' }));

test('a ministry shows with the months that could be read, and not without any', async () => {
  const culto = { evento_id: 'e', data: '2026-01-04', situacao: 'vazio', itens: [] };
  const { api, enviados } = servidorDeTeste({
    'GET /api/ministerios/b/escalas/mes?mes=2026-01': () => ({ cultos: [culto], equipe: [] }),
  });
  const resources = { api, cache: createDataCache(), scope };
  const { result, rerender, unmount } = renderHook(
    ({ ids }: { ids: string[] }) =>
      useAtencaoDaLideranca(ids.map((id) => mapMinistrySummaryDto({ id }))),
    {
      initialProps: { ids: ['a', 'b'] },
      wrapper: ({ children }: { children: ReactNode }) => (
        <MemberResourcesContext value={resources}>{children}</MemberResourcesContext>
      ),
    },
  );
  expect(result.current).toEqual({ itens: [], carregando: true });
  await waitFor(() => expect(result.current.carregando).toBe(false));
  // "b" shows with January alone; "a" has no month that could be read and is left out.
  expect(result.current.itens).toMatchObject([
    { ministerio: { id: 'b' }, atencao: { semEscala: [{ eventoId: 'e' }] } },
  ]);
  // Two ministries times two months, each asked for once, failures included.
  expect(enviados()).toHaveLength(4);
  // With no ministries there is nothing to wait for, so loading ends at once.
  rerender({ ids: [] });
  expect(result.current).toEqual({ itens: [], carregando: false });
  unmount();
  resources.cache.clear();
});
