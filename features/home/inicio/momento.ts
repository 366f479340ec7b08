/*
 * Decides from the clock and the lists it is given what the home says first, what it says of the
 * children, and how it greets. escolherMomento tries its cases from the most to the least pressing
 * and returns at the first that fits, so the order of its blocks is the rule itself. Days and
 * hours are the church's, not the phone's. The lists given are never changed, and a clock that
 * can't be read gives an empty day, which matches no event or schedule.
 */
import { ehCulto, type ItemDaAgenda, minutosDaHora } from '@/core/data/agenda';
import {
  type CultoDaPresenca,
  checkinEncerrado,
  type PresencaDoMembro,
} from '@/core/data/checkin/presence';
import type { EscalaDoInicio, FilhoDoInicio } from '@/core/data/home-data';
import {
  churchDay,
  churchHour,
  churchToday,
  type Instant,
  wallHour,
} from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import { diaPorExtenso, horaCurta } from '@/core/domain/datas';

/** What the home puts first. */
export type Momento =
  | { tipo: 'presenca'; presenca: PresencaDoMembro & { culto: CultoDaPresenca } }
  /** `capa`: of the service at the same hour. */
  | { tipo: 'serve-hoje'; escala: EscalaDoInicio; capa?: string }
  | {
      tipo: 'culto-hoje';
      titulo: string;
      hora?: string;
      local?: string;
      capa?: string;
      /** Of the day's other events, as short texts. */
      outrasHoras: string[];
    }
  | { tipo: 'responder'; escala: EscalaDoInicio }
  | { tipo: 'nada'; proximo?: ItemDaAgenda };

/**
 * With no child in either state escolherKids returns undefined, so there is no third kind here.
 */
export type KidsDoInicio =
  /** `hora`: when today's current service begins. */
  | { tipo: 'aberto'; filhos: FilhoDoInicio[]; hora?: string }
  | { tipo: 'feito'; filhos: FilhoDoInicio[] };

/** So long after its beginning something still counts as on. */
const MINUTOS_EM_CURSO = 90;

const minutoNaIgreja = (agora: Instant) => minutosDaHora(churchHour(agora));

/** Of something today: still to come, or begun not long ago. Without an hour it lasts all day. */
function aindaVale(hora: string | undefined, agora: Instant): boolean {
  const inicio = minutosDaHora(hora);
  const minuto = minutoNaIgreja(agora);
  // An event at 10:00 is minute 600 and counts up to 11:29, as 690 > 689; at 11:30 it is over.
  // There is no lower limit, so it counts from midnight on. When either minute is unknown the
  // answer is yes.
  return inicio === undefined || minuto === undefined || inicio + MINUTOS_EM_CURSO > minuto;
}

/** In the order of their hours; those without one come first. */
function eventosDoDia(eventos: readonly ItemDaAgenda[], hoje: string): ItemDaAgenda[] {
  // filter makes a new array, so the sort leaves the caller's list alone.
  return eventos
    .filter(({ data }) => data === hoje && hoje !== '')
    .sort((a, b) => (minutosDaHora(a.hora) ?? 0) - (minutosDaHora(b.hora) ?? 0));
}

/**
 * A confirmada of false is an answer too; only undefined still waits.
 */
export const esperaResposta = ({ confirmada, precisaSubstituto }: EscalaDoInicio): boolean =>
  confirmada === undefined && precisaSubstituto !== true;

/**
 * wallHour makes "19:00" and "19:00:00" equal; the plain comparison is for texts that it can't
 * read. Both sides refuse undefined, or an event without an hour would lend its picture to a
 * schedule without one.
 */
const ehNaHoraDa =
  ({ horaInicio }: EscalaDoInicio) =>
  ({ hora }: ItemDaAgenda) =>
    (wallHour(hora) !== undefined && wallHour(hora) === wallHour(horaInicio)) ||
    (hora !== undefined && hora === horaInicio);

