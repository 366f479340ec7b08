import type { ReactNode } from 'react';

/** One choice of a segmented control, a row of filters or a group of option pills. */
export type OpcaoDeEscolha<T> = {
  /** Unique within its list. */
  valor: T;
  rotulo: string;
  /** Spoken in place of a short `rotulo`, such as "domingo" for "D". */
  rotuloAcessivel?: string;
  icone?: ReactNode;
  /** Shown, but not to be chosen now. */
  desabilitada?: boolean;
};
