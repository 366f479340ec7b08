import { destinoDoLink } from '@/core/domain/link-targets';

/** Where a stored file is loaded from; nothing for what is neither stored nor on the web. */
export function resolverUrlArquivo(
  caminho: string | null | undefined,
  baseUrl?: string,
): string | undefined {
  const arquivo = caminho?.trim() ?? '';
  if (arquivo.startsWith('/api/')) return `${(baseUrl ?? '').replace(/\/+$/, '')}${arquivo}`;
  const destino = destinoDoLink(arquivo);
  return destino?.tipo === 'externo' ? destino.url : undefined;
}

/**
 * What to show for a person's photo. Besides stored files and web addresses, a photo may be a
 * picture written out as text; whatever else the field holds is no photo.
 */
export const uriDaFoto = (foto: string | null | undefined, baseUrl?: string): string | undefined =>
  foto?.startsWith('data:image/') ? foto : resolverUrlArquivo(foto, baseUrl);
