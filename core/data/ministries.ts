import type { ApiClient } from '@/core/api/client';
import { asDtoList, asStringList, type Dto, numero, texto, textoCru } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { type DataCache, KEPT_FRESH, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';

const all = (scope: MemberScope) => [...memberKeys.scope(scope), 'ministry-shell'] as const;
const ministry = (scope: MemberScope, ministryId: string) =>
  [...all(scope), 'ministry', ministryId] as const;

/** Everything of a ministry hangs below its key, sorted by the word of a tab. */
export const ministryShellKeys = {
  all,
  list: (scope: MemberScope) => [...all(scope), 'list'] as const,
  ministry,
  tab: (scope: MemberScope, ministryId: string, tab: string, ...mais: readonly unknown[]) =>
    [...ministry(scope, ministryId), tab, ...mais] as const,
};

/** The tables whose changes make the list of ministries old. */
export const MINISTRY_SHELL_TABLES = TABELAS_DA_IDENTIDADE;

export type LiderDoMinisterio = { userId: string; nome: string; foto?: string; whatsapp?: string };

export type MinistrySummary = {
  id: string;
  nome: string;
  descricao: string;
  /** As sent: checked where it is drawn. */
  cor: string;
  icone: string;
  lideres: unknown[];
  lideranca: LiderDoMinisterio[];
  /** The optional tabs that the ministry has, such as "repertorio" and "conversa". */
  abas: string[];
  /** Serves with schedules; otherwise a fellowship ministry. */
  servico: boolean;
  pessoasCount: number;
  capa?: string;
  logo?: string;
};

const lider = (dto: Dto): LiderDoMinisterio => ({
  userId: textoCru(dto.user_id) ?? '',
  nome: textoCru(dto.nome) ?? '',
  foto: textoCru(dto.foto),
  whatsapp: textoCru(dto.whatsapp),
});

export const mapMinistrySummaryDto = (dto: Dto): MinistrySummary => ({
  id: textoCru(dto.id) ?? '',
  nome: textoCru(dto.nome) ?? '',
  descricao: textoCru(dto.descricao) ?? '',
  cor: textoCru(dto.cor) ?? '',
  icone: textoCru(dto.icone) ?? 'Church',
  lideres: Array.isArray(dto.lideres) ? dto.lideres : [],
  lideranca: Array.isArray(dto.lideranca) ? asDtoList(dto.lideranca).map(lider) : [],
  abas: Array.isArray(dto.abas) ? asStringList(dto.abas) : [],
  servico: Boolean(dto.servico),
  pessoasCount: numero(dto.pessoas_count) ?? 0,
  capa: textoCru(dto.capa),
  logo: texto(dto.logo),
});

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
export function leaveMinistry(cache: DataCache, scope: MemberScope, ministryId: string): void {
  const queryKey = ministryShellKeys.ministry(scope, ministryId);
  cache.removeQueries({ queryKey, type: 'inactive' });
  cache.invalidateQueries({ queryKey });
}

/** Where the server keeps everything of one ministry. */
export const ministryPath = (ministryId: string) => `/api/ministerios/${segmento(ministryId)}`;
