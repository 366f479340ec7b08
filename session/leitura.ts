import type { UseQueryResult } from '@tanstack/react-query';
import { useContext } from 'react';
import { type QueryOptions, readIfOld } from '@/core/data/data-cache';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';
import type { MemberResources } from '@/session/member-watcher';
import { useAoAparecer } from '@/session/use-ao-aparecer';

export type Leitura<T> = UseQueryResult<T>;

/**
 * Reads something of the member's, and again each time that the screen comes to the front and finds it
 * older than its `staleTime`: an hour in a pocket makes old data of it. Missing while there is nothing to
 * read: give no `montar` while a right is missing or not known yet. `Lida` shows it, with its waiting and
 * its failures.
 */
export function useLeitura<Reply, T = Reply>(
  montar: ((resources: MemberResources) => QueryOptions<T, Reply>) | null | undefined | false,
): Leitura<T> | undefined {
  const resources = useContext(MemberResourcesContext);
  const opcoes = montar && resources?.scope.access === 'member' ? montar(resources) : undefined;
  // The data's own time decides: what else tells their age is a timer, and Android stops those.
  useAoAparecer(() => {
    if (resources && opcoes) readIfOld(resources.cache, opcoes);
  });
  return useMemberQuery(opcoes && (() => opcoes));
}
