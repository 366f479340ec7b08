/*
 * Makes the requests behind a handoff: one for a token, one for a grant, and one that trades a
 * token for a ticket. The first two carry the member's bearer token, while the exchange sends the
 * handoff token in its body and needs nobody signed in. Expected failures are reported as a stage
 * and a reason and come back as undefined, so callers need no error handling of their own for
 * them. What the server sends is checked for shape before it is handed on.
 */
import { reportClientError } from '@/core/api/client-error-reports';
import { serverAddress } from '@/core/api/server-address';
import { ehRegistro } from '@/core/domain/registro';
import { isHandoffToken } from '@/features/distribution/handoff/token';
import type { HttpReply, HttpRequest, HttpTransport } from '@/platform/http';

/** Nothing of a token, a grant or a ticket ever gets into a report: only these words do. */
export type HandoffEvent = { stage: string; reason: string };
export type Report = (event: HandoffEvent) => void;

export const report: Report = (event) => reportClientError({ category: 'handoff', ...event });

/** A report that can't be made must not keep anybody from signing in. */
export function safeReport(reporter: Report, stage: string, reason: string): void {
  try {
    reporter({ stage, reason });
  } catch {
    // There is nobody to tell.
  }
}

const LIMIT_MS = 8000;

/**
 * Gives undefined when the base address is absent or serverAddress yields nothing for it with
 * https: as the one scheme allowed; callers report that as "invalid_origin".
 */
export function handoffUrl(baseUrl: string | undefined, path: string): string | undefined {
  const address = baseUrl && serverAddress(baseUrl, ['https:']);
  return address ? `${address}${path}` : undefined;
}

export function httpReason(status: number): string {
  // Has to come before the grouping, which would turn 429 into "http_4xx". As an example of the
  // rest, 503 divided by 100 and rounded down is 5, hence "http_5xx".
  if (status === 429) return 'rate_limited';
  const hundreds = Math.floor(status / 100);
  return hundreds >= 3 && hundreds <= 5 ? `http_${hundreds}xx` : 'http_other';
}

type Content = { headers?: HttpRequest['headers']; body?: unknown };

/** One POST; nothing when no usable reply came, which is then reported. */
export async function post(
  fetch: HttpTransport,
  url: string,
  { headers, body }: Content,
  stage: string,
  reporter: Report,
  signal?: AbortSignal,
): Promise<{ response: HttpReply; payload: unknown } | undefined> {
  // Joins two reasons to stop, the time limit and the caller's signal, into the one signal that
  // fetch takes.
  const own = new AbortController();
  const abort = () => own.abort();
  // A signal that is already aborted fires no further event, so the listener alone would miss it.
  if (signal?.aborted) abort();
  signal?.addEventListener('abort', abort);
  const timer = setTimeout(abort, LIMIT_MS);
  // An abort makes fetch or the reading of the body fail like any other error. Asking the signal
  // first keeps it from being reported as "transport" or "invalid_json"; running into the time
  // limit is "aborted" too.
  const failed = (reason: string) =>
    safeReport(reporter, stage, own.signal.aborted ? 'aborted' : reason);
  try {
    const response = await fetch(url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...headers },
      body: body === undefined ? undefined : JSON.stringify(body),
      redirect: 'manual',
      signal: own.signal,
    });
    // A refusal is still a reply: its body isn't read and nothing is reported here, so the caller
    // must judge the status and report it.
    if (!response.ok) return { response, payload: undefined };
    try {
      return { response, payload: await response.json() };
    } catch {
      failed('invalid_json');
    }
  } catch {
    failed('transport');
  } finally {
    // Runs once the body has been read, so the limit covers the body as well as the headers.
    // Removing the listener matters because one signal may serve several exchanges.
    clearTimeout(timer);
    signal?.removeEventListener('abort', abort);
  }
  return undefined;
}

export type SignedIn = {
  baseUrl: string;
  getToken: () => Promise<string | null>;
  fetch: HttpTransport;
  report: Report;
};

async function signedInPost(
  { baseUrl, getToken, fetch, report: reporter }: SignedIn,
  path: string,
  stage: string,
): Promise<unknown> {
  const url = handoffUrl(baseUrl, path);
  // safeReport returns nothing, so this both reports and gives undefined, which the callers take
  // as a failure already reported.
  if (!url) return safeReport(reporter, stage, 'invalid_origin');
  let token: string | null;
  try {
    token = await getToken();
  } catch {
    return safeReport(reporter, stage, 'token_error');
  }
  if (!token) return safeReport(reporter, stage, 'signed_out');
  const headers = { Authorization: `Bearer ${token}` };
  const reply = await post(fetch, url, { headers }, stage, reporter);
  if (!reply) return undefined;
  const { response, payload } = reply;
  return response.ok ? payload : safeReport(reporter, stage, httpReason(response.status));
}

/** What the store hands on to the installation that it makes. */
export async function requestHandoffToken(options: SignedIn): Promise<string | undefined> {
  const payload = await signedInPost(options, '/api/auth/handoff', 'request');
  if (payload === undefined) return undefined;
  const token = ehRegistro(payload) ? payload.token : undefined;
  const good = isHandoffToken(token);
  safeReport(options.report, 'request', good ? 'issued' : 'invalid_token');
  return good ? token : undefined;
}

/** What this installation may give a token with, to the one from the store. */
export async function requestHandoffGrant(options: SignedIn): Promise<string | undefined> {
  const payload = await signedInPost(options, '/api/auth/handoff/concessao', 'grant');
  if (payload === undefined) return undefined;
  const grant = ehRegistro(payload) ? payload.concessao : undefined;
  // Exactly 43 letters, digits, underscores or hyphens after c1_. A good grant is returned without
  // a report, since syncHandoffGrant reports once it has been stored.
  if (typeof grant === 'string' && /^c1_[\w-]{43}$/.test(grant)) return grant;
  safeReport(options.report, 'grant', 'invalid_grant');
  return undefined;
}

type Exchange = {
  baseUrl: string;
  token: string;
  fetch: HttpTransport;
  report: Report;
  signal: AbortSignal;
};

/** The ticket to sign in with; `denied` where the token is refused for good. */
export async function exchangeHandoffToken({
  baseUrl,
  token,
  fetch,
  report: reporter,
  signal,
}: Exchange): Promise<{ ticket: string } | { denied: true } | undefined> {
  const say = (reason: string) => safeReport(reporter, 'exchange', reason);
  const url = handoffUrl(baseUrl, '/api/auth/handoff/troca');
  if (!url) {
    say('invalid_origin');
    return undefined;
  }
  const reply = await post(fetch, url, { body: { token } }, 'exchange', reporter, signal);
  if (!reply) return undefined;
  const { response, payload } = reply;
  if (response.ok) {
    const ticket = ehRegistro(payload) ? payload.ticket : undefined;
    // A ticket of 4096 characters passes and one of 4097 doesn't. Trimming serves the blank check
    // only; the ticket is handed on as it came.
    const usable = typeof ticket === 'string' && ticket.trim() !== '' && ticket.length <= 4096;
    say(usable ? 'issued' : 'invalid_ticket');
    return usable ? { ticket } : undefined;
  }
  // The header counts on a 401 alone. A 401 without a known outcome is reported as "http_4xx" and
  // gives undefined, not a final denial.
  const outcome = response.status === 401 ? response.headers.get('X-Handoff-Outcome') : null;
  if (outcome === 'denied') {
    say('denied');
    return { denied: true };
  }
  say(outcome === 'retryable' ? 'retryable' : httpReason(response.status));
  return undefined;
}
