import type { ApiClient } from '@/core/api/client';
import type { DataCache } from '@/core/data/data-cache';
import type { OnboardingRecord } from '@/core/domain/signup';
import type {
  RequiredDataGaps,
  RequiredDataResult,
  RequiredDataValues,
} from '@/session/required-data';
import type { Mode, SessionState } from '@/session/session-kinds';

/** What `useSession` gives. Everything but the session itself exists only while it is approved. */
export type SessionContextValue = {
  readonly session: SessionState;
  /**
   * What stands before the member area while nobody can say whether the member may still see it. The
   * session and the open screens stay behind it, to go on with once the answer is yes.
   */
  readonly gate: SessionState | null;
  readonly modes: readonly Mode[];
  /** The optional first questions, while the church still offers them to this person. */
  readonly onboarding: OnboardingHandle | null;
  /** The data that the church requires and the profile lacks. */
  readonly requiredData: RequiredDataHandle | null;
  /** The screens' client. A screen that keeps it past the session gets only aborted requests. */
  readonly api: ApiClient | null;
  readonly cache: DataCache | null;
  /** The provider's session that the access was confirmed for. */
  readonly sessionId: string | null;
  /** Forgets the place that an app link asked for. */
  readonly cancelEntry: () => void;
  readonly retry: () => void;
  /** Never rejects: a sign-out that fails shows as the session's error. */
  readonly signOut: () => Promise<void>;
};

export type OnboardingHandle = {
  /** A form keyed on it starts afresh with each resolution. */
  readonly key: string;
  readonly confirmationError: null;
  /** Rejects with the failure of the call. */
  readonly save: (record: OnboardingRecord) => Promise<void>;
  /** Checks the access again. */
  readonly confirm: () => void;
};

export type RequiredDataHandle = {
  /** A form keyed on it starts afresh when the person or what is missing changes. */
  readonly key: string;
  readonly missing: RequiredDataGaps;
  readonly confirmationError: null;
  /** Grows with each check that went through. */
  readonly confirmationVersion: number;
  readonly save: (values: RequiredDataValues) => Promise<RequiredDataResult>;
  readonly confirm: () => void;
};
