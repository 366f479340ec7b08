import type { ApiClient } from '@/core/api/client';
import type { ClientErrorEvent } from '@/core/api/client-error-reports';
import { isAmbiguousWriteError } from '@/core/api/errors';
import { createMobileApi, type MobileApi, type TokenFailure } from '@/core/api/mobile-api';
import { createDataCache, type DataCache } from '@/core/data/data-cache';
import type { WatcherClock } from '@/core/data/native-clock';
import { saveMobileOnboarding, withSignupSession } from '@/core/data/signup-calls';
import { withTimeLimit } from '@/core/data/time-limit';
import type { WatcherLifecycle } from '@/core/data/version-watcher';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { mesmo } from '@/core/domain/juntar-mudancas';
import type { OnboardingRecord } from '@/core/domain/signup';
import type { User } from '@/core/domain/user';
import type { HttpTransport } from '@/platform/http';
import { keepEqual } from '@/session/access/keep-equal';
import { describeSessionFailure, type SessionFailure } from '@/session/access/session-failure';
import { createSessionRefresh, type SessionRefresh } from '@/session/access/session-refresh';
import type { SignupRecovery } from '@/session/pending-signup';
import type { SignInPort } from '@/session/provider/sign-in-port';
import {
  missingRequiredData,
  type RequiredDataGaps,
  type RequiredDataResult,
  type RequiredDataValues,
  saveRequiredData,
} from '@/session/required-data';
import type { SessionState } from '@/session/session-kinds';
import type { OnboardingHandle, RequiredDataHandle } from '@/session/session-value';

const SAVE_REFUSED = 'Não foi possível confirmar o cadastro desta conta.';
const BOOTSTRAP_FAILED =
  'Não foi possível concluir seu cadastro ou confirmar o acesso. Verifique a conexão e tente novamente. Sua conta não precisa ser criada de novo.';
const RESTORE_LIMIT_MS = 15_000;
/** The waits before the church is asked again what became of a save; it may be the line that is gone. */
const ASK_AGAIN_AFTER_MS = [3000, 6000, 12_000, 24_000];

/** What a resolution has found out about one session of the provider. */
export type ResolutionRecord = {
  /** The resolution it was made for. Under any other key it counts for nothing. */
  readonly key: string;
  readonly session: SessionState;
  readonly api: ApiClient | null;
  readonly cache: DataCache | null;
  readonly onboarding?: OnboardingHandle;
  readonly requiredData?: RequiredDataHandle;
  /** Stands before all this while the access can't be confirmed. */
  readonly gate?: Gate;
};

export type Gate = {
  readonly session: SessionState;
  /** Asks again; false when only a new resolution can. */
  readonly retry: () => boolean;
};

type ResolutionOptions = {
  key: string;
  sessionId: string;
  verifiedEmail: string | null;
  provider: SignInPort;
  server: { baseUrl: string; fetchImpl?: HttpTransport };
  signupRecovery: Pick<SignupRecovery, 'resume'>;
  clock: WatcherClock;
  createLifecycle: () => WatcherLifecycle;
  report: (event: ClientErrorEvent) => void;
  publish: (record: ResolutionRecord) => void;
};

export function errorRecord(key: string, message: string): ResolutionRecord {
  return { key, session: { kind: 'error', message }, api: null, cache: null };
}

const personOf = (session: SessionState | undefined) =>
  session?.kind === 'approved' ? session.profile.pessoaId : undefined;

/**
 * Finds out what the church lets one signed-in account do, and keeps finding out until it is
 * stopped: first a sign-up that still waits on this phone is sent, then a re-check begins that
 * goes on for as long as the session lasts.
 *
 * Everything that comes back after a wait asks first whether the resolution is still running and
 * the provider still holds the same session; what comes too late does nothing.
 */
