import { ehRegistro } from '@/core/domain/registro';

/** What an error reply says about itself. A title never stands without a detail. */
export type ProblemDetails = { detail?: string; title?: string };

/** A failed call to the church's server. Its message can be shown to the member as it is. */
export class ApiError extends Error {
  readonly status: number;
  readonly body?: unknown;
  readonly titulo?: string;
  /** True when there was no usable reply. */
  readonly isNetworkError: boolean;
  readonly problemDetails?: object;

  constructor(status: number, message: string, body?: unknown, titulo?: string) {
    super(message);
    this.name = 'ApiError';
    this.status = status;
    this.isNetworkError = status === 0;
    if (body !== undefined) this.body = body;
    if (titulo !== undefined) this.titulo = titulo;
    if (typeof body === 'object' && body !== null) this.problemDetails = body;
  }
}

const MESSAGES: Readonly<Record<number, string>> = {
  400: 'Requisição inválida. Verifique os dados e tente novamente.',
  401: 'Sua sessão expirou. Faça login novamente.',
  403: 'Você não tem permissão para realizar esta ação.',
  404: 'Registro não encontrado.',
  409: 'Conflito: este registro já existe ou está em uso.',
  422: 'Não foi possível processar os dados enviados.',
  429: 'O sistema recebeu muitos acessos ao mesmo tempo. Aguarde alguns segundos e tente novamente.',
};

export function userMessage(status: number): string {
  const message = MESSAGES[status];
  if (message !== undefined) return message;
  return status >= 500
    ? 'Erro no servidor. Tente novamente mais tarde.'
    : 'Ocorreu um erro inesperado. Tente novamente.';
}

function filledText(value: unknown): string | undefined {
  return typeof value === 'string' ? value.trim() || undefined : undefined;
}

export function extractProblemDetails(body: unknown): ProblemDetails {
  if (typeof body !== 'object' || body === null) return {};
  const { detail, title, errors, erro }: Record<string, unknown> = { ...body };

  const ownDetail = filledText(detail);
  if (ownDetail !== undefined) {
    const ownTitle = filledText(title);
    return ownTitle === undefined ? { detail: ownDetail } : { detail: ownDetail, title: ownTitle };
  }
  if (typeof errors === 'object' && errors !== null) {
    for (const ofField of Object.values(errors)) {
      for (const entry of Array.isArray(ofField) ? ofField : [ofField]) {
        const text = filledText(entry);
        if (text !== undefined) return { detail: text };
      }
    }
  }
  const text = filledText(erro);
  return text === undefined ? {} : { detail: text };
}

/** The error of a reply whose status is not a success; `body` is absent when it was no JSON. */
export function errorOfReply(status: number, body?: unknown): ApiError {
  const { detail, title } = extractProblemDetails(body);
  return new ApiError(status, detail ?? userMessage(status), body, title);
}

export const connectionFailed = (cause: unknown): ApiError =>
  new ApiError(0, 'Falha de conexão. Verifique sua internet e tente novamente.', cause);

/** A reply that came, but is not what was asked for. */
export const unreadableReply = (): ApiError =>
  new ApiError(0, 'Não foi possível ler a resposta do servidor.');

/**
 * True for a call that was cancelled and for one that ran out of time: both end alike. Whether the
 * caller itself cancelled, and so has nothing to show, only its own `signal.aborted` tells.
 */
export function isAbortError(error: unknown): boolean {
  return (
    typeof error === 'object' && error !== null && 'name' in error && error.name === 'AbortError'
  );
}

/**
 * Whether a failure says nothing about what was asked for: no reply, an unreadable one, or a server
 * that can't answer just now. The next attempt may well succeed.
 */
export function isPassing(failure: unknown): boolean {
  if (!(failure instanceof ApiError)) return true;
  const { status } = failure;
  return status === 0 || status === 408 || status === 429 || status >= 500;
}

/**
 * May a write have reached the server although it failed here? Then it must not be sent again: the
 * state is read back, and what the server says decides. Never for who no longer wants the result.
 */
export function isAmbiguousWriteError(error: unknown, isActive = () => true): boolean {
  if (!isActive()) return false;
  if (error instanceof ApiError) {
    return error.status === 0 || error.status === 408 || error.status >= 500;
  }
  // Half a body is no JSON.
  return isAbortError(error) || (ehRegistro(error) && error.name === 'SyntaxError');
}

/**
 * Has the church itself answered? What it hasn't done by then will never arrive. Whoever stands before it
 * answers in its place when it takes too long, and then it may still be at work.
 */
export const isAnswered = (error: unknown): boolean =>
  error instanceof ApiError && error.status > 0 && ![408, 502, 504].includes(error.status);

export function abortError(): Error {
  const error = new Error('A solicitação foi cancelada.');
  error.name = 'AbortError';
  return error;
}

/** Why an aborted signal aborted. The phone's plain signals carry no reason. */
export function abortReason(signal: AbortSignal): unknown {
  return signal.reason ?? abortError();
}

/** Throws when the signal has aborted. */
export function checkAborted(signal: AbortSignal | undefined): void {
  if (signal?.aborted) throw abortReason(signal);
}
