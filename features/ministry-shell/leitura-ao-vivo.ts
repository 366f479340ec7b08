import type { UseQueryResult } from '@tanstack/react-query';
import type { ApiClient } from '@/core/api/client';
import type { QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { useMinistryShell } from '@/features/ministry-shell/context';
import { useMemberQuery } from '@/session/member-resources';

/**
 * Something that an open ministry shows, read again whenever one of the tables changes. What has been
 * read is good until the ministry closes: whoever comes back to a tab waits for nothing. Without `ler`,
 * or for who may open no ministry, nothing is read.
 */
export function useLeituraAoVivo<T>(
  ler: ((api: ApiClient, scope: MemberScope) => QueryOptions<T>) | undefined,
  /** Where the options don't name them. */
  tabelas?: readonly string[],
): UseQueryResult<T> | undefined {
  const { api, scope } = useMinistryShell();
  const opcoes = ler && api && scope ? ler(api, scope) : undefined;
  return useMemberQuery(opcoes && (() => (tabelas ? { ...opcoes, meta: { tabelas } } : opcoes)));
}
