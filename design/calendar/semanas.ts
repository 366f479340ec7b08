import { gradeDoMes } from '@/core/domain/church-time';

/** The month in weeks from Sunday to Saturday, with nothing before its first and after its last day. */
export function semanasDoMes(mes: string): (string | null)[][] {
  const { vazias, dias } = gradeDoMes(mes);
  const casas = [...Array<null>(vazias).fill(null), ...dias];
  const semanas = [];
  for (let inicio = 0; inicio < casas.length; inicio += 7) {
    semanas.push(Array.from({ length: 7 }, (_, i) => casas[inicio + i] ?? null));
  }
  return semanas;
}
