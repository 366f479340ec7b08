import { type ComponentType, createContext, useContext } from 'react';
import type { ApiClient } from '@/core/api/client';
import type { MinistryStreamAdapter, MinistryStreamEvent } from '@/core/api/ministry-stream';
import type { DataCache, QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import type { MinistrySummary } from '@/core/data/ministries';
import type { MudancaDeTabelas } from '@/core/data/version-watcher';
import type { User } from '@/core/domain/user';

/** What the member may do in one ministry. */
export type MinistryPermissions = {
  readonly ministerioId: string;
  /** May open the ministry at all. */
  readonly areaDoMembro: boolean;
  readonly recursos: boolean;
  readonly listaParticipantes: boolean;
  readonly indisponibilidade: boolean;
  /** May manage the ministry. */
  readonly podeEscrever: boolean;
  readonly lidera: boolean;
  readonly financeiro: boolean;
};

/** The live layer of one open ministry. After its end every operation does nothing. */
export type MinistryShellSubscription = {
  /** Runs once, when the first table versions are there; at once when they already are. */
  subscribeBaseline: (run: () => void) => () => void;
  subscribeTables: (
    tables: readonly string[] | '*',
    onChanges: (changed: MudancaDeTabelas, signal: AbortSignal) => unknown,
  ) => () => void;
  subscribeLiveEvents: (onEvent: (event: MinistryStreamEvent) => void) => () => void;
  /** Rejects when the query could not be read again. */
  invalidateQuery: (key: readonly unknown[]) => Promise<void>;
  notifyTables: (tables: readonly string[]) => Promise<void>;
  emitLiveEvent: (event: MinistryStreamEvent) => void;
  isActive: () => boolean;
  stop: () => void;
};

export type MinistryTabId =
  | 'inicio'
  | 'escala'
  | 'repertorio'
  | 'conversa'
  | 'ferramentas'
  | 'time'
  | 'avisos'
  | 'encontros'
  | 'estudos'
  | 'contribuicoes'
  | 'gestao';

export type MinistryTabContext = {
  readonly ministry: MinistrySummary;
  readonly permissions: MinistryPermissions;
  readonly api: ApiClient;
  readonly cache: DataCache;
  readonly scope: MemberScope;
  readonly user: User;
  readonly subscription: MinistryShellSubscription;
};

export type MinistryTabScreenProps = {
  readonly ministry: MinistrySummary;
  readonly permissions: MinistryPermissions;
  readonly highlightedScaleId: string | null;
};

/**
 * Draws nothing. It is there while the ministry is open, also while its tab isn't, and calls `onValue`
 * in a layout effect whenever it knows something else.
 */
export type MinistryTabProbe<T> = ComponentType<{
  context: MinistryTabContext;
  onValue: (value: T) => void;
}>;

type TabEntry = { readonly id: MinistryTabId; readonly label: string };

/** How a feature puts its tab into every ministry; `frame/ministry-tabs.ts` lists them. */
export type MinistryTabEntry =
  /** Shows dimmed and can't be chosen. */
  | (TabEntry & { readonly ready: false })
  | (TabEntry & {
      readonly ready: true;
      readonly Screen: ComponentType<MinistryTabScreenProps>;
      /** What the screen waits for: it is read while the ministry still slides in. */
      readonly primeiraLeitura?: (context: MinistryTabContext) => QueryOptions<unknown> | undefined;
      /** Finds out whether the tab has anything for this member. */
      readonly Availability?: MinistryTabProbe<boolean>;
      /** Counts what is new in the tab, for its label. */
      readonly Contador?: MinistryTabProbe<number>;
      readonly streamAdapter?: MinistryStreamAdapter;
    });

export type ReadyMinistryTabEntry = Extract<MinistryTabEntry, { ready: true }>;

export type MinistryShellState =
  | { readonly status: 'loading' }
  | {
      readonly status: 'error' | 'not_found' | 'forbidden';
      readonly reason:
        | 'unauthenticated'
        | 'not_internal'
        | 'invalid_slug'
        | 'loading_error'
        | 'not_found'
        | 'forbidden';
      readonly message: string;
    }
  | {
      readonly status: 'ready';
      readonly ministry: MinistrySummary;
      readonly permissions: MinistryPermissions;
    };

export type MinistryShellContextValue = {
  readonly state: MinistryShellState;
  readonly ministry: MinistrySummary | null;
  readonly permissions: MinistryPermissions | null;
  readonly user: User | null;
  readonly api: ApiClient | null;
  readonly cache: DataCache | null;
  readonly scope: MemberScope | null;
  readonly slug: string | null;
  readonly allowedTabIds: readonly MinistryTabId[];
  readonly setActiveTab: (id: MinistryTabId) => void;
  readonly retry: () => void;
  readonly subscription: MinistryShellSubscription | null;
};

/**
 * What the bar of tabs shows, apart from what the tabs themselves know: a change of tab would draw
 * the one that is about to go.
 */
export type MinistryTabsValue = {
  readonly requestedTab: string | null;
  readonly highlightedScaleId: string | null;
  readonly activeTabId: MinistryTabId | null;
  readonly tabCounts: Readonly<Partial<Record<MinistryTabId, number>>>;
};

export const MinistryShellContext = createContext<MinistryShellContextValue | null>(null);

export const MinistryTabsContext = createContext<MinistryTabsValue>({
  requestedTab: null,
  highlightedScaleId: null,
  activeTabId: null,
  tabCounts: {},
});

/** What every tab of an open ministry knows about it. */
export function useMinistryShell(): MinistryShellContextValue {
  const value = useContext(MinistryShellContext);
  if (!value) throw new Error('useMinistryShell precisa estar dentro de MinistryShellProvider.');
  return value;
}

export const useMinistrySubscription = (): MinistryShellSubscription | null =>
  useMinistryShell().subscription;
