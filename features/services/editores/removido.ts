/** An entry that was taken out of a list, and where it stood. */
export type Removido<T> = { item: T; indice: number };

/** The list with the entry back in its place, or at the end of one that has become shorter. */
export const devolver = <T>(lista: readonly T[], { item, indice }: Removido<T>): T[] => [
  ...lista.slice(0, indice),
  item,
  ...lista.slice(indice),
];
