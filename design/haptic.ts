import { type Haptics, loadHaptics } from '@/platform/haptics';

/** A light tap under the finger. True once played; never fails. */
export async function triggerLightHaptic(
  carregar: () => Promise<Haptics | null> = loadHaptics,
): Promise<boolean> {
  try {
    const haptics = await carregar();
    if (!haptics?.lightImpact) return false;
    await haptics.lightImpact();
    return true;
  } catch {
    return false;
  }
}
