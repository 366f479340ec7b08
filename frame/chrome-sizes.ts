/**
 * Holds the bar heights that drawing and page padding share.
 */
export const ALTURA_BARRA_SUPERIOR = 56;

export function alturaDaBarraDeAbas(bottomInset: number): number {
  // An inset of 34 gives 96; without one the minimum of 8 gives 70.
  return 62 + Math.max(bottomInset, 8);
}
