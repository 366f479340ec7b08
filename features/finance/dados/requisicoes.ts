import type { ApiClient } from '@/core/api/client';
import { umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { ehRegistro } from '@/core/domain/registro';
import { caminhoDoFinanceiro } from '@/features/finance/dados/leituras';
import {
  type AjusteDaMensalidade,
  type DadosDaAcao,
  type DetalheDaAcao,
  type Excecao,
  excecaoDeRow,
  type Lancamento,
  lancamentoDeRow,
  type NovaContribuicao,
  type NovaExcecao,
  type NovoGasto,
  type NovoLancamento,
  type NovoPagamento,
  type PeriodoDaPrestacao,
  type PlanoDoParticipante,
  type Prestacao,
  planoDoParticipante,
  prestacaoDeRow,
  type ResumoDaAcao,
  resumoDaAcaoDeRow,
  type ValorDaMensalidade,
  valorDaMensalidade,
} from '@/features/finance/registros';

/*
 * The writes as they go out, once. Whoever books money takes the `gravar-….ts`, which find out what
 * became of a write whose answer was lost. What a record leaves out stays out of the body.
 */

const base = caminhoDoFinanceiro;

// Cash book

export async function lancar(
  api: ApiClient,
  ministerioId: string,
  novo: NovoLancamento,
): Promise<Lancamento> {
  const corpo = lancamentoDeRow.linha(novo);
  return lancamentoDeRow(umRegistro(await api.post(`${base(ministerioId)}/lancamentos`, corpo)));
}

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
  valor: ValorDaMensalidade,
): Promise<void> {
  await api.post(`${base(ministerioId)}/mensalidades/valores`, valorDaMensalidade.linha(valor));
}

const excecoes = (ministerioId: string) => `${base(ministerioId)}/mensalidades/excecoes`;

/** Some good replies are empty. */
const comId = <T>(resposta: unknown, mapear: (dto: Record<string, unknown>) => T) =>
  ehRegistro(resposta) && resposta.id ? mapear(resposta) : undefined;

export async function criarExcecao(
  api: ApiClient,
  ministerioId: string,
  nova: NovaExcecao,
): Promise<Excecao | undefined> {
  return comId(await api.post(excecoes(ministerioId), excecaoDeRow.linha(nova)), excecaoDeRow);
}

export async function apagarExcecao(
  api: ApiClient,
  ministerioId: string,
  excecaoId: string,
): Promise<void> {
  await api.removePath(`${excecoes(ministerioId)}/${segmento(excecaoId)}`);
}

export async function pagarMensalidade(
  api: ApiClient,
  ministerioId: string,
  novo: NovoPagamento,
): Promise<Lancamento | undefined> {
  const { pessoaId, meses, excedente } = novo;
  const corpo = { pessoa_id: pessoaId, meses, ...lancamentoDeRow.linha(novo), excedente };
  const resposta = await api.post(`${base(ministerioId)}/mensalidades/pagamentos`, corpo);
  return comId(resposta, lancamentoDeRow);
}

// Actions

const corpoDaAcao = ({ encerrada = false, ...dados }: DadosDaAcao) =>
  resumoDaAcaoDeRow.linha({ ...dados, encerrada });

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
  return resumoDaAcaoDeRow(umRegistro(await api.post(acoes(ministerioId), corpoDaAcao(dados))));
}

export async function editarAcao(
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  dados: DadosDaAcao,
): Promise<void> {
  await api.put(acao(ministerioId, acaoId), corpoDaAcao(dados));
}

/** The whole list: whoever is left out takes part no more. */
export async function definirParticipantes(
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  planos: readonly PlanoDoParticipante[],
): Promise<void> {
  await api.put(`${acao(ministerioId, acaoId)}/participantes`, {
    participantes: planos.map(planoDoParticipante.linha),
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
  await api.put(participante, planoDoParticipante.linha(plano));
}

export async function contribuirNaAcao(
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  nova: NovaContribuicao,
): Promise<Lancamento> {
  const corpo = { pessoa_id: nova.pessoaId, ...lancamentoDeRow.linha(nova) };
  const resposta = await api.post(`${acao(ministerioId, acaoId)}/contribuicoes`, corpo);
  return lancamentoDeRow(umRegistro(resposta));
}

export async function gastarNaAcao(
  api: ApiClient,
  ministerioId: string,
  acaoId: string,
  novo: NovoGasto,
): Promise<Lancamento> {
  // The sheet names a kind too. Here the church knows it, and isn't asked for one.
  const corpo = lancamentoDeRow.linha({ ...novo, tipo: undefined });
  return lancamentoDeRow(umRegistro(await api.post(`${acao(ministerioId, acaoId)}/gastos`, corpo)));
}

// Accountability

/** Stores the period's figures of now as another version, and gives them. */
export async function gerarPrestacao(
  api: ApiClient,
  ministerioId: string,
  { de, ate, rotulo }: Omit<PeriodoDaPrestacao, 'tipo'>,
): Promise<Prestacao> {
  const resposta = await api.post(`${base(ministerioId)}/prestacao`, { de, ate, rotulo });
  return prestacaoDeRow(umRegistro(resposta));
}
