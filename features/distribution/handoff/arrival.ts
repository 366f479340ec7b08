/*
 * Brings a session over from another installation: it looks for a token, exchanges it for a ticket
 * and redeems the ticket to sign in. The install referrer is tried first, and the other
 * installation's provider is asked when that road ends without a session. One deadline spans both
 * roads, and each step reports how it went. Failures end as false rather than as a rejection, so
 * the caller can go on to an ordinary sign-in.
 */
import { ehRegistro } from '@/core/domain/registro';
import type { OrvuAndroidHandoff } from '@/features/distribution/handoff/native';
import {
  exchangeHandoffToken,
  type Report,
  safeReport,
} from '@/features/distribution/handoff/requests';
import { isHandoffToken, tokenFromReferrer } from '@/features/distribution/handoff/token';
import type { AppVariant } from '@/features/distribution/regras';
import type { HttpTransport } from '@/platform/http';

const DEADLINE_MS = 20_000;

type Loaded = OrvuAndroidHandoff | null | undefined;

type Installation = {
  platform: string;
  variant: AppVariant;
  loadNative: () => Loaded | Promise<Loaded>;
  report: Report;
  timeoutMs?: number;
};

export type ArrivalOptions = {
  baseUrl: string;
  fetch: HttpTransport;
  /** Whether somebody is signed in at this very moment. */
  hasSession: () => boolean;
  redeem: (ticket: string) => Promise<boolean>;
};

/** The code of an error from the phone's side. */
const codeOf = (error: unknown): unknown =>
  error instanceof Error || ehRegistro(error) ? Reflect.get(error, 'code') : undefined;

/**
 * A code that isn't listed here, or an error without one, is reported as plain "error".
 */
const REFUSALS: ReadonlyMap<unknown, string> = new Map([
  ['ERR_HANDOFF_NOT_INSTALLED', 'not_installed'],
  ['ERR_HANDOFF_DENIED', 'denied'],
]);

/** Signs in, on an installation from the store, whoever was signed in on the one from a file. */
export function createPlayHandoff({
  platform,
  variant,
  loadNative,
  report,
  timeoutMs = DEADLINE_MS,
}: Installation) {
  const say = (stage: string, reason: string) => safeReport(report, stage, reason);
  let started: Promise<boolean> | undefined;

  async function attempt(
    token: string,
    signal: AbortSignal,
    { baseUrl, fetch, hasSession, redeem }: ArrivalOptions,
  ): Promise<boolean> {
    // Somebody may sign in by hand while the ticket is on its way, and stays.
    const alreadyIn = () => {
      const somebody = hasSession();
      if (somebody) say('entry', 'session_present');
      return somebody;
    };
    // The native calls take no signal, so a token may turn up after the deadline; it is turned
    // away here, before any exchange.
    if (signal.aborted) return false;
    // An existing session counts as success: true ends the loop in run, and the other road isn't
    // asked for a token that nobody needs.
    if (alreadyIn()) return true;
    const reply = await exchangeHandoffToken({ baseUrl, token, fetch, report, signal });
    // A denied token and a failed exchange both give false, which sends run on to the next road.
    if (!reply || 'denied' in reply || signal.aborted) return false;
    if (alreadyIn()) return true;
    const done = await redeem(reply.ticket).catch(() => false);
    say('activation', done ? 'success' : 'signin_error');
    return done;
  }

  async function byReferrer(native: OrvuAndroidHandoff): Promise<string | undefined> {
    let referrer: string | null;
    try {
      referrer = await native.getInstallReferrer();
    } catch {
      say('referrer', 'unavailable');
      return undefined;
    }
    if (referrer === null) return undefined;
    const token = tokenFromReferrer(referrer);
    // Text without a token, such as "utm_source=x", is told apart from a blank referrer; null has
    // already returned without a report.
    say('referrer', token ? 'token_found' : referrer ? 'no_token' : 'empty');
    return token;
  }

  async function byProvider(native: OrvuAndroidHandoff): Promise<string | undefined> {
    let answer: unknown;
    try {
      answer = await native.queryHandoffProvider();
    } catch (error) {
      say('provider', REFUSALS.get(codeOf(error)) ?? 'error');
      return undefined;
    }
    const token = isHandoffToken(answer) ? answer : undefined;
    say('provider', token ? 'token_found' : 'empty');
    return token;
  }

  async function run(options: ArrivalOptions): Promise<boolean> {
    if (platform !== 'android' || variant !== 'play') {
      say('entry', platform === 'android' ? 'variant_other' : 'platform_unsupported');
      return false;
    }
    say('entry', 'started');
    // Calling loadNative inside then turns a synchronous throw into a rejection, so both kinds of
    // failure end as null and are reported as a missing module.
    const native = await Promise.resolve()
      .then(loadNative)
      .catch(() => null);
    if (!native) {
      say('referrer', 'module_missing');
      return false;
    }
    const deadline = new AbortController();
    const timer = setTimeout(() => {
      deadline.abort();
      say('entry', 'deadline');
    }, timeoutMs);
    try {
      for (const road of [byReferrer, byProvider]) {
        const token = await road(native);
        if (token && (await attempt(token, deadline.signal, options))) return true;
      }
      return false;
    } catch {
      say('entry', 'unexpected_error');
      return false;
    } finally {
      clearTimeout(timer);
    }
  }

  return {
    /** Once for each start of the app: later calls get the same answer. */
    start(options: ArrivalOptions): Promise<boolean> {
      // The promise is stored, not its result, so a call made during the run joins it. The options
      // of later calls are ignored, and a false answer is kept as well.
      started ??= run(options);
      return started;
    },
  };
}
