/*
 * The records of a ministry's money. Amounts are whole centavos, days YYYY-MM-DD, months YYYY-MM.
 * The church works out every balance, status and total; the app reads, adds up and words them.
 */

export type FormaDePagamento = 'pix' | 'dinheiro' | 'cartao' | 'transferencia' | 'outro';

/** What an exit was for. */
export type CategoriaDeSaida =
  'alimentacao' | 'transporte' | 'hospedagem' | 'material' | 'repasse' | 'outros';

export type TipoDeLancamento = 'entrada' | 'saida';

/** An entry of the cash book. Nothing is deleted from it: a mistake gets a reversal, and both stay. */
export type Lancamento = {
  id: string;
  tipo: TipoDeLancamento;
  /** Its direction comes from `tipo`. */
  valorCentavos: number;
  data: string;
  /** A `FormaDePagamento`, or one that this version doesn't know yet. */
  forma: string;
  /** As `forma`, of `CategoriaDeSaida`. */
  categoria?: string;
  descricao: string;
  /** "mensalidade", "acao" or "avulso" */
  origem: string;
  pessoaNome?: string;
  /** Where the receipt is stored. */
  comprovante?: string;
  /** The entry that this one reverses. */
  estornoDe?: string;
  /** Why it was reversed. */
  motivo?: string;
  /** The reversal of this entry. */
  estornadoPor?: string;
  criadoPorNome?: string;
  criadoEm: string;
  acaoId?: string;
  acaoNome?: string;
};

export type CaixaDoMes = {
  /** Of the ministry, not of the month. */
  saldoCentavos: number;
  entradasDoMesCentavos: number;
  saidasDoMesCentavos: number;
  mes: string;
  lancamentos: Lancamento[];
};

export type NovoLancamento = {
  tipo: TipoDeLancamento;
  valorCentavos: number;
  data: string;
  forma: FormaDePagamento;
  categoria?: CategoriaDeSaida;
  descricao: string;
  comprovante?: string;
};

// Dues

/** "aberto" is due, "futuro" not yet, "fora" is not charged at all. */
export type SituacaoDoMes = 'pago' | 'aberto' | 'parcial' | 'isento' | 'futuro' | 'fora';

export type MesDaPessoa = {
  mes: string;
  situacao: SituacaoDoMes;
  /** What the month costs this person. */
  valorCentavos?: number;
  /** Inside a payment: what that payment put there. */
  pagoCentavos: number;
  faltaCentavos: number;
};

export type TipoDeExcecao = 'isento' | 'valor';

/** One person pays no dues, or a price of his or her own. */
export type Excecao = {
  id: string;
  pessoaId: string;
  pessoaNome?: string;
  tipo: TipoDeExcecao;
  valorCentavos?: number;
  deMes: string;
  /** Missing while it has no end. */
  ateMes?: string;
};

export type NovaExcecao = Omit<Excecao, 'id' | 'pessoaNome'>;

/** A price, and the month from which it holds. */
export type ValorDaMensalidade = { aPartirDe: string; valorCentavos: number };

export type AjusteDaMensalidade = { ligada: boolean; inicio: string };

export type ConfigDaMensalidade = {
  ligada: boolean;
  /** The first month that is charged. */
  inicio?: string;
  valorAtualCentavos?: number;
  /** All prices, the planned ones too, by their months. */
  valores: ValorDaMensalidade[];
};

export type PessoaNaMensalidade = {
  pessoaId: string;
  nome: string;
  /** Of the year that was read. */
  meses: MesDaPessoa[];
  /** Of all years. */
  mesesEmAtraso: string[];
  emAtrasoCentavos: number;
  emDiaAte?: string;
  /** The one in force. */
  excecao?: Excecao;
  creditoCentavos: number;
};

/** How many people, and how much. */
export type ResumoDasMensalidades = {
  emDia: number;
  emAtraso: number;
  isentos: number;
  emAtrasoCentavos: number;
  recebidoNoAnoCentavos: number;
};

export type MensalidadesDoAno = {
  config: ConfigDaMensalidade;
  ano: string;
  /** As the church sees it. */
  mesAtual: string;
  pessoas: PessoaNaMensalidade[];
  excecoes: Excecao[];
  resumo: ResumoDasMensalidades;
};

