import { createContext, useContext, useEffect, useEffectEvent } from 'react';

/** What is being put together in a step, for whoever leaves it by none of its own buttons. */
type EmCurso = {
  mudou: () => boolean;
  /** Does what the step's main button does. False when something is wrong with it, which then shows. */
  concluir: () => boolean;
};

type Passo = EmCurso & { voltar: () => void };

/** How far the content of an open sheet has gone: each step knows its own way back. */
export function criarPassos() {
  const passos: Passo[] = [];
  return {
    entrar(passo: Passo) {
      passos.push(passo);
      return () => {
        passos.splice(passos.indexOf(passo), 1);
      };
    },
    /** Goes one step back; false where there is none. */
    voltar(): boolean {
      const ultimo = passos.at(-1);
      ultimo?.voltar();
      return ultimo !== undefined;
    },
    /** Whether leaving would lose something that nobody has been handed yet. */
    mudou: (): boolean => passos.at(-1)?.mudou() ?? false,
    /** Hands over what is open, before all is saved or something else is shown. */
    concluir: (): boolean => passos.at(-1)?.concluir() ?? true,
  };
}

/** Null outside a sheet, and outside a page that is put together like one. */
export const PassosDaFolhaContext = createContext<ReturnType<typeof criarPassos> | null>(null);

/**
 * For a view that takes the place of another one in a sheet: the phone's back button does what its
 * "Voltar" does. It would close the sheet otherwise, with all that has been put together in it.
 */
export function usePassoDaFolha(voltar: () => void, emCurso?: EmCurso) {
  const passos = useContext(PassosDaFolhaContext);
  const aoVoltar = useEffectEvent(voltar);
  const mudou = useEffectEvent(() => emCurso?.mudou() ?? false);
  const concluir = useEffectEvent(() => {
    if (emCurso?.mudou()) return emCurso.concluir();
    voltar();
    return true;
  });
  useEffect(
    () =>
      passos?.entrar({
        voltar: () => aoVoltar(),
        mudou: () => mudou(),
        concluir: () => concluir(),
      }),
    [passos],
  );
}
