import type { UseQueryResult } from '@tanstack/react-query';
import { useEffect } from 'react';
import type { QueryOptions } from '@/core/data/data-cache';
import { useMinistryShell } from '@/features/ministry-shell/context';
import { useMemberQuery } from '@/session/member-resources';

/** Something that an open ministry shows, read again whenever one of the tables changes. */
export function useLeituraAoVivo<T>(
  opcoes: QueryOptions<T> | undefined,
  tabelas: readonly string[],
): UseQueryResult<T> | undefined {
  const { cache, subscription } = useMinistryShell();
  const result = useMemberQuery(opcoes && (() => opcoes));
  const queryKey = opcoes?.queryKey;
  useEffect(() => {
    if (!queryKey || !cache || !subscription) return;
    const parar = subscription.subscribeTables(
      tabelas,
      () => subscription.invalidateQuery(queryKey),
      queryKey,
    );
    return () => {
      parar();
      // From here on nobody hears of changes: the next screen that shows it reads it again.
      cache.invalidateQueries({ queryKey, exact: true, refetchType: 'none' });
    };
  }, [cache, queryKey, subscription, tabelas]);
  return result;
}
