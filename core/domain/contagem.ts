/** "1 música", "0 músicas", "2 músicas" */
export const contagem = (n: number, singular: string, plural: string): string =>
  `${n} ${n === 1 ? singular : plural}`;

/** For a badge, which has little room. */
export const noSelo = (n: number): string => (n > 99 ? '99+' : `${n}`);
