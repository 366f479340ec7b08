/** How much of its neighbours shows beside a tab, and the width of the bar's fading ends. */
export const MARGEM_DAS_ABAS = 36;

/** Where to scroll so that a tab is in view; nothing where it is already. */
export function alvoDaRolagem(
  aba: { x: number; width: number },
  deslocamento: number,
  largura: number,
  maximo: number,
): number | undefined {
  const inicio = aba.x - MARGEM_DAS_ABAS;
  const fim = aba.x + aba.width + MARGEM_DAS_ABAS - largura;
  const alvo = inicio < deslocamento ? inicio : Math.max(fim, deslocamento);
  const possivel = Math.min(Math.max(alvo, 0), maximo);
  return Math.abs(possivel - deslocamento) < 1 ? undefined : possivel;
}
