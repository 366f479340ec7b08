/*
 * Turns an action's settings and its participants' payments into the Portuguese labels, head
 * counts and suggested amounts shown for them. Every function is pure: amounts are whole centavos,
 * and the current month is passed in by the caller. Months are compared as text, which works
 * because the year comes first in "2025-03". An action's own wording builds on
 * `descreverParcelamento`, while a participant's wording, counts and next payment come from the
 * amounts and instalments already worked out on the record.
 */
import { contagem } from '@/core/domain/contagem';
import { rotuloDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import type { DadosDaAcao, ParticipanteDaAcao } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import { faltaNaParcela, pendentes, vencidas } from '@/features/finance/regras/parcelas';

export type SituacaoDoParticipante = { rotulo: string; tom: 'ok' | 'nada' | 'parte' };

/** How many participants. */
export type ResumoDaInscricao = {
  quitados: number;
  semPagamento: number;
  emParte: number;
  comParcelaEmAberto: number;
  emDia: number;
};

type Acao = Pick<
  DadosDaAcao,
  'modo' | 'encerrada' | 'parcelas' | 'primeiraParcela' | 'valorPorParticipanteCentavos'
>;

/** How much of the whole, up to 100. */
export const porcento = (parte: number, total: number | undefined): number =>
  total ? Math.min(100, Math.round((parte / total) * 100)) : 0;

export function etiquetaDaAcao({ encerrada, modo, parcelas }: Acao): string {
  // Being closed outranks the kind of action, so a closed fund-raising reads "Encerrada" too.
  if (encerrada) return 'Encerrada';
  if (modo === 'arrecadacao') return 'Arrecadação';
  return parcelas ? `${parcelas} parcelas` : 'Inscrição';
}

/** "10 × R$ 50,00, de jan/2025 a out/2025" */
export function descreverParcelamento(acao: Acao): string | undefined {
  const { parcelas, primeiraParcela, valorPorParticipanteCentavos } = acao;
  // A missing or zero value ends here, which keeps the division below sound and lets
  // `comoEntraODinheiro` fall back to its wording without instalments.
  if (!parcelas || !primeiraParcela || !valorPorParticipanteCentavos) return undefined;
  // Rounded for display only: 10000 centavos in 3 show as R$ 33,33 each, although three of those
  // make 9999.
  const cada = formatarReais(Math.round(valorPorParticipanteCentavos / parcelas));
  // The first month counts as an instalment, hence the minus one: 10 from jan/2025 end in
  // out/2025.
  const ultima = rotuloDoMes(somarMeses(primeiraParcela, parcelas - 1));
  return `${parcelas} × ${cada}, de ${rotuloDoMes(primeiraParcela)} a ${ultima}`;
}

export function comoEntraODinheiro(acao: Acao): string {
  if (acao.modo === 'arrecadacao') return 'Arrecadação';
  const parcelamento = descreverParcelamento(acao);
  if (parcelamento) return `Inscrição em ${parcelamento}`;
  const valor = acao.valorPorParticipanteCentavos;
  return valor
    ? `Inscrição de ${formatarReais(valor)} por participante, no tempo de cada um`
    : 'Inscrição';
}

export function situacaoDoParticipante(
  { faltaCentavos, pagoCentavos, pagamentos, parcelas }: ParticipanteDaAcao,
  mesAtual: string,
): SituacaoDoParticipante {
  // Checked before the instalments, so whoever owes nothing is "Quitado" whatever the months say.
  if (faltaCentavos === 0) return { rotulo: 'Quitado', tom: 'ok' };
  if (!parcelas) {
    return pagoCentavos === 0
      ? { rotulo: 'Sem pagamento', tom: 'nada' }
      : { rotulo: contagem(pagamentos, 'parcela', 'parcelas'), tom: 'parte' };
  }
  // One overdue instalment outweighs later ones already paid, so "Adiantado" can't hide a debt.
  const atrasadas = vencidas(parcelas, mesAtual).length;
  if (atrasadas > 0) {
    return { rotulo: `${contagem(atrasadas, 'parcela', 'parcelas')} em aberto`, tom: 'nada' };
  }
  // Takes the last match in list order, so the instalments must come sorted by month. In 2025-03,
  // with April and May paid, the label ends in mai/2025.
  const adiante = parcelas
    .filter(({ situacao, mes }) => situacao === 'paga' && mes > mesAtual)
    .at(-1);
  return {
    rotulo: adiante ? `Adiantado até ${rotuloDoMes(adiante.mes)}` : 'Em dia',
    tom: 'ok',
  };
}

export function resumoDaInscricao(participantes: readonly ParticipanteDaAcao[]): ResumoDaInscricao {
  const quantos = (quais: (participante: ParticipanteDaAcao) => boolean) =>
    participantes.filter(quais).length;
  const quitados = quantos(({ faltaCentavos }) => faltaCentavos === 0);
  // The second condition keeps somebody who owes nothing and paid nothing out of this count; they
  // are already in `quitados`, and `emParte` would subtract them twice.
  const semPagamento = quantos((p) => p.pagoCentavos === 0 && p.faltaCentavos > 0);
  const comParcelaEmAberto = quantos(({ emAbertoCentavos }) => emAbertoCentavos > 0);
  // Two separate splits of the same people: settled, unpaid and partly paid; or settled, with an
  // open instalment and up to date. Of 10 with 4 settled, 3 unpaid and 2 open, `emParte` is 3 and
  // `emDia` is 4.
  return {
    quitados,
    semPagamento,
    emParte: participantes.length - quitados - semPagamento,
    comParcelaEmAberto,
    emDia: participantes.length - quitados - comParcelaEmAberto,
  };
}

/** What somebody would pay next. */
export function valorSugeridoNaAcao(participante?: ParticipanteDaAcao): number | undefined {
  if (!participante) return undefined;
  const { parcelas, faltaCentavos, emAbertoCentavos } = participante;
  // Zero becomes undefined, so a settled participant gets no suggestion.
  if (!parcelas) return faltaCentavos || undefined;
  const [proxima] = pendentes(parcelas);
  // Everything open is suggested as one sum; otherwise just what is left of the first pending
  // instalment, or undefined when none is pending.
  return emAbertoCentavos > 0 ? emAbertoCentavos : proxima && faltaNaParcela(proxima);
}

/**
 * Rounds up so that the last, smaller instalment counts: 10000 centavos at 3000 each take 4.
 * Without a positive instalment, `padrao` is returned.
 */
export const quantasParcelasCom = (
  totalCentavos: number,
  parcelaCentavos: number | undefined,
  padrao: number,
): number =>
  parcelaCentavos && parcelaCentavos > 0 ? Math.ceil(totalCentavos / parcelaCentavos) : padrao;
