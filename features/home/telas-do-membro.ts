import { temAlgumMinisterioVisivel } from '@/core/domain/permissions';
import type { PodeAbrir } from '@/design/cards/evento';
import { type BannerAccess, telasCom } from '@/features/home/inicio/destinos';
import { canAccessAvailability } from '@/features/ministry-shell/access';
import {
  canConfirmPresence,
  canShowKids,
  canShowMinistries,
  type SessionState,
} from '@/session/session-kinds';

/** By the profile alone, whatever is on today. */
export function direitosDoMembro(session: SessionState, temFilhos: boolean): BannerAccess {
  const perfil = session.kind === 'approved' ? session.profile : undefined;
  return {
    kids: canShowKids(session, temFilhos),
    presence: canConfirmPresence(session),
    ministries: canShowMinistries(session) && temAlgumMinisterioVisivel(perfil),
    availability: canAccessAvailability(perfil),
  };
}

/** Which screens a link that the church stored for everybody may open for this member. */
export const telasDoMembro = (session: SessionState, temFilhos: boolean): PodeAbrir =>
  telasCom(direitosDoMembro(session, temFilhos));
