import { connectionFailed } from '@/core/api/errors';
import { clerkErrorCode } from '@/core/domain/provider-errors';
import { browserIsOffline } from '@/platform/offline-browser';
import type { FormStore } from '@/session/auth/form-store';
import { traduzirErroClerk } from '@/session/auth/kit/provider-texts';
import { fieldOfFailure, NOTHING_WRONG, type Refusal, refusal } from '@/session/auth/wrong-field';

/**
 * The SDK tells of a request without an answer in its own words, rarely with a code; a reply that
 * was cut off fails as in `fetch`.
 */
function gotNoAnswer(error: unknown): boolean {
  if (error instanceof TypeError) return true;
  return (
    error instanceof Error &&
    (error.message.includes('Network error') || ('code' in error && error.code === 'network_error'))
  );
}

/** What the provider was asked to do. Its refusal comes as a result, not as a rejection. */
export type Operation = Promise<{ error: unknown }>;

/** Waits for the operation and fails with its refusal. */
export async function checked(operation: Operation): Promise<void> {
  const { error } = await operation;
  // In a browser that is offline the SDK passes over what it could not send, as if all were well.
  if (gotNoAnswer(error) || browserIsOffline()) throw connectionFailed(error);
  if (error) throw error;
}

/**
 * Whether a refusal may come from an answer that got lost: the provider is then a step further than
 * this device knows. What was typed wrong has codes of its own.
 */
function mayBeIn(failure: unknown): boolean {
  const code = clerkErrorCode(failure);
  return code !== undefined && !code.startsWith('form_');
}

/**
 * What became of a session that the provider had opened on this device although the answer got lost:
 * taken up by its own person, or ended to make room for another one. Undefined where there was none.
 */
export type LostSession = 'taken' | 'ended' | undefined;

export type ActionContext = {
  store: Pick<FormStore<Refusal & { busy: boolean; email: string }>, 'read' | 'change'>;
  takeUpSession: (email: string) => Promise<LostSession>;
};

/**
 * Runs what a button does at the provider, one at a time: a second tap may come before the buttons
 * are drawn as disabled. A failure becomes the form's error.
 */
export async function runAlone(
  { store: { read, change }, takeUpSession }: ActionContext,
  fallback: string,
  action: () => Promise<void>,
): Promise<void> {
  if (read().busy) return;
  change({ busy: true, ...NOTHING_WRONG });
  try {
    await action().catch(async (failure) => {
      const lost = mayBeIn(failure)
        ? await takeUpSession(read().email).catch(() => undefined)
        : undefined;
      if (lost === 'ended') await action();
      else if (!lost) throw failure;
    });
  } catch (failure) {
    change(refusal(traduzirErroClerk(failure, fallback), fieldOfFailure(failure)));
  } finally {
    change({ busy: false });
  }
}
