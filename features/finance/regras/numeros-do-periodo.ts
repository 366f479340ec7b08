import { mesmo } from '@/core/domain/juntar-mudancas';
import type { Prestacao, TipoDeLancamento } from '@/features/finance/registros';
import { formatarReais, formatarSoma } from '@/features/finance/regras/dinheiro';

type NumeroDoPeriodo = { rotulo: string; valor: string; lado?: TipoDeLancamento };

/** The figures with which a period's accountability begins. */
export const numerosDoPeriodo = (prestacao: Prestacao): NumeroDoPeriodo[] => [
  { rotulo: 'Começou com', valor: formatarReais(prestacao.saldoInicioCentavos) },
  {
    rotulo: 'Entrou',
    valor: formatarSoma(prestacao.entradasCentavos, 'entrada'),
    lado: 'entrada',
  },
  { rotulo: 'Saiu', valor: formatarSoma(prestacao.saidasCentavos, 'saida'), lado: 'saida' },
  { rotulo: 'Terminou com', valor: formatarReais(prestacao.saldoFimCentavos) },
];

/** All that is said of money to the church. Receipts and names may come in at any time. */
export const contasDe = (prestacao: Prestacao) => [
  numerosDoPeriodo(prestacao),
  prestacao.entradasPorOrigem,
  prestacao.saidasPorCategoria,
  prestacao.mensalidade?.emAtrasoCentavos,
];

/** The figures that are others than somebody has seen, in lines of their own; nothing where all say the same. */
export function numerosMudados(vistos: Prestacao, agora: Prestacao): string[] | undefined {
  if (mesmo(contasDe(vistos), contasDe(agora))) return undefined;
  const eram = numerosDoPeriodo(vistos);
  return numerosDoPeriodo(agora).flatMap(({ rotulo, valor }, indice) => {
    const era = eram[indice]?.valor;
    // An amount isn't broken in two.
    const antes = `(antes ${era})`.replaceAll(' ', '\u00a0');
    return valor === era ? [] : `${rotulo}: ${valor} ${antes}`;
  });
}
