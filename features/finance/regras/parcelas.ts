/*
 * Works out what an amount pays of a person's instalments, puts that into a Portuguese sentence,
 * and offers ready amounts to choose from. What is still lacking, price less what was paid,
 * decides throughout; the stored `situacao` isn't read. `oQueCobre` spreads an amount over the
 * pending instalments, and `fraseDaCobertura` words its result. `atalhosDeParcelas` goes the other
 * way, from a number of instalments to an amount. Lists are taken in the order given and not
 * sorted, so callers must pass them from the oldest on.
 */
import { contagem } from '@/core/domain/contagem';
import { rotuloDoMes } from '@/core/domain/datas';
import type { Parcela } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';

/** What an amount pays of somebody's instalments. */
export type Cobertura = {
  quitadas: Parcela[];
  /**
   * The one instalment at which the amount ran out, with what it still gets; missing when the
   * amount ends exactly on a settled one.
   */
  emParte?: { parcela: Parcela; centavos: number };
  /**
   * What remains once nothing is pending; 0 whenever `emParte` is set.
   */
  sobra: number;
};

export type AtalhoDeParcelas = { rotulo: string; centavos: number };

export const faltaNaParcela = ({ valorCentavos, pagoCentavos }: Parcela): number =>
  valorCentavos - pagoCentavos;

/**
 * An instalment paid in part stays in, and one paid beyond its value drops out.
 */
export const pendentes = (parcelas: readonly Parcela[]): Parcela[] =>
  parcelas.filter((parcela) => faltaNaParcela(parcela) > 0);

/**
 * Asking for more than are pending gives the sum of all that are.
 */
export const valorDasProximas = (parcelas: readonly Parcela[], n: number): number =>
  pendentes(parcelas)
    .slice(0, n)
    .reduce((soma, parcela) => soma + faltaNaParcela(parcela), 0);

/** Those that should have been paid by now. */
export const vencidas = (parcelas: readonly Parcela[], mesAtual: string): Parcela[] =>
  pendentes(parcelas).filter(({ mes }) => mes <= mesAtual);

/** Instalments are paid in their order. */
export function oQueCobre(parcelas: readonly Parcela[], centavos: number): Cobertura {
  const quitadas: Parcela[] = [];
  let resta = centavos;
  for (const parcela of pendentes(parcelas)) {
    // Stops an amount that was used up exactly from adding a part of 0 for the next instalment.
    if (resta <= 0) break;
    const falta = faltaNaParcela(parcela);
    // With 4000 left and 5000 lacking, the instalment takes the 4000 and nothing goes on to later
    // ones.
    if (resta < falta) return { quitadas, emParte: { parcela, centavos: resta }, sobra: 0 };
    quitadas.push(parcela);
    resta -= falta;
  }
  return { quitadas, sobra: resta };
}

const nomeDaParcela = ({ numero, mes }: Parcela) => `${numero}ª (${rotuloDoMes(mes)})`;

/** "a 3ª (mar/2025)", "da 1ª à 3ª (jan/2025–mar/2025)" */
export function descreverIntervalo(parcelas: readonly Parcela[]): string {
  // Just the two ends are read, so the list must be in order.
  const [primeira] = parcelas;
  const ultima = parcelas.at(-1);
  if (!primeira || !ultima) return '';
  if (parcelas.length === 1) return `a ${nomeDaParcela(primeira)}`;
  const meses = `${rotuloDoMes(primeira.mes)}–${rotuloDoMes(ultima.mes)}`;
  return `da ${primeira.numero}ª à ${ultima.numero}ª (${meses})`;
}

/** "Quita da 1ª à 2ª (jan/2025–fev/2025), e R$ 40,00 da 3ª (mar/2025)." */
export function fraseDaCobertura(
  parcelas: readonly Parcela[],
  centavos: number | undefined,
  mesAtual: string,
): string | undefined {
  // An empty field, zero and a negative amount all give no sentence.
  if (!centavos || centavos < 0) return undefined;
  const { quitadas, emParte } = oQueCobre(parcelas, centavos);
  // Months are YYYY-MM, so comparing them as text follows the calendar; the current month itself
  // isn't ahead.
  const adiante = quitadas.filter(({ mes }) => mes > mesAtual).length;
  const adiantadas = adiante > 0 ? ` — ${contagem(adiante, 'adiantada', 'adiantadas')}` : '';
  const quita = quitadas.length > 0 ? `Quita ${descreverIntervalo(quitadas)}${adiantadas}` : '';
  const parte =
    emParte && `${formatarReais(emParte.centavos)} da ${nomeDaParcela(emParte.parcela)}`;
  // Neither part exists when no instalment is pending, and then there is nothing to say.
  if (!parte) return quita ? `${quita}.` : undefined;
  return quita ? `${quita}, e ${parte}.` : `Paga ${parte}.`;
}

/** Amounts to choose from for somebody who pays. */
export function atalhosDeParcelas(
  parcelas: readonly Parcela[],
  mesAtual: string,
): AtalhoDeParcelas[] {
  const quantas = pendentes(parcelas).length;
  if (quantas === 0) return [];
  // This count is later used to take the first pending ones, which are the overdue ones just as
  // long as the list is in month order.
  const atrasadas = vencidas(parcelas, mesAtual).length;
  const atalho = (rotulo: string, n: number) => ({
    rotulo,
    centavos: valorDasProximas(parcelas, n),
  });
  // The extra steps come on top of the overdue ones and must stay below the total, since the last
  // shortcut already stands for all. With 3 overdue of 10, they are 4, 5 and 7 instalments.
  return [
    ...(atrasadas > 0
      ? [atalho(atrasadas === 1 ? 'A vencida' : `As ${atrasadas} vencidas`, atrasadas)]
      : []),
    ...[1, 2, 4]
      .filter((mais) => atrasadas + mais < quantas)
      .map((mais) =>
        atalho(
          atrasadas > 0
            ? `+ ${contagem(mais, 'adiantada', 'adiantadas')}`
            : contagem(mais, 'parcela', 'parcelas'),
          atrasadas + mais,
        ),
      ),
    atalho(`Quitar tudo (${quantas})`, quantas),
  ];
}
