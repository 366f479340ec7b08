import type { ApiClient } from '@/core/api/client';
import type { DataCache } from '@/core/data/data-cache';
import { TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { nativeClock } from '@/core/data/native-clock';
import {
  type Atualizacoes,
  createVersionWatcher,
  interessa,
  lerAtualizacoes,
  type WatcherClock,
  type WatcherLifecycle,
} from '@/core/data/version-watcher';
import { perdeuAcesso } from '@/core/domain/signup';
import type { User } from '@/core/domain/user';
import { describeSessionFailure, type SessionFailure } from '@/session/session-failure';
import { type SessionState, sessionFromProfile } from '@/session/session-kinds';

export type RefreshStage = 'VERSOES' | 'PERFIL';

export type SessionRefreshOptions = {
  /** The session's private client: it outlives the screens' one. */
  api: ApiClient;
  /** The data of the member area; emptied whenever the access is in doubt. */
  cache: DataCache;
  lifecycle: WatcherLifecycle;
  /** Drops the screens' client. */
  clearPrivateData: () => void;
  onSession: (session: SessionState) => void;
  onFailure?: (stage: RefreshStage, failure: SessionFailure) => void;
  clock?: WatcherClock;
};

export type SessionRefresh = { stop: () => void };

/**
 * Keeps asking the church's server who the person is. It fails closed: as long as it can't know,
 * nobody sees anything, and the next good answer opens the member area again.
 */
export function createSessionRefresh({
  api,
  cache,
  lifecycle,
  clearPrivateData,
  onSession,
  onFailure,
  clock = nativeClock,
}: SessionRefreshOptions): SessionRefresh {
  let lastProfile: User | undefined;
  let stopped = false;
  let profileNeeded = true;
  let profileJustRead = false;

  const clearEverything = () => {
    // Without the cancel, a read under way would write its answer into the emptied cache.
    cache.cancelQueries().catch(() => {});
    cache.clear();
    clearPrivateData();
  };

  const refreshProfile = async (signal: AbortSignal): Promise<void> => {
    const profile = await api.getMe('', { signal });
    if (stopped || signal.aborted) return;
    const session = sessionFromProfile(profile);
    if (perdeuAcesso(lastProfile, profile) || session.kind !== 'approved') clearEverything();
    lastProfile = profile;
    profileNeeded = false;
    onSession(session);
  };

  const failClosed = (stage: RefreshStage, failure: unknown, signal: AbortSignal) => {
    if (stopped || signal.aborted) return;
    lastProfile = undefined;
    profileNeeded = true;
    clearEverything();
    const description = describeSessionFailure(stage, failure);
    onSession({
      kind: 'error',
      message: `Não foi possível confirmar seu acesso. Verifique a conexão e tente novamente. Código ${description.code}.`,
    });
    onFailure?.(stage, description);
  };

  const read = async (signal: AbortSignal): Promise<Atualizacoes> => {
    let stage: RefreshStage = 'VERSOES';
    profileJustRead = false;
    try {
      const versions = await lerAtualizacoes(api, { signal });
      if (profileNeeded) {
        stage = 'PERFIL';
        await refreshProfile(signal);
        profileJustRead = true;
      }
      return versions;
    } catch (failure) {
      failClosed(stage, failure, signal);
      throw failure;
    }
  };

  const watcher = createVersionWatcher({
    clock,
    lifecycle: {
      isActive: lifecycle.isActive,
      subscribe: (onChange) =>
        lifecycle.subscribe(() => {
          // The phone lay aside: what the versions can't tell may have changed as well.
          profileNeeded = true;
          onChange();
        }),
    },
    read,
    onChanges: async (change, signal) => {
      if (profileJustRead || !interessa(change, TABELAS_DA_IDENTIDADE)) return;
      try {
        await refreshProfile(signal);
      } catch (failure) {
        failClosed('PERFIL', failure, signal);
        throw failure;
      }
    },
  });

  return {
    stop: () => {
      stopped = true;
      watcher.stop();
      lastProfile = undefined;
      clearEverything();
    },
  };
}
