/*
 * Speaks to the server about one ministry's people, its roles and the requests to serve in it.
 * Rows that come in pass through a reader made with `registro`, which gives them the app's field
 * names, and the roles' reader also turns fields back into a row for writing. The writing
 * functions just send their request: they neither touch the cache nor offer a way back, which is
 * left to the caller. At the end, lidoNaGestao wraps the three lists as cached queries.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, numero, texto, textoCru, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { cru, de, type Lido, quanto, registro } from '@/core/api/registro';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { lerEquipe, type PessoaDaEquipe } from '@/core/data/equipe';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { comparar } from '@/core/domain/comparar';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

/**
 * The kind of bond without undefined: a person may have none, but none can't be sent.
 */
export type VinculoNaEquipe = NonNullable<PessoaDaEquipe['tipoVinculo']>;

/**
 * Reads a role, and through `.linha` writes one. A role whose `quantidadePadrao` is missing or not
 * a number counts as needing 1 person.
 */
const funcaoDaLinha = registro({
  id: cru,
  nome: cru,
  emoji: texto,
  /** Its place in the list, the first at 0. */
  ordem: quanto,
  /** How many people a service has for it. */
  quantidadePadrao: (valor) => numero(valor) ?? 1,
  pessoasCount: quanto,
});
/** What people do when a ministry serves. */
export type FuncaoDoMinisterio = Lido<typeof funcaoDaLinha>;

/**
 * The date is looked for under two names, `criado_em` and `created_at`. listarPedidosParaServir
 * sorts by it.
 */
const pedidoDaLinha = registro({
  id: cru,
  ministerioId: cru,
  /** Missing where the church has no record of the person. */
  pessoaId: texto,
  nome: cru,
  telefone: texto,
  area: texto,
  criadoEm: de(['criado_em', 'created_at'], cru),
});
/** Somebody has asked in the app to serve. */
export type PedidoParaServir = Lido<typeof pedidoDaLinha>;

/**
 * Just enough to show a person and add them by `id`; nothing here says whether they have an
 * account.
 */
const candidataDaLinha = registro({ id: cru, nome: cru, foto: textoCru });
/** Somebody whom the search for new people has found. */
export type Candidata = Lido<typeof candidataDaLinha>;

/** The people and roles of one ministry, and the requests to it. */
export type Onde = { api: ApiClient; ministerioId: string };

const pessoas = ({ ministerioId }: Onde) => `${ministryPath(ministerioId)}/pessoas`;
/**
 * The root of the paths for one person: bond, roles, treasury and administration hang below it,
 * and a DELETE on it takes the person out.
 */
const daPessoa = (onde: Onde, pessoaId: string) => `${pessoas(onde)}/${segmento(pessoaId)}`;

/**
 * Without a `tipoVinculo` the field is left out of the body altogether, as spreading undefined
 * adds nothing.
 */
export const entrarNaEquipe = (onde: Onde, pessoaId: string, tipoVinculo?: VinculoNaEquipe) =>
  onde.api.post(pessoas(onde), {
    pessoa_id: pessoaId,
    ...(tipoVinculo && { tipo_vinculo: tipoVinculo }),
  });

/** Takes roles, treasury and administration too. */
export const sairDaEquipe = (onde: Onde, pessoaId: string) =>
  onde.api.delete(daPessoa(onde, pessoaId));

/**
 * Replaces the bond of somebody who is in the team already; entrarNaEquipe is the one that brings
 * people in.
 */
export const definirVinculo = (onde: Onde, pessoaId: string, tipoVinculo: VinculoNaEquipe) =>
  onde.api.put(`${daPessoa(onde, pessoaId)}/vinculo`, { tipo_vinculo: tipoVinculo });

/** All of the person's roles: those that are left out go. */
export const definirFuncoes = (onde: Onde, pessoaId: string, funcaoIds: readonly string[]) =>
  onde.api.put(`${daPessoa(onde, pessoaId)}/funcoes`, { funcao_ids: funcaoIds });

/**
 * Takes the state wanted, not a toggle, so sending the same value twice asks for the same thing.
 */
export const definirTesouraria = (onde: Onde, pessoaId: string, tesoureiro: boolean) =>
  onde.api.put(`${daPessoa(onde, pessoaId)}/tesouraria`, { tesoureiro });

export const definirLideranca = (onde: Onde, pessoaId: string, lidera: boolean) =>
  onde.api.put(`${daPessoa(onde, pessoaId)}/lideranca`, { lidera });

/**
 * Meant for use while somebody types: `signal` lets the caller drop a search that a newer one has
 * overtaken. The term is escaped, or "a&b" would end the search at "a"; it goes as "a%26b".
 */
