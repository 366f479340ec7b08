/** Orders days, hours and ids as texts. Names and titles are ordered by the collator. */
export const comparar = (a: string, b: string): number => (a < b ? -1 : a > b ? 1 : 0);
