import type { MinistrySummary } from '@/core/data/ministries';
import { findMinistryBySlug } from '@/core/domain/ministry-slugs';
import type { User } from '@/core/domain/user';
import {
  canAccessMemberMinistryList,
  resolveMinistryPermissions,
} from '@/features/ministry-shell/access';
import type { MinistryShellState } from '@/features/ministry-shell/context';

export const SEM_ACESSO_AO_MINISTERIO =
  'Você não tem acesso à área do membro deste ministério. Fale com a liderança se precisar de vínculo.';

type Entrada = {
  /** Only an approved one, with the means to read: what else is missing counts as no session. */
  readonly profile: User | null;
  readonly slug: string | null;
  /** The ministry that this slug has already opened. */
  readonly foundId?: string;
  readonly list: { readonly data?: readonly MinistrySummary[]; readonly error: unknown };
};

/** What stands between a member and the ministry of an address, if anything does. */
export function resolveMinistryShellState({
  profile,
  slug,
  foundId,
  list,
}: Entrada): MinistryShellState {
  if (!profile) {
    return {
      status: 'forbidden',
      reason: 'unauthenticated',
      message:
        'Você precisa estar autenticado com uma conta aprovada para acessar este ministério.',
    };
  }
  if (!canAccessMemberMinistryList(profile)) {
    return {
      status: 'forbidden',
      reason: 'not_internal',
      message: 'A área de ministérios é restrita a membros com acesso interno.',
    };
  }
  if (slug === null) {
    return {
      status: 'not_found',
      reason: 'invalid_slug',
      message: 'Ministério não encontrado.',
    };
  }
  if (!list.data) {
    if (!list.error) return { status: 'loading' };
    return {
      status: 'error',
      reason: 'loading_error',
      message: 'Não foi possível carregar este ministério. Verifique a conexão e tente novamente.',
    };
  }
  // Once open, a ministry stays open under a new name, and makes way for no other one when it is gone.
  const ministry =
    foundId === undefined
      ? findMinistryBySlug(list.data, slug)
      : list.data.find(({ id }) => id === foundId);
  if (!ministry) {
    return {
      status: 'not_found',
      reason: 'not_found',
      message: 'O endereço pode ter mudado, ou você ainda não tem acesso a este ministério.',
    };
  }
  const permissions = resolveMinistryPermissions(profile, ministry.id);
  return permissions.areaDoMembro
    ? { status: 'ready', ministry, permissions }
    : { status: 'forbidden', reason: 'forbidden', message: SEM_ACESSO_AO_MINISTERIO };
}
