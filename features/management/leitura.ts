import type { UseQueryResult } from '@tanstack/react-query';
import { useContext } from 'react';
import { type QueryOptions, readOnceMore } from '@/core/data/data-cache';
import { memberKeys } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';
import type { MemberResources } from '@/session/member-watcher';

type Chave = readonly unknown[];

/**
 * How to read something of the member's. Give no `montar` while a right is missing or not known
 * yet: then nothing is read.
 */
export function useOpcoes<T>(
  montar: ((resources: MemberResources) => QueryOptions<T>) | null | undefined | false,
): QueryOptions<T> | undefined {
  const resources = useContext(MemberResourcesContext);
  return montar && resources?.scope.access === 'member' ? montar(resources) : undefined;
}

/** Both are missing as long as there is nothing to read. */
export type Consulta<T> = {
  readonly result: UseQueryResult<T> | undefined;
  /** Reads again; never rejects. */
  readonly observer: Pick<UseQueryResult<T>, 'refetch'> | undefined;
};

export function useConsulta<T>(opcoes: QueryOptions<T> | undefined): Consulta<T> {
  const result = useMemberQuery(opcoes && (() => opcoes));
  return { result, observer: result };
}

/**
 * Reads again what a change in a ministry can show in: all of the ministry, the home and whatever
 * hangs below the extra keys. Ends when what the screens show has been read; never rejects.
 */
export function useReler(
  ministerioId: string,
  outrasChaves: readonly Chave[] = [],
): () => Promise<void> {
  const resources = useContext(MemberResourcesContext);
  return async () => {
    if (!resources) return;
    const { cache, scope } = resources;
    const chaves = [
      ministryShellKeys.ministry(scope, ministerioId),
      memberKeys.home(scope),
      ...outrasChaves,
    ];
    await Promise.all(chaves.map((queryKey) => readOnceMore(cache, queryKey)));
  };
}
