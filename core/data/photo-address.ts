import { resolverUrlArquivo } from '@/core/data/kids-checkin';

/**
 * What to show for a person's photo. Besides stored files and web addresses, a photo may be a
 * picture written out as text; whatever else the field holds is no photo.
 */
export const uriDaFoto = (foto: string | null | undefined, baseUrl?: string): string | undefined =>
  foto?.startsWith('data:image/') ? foto : resolverUrlArquivo(foto, baseUrl);
