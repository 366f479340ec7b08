import { instantOf } from '@/core/domain/church-time';
import { diaAbreviado, diaMes, somarDias } from '@/core/domain/datas';

/**
 * Conversations have a clock of their own, always three hours behind UTC, whatever the church's zone
 * does. An instant is a text, milliseconds or a date.
 */
type Instante = string | number | Date;

const TRES_HORAS = 3 * 3_600_000;

/** "YYYY-MM-DDTHH:MM"; "" for what can't be read, as everywhere here. */
function noRelogio(instante: Instante): string {
  const ms = typeof instante === 'string' ? instantOf(instante) || Number.NaN : Number(instante);
  return Number.isNaN(ms) ? '' : new Date(ms - TRES_HORAS).toISOString().slice(0, 16);
}

/** YYYY-MM-DD */
export const diaDe = (instante: Instante): string => noRelogio(instante).slice(0, 10);

/** HH:MM */
export const horaDe = (instante: Instante): string => noRelogio(instante).slice(11);

/** "Hoje", "Ontem", "Sáb, 4 jan"; with the year when it is another one. Both are days. */
export function nomeDoDia(dia: string, hoje: string): string {
  if (!dia || !hoje) return '';
  if (dia === hoje) return 'Hoje';
  if (dia === somarDias(hoje, -1)) return 'Ontem';
  const ano = dia.slice(0, 4);
  return ano === hoje.slice(0, 4) ? diaAbreviado(dia) : `${diaAbreviado(dia)} ${ano}`;
}

export const rotuloDoDia = (instante: Instante, agora: Instante = Date.now()): string =>
  nomeDoDia(diaDe(instante), diaDe(agora));

/** "18:40", "Ontem", "4 jan" */
export function quandoNaLista(instante: Instante, agora: Instante = Date.now()): string {
  const rotulo = rotuloDoDia(instante, agora);
  if (rotulo === 'Hoje') return horaDe(instante);
  return rotulo === 'Ontem' ? rotulo : diaMes(diaDe(instante));
}

/** "Dom, 5 jan", of a calendar day or an instant. */
export const dataDaEscala = (data: string | undefined): string =>
  data ? diaAbreviado(/^\d{4}-\d{2}-\d{2}$/.test(data) ? data : diaDe(data)) : '';
