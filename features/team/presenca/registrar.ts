import type { QuemEnvia } from '@/core/data/checkin/checkin-writes';
import { checkinKeys } from '@/core/data/checkin/kids-checkin';
import { type PresencaDoMembro, submitServicePresence } from '@/core/data/checkin/presence';
import { triggerLightHaptic } from '@/design/haptic';
import {
  describePresenceFailure,
  describePresenceOutcome,
  type PresenceOutcomeBanner,
  shouldTriggerPresenceHaptic,
} from '@/features/team/presenca/visao';

/** What became of it, and the service that shows by then: it is said of no other. */
export type RetornoDaPresenca = PresenceOutcomeBanner & { cultoId?: string };

/** Registers the member's presence; nothing for a screen that has gone. Never rejects. */
export async function registrarPresenca(
  quem: QuemEnvia,
  previouslyRegistered: boolean,
): Promise<RetornoDaPresenca | undefined> {
  const dizer = (retorno: PresenceOutcomeBanner): RetornoDaPresenca => {
    const chave = checkinKeys.servicePresence(quem.scope);
    return { ...retorno, cultoId: quem.cache.getQueryData<PresencaDoMembro>(chave)?.culto?.id };
  };
  try {
    const resultado = await submitServicePresence({ ...quem, previouslyRegistered });
    if (!quem.isActive()) return undefined;
    if (shouldTriggerPresenceHaptic(resultado)) triggerLightHaptic();
    return dizer(describePresenceOutcome(resultado));
  } catch (erro) {
    return quem.isActive() ? dizer(describePresenceFailure(erro)) : undefined;
  }
}