function proximoEvento(eventos: readonly ItemDaAgenda[], hoje: string): ItemDaAgenda | undefined {
  // Every date is greater than an empty text, so without this check a past event could be given as
  // the next.
  if (!hoje) return undefined;
  // Day and hour become one text to sort by. An event without an hour comes before the others of
  // its day.
  const quando = ({ data, hora }: ItemDaAgenda) => `${data} ${wallHour(hora) ?? ''}`;
  return eventos
    .filter(({ data }) => data > hoje)
    .sort((a, b) => comparar(quando(a), quando(b)))[0];
}

export function escolherMomento({
  agora = Date.now(),
  escalas,
  eventos,
  presenca,
}: {
  agora?: Instant;
  escalas: readonly EscalaDoInicio[];
  eventos: readonly ItemDaAgenda[];
  presenca?: PresencaDoMembro;
}): Momento {
  // A stored answer may still say that it is open, so its end is held against the clock as well.
  const aberta = presenca?.aberta && !checkinEncerrado(presenca, agora);
  if (aberta && presenca.culto && presenca.ministerios.length > 0) {
    // culto is written again because the check above narrows the property, not the type of the
    // whole object.
    return { tipo: 'presenca', presenca: { ...presenca, culto: presenca.culto } };
  }

  const hoje = churchToday(agora);
  const deHoje = eventosDoDia(eventos, hoje);
  // The first match in the given order wins. confirmada isn't asked for, so an unanswered schedule
  // of today lands here and not under "responder". churchDay is needed because data may be an
  // instant and not a plain day.
  const servida = escalas.find(
    ({ data, horaInicio, precisaSubstituto }) =>
      hoje !== '' &&
      churchDay(data) === hoje &&
      precisaSubstituto !== true &&
      aindaVale(horaInicio, agora),
  );
  if (servida) {
    return { tipo: 'serve-hoje', escala: servida, capa: deHoje.find(ehNaHoraDa(servida))?.capa };
  }

  // deHoje is sorted, so this is the earliest event that isn't over; one without an hour comes
  // before all others.
  const atual = deHoje.find(({ hora }) => aindaVale(hora, agora));
  if (atual) {
    const { titulo, hora, local, capa } = atual;
    // Events that are over are listed as well: at 12:00, with events at 10:00 and 19:00, the
    // evening is the current one and "10h" is listed.
    const outrasHoras = deHoje.flatMap((outro) =>
      outro !== atual && outro.hora ? [horaCurta(outro.hora)] : [],
    );
    return { tipo: 'culto-hoje', titulo, hora, local, capa, outrasHoras };
  }

  const escala = escalas.find(esperaResposta);
  if (escala) return { tipo: 'responder', escala };
  return { tipo: 'nada', proximo: proximoEvento(eventos, hoje) };
}

export function escolherKids({
  agora = Date.now(),
  filhos,
  eventos,
}: {
  agora?: Instant;
  filhos: readonly FilhoDoInicio[];
  eventos: readonly ItemDaAgenda[];
}): KidsDoInicio | undefined {
  // One child who can go in is enough for "aberto", and those already in are then left out of the
  // list.
  const podemEntrar = filhos.filter(({ motivo }) => motivo === 'disponivel');
  if (podemEntrar.length > 0) {
    const deHoje = eventosDoDia(eventos, churchToday(agora));
    const hora = deHoje.find((evento) => ehCulto(evento) && aindaVale(evento.hora, agora))?.hora;
    return { tipo: 'aberto', filhos: podemEntrar, hora };
  }
  const naSala = filhos.filter(({ jaFezCheckin }) => jaFezCheckin);
  return naSala.length > 0 ? { tipo: 'feito', filhos: naSala } : undefined;
}

export function parteDoDia(agora: Instant = Date.now()): string {
  // An unreadable clock counts as midnight and gives "Bom dia".
  const minuto = minutoNaIgreja(agora) ?? 0;
  if (minuto < 12 * 60) return 'Bom dia';
  return minuto < 18 * 60 ? 'Boa tarde' : 'Boa noite';
}

/** "Domingo, 7 de março" */
export const dataPorExtenso = (agora: Instant = Date.now()): string =>
  diaPorExtenso(churchToday(agora));
