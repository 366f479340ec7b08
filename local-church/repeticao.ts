import { somarDias, somarMeses } from '@/local-church/tempo';

export type Repeticao = 'semanal' | 'quinzenal' | 'mensal';

/** A series longer than this is a slip of the finger. */
export const MAXIMO_DE_REPETICOES = 26;
const MESES_SEM_FIM = 3;

/** The same day of a later month, or that month's last one. */
function noMes(dia: string, meses: number): string {
  const mes = somarMeses(dia.slice(0, 7), meses);
  const ultimo = somarDias(`${somarMeses(mes, 1)}-01`, -1);
  const mesmo = `${mes}-${dia.slice(8)}`;
  return mesmo < ultimo ? mesmo : ultimo;
}

/** The days of a series, from the first on; one more than allowed when there are too many. */
export function diasDaSerie(
  inicio: string,
  repetir: Repeticao,
  ate = noMes(inicio, MESES_SEM_FIM),
): string[] {
  const vez = (n: number) => {
    if (repetir === 'mensal') return noMes(inicio, n);
    return somarDias(inicio, n * (repetir === 'semanal' ? 7 : 14));
  };
  return Array.from({ length: MAXIMO_DE_REPETICOES + 1 }, (_, n) => vez(n)).filter(
    (dia) => dia <= ate,
  );
}
