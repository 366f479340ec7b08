/*
 * Turns the ministries that were read into what a member sees of them. The pure selection keeps
 * the ones the profile allows, maps them to list items, groups and orders them, and then applies
 * the search. The hook feeds it with the session and the shared query, and translates the query's
 * state into ready, loading, error and retry.
 */
import type { MinistrySummary } from '@/core/data/ministries';
import type { User } from '@/core/domain/user';
import { canAccessAvailability, selectMemberMinistries } from '@/features/ministry-shell/access';
import {
  filterMinistriesBySearch,
  groupMemberMinistriesByType,
} from '@/features/ministry-shell/lista/church-order';
import {
  type MinistryListItem,
  toMinistryListItem,
} from '@/features/ministry-shell/lista/ministry-list-item';
import { useMinistryList } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';

export type MinistryListSelection = {
  /** Those who serve first, each group in the order of the church. */
  readonly items: readonly MinistryListItem[];
  /**
   * `items` is this group followed by `convivencia`; neither depends on the search.
   */
  readonly servico: readonly MinistryListItem[];
  readonly convivencia: readonly MinistryListItem[];
  /**
   * The filtered groups keep the order of the full ones, and equal them in content when nothing is
   * searched.
   */
  readonly filteredServico: readonly MinistryListItem[];
  readonly filteredConvivencia: readonly MinistryListItem[];
  /**
   * Counted before the search, so a total above zero with `totalFiltered` at zero means that the
   * search found nothing, not that the member has no ministry.
   */
  readonly totalAuthorized: number;
  readonly totalFiltered: number;
  readonly showAvailabilityShortcut: boolean;
};

/** What a member sees of the list of ministries. */
export function selectMemberMinistryList(
  ministerios: readonly MinistrySummary[],
  profile: User | null | undefined,
  busca = '',
): MinistryListSelection {
  // Each item is compared with the whole list received, not just with the selected ministries, so
  // one that the member doesn't see still counts when deciding whether a slug is enough.
  const { servico, convivencia, ordered } = groupMemberMinistriesByType(
    selectMemberMinistries(ministerios, profile).map((ministerio) =>
      toMinistryListItem(ministerio, ministerios),
    ),
  );
  const filteredServico = filterMinistriesBySearch(servico, busca);
  const filteredConvivencia = filterMinistriesBySearch(convivencia, busca);
  return {
    items: ordered,
    servico,
    convivencia,
    filteredServico,
    filteredConvivencia,
    totalAuthorized: ordered.length,
    totalFiltered: filteredServico.length + filteredConvivencia.length,
    showAvailabilityShortcut: canAccessAvailability(profile, ministerios),
  };
}

/** The member's ministries as every screen shows them. */
export function useMemberMinistries() {
  const { session } = useSession();
  // A session of any other kind counts as having no profile, even while ministries are in the
  // cache.
  const profile = session.kind === 'approved' ? session.profile : undefined;
  const list = useMinistryList();
  // After a failed refresh `data` and `error` are both there: the old list stays ready and the
  // message speaks of updating. With neither, or without a query at all, the state is loading.
  const data = list?.data;
  const falhou = Boolean(list?.error);
  return {
    selection: selectMemberMinistryList(data ?? [], profile),
    ready: data !== undefined,
    loading: data === undefined && !falhou,
    error: !falhou
      ? undefined
      : data
        ? 'Não foi possível atualizar os ministérios.'
        : 'Não foi possível carregar os ministérios. Verifique a conexão e tente novamente.',
    /** Joins a read that is under way, and never fails. */
    retry: async () => {
      // `refetch` resolves even when the read fails, since `throwOnError` isn't set; the failure
      // shows up in `error` instead.
      await list?.refetch({ cancelRefetch: false });
    },
  };
}
