/*
 * Turns the church's answers into what the tab shows, without reading or sending anything itself.
 * `partitionKidsView` splits the guardian's children by the options and today's rooms, and
 * `describeKidsOutcome` words the result of a check-in as a banner. `criancasQueEntraram` evens
 * out the two shapes of an outcome, so that the haptic and the banner's later lapse rest on the
 * same list of ids.
 */
import {
  type CheckinDeHoje,
  type CriancaNaSala,
  type GrupoDoCheckin,
  gruposDoCheckinDeHoje,
  type OpcaoCheckin,
  type SaidaDoCheckin,
} from '@/core/data/checkin/kids-checkin';
import {
  descreverFilhoCheckin,
  formatarHorarioDaSala,
  kidsAvailableIds,
  kidsCheckoutHistory,
  kidsCheckoutTargets,
} from '@/core/data/checkin/kids-checkin-rules';
import type { KidsCheckinOutcome } from '@/core/data/checkin/kids-checkin-writes';
import type { HomeData } from '@/core/data/home-data';
import { CHURCH_TIME_LABEL } from '@/core/domain/church-time';
import { diaPorExtenso, formatarHoraCurta } from '@/core/domain/datas';
import { canShowKids, type SessionState } from '@/session/session-kinds';

/**
 * Whether this member may use the Kids tab. It is there only for who had children when the home was last read;
 * what the church says of them now, the tab reads itself.
 */
export const podeUsarOKids = (session: SessionState, home: HomeData | undefined): boolean =>
  canShowKids(session, home?.filhos.length !== 0);

export type KidsView = {
  grupos: GrupoDoCheckin[];
  /** Of today, and of children who haven't come back. */
  saidas: SaidaDoCheckin[];
  /** The children whom this guardian may take out now. */
  alvosDaSaida: CriancaNaSala[];
  /**
   * Those not inside now: still to come, refused, or gone home and free to return. `resumo` is the
   * line shown under the name.
   */
  faltam: (OpcaoCheckin & { resumo: string })[];
  disponiveis: OpcaoCheckin[];
  /** Somebody is in the room, and nobody is missing. */
  tudoFeito: boolean;
  horarioSalaTexto?: string;
  proximaAberturaTexto: string;
};

/** The guardian's children as the tab shows them; `dia` is the church's, YYYY-MM-DD. */
export function partitionKidsView(
  opcoes: readonly OpcaoCheckin[],
  hoje: CheckinDeHoje,
  dia: string,
): KidsView {
  const naSala = new Set(hoje.criancas.map(({ criancaId }) => criancaId));
  const podem = kidsAvailableIds(opcoes, hoje);
  const saidas = kidsCheckoutHistory(hoje);
  const sairam = new Set(saidas.map(({ criancaId }) => criancaId));
  const disponiveis = opcoes.filter(({ criancaId }) => podem.has(criancaId));
  // Whoever is inside drops out first. A child who has left stays in the list just while available
  // again: bia with `JaSaiu` and a departure goes, bia available with the same departure stays.
  const faltam = opcoes
    .filter(({ criancaId }) => !naSala.has(criancaId))
    .filter(({ criancaId, disponivel }) => disponivel || !sairam.has(criancaId))
    .map((opcao) => ({ ...opcao, resumo: descreverFilhoCheckin(opcao, dia) }));
  const grupos = gruposDoCheckinDeHoje(hoje);
  // The hours come from the first available child alone, so rooms with other hours don't show in
  // this text.
  const horario = formatarHorarioDaSala(disponiveis[0]?.salaHorario);
  const { proximaAbertura: abre } = hoje;
  // Without a known opening this has no value, and the sentence below falls back to “antes de cada
  // culto”.
  const quando =
    abre && `às ${formatarHoraCurta(abre.hora)} de ${diaPorExtenso(abre.data).toLowerCase()}`;
  // `tudoFeito` asks for a group as well, because an empty `faltam` is also what a guardian with
  // no children gives.
  return {
    grupos,
    saidas,
    alvosDaSaida: kidsCheckoutTargets(hoje),
    faltam,
    disponiveis,
    tudoFeito: grupos.length > 0 && faltam.length === 0,
    horarioSalaTexto: horario && `Sala aberta ${horario} (${CHURCH_TIME_LABEL})`,
    proximaAberturaTexto: `O check-in abre ${quando ?? 'antes de cada culto'} (${CHURCH_TIME_LABEL}).`,
  };
}

export type KidsOutcomeBanner = {
  tone: 'success' | 'warning' | 'info' | 'error';
  title: string;
  details: string[];
};

/** What became of a check-in; `opcoes` name the children. */
export function describeKidsOutcome(
  resultado: KidsCheckinOutcome,
  opcoes: readonly OpcaoCheckin[],
): KidsOutcomeBanner {
  // This kind is worded from ids, with the names looked up in `opcoes`; an unknown id or an empty
  // name becomes “Criança”.
  if (resultado.kind === 'recovered') {
    const { confirmedIds, unconfirmedIds } = resultado;
    const nomes = (ids: readonly string[]) =>
      ids
        .map((id) => opcoes.find(({ criancaId }) => criancaId === id)?.criancaNome || 'Criança')
        .join(', ');
    const faltou = unconfirmedIds.length > 0;
    return {
      tone: faltou ? 'warning' : 'success',
      title: 'Conexão oscilou, mas o check-in foi confirmado',
      details: [
        `Confirmado no servidor para: ${nomes(confirmedIds)}.`,
        ...(faltou ? [`Não confirmados: ${nomes(unconfirmedIds)}. Confira o status abaixo.`] : []),
      ],
    };
  }
  const { criados, recusados, impressaoLigada } = resultado.resultado;
  // A refusal of Bia without a message reads “Bia: não foi possível fazer check-in agora.”
  const recusas = recusados.map(
    ({ criancaNome, mensagem }) =>
      `${criancaNome}: ${mensagem ?? 'não foi possível fazer check-in agora.'}`,
  );
  // The mixed case has to come before the plain success, which would otherwise swallow it: one
  // child in and one refused would read as “Check-in feito” with no word of the refusal.
  if (criados.length > 0 && recusados.length > 0) {
    const como = impressaoLigada
      ? 'A etiqueta dos confirmados sai na impressora.'
      : 'Mostre o código dos confirmados na sala.';
    return { tone: 'warning', title: `Check-in parcial feito. ${como}`, details: recusas };
  }
  if (criados.length > 0) {
    const como = impressaoLigada
      ? 'A etiqueta está saindo na impressora.'
      : 'Mostre o código na porta da sala.';
    return { tone: 'success', title: `Check-in feito. ${como}`, details: [] };
  }
  // By this point nobody was newly checked in. Refusals, if there are some, take the place of the
  // hint about the codes.
  if (resultado.alreadyRegistered) {
    const details = recusas.length > 0 ? recusas : ['Exibindo os códigos de hoje abaixo.'];
    return { tone: 'info', title: 'Check-in já registrado hoje', details };
  }
  return { tone: 'warning', title: 'Nenhuma criança pôde entrar agora', details: recusas };
}

/** The children whom a check-in has brought into their rooms. */
export const criancasQueEntraram = (resultado: KidsCheckinOutcome): string[] =>
  resultado.kind === 'recovered'
    ? resultado.confirmedIds
    : resultado.resultado.criados.map(({ criancaId }) => criancaId);

/**
 * A request that succeeds but brings nobody in gives no haptic.
 */
export const shouldTriggerKidsHaptic = (resultado: KidsCheckinOutcome): boolean =>
  criancasQueEntraram(resultado).length > 0;
