import type { QuemEnvia } from '@/core/data/checkin-writes';
import { submitServicePresence } from '@/core/data/presence';
import { triggerLightHaptic } from '@/design/haptic';
import {
  describePresenceFailure,
  describePresenceOutcome,
  type PresenceOutcomeBanner,
  shouldTriggerPresenceHaptic,
} from '@/features/team/presenca/visao';

/** Registers the member's presence; nothing for a screen that has gone. Never rejects. */
export async function registrarPresenca(
  quem: QuemEnvia,
  previouslyRegistered: boolean,
): Promise<PresenceOutcomeBanner | undefined> {
  try {
    const resultado = await submitServicePresence({ ...quem, previouslyRegistered });
    if (!quem.isActive()) return undefined;
    if (shouldTriggerPresenceHaptic(resultado)) triggerLightHaptic();
    return describePresenceOutcome(resultado);
  } catch (erro) {
    return quem.isActive() ? describePresenceFailure(erro) : undefined;
  }
}
