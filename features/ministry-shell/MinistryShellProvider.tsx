/*
 * Turns an address into an open ministry and shares it with the screens inside through two
 * contexts. The slug is looked up in the member's list; from the ministry found come the
 * permissions, the tabs allowed, the active tab and the live subscription. Invisible components
 * then report back which tabs have something to show and what their counters say, and those
 * answers flow into the next render. Reports and choices are kept with the ministry's id, so that
 * nothing passes from one ministry to another.
 */
import { type ReactNode, useContext, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { ministryListOptions } from '@/core/data/ministries';
import type { User } from '@/core/domain/user';
import {
  canAccessMemberMinistryList,
  eOKids,
  podeGerenciarKids,
} from '@/features/ministry-shell/access';
import {
  MinistryShellContext,
  type MinistryShellState,
  type MinistryTabContext,
  type MinistryTabEntry,
  type MinistryTabId,
  MinistryTabsContext,
  type ReadyMinistryTabEntry,
} from '@/features/ministry-shell/context';
import { useLiveMinistry } from '@/features/ministry-shell/live-ministry';
import type { MinistryRouteParams } from '@/features/ministry-shell/route-params';
import { resolveMinistryShellState } from '@/features/ministry-shell/shell-state';
import { resolveActiveMinistryTab, selectMinistryTabs } from '@/features/ministry-shell/tab-choice';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';

export type MinistryShellProps = MinistryRouteParams & {
  entries: readonly MinistryTabEntry[];
  onTabChange: (id: MinistryTabId) => void;
};

type Achado = { readonly slug: string; readonly ministerioId: string };

/**
 * The ministry of an address. Apart from what follows, so that it stays the same value, and the tabs
 * aren't drawn anew, until something in it changes.
 */
function useMinistryState(profile: User | null, slug: string | null) {
  // Without a slug there is nothing to look up, so no list is asked for.
  const list = useMemberQuery(slug === null ? undefined : ministryListOptions);
  const [found, setFound] = useState<Achado | null>(null);
  // The id counts only for the slug that led to it. With `found` holding "banda", a change of the
  // address to another slug makes `foundId` undefined at once, in that same render.
  const foundId = found !== null && found.slug === slug ? found.ministerioId : undefined;
  const state = resolveMinistryShellState({
    profile,
    slug,
    foundId,
    list: { data: list?.data, error: list?.error },
  });
  // Setting state while rendering makes React render again straight away. It can't go round for
  // ever: once stored, `foundId` is defined and the condition fails.
  if (slug !== null && foundId === undefined && state.status === 'ready') {
    setFound({ slug, ministerioId: state.ministry.id });
  }
  return { state, refetch: list?.refetch };
}

/**
 * No tab is allowed until the ministry is ready. A probe that hasn't answered counts as having
 * found nothing, since `available` has no entry for it and `undefined === true` is false.
 */
function allowedTabs(
  state: MinistryShellState,
  user: User | null,
  available: ReadonlyMap<string, boolean>,
): readonly MinistryTabId[] {
  if (state.status !== 'ready') return [];
  const { ministry, permissions } = state;
  return selectMinistryTabs({
    ministry,
    permissions,
    temAlgo: available.get(`${ministry.id}:contribuicoes`) === true,
    gestaoKids: eOKids(ministry) && podeGerenciarKids(user),
  });
}

type PrimeiraLeituraProps = { tab: ReadyMinistryTabEntry; context: MinistryTabContext };

/** Draws nothing. It begins while the ministry slides in, so that its tab has less to wait for. */
function PrimeiraLeitura({ tab, context }: PrimeiraLeituraProps) {
  // An effect event sees the current tab and context without being a dependency, so the effect
  // runs at mounting and not at every change of tab. A tab without `primeiraLeitura` reads nothing
  // here.
  const ler = useEffectEvent(() => {
    const leitura = tab.primeiraLeitura?.(context);
    if (leitura) context.cache.prefetchQuery(leitura);
  });
  useEffect(() => ler(), []);
  return null;
}

export function MinistryShellProvider({
  slug,
  requestedTab,
  highlightedScaleId,
  entries,
  onTabChange,
  children,
}: MinistryShellProps & { children: ReactNode }) {
  const { session } = useSession();
  const approved = session.kind === 'approved' ? session.profile : null;
  const all = useContext(MemberResourcesContext);
  // Null unless both the resources and an approved profile are there.
  const user = all && approved;
  // What the rest uses is this, not `all`: a member who may not see the list has null resources,
  // and then no tab context is made.
  const resources = canAccessMemberMinistryList(user) ? all : null;

  // What the probes found out, by ministry and tab.
  const [available, setAvailable] = useState<ReadonlyMap<string, boolean>>(new Map());
  const [counts, setCounts] = useState<ReadonlyMap<string, number>>(new Map());
  // Kept with its ministry, so that a tab chosen in one isn't opened in the next.
  const [choice, setChoice] = useState<{ ministerioId: string; id: MinistryTabId } | null>(null);
  // What the member chooses, the address repeats; what else it asks for is a link, which was tapped since.
  const [asked, setAsked] = useState(requestedTab);

  const { state, refetch } = useMinistryState(user, slug);
  const ready = state.status === 'ready' ? state : null;
  const ministry = ready?.ministry ?? null;
  const permissions = ready?.permissions ?? null;
  const ministerioId = ministry?.id;

  const readyEntry = (id: MinistryTabId) =>
    entries.find((entry): entry is ReadyMinistryTabEntry => entry.id === id && entry.ready);
  // The conversation is reason enough for a stream, but just where the ministry has that tab and
  // its entry is ready.
  const mayStream =
    permissions?.recursos === true ||
    (ministry?.abas.includes('conversa') === true && readyEntry('conversa') !== undefined);
  // The adapter is taken from the "escala" entry even if the member isn't allowed that tab. With
  // only the conversation open to them, the stream still depends on that entry being in `entries`.
  const streamAdapter = mayStream ? readyEntry('escala')?.streamAdapter : undefined;
  const subscription = useLiveMinistry(resources, ministerioId, streamAdapter);

  // The same list until something in it changes: every tab knows it, and would be drawn anew.
  const allowedTabIds = useMemo(
    () => allowedTabs(state, user, available),
    [state, user, available],
  );

  // Runs while rendering, so no outdated tab is drawn first. After a press on "conversa" the
  // address turns to "conversa" too, equals the choice, and the choice stays. If a link then asks
  // for "inicio", the two differ, the choice is dropped and the link wins.
  if (asked !== requestedTab) {
    setAsked(requestedTab);
    if (choice?.id !== requestedTab) setChoice(null);
  }
  const wanted = choice && choice.ministerioId === ministerioId ? choice.id : requestedTab;
  const { readyTabs, activeTab } = resolveActiveMinistryTab(entries, allowedTabIds, wanted);

  // A tab that isn't allowed or isn't ready is ignored, and the address stays as it was. Otherwise
  // the choice is stored first, so the tab can change without waiting for the address to follow.
  function setActiveTab(id: MinistryTabId) {
    if (ministerioId === undefined || !allowedTabIds.includes(id) || !readyEntry(id)) return;
    setChoice({ ministerioId, id });
    onTabChange(id);
  }

  // Null until ministry, resources, user and subscription are all there. The first reading, the
  // probes and the counters wait for it.
  const context: MinistryTabContext | null =
    ready && resources && user && subscription
      ? {
          ministry: ready.ministry,
          permissions: ready.permissions,
          user,
          subscription,
          ...resources,
        }
      : null;

  // The ministry's id in the keys mounts these helpers anew for another ministry. Each report goes
  // through `withValue` as an update of the latest map, so reports made together don't overwrite
  // each other. A helper that repeats its value gets the same map back; a new map each time could
  // set off render after render.
  return (
    <MinistryShellContext
      value={{
        state,
        ministry,
        permissions,
        user,
        api: resources?.api ?? null,
        cache: resources?.cache ?? null,
        scope: resources?.scope ?? null,
        slug,
        allowedTabIds,
        setActiveTab,
        // Asks for the list again; where no list is being read it does nothing.
        retry: () => {
          refetch?.();
        },
        subscription,
      }}
    >
      {context && activeTab ? (
        <PrimeiraLeitura key={ministerioId} tab={activeTab} context={context} />
      ) : null}
      {context &&
        entries.map((entry) =>
          // Also for a tab that doesn't show yet: it shows once its probe has found something.
          entry.ready && entry.Availability ? (
            <entry.Availability
              key={`${ministerioId}:${entry.id}`}
              context={context}
              onValue={(value) => setAvailable(withValue(`${ministerioId}:${entry.id}`, value))}
            />
          ) : null,
        )}
      {context &&
        readyTabs.map((entry) =>
          entry.Contador ? (
            <entry.Contador
              key={`${ministerioId}:${entry.id}`}
              context={context}
              onValue={(value) => setCounts(withValue(`${ministerioId}:${entry.id}`, value))}
            />
          ) : null,
        )}
      <MinistryTabsContext
        value={{
          requestedTab,
          highlightedScaleId,
          activeTabId: activeTab?.id ?? null,
          tabCounts: Object.fromEntries(
            allowedTabIds.map((id) => [id, counts.get(`${ministerioId}:${id}`) ?? 0]),
          ),
        }}
      >
        {children}
      </MinistryTabsContext>
    </MinistryShellContext>
  );
}

/** The same map where nothing changes, so that nothing is drawn again. */
const withValue =
  <T,>(key: string, value: T) =>
  (before: ReadonlyMap<string, T>): ReadonlyMap<string, T> =>
    before.get(key) === value ? before : new Map(before).set(key, value);
