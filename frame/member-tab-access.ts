import { useContext, useEffect, useState } from 'react';
import { temAlgumMinisterioVisivel } from '@/core/domain/permissions';
import { MemberResourcesContext, useNativeHome } from '@/session/member-resources';
import { canShowKids, canShowMinistries } from '@/session/session-kinds';
import { useSession } from '@/session/session-provider';

export type MemberTabAccess = {
  ministries: boolean;
  'check-in': boolean;
  /** Until then the Kids tab may still come. */
  childrenKnown: boolean;
};

/**
 * The home is emptied at midnight and may take long to come back on a bad line; until then the last
 * answer for the same person holds, and the Kids tab stays. A new answer waits for the next frame:
 * another tab makes the whole frame draw anew, and what the home has just read comes first.
 */
function useTemFilhos(): boolean | undefined {
  const userId = useContext(MemberResourcesContext)?.scope.userId;
  const filhos = useNativeHome()?.data?.filhos;
  const temFilhos = filhos && filhos.length > 0;
  const [ultima, setUltima] = useState<{ userId?: string; temFilhos: boolean }>();
  useEffect(() => {
    if (temFilhos === undefined) return;
    const quadro = requestAnimationFrame(() => setUltima({ userId, temFilhos }));
    return () => cancelAnimationFrame(quadro);
  }, [userId, temFilhos]);
  return ultima?.userId === userId ? ultima?.temFilhos : undefined;
}

export function useMemberTabAccess(): MemberTabAccess {
  const { session } = useSession();
  const temFilhos = useTemFilhos();
  return {
    ministries:
      session.kind === 'approved' &&
      canShowMinistries(session) &&
      temAlgumMinisterioVisivel(session.profile),
    'check-in': canShowKids(session, temFilhos),
    childrenKnown: temFilhos !== undefined,
  };
}
