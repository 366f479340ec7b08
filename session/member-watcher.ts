import type { ApiClient } from '@/core/api/client';
import {
  CHURCH_AGENDA_TABLES,
  churchAgendaOptions,
  MINISTRY_AGENDA_TABLES,
  ministryAgendaOptions,
} from '@/core/data/agenda';
import { watchDailyReads } from '@/core/data/daily-reads';
import {
  catchUp,
  clearMemberScope,
  type DataCache,
  queSeguem,
  refreshMemberQueries,
  refreshMemberQuery,
} from '@/core/data/data-cache';
import { FAMILIA_TABLES, familiaOptions } from '@/core/data/familia';
import { HOME_TABLES, homeOptions } from '@/core/data/home-data';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { MINISTRY_SHELL_TABLES, ministryListOptions } from '@/core/data/ministries';
import { nativeClock } from '@/core/data/native-clock';
import {
  createVersionWatcher,
  interessa,
  lerAtualizacoes,
  type WatcherClock,
  type WatcherLifecycle,
} from '@/core/data/version-watcher';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { createAppLifecycle } from '@/session/app-lifecycle';
import { takeFirstVersions } from '@/session/first-reads';

/** What the screens of the member area read and write with. */
export type MemberResources = {
  readonly api: ApiClient;
  readonly cache: DataCache;
  /** Heads the key of every query, so that no identity sees what another one read. */
  readonly scope: MemberScope;
};

const ALVOS = [
  { tabelas: CHURCH_AGENDA_TABLES, opcoes: churchAgendaOptions },
  { tabelas: MINISTRY_AGENDA_TABLES, opcoes: ministryAgendaOptions },
  { tabelas: HOME_TABLES, opcoes: homeOptions },
  { tabelas: FAMILIA_TABLES, opcoes: familiaOptions },
  { tabelas: MINISTRY_SHELL_TABLES, opcoes: ministryListOptions },
];

/**
 * Keeps the agenda, the home, the family and the ministries of one identity fresh. Its end takes
 * everything with it that was read for that identity.
 */
export function watchMemberData(
  { api, cache, scope }: MemberResources,
  lifecycle: WatcherLifecycle = createAppLifecycle(),
  clock: WatcherClock = nativeClock,
): () => void {
  watchDailyReads(cache);
  let alive = true;
  const cabeca = memberKeys.scope(scope);
  const alvos = ALVOS.map(({ tabelas, opcoes }) => ({
    tabelas,
    chave: opcoes(api, scope).queryKey,
  }));
  const group = watcherGroupOf(cache);
  const watcher = createVersionWatcher({
    clock,
    lifecycle,
    group,
    read: (signal) => {
      const read = () => group.share(() => lerAtualizacoes(api, signal));
      return takeFirstVersions(api)?.catch(read) ?? read();
    },
    onChanges: (change, signal) => {
      const isCurrent = () => alive && !signal.aborted;
      const mudou = (tabelas: readonly string[]) => interessa(change, tabelas);
      return Promise.all([
        ...alvos
          .filter(({ tabelas }) => mudou(tabelas))
          .map(({ chave }) => refreshMemberQuery(cache, chave, isCurrent)),
        refreshMemberQueries(cache, queSeguem(cache, cabeca, mudou), isCurrent),
      ]);
    },
    onVersions: (since) =>
      catchUp(cache, [...alvos.map(({ chave }) => chave), ...queSeguem(cache, cabeca)], since),
  });
  return () => {
    alive = false;
    watcher.stop();
    clearMemberScope(cache, scope);
  };
}
