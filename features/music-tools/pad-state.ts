import { useSyncExternalStore } from 'react';
import { TONS_MAIORES } from '@/core/domain/musical-keys';

/** The app's one pad. It lives as long as the app does, and sounds on whatever page is open. */
export type EstadoDoPad = {
  /** Its key, 0 to 11 from C. While it is silent, the one that it would be started in. */
  readonly tom: number;
  readonly tocando: boolean;
  /** Silent for a while: the key that goes on afterwards, and who has paused it. */
  readonly pausado?: { readonly tom: number; readonly por: 'telefone' | 'pessoa' };
  /** 0 to 1 */
  readonly volume: number;
  /** The schedule whose songs it follows from key to key. */
  readonly seguindo?: string;
};

/** Stopped, and not only for a while. */
export const PARADO = { tocando: false, pausado: undefined, seguindo: undefined } as const;

let estado: EstadoDoPad = { tom: 7, tocando: false, volume: 0.8 };
const ouvintes = new Set<() => void>();

export const estadoDoPad = (): EstadoDoPad => estado;

/** For the pad itself; everybody else goes through `pad.ts`. */
export function mudarEstadoDoPad(mudanca: Partial<EstadoDoPad>): void {
  estado = { ...estado, ...mudanca };
  for (const avisar of ouvintes) avisar();
}

export function acompanharPad(avisar: () => void) {
  ouvintes.add(avisar);
  return () => {
    ouvintes.delete(avisar);
  };
}

export const usePad = (): EstadoDoPad => useSyncExternalStore(acompanharPad, estadoDoPad);

/** One thing of it, for whoever need not be drawn anew when the others change. */
export const useDoPad = <C extends keyof EstadoDoPad>(campo: C): EstadoDoPad[C] =>
  useSyncExternalStore(acompanharPad, () => estado[campo]);

/** The names of its keys, by semitone. */
export const TONS_DO_PAD = TONS_MAIORES;

export const nomeDoPad = (tom: number): string => TONS_DO_PAD[((tom % 12) + 12) % 12] ?? '';
