import { safeErrorName } from '@/core/api/client-error-reports';
import { ApiError, isAbortError } from '@/core/api/errors';
import { MissingSessionTokenError } from '@/core/api/mobile-api';

type SessionStage = 'BOOTSTRAP' | 'VERSOES' | 'PERFIL';

/** A failed step of the session, in words that may leave the phone. */
export type SessionFailure = {
  /** The stage and the reason: what a member reads out to whoever helps. */
  readonly code: string;
  readonly reason: string;
  readonly errorName: string;
  readonly transportErrorName?: string;
};

function reasonOf(failure: unknown): string {
  if (failure instanceof ApiError) {
    const { status, body } = failure;
    if (status === 0) return body instanceof MissingSessionTokenError ? 'SEM-TOKEN' : 'TRANSPORTE';
    if (Number.isInteger(status) && status >= 100 && status <= 599) return `HTTP-${status}`;
  }
  if (failure instanceof SyntaxError) return 'JSON';
  return isAbortError(failure) ? 'CANCELADA' : 'ERRO';
}

export function describeSessionFailure(stage: SessionStage, failure: unknown): SessionFailure {
  const reason = reasonOf(failure);
  const transportFailed = reason === 'TRANSPORTE' && failure instanceof ApiError;
  return {
    code: `${stage}-${reason}`,
    reason,
    errorName: safeErrorName(failure),
    transportErrorName: transportFailed ? safeErrorName(failure.body) : undefined,
  };
}
