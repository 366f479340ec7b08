import { wallHour } from '@/core/domain/church-time';

/** "19h", "9h30"; a text that is no hour of the day stays as it is. */
export function horaCurta(hora?: string): string {
  const lida = wallHour(hora);
  if (!lida) return hora ?? '';
  const [horas, minutos] = lida.split(':');
  return `${Number(horas)}h${minutos === '00' ? '' : minutos}`;
}
