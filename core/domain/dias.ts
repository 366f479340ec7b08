/*
 * Says a day in Portuguese words or short numbers, and adds days to it. Apart from diaEMes, which
 * rearranges the text itself, the functions read the day through civilDateOf and give an empty
 * text when that finds none. They use the UTC getters and setters, so the device's time zone
 * cannot shift the day.
 */
import { churchDay, civilDate, civilDay } from '@/core/domain/church-time';

/**
 * Sunday comes first because getUTCDay counts from 0 on Sunday.
 */
export const DIAS_DA_SEMANA = [
  'Domingo',
  'Segunda',
  'Terça',
  'Quarta',
  'Quinta',
  'Sexta',
  'Sábado',
];
/** "DOM", "SEG", … */
export const DIAS_EM_MAIUSCULAS = DIAS_DA_SEMANA.map((dia) => dia.slice(0, 3).toUpperCase());
export const MESES = [
  'janeiro',
  'fevereiro',
  'março',
  'abril',
  'maio',
  'junho',
  'julho',
  'agosto',
  'setembro',
  'outubro',
  'novembro',
  'dezembro',
];

/** Of a day, or of the church's day at an instant. */
export const civilDateOf = (day: string): Date | undefined => civilDate(churchDay(day));

export function diaDaSemana(day: string): string {
  const date = civilDateOf(day);
  return date ? (DIAS_DA_SEMANA[date.getUTCDay()] ?? '') : '';
}

/** "Segunda, 3 de março" */
export function diaPorExtenso(day: string): string {
  const date = civilDateOf(day);
  if (!date) return '';
  return `${DIAS_DA_SEMANA[date.getUTCDay()]}, ${date.getUTCDate()} de ${MESES[date.getUTCMonth()]}`;
}

/** "3/3" */
export function diaCurto(day: string): string {
  const date = civilDateOf(day);
  return date ? `${date.getUTCDate()}/${date.getUTCMonth() + 1}` : '';
}

/** "03/03", of a day or an instant. */
export const diaEMes = (day: string | undefined): string =>
  churchDay(day).slice(5).split('-').reverse().join('/');

export function somarDias(day: string, n: number): string {
  const date = civilDateOf(day);
  // A day past the month's end carries over: 28 February 2024 plus 2 is set as the 30th and
  // becomes 1 March.
  date?.setUTCDate(date.getUTCDate() + n);
  return date ? civilDay(date) : '';
}
