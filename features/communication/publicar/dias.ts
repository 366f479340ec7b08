import { diaEMes, MESES, DIAS_DA_SEMANA as NOMES } from '@/core/domain/dias';
import { comoDia, paraYmd } from '@/core/domain/form-dates';

/** From Sunday on. */
export const DIAS_DA_SEMANA = NOMES.map((nome, dia) => ({
  dia,
  curto: nome.slice(0, 3),
  longo: nome.toLowerCase(),
}));

/** 0 for a Sunday; nothing for a day that does not exist. */
export const diaDaSemana = (dia: string): number | undefined => comoDia(dia)?.getDay();

/** "qua., 03/06"; what is no day stays as it is. */
export function dataCurta(dia: string): string {
  const semana = DIAS_DA_SEMANA[diaDaSemana(dia) ?? -1];
  return semana ? `${semana.curto.toLowerCase()}., ${diaEMes(dia)}` : dia;
}

/** "quarta, 3 de junho"; what is no day stays as it is. */
export function dataLonga(dia: string): string {
  const data = comoDia(dia);
  const semana = data && DIAS_DA_SEMANA[data.getDay()];
  return semana ? `${semana.longo}, ${data.getDate()} de ${MESES[data.getMonth()]}` : dia;
}

/** A day that doesn't exist rolls over into the next month. */
export function tresMesesDepois(dia: string): string {
  const partes = /^(\d{4})-(\d{2})-(\d{2})$/.exec(dia);
  if (!partes) return '';
  return paraYmd(new Date(Number(partes[1]), Number(partes[2]) + 2, Number(partes[3]), 12));
}
