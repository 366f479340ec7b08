import { useContext } from 'react';
import type { ApiClient } from '@/core/api/client';
import { type QueryOptions, readOnceMore } from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { type Exigencia, temDireito } from '@/features/management/direito';
import { useGestao } from '@/features/management/gestao';
import { type Leitura, useLeitura } from '@/session/leitura';
import { MemberResourcesContext } from '@/session/member-resources';

type Chave = readonly unknown[];

type Opcoes<T, Reply> = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
) => QueryOptions<T, Reply>;

/**
 * What only those read who have the right in a ministry; for anybody else nothing is asked, as the server
 * would refuse it or send what belongs to the whole church.
 */
export function useLeituraDaGestao<Reply, T = Reply>(
  ministerioId: string,
  opcoes: Opcoes<T, Reply>,
  exige?: Exigencia,
): Leitura<T> | undefined {
  const { gestao } = useGestao(ministerioId);
  return useLeitura(
    temDireito(gestao, exige) && (({ api, scope }) => opcoes(api, scope, ministerioId)),
  );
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
    await watcherGroupOf(cache).look();
    const chaves = [
      ministryShellKeys.ministry(scope, ministerioId),
      memberKeys.home(scope),
      ...outrasChaves,
    ];
    await Promise.all(chaves.map((queryKey) => readOnceMore(cache, queryKey)));
  };
}
