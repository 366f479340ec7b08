import { ApiError } from '@/core/api/errors';

/** Why a leaders' read failed; `texto` unless the church refused it. */
export const falhaDaLideranca =
  (texto: string) =>
  (erro: unknown): string =>
    erro instanceof ApiError && (erro.status === 403 || erro.status === 404)
      ? 'Só quem lidera este ministério vê esta parte.'
      : texto;

/** Stays on one line. */
export const semQuebra = (texto: string): string => texto.replaceAll(' ', '\u00a0');

/** "2,3"; an exact half goes up. */
export const umaCasa = (x: number): string =>
  // 1.45 is a little less than it says.
  (Math.round(x * 10 + 1e-9) / 10).toFixed(1).replace('.', ',');
