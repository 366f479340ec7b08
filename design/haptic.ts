import { type Haptics, loadHaptics } from '@/platform/haptics';

type Carregar = () => Promise<Haptics | null>;

async function tocar(qual: keyof Haptics, carregar: Carregar): Promise<boolean> {
  try {
    const toque = (await carregar())?.[qual];
    await toque?.();
    return toque !== undefined;
  } catch {
    return false;
  }
}

/** A light tap under the finger. True once played; never fails. */
export const triggerLightHaptic = (carregar: Carregar = loadHaptics): Promise<boolean> =>
  tocar('lightImpact', carregar);

/** The tick of a choice that changed. True once played; never fails. */
export const triggerSelectionHaptic = (carregar: Carregar = loadHaptics): Promise<boolean> =>
  tocar('selection', carregar);
