import { asStringList, numero, textoCru, umRegistro } from '@/core/api/dto';
import {
  cru,
  de,
  type Lido,
  lista,
  quanto,
  registro,
  sim,
  talvez,
  umDe,
} from '@/core/api/registro';

/*
 * The records of a ministry's money. Amounts are whole centavos, days YYYY-MM-DD, months YYYY-MM.
 * The church works out every balance, status and total; the app reads, adds up and words them.
 */

/** A year, which may come as a number. */
const ano = (valor: unknown): string => (typeof valor === 'number' ? String(valor) : cru(valor));
const talvezAno = (valor: unknown): string | undefined => ano(valor) || undefined;

export type FormaDePagamento = 'pix' | 'dinheiro' | 'cartao' | 'transferencia' | 'outro';

/** What an exit was for. */
export type CategoriaDeSaida =
  'alimentacao' | 'transporte' | 'hospedagem' | 'material' | 'repasse' | 'outros';

const tipoDeLancamento = umDe('entrada', 'saida');
export type TipoDeLancamento = ReturnType<typeof tipoDeLancamento>;

/** An entry of the cash book. Nothing is deleted from it: a mistake gets a reversal, and both stay. */
export const lancamentoDeRow = registro({
  id: cru,
  tipo: tipoDeLancamento,
  /** Its direction comes from `tipo`. */
  valorCentavos: quanto,
  data: cru,
  /** A `FormaDePagamento`, or one that this version doesn't know yet. */
  forma: cru,
  /** As `forma`, of `CategoriaDeSaida`. */
  categoria: textoCru,
  descricao: cru,
  /** "mensalidade", "acao" or "avulso" */
  origem: cru,
  pessoaNome: textoCru,
  /** Where the receipt is stored. */
  comprovante: textoCru,
  /** The entry that this one reverses. */
  estornoDe: textoCru,
  /** Why it was reversed. */
  motivo: textoCru,
  /** The reversal of this entry. */
  estornadoPor: textoCru,
  criadoPorNome: textoCru,
  criadoEm: cru,
  acaoId: textoCru,
  acaoNome: textoCru,
});
export type Lancamento = Lido<typeof lancamentoDeRow>;

export const caixaDeRow = registro({
  /** Of the ministry, not of the month. */
  saldoCentavos: quanto,
  entradasDoMesCentavos: quanto,
  saidasDoMesCentavos: quanto,
  mes: cru,
  lancamentos: lista(lancamentoDeRow),
});
export type CaixaDoMes = Lido<typeof caixaDeRow>;

/** What every form that books money asks for. */
export type Pagamento = {
  valorCentavos: number;
  data: string;
  forma: FormaDePagamento;
  comprovante?: string;
};

export type NovoLancamento = Pagamento & {
  tipo: TipoDeLancamento;
  categoria?: CategoriaDeSaida;
  descricao: string;
};

// Dues

/** "aberto" is due, "futuro" not yet, "fora" is not charged at all. */
const situacaoDoMes = umDe(
  'pago',
  'aberto',
  'parcial',
  'isento',
  'futuro',
  // Nobody is asked to pay for a month of which this version doesn't know how it stands.
  'fora',
);
export type SituacaoDoMes = ReturnType<typeof situacaoDoMes>;

export const mapMesDaPessoaDto = registro({
  mes: cru,
  situacao: situacaoDoMes,
  /** What the month costs this person. */
  valorCentavos: numero,
  /** Inside a payment: what that payment put there. */
  pagoCentavos: quanto,
  faltaCentavos: quanto,
});
export type MesDaPessoa = Lido<typeof mapMesDaPessoaDto>;

const tipoDeExcecao = umDe('valor', 'isento');
export type TipoDeExcecao = ReturnType<typeof tipoDeExcecao>;

/** One person pays no dues, or a price of his or her own. */
export const excecaoDeRow = registro({
  id: cru,
  pessoaId: cru,
  pessoaNome: textoCru,
  tipo: tipoDeExcecao,
  valorCentavos: numero,
  deMes: cru,
  /** Missing while it has no end. */
  ateMes: textoCru,
});
export type Excecao = Lido<typeof excecaoDeRow>;
export type NovaExcecao = Omit<Excecao, 'id' | 'pessoaNome'>;

