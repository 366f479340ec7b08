/*
 * Turns a failure event into a small JSON report and posts it to the server's telemetry route. An
 * event must first pass an allow-list, which settles its kind and code; the kind then decides
 * which platforms and schemes are accepted and which fields the body gets. Each reporter remembers
 * in its own closure what it sent lately, so a failure that keeps coming back isn't sent at every
 * turn. The caller gets neither a result nor an error, whether building the report or sending it
 * fails.
 */
import { acceptsQuorvaneShape, scrubQuorvaneShape } from '@/core/api/quorvane-shape';
import {
  isGeneralReport,
  isHandoffDiagnostic,
  isQuorvaneDiagnostic,
} from '@/core/api/report-allow-lists';
import { serverAddress } from '@/core/api/server-address';
import { API_BASE_URL } from '@/core/settings';
import { appVersion, buildNumber, osVersion } from '@/platform/device';
import { type HttpTransport, httpFetch, loadStreamingFetch } from '@/platform/http';

const SAME_REPORT_MS = 30_000;
const SEND_LIMIT_MS = 4000;

/**
 * Typed as `unknown` so that `includes` takes a value of whatever type, `undefined` included,
 * without a cast.
 */
const ERROR_NAMES: readonly unknown[] = [
  'Error',
  'ApiError',
  'TypeError',
  'SyntaxError',
  'RangeError',
  'ReferenceError',
  'AbortError',
  'TimeoutError',
  'NetworkError',
  'ClerkAPIResponseError',
  'ClerkRuntimeError',
  'ClerkOfflineError',
  'UnknownError',
];

const TOKEN_FAILURE_REASONS: readonly unknown[] = [
  'empty',
  'timeout',
  'exception',
  'session_unavailable',
];

/** What a caller knows of a failure. Only what the allow-lists know is sent. */
export type ClientErrorEvent = {
  category?: string;
  code?: string;
  stage?: string;
  /**
   * Sent for the exchange and the handoff only; a general report leaves it out.
   */
  reason?: string;
  /** Facts about the earlier platform's record; only known ones are sent. */
  shape?: unknown;
  isSignedIn?: boolean;
  clerkSession?: boolean;
  /**
   * `errorName` is sent only beside the reason 'exception', and only when it is a known name.
   */
  tokenFailure?: { reason: string; errorName?: string };
  errorName?: string;
  transportErrorName?: string;
};

/**
 * Asked for anew at each report that isn't a repeat. Versions may be missing or malformed: the
 * body then says 'unknown', or drops the build number.
 */
export type TelemetryContext = {
  baseUrl: string;
  platform: string;
  osVersion?: string | number;
  appVersion?: string | number;
  buildNumber?: string | number;
};

/** The error's name when it is a known one: an unknown one could say anything. */
export function safeErrorName(error: unknown): string {
  try {
    if (typeof error === 'object' && error !== null && 'name' in error) {
      const { name } = error;
      if (typeof name === 'string' && ERROR_NAMES.includes(name)) return name;
    }
  } catch {
    // Reading the name ran code of the failure's own, which failed too.
  }
  return 'UnknownError';
}

/**
 * A missing value is tested as empty text. The patterns used here all want a digit, so it comes
 * back as `undefined`.
 */
function matching(value: string | number | undefined, pattern: RegExp): string | undefined {
  const text = value === undefined ? '' : String(value);
  return pattern.test(text) ? text : undefined;
}

/**
 * Builds the message from known words only, in a fixed order. A `clerkSession` of false with a
 * TypeError as token failure gives 'clerkSession=false tokenFailure=exception
 * tokenError=TypeError'; when nothing is known it is 'failure'.
 */
function facts(event: ClientErrorEvent): string {
  const { clerkSession, tokenFailure, errorName, transportErrorName } = event;
  const found: string[] = [];
  if (typeof clerkSession === 'boolean') found.push(`clerkSession=${clerkSession}`);
  if (tokenFailure && TOKEN_FAILURE_REASONS.includes(tokenFailure.reason)) {
    found.push(`tokenFailure=${tokenFailure.reason}`);
    if (tokenFailure.reason === 'exception' && ERROR_NAMES.includes(tokenFailure.errorName)) {
      found.push(`tokenError=${tokenFailure.errorName}`);
    }
  }
  if (ERROR_NAMES.includes(errorName)) found.push(`error=${errorName}`);
  if (ERROR_NAMES.includes(transportErrorName)) found.push(`transportError=${transportErrorName}`);
  return found.length > 0 ? found.join(' ') : 'failure';
}

type Kind = 'quorvane' | 'handoff' | 'general';

