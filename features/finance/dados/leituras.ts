/*
 * Reads a ministry's money from the server and describes those reads to the query cache. A loader
 * builds its path, fetches through `ler` and hands the answer to a mapper; `financeiroKeys` places
 * each read under one root, and `opcoes` joins key and loader into query options. Code that books
 * money reads through the same options with `lerAqui`, so it fills the entries the screens show.
 * `envelhecer` marks all below the root as stale without fetching at once.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import {
  GOOD_FOR_A_MINUTE,
  lerAgora,
  type QueryOptions,
  readAfterWrite,
  readNow,
} from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath, ministryShellKeys } from '@/core/data/ministries';
import {
  type CaixaDoMes,
  caixaDeRow,
  type DetalheDaAcao,
  detalheDaAcaoDeRow,
  type FichaNaAcao,
  fichaNaAcaoDeRow,
  guardadaDeRow,
  type Lancamento,
  type MensalidadeDaPessoa,
  type MensalidadesDoAno,
  mensalidadeDaPessoaDeRow,
  mensalidadesDeRow,
  type Prestacao,
  type PrestacaoGuardada,
  prestacaoDeRow,
  type ResumoDaAcao,
  resumoDaAcaoDeRow,
} from '@/features/finance/registros';
import type { MemberResources } from '@/session/member-watcher';

/** Where the server keeps a ministry's money. */
export const caminhoDoFinanceiro = (ministerioId: string) =>
  `${ministryPath(ministerioId)}/financeiro`;

/** Reads past every cache on the way. */
const ler = async (
  api: ApiClient,
  ministerioId: string,
  recurso: string,
  consulta: Record<string, string>,
  signal: AbortSignal | undefined,
): Promise<unknown> => {
  // Values are encoded, names are not: they are the fixed keys written in this file.
  const pares = Object.entries(consulta).map(
    ([nome, valor]) => `${nome}=${encodeURIComponent(valor)}`,
  );
  // `{ de: '2027-01', ate: '2027-03' }` becomes `?de=2027-01&ate=2027-03`; an empty object adds
  // nothing, not even the question mark.
  const perguntas = pares.length > 0 ? `?${pares.join('&')}` : '';
  return lerAgora(api, `${caminhoDoFinanceiro(ministerioId)}${recurso}${perguntas}`, signal);
};

/**
 * For answers that are one record; lists go from `ler` to `asDtoList` instead. Taking its
 * parameters from `ler` keeps the two signatures alike.
 */
const lerRegistro = async (...leitura: Parameters<typeof ler>): Promise<Dto> =>
  umRegistro(await ler(...leitura));

/**
 * The month's book has no resource name of its own: it is the answer of `/financeiro?mes=...`
 * itself.
 */
export const carregarCaixa = async (
  api: ApiClient,
  ministerioId: string,
  mes: string,
  signal?: AbortSignal,
): Promise<CaixaDoMes> => caixaDeRow(await lerRegistro(api, ministerioId, '', { mes }, signal));

export const carregarMensalidades = async (
  api: ApiClient,
  ministerioId: string,
  ano: string,
  signal?: AbortSignal,
): Promise<MensalidadesDoAno> =>
  mensalidadesDeRow(await lerRegistro(api, ministerioId, '/mensalidades', { ano }, signal));

/**
 * The order `pessoaId`, `de`, `ate` must stay that of `financeiroKeys.daPessoa`, because `opcoes`
 * spreads the same parts into both. All are strings, so the compiler wouldn't notice two of them
 * swapped.
 */
export const mensalidadeDaPessoa = async (
  api: ApiClient,
  ministerioId: string,
  pessoaId: string,
  de: string,
  ate: string,
  signal?: AbortSignal,
): Promise<MensalidadeDaPessoa> => {
  const recurso = `/mensalidades/pessoas/${segmento(pessoaId)}`;
  const janela = { de, ate };
  return mensalidadeDaPessoaDeRow(await lerRegistro(api, ministerioId, recurso, janela, signal));
};

