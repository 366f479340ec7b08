import type { ApiClient } from '@/core/api/client';
import { ApiError, isPassing, unreadableReply } from '@/core/api/errors';
import { untilAborted } from '@/core/api/until-aborted';
import { TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { nativeClock, type WatcherClock } from '@/core/data/native-clock';
import { withTimeLimit } from '@/core/data/time-limit';
import {
  createVersionWatcher,
  interessa,
  lerAtualizacoes,
  type WatcherLifecycle,
} from '@/core/data/version-watcher';
import {
  type Atualizacoes,
  createWatcherGroup,
  type WatcherGroup,
} from '@/core/data/watcher-group';
import { perdeuAcesso } from '@/core/domain/signup';
import type { User } from '@/core/domain/user';
import { describeSessionFailure, type SessionFailure } from '@/session/access/session-failure';
import { type SessionState, sessionFromProfile } from '@/session/session-kinds';

type RefreshStage = 'VERSOES' | 'PERFIL';

/** The waits before a read is tried again whose failure says nothing about the access. */
const RETRY_AFTER_MS = [1500, 3000, 6000];
/** Whoever stands before a closed door gets its buttons back after about this time. */
const WAITING_LIMIT_MS = 15_000;

type SessionRefreshOptions = {
  /** The session's private client: it outlives the screens' one. */
  api: ApiClient;
  lifecycle: WatcherLifecycle;
  /** Of the session's watchers. */
  group?: WatcherGroup;
  /** Has the provider issue a new token, or notice that the session has ended elsewhere. */
  renewToken: () => Promise<unknown>;
  /** Whom the check before this one let in. */
  profile?: User;
  /** Whether somebody waits for the first answer, with nothing else to see. */
  awaited: boolean;
  /** Empties the cache and drops the screens' client. */
  clearPrivateData: () => void;
  onSession: (session: SessionState) => void;
  /**
   * Nobody can say at the moment whether the member may still see what is open. It must go out of
   * sight, but stays for when the answer is yes.
   */
  onDoubt: (gate: SessionState) => void;
  onFailure?: (stage: RefreshStage, failure: SessionFailure) => void;
  clock?: WatcherClock;
};

export type SessionRefresh = {
  stop: () => void;
  /** Whom the last check let in. */
  profile: () => User | undefined;
};

const isUnauthorized = (failure: unknown) => failure instanceof ApiError && failure.status === 401;

/**
 * Keeps asking the church's server who the person is. It fails closed: as long as it can't know,
 * nobody sees anything, and the next good answer opens the member area again. One lost answer is
 * no reason yet: the question is put a few times before it counts as unanswered.
 */
export function createSessionRefresh({
  api,
  lifecycle,
  group = createWatcherGroup(),
  renewToken,
  profile: admitted,
  awaited,
  clearPrivateData,
  onSession,
  onDoubt,
  onFailure,
  clock = nativeClock,
}: SessionRefreshOptions): SessionRefresh {
  let lastProfile = admitted;
  let waiting = awaited;
  let stopped = false;
  let profileNeeded = true;
  let profileJustRead = false;

  const pause = (ms: number, signal: AbortSignal) => {
    let cancel = () => {};
    const wait = new Promise<void>((done) => {
      cancel = clock.schedule(done, ms);
    });
    return untilAborted(wait, signal).finally(cancel);
  };

  /** The read's answer, or the failure that counts. */
  const insist = async <T>(signal: AbortSignal, read: () => Promise<T>): Promise<T> => {
    const begunAt = clock.now();
    const waits = [...RETRY_AFTER_MS];
    let renewed = false;
    for (;;) {
      try {
        return await read();
      } catch (failure) {
        const mayGoOn = () => !signal.aborted && lifecycle.isActive();
        if (!mayGoOn()) throw failure;
        if (isUnauthorized(failure) && !renewed) {
          renewed = true;
          await withTimeLimit(clock, WAITING_LIMIT_MS, renewToken()).catch(() => {});
        } else {
          const wait = waits.shift();
          const tooLate = waiting && clock.now() - begunAt >= WAITING_LIMIT_MS;
          if (wait === undefined || tooLate || !isPassing(failure)) throw failure;
          await pause(wait, signal);
        }
        if (!mayGoOn()) throw failure;
      }
    }
  };

  const readProfile = async (signal: AbortSignal): Promise<User> => {
    const profile = await api.getMe('', { signal });
    // Somebody was there a moment ago: this is a broken reply, not a profile without a name.
    if (lastProfile && !profile.id.trim()) throw unreadableReply();
    return profile;
  };

  const refreshProfile = async (signal: AbortSignal): Promise<void> => {
    const profile = await insist(signal, () => readProfile(signal));
    if (stopped || signal.aborted) return;
    const session = sessionFromProfile(profile);
    if (perdeuAcesso(lastProfile, profile) || session.kind !== 'approved') clearPrivateData();
    lastProfile = profile;
    profileNeeded = false;
    waiting = session.kind !== 'approved';
    onSession(session);
  };

  const failClosed = (stage: RefreshStage, failure: unknown, signal: AbortSignal) => {
    if (stopped || signal.aborted) return;
    const refused = !isPassing(failure) && !isUnauthorized(failure);
    profileNeeded = true;
    // While the member is elsewhere nothing shows, and the return asks again.
    if (!refused && !waiting && !lifecycle.isActive()) return;
    waiting = true;
    const description = describeSessionFailure(stage, failure);
    const gate: SessionState = {
      kind: 'error',
      message: `Não foi possível confirmar seu acesso. Verifique a conexão e tente novamente. Código ${description.code}.`,
    };
    if (!refused && lastProfile && sessionFromProfile(lastProfile).kind === 'approved') {
      onDoubt(gate);
    } else {
      lastProfile = undefined;
      clearPrivateData();
      onSession(gate);
    }
    onFailure?.(stage, description);
  };

  const read = async (signal: AbortSignal): Promise<Atualizacoes> => {
    let stage: RefreshStage = 'VERSOES';
    profileJustRead = false;
    try {
      const versions = await group.ask(() => insist(signal, () => lerAtualizacoes(api, signal)));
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
    group,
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
    },
    profile: () => lastProfile,
  };
}
