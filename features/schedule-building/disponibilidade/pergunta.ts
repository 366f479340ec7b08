/*
 * Works out the deadline and the texts of a question to the team. Days are year-month-day strings,
 * which sort in order of time, so plain comparison is enough; today comes from the caller.
 */
import { contagem } from '@/core/domain/contagem';
import { mesSemAno, somarDias } from '@/core/domain/datas';

/** Two days before the month's first service, and from tomorrow on. */
export function prazoSugerido(
  primeiroCulto: string | undefined,
  mes: string,
  hoje: string,
): string {
  const amanha = somarDias(hoje, 1);
  const sugestao = somarDias(primeiroCulto ?? `${mes}-01`, -2);
  // With a service on 2025-04-01 and today 2025-03-30, the suggestion falls on today and gives way
  // to 2025-03-31.
  if (sugestao < amanha) return amanha;
  return sugestao;
}

/**
 * Number drops the leading zero: a deadline of 2025-04-05 reads "dia 5".
 */
export const recadoPadrao = (mes: string, respostasAte: string): string =>
  `A paz! Marque até o dia ${Number(respostasAte.slice(8, 10))} em quais cultos de ${mesSemAno(mes)} você pode servir. Obrigado por cuidar da casa.`;

export function erroDoPrazo(respostasAte: string, hoje: string): string | undefined {
  if (!respostasAte) return 'Escolha até quando a equipe pode responder.';
  // Today itself passes, though prazoSugerido starts from tomorrow.
  return respostasAte < hoje ? 'O prazo para responder já passou.' : undefined;
}

export const mensagemDoPedido = (pessoas: number): string =>
  `Pergunta enviada pelo app para ${contagem(pessoas, 'pessoa', 'pessoas')}.`;
