import { temAlgumMinisterioVisivel } from '@/core/domain/permissions';
import { useNativeHome } from '@/session/member-resources';
import { canShowKids, canShowMinistries } from '@/session/session-kinds';
import { useSession } from '@/session/session-provider';

export type MemberTabAccess = { ministries: boolean; 'check-in': boolean };

export function useMemberTabAccess(): MemberTabAccess {
  const { session } = useSession();
  const filhos = useNativeHome()?.data?.filhos;
  return {
    ministries:
      session.kind === 'approved' &&
      canShowMinistries(session) &&
      temAlgumMinisterioVisivel(session.profile),
    'check-in': canShowKids(session, filhos !== undefined && filhos.length > 0),
  };
}
