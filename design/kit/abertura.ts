import { useState } from 'react';

type Estado<T> = { numero: number; aberta: boolean; naTela: boolean; com?: T };

export type Abertura<T = void> = {
  readonly aberta: boolean;
  /** Another one at each opening: the `key` of the form in the sheet. */
  readonly numero: number;
  /** What the sheet was opened with. It stays while the sheet goes. */
  readonly com: T | undefined;
  readonly abrir: (com: T) => void;
  /**
   * Closes the opening that its caller was drawn for. A save that ends late calls it too, and by then
   * the member may be typing in the next one.
   */
  readonly fechar: () => void;
  /**
   * Also while it is still sliding away, where `saiu` is the sheet's `aoTerminarDeFechar`. Until then a
   * notice of the page is neither read out nor brought into view.
   */
  readonly naTela: boolean;
  readonly saiu: () => void;
};

/**
 * For whoever draws a `Folha`: whether it is open, and what for. `inicial`: what it is open for when the
 * screen comes.
 */
export function useAbertura<T = void>(inicial?: T): Abertura<T> {
  const [{ numero, aberta, naTela, com }, setEstado] = useState<Estado<T>>({
    numero: 0,
    aberta: inicial !== undefined,
    naTela: inicial !== undefined,
    com: inicial,
  });
  return {
    aberta,
    numero,
    com,
    abrir: (novo) =>
      setEstado((antes) => ({ numero: antes.numero + 1, aberta: true, naTela: true, com: novo })),
    fechar: () =>
      setEstado((agora) => (agora.numero === numero ? { ...agora, aberta: false } : agora)),
    naTela,
    saiu: () =>
      setEstado((agora) =>
        agora.numero === numero ? { ...agora, aberta: false, naTela: false } : agora,
      ),
  };
}
