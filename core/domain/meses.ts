import { gradeDoMes, MESES, somarDias } from '@/core/domain/church-time';

/** "Janeiro de 2025"; a month that can't be read stays as it is. */
export function tituloDoMes(mes: string): string {
  const [ano, numero = '1'] = mes.split('-');
  const nome = MESES[Number(numero) - 1];
  return nome ? `${nome.charAt(0).toUpperCase()}${nome.slice(1)} de ${Number(ano)}` : mes;
}

type CasaDoMes = {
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