export const listarAcoes = async (
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<ResumoDaAcao[]> =>
  asDtoList(await ler(api, ministerioId, '/acoes', {}, signal)).map(resumoDaAcaoDeRow);

export const detalheDaAcao = async (
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  signal?: AbortSignal,
): Promise<DetalheDaAcao> =>
  detalheDaAcaoDeRow(
    await lerRegistro(api, ministerioId, `/acoes/${segmento(acaoId)}`, {}, signal),
  );

export const fichaNaAcao = async (
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  pessoaId: string,
  signal?: AbortSignal,
): Promise<FichaNaAcao> => {
  // Both ids pass through `segmento`, as they become parts of the path and not of the query.
  const recurso = `/acoes/${segmento(acaoId)}/pessoas/${segmento(pessoaId)}`;
  return fichaNaAcaoDeRow(await lerRegistro(api, ministerioId, recurso, {}, signal));
};

/** With the figures of now. */
export const carregarPrestacao = async (
  api: ApiClient,
  ministerioId: string,
  de: string,
  ate: string,
  signal?: AbortSignal,
): Promise<Prestacao> =>
  prestacaoDeRow(await lerRegistro(api, ministerioId, '/prestacao', { de, ate }, signal));

/** The newest first. */
export const prestacoesGuardadas = async (
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<PrestacaoGuardada[]> =>
  asDtoList(await ler(api, ministerioId, '/prestacao/guardadas', {}, signal)).map(guardadaDeRow);

/** As it was closed. */
export const prestacaoGuardada = async (
  api: ApiClient,
  ministerioId: string,
  id: string,
  signal?: AbortSignal,
): Promise<Prestacao> => {
  const recurso = `/prestacao/guardadas/${segmento(id)}`;
  // Uses the mapper of `carregarPrestacao`, so a stored report and a live one have the same shape.
  return prestacaoDeRow(await lerRegistro(api, ministerioId, recurso, {}, signal));
};

/** Below everything of the ministry, so that the leaders' re-read reaches all of it. */
const raiz = (scope: MemberScope, ministerioId: string) =>
  [...ministryShellKeys.ministry(scope, ministerioId), 'gestao', 'financeiro'] as const;

/**
 * Takes the fixed names first and gives back a function that still wants scope, ministry and the
 * variable parts. `caixa(scope, 'min-jovens', '2027-03')` yields the root followed by 'caixa' and
 * '2027-03'. `Partes` fixes how many parts a key needs.
 */
const abaixoDaRaiz =
  <Partes extends readonly string[]>(...nomes: readonly string[]) =>
  (scope: MemberScope, ministerioId: string, ...partes: Partes): readonly unknown[] => [
    ...raiz(scope, ministerioId),
    ...nomes,
    ...partes,
  ];

/**
 * Stands apart because `ficha` builds on it.
 */
const acao = abaixoDaRaiz<[acaoId: string]>('acao');

/**
 * Keys match by prefix, element by element. 'acoes' and 'acao', like 'guardadas' and 'guardada',
 * are different names, so invalidating a list doesn't touch its single items; invalidating `raiz`
 * reaches both.
 */
export const financeiroKeys = {
  raiz,
  caixa: abaixoDaRaiz<[mes: string]>('caixa'),
  mensalidades: abaixoDaRaiz<[ano: string]>('mensalidades'),
  daPessoa: abaixoDaRaiz<[pessoaId: string, de: string, ate: string]>('mensalidade-da-pessoa'),
  acoes: abaixoDaRaiz<[]>('acoes'),
  acao,
  // Lies below the action's own key, ending in 'acao', the action's id, 'ficha' and the person's
  // id. Invalidating the action therefore reaches the records of its people too.
  ficha: (scope: MemberScope, ministerioId: string, acaoId: string, pessoaId: string) => [
    ...acao(scope, ministerioId, acaoId),
    'ficha',
    pessoaId,
  ],
  prestacao: abaixoDaRaiz<[de: string, ate: string]>('prestacao'),
  guardadas: abaixoDaRaiz<[]>('guardadas'),
  guardada: abaixoDaRaiz<[id: string]>('guardada'),
};

/** How one of these reads is kept: its key and its function take the same parts. */
const opcoes =
  <T, Partes extends readonly string[]>(
    chave: (scope: MemberScope, ministerioId: string, ...partes: Partes) => readonly unknown[],
    carregar: (
      api: ApiClient,
      ministerioId: string,
      ...resto: [...Partes, signal?: AbortSignal]
    ) => Promise<T>,
    /** What other treasurers change shows while one looks at it: it would be booked a second time. */
    tabelas?: readonly string[],
  ) =>
  (
    api: ApiClient,
    scope: MemberScope,
    ministerioId: string,
    ...partes: Partes
  ): QueryOptions<T> => ({
    queryKey: chave(scope, ministerioId, ...partes),
    // The signal comes from the query when it runs and goes last, so a loader used here must take
    // exactly the key's parts before it. Cancelling the query thereby reaches the request. Without
    // `tabelas` the options get no `meta` at all.
    queryFn: ({ signal }) => carregar(api, ministerioId, ...partes, signal),
    ...GOOD_FOR_A_MINUTE,
    ...(tabelas && { meta: { tabelas } }),
  });

const DO_LIVRO = ['lancamentos_financeiros'];
const DAS_MENSALIDADES = [
  'lancamento_meses',
  'mensalidade_config',
  'mensalidade_valores',
  'mensalidade_excecoes',
];
/**
 * An action's detail shows ledger entries as well as its participants, so a change in the ledger
 * matters here too.
 */
const DAS_ACOES = [...DO_LIVRO, 'acoes_financeiras', 'acao_participantes'];

/**
 * The parts are inferred from the key: this one is called with api, scope, ministry and month, and
 * each month is a cache entry of its own.
 */
export const caixaOptions = opcoes(financeiroKeys.caixa, carregarCaixa, DO_LIVRO);

/** The entries of all months that were looked at lately: one may be booked into another than shows now. */
export const lancamentosVistos = (
  { cache, scope }: Pick<MemberResources, 'cache' | 'scope'>,
  ministerioId: string,
): Lancamento[] =>
  cache
    .getQueriesData<CaixaDoMes>({ queryKey: [...raiz(scope, ministerioId), 'caixa'] })
    .flatMap(([, caixa]) => caixa?.lancamentos ?? []);

// The whole ministry's year is too much to be read again for each payment: its sheets read one person's.
export const mensalidadesOptions = opcoes(financeiroKeys.mensalidades, carregarMensalidades);
/**
 * Another window of months is another entry, even for the same person.
 */
export const mensalidadeDaPessoaOptions = opcoes(
  financeiroKeys.daPessoa,
  mensalidadeDaPessoa,
  DAS_MENSALIDADES,
);
/**
 * Has no `tabelas`, unlike the detail and the person's record below: nobody books from the list
 * alone.
 */
export const acoesOptions = opcoes(financeiroKeys.acoes, listarAcoes);
export const detalheDaAcaoOptions = opcoes(financeiroKeys.acao, detalheDaAcao, DAS_ACOES);
export const fichaNaAcaoOptions = opcoes(financeiroKeys.ficha, fichaNaAcao, DAS_ACOES);
/**
 * Live figures follow the ledger, so this read names its table.
 */
export const prestacaoOptions = opcoes(financeiroKeys.prestacao, carregarPrestacao, DO_LIVRO);
export const prestacoesGuardadasOptions = opcoes(financeiroKeys.guardadas, prestacoesGuardadas);
/**
 * Names no tables, since a closed report keeps the figures it was closed with.
 */
export const prestacaoGuardadaOptions = opcoes(financeiroKeys.guardada, prestacaoGuardada);

/** What is read to book something is what the screen shows next; `depois`: of having booked it. */
export const lerAqui = <T>(
  { cache }: Pick<MemberResources, 'cache'>,
  opcoes: QueryOptions<T>,
  depois = false,
): Promise<T> => (depois ? readAfterWrite : readNow)(cache, opcoes);

/** After taking something back: what was read just before shows it still. */
export const envelhecer = (
  { cache, scope }: Pick<MemberResources, 'cache' | 'scope'>,
  ministerioId: string,
) =>
  cache.invalidateQueries({
    queryKey: financeiroKeys.raiz(scope, ministerioId),
    refetchType: 'none',
  });
