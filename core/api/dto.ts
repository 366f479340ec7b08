import { unreadableReply } from '@/core/api/errors';
import { ehRegistro } from '@/core/domain/registro';

/** A record as the server sent it. */
export type Dto = Readonly<Record<string, unknown>>;

/** For a reply, or a part of it, that makes no sense unless it is a record. */
export function umRegistro(valor: unknown): Dto {
  if (!ehRegistro(valor)) throw unreadableReply();
  return valor;
}

function asList(valor: unknown): unknown[] {
  if (valor === null || valor === undefined) return [];
  if (Array.isArray(valor)) return valor;
  throw unreadableReply();
}

/** The records of a list. Null and a missing one are empty lists. */
export const asDtoList = (valor: unknown): Dto[] => asList(valor).filter(ehRegistro);

/** The texts of a list. */
export const asStringList = (valor: unknown): string[] =>
  asList(valor).filter((item) => typeof item === 'string');

/** The texts of a list that say something, as sent. */
export const textos = (valor: unknown): string[] =>
  asStringList(valor).filter((item) => item.trim() !== '');

/** A text exactly as sent; an empty one stays. */
export const textoCru = (valor: unknown): string | undefined =>
  typeof valor === 'string' ? valor : undefined;

/** A text without surrounding blanks; a blank one counts as missing. */
export const texto = (valor: unknown): string | undefined => textoCru(valor)?.trim() || undefined;

export const numero = (valor: unknown): number | undefined =>
  typeof valor === 'number' && Number.isFinite(valor) ? valor : undefined;
