import { useState } from 'react';
import { useAoChegarPertoDoFim } from '@/design/list/a-vista';

/** How many entries the repertoire's long lists show at first, and add each time. */
export const TAMANHO_DA_PAGINA = 30;

export type Paginacao<T> = {
  /** What shows so far. */
  itens: readonly T[];
  total: number;
  temMais: boolean;
  mostrarMais: () => void;
};

/**
 * Shows a list page by page, more of it whenever the screen comes near its end. `pergunta` is what
 * the list answers to: another search begins at its first page again, while a song that somebody
 * has changed leaves the member at the place the list was scrolled to. Not `mostrada`: something
 * else stands in its place, and it keeps as many entries as it had.
 */
export function usePaginacao<T>(
  lista: readonly T[],
  pergunta: string,
  mostrada = true,
): Paginacao<T> {
  const [mostrado, setMostrado] = useState({ pergunta, limite: TAMANHO_DA_PAGINA });
  const limite = mostrado.pergunta === pergunta ? mostrado.limite : TAMANHO_DA_PAGINA;
  const temMais = limite < lista.length;
  // Counted from what shows now: several calls before the next drawing add one page.
  const mostrarMais = () => {
    if (temMais) setMostrado({ pergunta, limite: limite + TAMANHO_DA_PAGINA });
  };
  useAoChegarPertoDoFim(mostrarMais, temMais && mostrada);
  return { itens: lista.slice(0, limite), total: lista.length, temMais, mostrarMais };
}
