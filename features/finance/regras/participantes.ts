import type { DetalheDaAcao, PlanoDoParticipante } from '@/features/finance/registros';
import { lerReais, reaisDe } from '@/features/finance/regras/dinheiro';

/** Whom a leader has chosen, in their order, each with the own value as typed; empty for the action's. */
export type Escolhidos = ReadonlyMap<string, string>;

type Planos = readonly PlanoDoParticipante[];

/** In instalments it is one month's value that differs, otherwise the whole one. */
const valorProprio = (plano: PlanoDoParticipante, emParcelas: boolean) =>
  reaisDe(emParcelas ? plano.parcelaCentavos : plano.valorCentavos);

export const escolhidosDe = (planos: Planos, emParcelas: boolean): Escolhidos =>
  new Map(planos.map((plano) => [plano.pessoaId, valorProprio(plano, emParcelas)]));

export const quemPagou = ({
  listaDeParticipantes,
}: Pick<DetalheDaAcao, 'listaDeParticipantes'>): ReadonlySet<string> =>
  new Set(
    listaDeParticipantes.flatMap(({ pessoaId, pagoCentavos }) =>
      pagoCentavos > 0 ? pessoaId : [],
    ),
  );

/** Who has paid stays, also when that was booked after somebody took the tick away. */
export function comQuemPagou(
  escolhidos: Escolhidos,
  pagaram: ReadonlySet<string>,
  agora: Escolhidos,
): Escolhidos {
  const faltam = [...pagaram].filter((pessoaId) => !escolhidos.has(pessoaId));
  if (faltam.length === 0) return escolhidos;
  return new Map([
    ...escolhidos,
    ...faltam.map((pessoaId) => [pessoaId, agora.get(pessoaId) ?? ''] as const),
  ]);
}

/** What is saved: the own total and first month of who pays in instalments stay as they were. */
export function planosDe(
  escolhidos: Escolhidos,
  antes: Planos,
  emParcelas: boolean,
): PlanoDoParticipante[] {
  const planos = new Map(antes.map((plano) => [plano.pessoaId, plano]));
  return [...escolhidos].map(([pessoaId, texto]) => {
    const plano = planos.get(pessoaId);
    const proprio = texto.trim() ? lerReais(texto) : undefined;
    return {
      pessoaId,
      valorCentavos: emParcelas ? plano?.valorCentavos : proprio,
      parcelaCentavos: emParcelas ? proprio : undefined,
      primeiraParcela: emParcelas ? plano?.primeiraParcela : undefined,
    };
  });
}
