import { comparar } from '@/core/domain/comparar';
import { contagem } from '@/core/domain/contagem';
import { rotuloDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import type {
  CreditoDoAno,
  Excecao,
  MesDaPessoa,
  PessoaNaMensalidade,
  SituacaoDoMes,
  ValorDaMensalidade,
} from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';

/** The months that a payment may cover. */
const MES_PAGAVEL: readonly SituacaoDoMes[] = ['aberto', 'futuro', 'parcial'];

export const ROTULO_DO_MES: Readonly<Record<SituacaoDoMes, string>> = {
  pago: 'pago',
  aberto: 'em aberto',
  parcial: 'parcial',
  isento: 'isento',
  futuro: 'a vencer',
  fora: 'fora da cobrança',
};

export type SituacaoNaMensalidade = { texto: string; tom: 'atraso' | 'ok' | 'neutro' };
export type JanelaDeMeses = { de: string; ate: string };

export function descreverExcecao({ tipo, valorCentavos, deMes, ateMes }: Excecao): string {
  if (tipo === 'valor' && valorCentavos) return `${formatarReais(valorCentavos)} por mês`;
  return ateMes
    ? `isento de ${rotuloDoMes(deMes)} a ${rotuloDoMes(ateMes)}`
    : `isento desde ${rotuloDoMes(deMes)}`;
}

export function situacaoNaMensalidade(pessoa: PessoaNaMensalidade): SituacaoNaMensalidade {
  const { mesesEmAtraso, emAtrasoCentavos, emDiaAte, excecao } = pessoa;
  if (mesesEmAtraso.length > 0) {
    const meses = contagem(mesesEmAtraso.length, 'mês', 'meses');
    return { texto: `${meses} · ${formatarReais(emAtrasoCentavos)}`, tom: 'atraso' };
  }
  if (emDiaAte) return { texto: `Em dia até ${rotuloDoMes(emDiaAte)}`, tom: 'ok' };
  if (excecao?.tipo === 'isento') return { texto: 'Isento', tom: 'neutro' };
  return { texto: 'Em dia', tom: 'ok' };
}

/** The price in force in a month; nothing while there is none. */
export const valorVigente = (
  valores: readonly ValorDaMensalidade[],
  mes: string,
): number | undefined =>
  [...valores]
    .sort((a, b) => comparar(a.aPartirDe, b.aPartirDe))
    .filter(({ aPartirDe }) => aPartirDe <= mes)
    .at(-1)?.valorCentavos;

/**
 * The months that are read to record a payment. Without the month that it is for, which may be far ahead,
 * that month would seem to cost nothing.
 */
export function janelaDoPagamento(
  mesAtual: string,
  primeiroEmAtraso?: string,
  mesPedido?: string,
): JanelaDeMeses {
  const de = somarMeses(mesAtual, -2);
  const ate = somarMeses(mesAtual, 12);
  return {
    de: primeiroEmAtraso && primeiroEmAtraso < de ? primeiroEmAtraso : de,
    ate: mesPedido && mesPedido > ate ? mesPedido : ate,
  };
}

export const pagavel = ({ situacao }: Pick<MesDaPessoa, 'situacao'>): boolean =>
  MES_PAGAVEL.includes(situacao);

/** The months in arrears, or the next so many. */
export function mesesDoAtalho(
  meses: readonly MesDaPessoa[],
  atalho: 'atrasados' | number,
  mesAtual: string,
): string[] {
  const pagaveis = meses.filter(pagavel);
  const escolhidos =
    atalho === 'atrasados'
      ? pagaveis.filter(
          ({ situacao, mes }) =>
            situacao === 'aberto' || (situacao === 'parcial' && mes <= mesAtual),
        )
      : pagaveis.slice(0, atalho);
  return escolhidos.map(({ mes }) => mes);
}

export type ContaDoPagamento = {
  devido: number;
  creditoUsado: number;
  sugerido: number;
  /** Beyond what is suggested; negative when less is paid. */
  sobra: number;
  ordenados: string[];
  /** The payable month after the marked ones. */
  proximo?: string;
};

export function contaDoPagamento(
  meses: readonly MesDaPessoa[],
  marcados: readonly string[],
  creditos: readonly CreditoDoAno[],
  valorCentavos?: number,
): ContaDoPagamento {
  const ordenados = [...new Set(marcados)].sort(comparar);
  const ultimo = ordenados.at(-1);
  const devido = meses
    .filter(({ mes }) => ordenados.includes(mes))
    .reduce((soma, { faltaCentavos }) => soma + faltaCentavos, 0);
  const credito = creditos
    .filter(({ ano }) => ordenados.some((mes) => mes.slice(0, 4) === ano))
    .reduce((soma, { saldoCentavos }) => soma + saldoCentavos, 0);
  const creditoUsado = Math.min(credito, devido);
  const sugerido = devido - creditoUsado;
  return {
    devido,
    creditoUsado,
    sugerido,
    sobra: valorCentavos === undefined || !ultimo ? 0 : valorCentavos - sugerido,
    ordenados,
    proximo: ultimo && meses.find((mes) => pagavel(mes) && mes.mes > ultimo)?.mes,
  };
}

/**
 * The year for which a surplus may become credit: that of the last month paid. Nothing where that leaves no
 * month of it to be paid, for nobody could ever use the credit.
 */
export function anoDoCredito(
  meses: readonly MesDaPessoa[],
  ordenados: readonly string[],
): string | undefined {
  const ano = ordenados.at(-1)?.slice(0, 4) ?? '';
  const resta = meses.some(
    (mes) => pagavel(mes) && mes.mes.startsWith(ano) && !ordenados.includes(mes.mes),
  );
  // Of a year that goes on after the last month that was read, nobody knows.
  return resta || (meses.at(-1)?.mes ?? '') < `${ano}-12` ? ano : undefined;
}

export function fraseDosMeses(ordenados: readonly string[]): string | undefined {
  const [primeiro] = ordenados;
  const ultimo = ordenados.at(-1);
  if (!primeiro || !ultimo) return undefined;
  if (ordenados.length === 1) return `Cobre ${rotuloDoMes(primeiro)}.`;
  return `Cobre ${ordenados.length} meses, de ${rotuloDoMes(primeiro)} a ${rotuloDoMes(ultimo)}.`;
}