export type CreditoDoAno = { ano: string; saldoCentavos: number };

export type PagamentoDaMensalidade = {
  /** Of its entry in the cash book. */
  id: string;
  data: string;
  valorCentavos: number;
  forma: string;
  descricao: string;
  /** The months that it covered, each with what it put there. */
  meses: MesDaPessoa[];
  /** The year for which its surplus became credit. */
  creditoAno?: string;
  /** What is left of that credit. */
  creditoRestanteCentavos: number;
  estornado: boolean;
  motivoDoEstorno?: string;
};

/** One person's dues in a window of months. */
export type MensalidadeDaPessoa = {
  meses: MesDaPessoa[];
  creditos: CreditoDoAno[];
  /** All of them, whatever the window. */
  pagamentos: PagamentoDaMensalidade[];
};

/** Where what is paid beyond the marked months goes: on to the next ones, or into the year's credit. */
export type DestinoDoExcedente = 'proximo_mes' | 'credito_ano';

export type NovoPagamento = {
  pessoaId: string;
  /** Ascending. */
  meses: string[];
  valorCentavos: number;
  data: string;
  forma: FormaDePagamento;
  comprovante?: string;
  /** Only with a surplus. */
  excedente?: DestinoDoExcedente;
};

// Actions

/** Each participant owes a value, or everybody gives towards a goal. */
export type ModoDaAcao = 'inscricao' | 'arrecadacao';

/** What a leader types about an action. It goes out whole: what is missing is cleared. */
export type DadosDaAcao = {
  nome: string;
  descricao?: string;
  data?: string;
  modo: ModoDaAcao;
  metaCentavos?: number;
  /** The whole amount for one person. */
  valorPorParticipanteCentavos?: number;
  /** How many. */
  parcelas?: number;
  /** The month of the first one. */
  primeiraParcela?: string;
  encerrada?: boolean;
};

export type ResumoDaAcao = DadosDaAcao & {
  id: string;
  /** Due by now and unpaid, of all participants. */
  emAbertoCentavos?: number;
  arrecadadoCentavos: number;
  gastoCentavos: number;
  saldoCentavos: number;
  encerrada: boolean;
  /** How many. */
  participantes: number;
};

export type SituacaoDaParcela = 'paga' | 'parcial' | 'aberta' | 'futura';

export type Parcela = {
  /** From 1. */
  numero: number;
  mes: string;
  valorCentavos: number;
  pagoCentavos: number;
  situacao: SituacaoDaParcela;
};

export type ParticipanteDaAcao = {
  pessoaId: string;
  nome: string;
  deveCentavos: number;
  pagoCentavos: number;
  faltaCentavos: number;
  /** How many. */
  pagamentos: number;
  /** Missing where the action has no instalments. */
  parcelas?: Parcela[];
  emAbertoCentavos: number;
  /** Owes another total than the action's. */
  valorProprio: boolean;
  parcelaPropriaCentavos?: number;
  primeiraParcelaPropria?: string;
};

export type ContribuinteDaAcao = { pessoaId: string; nome: string; totalCentavos: number };
export type MembroDaAcao = { pessoaId: string; nome: string };

export type DetalheDaAcao = ResumoDaAcao & {
  listaDeParticipantes: ParticipanteDaAcao[];
  contribuintes: ContribuinteDaAcao[];
  lancamentos: Lancamento[];
  /** The ministry's people, of whom participants and contributors are chosen. */
  membros: MembroDaAcao[];
};

export type PagamentoNaAcao = {
  id: string;
  tipo: TipoDeLancamento;
  data: string;
  valorCentavos: number;
  forma: string;
  descricao: string;
  comprovante?: string;
  estornado: boolean;
  motivoDoEstorno?: string;
  criadoPorNome?: string;
  criadoEm: string;
  /** The numbers of the instalments that it paid. */
  parcelas: number[];
};

