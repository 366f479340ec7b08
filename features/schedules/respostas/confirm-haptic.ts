import { triggerLightHaptic } from '@/design/haptic';
import type { RespostaDaEscala } from '@/features/schedules/linha-da-escala';

/** A light tap once a confirmation has arrived; a request for a substitute gives none. */
export async function triggerScheduleConfirmHapticForResponse({
  confirmada,
  precisaSubstituto,
}: RespostaDaEscala): Promise<void> {
  if (confirmada === true && !precisaSubstituto) await triggerLightHaptic();
}
