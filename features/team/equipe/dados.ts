import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, texto, textoCru, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { lerEquipe, type PessoaDaEquipe } from '@/core/data/equipe';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { comparar } from '@/core/domain/comparar';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

export type VinculoNaEquipe = NonNullable<PessoaDaEquipe['tipoVinculo']>;

/** What people do when a ministry serves. */
export type FuncaoDoMinisterio = {
  id: string;
  nome: string;
  emoji?: string;
  /** Its place in the list, the first at 0. */
  ordem: number;
  /** How many people a service has for it. */
  quantidadePadrao: number;
  pessoasCount: number;
};

/** Somebody has asked in the app to serve. */
export type PedidoParaServir = {
  id: string;
  ministerioId: string;
  /** Missing where the church has no record of the person. */
  pessoaId?: string;
  nome: string;
  telefone?: string;
  area?: string;
  criadoEm: string;
};

/** Somebody whom the search for new people has found. */
export type Candidata = { id: string; nome: string; foto?: string };

const cru = (valor: unknown) => textoCru(valor) ?? '';

const funcaoFromDto = (dto: Dto): FuncaoDoMinisterio => ({
  id: cru(dto.id),
  nome: cru(dto.nome),
  emoji: texto(dto.emoji),
  ordem: numero(dto.ordem) ?? 0,
  quantidadePadrao: numero(dto.quantidade_padrao) ?? 1,
  pessoasCount: numero(dto.pessoas_count) ?? 0,
});

const pedidoFromDto = (dto: Dto): PedidoParaServir => ({
  id: cru(dto.id),
  ministerioId: cru(dto.ministerio_id),
  pessoaId: texto(dto.pessoa_id),
  nome: cru(dto.nome),
  telefone: texto(dto.telefone),
  area: texto(dto.area),
  criadoEm: textoCru(dto.criado_em) ?? cru(dto.created_at),
});

/** The people and roles of one ministry, and the requests to it. */
export type Onde = { api: ApiClient; ministerioId: string };

const pessoas = ({ ministerioId }: Onde) => `${ministryPath(ministerioId)}/pessoas`;
const daPessoa = (onde: Onde, pessoaId: string) => `${pessoas(onde)}/${segmento(pessoaId)}`;

export const entrarNaEquipe = (onde: Onde, pessoaId: string, tipoVinculo?: VinculoNaEquipe) =>
  onde.api.post(pessoas(onde), {
    pessoa_id: pessoaId,
    ...(tipoVinculo && { tipo_vinculo: tipoVinculo }),
  });

/** Takes roles, treasury and administration too. */
export const sairDaEquipe = (onde: Onde, pessoaId: string) =>
  onde.api.delete(daPessoa(onde, pessoaId));

export const definirVinculo = (onde: Onde, pessoaId: string, tipoVinculo: VinculoNaEquipe) =>
  onde.api.put(`${daPessoa(onde, pessoaId)}/vinculo`, { tipo_vinculo: tipoVinculo });

/** All of the person's roles: those that are left out go. */
export const definirFuncoes = (onde: Onde, pessoaId: string, funcaoIds: readonly string[]) =>
  onde.api.put(`${daPessoa(onde, pessoaId)}/funcoes`, { funcao_ids: funcaoIds });

export const definirTesouraria = (onde: Onde, pessoaId: string, tesoureiro: boolean) =>
  onde.api.put(`${daPessoa(onde, pessoaId)}/tesouraria`, { tesoureiro });

export const definirLideranca = (onde: Onde, pessoaId: string, lidera: boolean) =>
  onde.api.put(`${daPessoa(onde, pessoaId)}/lideranca`, { lidera });

export async function buscarCandidatas(
  onde: Onde,
  termo: string,
  signal: AbortSignal,
): Promise<Candidata[]> {
  const path = `${pessoas(onde)}/candidatas?q=${encodeURIComponent(termo)}`;
  return asDtoList(await lerAgora(onde.api, path, signal)).map((dto) => ({
    id: cru(dto.id),
    nome: cru(dto.nome),
    foto: textoCru(dto.foto),
  }));
}

const funcoes = ({ ministerioId }: Onde) => `${ministryPath(ministerioId)}/funcoes`;
const daFuncao = (onde: Onde, funcaoId: string) => `${funcoes(onde)}/${segmento(funcaoId)}`;

export const listarFuncoes = async (
  onde: Onde,
  signal?: AbortSignal,
): Promise<FuncaoDoMinisterio[]> =>
  asDtoList(await lerAgora(onde.api, funcoes(onde), signal)).map(funcaoFromDto);

export type CamposDaFuncao = { nome: string; emoji?: string };

const linhaDaFuncao = ({ nome, emoji }: CamposDaFuncao) => ({ nome, emoji: emoji ?? null });

export const criarFuncao = async (
  onde: Onde,
  funcao: CamposDaFuncao & Partial<Pick<FuncaoDoMinisterio, 'ordem' | 'quantidadePadrao'>>,
): Promise<FuncaoDoMinisterio> => {
  const { ordem, quantidadePadrao } = funcao;
  const criada = await onde.api.post(funcoes(onde), {
    ...linhaDaFuncao(funcao),
    ...(ordem !== undefined && { ordem }),
    ...(quantidadePadrao !== undefined && { quantidade_padrao: quantidadePadrao }),
  });
  return funcaoFromDto(umRegistro(criada));
};

/** Without an `ordem` the role keeps its place. */
export const atualizarFuncao = (
  onde: Onde,
  funcaoId: string,
  funcao: CamposDaFuncao & { ordem?: number },
) =>
  onde.api.put(daFuncao(onde, funcaoId), {
    ...linhaDaFuncao(funcao),
    ...(funcao.ordem !== undefined && { ordem: funcao.ordem }),
  });

/** Whoever has the role loses it. */
export const apagarFuncao = (onde: Onde, funcaoId: string) =>
  onde.api.delete(daFuncao(onde, funcaoId));

/** Newest first. The server lists those of all ministries. */
export const listarPedidosParaServir = async (
  { api, ministerioId }: Onde,
  signal?: AbortSignal,
): Promise<PedidoParaServir[]> =>
  asDtoList(await lerAgora(api, '/api/voluntarias-interesse', signal))
    .map(pedidoFromDto)
    .filter((pedido) => pedido.ministerioId === ministerioId)
    .sort((a, b) => comparar(b.criadoEm, a.criadoEm));

export const fecharPedido = (api: ApiClient, pedidoId: string) =>
  api.delete(`/api/voluntarias-interesse/${segmento(pedidoId)}`);

const lidoNaGestao =
  <T>(qual: string, ler: (onde: Onde, signal: AbortSignal) => Promise<T[]>) =>
  (api: ApiClient, scope: MemberScope, ministerioId: string): QueryOptions<T[]> => ({
    queryKey: chaveDaGestao({ scope }, ministerioId, 'equipe', qual),
    queryFn: ({ signal }) => ler({ api, ministerioId }, signal),
    ...GOOD_FOR_A_MINUTE,
  });

export const equipeDaGestaoOptions = lidoNaGestao('pessoas', ({ api, ministerioId }, signal) =>
  lerEquipe(api, ministerioId, signal),
);
export const funcoesDaGestaoOptions = lidoNaGestao('funcoes', listarFuncoes);
export const pedidosParaServirOptions = lidoNaGestao('pedidos', listarPedidosParaServir);
