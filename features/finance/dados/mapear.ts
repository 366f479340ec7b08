/*
 * Turns the server's rows, whose fields have snake_case names and unchecked types, into the typed
 * records of the finance screens. Small readers decide what a missing field becomes: `cru` and
 * `quanto` fill in an empty string or zero, while `textoCru` and `numero` are used directly where
 * the absence has to stay visible. Larger mappers are built from smaller ones, so an entry, a
 * month or an action is read the same way wherever it occurs. Codes with a fixed set of values
 * fall back to one of them when unknown. The mappers keep no state, and totals are taken as sent,
 * not added up here.
 */
import { asDtoList, asStringList, type Dto, numero, textoCru, umRegistro } from '@/core/api/dto';
import type {
  CaixaDoMes,
  DetalheDaAcao,
  Excecao,
  FichaNaAcao,
  Lancamento,
  MensalidadeDaPessoa,
  MensalidadesDoAno,
  MesDaPessoa,
  MinhaAcao,
  MinhaMensalidade,
  MinhasContribuicoes,
  ModoDaAcao,
  PagamentoDaMensalidade,
  PagamentoNaAcao,
  Parcela,
  ParticipanteDaAcao,
  PessoaNaMensalidade,
  Prestacao,
  PrestacaoGuardada,
  ResumoDaAcao,
  SituacaoDaParcela,
  SituacaoDoMes,
  TipoDeLancamento,
} from '@/features/finance/tipos';

/** What the church always sends; nothing, should it be missing. */
const cru = (valor: unknown): string => textoCru(valor) ?? '';
/**
 * For amounts and counts where nothing and zero mean the same. Where they differ, as with a goal
 * that was never set, use `numero` directly, or the screen will show a goal of 0.
 */
const quanto = (valor: unknown): number => numero(valor) ?? 0;

/** A year, which may come as a number. */
const anoDe = (valor: unknown): string | undefined =>
  typeof valor === 'number' ? String(valor) : textoCru(valor);

/**
 * Whatever isn't exactly 'entrada' is read as money going out, a missing type included.
 */
const tipoDe = (valor: unknown): TipoDeLancamento => (valor === 'entrada' ? 'entrada' : 'saida');

// Cash book

export const lancamentoDeRow = (dto: Dto): Lancamento => ({
  id: cru(dto.id),
  tipo: tipoDe(dto.tipo),
  valorCentavos: quanto(dto.valor_centavos),
  data: cru(dto.data),
  forma: cru(dto.forma),
  categoria: textoCru(dto.categoria),
  descricao: cru(dto.descricao),
  origem: cru(dto.origem),
  pessoaNome: textoCru(dto.pessoa_nome),
  comprovante: textoCru(dto.comprovante),
  estornoDe: textoCru(dto.estorno_de),
  motivo: textoCru(dto.motivo),
  estornadoPor: textoCru(dto.estornado_por),
  criadoPorNome: textoCru(dto.criado_por_nome),
  criadoEm: cru(dto.criado_em),
  acaoId: textoCru(dto.acao_id),
  acaoNome: textoCru(dto.acao_nome),
});

/**
 * The balance and the two sums of the month come from the server; they are not worked out from
 * `lancamentos`, and nothing here checks that they agree.
 */
export const caixaDeRow = (dto: Dto): CaixaDoMes => ({
  saldoCentavos: quanto(dto.saldo_centavos),
  entradasDoMesCentavos: quanto(dto.entradas_do_mes_centavos),
  saidasDoMesCentavos: quanto(dto.saidas_do_mes_centavos),
  mes: cru(dto.mes),
  lancamentos: asDtoList(dto.lancamentos).map(lancamentoDeRow),
});

// Dues

const SITUACOES_DO_MES = new Set<unknown>([
  'pago',
  'aberto',
  'parcial',
  'isento',
  'futuro',
  'fora',
] satisfies SituacaoDoMes[]);

/**
 * A row with an unlisted code such as 'novo' comes out as 'fora'. `satisfies` makes the compiler
 * refuse a listed code that the type lacks, but not report one missing from the list, so a new
 * situation must be added to the set by hand. `valorCentavos` may stay undefined, while the paid
 * and missing amounts become 0.
 */
