import type { ApiClient } from '@/core/api/client';
import { asDtoList, asStringList, texto, textoCru } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { cru, type Lido, quanto, registro, verdadeiro } from '@/core/api/registro';
import { type DataCache, KEPT_FRESH, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';

const all = (scope: MemberScope) => [...memberKeys.scope(scope), 'ministry-shell'] as const;
const ministry = (scope: MemberScope, ministerioId: string) =>
  [...all(scope), 'ministry', ministerioId] as const;

/** Everything of a ministry hangs below its key, sorted by the word of a tab. */
export const ministryShellKeys = {
  all,
  list: (scope: MemberScope) => [...all(scope), 'list'] as const,
  ministry,
  tab: (scope: MemberScope, ministerioId: string, tab: string, ...mais: readonly unknown[]) =>
    [...ministry(scope, ministerioId), tab, ...mais] as const,
};

/** The tables whose changes make the list of ministries old. */
export const MINISTRY_SHELL_TABLES = TABELAS_DA_IDENTIDADE;

const lider = registro({ userId: cru, nome: cru, foto: textoCru, whatsapp: textoCru });
export type LiderDoMinisterio = Lido<typeof lider>;

export const mapMinistrySummaryDto = registro({
  id: cru,
  nome: cru,
  descricao: cru,
  /** As sent: checked where it is drawn. */
  cor: cru,
  icone: (valor) => textoCru(valor) ?? 'Church',
  lideres: (valor): unknown[] => (Array.isArray(valor) ? valor : []),
  lideranca: (valor) => (Array.isArray(valor) ? asDtoList(valor).map(lider) : []),
  /** The optional tabs that the ministry has, such as "repertorio" and "conversa". */
  abas: (valor) => (Array.isArray(valor) ? asStringList(valor) : []),
  /** Serves with schedules; otherwise a fellowship ministry. */
  servico: verdadeiro,
  pessoasCount: quanto,
  capa: textoCru,
  logo: texto,
});
export type MinistrySummary = Lido<typeof mapMinistrySummaryDto>;

/** The member's ministries, in the server's order. A visitor has none, and nothing is asked. */
export const ministryListOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<MinistrySummary[]> => ({
  queryKey: ministryShellKeys.list(scope),
  queryFn: async ({ signal }) => {
    if (scope.access !== 'member') return [];
    const reply = await lerAgora(api, '/api/ministerios?orderBy=nome', signal);
    return asDtoList(reply).map(mapMinistrySummaryDto);
  },
  ...KEPT_FRESH,
  meta: { tabelas: MINISTRY_SHELL_TABLES },
});

/**
 * For the closing of a ministry, which kept its data fresh while it was open: what no screen shows any
 * more goes, and what another one still shows is read again.
 */
export function leaveMinistry(cache: DataCache, scope: MemberScope, ministerioId: string): void {
  const queryKey = ministryShellKeys.ministry(scope, ministerioId);
  cache.removeQueries({ queryKey, type: 'inactive' });
  cache.invalidateQueries({ queryKey });
}

/** Where the server keeps everything of one ministry. */
export const ministryPath = (ministerioId: string) => `/api/ministerios/${segmento(ministerioId)}`;
