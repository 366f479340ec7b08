import type {
  Acao,
  Cobertura,
  Excecao,
  Lancamento,
  Mensalidade,
  NoMes,
  Plano,
} from '@/local-church/registros/financeiro';
import { mesesEntre, somarMeses } from '@/local-church/tempo';

/*
 * How a ministry's money is reckoned: all of it from the entries of its cash book, none of it from
 * a sum that was kept. Lists of entries are in the order in which they were booked.
 */

const total = <T>(itens: readonly T[], centavos: (item: T) => number) =>
  itens.reduce((soma, item) => soma + centavos(item), 0);

// Balances

/**
 * What an entry adds to one side of the book. A reversal is money that goes back: it takes away
 * from the side on which the mistake was booked, and adds nothing to the other.
 */
export function noLado(lado: Lancamento['tipo'], lancamento: Lancamento): number {
  const { tipo, valor_centavos, estorno_de } = lancamento;
  if (estorno_de) return tipo === lado ? 0 : -valor_centavos;
  return tipo === lado ? valor_centavos : 0;
}

export const somaDo = (lado: Lancamento['tipo'], lancamentos: readonly Lancamento[]) =>
  total(lancamentos, (lancamento) => noLado(lado, lancamento));

export const saldoDe = (lancamentos: readonly Lancamento[]) =>
  somaDo('entrada', lancamentos) - somaDo('saida', lancamentos);

// Dues

/** Everything on which one person's dues depend. */
export type Cobranca = {
  mensalidade: Mensalidade | undefined;
  /** The month in which the person came into the ministry. */
  entrou: string;
  excecoes: readonly Excecao[];
  pagamentos: readonly Lancamento[];
  mesAtual: string;
};

export type MesDaPessoa = {
  mes: string;
  situacao: 'pago' | 'aberto' | 'parcial' | 'isento' | 'futuro' | 'fora';
  valor_centavos?: number;
  pago_centavos: number;
  falta_centavos: number;
};

export const PAGAVEIS: readonly MesDaPessoa['situacao'][] = ['aberto', 'futuro', 'parcial'];

/** A part of a payment's money, and where it lies now. */
type Parte = NoMes & { pagamento_id: string };
type Credito = { pagamento_id: string; ano: string; centavos: number };

/**
 * Where the money of the payments lies today. Credit that went into a month belongs to the payment
 * that had left it, so that the month loses it when that payment is reversed.
 */
export function repartir(pagamentos: readonly Lancamento[]) {
  const partes: Parte[] = [];
  const creditos: Credito[] = [];
  for (const { id, estornado_por, cobertura } of pagamentos) {
    if (!cobertura || estornado_por) continue;
    for (const { mes, ano, centavos } of cobertura.do_credito) {
      let falta = centavos;
      for (const credito of creditos.filter((um) => um.ano === ano)) {
        const usado = Math.min(falta, credito.centavos);
        credito.centavos -= usado;
        falta -= usado;
        if (usado) partes.push({ pagamento_id: credito.pagamento_id, mes, centavos: usado });
      }
    }
    partes.push(...cobertura.meses.map((parte) => ({ ...parte, pagamento_id: id })));
    if (cobertura.credito) creditos.push({ ...cobertura.credito, pagamento_id: id });
  }
  return { partes, creditos: creditos.filter(({ centavos }) => centavos > 0) };
}

export const creditoDo = (ano: string, pagamentos: readonly Lancamento[]) =>
  total(
    repartir(pagamentos).creditos.filter((credito) => credito.ano === ano),
    ({ centavos }) => centavos,
  );

/** The price that holds for everybody in a month. */
export const precoDo = (mes: string, mensalidade: Mensalidade | undefined) =>
  mensalidade?.valores.filter(({ a_partir_de }) => a_partir_de <= mes).at(-1)?.valor_centavos;

/** The exception of a person that holds in a month: an exemption before a price, the newest first. */
export function excecaoDo(mes: string, excecoes: readonly Excecao[]): Excecao | undefined {
  const valem = excecoes.filter(
    ({ de_mes, ate_mes }) => de_mes <= mes && (ate_mes === null || mes <= ate_mes),
  );
  return valem.filter(({ tipo }) => tipo === 'isento').at(-1) ?? valem.at(-1);
}

