/** A copy in which the element stands `passo` places further; unchanged when that is off the list. */
export function mover<T>(lista: readonly T[], indice: number, passo: number): T[] {
  const alvo = indice + passo;
  const copia = [...lista];
  if (indice in copia && alvo in copia) copia.splice(alvo, 0, ...copia.splice(indice, 1));
  return copia;
}
