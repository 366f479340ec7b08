import { createContext, useContext, useEffect, useEffectEvent } from 'react';

/** How far the content of an open sheet has gone: each step knows its own way back. */
export function criarPassos() {
  const passos: (() => void)[] = [];
  return {
    entrar(voltar: () => void) {
      passos.push(voltar);
      return () => {
        passos.splice(passos.indexOf(voltar), 1);
      };
    },
    /** Goes one step back; false where there is none. */
    voltar(): boolean {
      const ultimo = passos.at(-1);
      ultimo?.();
      return ultimo !== undefined;
    },
  };
}

/** Null outside a sheet. */
export const PassosDaFolhaContext = createContext<ReturnType<typeof criarPassos> | null>(null);

/**
 * For a view that takes the place of another one in a sheet: the phone's back button does what its
 * "Voltar" does. It would close the sheet otherwise, with all that has been put together in it.
 */
export function usePassoDaFolha(voltar: () => void) {
  const passos = useContext(PassosDaFolhaContext);
  const aoVoltar = useEffectEvent(voltar);
  useEffect(() => passos?.entrar(() => aoVoltar()), [passos]);
}
