import { isAmbiguousWriteError } from '@/core/api/errors';
import type { QuemEnvia } from '@/core/data/checkin/checkin-writes';
import { checkinKeys } from '@/core/data/checkin/kids-checkin';
import {
  type PresencaDoMembro,
  procurarPresenca,
  type ServicePresenceOutcome,
  submitServicePresence,
} from '@/core/data/checkin/presence';
import { triggerLightHaptic } from '@/design/haptic';
import {
  describePresenceFailure,
  describePresenceOutcome,
  type PresenceOutcomeBanner,
  shouldTriggerPresenceHaptic,
} from '@/features/team/presenca/visao';

/** What became of it, and the service that shows by then: it is said of no other. */
export type RetornoDaPresenca = PresenceOutcomeBanner & {
  cultoId?: string;
  /** It may have arrived all the same: `acharPresenca` finds out. */
  emDuvida?: boolean;
};

function dizer({ cache, scope }: QuemEnvia, retorno: PresenceOutcomeBanner): RetornoDaPresenca {
  const chave = checkinKeys.servicePresence(scope);
  return { ...retorno, cultoId: cache.getQueryData<PresencaDoMembro>(chave)?.culto?.id };
}

function dizerQueFoi(quem: QuemEnvia, resultado: ServicePresenceOutcome): RetornoDaPresenca {
  if (shouldTriggerPresenceHaptic(resultado)) triggerLightHaptic();
  return dizer(quem, describePresenceOutcome(resultado));
}

/** Registers the member's presence; nothing for a screen that has gone. Never rejects. */
export async function registrarPresenca(
  quem: QuemEnvia,
  previouslyRegistered: boolean,
): Promise<RetornoDaPresenca | undefined> {
  try {
    const resultado = await submitServicePresence({ ...quem, previouslyRegistered });
    return quem.isActive() ? dizerQueFoi(quem, resultado) : undefined;
  } catch (erro) {
    if (!quem.isActive()) return undefined;
    const falha = dizer(quem, describePresenceFailure(erro));
    return { ...falha, emDuvida: isAmbiguousWriteError(erro) };
  }
}

/** False where it isn't there. Fails while the church can't be asked. */
export async function acharPresenca(quem: QuemEnvia): Promise<RetornoDaPresenca | false> {
  const achada = await procurarPresenca(quem);
  return achada && dizerQueFoi(quem, achada);
}