/** A price, and the month from which it holds. */
export const valorDaMensalidade = registro({ aPartirDe: cru, valorCentavos: quanto });
export type ValorDaMensalidade = Lido<typeof valorDaMensalidade>;

const configDaMensalidade = registro({
  ligada: sim,
  /** The first month that is charged. */
  inicio: textoCru,
  valorAtualCentavos: numero,
  /** All prices, the planned ones too, by their months. */
  valores: lista(valorDaMensalidade),
});
export type ConfigDaMensalidade = Lido<typeof configDaMensalidade>;
export type AjusteDaMensalidade = { ligada: boolean; inicio: string };

const pessoaNaMensalidade = registro({
  pessoaId: cru,
  nome: cru,
  /** Of the year that was read. */
  meses: lista(mapMesDaPessoaDto),
  /** Of all years. */
  mesesEmAtraso: asStringList,
  emAtrasoCentavos: quanto,
  emDiaAte: textoCru,
  /** The one in force. */
  excecao: talvez(excecaoDeRow),
  creditoCentavos: quanto,
});
export type PessoaNaMensalidade = Lido<typeof pessoaNaMensalidade>;

/** How many people, and how much. */
const resumoDasMensalidades = registro({
  emDia: quanto,
  emAtraso: quanto,
  isentos: quanto,
  emAtrasoCentavos: quanto,
  recebidoNoAnoCentavos: quanto,
});

export const mensalidadesDeRow = registro({
  config: (valor) => configDaMensalidade(umRegistro(valor)),
  ano,
  /** As the church sees it. */
  mesAtual: cru,
  pessoas: lista(pessoaNaMensalidade),
  excecoes: lista(excecaoDeRow),
  resumo: (valor) => resumoDasMensalidades(umRegistro(valor)),
});
export type MensalidadesDoAno = Lido<typeof mensalidadesDeRow>;

const creditoDoAno = registro({ ano, saldoCentavos: quanto });
export type CreditoDoAno = Lido<typeof creditoDoAno>;

const pagamentoDaMensalidade = registro({
  /** Of its entry in the cash book. */
  id: cru,
  data: cru,
  valorCentavos: quanto,
  forma: cru,
  descricao: cru,
  /** The months that it covered, each with what it put there. */
  meses: lista(mapMesDaPessoaDto),
  /** The year for which its surplus became credit. */
  creditoAno: talvezAno,
  /** What is left of that credit. */
  creditoRestanteCentavos: quanto,
  estornado: sim,
  motivoDoEstorno: textoCru,
});
export type PagamentoDaMensalidade = Lido<typeof pagamentoDaMensalidade>;

/** One person's dues in a window of months. */
export const mensalidadeDaPessoaDeRow = registro({
  meses: lista(mapMesDaPessoaDto),
  creditos: lista(creditoDoAno),
  /** All of them, whatever the window. */
  pagamentos: lista(pagamentoDaMensalidade),
});
export type MensalidadeDaPessoa = Lido<typeof mensalidadeDaPessoaDeRow>;

/** Where what is paid beyond the marked months goes: on to the next ones, or into the year's credit. */
export type DestinoDoExcedente = 'proximo_mes' | 'credito_ano';

export type NovoPagamento = Pagamento & {
  pessoaId: string;
  /** Ascending. */
  meses: string[];
  /** Only with a surplus. */
  excedente?: DestinoDoExcedente;
};

// Actions

/** Each participant owes a value, or everybody gives towards a goal. */
const modoDaAcao = umDe('arrecadacao', 'inscricao');
export type ModoDaAcao = ReturnType<typeof modoDaAcao>;

const doResumo = {
  id: cru,
  nome: cru,
  descricao: textoCru,
  data: textoCru,
  modo: modoDaAcao,
  metaCentavos: numero,
  /** The whole amount for one person. */
  valorPorParticipanteCentavos: numero,
  /** How many. */
  parcelas: numero,
  /** The month of the first one. */
  primeiraParcela: textoCru,
  /** Due by now and unpaid, of all participants. */
  emAbertoCentavos: numero,
  arrecadadoCentavos: quanto,
  gastoCentavos: quanto,
  saldoCentavos: quanto,
  encerrada: sim,
  /** How many. */
  participantes: quanto,
};
export const resumoDaAcaoDeRow = registro(doResumo);
export type ResumoDaAcao = Lido<typeof resumoDaAcaoDeRow>;

