/*
 * Renders the resource hooks over a real data cache and a real API client; the app's lifecycle is
 * always replaced, and the network where a test needs replies. Each wrapper reads a `value` that
 * the test reassigns, so a new value followed by `rerender` is how the session changes. The tests
 * then look at which resources the hook hands out and what is left in the cache.
 */
import '@/session/test-phone-globals';

import { renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { createApiClient } from '@/core/api/client';
import { createDataCache } from '@/core/data/data-cache';
import { memberKeys } from '@/core/data/member-keys';
import { meDtoToUser } from '@/core/domain/user';
import {
  MemberResourcesContext,
  useMemberResources,
  useNativeAgenda,
  useNativeHome,
} from '@/session/member-resources';
import { SessionContext } from '@/session/session-provider';
import type { SessionContextValue } from '@/session/session-value';
import { SIGNED_OUT } from '@/session/test-world';

// The app counts as inactive and no listener is ever called, so no return to the front can set off
// a read here. `subscribe` must still give back a function, because the watcher calls it when it
// ends.
jest.mock('@/session/app-lifecycle', () => ({
  createAppLifecycle: () => ({ isActive: () => false, subscribe: () => () => {} }),
}));

/**
 * Each call makes a new client and a new cache. A test that has to keep those spreads its old
 * value and takes only `session` from a second call.
 */
const approved = (role: string): SessionContextValue => ({
  ...SIGNED_OUT,
  session: {
    kind: 'approved',
    profile: meDtoToUser({ id: 'ana', ativo: true, status_aprovacao: 'aprovado', roles: [role] }),
  },
  modes: ['member'],
  api: createApiClient({ baseUrl: 'https://igreja.example' }),
  cache: createDataCache(),
  sessionId: 'sessao',
});

/**
 * Must stand inside `SessionContext`, which `useMemberResources` reads, and around the readers,
 * which find the resources through the context.
 */
function Frame({ children }: { children: ReactNode }) {
  return <MemberResourcesContext value={useMemberResources()}>{children}</MemberResourcesContext>;
}

test('the resources stay the same until the identity changes, and then the old data go', () => {
  let value = approved('visitante');
  const { result, rerender } = renderHook(useMemberResources, {
    wrapper: ({ children }: { children: ReactNode }) => (
      <SessionContext value={value}>{children}</SessionContext>
    ),
  });
  const visitor = result.current;
  expect(visitor?.scope).toMatchObject({ userId: 'ana', sessionId: 'sessao', access: 'visitor' });
  // The key begins with the visitor's scope, so this entry is what the end of that identity has to
  // take away.
  if (visitor) value.cache?.setQueryData(memberKeys.home(visitor.scope), 1);

  // A new session object with the same person and access: the memo depends on the id and the
  // access, not on the object, so the watcher goes on and the entry stays.
  value = { ...value, session: approved('visitante').session };
  rerender({});
  expect(result.current).toBe(visitor);
  expect(value.cache?.getQueryCache().getAll()).toHaveLength(1);

  // Only the access changes, from visitor to member. That is enough for new resources, and the
  // layout effect's cleanup clears the old scope.
  value = { ...value, session: approved('membro').session };
  rerender({});
  expect(result.current?.scope.access).toBe('member');
  expect(value.cache?.getQueryCache().getAll()).toEqual([]);

  value = { ...value, api: null };
  rerender({});
  expect(result.current).toBeNull();
});

test('an open screen reads anew once the access has been confirmed again', async () => {
  const clientOf = (aviso: string) =>
    createApiClient({
      baseUrl: 'https://igreja.example',
      // Answers every path with the same body, whatever is asked.
      fetchImpl: async () =>
        Response.json({
          escalas: null,
          filhos: null,
          aniversariantes: null,
          banners: null,
          avisos: [{ id: 'a', titulo: aviso }],
        }),
    });
  let value = { ...approved('membro'), api: clientOf('antes') };
  const { result, rerender, unmount } = renderHook(() => useNativeHome()?.data?.avisos[0]?.titulo, {
    wrapper: ({ children }: { children: ReactNode }) => (
      <SessionContext value={value}>
        <Frame>{children}</Frame>
      </SessionContext>
    ),
  });
  await waitFor(() => expect(result.current).toBe('antes'));

  // The person, the access and the base URL stay the same, so the query key does too. Only the new
  // client makes new resources, and the emptied cache has no 'antes' left to show.
  value.cache?.clear();
  value = { ...value, api: clientOf('depois') };
  rerender({});
  await waitFor(() => expect(result.current).toBe('depois'));
  unmount();
});

// With no provider around them the context is null: the home query has no options, and the agenda
// is built from two empty lists. `ready` stays false because neither half has data.
test('outside the member area the readers have nothing and ask nothing', () => {
  const { result } = renderHook(() => ({ home: useNativeHome(), agenda: useNativeAgenda() }));
  expect(result.current).toMatchObject({
    home: undefined,
    agenda: { events: [], ready: false, error: null },
  });
});
