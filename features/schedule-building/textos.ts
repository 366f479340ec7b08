import { civilDateOf, DIAS_DA_SEMANA, MESES } from '@/core/domain/dias';

/**
 * The days, months and numbers of the leaders' screens. "Domingo, 2 de março" is `diaPorExtenso` of
 * core/domain/dias.ts, "Março de 2025" `tituloDoMes` of core/domain/meses.ts.
 */

/** From Sunday on. */
export const DIAS3 = DIAS_DA_SEMANA.map((dia) => dia.slice(0, 3));

/** "março", of a month or a day; nothing for what is none. */
export const mesSemAno = (mes: string): string => MESES[Number(mes.slice(5, 7)) - 1] ?? '';

/** "domingo" for 0. */
export const diaDaSemanaPorExtenso = (n = 0): string => (DIAS_DA_SEMANA[n] ?? '').toLowerCase();

export const comMaiuscula = (texto: string): string =>
  texto.charAt(0).toLocaleUpperCase('pt-BR') + texto.slice(1);

/** "Março" */
export const mesComoTitulo = (mes: string): string => comMaiuscula(mesSemAno(mes));

/** "Dom 02/03" */
export function dataCurta(dia: string): string {
  const data = civilDateOf(dia);
  return data ? `${DIAS3[data.getUTCDay()]} ${dia.slice(8, 10)}/${dia.slice(5, 7)}` : '';
}

/** "Dom 2" */
export function diaNoMes(dia: string): string {
  const data = civilDateOf(dia);
  return data ? `${DIAS3[data.getUTCDay()]} ${data.getUTCDate()}` : '';
}

/** "2 mar" */
export const diaMes = (dia: string): string =>
  `${Number(dia.slice(8, 10))} ${mesSemAno(dia).slice(0, 3)}`;

/** "19h", "19h30", "09h", "19:15" */
export const horaDoCulto = (hora: string): string => hora.replace(':00', 'h').replace(':30', 'h30');

/** Stays on one line. */
export const semQuebra = (texto: string): string => texto.replaceAll(' ', '\u00a0');

/** "2,3"; an exact half goes up. */
export const umaCasa = (x: number): string =>
  // 1.45 is a little less than it says.
  (Math.round(x * 10 + 1e-9) / 10).toFixed(1).replace('.', ',');