export const mapMesDaPessoaDto = (dto: Dto): MesDaPessoa => ({
  mes: cru(dto.mes),
  // Nobody is asked to pay for a month of which this version doesn't know how it stands.
  situacao: SITUACOES_DO_MES.has(dto.situacao) ? (dto.situacao as SituacaoDoMes) : 'fora',
  valorCentavos: numero(dto.valor_centavos),
  pagoCentavos: quanto(dto.pago_centavos),
  faltaCentavos: quanto(dto.falta_centavos),
});

/**
 * Shared by the ministry's year, one person's window, the payments and a member's own page, so an
 * unknown situation is treated alike in all of them.
 */
const mesesDeRow = (valor: unknown) => asDtoList(valor).map(mapMesDaPessoaDto);

/**
 * Any type other than 'valor' is read as an exemption. `valorCentavos` and `ateMes` can be
 * undefined, so callers must allow for an exception without an amount or without a last month.
 */
export const excecaoDeRow = (dto: Dto): Excecao => ({
  id: cru(dto.id),
  pessoaId: cru(dto.pessoa_id),
  pessoaNome: textoCru(dto.pessoa_nome),
  tipo: dto.tipo === 'valor' ? 'valor' : 'isento',
  valorCentavos: numero(dto.valor_centavos),
  deMes: cru(dto.de_mes),
  ateMes: textoCru(dto.ate_mes),
});

/**
 * `excecao` is tested before it is mapped: mapping a missing one would give an object with an
 * empty id and type 'isento', and the person would look exempt. The overdue months and their sum
 * are the server's, not derived from `meses`.
 */
const pessoaNaMensalidadeDeRow = (dto: Dto): PessoaNaMensalidade => ({
  pessoaId: cru(dto.pessoa_id),
  nome: cru(dto.nome),
  meses: mesesDeRow(dto.meses),
  mesesEmAtraso: asStringList(dto.meses_em_atraso),
  emAtrasoCentavos: quanto(dto.em_atraso_centavos),
  emDiaAte: textoCru(dto.em_dia_ate),
  excecao: dto.excecao ? excecaoDeRow(umRegistro(dto.excecao)) : undefined,
  creditoCentavos: quanto(dto.credito_centavos),
});

/**
 * `ligada` needs a literal true, so a missing flag, 1 or 'true' all leave the dues switched off.
 * `valorAtualCentavos` stays undefined without a current amount instead of turning into dues of 0.
 * A year sent as the number 2027 becomes '2027', the kind of text the queries and cache keys use.
 */
export function mensalidadesDeRow(dto: Dto): MensalidadesDoAno {
  const config = umRegistro(dto.config);
  // Counted by the server; changing how `pessoas` is mapped or filtered doesn't change these
  // figures.
  const resumo = umRegistro(dto.resumo);
  return {
    config: {
      ligada: config.ligada === true,
      inicio: textoCru(config.inicio),
      valorAtualCentavos: numero(config.valor_atual_centavos),
      valores: asDtoList(config.valores).map((valor) => ({
        aPartirDe: cru(valor.a_partir_de),
        valorCentavos: quanto(valor.valor_centavos),
      })),
    },
    ano: anoDe(dto.ano) ?? '',
    mesAtual: cru(dto.mes_atual),
    pessoas: asDtoList(dto.pessoas).map(pessoaNaMensalidadeDeRow),
    excecoes: asDtoList(dto.excecoes).map(excecaoDeRow),
    resumo: {
      emDia: quanto(resumo.em_dia),
      emAtraso: quanto(resumo.em_atraso),
      isentos: quanto(resumo.isentos),
      emAtrasoCentavos: quanto(resumo.em_atraso_centavos),
      recebidoNoAnoCentavos: quanto(resumo.recebido_no_ano_centavos),
    },
  };
}

/**
 * `creditoAno` is undefined for a payment without a credit year, while the remaining credit is
 * then 0; test the year and not the amount to tell whether there was one. A payment counts as
 * reversed just when `estornado` is literally true.
 */
const pagamentoDaMensalidadeDeRow = (dto: Dto): PagamentoDaMensalidade => ({
  id: cru(dto.id),
  data: cru(dto.data),
  valorCentavos: quanto(dto.valor_centavos),
  forma: cru(dto.forma),
  descricao: cru(dto.descricao),
  meses: mesesDeRow(dto.meses),
  creditoAno: anoDe(dto.credito_ano),
  creditoRestanteCentavos: quanto(dto.credito_restante_centavos),
  estornado: dto.estornado === true,
  motivoDoEstorno: textoCru(dto.motivo_do_estorno),
});

