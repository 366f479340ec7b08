import { civilDate } from '@/core/domain/church-time';

/** "05/01/2025" of a day or an instant; empty for anything else. */
export function isoToBrDate(texto: string | undefined): string {
  const dia = texto?.slice(0, 10) ?? '';
  return civilDate(dia) ? dia.split('-').reverse().join('/') : '';
}

export function brDateToIso(texto: string): string | undefined {
  const [, dia, mes, ano] = /^(\d{2})\/(\d{2})\/(\d{4})$/.exec(texto.trim()) ?? [];
  const iso = `${ano}-${mes}-${dia}`;
  return civilDate(iso) ? iso : undefined;
}

/** Puts the slashes in while a date is being typed. */
export function formatBrDateInput(digitado: string): string {
  const digitos = digitado.replace(/\D/g, '').slice(0, 8);
  return [digitos.slice(0, 2), digitos.slice(2, 4), digitos.slice(4)].filter(Boolean).join('/');
}
