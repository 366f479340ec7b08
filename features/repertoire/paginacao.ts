import { useState } from 'react';
import { useAoChegarPertoDoFim } from '@/design/screen';

/** How many entries the repertoire's long lists show at first, and add each time. */
export const TAMANHO_DA_PAGINA = 30;

export type Paginacao<T> = {
  /** What shows so far, cut into pages. */
  paginas: T[][];
  mostradas: number;
  total: number;
  temMais: boolean;
  mostrarMais: () => void;
};

export function paginasVisiveis<T>(
  lista: readonly T[],
  limite: number,
  tamanho = TAMANHO_DA_PAGINA,
): T[][] {
  const quantas = Math.ceil(Math.min(limite, lista.length) / tamanho);
  return Array.from({ length: quantas }, (_, pagina) =>
    lista.slice(pagina * tamanho, Math.min((pagina + 1) * tamanho, limite)),
  );
}

/**
 * Shows a list page by page, more of it whenever the screen comes near its end. Another list, as a
 * new search gives it, begins at its first page again.
 */
export function usePaginacao<T>(lista: readonly T[], tamanho = TAMANHO_DA_PAGINA): Paginacao<T> {
  const [mostrado, setMostrado] = useState({ lista, limite: tamanho });
  const limite = mostrado.lista === lista ? mostrado.limite : tamanho;
  const temMais = limite < lista.length;
  // Counted from what shows now: several calls before the next drawing add one page.
  const mostrarMais = () => {
    if (temMais) setMostrado({ lista, limite: limite + tamanho });
  };
  useAoChegarPertoDoFim(mostrarMais, temMais);
  return {
    paginas: paginasVisiveis(lista, limite, tamanho),
    mostradas: Math.min(limite, lista.length),
    total: lista.length,
    temMais,
    mostrarMais,
  };
}