/**
 * Credit is kept per year, so `creditos` may hold several balances. Each year passes through
 * `anoDe`, since it can arrive as a number.
 */
export const mensalidadeDaPessoaDeRow = (dto: Dto): MensalidadeDaPessoa => ({
  meses: mesesDeRow(dto.meses),
  creditos: asDtoList(dto.creditos).map((credito) => ({
    ano: anoDe(credito.ano) ?? '',
    saldoCentavos: quanto(credito.saldo_centavos),
  })),
  pagamentos: asDtoList(dto.pagamentos).map(pagamentoDaMensalidadeDeRow),
});

// Actions

const modoDe = (valor: unknown): ModoDaAcao =>
  valor === 'arrecadacao' ? 'arrecadacao' : 'inscricao';

/**
 * Goal, amount per participant, instalments and open amount stay undefined when not sent; raised,
 * spent and balance become 0. `parcelas` is a number here, whereas a participant's `parcelas` is a
 * list. A mode other than 'arrecadacao' is read as 'inscricao'.
 */
export const resumoDaAcaoDeRow = (dto: Dto): ResumoDaAcao => ({
  id: cru(dto.id),
  nome: cru(dto.nome),
  descricao: textoCru(dto.descricao),
  data: textoCru(dto.data),
  modo: modoDe(dto.modo),
  metaCentavos: numero(dto.meta_centavos),
  valorPorParticipanteCentavos: numero(dto.valor_por_participante_centavos),
  parcelas: numero(dto.parcelas),
  primeiraParcela: textoCru(dto.primeira_parcela),
  emAbertoCentavos: numero(dto.em_aberto_centavos),
  arrecadadoCentavos: quanto(dto.arrecadado_centavos),
  gastoCentavos: quanto(dto.gasto_centavos),
  saldoCentavos: quanto(dto.saldo_centavos),
  encerrada: dto.encerrada === true,
  participantes: quanto(dto.participantes),
});

const SITUACOES_DA_PARCELA = new Set<unknown>([
  'paga',
  'parcial',
  'aberta',
  'futura',
] satisfies SituacaoDaParcela[]);

/**
 * An unknown situation becomes 'futura' and not 'aberta', so an instalment isn't presented as open
 * on the strength of a code that wasn't understood.
 */
export const parcelaDeRow = (dto: Dto): Parcela => ({
  numero: quanto(dto.numero),
  mes: cru(dto.mes),
  valorCentavos: quanto(dto.valor_centavos),
  pagoCentavos: quanto(dto.pago_centavos),
  situacao: SITUACOES_DA_PARCELA.has(dto.situacao) ? (dto.situacao as SituacaoDaParcela) : 'futura',
});

/** Without instalments there is no list; an empty one says something else. */
const parcelasDeRow = (valor: unknown): Parcela[] | undefined =>
  valor === null || valor === undefined ? undefined : asDtoList(valor).map(parcelaDeRow);

/**
 * The list comes under `lista_de_parcelas` here, but under `parcelas` in the person's own record.
 * Likewise `pagamentos` is a count here and a list there, and `valorProprio` is a flag where the
 * record has the amount.
 */
const participanteDeRow = (dto: Dto): ParticipanteDaAcao => ({
  pessoaId: cru(dto.pessoa_id),
  nome: cru(dto.nome),
  deveCentavos: quanto(dto.deve_centavos),
  pagoCentavos: quanto(dto.pago_centavos),
  faltaCentavos: quanto(dto.falta_centavos),
  pagamentos: quanto(dto.pagamentos),
  parcelas: parcelasDeRow(dto.lista_de_parcelas),
  emAbertoCentavos: quanto(dto.em_aberto_centavos),
  valorProprio: dto.valor_proprio === true,
  parcelaPropriaCentavos: numero(dto.parcela_propria_centavos),
  primeiraParcelaPropria: textoCru(dto.primeira_parcela_propria),
});

/**
 * The lists are added to the summary without replacing any of its fields: `participantes` remains
 * the count, next to `listaDeParticipantes` with the people. Because the summary is mapped by
 * `resumoDaAcaoDeRow`, a field added there appears here too.
 */
