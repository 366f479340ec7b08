import { temAlgumMinisterioVisivel } from '@/core/domain/permissions';
import type { PodeAbrir } from '@/design/cards/evento';
import { canAccessAvailability } from '@/features/ministry-shell/access';
import {
  canConfirmPresence,
  canShowKids,
  canShowMinistries,
  type SessionState,
} from '@/session/session-kinds';

/** Which screens a link that the church stored for everybody may open for this member. */
export function telasDoMembro(session: SessionState, temFilhos: boolean): PodeAbrir {
  const perfil = session.kind === 'approved' ? session.profile : undefined;
  const ministerios = canShowMinistries(session);
  const comDireito = new Map([
    ['/(member)/(tabs)/check-in', canShowKids(session, temFilhos)],
    ['/(member)/(tabs)/ministries', ministerios && temAlgumMinisterioVisivel(perfil)],
    ['/(member)/presence', canConfirmPresence(session)],
    ['/(member)/ministries/availability', canAccessAvailability(perfil)],
  ]);
  return (rota) => comDireito.get(rota) ?? true;
}
