import { API_CLIENT_VERSION } from '@/core/api/client';
import { APP_NAME } from '@/core/domain/user';

/** The identity that read a piece of data. It heads every key, so no identity sees another's. */
export type MemberScope = {
  readonly baseUrl: string;
  /** The sign-in provider's session. */
  readonly sessionId: string;
  /** The approved profile. */
  readonly userId: string;
  readonly access: 'member' | 'visitor';
};

export const MEMBER_DATA_SCOPE = `${APP_NAME}:${API_CLIENT_VERSION}`;

const scopeKey = ({ baseUrl, sessionId, userId, access }: MemberScope) =>
  ['member-data', baseUrl, sessionId, userId, access] as const;

export const memberKeys = {
  all: ['member-data'] as const,
  scope: scopeKey,
  home: (scope: MemberScope) => [...scopeKey(scope), 'meu-inicio'] as const,
  agenda: (scope: MemberScope) => [...scopeKey(scope), 'agenda'] as const,
  churchEvents: (scope: MemberScope) => [...scopeKey(scope), 'agenda', 'eventos'] as const,
  ministryEvents: (scope: MemberScope) =>
    [...scopeKey(scope), 'agenda', 'eventos_ministerio'] as const,
};

/** The server's tables that say who the member is and what he or she may see. */
export const TABELAS_DA_IDENTIDADE = [
  'profiles',
  'user_roles',
  'pessoas',
  'pessoa_ministerios',
  'ministerio_lideres',
  'ministerio_tesoureiros',
  'ministerios',
  'celulas',
  'celula_zarovav',
] as const;