export async function buscarCandidatas(
  onde: Onde,
  termo: string,
  signal: AbortSignal,
): Promise<Candidata[]> {
  const path = `${pessoas(onde)}/candidatas?q=${encodeURIComponent(termo)}`;
  return asDtoList(await lerAgora(onde.api, path, signal)).map(candidataDaLinha);
}

const funcoes = ({ ministerioId }: Onde) => `${ministryPath(ministerioId)}/funcoes`;
const daFuncao = (onde: Onde, funcaoId: string) => `${funcoes(onde)}/${segmento(funcaoId)}`;

/**
 * `signal` is optional so that it can be called directly as well as from a query.
 */
export const listarFuncoes = async (
  onde: Onde,
  signal?: AbortSignal,
): Promise<FuncaoDoMinisterio[]> =>
  asDtoList(await lerAgora(onde.api, funcoes(onde), signal)).map(funcaoDaLinha);

export type CamposDaFuncao = Pick<FuncaoDoMinisterio, 'nome' | 'emoji'>;

/**
 * Place and number of people may be left out when a role is made.
 */
type NovaFuncao = CamposDaFuncao & Partial<Pick<FuncaoDoMinisterio, 'ordem' | 'quantidadePadrao'>>;

export const criarFuncao = async (
  onde: Onde,
  { nome, emoji, ordem, quantidadePadrao }: NovaFuncao,
): Promise<FuncaoDoMinisterio> => {
  // A missing emoji goes as null, since JSON has no undefined and would drop the field. `ordem`
  // and `quantidadePadrao` are passed on as they come, undefined included.
  const linha = { nome, emoji: emoji ?? null, ordem, quantidadePadrao };
  // The answer is read as a role, so the caller gets the `id` that the server gave it.
  return funcaoDaLinha(umRegistro(await onde.api.post(funcoes(onde), funcaoDaLinha.linha(linha))));
};

/** Without an `ordem` the role keeps its place. */
export const atualizarFuncao = (
  onde: Onde,
  funcaoId: string,
  { nome, emoji, ordem }: CamposDaFuncao & { ordem?: number },
) =>
  onde.api.put(
    daFuncao(onde, funcaoId),
    funcaoDaLinha.linha({ nome, emoji: emoji ?? null, ordem }),
  );

/** Whoever has the role loses it. */
export const apagarFuncao = (onde: Onde, funcaoId: string) =>
  onde.api.delete(daFuncao(onde, funcaoId));

/** Newest first. The server lists those of all ministries. */
export const listarPedidosParaServir = async (
  { api, ministerioId }: Onde,
  signal?: AbortSignal,
): Promise<PedidoParaServir[]> =>
  asDtoList(await lerAgora(api, '/api/voluntarias-interesse', signal))
    .map(pedidoDaLinha)
    .filter((pedido) => pedido.ministerioId === ministerioId)
    .sort((a, b) => comparar(b.criadoEm, a.criadoEm));

/**
 * Needs no ministry, as requests are kept in one list for all of them and the request's own id is
 * enough.
 */
export const fecharPedido = (api: ApiClient, pedidoId: string) =>
  api.delete(`/api/voluntarias-interesse/${segmento(pedidoId)}`);

/**
 * Called in two steps: first with what sets a list apart, then with whose list it is. `qual` goes
 * into the key beside scope and ministry, so two lists with the same `qual` would overwrite each
 * other in the cache. `tabelas` names the tables behind the answer and has to grow when `ler`
 * starts to draw on another.
 */
const lidoNaGestao =
  <T>(
    qual: string,
    tabelas: readonly string[],
    ler: (onde: Onde, signal: AbortSignal) => Promise<T[]>,
  ) =>
  (api: ApiClient, scope: MemberScope, ministerioId: string): QueryOptions<T[]> => ({
    queryKey: chaveDaGestao({ scope }, ministerioId, 'equipe', qual),
    // The query's own signal is passed on, so a reading that nobody waits for any more can be
    // broken off.
    queryFn: ({ signal }) => ler({ api, ministerioId }, signal),
    ...GOOD_FOR_A_MINUTE,
    meta: { tabelas },
  });

/**
 * Five tables, because a person here carries bond, administration, treasury and roles along with
 * the name. lerEquipe takes its arguments one by one, hence the function around it.
 */
export const equipeDaGestaoOptions = lidoNaGestao(
  'pessoas',
  [
    'pessoas',
    'pessoa_ministerios',
    'ministerio_lideres',
    'ministerio_tesoureiros',
    'pessoa_funcoes',
  ],
  ({ api, ministerioId }, signal) => lerEquipe(api, ministerioId, signal),
);
export const funcoesDaGestaoOptions = lidoNaGestao(
  'funcoes',
  ['funcoes_ministerio', 'pessoa_funcoes'],
  listarFuncoes,
);
export const pedidosParaServirOptions = lidoNaGestao(
  'pedidos',
  ['voluntarias_interesse'],
  listarPedidosParaServir,
);
