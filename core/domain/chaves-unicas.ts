/** Tells equal entries of a list apart, by how many of them stand before each. */
export function chavesUnicas(nomes: readonly string[]): string[] {
  const vezes = new Map<string, number>();
  return nomes.map((nome) => {
    const vez = (vezes.get(nome) ?? 0) + 1;
    vezes.set(nome, vez);
    return `${nome} ${vez}`;
  });
}
