import { mixWithOtherSound } from '@/platform/preview';

/** Sets how the app's sound goes together with that of others. Whether the phone takes it or not, it plays. */
export const aplicarModoDeAudio = (): Promise<void> => mixWithOtherSound().catch(() => {});
