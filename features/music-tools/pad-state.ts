import { useSyncExternalStore } from 'react';
import { TONS_MAIORES } from '@/core/domain/musical-keys';

/** The app's one pad. It lives as long as the app does, and sounds on whatever page is open. */
export type EstadoDoPad = {
  /** Its key, 0 to 11 from C. Stopped, the one that it would sound in. */
  readonly tom: number;
  readonly tocando: boolean;
  /** 0 to 1 */
  readonly volume: number;
  /** The schedule whose songs it follows from key to key. */
  readonly seguindo?: string;
};

let estado: EstadoDoPad = { tom: 7, tocando: false, volume: 0.8 };
const ouvintes = new Set<() => void>();

export const estadoDoPad = (): EstadoDoPad => estado;

/** For the pad itself; everybody else goes through `pad.ts`. */
export function mudarEstadoDoPad(mudanca: Partial<EstadoDoPad>): void {
  estado = { ...estado, ...mudanca };
  for (const avisar of ouvintes) avisar();
}

function assinar(avisar: () => void) {
  ouvintes.add(avisar);
  return () => {
    ouvintes.delete(avisar);
  };
}

export const usePad = (): EstadoDoPad => useSyncExternalStore(assinar, estadoDoPad);

/** One thing of it, for whoever need not be drawn anew when the others change. */
export const useDoPad = <C extends keyof EstadoDoPad>(campo: C): EstadoDoPad[C] =>
  useSyncExternalStore(assinar, () => estado[campo]);

/** The names of its keys, by semitone. */
export const TONS_DO_PAD = TONS_MAIORES;

export const nomeDoPad = (tom: number): string => TONS_DO_PAD[((tom % 12) + 12) % 12] ?? '';
