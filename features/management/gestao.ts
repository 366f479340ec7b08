import { useContext } from 'react';
import { type MinistrySummary, ministryListOptions } from '@/core/data/ministries';
import { eAdmin } from '@/core/domain/permissions';
import type { User } from '@/core/domain/user';
import { resolveMinistryPermissions } from '@/features/ministry-shell/access';
import type { MinistryPermissions } from '@/features/ministry-shell/context';
import { useLeitura } from '@/session/leitura';
import { MemberResourcesContext } from '@/session/member-resources';
import type { MemberResources } from '@/session/member-watcher';
import { useSession } from '@/session/session-provider';

/** What a management screen works with. */
export type Gestao = {
  readonly resources: MemberResources;
  readonly user: User;
  readonly ministerio: MinistrySummary;
  readonly permissoes: MinistryPermissions;
  /** An administrator of the whole church. */
  readonly admin: boolean;
};

/** The member's ministries; nothing, and nothing is read, for a visitor. */
export const useMinisterios = () => useLeitura(({ api, scope }) => ministryListOptions(api, scope));

type GestaoDoMinisterio = {
  readonly gestao: Gestao | null;
  readonly carregando: boolean;
  /** Only when the list of ministries couldn't be read. */
  readonly tentarDeNovo: (() => void) | null;
};

const CARREGANDO: GestaoDoMinisterio = { gestao: null, carregando: true, tentarDeNovo: null };
const NENHUMA: GestaoDoMinisterio = { ...CARREGANDO, carregando: false };

/** The ministry as the member's list has it, and what the member may do there. A visitor has none. */
export function useGestao(ministerioId: string): GestaoDoMinisterio {
  const resources = useContext(MemberResourcesContext);
  const { session } = useSession();
  const lista = useMinisterios();
  if (resources?.scope.access === 'visitor') return NENHUMA;
  if (!resources || session.kind !== 'approved' || !lista || lista.isPending) return CARREGANDO;
  if (!lista.data) {
    return { gestao: null, carregando: false, tentarDeNovo: () => void lista.refetch() };
  }
  const ministerio = lista.data.find(({ id }) => id === ministerioId);
  const user = session.profile;
  return {
    gestao: ministerio
      ? {
          resources,
          user,
          ministerio,
          permissoes: resolveMinistryPermissions(user, ministerioId),
          admin: eAdmin(user),
        }
      : null,
    carregando: false,
    tentarDeNovo: null,
  };
}
