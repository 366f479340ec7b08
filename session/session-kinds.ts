import type { Role, User } from '@/core/domain/user';

export type SessionState =
  /** The sign-in provider has not loaded yet, or a sign-out is running. */
  | { kind: 'resolvingClerk' }
  /** The provider did not load in time, or reloading it failed. */
  | { kind: 'clerkUnavailable' }
  | { kind: 'signedOut' }
  /** Signed in at the provider; what the church says is not known yet. */
  | { kind: 'loadingProfile' }
  /** Also a profile that waits for approval: then with a visitor's rights only. */
  | { kind: 'approved'; profile: User }
  | { kind: 'inactive'; profile: User }
  | { kind: 'rejected'; profile: User }
  | { kind: 'error'; message: string };

export type Mode = 'member';

export const implementedModes: readonly Mode[] = ['member'];

export const PAPEIS_COM_MINISTERIOS: readonly Role[] = [
  'admin',
  'lider_ministerio',
  'obreiro',
  'professor_kids',
  'membro',
];

export function sessionFromProfile(profile: User): SessionState {
  if (!profile.id.trim()) {
    return {
      kind: 'error',
      message: 'Não foi possível confirmar seu perfil. Tente novamente.',
    };
  }
  if (!profile.ativo) return { kind: 'inactive', profile };
  if (profile.statusAprovacao === 'recusado') return { kind: 'rejected', profile };
  if (profile.statusAprovacao === 'pendente') {
    const { acessosDeModulo: _acessos, nivelEclesiastico: _nivel, ...resto } = profile;
    return {
      kind: 'approved',
      profile: { ...resto, roles: ['visitante'], ministerios: [], permissoesMinisterios: {} },
    };
  }
  return { kind: 'approved', profile };
}

export const availableModes = (session: SessionState): readonly Mode[] =>
  session.kind === 'approved' ? implementedModes : [];

/** Decides between a member's and a visitor's access. */
export const canShowMinistries = (session: SessionState): boolean =>
  session.kind === 'approved' &&
  session.profile.roles.some((role) => PAPEIS_COM_MINISTERIOS.includes(role));

export const canShowKids = (session: SessionState, temFilhos: boolean | undefined): boolean =>
  session.kind === 'approved' && temFilhos === true;

/** In some ministry at least; whether a service is open for it, the church says. */
export const canConfirmPresence = (session: SessionState): boolean =>
  session.kind === 'approved' &&
  canShowMinistries(session) &&
  Object.values(session.profile.permissoesMinisterios ?? {}).some(
    ({ checkinServico }) => checkinServico,
  );
