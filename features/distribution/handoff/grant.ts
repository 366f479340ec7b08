import type { GrantState, OrvuAndroidHandoff } from '@/features/distribution/handoff/native';
import { handoffUrl, type Report, safeReport } from '@/features/distribution/handoff/requests';

export const GRANT_REFRESH_MS = 24 * 3_600_000;

type GrantSync = {
  native: OrvuAndroidHandoff | null | undefined;
  /** Nobody: whoever was signed in has left. */
  userId: string | null;
  baseUrl: string;
  now: number;
  request: () => Promise<string | undefined>;
  report: Report;
  /** Whether the same person is still signed in; asked before anything is stored. */
  isCurrent?: () => boolean;
};

/** Keeps the phone's grant with the member who is signed in. */
export async function syncHandoffGrant({
  native,
  userId,
  baseUrl,
  now,
  request,
  report,
  isCurrent = () => true,
}: GrantSync): Promise<void> {
  const say = (reason: string) => safeReport(report, 'grant', reason);
  if (!native) return say('module_missing');
  const store = async (done: string, ...grant: Parameters<OrvuAndroidHandoff['setHandoffGrant']>) =>
    say(
      await native.setHandoffGrant(...grant).then(
        () => done,
        () => 'store_error',
      ),
    );

  const state: GrantState | null = await native.handoffGrantState().catch(() => null);
  if (!userId) {
    if (state?.owner) await store('cleared', null, null, null);
    return;
  }
  const age = now - (state?.updatedAt ?? 0);
  if (state?.owner === userId && age >= 0 && age < GRANT_REFRESH_MS) return;
  const origin = handoffUrl(baseUrl, '');
  if (!origin) return say('invalid_origin');
  const grant = await request();
  if (grant && isCurrent()) await store('stored', grant, origin, userId);
}

/** One after the other: a grant asked for before a sign-out must not come after its clearing. */
export function createGrantSync() {
  let last: Promise<void> = Promise.resolve();
  return (sync: () => Promise<void>): Promise<void> => {
    last = last.then(sync).catch(() => {});
    return last;
  };
}