export function startResolution({
  key,
  sessionId,
  verifiedEmail,
  provider,
  server,
  signupRecovery,
  clock,
  createLifecycle,
  report,
  publish,
}: ResolutionOptions): { stop: () => void } {
  const lifetime = new AbortController();
  // One for all checks: the screens stay open during a new one, and their queries never move to
  // another cache.
  const cache = createDataCache();
  let active = true;
  /** Whether the provider held this very session when the resolution began, and any at all. */
  let heldAtStart = false;
  let anyAtStart = false;

  let refresh: SessionRefresh | undefined;
  let privateApi: MobileApi | undefined;
  let screensApi: MobileApi | undefined;
  let saving: AbortController | undefined;
  let previous: SessionState | undefined;
  /** What the member area was last opened with. */
  let open: ResolutionRecord | undefined;
  let confirmations = 0;
  let onboarding: OnboardingHandle | undefined;
  let requiredData: RequiredDataHandle | undefined;

  const isCurrent = () => active && provider.session?.id === sessionId;

  const getToken = async () =>
    heldAtStart && isCurrent() ? provider.session?.getToken() : undefined;

  const reportFailure = (
    stage: string,
    failure: SessionFailure,
    tokenFailure: TokenFailure | undefined,
  ) =>
    report({
      ...failure,
      category: failure.reason === 'TRANSPORTE' ? 'api_transport' : 'auth_session',
      stage,
      isSignedIn: true,
      clerkSession: anyAtStart,
      tokenFailure,
    });

  const dropScreensApi = () => {
    screensApi?.dispose();
    screensApi = undefined;
  };

  const clearPrivateData = () => {
    // Without the cancel, a read under way would write its answer into the emptied cache.
    cache.cancelQueries().catch(() => {});
    cache.clear();
    dropScreensApi();
  };

  // --- From the provider's session to the first check -----------------------------------------

  async function bootstrap(): Promise<void> {
    let tokenFailure: TokenFailure | undefined;
    try {
      // A sign-out that failed leaves the provider without a current session.
      if (provider.session === undefined) {
        await withTimeLimit(clock, RESTORE_LIMIT_MS, provider.restoreSession());
      }
      anyAtStart = Boolean(provider.session);
      heldAtStart = provider.session?.id === sessionId;
      await withSignupSession(provider, sessionId, lifetime, server, async (connection, signal) => {
        const mobile = createMobileApi({
          ...connection,
          onTokenFailure: (failure) => {
            tokenFailure = failure;
          },
        });
        try {
          await signupRecovery.resume(mobile.api, verifiedEmail, signal);
        } finally {
          mobile.dispose();
        }
      });
      if (!lifetime.signal.aborted) confirm();
    } catch (failure) {
      bootstrapFailed(failure, tokenFailure);
    }
  }

  function bootstrapFailed(failure: unknown, heard: TokenFailure | undefined): void {
    if (!active || (heldAtStart && !isCurrent())) return;
    const tokenFailure: TokenFailure | undefined = heldAtStart
      ? heard
      : { reason: 'session_unavailable' };
    const description = describeSessionFailure('BOOTSTRAP', failure);
    reportFailure(
      'bootstrap',
      { ...description, code: tokenFailure ? 'BOOTSTRAP-SEM-TOKEN' : description.code },
      tokenFailure,
    );
    // Undefined: the session could not be restored, and only this gate offers another attempt.
    if (isCurrent() || provider.session === undefined) publish(errorRecord(key, BOOTSTRAP_FAILED));
  }

  // --- The check of the access, and what it publishes -----------------------------------------

  /** What is open stays open until the answer is there. */
  const confirm = () => startRefresh(previous?.kind !== 'approved');

  /**
   * After a save whose reply was lost: what the church still asks for tells whether it has arrived.
   * Nothing while it can't be asked; as soon as it can, the access is checked again.
   */
  async function askWhatBecame(): Promise<User | undefined> {
    const ask = async () => (isCurrent() ? privateApi?.api.getMe('') : undefined);
    const profile = await ask().catch(() => undefined);
    if (!profile) askLater(ask);
    return profile;
  }

  async function askLater(ask: () => Promise<User | undefined>): Promise<void> {
    for (const wait of ASK_AGAIN_AFTER_MS) {
      await new Promise<void>((done) => clock.schedule(done, wait));
      if (await ask().catch(() => undefined)) return confirm();
    }
  }

  function startRefresh(awaited: boolean): void {
    if (!isCurrent()) return;
    refresh?.stop();
    privateApi?.dispose();

    let tokenFailure: TokenFailure | undefined;
    let counted = false;
    privateApi = createMobileApi({
      ...server,
      getToken,
      onTokenFailure: (failure) => {
        tokenFailure = failure;
      },
    });
    refresh = createSessionRefresh({
      api: privateApi.api,
      clock,
      lifecycle: createLifecycle(),
      group: watcherGroupOf(cache),
      renewToken: async () => provider.session?.renewToken(),
      profile: refresh?.profile(),
      awaited,
      clearPrivateData,
      onDoubt: (gate) => {
        if (isCurrent()) showGate(gate);
      },
      onFailure: (stage, failure) => {
        if (!isCurrent()) return;
        reportFailure(stage, failure, failure.reason === 'SEM-TOKEN' ? tokenFailure : undefined);
      },
      onSession: (session) => {
        if (!isCurrent()) return;
        if (!counted && session.kind !== 'error') {
          counted = true;
          confirmations += 1;
        }
        receive(session);
      },
    });
  }

  function showGate(session: SessionState): void {
    if (open) publish({ ...open, gate: { session, retry: retryAtGate } });
  }

  function retryAtGate(): boolean {
    if (!isCurrent()) return false;
    showGate({ kind: 'loadingProfile' });
    startRefresh(true);
    return true;
  }

  function receive(read: SessionState): void {
    if (read.kind !== previous?.kind || personOf(read) !== personOf(previous)) saving?.abort();
    const session = keepEqual(previous, read);
    previous = session;
    if (session.kind !== 'approved') {
      dropScreensApi();
      open = undefined;
      publish({ key, session, api: null, cache });
      return;
    }
    screensApi ??= createMobileApi({ ...server, getToken });
    const { pessoaId, onboardingOpcional, dadosObrigatorios } = session.profile;
    const missing = missingRequiredData(dadosObrigatorios);
    open = {
      key,
      session,
      api: screensApi.api,
      cache,
      onboarding: onboardingOpcional ? onboardingHandle() : undefined,
      requiredData: missing ? requiredDataHandle(pessoaId, missing) : undefined,
    };
    publish(open);
  }

  // --- What a member can save meanwhile: one thing at a time ------------------------------------

  async function saveOnboarding(record: OnboardingRecord): Promise<void> {
    const offered = previous?.kind === 'approved' && previous.profile.onboardingOpcional === true;
    if (!isCurrent() || !offered || saving) throw new Error(SAVE_REFUSED);
    const own = new AbortController();
    saving = own;
    try {
      await saveMobileOnboarding(provider, sessionId, own, server, record);
    } catch (failure) {
      // The reply may be all that was lost: then the church no longer offers the questions.
      if (!isAmbiguousWriteError(failure, () => !own.signal.aborted)) throw failure;
      const profile = await askWhatBecame();
      if (!profile || profile.onboardingOpcional) throw failure;
    } finally {
      saving = undefined;
    }
    if (!own.signal.aborted) confirm();
  }

  async function saveMemberData(
    pessoaId: string | undefined,
    gaps: RequiredDataGaps,
    values: RequiredDataValues,
  ): Promise<RequiredDataResult> {
    const samePerson = previous?.kind === 'approved' && previous.profile.pessoaId === pessoaId;
    if (!isCurrent() || !samePerson || !privateApi || saving) {
      return { kind: 'error', message: SAVE_REFUSED };
    }
    const own = new AbortController();
    saving = own;
    try {
      return await saveRequiredData(privateApi.api, gaps, values, own.signal, {
        confirm,
        isStillMissing: async () => {
          const profile = await askWhatBecame();
          return !profile || mesmo(missingRequiredData(profile.dadosObrigatorios), gaps);
        },
      });
    } finally {
      saving = undefined;
    }
  }

  function onboardingHandle(): OnboardingHandle {
    onboarding ??= { key, confirmationError: null, save: saveOnboarding, confirm };
    return onboarding;
  }

  function requiredDataHandle(
    pessoaId: string | undefined,
    missing: RequiredDataGaps,
  ): RequiredDataHandle {
    const own = JSON.stringify([key, pessoaId, missing.birthDate, missing.sex]);
    if (requiredData?.key !== own || requiredData.confirmationVersion !== confirmations) {
      requiredData = {
        key: own,
        missing,
        confirmationError: null,
        confirmationVersion: confirmations,
        save: (values) => saveMemberData(pessoaId, missing, values),
        confirm,
      };
    }
    return requiredData;
  }

  bootstrap();
  return {
    stop: () => {
      active = false;
      lifetime.abort();
      saving?.abort();
      refresh?.stop();
      privateApi?.dispose();
      clearPrivateData();
    },
  };
}
