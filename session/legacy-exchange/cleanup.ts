import { isQuorvaneDiagnostic } from '@/core/api/report-allow-lists';
import type { QuorvaneLegacySession } from '@/session/legacy-exchange/run-context';

type Report = (stage: string, reason: string) => void;

const cleanupReason = (answer: unknown, otherwise: string): string =>
  typeof answer === 'string' && isQuorvaneDiagnostic('cleanup', answer) ? answer : otherwise;

/** Marks the earlier app's record as taken over, so that a start cut short can finish removing it. */
export async function prepareCleanup(
  native: QuorvaneLegacySession,
  report: Report,
): Promise<boolean> {
  try {
    const answer = await native.prepareCleanup();
    if (answer === 'saved') return true;
    report('cleanup', cleanupReason(answer, 'marker_write_error'));
  } catch {
    report('cleanup', 'prepare_rejected');
  }
  return false;
}

/** `pending`: an earlier start had to leave the removal undone. */
export async function removeLegacyRecord(
  native: QuorvaneLegacySession,
  report: Report,
  { pending }: { pending: boolean },
): Promise<void> {
  try {
    const answer = await native.clearLegacyUser();
    if (answer === 'already_removed') return;
    if (answer !== 'removed') report('cleanup', cleanupReason(answer, 'remove_failed'));
    else if (pending) report('cleanup', 'pending_discard_completed');
  } catch {
    report('cleanup', pending ? 'recovery_rejected' : 'clear_rejected');
  }
}
