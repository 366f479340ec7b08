import type { UseQueryResult } from '@tanstack/react-query';
import { useEffect } from 'react';
import type { ApiClient } from '@/core/api/client';
import type { QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { useMinistryShell } from '@/features/ministry-shell/context';
import { useMemberQuery } from '@/session/member-resources';

/**
 * Something that an open ministry shows, read again whenever one of the tables changes. Without
 * `ler`, or for who may open no ministry, nothing is read.
 */
export function useLeituraAoVivo<T>(
  ler: ((api: ApiClient, scope: MemberScope) => QueryOptions<T>) | undefined,
  tabelas: readonly string[],
): UseQueryResult<T> | undefined {
  const { api, cache, scope, subscription } = useMinistryShell();
  const opcoes = ler && api && scope ? ler(api, scope) : undefined;
  const result = useMemberQuery(opcoes && (() => opcoes));
  // As text, for the options may be made anew whenever the screen is drawn.
  const chave = opcoes && JSON.stringify(opcoes.queryKey);
  useEffect(() => {
    if (!chave || !cache || !subscription) return;
    const queryKey: unknown[] = JSON.parse(chave);
    const parar = subscription.subscribeTables(
      tabelas,
      () => subscription.invalidateQuery(queryKey),
      queryKey,
    );
    return () => {
      parar();
      // From here on nobody hears of changes: the next screen that shows it reads it again. When the
      // ministry's next tab shows it too, that one follows it by now, and has missed nothing.
      queueMicrotask(() => {
        const query = cache.getQueryCache().find({ queryKey, exact: true });
        if (!query?.isActive()) {
          cache.invalidateQueries({ queryKey, exact: true, refetchType: 'none' });
        }
      });
    };
  }, [cache, chave, subscription, tabelas]);
  return result;
}
