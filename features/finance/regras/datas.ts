import { churchToday, diaLocal } from '@/core/domain/church-time';
import { MESES } from '@/core/domain/dias';

/** "mar/2025", or "mar" */
export function rotuloDoMes(mes: string, curto = false): string {
  const nome = MESES[Number(mes.slice(5, 7)) - 1]?.slice(0, 3) ?? mes;
  return curto ? nome : `${nome}/${mes.slice(0, 4)}`;
}

/** "05/03" */
export const diaEMes = (dia: string): string => `${dia.slice(8, 10)}/${dia.slice(5, 7)}`;

/** "05/03/2025" */
export const dataCurta = (dia: string): string => `${diaEMes(dia)}/${dia.slice(0, 4)}`;

/** "5 de março de 2025" */
export function dataPorExtenso(dia: string): string {
  const mes = MESES[Number(dia.slice(5, 7)) - 1];
  return mes ? `${Number(dia.slice(8, 10))} de ${mes} de ${dia.slice(0, 4)}` : dia;
}

/** "05/03/2025": when it was on the phone's calendar. A day without an hour is that day everywhere. */
export const diaDoInstante = (instante: string): string =>
  dataCurta(diaLocal(instante) || instante.slice(0, 10));

/** The church's month, YYYY-MM. */
export const mesDeHoje = (): string => churchToday().slice(0, 7);
