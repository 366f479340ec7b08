import {
  CHURCH_TIME_LABEL,
  churchDay,
  churchToday,
  civilDate,
  civilDay,
  diaLocal,
  wallHour,
} from '@/core/domain/church-time';

/*
 * How the app says days, months and hours: one function for each form, with its example. They take days
 * YYYY-MM-DD, months YYYY-MM and hours HH:MM, and give an empty text for what is none, unless they say
 * otherwise.
 */

export const DIAS_DA_SEMANA = [
  'Domingo',
  'Segunda',
  'Terça',
  'Quarta',
  'Quinta',
  'Sexta',
  'Sábado',
];
/** "Dom", "Seg", … */
export const DIAS3 = DIAS_DA_SEMANA.map((dia) => dia.slice(0, 3));
export const MESES = [
  'janeiro',
  'fevereiro',
  'março',
  'abril',
  'maio',
  'junho',
  'julho',
  'agosto',
  'setembro',
  'outubro',
  'novembro',
  'dezembro',
];

/** Of a day, or of the church's day at an instant. */
export const civilDateOf = (dia: string): Date | undefined => civilDate(churchDay(dia));

const DIA_MS = 86_400_000;

export function somarDias(dia: string, n: number): string {
  const data = civilDateOf(dia);
  data?.setUTCDate(data.getUTCDate() + n);
  return data ? civilDay(data) : '';
}

/** Days from today to that day; negative for one that has passed. */
export function diasAte(dia: string, hoje: string): number | undefined {
  const [quando, agora] = [civilDateOf(dia), civilDateOf(hoje)];
  return quando && agora && (quando.getTime() - agora.getTime()) / DIA_MS;
}

/** 0 for a Sunday; nothing for a day that does not exist. */
export const numeroDoDiaDaSemana = (dia: string): number | undefined =>
  civilDateOf(dia)?.getUTCDay();

/**
 * Whole years on the day `hoje`; null without a birth date that can be. In common years, whoever was born
 * on 29 February turns older on the 28th.
 */
export function idadeEmAnos(nascimento: string | undefined, hoje: string): number | null {
  const nasceu = nascimento?.slice(0, 10) ?? '';
  if (!civilDate(nasceu) || nasceu > hoje) return null;
  const ano = hoje.slice(0, 4);
  const bissexto = civilDate(`${ano}-02-29`) !== undefined;
  const diaEMes = nasceu.slice(5);
  const aniversario = diaEMes === '02-29' && !bissexto ? '02-28' : diaEMes;
  return Number(ano) - Number(nasceu.slice(0, 4)) - (hoje.slice(5) < aniversario ? 1 : 0);
}

// Days

/** "Segunda" */
export const diaDaSemana = (dia: string): string =>
  DIAS_DA_SEMANA[numeroDoDiaDaSemana(dia) ?? -1] ?? '';

/** "segunda" for 1 */
export const diaDaSemanaPorExtenso = (n = 0): string => (DIAS_DA_SEMANA[n] ?? '').toLowerCase();

/** "3 de março" */
const diaDoMes = (dia: string) => {
  const data = civilDateOf(dia);
  return data ? `${data.getUTCDate()} de ${MESES[data.getUTCMonth()]}` : '';
};

/** "Segunda, 3 de março" */
export const diaPorExtenso = (dia: string): string =>
  [diaDaSemana(dia), diaDoMes(dia)].filter(Boolean).join(', ');

/** "Segunda-feira, 3 de março": the day with which the text begins. */
export function diaComFeira(texto: string): string {
  const dia = texto.slice(0, 10);
  const semana = numeroDoDiaDaSemana(dia) ?? 0;
  const feira = semana > 0 && semana < 6 ? '-feira' : '';
  return diaPorExtenso(dia).replace(',', `${feira},`);
}

/** "segunda, 3 de março", for the middle of a sentence; what is no day stays as it is. */
export const dataLonga = (dia: string): string => diaPorExtenso(dia).toLowerCase() || dia;

/** "3 de março de 2025" */
export const dataPorExtenso = (dia: string): string =>
  diaDoMes(dia) && `${diaDoMes(dia)} de ${churchDay(dia).slice(0, 4)}`;

/** "seg., 03 de março de 2025" */
export function dataComSemana(dia: string): string {
  const data = dataPorExtenso(dia).replace(/^\d /, '0$&');
  return data && `${diaDaSemana(dia).slice(0, 3).toLowerCase()}., ${data}`;
}

/** "3/3" */
export function diaCurto(dia: string): string {
  const data = civilDateOf(dia);
  return data ? `${data.getUTCDate()}/${data.getUTCMonth() + 1}` : '';
}

/** "03/03" */
export const diaEMes = (dia: string | undefined): string =>
  churchDay(dia).slice(5).split('-').reverse().join('/');

/** "03/03/2025": the day with which the text begins. */
export function isoToBrDate(texto: string | undefined): string {
  const dia = texto?.slice(0, 10) ?? '';
  return civilDate(dia) ? dia.split('-').reverse().join('/') : '';
}

/** "03/03/2025": when it was on the phone's calendar. A day without an hour is that day everywhere. */
export const diaDoInstante = (instante: string): string =>
  isoToBrDate(diaLocal(instante) || instante);

/** "Seg 03/03": the day with which the text begins. */
export function semanaEData(texto: string): string {
  const dia = texto.slice(0, 10);
  return civilDate(dia) ? `${diaDaSemana(dia).slice(0, 3)} ${diaEMes(dia)}` : '';
}