/** What a leader types about an action. It goes out whole: what is missing is cleared. */
export type DadosDaAcao = Pick<ResumoDaAcao, 'nome' | 'modo'> &
  Partial<
    Pick<
      ResumoDaAcao,
      | 'descricao'
      | 'data'
      | 'metaCentavos'
      | 'valorPorParticipanteCentavos'
      | 'parcelas'
      | 'primeiraParcela'
      | 'encerrada'
    >
  >;

const situacaoDaParcela = umDe('paga', 'parcial', 'aberta', 'futura');
export type SituacaoDaParcela = ReturnType<typeof situacaoDaParcela>;

const parcelaDeRow = registro({
  /** From 1. */
  numero: quanto,
  mes: cru,
  valorCentavos: quanto,
  pagoCentavos: quanto,
  situacao: situacaoDaParcela,
});
export type Parcela = Lido<typeof parcelaDeRow>;

/** Missing where the action has no instalments; an empty list says something else. */
const parcelas = (valor: unknown): Parcela[] | undefined =>
  valor === null || valor === undefined ? undefined : lista(parcelaDeRow)(valor);

const participanteDaAcao = registro({
  pessoaId: cru,
  nome: cru,
  deveCentavos: quanto,
  pagoCentavos: quanto,
  faltaCentavos: quanto,
  /** How many. */
  pagamentos: quanto,
  parcelas: de('lista_de_parcelas', parcelas),
  emAbertoCentavos: quanto,
  /** Owes another total than the action's. */
  valorProprio: sim,
  parcelaPropriaCentavos: numero,
  primeiraParcelaPropria: textoCru,
});
export type ParticipanteDaAcao = Lido<typeof participanteDaAcao>;

const membroDaAcao = registro({ pessoaId: cru, nome: cru });
export type MembroDaAcao = Lido<typeof membroDaAcao>;

export const detalheDaAcaoDeRow = registro({
  ...doResumo,
  listaDeParticipantes: lista(participanteDaAcao),
  contribuintes: lista(registro({ pessoaId: cru, nome: cru, totalCentavos: quanto })),
  lancamentos: lista(lancamentoDeRow),
  /** The ministry's people, of whom participants and contributors are chosen. */
  membros: de('zarovav', lista(membroDaAcao)),
});
export type DetalheDaAcao = Lido<typeof detalheDaAcaoDeRow>;

const pagamentoNaAcao = registro({
  id: cru,
  tipo: tipoDeLancamento,
  data: cru,
  valorCentavos: quanto,
  forma: cru,
  descricao: cru,
  comprovante: textoCru,
  estornado: sim,
  motivoDoEstorno: textoCru,
  criadoPorNome: textoCru,
  criadoEm: cru,
  /** The numbers of the instalments that it paid. */
  parcelas: (valor): number[] =>
    Array.isArray(valor) ? valor.filter((numero) => typeof numero === 'number') : [],
});
export type PagamentoNaAcao = Lido<typeof pagamentoNaAcao>;

/** One person's card in an action. */
export const fichaNaAcaoDeRow = registro({
  pessoaId: cru,
  nome: cru,
  participa: sim,
  deveCentavos: numero,
  valorProprioCentavos: numero,
  parcelaPropriaCentavos: numero,
  primeiraParcelaPropria: textoCru,
  pagoCentavos: quanto,
  faltaCentavos: quanto,
  emAbertoCentavos: quanto,
  parcelas,
  pagamentos: lista(pagamentoNaAcao),
});
export type FichaNaAcao = Lido<typeof fichaNaAcaoDeRow>;

/** What a participant agreed on; what is missing follows the action. */
export const planoDoParticipante = registro({
  pessoaId: cru,
  valorCentavos: numero,
  parcelaCentavos: numero,
  primeiraParcela: textoCru,
});
export type PlanoDoParticipante = Lido<typeof planoDoParticipante>;

export type NovaContribuicao = Pagamento & { pessoaId: string };

export type NovoGasto = Omit<NovoLancamento, 'tipo' | 'categoria'> & {
  categoria: CategoriaDeSaida;
};

