import type { UseQueryResult } from '@tanstack/react-query';
import { useContext } from 'react';
import { type QueryOptions, readIfOld } from '@/core/data/data-cache';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';
import type { MemberResources } from '@/session/member-watcher';
import { useAoAparecer } from '@/session/use-ao-aparecer';

type Montar<T, Reply> =
  ((resources: MemberResources) => QueryOptions<T, Reply>) | null | undefined | false;

/**
 * How to read something of the member's. Give no `montar` while a right is missing or not known
 * yet: then nothing is read.
 */
function useOpcoes<Reply, T = Reply>(montar: Montar<T, Reply>): QueryOptions<T, Reply> | undefined {
  const resources = useContext(MemberResourcesContext);
  return montar && resources?.scope.access === 'member' ? montar(resources) : undefined;
}

export type Leitura<T> = UseQueryResult<T>;

/**
 * Reads something of the member's, and again each time that the screen comes to the front and finds it
 * older than its `staleTime`: an hour in a pocket makes old data of it. Missing while there is nothing to
 * read. `Lida` shows it, with its waiting and its failures.
 */
export function useLeitura<Reply, T = Reply>(montar: Montar<T, Reply>): Leitura<T> | undefined {
  const resources = useContext(MemberResourcesContext);
  const opcoes = useOpcoes(montar);
  // The data's own time decides: what else tells their age is a timer, and Android stops those.
  useAoAparecer(() => {
    if (resources && opcoes) readIfOld(resources.cache, opcoes);
  });
  return useMemberQuery(opcoes && (() => opcoes));
}