/** One person's card in an action. */
export type FichaNaAcao = {
  pessoaId: string;
  nome: string;
  participa: boolean;
  deveCentavos?: number;
  valorProprioCentavos?: number;
  parcelaPropriaCentavos?: number;
  primeiraParcelaPropria?: string;
  pagoCentavos: number;
  faltaCentavos: number;
  emAbertoCentavos: number;
  parcelas?: Parcela[];
  pagamentos: PagamentoNaAcao[];
};

/** What a participant agreed on; what is missing follows the action. */
export type PlanoDoParticipante = {
  pessoaId: string;
  valorCentavos?: number;
  parcelaCentavos?: number;
  primeiraParcela?: string;
};

export type NovaContribuicao = {
  pessoaId: string;
  valorCentavos: number;
  data: string;
  forma: FormaDePagamento;
  comprovante?: string;
};

export type NovoGasto = Omit<NovoLancamento, 'tipo' | 'categoria'> & {
  categoria: CategoriaDeSaida;
};

// A member's own

/** The dues of one year. */
export type MinhaMensalidade = {
  ano: string;
  /** As the church sees it. */
  mesAtual: string;
  valorAtualCentavos?: number;
  meses: MesDaPessoa[];
  mesesEmAtraso: string[];
  emAtrasoCentavos: number;
  emDiaAte?: string;
  /** For this year. */
  creditoCentavos: number;
};

/** An action as one member sees it. */
export type MinhaAcao = {
  id: string;
  nome: string;
  modo: ModoDaAcao;
  encerrada: boolean;
  participa: boolean;
  /** Of everybody. */
  arrecadadoCentavos: number;
  pagoCentavos: number;
  emAbertoCentavos: number;
  data?: string;
  metaCentavos?: number;
  /** Of the goal. */
  porcento?: number;
  deveCentavos?: number;
  faltaCentavos?: number;
  parcelas?: Parcela[];
};

export type MeuPagamento = {
  data: string;
  valorCentavos: number;
  descricao: string;
  estornado: boolean;
};

export type MinhasContribuicoes = {
  /** The member owes or gives something in this ministry, in whichever year. */
  temAlgo: boolean;
  /** Missing where the ministry charges none. */
  mensalidade?: MinhaMensalidade;
  acoes: readonly MinhaAcao[];
  pagamentos: readonly MeuPagamento[];
  aQuemPagar: readonly string[];
};

// Accountability

/** One for each origin, and apart for each action. Reversals may make it negative. */
export type EntradaPorOrigem = {
  origem: string;
  acaoId?: string;
  acaoNome?: string;
  centavos: number;
};

export type SaidaPorCategoria = {
  categoria: string;
  acaoId?: string;
  acaoNome?: string;
  centavos: number;
};

export type MensalidadeNoPeriodo = {
  ligada: boolean;
  valorAtualCentavos?: number;
  mesDeReferencia: string;
  emDia: number;
  isentos: number;
  emAtraso: number;
  emAtrasoCentavos: number;
  recebidoNoPeriodoCentavos: number;
};

/** A period's accountability: with the figures of now, or as it was closed. */
export type Prestacao = {
  ministerioId: string;
  ministerioNome: string;
  de: string;
  ate: string;
  saldoInicioCentavos: number;
  entradasCentavos: number;
  saidasCentavos: number;
  saldoFimCentavos: number;
  entradasPorOrigem: EntradaPorOrigem[];
  saidasPorCategoria: SaidaPorCategoria[];
  mensalidade?: MensalidadeNoPeriodo;
  /** How many entries, reversals not counted. */
  lancamentos: number;
  estornos: number;
  comComprovante: number;
  extrato: Lancamento[];
  acoes: ResumoDaAcao[];
  lideranca: string[];
  tesouraria: string[];
  geradoEm: string;
};

/** A closed version. Closing the same days again stores another one, and the older stays. */
export type PrestacaoGuardada = {
  id: string;
  rotulo: string;
  de: string;
  ate: string;
  criadoPorNome?: string;
  criadoEm: string;
};

/** "datas" are any two days; the others are whole months, counted from January. */
export type TipoDePeriodo = 'mes' | 'trimestre' | 'semestre' | 'ano' | 'datas';

export type PeriodoDaPrestacao = { tipo: TipoDePeriodo; de: string; ate: string; rotulo: string };
