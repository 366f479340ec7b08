import { type ApiClient, asStringList } from '@/core/api/client';
import { ApiError, checkAborted } from '@/core/api/errors';
import { ehRegistro } from '@/core/domain/registro';

/** A record as the server sent it. */
export type Dto = Readonly<Record<string, unknown>>;

export const respostaIlegivel = () =>
  new ApiError(0, 'Não foi possível ler a resposta do servidor.');

/** For a reply, or a part of it, that makes no sense unless it is a record. */
export function umRegistro(valor: unknown): Dto {
  if (!ehRegistro(valor)) throw respostaIlegivel();
  return valor;
}

/** A text exactly as sent; an empty one stays. */
export const textoCru = (valor: unknown): string | undefined =>
  typeof valor === 'string' ? valor : undefined;

/** A text without surrounding blanks; a blank one counts as missing. */
export const texto = (valor: unknown): string | undefined =>
  typeof valor === 'string' ? valor.trim() || undefined : undefined;

export const numero = (valor: unknown): number | undefined =>
  typeof valor === 'number' && Number.isFinite(valor) ? valor : undefined;

/** The texts of a list that say something, as sent. */
export const textos = (valor: unknown): string[] =>
  asStringList(valor).filter((item) => item.trim() !== '');

/** Reads past every cache on the way. A reply to a read that was cancelled meanwhile is dropped. */
export async function lerAgora(
  api: ApiClient,
  path: string,
  signal: AbortSignal | undefined,
): Promise<unknown> {
  const reply = await api.getPath(path, { signal, headers: { 'Cache-Control': 'no-store' } });
  checkAborted(signal);
  return reply;
}
