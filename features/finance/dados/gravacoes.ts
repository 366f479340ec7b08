/*
 * Sends a ministry's money changes to the church: cash book entries, dues, actions and
 * accountability. The functions that send pick the fields they know, rename them to the snake_case
 * names of the wire, make one request under the ministry's path and, where a record is given back,
 * map the reply to the app's own types. No state is kept here and no error is caught, so a
 * rejected request reaches the caller. `dadosDaAcao` and `planoAtual` go the other way: they cut
 * what was read down to what the whole-record writes take, so that a caller can start from what is
 * stored.
 */
import type { ApiClient } from '@/core/api/client';
import { umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { ehRegistro } from '@/core/domain/registro';
import { caminhoDoFinanceiro } from '@/features/finance/dados/leituras';
import {
  excecaoDeRow,
  lancamentoDeRow,
  prestacaoDeRow,
  resumoDaAcaoDeRow,
} from '@/features/finance/dados/mapear';
import type {
  AjusteDaMensalidade,
  DadosDaAcao,
  DetalheDaAcao,
  Excecao,
  Lancamento,
  NovaContribuicao,
  NovaExcecao,
  NovoGasto,
  NovoLancamento,
  NovoPagamento,
  PeriodoDaPrestacao,
  PlanoDoParticipante,
  Prestacao,
  ResumoDaAcao,
  ValorDaMensalidade,
} from '@/features/finance/tipos';

/*
 * The writes as they go out, once. Whoever books money takes those of `escritas.ts`, which find out what
 * became of a write whose answer was lost. What a record leaves out stays out of the body.
 */

const base = caminhoDoFinanceiro;

/**
 * The part that entries, dues, contributions and expenses have in common. The callers hand over
 * wider records; picking the four fields here keeps `pessoaId`, `meses` and the like from slipping
 * into the body under their app names.
 */
const pagamento = ({
  valorCentavos,
  data,
  forma,
  comprovante,
}: Omit<NovaContribuicao, 'pessoaId'>) => ({
  valor_centavos: valorCentavos,
  data,
  forma,
  comprovante,
});

// Cash book

export async function lancar(
  api: ApiClient,
  ministerioId: string,
  novo: NovoLancamento,
): Promise<Lancamento> {
  const { tipo, categoria, descricao } = novo;
  // Spelled out field by field instead of spreading `novo`, since `valorCentavos` has to go out as
  // `valor_centavos`.
  const corpo = { tipo, ...pagamento(novo), categoria, descricao };
  return lancamentoDeRow(umRegistro(await api.post(`${base(ministerioId)}/lancamentos`, corpo)));
}

/**
 * One booked entry. Its reversal and its receipt hang below this path, and the id goes through
 * `segmento` because it becomes part of a URL.
 */
const lancamento = (ministerioId: string, id: string) =>
  `${base(ministerioId)}/lancamentos/${segmento(id)}`;

/** Books the contrary entry, dated today, and gives that one. */
export async function estornar(
  api: ApiClient,
  ministerioId: string,
  lancamentoId: string,
  motivo: string,
): Promise<Lancamento> {
  const estorno = `${lancamento(ministerioId, lancamentoId)}/estorno`;
  return lancamentoDeRow(umRegistro(await api.post(estorno, { motivo })));
}

/** An empty path takes the receipt off. */
export async function anexarComprovante(
  api: ApiClient,
  ministerioId: string,
  lancamentoId: string,
  comprovante: string,
): Promise<void> {
  // `||` and not `??`: callers say "no receipt" with an empty string, and that has to go out as an
  // explicit null. With `??` the empty string itself would be sent.
  await api.put(`${lancamento(ministerioId, lancamentoId)}/comprovante`, {
    comprovante: comprovante || null,
  });
}

// Dues

export async function configurarMensalidade(
  api: ApiClient,
  ministerioId: string,
  { ligada, inicio }: AjusteDaMensalidade,
): Promise<void> {
  await api.put(`${base(ministerioId)}/mensalidades/config`, { ligada, inicio });
}

/** The months before keep their price. */
export async function definirValorDaMensalidade(
  api: ApiClient,
  ministerioId: string,
  { aPartirDe, valorCentavos }: ValorDaMensalidade,
): Promise<void> {
  await api.post(`${base(ministerioId)}/mensalidades/valores`, {
    a_partir_de: aPartirDe,
    valor_centavos: valorCentavos,
  });
}

const excecoes = (ministerioId: string) => `${base(ministerioId)}/mensalidades/excecoes`;

/** Some good replies are empty. */
const comId = <T>(resposta: unknown, mapear: (dto: Record<string, unknown>) => T) =>
  ehRegistro(resposta) && resposta.id ? mapear(resposta) : undefined;

/**
 * Gives undefined where the reply carries no id, so a caller can't count on having the exception
 * in hand to undo it.
 */
export async function criarExcecao(
  api: ApiClient,
  ministerioId: string,
  { pessoaId, tipo, valorCentavos, deMes, ateMes }: NovaExcecao,
): Promise<Excecao | undefined> {
  // `valorCentavos` and `ateMes` are passed on as they come, also when undefined; nothing here
  // checks them against `tipo`.
  const corpo = {
    pessoa_id: pessoaId,
    tipo,
    valor_centavos: valorCentavos,
    de_mes: deMes,
    ate_mes: ateMes,
  };
  return comId(await api.post(excecoes(ministerioId), corpo), excecaoDeRow);
}

export async function apagarExcecao(
  api: ApiClient,
  ministerioId: string,
  excecaoId: string,
): Promise<void> {
  // Resolves to nothing. `escritaDeTirarExcecao` therefore gives its own `true` once this is
  // through.
  await api.removePath(`${excecoes(ministerioId)}/${segmento(excecaoId)}`);
}

/**
 * One payment for one person, which may cover several months: `meses` is a list, while amount,
 * date and form are given once for all of them.
 */
export async function pagarMensalidade(
  api: ApiClient,
  ministerioId: string,
  novo: NovoPagamento,
): Promise<Lancamento | undefined> {
  const { pessoaId, meses, excedente } = novo;
  const corpo = { pessoa_id: pessoaId, meses, ...pagamento(novo), excedente };
  const resposta = await api.post(`${base(ministerioId)}/mensalidades/pagamentos`, corpo);
  // A reply without an id becomes undefined instead of going to the mapper, so success doesn't
  // guarantee an entry here, unlike in `lancar`.
  return comId(resposta, lancamentoDeRow);
}

// Actions

export const corpoDaAcao = (dados: DadosDaAcao) => ({
  nome: dados.nome,
  descricao: dados.descricao,
  data: dados.data,
  modo: dados.modo,
  meta_centavos: dados.metaCentavos,
  valor_por_participante_centavos: dados.valorPorParticipanteCentavos,
  parcelas: dados.parcelas,
  primeira_parcela: dados.primeiraParcela,
  encerrada: dados.encerrada ?? false,
});

/** What a leader may change of an action, as it stands. */
export const dadosDaAcao = (acao: DadosDaAcao): DadosDaAcao => ({
  nome: acao.nome,
  descricao: acao.descricao,
  data: acao.data,
  modo: acao.modo,
  // Of a sign-up the church makes it from what the participants owe.
  metaCentavos: acao.modo === 'arrecadacao' ? acao.metaCentavos : undefined,
  valorPorParticipanteCentavos: acao.valorPorParticipanteCentavos,
  parcelas: acao.parcelas,
  primeiraParcela: acao.primeiraParcela,
  encerrada: acao.encerrada,
});

/** What the participants have agreed on, as it stands. */
export const planoAtual = ({
  parcelas,
  listaDeParticipantes,
}: Pick<DetalheDaAcao, 'parcelas' | 'listaDeParticipantes'>): PlanoDoParticipante[] =>
  listaDeParticipantes.map((participante) => ({
    pessoaId: participante.pessoaId,
    valorCentavos: participante.valorProprio ? participante.deveCentavos : undefined,
    parcelaCentavos: parcelas === undefined ? undefined : participante.parcelaPropriaCentavos,
    primeiraParcela: parcelas === undefined ? undefined : participante.primeiraParcelaPropria,
  }));

const acoes = (ministerioId: string) => `${base(ministerioId)}/acoes`;
const acao = (ministerioId: string, acaoId: string) => `${acoes(ministerioId)}/${segmento(acaoId)}`;

export async function criarAcao(
  api: ApiClient,
  ministerioId: string,
  dados: DadosDaAcao,
): Promise<ResumoDaAcao> {
  // `corpoDaAcao` fills in `encerrada: false` where the form says nothing, so a new action goes
  // out as open.
  return resumoDaAcaoDeRow(umRegistro(await api.post(acoes(ministerioId), corpoDaAcao(dados))));
}

/**
 * Sends the whole action, not a difference. Start from `dadosDaAcao` of the stored one and change
 * what is meant: a record made of just a new name would go out without the other values, and with
 * `encerrada: false` even if the action was closed.
 */
export async function editarAcao(
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  dados: DadosDaAcao,
): Promise<void> {
  await api.put(acao(ministerioId, acaoId), corpoDaAcao(dados));
}

/**
 * Without the person, because the two callers place the id differently: in each item of the list,
 * or in the path.
 */
const corpoDoPlano = (plano: Omit<PlanoDoParticipante, 'pessoaId'>) => ({
  valor_centavos: plano.valorCentavos,
  parcela_centavos: plano.parcelaCentavos,
  primeira_parcela: plano.primeiraParcela,
});

/** The whole list: whoever is left out takes part no more. */
export async function definirParticipantes(
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  planos: readonly PlanoDoParticipante[],
): Promise<void> {
  // An empty `planos` still sends an empty list, which by the rule above leaves nobody taking
  // part. Pass the full list, for instance `planoAtual` plus the newcomer.
  await api.put(`${acao(ministerioId, acaoId)}/participantes`, {
    participantes: planos.map((plano) => ({ pessoa_id: plano.pessoaId, ...corpoDoPlano(plano) })),
  });
}

/** One person's whole plan: what is left out follows the action again. */
export async function editarParticipante(
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  pessoaId: string,
  plano: Omit<PlanoDoParticipante, 'pessoaId'>,
): Promise<void> {
  const participante = `${acao(ministerioId, acaoId)}/participantes/${segmento(pessoaId)}`;
  // The person is named by the path alone. A plan of just `valorCentavos` leaves the two
  // instalment fields undefined, so both go back to the action's.
  await api.put(participante, corpoDoPlano(plano));
}

export async function contribuirNaAcao(
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  nova: NovaContribuicao,
): Promise<Lancamento> {
  // The action is in the path and the person in the body; a contribution is booked for exactly one
  // person.
  const corpo = { pessoa_id: nova.pessoaId, ...pagamento(nova) };
  const resposta = await api.post(`${acao(ministerioId, acaoId)}/contribuicoes`, corpo);
  return lancamentoDeRow(umRegistro(resposta));
}

export async function gastarNaAcao(
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  novo: NovoGasto,
): Promise<Lancamento> {
  const { categoria, descricao } = novo;
  // No `tipo` in the body: the path already says that money goes out. `escritaDoGasto` adds
  // 'saida' itself when it compares with the booked entries.
  const corpo = { ...pagamento(novo), categoria, descricao };
  return lancamentoDeRow(umRegistro(await api.post(`${acao(ministerioId, acaoId)}/gastos`, corpo)));
}

// Accountability

/** Stores the period's figures of now as another version, and gives them. */
export async function gerarPrestacao(
  api: ApiClient,
  ministerioId: string,
  { de, ate, rotulo }: Omit<PeriodoDaPrestacao, 'tipo'>,
): Promise<Prestacao> {
  // `tipo` is left out of the accepted type, so a full `PeriodoDaPrestacao` may be passed and its
  // `tipo` isn't sent.
  const resposta = await api.post(`${base(ministerioId)}/prestacao`, { de, ate, rotulo });
  return prestacaoDeRow(umRegistro(resposta));
}
