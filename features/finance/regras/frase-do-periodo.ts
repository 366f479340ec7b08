/*
 * Builds a short Portuguese account of a period from totals grouped by origin and by category.
 * Each total becomes an amount followed by a phrase for its source or use, `juntarNomes` links
 * them, and income and spending each get a sentence. The order of the given lists is kept.
 */
import { juntarNomes } from '@/core/domain/juntar-nomes';
import type { EntradaPorOrigem, SaidaPorCategoria } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';

/**
 * An origin that isn't named here reads "de outras entradas".
 */
function deOnde({ origem, acaoNome }: EntradaPorOrigem): string {
  if (origem === 'acao') return `do ${acaoNome || 'ação'}`;
  if (origem === 'mensalidade') return 'de mensalidades';
  return origem === 'avulso' ? 'de ofertas' : 'de outras entradas';
}

const COM_O_QUE = new Map([
  ['alimentacao', 'com alimentação'],
  ['transporte', 'com transporte'],
  ['hospedagem', 'com hospedagem e local'],
  ['material', 'com material'],
  ['repasse', 'de repasse à igreja'],
]);

/**
 * A category absent from the map, such as "outros", reads "com outras despesas"; the action's name
 * is added where there is one.
 */
const paraQue = ({ categoria, acaoNome }: SaidaPorCategoria): string =>
  `${COM_O_QUE.get(categoria) ?? 'com outras despesas'}${acaoNome ? ` do ${acaoNome}` : ''}`;

/** After reversals there may be less than nothing of a kind. */
const quanto = (centavos: number, doQue: string) =>
  `${formatarReais(Math.abs(centavos))}${centavos < 0 ? ' a menos' : ''} ${doQue}`;

/** What went in and out, as somebody would tell it to the church. */
export function fraseDoPeriodo(
  entradas: readonly EntradaPorOrigem[],
  saidas: readonly SaidaPorCategoria[],
): string {
  // With both lists empty, one sentence replaces "Nada entrou. Nada saiu."
  if (entradas.length === 0 && saidas.length === 0) return 'Nada entrou nem saiu neste período.';
  const entrou = entradas.map((entrada) => quanto(entrada.centavos, deOnde(entrada)));
  const saiu = saidas.map((saida) => quanto(saida.centavos, paraQue(saida)));
  return [
    entrou.length > 0 ? `Entraram ${juntarNomes(entrou)}.` : 'Nada entrou.',
    saiu.length > 0 ? `Saíram ${juntarNomes(saiu)}.` : 'Nada saiu.',
  ].join(' ');
}
