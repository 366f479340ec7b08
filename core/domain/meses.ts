import { civilDate, civilDay } from '@/core/domain/church-time';
import { civilDateOf, somarDias } from '@/core/domain/datas';
import { paraYmd } from '@/core/domain/form-dates';

export type GradeDoMes = { vazias: number; dias: string[] };
export type Periodo = { de: string; ate: string };

const firstOfMonth = (month: string): Date | undefined => civilDate(`${month}-01`);

export function somarMeses(month: string, n: number): string {
  const date = firstOfMonth(month);
  date?.setUTCMonth(date.getUTCMonth() + n);
  return date ? civilDay(date).slice(0, 7) : '';
}

/** The month's days, and how many cells a week that starts on Sunday leaves empty before them. */
export function gradeDoMes(month: string): GradeDoMes {
  const date = firstOfMonth(month);
  if (!date) return { vazias: 0, dias: [] };
  const vazias = date.getUTCDay();
  date.setUTCMonth(date.getUTCMonth() + 1, 0);
  const dias = Array.from(
    { length: date.getUTCDate() },
    (_, index) => `${month}-${String(index + 1).padStart(2, '0')}`,
  );
  return { vazias, dias };
}

export type CasaDoMes = {
  data: string;
  numero: number;
  /** Belongs to the month before or after. */
  fora: boolean;
};

/** The month in whole weeks from Sunday to Saturday. */
export function semanasDoMes(mes: string): CasaDoMes[][] {
  const { vazias, dias } = gradeDoMes(mes);
  const primeiro = dias[0];
  if (!primeiro) return [];
  return Array.from({ length: Math.ceil((vazias + dias.length) / 7) }, (_, semana) =>
    Array.from({ length: 7 }, (_, dia) => {
      const data = somarDias(primeiro, semana * 7 + dia - vazias);
      return { data, numero: Number(data.slice(8)), fora: !data.startsWith(mes) };
    }),
  );
}

/** "7dias", "semana" (Sunday to Saturday), or else the whole month. */
export function periodoDoFiltro(filtro: string, de: string, mes: string): Periodo {
  if (filtro === '7dias') return { de, ate: somarDias(de, 6) };
  if (filtro === 'semana') {
    const domingo = somarDias(de, -(civilDateOf(de)?.getUTCDay() ?? 0));
    return { de: domingo, ate: somarDias(domingo, 6) };
  }
  const { dias } = gradeDoMes(mes);
  return { de: dias[0] ?? '', ate: dias.at(-1) ?? '' };
}

/** The last `dias` days on the phone's calendar, today included. */
export function periodoDosUltimos(dias: number, hoje: Date = new Date()): Periodo {
  const de = new Date(hoje.getFullYear(), hoje.getMonth(), hoje.getDate() - (dias - 1), 12);
  return { de: paraYmd(de), ate: paraYmd(hoje) };
}
