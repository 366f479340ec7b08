import { civilDate, civilDay } from '@/core/domain/church-time';
import { civilDateOf, MESES, somarDias } from '@/core/domain/dias';

export type GradeDoMes = { vazias: number; dias: string[] };
export type Periodo = { de: string; ate: string };

const firstOfMonth = (month: string): Date | undefined => civilDate(`${month}-01`);

export function somarMeses(month: string, n: number): string {
  const date = firstOfMonth(month);
  date?.setUTCMonth(date.getUTCMonth() + n);
  return date ? civilDay(date).slice(0, 7) : '';
}

/** "março de 2025" */
export function nomeDoMes(month: string): string {
  const date = firstOfMonth(month);
  return date ? `${MESES[date.getUTCMonth()]} de ${date.getUTCFullYear()}` : '';
}

/** "Janeiro de 2025"; a month that can't be read stays as it is. */
export function tituloDoMes(mes: string): string {
  const [ano, numero = '1'] = mes.split('-');
  const nome = MESES[Number(numero) - 1];
  return nome ? `${nome.charAt(0).toUpperCase()}${nome.slice(1)} de ${Number(ano)}` : mes;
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
