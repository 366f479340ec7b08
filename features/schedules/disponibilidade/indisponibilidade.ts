/*
 * Holds the shape of an unavailability and the rules around it, without network or cache. The
 * types are derived from the mappers, so a field added to a mapper appears in its type as well.
 * The range helper and the validation deal with a period being entered; the other functions work
 * on what was read, to tell whether a day is covered and to word it for the member. Days are
 * compared as ISO text, where the order of characters is the order of dates.
 */
import { asStringList, numero, textoCru, umRegistro } from '@/core/api/dto';
import { cru, type Lido, registro, umDe } from '@/core/api/registro';
import type { MinistrySummary } from '@/core/data/ministries';
import { churchDay, civilDate } from '@/core/domain/church-time';
import { diaDaSemanaPorExtenso, diaEMes } from '@/core/domain/datas';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { eAdmin, permissoesDe } from '@/core/domain/permissions';
import type { User } from '@/core/domain/user';

/** When the member can't serve. */
export const mapIndisponibilidadeDto = registro({
  id: cru,
  /** "fixa": one weekday, every week. Leaders register those. */
  tipo: umDe('fixa', 'periodo'),
  motivo: cru,
  dataInicio: textoCru,
  /** Without it the period is its first day alone. */
  dataFim: textoCru,
  /** 0 is Sunday. */
  diaSemana: numero,
});
export type Indisponibilidade = Lido<typeof mapIndisponibilidadeDto>;

/**
 * Both days are required, unlike in a period that was read: a single day is sent with the same
 * date twice.
 */
export type NovaIndisponibilidade = { dataInicio: string; dataFim: string; motivo: string };

/**
 * Released days that aren't a list count as none, so the new period still comes through.
 */
export const mapIndisponibilidadeCriadaDto = registro({
  indisponibilidade: (valor) => mapIndisponibilidadeDto(umRegistro(valor)),
  /** Days of schedules that the server took the member out of. */
  datasLiberadas: (valor) => (Array.isArray(valor) ? asStringList(valor) : []),
});
export type IndisponibilidadeCriada = Lido<typeof mapIndisponibilidadeCriadaDto>;

export const MIN_MOTIVO_INDISPONIBILIDADE = 4;
export const MAX_MOTIVO_INDISPONIBILIDADE = 280;

export type IntervaloDeDias = { fromIso: string; toIso: string };

/** A new first day takes an earlier last day along. */
export const resolveAvailabilityDateRangeChange = (
  { fromIso, toIso }: IntervaloDeDias,
  field: 'from' | 'to',
  iso: string,
): IntervaloDeDias =>
  field === 'from' ? { fromIso: iso, toIso: toIso < iso ? iso : toIso } : { fromIso, toIso: iso };

/**
 * Check `valid` first: only the accepted case has a value, and that one holds the trimmed reason,
 * so it is the one to send.
 */
export type IndisponibilidadeConferida =
  { valid: false; error: string } | { valid: true; value: NovaIndisponibilidade };

export function validateIndisponibilidadeInput(
  { dataInicio, dataFim, motivo }: NovaIndisponibilidade,
  hoje: string,
): IndisponibilidadeConferida {
  const trimmed = motivo.trim();
  const problema = (error: string) => ({ valid: false, error }) as const;
  // Counted after trimming, so blanks can't make up the minimum: ' oi ' has four characters but
  // counts as two.
  if (trimmed.length < MIN_MOTIVO_INDISPONIBILIDADE) {
    return problema('Escreva o motivo. A liderança precisa dele para reorganizar a escala.');
  }
  if (trimmed.length > MAX_MOTIVO_INDISPONIBILIDADE) {
    return problema(`O motivo pode ter até ${MAX_MOTIVO_INDISPONIBILIDADE} caracteres.`);
  }
  // Has to come before the comparisons below, which compare plain text and mean something only for
  // real dates. 2025-02-29 stops here.
  if (!civilDate(dataInicio) || !civilDate(dataFim)) return problema('Escolha datas válidas.');
  if (dataFim < dataInicio) return problema('A data final vem antes da inicial.');
  // Today itself still passes as the last day. If `hoje` isn't a valid date, this check is left
  // out rather than refusing the period.
  if (civilDate(hoje) && dataFim < hoje) return problema('Esse período já passou.');
  return { valid: true, value: { dataInicio, dataFim, motivo: trimmed } };
}

function cobre({ tipo, dataInicio, dataFim, diaSemana }: Indisponibilidade, dia: string): boolean {
  // A weekly entry without a weekday matches no real day, since getUTCDay then gives a number from
  // 0 to 6.
  if (tipo === 'fixa') return civilDate(dia)?.getUTCDay() === diaSemana;
  const de = churchDay(dataInicio);
  const ate = churchDay(dataFim ?? dataInicio);
  // An empty text sorts before every day, so without the first check a period with no readable
  // start would cover everything up to its end.
  return de !== '' && ate !== '' && de <= dia && dia <= ate;
}

export function isUnavailableOnDay(lista: readonly Indisponibilidade[], data: string): boolean {
  const dia = churchDay(data);
  // An empty day is turned away before the list is looked at; otherwise a weekly entry without a
  // weekday could match it, undefined against undefined.
  return dia !== '' && lista.some((item) => cobre(item, dia));
}

/** "toda quarta", "05/03", "05/03 a 09/03" */
export function formatAvailabilityPeriodLabel(item: Indisponibilidade): string {
  // If there is no name for the weekday, the label reads 'toda semana'.
  if (item.tipo === 'fixa') return `toda ${diaDaSemanaPorExtenso(item.diaSemana) || 'semana'}`;
  const inicio = diaEMes(item.dataInicio);
  const fim = diaEMes(item.dataFim);
  // The end is shown only when it adds something: a last day that is missing or equal to the first
  // leaves '05/03'.
  return fim && fim !== inicio ? `${inicio} a ${fim}` : inicio;
}

/** What the member hears after a new unavailability, with the days that it took off a schedule. */
export function formatReleasedSchedulesMessage(datasLiberadas: readonly string[]): string {
  // Takes the day of the month without its leading zero: '2025-01-05' gives '05' and then 5. An
  // instant is first turned into the church's day, so '2025-01-06T00:30:00Z' also gives 5. If
  // churchDay gives nothing, the text is cut as it stands.
  const dias = datasLiberadas.map((data) => String(Number((churchDay(data) || data).slice(8, 10))));
  if (dias.length === 0) return 'Indisponibilidade marcada.';
  return dias.length === 1
    ? `Indisponibilidade marcada. A escala do dia ${dias[0]} foi liberada.`
    : `Indisponibilidade marcada. As escalas dos dias ${juntarNomes(dias)} foram liberadas.`;
}

/** The ministries that ask the member when he or she can't serve. */
export const filterAllowedServiceMinistriesForAvailability = (
  ministerios: readonly MinistrySummary[],
  user: User | null | undefined,
): MinistrySummary[] =>
  ministerios.filter(({ id, servico }) => {
    // Stands before the exemption for administrators, so they don't see ministries without service
    // either.
    if (!servico) return false;
    const permissoes = permissoesDe(user, id);
    // Both flags must be exactly true, so a missing permission counts as a no.
    return eAdmin(user) || (permissoes?.recursos === true && permissoes.indisponibilidade === true);
  });