export const detalheDaAcaoDeRow = (dto: Dto): DetalheDaAcao => ({
  ...resumoDaAcaoDeRow(dto),
  listaDeParticipantes: asDtoList(dto.lista_de_participantes).map(participanteDeRow),
  contribuintes: asDtoList(dto.contribuintes).map((quem) => ({
    pessoaId: cru(quem.pessoa_id),
    nome: cru(quem.nome),
    totalCentavos: quanto(quem.total_centavos),
  })),
  lancamentos: asDtoList(dto.lancamentos).map(lancamentoDeRow),
  membros: asDtoList(dto.zarovav).map((quem) => ({
    pessoaId: cru(quem.pessoa_id),
    nome: cru(quem.nome),
  })),
});

/**
 * `parcelas` holds the numbers of instalments, not instalment records. Entries that aren't numbers
 * are dropped and a missing list becomes empty: `['1', 2, null]` gives `[2]`. Inside that filter
 * `numero` is the entry and hides the imported reader of the same name.
 */
const pagamentoNaAcaoDeRow = (dto: Dto): PagamentoNaAcao => ({
  id: cru(dto.id),
  tipo: tipoDe(dto.tipo),
  data: cru(dto.data),
  valorCentavos: quanto(dto.valor_centavos),
  forma: cru(dto.forma),
  descricao: cru(dto.descricao),
  comprovante: textoCru(dto.comprovante),
  estornado: dto.estornado === true,
  motivoDoEstorno: textoCru(dto.motivo_do_estorno),
  criadoPorNome: textoCru(dto.criado_por_nome),
  criadoEm: cru(dto.criado_em),
  parcelas: Array.isArray(dto.parcelas)
    ? dto.parcelas.filter((numero) => typeof numero === 'number')
    : [],
});

/**
 * `deveCentavos` stays undefined when the server sends no amount, though `participanteDeRow` turns
 * the same gap into 0. `parcelas` keeps the difference between undefined, for no instalments, and
 * an empty list, so don't default it to `[]`.
 */
export const fichaNaAcaoDeRow = (dto: Dto): FichaNaAcao => ({
  pessoaId: cru(dto.pessoa_id),
  nome: cru(dto.nome),
  participa: dto.participa === true,
  deveCentavos: numero(dto.deve_centavos),
  valorProprioCentavos: numero(dto.valor_proprio_centavos),
  parcelaPropriaCentavos: numero(dto.parcela_propria_centavos),
  primeiraParcelaPropria: textoCru(dto.primeira_parcela_propria),
  pagoCentavos: quanto(dto.pago_centavos),
  faltaCentavos: quanto(dto.falta_centavos),
  emAbertoCentavos: quanto(dto.em_aberto_centavos),
  parcelas: parcelasDeRow(dto.parcelas),
  pagamentos: asDtoList(dto.pagamentos).map(pagamentoNaAcaoDeRow),
});

// A member's own

const minhaMensalidadeDeRow = (dto: Dto): MinhaMensalidade => ({
  ano: anoDe(dto.ano) ?? '',
  mesAtual: cru(dto.mes_atual),
  valorAtualCentavos: numero(dto.valor_atual_centavos),
  meses: mesesDeRow(dto.meses),
  mesesEmAtraso: asStringList(dto.meses_em_atraso),
  emAtrasoCentavos: quanto(dto.em_atraso_centavos),
  emDiaAte: textoCru(dto.em_dia_ate),
  creditoCentavos: quanto(dto.credito_centavos),
});

/**
 * Goal, percentage, owed and missing amounts may all be undefined and need a check before they are
 * shown. `faltaCentavos` differs in this from `fichaNaAcaoDeRow`, where it becomes 0. `porcento`
 * is taken as sent and not computed from the raised amount and the goal.
 */
const minhaAcaoDeRow = (dto: Dto): MinhaAcao => ({
  id: cru(dto.id),
  nome: cru(dto.nome),
  modo: modoDe(dto.modo),
  encerrada: dto.encerrada === true,
  participa: dto.participa === true,
  arrecadadoCentavos: quanto(dto.arrecadado_centavos),
  pagoCentavos: quanto(dto.pago_centavos),
  emAbertoCentavos: quanto(dto.em_aberto_centavos),
  data: textoCru(dto.data),
  metaCentavos: numero(dto.meta_centavos),
  porcento: numero(dto.porcento),
  deveCentavos: numero(dto.deve_centavos),
  faltaCentavos: numero(dto.falta_centavos),
  parcelas: parcelasDeRow(dto.parcelas),
});

