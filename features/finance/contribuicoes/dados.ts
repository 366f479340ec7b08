import type { ApiClient } from '@/core/api/client';
import { ApiError } from '@/core/api/errors';
import { type DataCache, KEPT_FRESH, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';
import { caminhoDoFinanceiro } from '@/features/finance/dados/leituras';
import { type MinhasContribuicoes, mapMinhasContribuicoesDto } from '@/features/finance/registros';

/** Whatever can change what a member owes, has paid, or sees of it. */
export const CONTRIBUTION_TABLES: readonly string[] = [
  'mensalidade_config',
  'mensalidade_valores',
  'mensalidade_excecoes',
  'pessoa_ministerios',
  'lancamentos_financeiros',
  'lancamento_meses',
  'acoes_financeiras',
  'acao_participantes',
  'ministerio_tesoureiros',
  'ministerio_lideres',
  'ministerios',
  'pessoas',
  'profiles',
];

export const EMPTY_CONTRIBUTIONS: MinhasContribuicoes = {
  temAlgo: false,
  acoes: [],
  pagamentos: [],
  aQuemPagar: [],
};

/** Without a year the church chooses one. */
export async function getMyContributions(
  api: ApiClient,
  ministryId: string,
  year?: string,
  signal?: AbortSignal,
): Promise<MinhasContribuicoes> {
  const pergunta = year === undefined ? '' : `?ano=${encodeURIComponent(year)}`;
  const resposta = await lerAgora(
    api,
    `${caminhoDoFinanceiro(ministryId)}/minhas${pergunta}`,
    signal,
  );
  if (!ehRegistro(resposta) || typeof resposta.tem_algo !== 'boolean') {
    throw new ApiError(0, 'Não foi possível ler suas contribuições.');
  }
  return mapMinhasContribuicoesDto(resposta);
}

/** Below it stand all years of one person. */
export const contributionsKey = (
  scope: MemberScope,
  ministryId: string,
  personId: string | null,
): readonly unknown[] => ministryShellKeys.tab(scope, ministryId, 'contribuicoes', personId);

const contributionAccessLost = (erro: unknown): erro is ApiError =>
  erro instanceof ApiError && [401, 403, 404].includes(erro.status);

/** Who may see nothing has nothing. A token may also have run out on its way: the next try has a new one. */
async function lerSeHaAcesso(
  ler: () => Promise<MinhasContribuicoes>,
  primeira = true,
): Promise<MinhasContribuicoes> {
  try {
    return await ler();
  } catch (erro) {
    if (!contributionAccessLost(erro)) throw erro;
    return primeira && erro.status === 401 ? lerSeHaAcesso(ler, false) : EMPTY_CONTRIBUTIONS;
  }
}

export type ContributionsQuery = {
  api: ApiClient;
  cache: DataCache;
  scope: MemberScope;
  ministryId: string;
  personId: string | null;
  year?: string;
};

export function contributionsOptions({
  api,
  cache,
  scope,
  ministryId,
  personId,
  year,
}: ContributionsQuery): QueryOptions<MinhasContribuicoes> {
  const todas = contributionsKey(scope, ministryId, personId);
  const ano = year ?? null;
  return {
    ...KEPT_FRESH,
    queryKey: [...todas, ano],
    queryFn: async ({ signal }) => {
      if (scope.access !== 'member') return EMPTY_CONTRIBUTIONS;
      const lidas = await lerSeHaAcesso(() => getMyContributions(api, ministryId, year, signal));
      if (!lidas.temAlgo) await esvaziarOutrosAnos(cache, todas, ano);
      return lidas;
    },
  };
}

/** Whoever has nothing in one year has nothing in any, and what was read of the others must go. */
async function esvaziarOutrosAnos(
  cache: DataCache,
  todas: readonly unknown[],
  ano: string | null,
): Promise<void> {
  for (const { queryKey } of cache.getQueryCache().findAll({ queryKey: todas })) {
    if (queryKey.at(-1) === ano) continue;
    await cache.cancelQueries({ queryKey, exact: true });
    cache.setQueryData(queryKey, EMPTY_CONTRIBUTIONS);
  }
}

/** What to show: while another year is being read, what was there before stays. */
export function selectContributionSnapshot(
  defaultData: MinhasContribuicoes | undefined,
  yearData: MinhasContribuicoes | undefined,
  kept: MinhasContribuicoes | undefined,
): MinhasContribuicoes | undefined {
  if (!defaultData?.temAlgo || yearData?.temAlgo === false) return undefined;
  return yearData ?? kept ?? defaultData;
}

export function adjacentContributionYear(year: string, step: 1 | -1): string | null {
  const ano = Number(year) + step;
  return ano >= 1 && ano <= 9998 ? String(ano).padStart(4, '0') : null;
}
