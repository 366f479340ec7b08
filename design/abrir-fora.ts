import { abrirEndereco } from '@/platform/open-url';

const ESQUEMA = /^([a-z][a-z\d+.-]*):/i;

/** Whoever may write in a ministry types links, and "javascript:" would run as the reader. */
const PERMITIDOS = /^(https?|mailto|tel|sms|spotify|deezer)$/i;

/**
 * Opens a stored link in another app, with "https://" where it has been left out. False when the
 * phone can't open it, or when it isn't of a kind that may be.
 */
export async function abrirFora(link: string): Promise<boolean> {
  const texto = link.trim();
  const esquema = ESQUEMA.exec(texto)?.[1];
  if (esquema) return PERMITIDOS.test(esquema) && abrirEndereco(texto);
  const endereco = texto.replace(/^\/+/, '');
  return endereco !== '' && abrirEndereco(`https://${endereco}`);
}

/**
 * "letras.example" of "https://www.letras.example/canto?x=1". What stands before an "@" is a name to
 * sign in with, and often that of another site.
 */
export const siteDoLink = (link: string): string =>
  /^(?:(?:[a-z]+:)?[/\\]+)?(?:[^/\\?#]*@)?(?:www\.)?([^/\\?#]+)/i.exec(link.trim())?.[1] ?? link;