/** Which allow-list the report passed, and the code it goes out under; nothing when it passed none. */
function admitted(event: ClientErrorEvent): { kind: Kind; code: string } | undefined {
  const { category, stage, reason, code } = event;
  // An event of this category that its own list turns down isn't tried as a general one, and a
  // `code` from the caller is ignored.
  if (category === 'quorvane_exchange') {
    return isQuorvaneDiagnostic(stage, reason)
      ? { kind: 'quorvane', code: 'QUORVANE-SESSION' }
      : undefined;
  }
  if (category === 'handoff') {
    return isHandoffDiagnostic(stage, reason)
      ? { kind: 'handoff', code: 'HANDOFF-SESSION' }
      : undefined;
  }
  return isGeneralReport(category, stage, code) ? { kind: 'general', code } : undefined;
}

function reportBody(
  event: ClientErrorEvent,
  { kind, code }: { kind: Kind; code: string },
  context: TelemetryContext,
  now: number,
): string {
  const { category, stage, reason, shape, isSignedIn } = event;
  const general = kind === 'general';
  const withShape = kind === 'quorvane' && acceptsQuorvaneShape(stage, reason);
  // `JSON.stringify` leaves out fields that are `undefined`; that is how `reason`, `shape` and
  // `isSignedIn` vanish from the kinds that don't carry them.
  return JSON.stringify({
    client: 'mobile',
    platform: context.platform,
    osVersion: matching(context.osVersion, /^\d{1,2}(\.\d{1,2}){0,2}$/) ?? 'unknown',
    appVersion: matching(context.appVersion, /^\d{1,2}\.\d{1,3}(\.\d{1,3})?$/) ?? 'unknown',
    buildNumber: matching(context.buildNumber, /^\d{1,6}(\.\d{1,2}){0,2}$/),
    category,
    code,
    stage,
    message: general ? facts(event) : 'diagnostic',
    reason: general ? undefined : reason,
    shape: withShape ? scrubQuorvaneShape(shape) : undefined,
    isSignedIn: general && typeof isSignedIn === 'boolean' ? isSignedIn : undefined,
    timestamp: new Date(now).toISOString(),
  });
}

async function send(transport: HttpTransport, url: string, body: string): Promise<void> {
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), SEND_LIMIT_MS);
  try {
    await transport(url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body,
      redirect: 'error',
      signal: limit.signal,
    });
  } finally {
    // Also after a failure, or the timer would run on for a request that has already ended.
    clearTimeout(timer);
  }
}

/** A reporter never fails and never keeps its caller waiting. */
export function createTelemetryReporter(
  getContext: () => TelemetryContext,
  transport: HttpTransport = httpFetch,
  clock: () => number = Date.now,
): (event: ClientErrorEvent) => void {
  // The time of the last send by key. Old entries are removed as new reports are admitted, so the
  // map doesn't grow with time.
  const sentAt = new Map<string, number>();

  function report(event: ClientErrorEvent): void {
    const admission = admitted(event);
    if (admission === undefined) return;
    const { kind, code } = admission;
    // General reports count as the same by code alone, even from different stages. The other kinds
    // have one fixed code, so stage and reason tell them apart, as in
    // 'QUORVANE-SESSION:ticket:deadline'.
    const key = kind === 'general' ? code : `${code}:${event.stage}:${event.reason}`;

    const now = clock();
    for (const [known, time] of sentAt) {
      // An entry ends at exactly 30 seconds. One from the future means that the clock went back;
      // kept, it would silence its key until the clock caught up.
      if (now - time >= SAME_REPORT_MS || time > now) sentAt.delete(known);
    }
    if (sentAt.has(key)) return;

    const context = getContext();
    const platforms = kind === 'handoff' ? ['android'] : ['ios', 'android', 'web'];
    // Diagnostics go over https only; a general report may also use plain http.
    const address = serverAddress(
      context.baseUrl,
      kind === 'general' ? ['https:', 'http:'] : ['https:'],
    );
    // Leaves no entry in `sentAt`, so the same report can still go out once the address or
    // platform fits.
    if (address === undefined || !platforms.includes(context.platform)) return;

    const body = reportBody(event, admission, context, now);
    // Before the send: a report that can't get out must not be tried again at every turn.
    sentAt.set(key, now);
    // Not awaited, so the caller goes on at once. The `catch` is needed because the `try` around
    // `report` doesn't see a promise that fails later.
    send(transport, `${address}/api/telemetry/client-errors`, body).catch(() => {});
  }

  return (event) => {
    try {
      report(event);
    } catch {
      // There is nobody left to tell.
    }
  };
}

/** Only the streaming client refuses redirects on the phone. */
const refusingRedirects: HttpTransport = async (url, request) => {
  // If the streaming client can't be loaded, the report goes by the ordinary one rather than not
  // at all.
  const transport = await loadStreamingFetch().catch(() => httpFetch);
  return transport(url, request);
};

/**
 * The platform is fixed here, so the handoff's demand for Android is met in this reporter.
 */
export const reportClientError = createTelemetryReporter(
  () => ({ baseUrl: API_BASE_URL, platform: 'android', osVersion, appVersion, buildNumber }),
  refusingRedirects,
);
