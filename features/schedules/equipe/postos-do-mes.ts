import type { CultoDoMes } from '@/core/data/schedule-months';

const somar = (numeros: readonly number[]) => numeros.reduce((soma, n) => soma + n, 0);

type ComPostos = Pick<CultoDoMes, 'passou' | 'cancelado' | 'totalDePostos' | 'vagas'>;

/** The posts of the month's services that are still to come; nothing where there are none. */
export function postosDoMes(cultos: readonly ComPostos[]) {
  const porVir = cultos.filter(({ passou, cancelado }) => !passou && !cancelado);
  const total = somar(porVir.map(({ totalDePostos }) => totalDePostos));
  const vagos = somar(porVir.map(({ vagas }) => vagas));
  return total === 0 ? undefined : { total, vagos, preenchidos: total - vagos };
}
