import { useContext } from 'react';
import type { ApiClient } from '@/core/api/client';
import { type QueryOptions, readIfOld } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { MemberResourcesContext } from '@/session/member-resources';
import { useAoAparecer } from '@/session/use-ao-aparecer';

/**
 * Reads again, each time the screen comes to the front, what is older by then than its `staleTime`. The
 * data's own time decides: what else tells their age is a timer, and Android stops those in the
 * background.
 */
export function useRelerAoAparecer<T>(
  opcoes: (api: ApiClient, scope: MemberScope) => readonly QueryOptions<T>[],
): void {
  const resources = useContext(MemberResourcesContext);
  useAoAparecer(() => {
    if (!resources) return;
    const { api, cache, scope } = resources;
    for (const cada of opcoes(api, scope)) readIfOld(cache, cada);
  });
}
