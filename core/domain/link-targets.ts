export const TAMANHO_MAXIMO_DO_LINK = 500;

export type DestinoDoLink =
  | { tipo: 'app'; caminho: string }
  /** `url` as the browser would write it. */
  | { tipo: 'externo'; url: string };

/** Where a link typed by a leader leads; nothing for a text that may not be opened. */
export function destinoDoLink(texto: string | null | undefined): DestinoDoLink | undefined {
  const link = texto?.trim() ?? '';
  if (!link || link.length > TAMANHO_MAXIMO_DO_LINK) return undefined;
  if (link.startsWith('/')) {
    // "//host" and "/\host" are addresses of other sites.
    if (link.startsWith('//') || link.includes('\\')) return undefined;
    return { tipo: 'app', caminho: link };
  }
  if (!URL.canParse(link)) return undefined;
  const { protocol, href } = new URL(link);
  return protocol === 'https:' || protocol === 'http:' ? { tipo: 'externo', url: href } : undefined;
}

/** What a form says under an optional link field. */
export const problemaDoLink = (texto: string): string | undefined =>
  texto.trim() === '' || destinoDoLink(texto)
    ? undefined
    : 'Use um caminho do app, começando com / (ex.: /app/agenda), ou um endereço que comece com https://.';
