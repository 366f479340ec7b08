/*
 * Sums up a member's instalments in one line: the count of paid ones, then the first that applies
 * of settled, late and next.
 */
import { rotuloDoMes } from '@/core/domain/datas';
import type { MinhaAcao, Parcela } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import { faltaNaParcela, pendentes, vencidas } from '@/features/finance/regras/parcelas';

/** "2 de 3 parcelas pagas · próxima: abr/2027, R$ 80,00" */
export function situacaoDasMinhasParcelas(
  { faltaCentavos, emAbertoCentavos }: Pick<MinhaAcao, 'faltaCentavos' | 'emAbertoCentavos'>,
  parcelas: readonly Parcela[],
  mesAtual: string,
): string {
  const pagas = parcelas.filter(({ situacao }) => situacao === 'paga').length;
  const inicio = `${pagas} de ${parcelas.length} parcelas pagas`;
  // The amount decides, not the count: with nothing left to pay, even '1 de 3 parcelas pagas' ends
  // in 'quitado'.
  if (faltaCentavos === 0) return `${inicio} · quitado`;
  // One that is paid in part before its month isn't late.
  const atrasadas = vencidas(parcelas, mesAtual).length;
  if (atrasadas > 0) {
    const quantas = atrasadas === 1 ? '1 vencida' : `${atrasadas} vencidas`;
    return `${inicio} · ${quantas} (${formatarReais(emAbertoCentavos)})`;
  }
  // The first pending one is taken as the next, so the order that `pendentes` gives matters.
  const [proxima] = pendentes(parcelas);
  if (!proxima) return inicio;
  // Shows what is still missing: 3000 paid of 8000 gives R$ 50,00.
  return `${inicio} · próxima: ${rotuloDoMes(proxima.mes)}, ${formatarReais(faltaNaParcela(proxima))}`;
}
