import type { HttpTransport } from '@/platform/http';

/**
 * The phone's access to what the earlier platform's app left behind. It lives outside this app, so
 * its answers are checked before they are believed.
 */
export type QuorvaneLegacySession = {
  probeLaunch?(): Promise<unknown>;
  readStartup(): Promise<unknown>;
  prepareCleanup(): Promise<unknown>;
  clearLegacyUser(): Promise<unknown>;
};

type ReportReason = (reason: string, shape?: unknown) => void;

/** What each step of a run gets. A step that reports a reason of its own ends the run there. */
export type RunContext = {
  readonly signal: AbortSignal;
  /** Makes it the current stage; what it returns always reports under that stage. */
  at(stage: string): ReportReason;
  /** Reports under the current stage. */
  report: ReportReason;
  /** No, once time is up or the provider holds a session by itself. */
  canContinue(): boolean;
};

export type ProviderAdapter = {
  hasSession(): boolean;
  /** True when the ticket's session has become the provider's own. */
  activate(
    ticket: string,
    context: RunContext,
    prepareCleanup: () => Promise<boolean>,
  ): Promise<boolean>;
};

export type RunOptions = {
  timeoutMs?: number;
  /** The church server's address. */
  baseUrl: string;
  fetch: HttpTransport;
  clerk: ProviderAdapter;
};
