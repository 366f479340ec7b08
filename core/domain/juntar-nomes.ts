/** "Ana", "Ana e Bia", "Ana, Bia e Caio" */
export function juntarNomes(nomes: readonly string[]): string {
  const ultimo = nomes.at(-1) ?? '';
  return nomes.length > 1 ? `${nomes.slice(0, -1).join(', ')} e ${ultimo}` : ultimo;
}
