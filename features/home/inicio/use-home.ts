import { useIsFocused } from 'expo-router/react-navigation';
import { useContext, useEffect, useEffectEvent, useState } from 'react';
import { catchUp } from '@/core/data/catch-up';
import {
  type CheckinDeHoje,
  checkinKeys,
  kidsTodayQueryOptions,
} from '@/core/data/checkin/kids-checkin';
import { servicePresenceQueryOptions } from '@/core/data/checkin/presence';
import { accessDenied, askedBefore, confirmedDay, renewDailyReads } from '@/core/data/daily-reads';
import type { BannerDoInicio } from '@/core/data/home-data';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { churchToday } from '@/core/domain/church-time';
import { type HomeSelection, homeAccess, selectHome } from '@/features/home/inicio/selecao';
import { appActivity } from '@/platform/app-activity';
import {
  MemberResourcesContext,
  useMemberQuery,
  useNativeAgenda,
  useNativeHome,
} from '@/session/member-resources';
import { canConfirmPresence, type SessionState } from '@/session/session-kinds';
import { useSession } from '@/session/session-provider';
import { useAoAparecer } from '@/session/use-ao-aparecer';
import { useChurchToday } from '@/session/use-church-today';

export type HomeState = HomeSelection & {
  now: number;
  banners: readonly BannerDoInicio[];
  kidsToday?: CheckinDeHoje;
  /** Empty for a profile without a usable name. */
  firstName: string;
  baseUrl: string;
  access: { kids: boolean; presence: boolean };
  error: Error | null;
  /** Joins what is being read already, and never fails. */
  retry: () => Promise<void>;
};

const MINUTO = 60_000;

/** Nothing on the home changes within a minute, so its clock doesn't either. */
const esteMinuto = () => Math.floor(Date.now() / MINUTO) * MINUTO;

const primeiroNome = (session: SessionState): string =>
  (session.kind === 'approved' && session.profile.nome.trim().split(/[\s@]/)[0]) || '';

/** What the home shows, all of it of today. For the home's tab alone: it reads again on its own. */
export function useHome(): HomeState {
  const { session } = useSession();
  const resources = useContext(MemberResourcesContext);
  const naFrente = useIsFocused();
  const [now, setNow] = useState(esteMinuto);
  const today = churchToday(now);

  const ifToday = <T>(
    result: { data: T | undefined; error: unknown; dataUpdatedAt: number } | undefined,
    key: (scope: MemberScope) => readonly unknown[],
  ): T | undefined =>
    resources && confirmedDay(resources.cache, key(resources.scope), result) === today
      ? result?.data
      : undefined;

  const home = useNativeHome();
  const agenda = useNativeAgenda();
  const presence = useMemberQuery(
    canConfirmPresence(session) ? servicePresenceQueryOptions : undefined,
  );
  const homeOfToday = ifToday(home, memberKeys.home);
  const presenceOfToday = ifToday(presence, checkinKeys.servicePresence);
  const agendaReady = agenda.ready && !accessDenied(agenda.error);
  const selection = selectHome({
    now,
    home: homeOfToday,
    events: agendaReady ? agenda.events : [],
    agendaReady,
    presence: presenceOfToday,
    session,
  });
  const kidsToday = useMemberQuery(
    selection.checkedIn.length > 0
      ? (api, scope) => ({
          ...kidsTodayQueryOptions(api, scope),
          subscribed: naFrente,
          // It follows the home.
          refetchOnMount: false,
        })
      : undefined,
  );

  const refresh = useEffectEvent(async (cameBack: boolean) => {
    const { kids, presence } = homeAccess(session, home?.data);
    setNow(esteMinuto());
    // A check-in may open or close at any minute, and no table changes for it.
    if (!resources || !(cameBack || kids || presence)) return;
    const { cache, scope } = resources;
    const since = Date.now();
    renewDailyReads(cache, scope, churchToday());
    if (cameBack) {
      // Whatever has changed meanwhile is read for that already.
      const group = watcherGroupOf(cache);
      await group.look(group.share);
      await catchUp(cache, memberKeys.home(scope));
    }
    const readAt = cache.getQueryState(memberKeys.home(scope))?.dataUpdatedAt ?? 0;
    if (readAt < since) home?.refetch({ cancelRefetch: false });
  });
  useAoAparecer(() => refresh(true));
  useEffect(() => {
    if (!naFrente) return;
    const timer = setInterval(() => {
      if (appActivity() === 'active') refresh(false);
    }, MINUTO);
    return () => clearInterval(timer);
  }, [naFrente]);

  // The member's resources drop yesterday's reads as soon as the day is over, which isn't on this
  // clock's minute.
  const day = useChurchToday();
  useEffect(() => {
    if (naFrente && day) refresh(false);
  }, [naFrente, day]);

  // What the home says of presence and check-ins and what their own reads say should be of one time.
  const followHome = useEffectEvent(() => {
    if (!naFrente || !resources || appActivity() !== 'active') return;
    const { cache, scope } = resources;
    const seguir = (read: typeof presence | typeof kidsToday, key: readonly unknown[]) => {
      // At the start all of them are read together.
      if (read?.error || askedBefore(cache, key, memberKeys.home(scope))) {
        read?.refetch({ cancelRefetch: false });
      }
    };
    seguir(presence, checkinKeys.servicePresence(scope));
    seguir(kidsToday, checkinKeys.kidsToday(scope));
  });
  const homeReadAt = homeOfToday && home?.dataUpdatedAt;
  useEffect(() => {
    if (homeReadAt !== undefined) followHome();
  }, [homeReadAt]);

  return {
    ...selection,
    now,
    banners: homeOfToday?.banners ?? [],
    kidsToday: ifToday(kidsToday, checkinKeys.kidsToday),
    firstName: primeiroNome(session),
    baseUrl: resources?.api.baseUrl ?? '',
    access: {
      kids: homeAccess(session, homeOfToday).kids,
      presence: presenceOfToday !== undefined && presenceOfToday.ministerios.length > 0,
    },
    error: home?.error ?? agenda.error ?? presence?.error ?? kidsToday?.error ?? null,
    retry: async () => {
      agenda.retry();
      await Promise.all(
        [home, presence, kidsToday].map((read) => read?.refetch({ cancelRefetch: false })),
      );
    },
  };
}
