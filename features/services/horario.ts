/*
 * Turns times of day and durations from text into seconds and back, and words a service's date for
 * display. Seconds are the common unit: `horaEMinutos` reads a text into them and writes it out
 * again. Text that can't be read gives undefined or a word for the reason, not an exception.
 */
import { contagem } from '@/core/domain/contagem';
import { diaDaSemana, diaMes, diasAte, distanciaDoDia } from '@/core/domain/datas';
import { minutosESegundos } from '@/core/domain/musical-keys';

const UM_DIA = 86_400;

const doisDigitos = (numero: number) => String(numero).padStart(2, '0');

/** Seconds since midnight; whatever follows the hour is ignored. */
export function segundosDaHora(texto: string | undefined): number | undefined {
  const partes = /^\s*(\d{1,2}):(\d{2})(?::(\d{2}))?/.exec(texto ?? '');
  // Without a match the list is empty and the hour becomes 24, which the check below turns down,
  // as it does "24:00". Missing seconds count as 0.
  const [horas = 24, minutos = 0, segundos = 0] = (partes?.slice(1) ?? []).map((parte) =>
    Number(parte ?? 0),
  );
  if (horas > 23 || minutos > 59 || segundos > 59) return undefined;
  return horas * 3600 + minutos * 60 + segundos;
}

/** "19:05"; past midnight it begins again. */
export function horaDosSegundos(segundos: number): string {
  // The second remainder lifts negative values into the day: -60 becomes 86,340, or "23:59".
  const minutos = Math.floor((((segundos % UM_DIA) + UM_DIA) % UM_DIA) / 60);
  return `${doisDigitos(Math.floor(minutos / 60))}:${doisDigitos(minutos % 60)}`;
}

/** "19:05" of "19:05:00". */
export function horaEMinutos(texto: string | undefined): string | undefined {
  const segundos = segundosDaHora(texto);
  return segundos === undefined ? undefined : horaDosSegundos(segundos);
}

/** "45 min", "2h", "1h30" */
export function duracaoEmMinutos(segundos: number): string {
  // Rounded before the hours are split off, so 3,599 seconds give "1h" and not "60 min".
  const minutos = Math.round(Math.max(0, segundos) / 60);
  if (minutos < 60) return `${minutos} min`;
  const resto = minutos % 60;
  return `${Math.floor(minutos / 60)}h${resto ? doisDigitos(resto) : ''}`;
}

/** "4:30"; an hour is "60:00". */
export const duracaoDoMomento = (segundos = 0): string => minutosESegundos(Math.max(0, segundos));

/** Reads what `duracaoDoMomento` writes, and bare minutes. */
export function lerDuracao(texto: string): number | 'vazia' | 'invalida' {
  const digitado = texto.trim();
  if (!digitado) return 'vazia';
  const [, minutos, segundos = '0'] = /^(\d{1,3})(?::(\d{1,2}))?$/.exec(digitado) ?? [];
  if (minutos === undefined || Number(segundos) > 59) return 'invalida';
  // A duration of zero is falsy and so counts as invalid; "4:5" is 245 seconds.
  return Number(minutos) * 60 + Number(segundos) || 'invalida';
}

/** "DOMINGO · 19:00 · 5 JAN" */
export const sobrelinhaDoCulto = (data: string, hora?: string): string =>
  [diaDaSemana(data).toUpperCase(), hora, diaMes(data).toUpperCase()].filter(Boolean).join(' · ');

/** "hoje", "daqui a 3 dias", "há 2 semanas" */
export function quandoFalta(data: string, hoje: string): string {
  const dias = diasAte(data, hoje) ?? 0;
  // From 14 days on it counts rounded weeks: 17 days are 2 weeks, 18 are 3.
  if (Math.abs(dias) < 14) return distanciaDoDia(data, hoje);
  const semanas = contagem(Math.round(Math.abs(dias) / 7), 'semana', 'semanas');
  return dias > 0 ? `daqui a ${semanas}` : `há ${semanas}`;
}

/**
 * Without a readable hour it counts as 0, so as day.
 */
export const periodoDoCulto = (hora: string | undefined): 'noite' | 'dia' =>
  Number(/^\d{1,2}/.exec(hora ?? '')?.[0] ?? 0) >= 18 ? 'noite' : 'dia';
