import { skipToken, type UseQueryResult, useQueries, useQuery } from '@tanstack/react-query';
import { createContext, useContext, useEffect, useLayoutEffect, useMemo } from 'react';
import type { ApiClient } from '@/core/api/client';
import {
  churchAgendaOptions,
  type ItemDaAgenda,
  ministryAgendaOptions,
  selectAgenda,
} from '@/core/data/agenda';
import { renewDailyReads } from '@/core/data/daily-reads';
import { createDataCache, type QueryOptions } from '@/core/data/data-cache';
import { type Familia, familiaOptions } from '@/core/data/familia';
import { type HomeData, homeOptions } from '@/core/data/home-data';
import type { MemberScope } from '@/core/data/member-keys';
import { type MinistrySummary, ministryListOptions } from '@/core/data/ministries';
import { type MemberResources, watchMemberData } from '@/session/member-watcher';
import { canShowMinistries } from '@/session/session-kinds';
import { useSession } from '@/session/session-provider';
import { useChurchToday } from '@/session/use-church-today';

export const MemberResourcesContext = createContext<MemberResources | null>(null);

/** What the session reads the member's data with; nothing until it is approved. */
export function useSessionResources(): MemberResources | null {
  const { session, api, cache, sessionId } = useSession();
  const userId = session.kind === 'approved' ? session.profile.id : null;
  const access = canShowMinistries(session) ? 'member' : 'visitor';
  return useMemo(
    () =>
      api && cache && sessionId && userId
        ? { api, cache, scope: { baseUrl: api.baseUrl, sessionId, userId, access } as const }
        : null,
    [api, cache, sessionId, userId, access],
  );
}

/** For the member area's frame alone: each call keeps a watcher of its own. */
export function useMemberResources(): MemberResources | null {
  // The watcher, and all that the screens hold, lives as long as this very value.
  const resources = useSessionResources();
  // Also where nothing but the bell shows them, and far from the home.
  const today = useChurchToday();
  useEffect(() => {
    if (resources) renewDailyReads(resources.cache, resources.scope, today);
  }, [resources, today]);
  // Before the next picture: what one identity read must be gone when another one's is drawn.
  useLayoutEffect(() => (resources ? watchMemberData(resources) : undefined), [resources]);
  return resources;
}

const outside = createDataCache();

/**
 * The state of a query over the member's data, which several screens may share. Without options, or
 * outside the member area, there is none and nothing is read.
 */
export function useMemberQuery<Reply, T = Reply>(
  options: ((api: ApiClient, scope: MemberScope) => QueryOptions<T, Reply>) | undefined,
): UseQueryResult<T> | undefined {
  const resources = useContext(MemberResourcesContext);
  const own = resources ? options?.(resources.api, resources.scope) : undefined;
  const state = useQuery<Reply, Error, T>(
    own ?? { queryKey: ['outside'], queryFn: skipToken, gcTime: 0 },
    resources?.cache ?? outside,
  );
  return own ? state : undefined;
}

/** The states of several queries of one kind, in their order; none outside the member area. */
export function useMemberQueries<T>(
  options: (api: ApiClient, scope: MemberScope) => readonly QueryOptions<T>[],
  /** False while the screen is behind others, as in `QueryOptions`. */
  subscribed = true,
): UseQueryResult<T>[] {
  const resources = useContext(MemberResourcesContext);
  const queries = resources ? options(resources.api, resources.scope) : [];
  return useQueries({ queries, subscribed }, resources?.cache ?? outside);
}

export const useNativeHome = (): UseQueryResult<HomeData> | undefined =>
  useMemberQuery(homeOptions);

/** The ministries that the member belongs to; an administrator's are all. */
export const useMinistryList = (): UseQueryResult<MinistrySummary[]> | undefined =>
  useMemberQuery(ministryListOptions);

export const useNativeFamilia = (): UseQueryResult<Familia> | undefined =>
  useMemberQuery(familiaOptions);

type NativeAgenda = {
  readonly events: readonly ItemDaAgenda[];
  /** Both halves, the church's and the ministries', have been read. */
  readonly ready: boolean;
  readonly error: Error | null;
  readonly retry: () => void;
};

export function useNativeAgenda(): NativeAgenda {
  const access = useContext(MemberResourcesContext)?.scope.access ?? 'visitor';
  const church = useMemberQuery(churchAgendaOptions);
  const ministry = useMemberQuery(ministryAgendaOptions);
  const churchEvents = church?.data;
  const ministryEvents = ministry?.data;
  const events = useMemo(
    () => selectAgenda(churchEvents ?? [], ministryEvents ?? [], access),
    [churchEvents, ministryEvents, access],
  );
  return {
    events,
    ready: churchEvents !== undefined && ministryEvents !== undefined,
    error: church?.error ?? ministry?.error ?? null,
    retry: () => {
      church?.refetch();
      ministry?.refetch();
    },
  };
}
