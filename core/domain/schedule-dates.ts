/*
 * Writes the day of a schedule and its distance from today as short Portuguese texts. Both days
 * pass through dataCivil; partesDoDia supplies the pieces of the date, diasAte the distance, and
 * juntar joins what is there. An unreadable day ends as empty text, not as an error.
 */
import { churchDay, civilDate } from '@/core/domain/church-time';
import { DIAS_DA_SEMANA, MESES } from '@/core/domain/dias';

const DIA_MS = 86_400_000;

const dataCivil = (data: string) => civilDate(churchDay(data));

/** Days from today to that day; negative for one that has passed. */
export function diasAte(data: string, hoje: string): number | undefined {
  const [dia, agora] = [dataCivil(data), dataCivil(hoje)];
  // The && chain passes undefined on when either day is unreadable. From 2024-12-31 to 2025-01-05
  // the difference is 432,000,000 ms, which makes 5.
  return dia && agora && (dia.getTime() - agora.getTime()) / DIA_MS;
}

/** "hoje", "daqui a 3 dias", "há 2 dias" */
export function distanciaDoDia(data: string, hoje: string): string {
  const dias = diasAte(data, hoje);
  if (dias === undefined) return '';
  if (dias === 0) return 'hoje';
  if (dias === 1) return 'amanhã';
  if (dias === -1) return 'ontem';
  return dias > 0 ? `daqui a ${dias} dias` : `há ${-dias} dias`;
}

/**
 * Dropping empty and undefined parts first keeps a stray ' · ' out when the hour or the distance
 * is missing.
 */
const juntar = (...partes: readonly (string | undefined)[]) => partes.filter(Boolean).join(' · ');

function partesDoDia(data: string) {
  const dia = dataCivil(data);
  if (!dia) return undefined;
  // The local getters would make the day depend on the device's time zone.
  return {
    numero: String(dia.getUTCDate()),
    semana: DIAS_DA_SEMANA[dia.getUTCDay()] ?? '',
    mes: (MESES[dia.getUTCMonth()] ?? '').slice(0, 3),
  };
}

export type CabecalhoDoDia = { numero: string; semana: string; detalhe: string };

/** "5", "Domingo", "jan · amanhã" */
export function cabecalhoDoDia(data: string, hoje: string): CabecalhoDoDia {
  const partes = partesDoDia(data);
  if (!partes) return { numero: '', semana: '', detalhe: '' };
  const { numero, semana, mes } = partes;
  return { numero, semana, detalhe: juntar(mes, distanciaDoDia(data, hoje)) };
}

/** "Dom, 5 jan" */
export function diaAbreviado(data: string): string {
  const partes = partesDoDia(data);
  return partes ? `${partes.semana.slice(0, 3)}, ${partes.numero} ${partes.mes}` : '';
}

/** "Dom, 5 jan · amanhã" */
export const linhaDaData = (data: string, hoje: string): string =>
  juntar(diaAbreviado(data), distanciaDoDia(data, hoje));

/** "Dom, 5 jan · 19:30" and "amanhã" */
export const quandoDaEscala = (
  { data, hora }: { data: string; hora?: string },
  hoje: string,
): { data: string; distancia: string } => ({
  data: juntar(diaAbreviado(data), hora),
  distancia: distanciaDoDia(data, hoje),
});
