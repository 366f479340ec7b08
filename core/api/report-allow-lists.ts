/**
 * What a client error report may say. Reports leave the phone without anybody looking at them, so
 * they are made of known words only: no message of an error, nothing about a person.
 */

const CATEGORIES = ['auth_session', 'api_transport', 'render_error', 'boot'];

/**
 * Compared letter by letter: "PERFIL" is a stage and "perfil" is not.
 */
const STAGES = [
  'VERSOES',
  'PERFIL',
  'bootstrap',
  'clerk_load',
  'clerk_reload',
  'clerk_signout',
  'clerk_task',
  'root_layout',
  'fonts',
];

/**
 * The anchors make the whole code match, so nothing can be appended to it. A status keeps its
 * three digits here, from 100 to 599: "PERFIL-HTTP-404" passes, "PERFIL-HTTP-600" does not.
 */
const FAILURE_CODE =
  /^(VERSOES|PERFIL|BOOTSTRAP)-(SEM-TOKEN|TRANSPORTE|CANCELADA|JSON|ERRO|HTTP-[1-5]\d{2})$/;

const FIXED_CODES = [
  'CLERK-LOAD-TIMEOUT',
  'CLERK-RELOAD-ERROR',
  'CLERK-SIGNOUT-ERROR',
  'CLERK-SESSION-TASK',
  'ROOT-RENDER-ERROR',
  'FONTS-LOAD-ERROR',
];

const among = (list: readonly string[], value: unknown): value is string =>
  typeof value === 'string' && list.includes(value);

/** Each word is tested by itself: any category may go with any stage and code. */
export function isGeneralReport(category: unknown, stage: unknown, code: unknown): code is string {
  // The type is tested before the pattern because `test` turns its argument into a text: a list
  // holding just "PERFIL-JSON" would match.
  const knownCode =
    among(FIXED_CODES, code) || (typeof code === 'string' && FAILURE_CODE.test(code));
  // The result narrows `code` alone; to the compiler, category and stage stay unknown even after a
  // true answer.
  return knownCode && among(CATEGORIES, category) && among(STAGES, stage);
}

type ReasonsByStage = Readonly<Record<string, readonly string[]>>;

/**
 * True for a known stage with a reason that is listed under it or allowed anywhere. Unlike the
 * words of a general report, stage and reason are judged as a pair.
 */
function isListed(
  table: ReasonsByStage,
  anywhere: readonly string[],
  stage: unknown,
  reason: unknown,
) {
  // The stage has to be known even for a reason allowed anywhere. Without the test for an own key,
  // "toString" with "deadline" would be accepted, since the second list is not looked at once the
  // first one matches.
  if (typeof stage !== 'string' || !Object.hasOwn(table, stage)) return false;
  return among(anywhere, reason) || among(table[stage] ?? [], reason);
}

/**
 * Statuses are told by their hundreds only, so a 404 and a 422 can't be told apart in these
 * reports.
 */
const HTTP_FAILURES = ['transport', 'http_3xx', 'http_4xx', 'http_5xx', 'http_other', 'aborted'];

const EXCHANGE_ANYWHERE = ['deadline', 'session_present', 'unexpected_error'];

/**
 * The reasons that may come with a shape, in `REPORTS_WITH_SHAPE` of quorvane-shape.ts, are
 * spelled out there again under `entry`, `read` and `validation`. A word renamed in one place has
 * to be renamed in the other, or the two lists no longer agree.
 */
const EXCHANGE: ReasonsByStage = {
  entry: ['clerk_pending', 'started', 'platform_unsupported', 'previously_adopted'],
  bridge: ['module_missing', 'bridge_rejected', 'directory_unavailable', 'invalid_response'],
  marker: [
    'already_final',
    'retry_limit',
    'marker_read_error',
    'marker_write_error',
    'previous_marker_ignored',
    'finalize_rejected',
    'read_required',
  ],
  read: [
    'read_ok',
    'already_read',
    'user_absent',
    'record_rejected',
    'credential_type_invalid',
    'credential_id_invalid',
    'suite_unavailable',
    'suite_ambiguous',
    'native_rejected',
  ],
  validation: ['invalid_record', 'invalid_credentials', 'invalid_id'],
  ticket: [
    ...HTTP_FAILURES,
    'invalid_origin',
    'transport_import',
    'invalid_json',
    'invalid_ticket',
    'denied',
    'retryable',
    'issued',
  ],
  clerk_prepare: ['cache_missing', 'resources_missing', 'setup_error'],
  redeem: [
    ...HTTP_FAILURES,
    'invalid_url',
    'transport_import',
    'invalid_json',
    'missing_token',
    'incomplete',
    'missing_session',
  ],
  select: [
    ...HTTP_FAILURES,
    'invalid_url',
    'transport_import',
    'invalid_json',
    'invalid_response',
    'session_mismatch',
    'session_ineligible',
  ],
  cleanup: [
    'marker_read_error',
    'marker_write_error',
    'read_required',
    'directory_unavailable',
    'no_pending_marker',
    'pending_discard_completed',
    'suite_unavailable',
    'remove_failed',
    'prepare_rejected',
    'recovery_rejected',
    'clear_rejected',
    'selection_read_error',
  ],
  activation: [
    'secure_store_error',
    'client_changed',
    'snapshot_error',
    'hydrate_error',
    'session_missing',
    'selection_error',
    'publish_error',
    'rollback_error',
    'discard_error',
    'success',
  ],
};

/**
 * "bridge" with "deadline" passes because that reason goes with each stage of the table; "bridge"
 * with "read_ok" fails because it is listed under `read` alone.
 */
export const isQuorvaneDiagnostic = (stage: unknown, reason: unknown): boolean =>
  isListed(EXCHANGE, EXCHANGE_ANYWHERE, stage, reason);

/**
 * Brings "invalid_json" along, which the table above lists stage by stage, and "rate_limited",
 * which that table does not have.
 */
const HANDOFF_TRANSPORT = [...HTTP_FAILURES, 'rate_limited', 'invalid_json'];

/**
 * Some stages have the same name as in `EXCHANGE` but other reasons: `activation` takes
 * "signin_error" here and not there. A pair therefore has to be tested against the table of its
 * own kind of report.
 */
const HANDOFF: ReasonsByStage = {
  entry: ['started', 'variant_other', 'platform_unsupported', 'session_present'],
  referrer: ['module_missing', 'unavailable', 'empty', 'no_token', 'token_found', 'error'],
  provider: ['module_missing', 'not_installed', 'denied', 'empty', 'token_found', 'error'],
  exchange: [
    ...HANDOFF_TRANSPORT,
    'invalid_origin',
    'invalid_ticket',
    'denied',
    'retryable',
    'issued',
  ],
  redeem: [...HANDOFF_TRANSPORT, 'missing_session', 'incomplete'],
  activation: ['success', 'signin_error'],
  request: [
    ...HANDOFF_TRANSPORT,
    'invalid_origin',
    'signed_out',
    'token_error',
    'invalid_token',
    'issued',
  ],
  grant: [
    ...HANDOFF_TRANSPORT,
    'invalid_origin',
    'signed_out',
    'token_error',
    'invalid_grant',
    'stored',
    'store_error',
    'cleared',
    'module_missing',
  ],
};

/**
 * "session_present" is not among the reasons allowed anywhere, as it is for the other table; here
 * it passes under `entry` only.
 */
export const isHandoffDiagnostic = (stage: unknown, reason: unknown): boolean =>
  isListed(HANDOFF, ['deadline', 'unexpected_error'], stage, reason);