/** "seg., 03/03"; what is no day stays as it is. */
export const semanaEDataNaFrase = (dia: string): string =>
  semanaEData(dia).toLowerCase().replace(' ', '., ') || dia;

/** "Seg 3" */
export const semanaEDia = (dia: string): string => {
  const data = civilDateOf(dia);
  return data ? `${diaDaSemana(dia).slice(0, 3)} ${data.getUTCDate()}` : '';
};

/** "3 mar" */
export const diaMes = (dia: string): string => {
  const data = civilDateOf(dia);
  return data ? `${data.getUTCDate()} ${mesCurto(churchDay(dia))}` : '';
};

/** "3 de mar" */
export const diaDeMes = (dia: string): string => diaMes(dia).replace(' ', ' de ');

/** "Seg, 3 mar" */
export const diaAbreviado = (dia: string): string =>
  diaMes(dia) && `${diaDaSemana(dia).slice(0, 3)}, ${diaMes(dia)}`;

// Beside today

/** "hoje", "daqui a 3 dias", "há 2 dias" */
export function distanciaDoDia(dia: string, hoje: string): string {
  const dias = diasAte(dia, hoje);
  if (dias === undefined) return '';
  if (dias === 0) return 'hoje';
  if (dias === 1) return 'amanhã';
  if (dias === -1) return 'ontem';
  return dias > 0 ? `daqui a ${dias} dias` : `há ${-dias} dias`;
}

const juntar = (...partes: readonly (string | undefined)[]) => partes.filter(Boolean).join(' · ');

export type CabecalhoDoDia = { numero: string; semana: string; detalhe: string };

/** "3", "Segunda", "mar · amanhã" */
export function cabecalhoDoDia(dia: string, hoje: string): CabecalhoDoDia {
  const [numero = '', mes] = diaMes(dia).split(' ');
  return { numero, semana: diaDaSemana(dia), detalhe: juntar(mes, distanciaDoDia(dia, hoje)) };
}

/** "Seg, 3 mar · amanhã" */
export const linhaDaData = (dia: string, hoje: string): string =>
  juntar(diaAbreviado(dia), distanciaDoDia(dia, hoje));

/** "Seg, 3 mar · 19:30" and "amanhã" */
export const quandoDaEscala = (
  { data, hora }: { data: string; hora?: string },
  hoje: string,
): { data: string; distancia: string } => ({
  data: juntar(diaAbreviado(data), hora),
  distancia: distanciaDoDia(data, hoje),
});

// Months

/** The church's month, YYYY-MM */
export const mesDeHoje = (): string => churchToday().slice(0, 7);

/** "março", of a month or a day */
export const mesSemAno = (mes: string): string => MESES[Number(mes.slice(5, 7)) - 1] ?? '';

/** "mar", of a month or a day */
export const mesCurto = (mes: string): string => mesSemAno(mes).slice(0, 3);

export const comMaiuscula = (texto: string): string =>
  texto.charAt(0).toLocaleUpperCase('pt-BR') + texto.slice(1);

/** "Março" */
export const mesComoTitulo = (mes: string): string => comMaiuscula(mesSemAno(mes));

/** "março de 2025" */
export const nomeDoMes = (mes: string): string =>
  mesSemAno(mes) && `${mesSemAno(mes)} de ${Number(mes.slice(0, 4))}`;

/** "Março de 2025"; what is no month stays as it is. */
export const tituloDoMes = (mes: string): string => comMaiuscula(nomeDoMes(mes)) || mes;

/** "mar/2025", or "mar" */
export function rotuloDoMes(mes: string, curto = false): string {
  const nome = mesCurto(mes) || mes;
  return curto ? nome : `${nome}/${mes.slice(0, 4)}`;
}

// Hours

/** "19h", "9h30"; a text that is no hour of the day stays as it is. */
export function horaCurta(hora?: string): string {
  const lida = wallHour(hora);
  if (!lida) return hora ?? '';
  const [horas, minutos] = lida.split(':');
  return `${Number(horas)}h${minutos === '00' ? '' : minutos}`;
}

/** "19h", "9h30"; unlike the hour of an event, also of a text that only begins with one. */
export function formatarHoraCurta(texto: string | undefined): string {
  const [, horas, minutos] = /^(\d{1,2}):(\d{2})/.exec(texto ?? '') ?? [];
  if (horas === undefined) return texto ?? '';
  return `${Number(horas)}h${minutos === '00' ? '' : minutos}`;
}

/** "19h", "19h30", "09h", "19:15" */
export const horaDoCulto = (hora: string): string => hora.replace(':00', 'h').replace(':30', 'h30');

/** "19h · Brasília", which never breaks apart, and as a screen reader should say it. */
export function formatScheduleTime(
  hora: string | undefined,
): { text: string; accessibilityLabel: string } | null {
  if (!wallHour(hora)) return null;
  const curta = horaCurta(hora);
  return {
    text: `${curta}\u00a0·\u00a0Brasília`,
    accessibilityLabel: `${curta} · ${CHURCH_TIME_LABEL}`,
  };
}

/** "segunda, 3 de março, 19h · horário de Brasília", for the middle of a sentence. */
export const diaEHora = (dia: string, hora: string | undefined): string =>
  [diaPorExtenso(dia).toLowerCase(), formatScheduleTime(hora)?.accessibilityLabel]
    .filter(Boolean)
    .join(', ');
