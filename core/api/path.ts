/**
 * An id as one segment of a path. An empty one, "." and ".." would name another resource than the
 * one meant, so they are refused.
 */
export function segmento(id: string): string {
  if (id === '' || id === '.' || id === '..') {
    throw new TypeError(`"${id}" não pode identificar um registro.`);
  }
  return encodeURIComponent(id);
}
