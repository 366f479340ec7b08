import { useState, useSyncExternalStore } from 'react';

/** What somebody is doing with one entry. */
export type LinhaAberta = {
  expandida: boolean;
  /** The question for the reason stands there. */
  estornando: boolean;
  motivo: string;
  erro?: string;
  /** A photo of its receipt is on its way. */
  enviando: boolean;
};

const FECHADA: LinhaAberta = { expandida: false, estornando: false, motivo: '', enviando: false };

/**
 * Kept by the entry's id and outside of the rows: a row that scrolls away is gone, and the reason that was
 * typed into it must still reverse this entry, and no other. A typed letter draws its own row only.
 */
function criarLinhasAbertas() {
  const linhas = new Map<string, LinhaAberta>();
  const ouvintes = new Set<() => void>();
  const ler = (id: string) => linhas.get(id) ?? FECHADA;
  return {
    ler,
    mudar(id: string, mudancas: Partial<LinhaAberta>) {
      linhas.set(id, { ...ler(id), ...mudancas });
      for (const avisar of ouvintes) avisar();
    },
    /** A photo that is on its way goes on. */
    fechar(id: string) {
      this.mudar(id, { ...FECHADA, erro: undefined, enviando: ler(id).enviando });
    },
    assinar(avisar: () => void) {
      ouvintes.add(avisar);
      return () => void ouvintes.delete(avisar);
    },
  };
}

export type LinhasAbertas = ReturnType<typeof criarLinhasAbertas>;

/** For the screen that lists the entries. */
export const useLinhasAbertas = (): LinhasAbertas => useState(criarLinhasAbertas)[0];

/** For the row of one entry. */
export function useLinhaAberta({ assinar, ler }: LinhasAbertas, id: string): LinhaAberta {
  return useSyncExternalStore(assinar, () => ler(id));
}
