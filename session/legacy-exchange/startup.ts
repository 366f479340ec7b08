import { removeLegacyRecord } from '@/session/legacy-exchange/cleanup';
import { runExchange } from '@/session/legacy-exchange/run';
import type { QuorvaneLegacySession, RunOptions } from '@/session/legacy-exchange/run-context';

type Loaded = QuorvaneLegacySession | null | undefined;

type QuorvaneDiagnostic = { stage: string; reason: string; shape?: unknown };

/**
 * Lets a member who is still signed in to the earlier platform's app start here signed in. Only
 * iOS has that app; everywhere else one report says so, and the modules of the exchange never run.
 */
export function createQuorvaneStartup(
  platform: string,
  loadNativeModule: () => Loaded | Promise<Loaded>,
  reporter: (diagnostic: QuorvaneDiagnostic) => void = () => {},
) {
  const runsHere = platform === 'ios';
  let entryNoted = false;
  let nativeModule: Promise<QuorvaneLegacySession | null> | undefined;
  let launched: Promise<void> | undefined;
  let recovery: Promise<boolean> | undefined;
  let run: Promise<void> | undefined;

  function report(stage: string, reason: string, shape?: unknown): void {
    try {
      reporter({ stage, reason, shape });
    } catch {
      // A report that can't be made must not keep anybody from signing in.
    }
  }

  async function loadNative(): Promise<QuorvaneLegacySession | null> {
    try {
      const found = await loadNativeModule();
      if (!found) report('bridge', 'module_missing');
      return found ?? null;
    } catch {
      report('bridge', 'bridge_rejected');
      return null;
    }
  }
  function native(): Promise<QuorvaneLegacySession | null> {
    nativeModule ??= loadNative();
    return nativeModule;
  }

  async function noteLaunch(): Promise<void> {
    const found = await native();
    let shape: unknown;
    try {
      shape = await found?.probeLaunch?.();
    } catch {
      // The launch is worth reporting without it.
    }
    report('entry', 'started', shape);
  }

  async function recoverFrom(readSelected: () => Promise<boolean>): Promise<boolean> {
    let selected = false;
    try {
      selected = await readSelected();
    } catch {
      report('cleanup', 'selection_read_error');
    }
    const found = selected ? await native() : null;
    if (found) await removeLegacyRecord(found, report, { pending: true });
    return selected;
  }

  function noteEntry(providerLoaded = false): void {
    if (entryNoted || (runsHere && providerLoaded)) return;
    entryNoted = true;
    report('entry', runsHere ? 'clerk_pending' : 'platform_unsupported');
  }

  async function launch(): Promise<void> {
    if (!runsHere) return;
    launched ??= noteLaunch();
    await launched;
  }

  return {
    /** Told whenever the sign-in provider starts or finishes loading; reports at most once. */
    noteEntry,

    /** Reports that the app was launched. */
    launch,

    /** Finishes what an earlier start had to leave; true when its sign-in is the one in use. */
    async recover(readSelected: () => Promise<boolean>): Promise<boolean> {
      if (!runsHere) return false;
      recovery ??= recoverFrom(readSelected);
      return recovery;
    },

    /** The exchange itself, once. It never fails towards its caller. */
    async start(options: RunOptions): Promise<void> {
      if (!runsHere) {
        noteEntry();
        return;
      }
      launch();
      run ??= runExchange(options, { native, recovery, report });
      await run;
    },
  };
}
