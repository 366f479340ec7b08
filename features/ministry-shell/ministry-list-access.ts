import type { User } from '@/core/domain/user';
import { PAPEIS_COM_MINISTERIOS } from '@/session/session-kinds';

/** Whether the person may open the list of ministries at all. */
export function canAccessMemberMinistryList(profile: User | undefined): boolean {
  return (
    profile?.ativo === true &&
    profile.statusAprovacao === 'aprovado' &&
    profile.roles.some((role) => PAPEIS_COM_MINISTERIOS.includes(role))
  );
}
