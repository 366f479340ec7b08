/*
 * Carries out one takeover: waits for a recovery already under way, reads the earlier app's record
 * through the native module, checks the credentials, trades them for a ticket at the church
 * server, lets the provider adapter activate it, and then removes the record. runExchange() holds
 * the state that the steps share: the current stage, the abort signal and the deadline. exchange()
 * asks canContinue() between steps up to the activation, and a no or a reported failure ends the
 * run there.
 */
import { serverAddress } from '@/core/api/server-address';
import { ehRegistro } from '@/core/domain/registro';
import { prepareCleanup, removeLegacyRecord } from '@/session/legacy-exchange/cleanup';
import { post, readJson, statusClass } from '@/session/legacy-exchange/requests';
import type {
  QuorvaneLegacySession,
  RunContext,
  RunOptions,
} from '@/session/legacy-exchange/run-context';

const DEADLINE_MS = 9000;
const MAX_TICKET_LENGTH = 4096;

type Credentials = { username: string; api_key: string; id: number };

type Surroundings = {
  native: () => Promise<QuorvaneLegacySession | null>;
  /**
   * Undefined when recover() wasn't called before the run began; a later call no longer reaches
   * this run.
   */
  recovery: Promise<boolean> | undefined;
  report: (stage: string, reason: string, shape?: unknown) => void;
};

/** Reasons of the native module for which there is nobody to take over. */
const NOBODY_TO_TAKE_OVER: readonly unknown[] = [
  'already_read',
  'user_absent',
  'record_rejected',
  'credential_type_invalid',
  'credential_id_invalid',
  'suite_unavailable',
  'suite_ambiguous',
];

/**
 * A string is the reason for refusing, an object the checked credentials; the caller tells them
 * apart with typeof. Just the three fields are copied, so nothing else in the native record is
 * sent on.
 */
function checkCredentials(record: unknown): Credentials | string {
  if (!ehRegistro(record)) return 'invalid_record';
  const { username, api_key, id } = record;
  // Visible ASCII without ":", which separates user and key in a header.
  const validUser = typeof username === 'string' && /^[!-9;-~]{1,254}$/.test(username);
  const validKey = typeof api_key === 'string' && /^[0-9a-f]{40}$/i.test(api_key);
  if (!validUser || !validKey) return 'invalid_credentials';
  // 7 passes; 0, 1.5 and 2 ** 53 give invalid_id.
  const validId = typeof id === 'number' && Number.isSafeInteger(id) && id > 0;
  return validId ? { username, api_key, id } : 'invalid_id';
}

async function requestTicket(
  { baseUrl, fetch }: RunOptions,
  credentials: Credentials,
  context: RunContext,
): Promise<string | undefined> {
  const address = serverAddress(baseUrl, ['https:']);
  if (address === undefined) {
    context.report('invalid_origin');
    return undefined;
  }
  const reply = await post(fetch, context, `${address}/api/auth/quorvane-troca`, {
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(credentials),
  });
  if (reply === undefined || !context.canContinue()) return undefined;

  if (!reply.ok) {
    const outcome = reply.headers.get('X-Quorvane-Exchange-Outcome');
    // Takes both the status and the header: a 401 without it is reported as http_4xx. 'retryable'
    // counts with any failing status.
    const denied = reply.status === 401 && outcome === 'denied';
    const retryable = outcome === 'retryable';
    context.report(denied ? 'denied' : retryable ? 'retryable' : statusClass(reply.status));
    return undefined;
  }
  const body = await readJson(reply, context);
  if (body === undefined || !context.canContinue()) return undefined;
  const ticket = ehRegistro(body.value) ? body.value.ticket : undefined;
  if (typeof ticket !== 'string' || ticket.trim() === '' || ticket.length > MAX_TICKET_LENGTH) {
    context.report('invalid_ticket');
    return undefined;
  }
  // A mark of progress, not an end: the run goes on, as it does after read_ok.
  context.report('issued');
  return ticket;
}

async function exchange(
  options: RunOptions,
  { native, recovery, report }: Surroundings,
  context: RunContext,
): Promise<void> {
  // Kept for the answer after the recovery, when the current stage is already cleanup.
  const reportEntry = context.at('entry');
  if (!context.canContinue()) return;
  if (recovery !== undefined) {
    context.at('cleanup');
    const adopted = await recovery;
    if (!context.canContinue()) return;
    if (adopted) return reportEntry('previously_adopted');
  }

  const reportBridge = context.at('bridge');
  const legacy = await native();
  // Silent on null, because the loader has reported why.
  if (legacy === null || !context.canContinue()) return;

  const reportRead = context.at('read');
  let record: unknown;
  try {
    record = await legacy.readStartup();
  } catch {
    // Answered below, like every answer that is no record.
  }
  if (!ehRegistro(record)) return reportRead('native_rejected');
  const { reason, shape, credentials: stored } = record;
  if (reason === 'directory_unavailable') return reportBridge('directory_unavailable');
  if (typeof reason === 'string' && NOBODY_TO_TAKE_OVER.includes(reason)) {
    return reportRead(reason, shape);
  }
  if (reason !== 'read_ok') return reportBridge('invalid_response');
  reportRead('read_ok');

  const reportValidation = context.at('validation');
  if (!context.canContinue()) return;
  const credentials = checkCredentials(stored);
  if (typeof credentials === 'string') return reportValidation(credentials, shape);

  context.at('ticket');
  const ticket = await requestTicket(options, credentials, context);
  if (ticket === undefined || !context.canContinue()) return;

  // A callback, since the right moment lies inside activate(): after the token is staged and
  // before the new client is selected.
  const activated = await options.clerk.activate(ticket, context, () =>
    prepareCleanup(legacy, report),
  );
  if (!activated) return;
  report('activation', 'success');
  // canContinue() is not asked here: the provider now holds a session, so the answer would be no
  // and the record would stay.
  context.at('cleanup');
  await removeLegacyRecord(legacy, report, { pending: false });
}

/** One run, ended by its deadline even while a step still waits. */
export async function runExchange(options: RunOptions, surroundings: Surroundings): Promise<void> {
  const { report } = surroundings;
  const timeoutMs = options.timeoutMs ?? DEADLINE_MS;
  const deadline = Date.now() + timeoutMs;
  const run = new AbortController();
  let stage = 'entry';
  let deadlineReported = false;

  // Reached from the timer and from canContinue(), whichever notices first; the flag keeps it to
  // one report. Aborting also breaks off a request that still waits.
  function timeIsUp(): void {
    run.abort();
    if (deadlineReported) return;
    deadlineReported = true;
    report(stage, 'deadline');
  }

  const context: RunContext = {
    signal: run.signal,
    at(next) {
      stage = next;
      return (reason, shape) => report(next, reason, shape);
    },
    report: (reason, shape) => report(stage, reason, shape),
    canContinue() {
      // The clock is asked as well, because the timer's callback may still be queued when a step
      // comes back late.
      if (run.signal.aborted || Date.now() >= deadline) {
        timeIsUp();
        return false;
      }
      if (!options.clerk.hasSession()) return true;
      report(stage, 'session_present');
      return false;
    },
  };

  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<void>((done) => {
    timer = setTimeout(() => {
      timeIsUp();
      done();
    }, timeoutMs);
  });
  try {
    // Losing the race doesn't stop exchange() by itself; the abort ends its request, and the next
    // canContinue() ends its steps.
    await Promise.race([exchange(options, surroundings, context), late]);
  } catch {
    context.report('unexpected_error');
  } finally {
    // Otherwise the timer would still fire after a finished run and report a deadline.
    clearTimeout(timer);
  }
}