// A member's own

/** The dues of one year. */
const minhaMensalidade = registro({
  ano,
  /** As the church sees it. */
  mesAtual: cru,
  valorAtualCentavos: numero,
  meses: lista(mapMesDaPessoaDto),
  mesesEmAtraso: asStringList,
  emAtrasoCentavos: quanto,
  emDiaAte: textoCru,
  /** For this year. */
  creditoCentavos: quanto,
});
export type MinhaMensalidade = Lido<typeof minhaMensalidade>;

/** An action as one member sees it. */
const minhaAcao = registro({
  id: cru,
  nome: cru,
  modo: modoDaAcao,
  encerrada: sim,
  participa: sim,
  /** Of everybody. */
  arrecadadoCentavos: quanto,
  pagoCentavos: quanto,
  emAbertoCentavos: quanto,
  data: textoCru,
  metaCentavos: numero,
  /** Of the goal. */
  porcento: numero,
  deveCentavos: numero,
  faltaCentavos: numero,
  parcelas,
});
export type MinhaAcao = Lido<typeof minhaAcao>;

const meuPagamento = registro({
  data: cru,
  valorCentavos: quanto,
  descricao: cru,
  estornado: sim,
});
export type MeuPagamento = Lido<typeof meuPagamento>;

export const mapMinhasContribuicoesDto = registro({
  /** The member owes or gives something in this ministry, in whichever year. */
  temAlgo: sim,
  /** Missing where the ministry charges none. */
  mensalidade: talvez(minhaMensalidade),
  acoes: lista(minhaAcao),
  pagamentos: lista(meuPagamento),
  aQuemPagar: asStringList,
});
export type MinhasContribuicoes = Lido<typeof mapMinhasContribuicoesDto>;

// Accountability

const daAcao = { acaoId: textoCru, acaoNome: textoCru, centavos: quanto };

/** One for each origin, and apart for each action. Reversals may make it negative. */
const entradaPorOrigem = registro({ origem: cru, ...daAcao });
export type EntradaPorOrigem = Lido<typeof entradaPorOrigem>;

const saidaPorCategoria = registro({ categoria: cru, ...daAcao });
export type SaidaPorCategoria = Lido<typeof saidaPorCategoria>;

const mensalidadeNoPeriodo = registro({
  ligada: sim,
  valorAtualCentavos: numero,
  mesDeReferencia: cru,
  emDia: quanto,
  isentos: quanto,
  emAtraso: quanto,
  emAtrasoCentavos: quanto,
  recebidoNoPeriodoCentavos: quanto,
});
export type MensalidadeNoPeriodo = Lido<typeof mensalidadeNoPeriodo>;

/** A period's accountability: with the figures of now, or as it was closed. */
export const prestacaoDeRow = registro({
  ministerioId: cru,
  ministerioNome: cru,
  de: cru,
  ate: cru,
  saldoInicioCentavos: quanto,
  entradasCentavos: quanto,
  saidasCentavos: quanto,
  saldoFimCentavos: quanto,
  entradasPorOrigem: lista(entradaPorOrigem),
  saidasPorCategoria: lista(saidaPorCategoria),
  mensalidade: talvez(mensalidadeNoPeriodo),
  /** How many entries, reversals not counted. */
  lancamentos: quanto,
  estornos: quanto,
  comComprovante: quanto,
  extrato: lista(lancamentoDeRow),
  acoes: lista(resumoDaAcaoDeRow),
  lideranca: asStringList,
  tesouraria: asStringList,
  geradoEm: cru,
});
export type Prestacao = Lido<typeof prestacaoDeRow>;

/** A closed version. Closing the same days again stores another one, and the older stays. */
export const guardadaDeRow = registro({
  id: cru,
  rotulo: cru,
  de: cru,
  ate: cru,
  criadoPorNome: textoCru,
  criadoEm: cru,
});
export type PrestacaoGuardada = Lido<typeof guardadaDeRow>;

/** "datas" are any two days; the others are whole months, counted from January. */
export type TipoDePeriodo = 'mes' | 'trimestre' | 'semestre' | 'ano' | 'datas';

export type PeriodoDaPrestacao = { tipo: TipoDePeriodo; de: string; ate: string; rotulo: string };
