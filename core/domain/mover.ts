/** A copy in which the element stands `passo` places further; unchanged when that is off the list. */
export function mover<T>(lista: readonly T[], indice: number, passo: number): T[] {
  const alvo = indice + passo;
  const copia = [...lista];
  if (indice in copia && alvo in copia) copia.splice(alvo, 0, ...copia.splice(indice, 1));
  return copia;
}

/**
 * The place that an entry moves to when it passes its neighbour; its own when it stands on that side
 * already. The answer to an earlier try may have been lost, and a second one must not take it further.
 */
export function lugarAoPassar(
  ordem: readonly string[],
  entrada: string,
  vizinha: string | undefined,
  passo: -1 | 1,
): number {
  const lugar = ordem.indexOf(entrada);
  const daVizinha = vizinha === undefined ? -1 : ordem.indexOf(vizinha);
  if (daVizinha < 0) return lugar + passo;
  return (lugar - daVizinha) * passo > 0 ? lugar : daVizinha;
}
