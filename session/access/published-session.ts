import type { ResolutionRecord } from '@/session/access/resolution';
import type { SessionState } from '@/session/session-kinds';

export const PENDING_TASK =
  'Sua conta exige uma etapa adicional de segurança. Conclua essa etapa na área de membros na web e entre novamente.';

/** The sign-in provider's values as it last settled on them. */
export type ProviderView = {
  readonly loaded: boolean;
  /** Somebody is signed in when there is one, with or without a pending task. */
  readonly sessionId: string | null;
  readonly pendingTask: string | null;
  readonly hasUser: boolean;
  readonly verifiedEmail: string | null;
};

export type Situation = {
  readonly view: ProviderView;
  readonly signingOut: boolean;
  /** The provider has taken too long to load. */
  readonly unavailable: boolean;
  /** Of the resolution that is due; empty when none is. */
  readonly key: string;
  readonly record: ResolutionRecord | null;
};

/** What the app shows of all this. The first rule that applies wins. */
export function publishedSession(situation: Situation): SessionState {
  const { view, signingOut, unavailable, key, record } = situation;
  if (signingOut) return { kind: 'resolvingClerk' };
  if (view.loaded && view.sessionId) {
    if (view.pendingTask) return { kind: 'error', message: PENDING_TASK };
    if (record && record.key === key) return record.session;
    return { kind: 'loadingProfile' };
  }
  if (view.loaded) return { kind: 'signedOut' };
  return { kind: unavailable ? 'clerkUnavailable' : 'resolvingClerk' };
}
