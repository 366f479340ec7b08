import type { ApiClient } from '@/core/api/client';
import { umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { lerAgora } from '@/core/data/data-cache';
import type { WatcherClock } from '@/core/data/native-clock';
import {
  type Atualizacoes,
  createWatcherGroup,
  type WatcherGroup,
} from '@/core/data/watcher-group';

export const INTERVALO_MS = 15_000;
export const INTERVALO_MAXIMO_MS = 60_000;
export const JITTER_MS = 3_000;
export const RESPIRO_MS = 5_000;
/** Whoever is due within this time reads along with another. Half the longest wait: so any two meet at once. */
const JUNTOS_MS = (INTERVALO_MS + JITTER_MS) / 2;

export type MudancaDeTabelas = 'tudo' | ReadonlySet<string>;

export type WatcherLifecycle = {
  /** May the watcher read now? */
  isActive: () => boolean;
  /** Calls back whenever the answer may have changed; gives the end of the subscription. */
  subscribe: (onChange: () => void) => () => void;
};

export type VersionWatcherOptions = {
  clock: WatcherClock;
  lifecycle: WatcherLifecycle;
  /** The session's, when others follow the versions too. */
  group?: WatcherGroup;
  read: (signal: AbortSignal) => Promise<Atualizacoes>;
  /** Completes when the owner has acted; after a failure the same change is reported again. */
  onChanges?: (change: MudancaDeTabelas, signal: AbortSignal) => Promise<unknown>;
  /** After the first good reply, which is never a change. */
  onBaseline?: () => void;
  /** After every good reply, the first included, once its changes have been acted on. */
  onVersions?: () => unknown;
};

export type VersionWatcher = { stop: () => void };

export async function lerAtualizacoes(api: ApiClient, signal?: AbortSignal): Promise<Atualizacoes> {
  const { instancia, tabelas } = umRegistro(await lerAgora(api, '/api/atualizacoes', signal));
  if (typeof instancia !== 'string') throw unreadableReply();
  return { instancia, tabelas: umRegistro(tabelas) };
}

export function tabelasMudadas(
  previous: Atualizacoes | undefined,
  next: Atualizacoes,
): MudancaDeTabelas | undefined {
  if (!previous) return undefined;
  if (previous.instancia !== next.instancia) return 'tudo';
  const nomes = new Set([...Object.keys(previous.tabelas), ...Object.keys(next.tabelas)]);
  const mudadas = new Set<string>();
  for (const nome of nomes) {
    if ((previous.tabelas[nome] ?? 0) !== (next.tabelas[nome] ?? 0)) mudadas.add(nome);
  }
  return mudadas.size > 0 ? mudadas : undefined;
}

export function interessa(change: MudancaDeTabelas, tables: readonly string[] | '*'): boolean {
  return change === 'tudo' || tables === '*' || tables.some((tabela) => change.has(tabela));
}

export function proximoIntervalo(current: number, succeeded: boolean): number {
  return succeeded ? INTERVALO_MS : Math.min(current * 2, INTERVALO_MAXIMO_MS);
}

/** Follows the table versions while the app is in use and hands the changes to its owner. */
export function createVersionWatcher({
  clock,
  lifecycle,
  group = createWatcherGroup(),
  read,
  onChanges,
  onBaseline,
  onVersions,
}: VersionWatcherOptions): VersionWatcher {
  let stopped = false;
  let interval = INTERVALO_MS;
  let lastReadAt = Number.NEGATIVE_INFINITY;
  let cancelTimer: (() => void) | undefined;
  let dueAt = 0;
  let inFlight: AbortController | undefined;
  /** The member has left the app since the last read began. */
  let left = false;
  let accepted: Atualizacoes | undefined;

  const disarm = () => {
    cancelTimer?.();
    cancelTimer = undefined;
  };

  const arm = () => {
    disarm();
    if (stopped || !lifecycle.isActive()) return;
    const wait = interval + clock.random() * JITTER_MS;
    dueAt = clock.now() + wait;
    cancelTimer = clock.schedule(cycle, wait);
  };

  const readAndDispatch = async (signal: AbortSignal): Promise<boolean> => {
    const reply = await read(signal);
    if (stopped || signal.aborted) return false;
    const change = tabelasMudadas(accepted, reply);
    if (change) await onChanges?.(change, signal);
    // Only now: had the owner failed, the next reply must show the same change again.
    if (stopped || signal.aborted) return false;
    const isBaseline = accepted === undefined;
    accepted = reply;
    if (isBaseline) onBaseline?.();
    // A read that hangs must not keep the next look waiting.
    onVersions?.();
    return true;
  };

  const cycle = async () => {
    if (stopped || inFlight || !lifecycle.isActive()) return;
    disarm();
    const controller = new AbortController();
    inFlight = controller;
    left = false;
    lastReadAt = clock.now();
    for (const readAlong of group.watchers) readAlong();
    const succeeded = await readAndDispatch(controller.signal).catch(() => false);
    if (inFlight !== controller) return;
    inFlight = undefined;
    // What fails while the app is out of use says nothing: the return asks again, at once.
    if (succeeded || lifecycle.isActive()) interval = proximoIntervalo(interval, succeeded);
    else lastReadAt = Number.NEGATIVE_INFINITY;
    arm();
  };

  const readAlong = () => {
    if (cancelTimer && dueAt - clock.now() <= JUNTOS_MS) cycle();
  };
  group.watchers.add(readAlong);
  const endSubscription = lifecycle.subscribe(() => {
    disarm();
    left ||= !lifecycle.isActive();
    if (stopped || !lifecycle.isActive()) return;
    // The phone's clock may have been set back meanwhile.
    if (Math.abs(clock.now() - lastReadAt) < RESPIRO_MS) return arm();
    // What is under way may have lost its line in the pocket, where no time limit runs either.
    if (left) {
      inFlight?.abort();
      inFlight = undefined;
    }
    cycle();
  });
  cycle();

  return {
    stop: () => {
      stopped = true;
      disarm();
      group.watchers.delete(readAlong);
      inFlight?.abort();
      endSubscription();
    },
  };
}
