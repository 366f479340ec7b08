import { type ApiError, abortReason, errorOfReply, isAbortError } from '@/core/api/errors';
import type { HttpReply } from '@/platform/http';

/** Reads why the server refused. Throws only when the call was cancelled meanwhile. */
export async function readErrorReply(
  reply: HttpReply,
  signal: AbortSignal | undefined,
): Promise<ApiError> {
  let body: unknown;
  try {
    body = await reply.json();
  } catch (error) {
    if (signal?.aborted) throw abortReason(signal);
    if (isAbortError(error)) throw error;
  }
  return errorOfReply(reply.status, body);
}
