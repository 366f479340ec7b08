import type { SignupProvider } from '@/core/data/signup-calls';

export type ProviderSession = {
  readonly id: string;
  /** What the provider still asks for before it lets this session pass. */
  readonly pendingTask: string | null;
  getToken: () => Promise<string | null>;
  /** A token outlives its session by a minute; asking for a new one shows whether it has ended. */
  renewToken: () => Promise<unknown>;
};

/**
 * The sign-in provider as the session sees it: its values of this very moment, and the few things
 * it is asked to do. Whatever fails here fails with an error whose name is true.
 */
export type SignInPort = SignupProvider & {
  readonly loaded: boolean;
  /**
   * Undefined while the provider is between two sessions: during a sign-out, and for good after
   * one that failed, until `restoreSession`.
   */
  readonly session: ProviderSession | null | undefined;
  /** Null while the provider has not named the person yet. */
  readonly user: { readonly verifiedEmail: string | null } | null;
  /** Hears every change of the values above; returns its remover. */
  addListener: (onChange: () => void) => () => void;
  /** Loads what did not load at the start. */
  reload: () => Promise<void>;
  signOut: () => Promise<void>;
  restoreSession: () => Promise<void>;
};
