/** Stays on one line. */
export const semQuebra = (texto: string): string => texto.replaceAll(' ', '\u00a0');

/** "2,3"; an exact half goes up. */
export const umaCasa = (x: number): string =>
  // 1.45 is a little less than it says.
  (Math.round(x * 10 + 1e-9) / 10).toFixed(1).replace('.', ',');