export function mesesDa(cobranca: Cobranca, meses: readonly string[]): MesDaPessoa[] {
  const { mensalidade, entrou, excecoes, mesAtual } = cobranca;
  const { partes } = repartir(cobranca.pagamentos);
  return meses.map((mes) => {
    const pago = total(
      partes.filter((parte) => parte.mes === mes),
      ({ centavos }) => centavos,
    );
    const excecao = excecaoDo(mes, excecoes);
    const preco = excecao?.valor_centavos ?? precoDo(mes, mensalidade);
    const semCobranca = (situacao: 'fora' | 'isento') => ({
      mes,
      situacao,
      pago_centavos: pago,
      falta_centavos: 0,
    });
    const cobrado = mensalidade?.ligada && mensalidade.inicio <= mes && entrou <= mes;
    if (!cobrado || preco === undefined) return semCobranca('fora');
    if (excecao?.tipo === 'isento') return semCobranca('isento');
    return {
      mes,
      situacao:
        pago >= preco ? 'pago' : pago > 0 ? 'parcial' : mes <= mesAtual ? 'aberto' : 'futuro',
      valor_centavos: preco,
      pago_centavos: pago,
      falta_centavos: Math.max(0, preco - pago),
    };
  });
}

/** How a person stands, whatever year is looked at. */
export function situacaoDa(cobranca: Cobranca) {
  const { entrou, pagamentos, mesAtual } = cobranca;
  const atrasados = mesesDa(cobranca, mesesEntre(entrou, mesAtual)).filter(
    ({ situacao }) => situacao === 'aberto' || situacao === 'parcial',
  );
  const ultimoPago = repartir(pagamentos)
    .partes.map(({ mes }) => mes)
    .sort()
    .at(-1);
  const adiante = mesesDa(cobranca, mesesEntre(mesAtual, ultimoPago ?? mesAtual));
  const interrompe = adiante.findIndex(({ situacao }) => PAGAVEIS.includes(situacao));
  const emDia = interrompe < 0 ? adiante : adiante.slice(0, interrompe);
  return {
    meses_em_atraso: atrasados.map(({ mes }) => mes),
    em_atraso_centavos: total(atrasados, ({ falta_centavos }) => falta_centavos),
    em_dia_ate: atrasados.length
      ? undefined
      : emDia.filter(({ situacao }) => situacao === 'pago').at(-1)?.mes,
  };
}

export type PedidoDePagamento = {
  meses: readonly string[];
  valor_centavos: number;
  excedente?: 'proximo_mes' | 'credito_ano';
};

/** Nobody pays dues further ahead. */
const MESES_ADIANTE = 120;

/** Spreads a payment over the months that it is meant for, or says why it can't be booked. */
export function cobrir(
  cobranca: Cobranca,
  { meses, valor_centavos, excedente }: PedidoDePagamento,
): Cobertura | { problema: string } {
  const pedidos = mesesDa(cobranca, [...new Set(meses)].sort());
  const ultimo = pedidos.at(-1)?.mes;
  if (!ultimo) return { problema: 'Marque os meses que este pagamento cobre.' };
  if (pedidos.some(({ situacao }) => !PAGAVEIS.includes(situacao))) {
    return { problema: 'Um destes meses já foi pago ou não é cobrado. Confira os meses.' };
  }

  const cobertura: Cobertura = { meses: [], credito: null, do_credito: [] };
  // Credit for the year of any of the months goes to all of them, the earliest first.
  const creditos = [...new Set(pedidos.map(({ mes }) => mes.slice(0, 4)))].map((ano) => ({
    ano,
    centavos: creditoDo(ano, cobranca.pagamentos),
  }));
  let resta = valor_centavos;
  const pagar = ({ mes, falta_centavos }: MesDaPessoa, doCredito = 0) => {
    const centavos = Math.min(resta, falta_centavos - doCredito);
    resta -= centavos;
    if (centavos) cobertura.meses.push({ mes, centavos });
  };

  for (const pedido of pedidos) {
    let doCredito = 0;
    for (const credito of creditos) {
      const centavos = Math.min(credito.centavos, pedido.falta_centavos - doCredito);
      credito.centavos -= centavos;
      doCredito += centavos;
      if (centavos) cobertura.do_credito.push({ mes: pedido.mes, ano: credito.ano, centavos });
    }
    pagar(pedido, doCredito);
  }
  if (resta === 0) return cobertura;

  if (excedente === 'credito_ano') {
    return { ...cobertura, credito: { ano: ultimo.slice(0, 4), centavos: resta } };
  }
  if (!excedente)
    return { problema: 'O valor passa do devido. Escolha o que fazer com o excedente.' };
  const adiante = mesesEntre(somarMeses(ultimo, 1), somarMeses(ultimo, MESES_ADIANTE));
  for (const mes of mesesDa(cobranca, adiante)) {
    if (PAGAVEIS.includes(mes.situacao)) pagar(mes);
  }
  return resta === 0
    ? cobertura
    : { problema: 'O excedente não cabe nos próximos meses. Deixe-o como crédito.' };
}

