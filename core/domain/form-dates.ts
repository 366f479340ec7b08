const doisDigitos = (numero: number) => String(numero).padStart(2, '0');

/** The date's day on the device's calendar, YYYY-MM-DD. */
export function paraYmd(data: Date): string {
  const ano = String(data.getFullYear()).padStart(4, '0');
  return `${ano}-${doisDigitos(data.getMonth() + 1)}-${doisDigitos(data.getDate())}`;
}

/** The date's hour on the device's clock, HH:MM. */
export const paraHora = (data: Date): string =>
  `${doisDigitos(data.getHours())}:${doisDigitos(data.getMinutes())}`;

/** Noon of a day YYYY-MM-DD on the device; nothing for a day that does not exist. */
export function comoDia(texto: string | undefined): Date | undefined {
  const partes = /^(\d{4})-(\d{2})-(\d{2})$/.exec(texto ?? '');
  if (!partes) return undefined;
  // Not through the constructor, which takes the years 0 to 99 for 1900 to 1999.
  const data = new Date(2000, 0, 1, 12);
  data.setFullYear(Number(partes[1]), Number(partes[2]) - 1, Number(partes[3]));
  return paraYmd(data) === texto ? data : undefined;
}

/** Where a time picker starts: the text's hour on the base's day, or 19:30. */
export function horaComoDate(texto: string, base: Date = new Date()): Date {
  const partes = /^(\d{1,2}):(\d{2})/.exec(texto);
  const data = new Date(base);
  data.setHours(partes ? Number(partes[1]) : 19, partes ? Number(partes[2]) : 30, 0, 0);
  return data;
}

/** What a date field shows. */
export const dataDoCampo = (texto: string): string =>
  comoDia(texto) ? texto.split('-').reverse().join('/') : 'Escolher';

/** The day that somebody has typed as 05/01/2025. */
export function brDateToIso(texto: string): string | undefined {
  const [, dia, mes, ano] = /^(\d{2})\/(\d{2})\/(\d{4})$/.exec(texto.trim()) ?? [];
  const iso = `${ano}-${mes}-${dia}`;
  return comoDia(iso) ? iso : undefined;
}

/** Puts the slashes in while a date is being typed. */
export function formatBrDateInput(digitado: string): string {
  const digitos = digitado.replace(/\D/g, '').slice(0, 8);
  return [digitos.slice(0, 2), digitos.slice(2, 4), digitos.slice(4)].filter(Boolean).join('/');
}
