/**
 * The app's one order of names and titles. `localeCompare` builds a collator for every comparison,
 * which makes sorting a repertoire take seconds on a phone.
 */
export const collator = new Intl.Collator('pt-BR');
