/**
 * The form in which names are compared: no accents, no capitals, single blanks. Slow on the phone,
 * which asks Java each time: for a list, keep the result.
 */
export const semAcento = (texto: string): string =>
  texto
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/\s+/g, ' ')
    .trim();
