import { churchAgendaOptions, ministryAgendaOptions } from '@/core/data/agenda';
import { servicePresenceQueryOptions } from '@/core/data/checkin/presence';
import { watchDailyReads } from '@/core/data/daily-reads';
import { homeOptions } from '@/core/data/home-data';
import { ministryListOptions } from '@/core/data/ministries';
import { canConfirmPresence, canShowMinistries } from '@/session/session-kinds';
import type { SessionContextValue } from '@/session/session-value';

/** Asks for what the home shows first. */
function beginFirstReads({ session, api, cache, sessionId }: SessionContextValue): void {
  if (session.kind !== 'approved' || !api || !cache || !sessionId) return;
  const { id: userId } = session.profile;
  const access = canShowMinistries(session) ? 'member' : 'visitor';
  const scope = { baseUrl: api.baseUrl, sessionId, userId, access } as const;
  watchDailyReads(cache);
  cache.prefetchQuery(homeOptions(api, scope));
  cache.prefetchQuery(churchAgendaOptions(api, scope));
  cache.prefetchQuery(ministryAgendaOptions(api, scope));
  if (canConfirmPresence(session)) cache.prefetchQuery(servicePresenceQueryOptions(api, scope));
  cache.prefetchQuery(ministryListOptions(api, scope));
}

type Source = {
  subscribe: (onChange: () => void) => () => void;
  read: () => SessionContextValue;
};

/**
 * Tells the screens of the session's changes, and of the one that opens the member area only when
 * the first reads are on their way. A cheap phone draws the area for half a second, and sends
 * nothing meanwhile; this way the church answers in that time.
 */
export function subscribeAfterFirstReads({ subscribe, read }: Source) {
  return (onChange: () => void): (() => void) => {
    let open = read().api !== null;
    return subscribe(() => {
      const value = read();
      const opens = !open && value.api !== null;
      open = value.api !== null;
      if (!opens) return onChange();
      beginFirstReads(value);
      setTimeout(onChange, 0);
    });
  };
}