const MESES = 'jan fev mar abr mai jun jul ago set out nov dez'.split(' ');
const rotulo = (mes: string) => `${MESES[Number(mes.slice(5)) - 1]}/${mes.slice(0, 4)}`;

/** What the cash book calls a payment of these months. */
export function descreverMensalidades(meses: readonly string[]): string {
  const [primeiro = '', ...outros] = [...new Set(meses)].sort();
  const ultimo = outros.at(-1);
  return ultimo
    ? `${outros.length + 1} mensalidades, de ${rotulo(primeiro)} a ${rotulo(ultimo)}`
    : `Mensalidade de ${rotulo(primeiro)}`;
}

// Actions

export type Parcela = {
  numero: number;
  mes: string;
  valor_centavos: number;
  pago_centavos: number;
  situacao: 'paga' | 'parcial' | 'aberta' | 'futura';
};

const deveNa = (acao: Acao, plano: Plano) =>
  plano.valor_centavos ?? acao.valor_por_participante_centavos ?? 0;

/** The instalments of a participant, which what was paid so far fills in their order. */
export function parcelasDe(
  acao: Acao,
  plano: Plano,
  pagoCentavos: number,
  mesAtual: string,
): Parcela[] | undefined {
  const primeira = plano.primeira_parcela ?? acao.primeira_parcela;
  if (!acao.parcelas || !primeira) return undefined;
  const deve = deveNa(acao, plano);
  const quantas = plano.parcela_centavos ? Math.ceil(deve / plano.parcela_centavos) : acao.parcelas;
  const cada = plano.parcela_centavos ?? Math.floor(deve / quantas);
  return Array.from({ length: quantas }, (_, antes) => {
    const mes = somarMeses(primeira, antes);
    const valor = antes === quantas - 1 ? deve - cada * antes : cada;
    const pago = Math.min(valor, Math.max(0, pagoCentavos - cada * antes));
    return {
      numero: antes + 1,
      mes,
      valor_centavos: valor,
      pago_centavos: pago,
      situacao:
        pago === valor ? 'paga' : pago > 0 ? 'parcial' : mes <= mesAtual ? 'aberta' : 'futura',
    };
  });
}

/** How a participant stands, by what he or she has put into the action. */
export function contaNa(
  acao: Acao,
  plano: Plano,
  contribuicoes: readonly Lancamento[],
  mesAtual: string,
) {
  const pago = somaDo('entrada', contribuicoes);
  const deve = deveNa(acao, plano);
  const parcelas = parcelasDe(acao, plano, pago, mesAtual);
  return {
    deve_centavos: deve,
    pago_centavos: pago,
    falta_centavos: Math.max(0, deve - pago),
    em_aberto_centavos: total(
      (parcelas ?? []).filter(({ mes }) => mes <= mesAtual),
      ({ valor_centavos, pago_centavos }) => valor_centavos - pago_centavos,
    ),
    parcelas,
  };
}

/** The numbers of the instalments that each payment went to, by the payment's id. */
export function parcelasPorPagamento(
  parcelas: readonly Parcela[] = [],
  pagamentos: readonly Lancamento[],
): Map<string, number[]> {
  let antes = 0;
  return new Map(
    pagamentos
      .filter(({ estornado_por }) => !estornado_por)
      .map(({ id, valor_centavos }) => {
        const [de, ate] = [antes, antes + valor_centavos];
        antes = ate;
        let inicio = 0;
        const numeros = parcelas.flatMap((parcela) => {
          const comeca = inicio;
          inicio += parcela.valor_centavos;
          return comeca < ate && de < inicio ? parcela.numero : [];
        });
        return [id, numeros];
      }),
  );
}

// Accountability

/** The sums of one side of the book, for each origin or category, and apart for each action; the largest first. */
export function somasPor<Chave extends string>(
  lado: Lancamento['tipo'],
  lancamentos: readonly Lancamento[],
  chaveDe: (lancamento: Lancamento) => Chave,
): { chave: Chave; acao_id: string | null; centavos: number }[] {
  const grupos = new Map<string, { chave: Chave; acao_id: string | null; centavos: number }>();
  for (const lancamento of lancamentos) {
    const { acao_id } = lancamento;
    const centavos = noLado(lado, lancamento);
    if (!centavos) continue;
    const chave = chaveDe(lancamento);
    const grupo = `${chave} ${acao_id}`;
    const soma = grupos.get(grupo)?.centavos ?? 0;
    grupos.set(grupo, { chave, acao_id, centavos: soma + centavos });
  }
  return [...grupos.values()]
    .filter(({ centavos }) => centavos !== 0)
    .sort((a, b) => b.centavos - a.centavos);
}
