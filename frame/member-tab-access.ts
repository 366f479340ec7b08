import { useContext, useEffect, useState } from 'react';
import { temAlgumMinisterioVisivel } from '@/core/domain/permissions';
import { readNow, write } from '@/platform/secure-storage';
import { MemberResourcesContext, useNativeHome } from '@/session/member-resources';
import { canShowKids, canShowMinistries } from '@/session/session-kinds';
import { useSession } from '@/session/session-provider';

export type MemberTabAccess = {
  ministries: boolean;
  'check-in': boolean;
  /** Until then the Kids tab may still come. */
  childrenKnown: boolean;
};

const CHAVE = 'kids.quem-tem-filhos';

/** Who had children when the home was last read on this phone. */
let quemTinha: string | undefined;

const tinhaFilhos = (userId: string | undefined): boolean => {
  quemTinha ??= readNow(CHAVE) ?? '';
  return quemTinha === userId;
};

function lembrar(userId: string | undefined, temFilhos: boolean): void {
  if (!userId || temFilhos === tinhaFilhos(userId)) return;
  quemTinha = temFilhos ? userId : '';
  // Where the phone can't keep it, the tab comes with the home.
  write(CHAVE, quemTinha).catch(() => {});
}

/**
 * The home may take long on a bad line, while a family stands at the door: until it has been read, the last
 * answer for the same person holds, also of another day, and the Kids tab is there. A new answer waits for
 * the next frame: another tab makes the whole frame draw anew, and what the home has just read comes first.
 */
function useTemFilhos(): boolean | undefined {
  const userId = useContext(MemberResourcesContext)?.scope.userId;
  const filhos = useNativeHome()?.data?.filhos;
  const temFilhos = filhos && filhos.length > 0;
  const [ultima, setUltima] = useState<{ userId?: string; temFilhos: boolean }>();
  useEffect(() => {
    if (temFilhos === undefined) return;
    lembrar(userId, temFilhos);
    const quadro = requestAnimationFrame(() => setUltima({ userId, temFilhos }));
    return () => cancelAnimationFrame(quadro);
  }, [userId, temFilhos]);
  return ultima?.userId === userId ? ultima?.temFilhos : tinhaFilhos(userId) || undefined;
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
