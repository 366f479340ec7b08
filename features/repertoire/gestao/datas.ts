import { isoToBrDate } from '@/core/domain/br-dates';
import { paraYmd } from '@/core/domain/form-dates';
import type { Periodo } from '@/core/domain/meses';

/** The last `dias` days on the phone's calendar, today included. */
export function periodoDosUltimos(dias: number, hoje: Date = new Date()): Periodo {
  const de = new Date(hoje.getFullYear(), hoje.getMonth(), hoje.getDate() - (dias - 1), 12);
  return { de: paraYmd(de), ate: paraYmd(hoje) };
}

/** "05/01/2025"; a text that doesn't begin with a day stays as it is. */
export const dataCurta = (texto: string): string => isoToBrDate(texto) || texto;