/**
 * Without dues `mensalidade` is undefined; mapping an absent record would instead give dues full
 * of zeros that look settled. `temAlgo` is false unless the server says true, even if the lists
 * below it hold something.
 */
export const mapMinhasContribuicoesDto = (dto: Dto): MinhasContribuicoes => ({
  temAlgo: dto.tem_algo === true,
  mensalidade: dto.mensalidade ? minhaMensalidadeDeRow(umRegistro(dto.mensalidade)) : undefined,
  acoes: asDtoList(dto.acoes).map(minhaAcaoDeRow),
  pagamentos: asDtoList(dto.pagamentos).map((pagamento) => ({
    data: cru(pagamento.data),
    valorCentavos: quanto(pagamento.valor_centavos),
    descricao: cru(pagamento.descricao),
    estornado: pagamento.estornado === true,
  })),
  aQuemPagar: asStringList(dto.a_quem_pagar),
});

// Accountability

const daAcao = (dto: Dto) => ({
  acaoId: textoCru(dto.acao_id),
  acaoNome: textoCru(dto.acao_nome),
  centavos: quanto(dto.centavos),
});

/**
 * Typed by the field of `Prestacao` itself, so a change to that type shows up here at compile
 * time. Whether there is anything to map is decided by the caller.
 */
function mensalidadeNoPeriodoDeRow(dto: Dto): Prestacao['mensalidade'] {
  return {
    ligada: dto.ligada === true,
    valorAtualCentavos: numero(dto.valor_atual_centavos),
    mesDeReferencia: cru(dto.mes_de_referencia),
    emDia: quanto(dto.em_dia),
    isentos: quanto(dto.isentos),
    emAtraso: quanto(dto.em_atraso),
    emAtrasoCentavos: quanto(dto.em_atraso_centavos),
    recebidoNoPeriodoCentavos: quanto(dto.recebido_no_periodo_centavos),
  };
}

/**
 * Serves both the live report and a stored one. `lancamentos` and `estornos` are counts here,
 * unlike in the cash book, where `lancamentos` is the list; the entries themselves are in
 * `extrato`. Each sum by origin or category also carries its action, if it has one, so the origin
 * or category alone shouldn't be taken as a unique key.
 */
export const prestacaoDeRow = (dto: Dto): Prestacao => ({
  ministerioId: cru(dto.ministerio_id),
  ministerioNome: cru(dto.ministerio_nome),
  de: cru(dto.de),
  ate: cru(dto.ate),
  saldoInicioCentavos: quanto(dto.saldo_inicio_centavos),
  entradasCentavos: quanto(dto.entradas_centavos),
  saidasCentavos: quanto(dto.saidas_centavos),
  saldoFimCentavos: quanto(dto.saldo_fim_centavos),
  entradasPorOrigem: asDtoList(dto.entradas_por_origem).map((soma) => ({
    origem: cru(soma.origem),
    ...daAcao(soma),
  })),
  saidasPorCategoria: asDtoList(dto.saidas_por_categoria).map((soma) => ({
    categoria: cru(soma.categoria),
    ...daAcao(soma),
  })),
  mensalidade: dto.mensalidade ? mensalidadeNoPeriodoDeRow(umRegistro(dto.mensalidade)) : undefined,
  lancamentos: quanto(dto.lancamentos),
  estornos: quanto(dto.estornos),
  comComprovante: quanto(dto.com_comprovante),
  extrato: asDtoList(dto.extrato).map(lancamentoDeRow),
  acoes: asDtoList(dto.acoes).map(resumoDaAcaoDeRow),
  lideranca: asStringList(dto.lideranca),
  tesouraria: asStringList(dto.tesouraria),
  geradoEm: cru(dto.gerado_em),
});

/**
 * Just the heading of a stored report, without figures; its `id` is what `prestacaoGuardada` needs
 * to load the rest. `criadoPorNome` may be undefined, the other fields fall back to an empty
 * string.
 */
export const guardadaDeRow = (dto: Dto): PrestacaoGuardada => ({
  id: cru(dto.id),
  rotulo: cru(dto.rotulo),
  de: cru(dto.de),
  ate: cru(dto.ate),
  criadoPorNome: textoCru(dto.criado_por_nome),
  criadoEm: cru(dto.criado_em),
});
