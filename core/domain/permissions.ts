/*
 * Answers what a user may see or do, as plain functions of the user and a ministry id. The
 * per-ministry questions end in `pode`, which passes an admin at once and otherwise needs the flag
 * on the entry that permissoesDe accepts. The list filters and the console and visibility checks
 * rest on the same path, so a change in `pode` reaches them too. A missing user is granted
 * nothing.
 */
import type { PermissoesDoMinisterio, Role, User } from '@/core/domain/user';

type Ministerio = { id: string };
type Flag = 'areaDoMembro' | 'areaAdministrativa' | 'podeEscrever' | 'recursos' | 'financeiro';

/**
 * Each of these roles opens the console without any ministry entry. Apart from 'admin', none of
 * them grants a ministry flag.
 */
const ROLES_DO_CONSOLE: readonly Role[] = [
  'admin',
  'lider_ministerio',
  'obreiro',
  'professor_kids',
];

export const eAdmin = (user?: User | null): boolean => user?.roles.includes('admin') ?? false;

/** The user's standing in a ministry. An entry kept under another ministry's id counts for none. */
export function permissoesDe(
  user: User | null | undefined,
  ministerioId: string,
): PermissoesDoMinisterio | undefined {
  const mapa = user?.permissoesMinisterios;
  // Object.hasOwn keeps an inherited name such as 'constructor' from passing as an entry.
  if (!mapa || !Object.hasOwn(mapa, ministerioId)) return undefined;
  const permissoes = mapa[ministerioId];
  return permissoes?.ministerioId === ministerioId ? permissoes : undefined;
}

/**
 * Comparing with true turns a missing entry or an unset flag into a plain false.
 */
const pode = (user: User | null | undefined, ministerioId: string, flag: Flag): boolean =>
  eAdmin(user) || permissoesDe(user, ministerioId)?.[flag] === true;

export const podeVerAreaDoMembro = (user: User | null | undefined, ministerioId: string) =>
  pode(user, ministerioId, 'areaDoMembro');

export const podeVerAreaAdministrativa = (user: User | null | undefined, ministerioId: string) =>
  pode(user, ministerioId, 'areaAdministrativa');

export const podeEscreverNoMinisterio = (user: User | null | undefined, ministerioId: string) =>
  pode(user, ministerioId, 'podeEscrever');

export const temRecursos = (user: User | null | undefined, ministerioId: string) =>
  pode(user, ministerioId, 'recursos');

export const podeVerFinanceiro = (user: User | null | undefined, ministerioId: string) =>
  pode(user, ministerioId, 'financeiro');

/**
 * Either area is enough, but 'recursos' or 'financeiro' alone is not.
 */
export const podeVerMinisterio = (user: User | null | undefined, ministerioId: string) =>
  podeVerAreaDoMembro(user, ministerioId) || podeVerAreaAdministrativa(user, ministerioId);

export const acessoAoPainel = (user: User | null | undefined, ministerioId: string) => ({
  recursos: temRecursos(user, ministerioId),
  financeiro: podeVerFinanceiro(user, ministerioId),
});

export const podeAdministrar = (ministerio: Ministerio, user?: User | null) =>
  podeVerAreaAdministrativa(user, ministerio.id);

export const ministeriosDaAreaDoMembro = <M extends Ministerio>(
  ministerios: readonly M[],
  user?: User | null,
): M[] => ministerios.filter(({ id }) => podeVerAreaDoMembro(user, id));

export const ministeriosQueAdministro = <M extends Ministerio>(
  ministerios: readonly M[],
  user?: User | null,
): M[] => ministerios.filter(({ id }) => podeVerAreaAdministrativa(user, id));

export const podeCriarMinisterio = (user?: User | null): boolean => eAdmin(user);

/**
 * Walks the ids of the user's own map, so even an admin gets false when it is empty; callers that
 * must let admins in check the role first. Going through `pode` also discards entries stored under
 * another ministry's id.
 */
const temAlgumMinisterioCom = (user: User | null | undefined, flags: readonly Flag[]): boolean =>
  Object.keys(user?.permissoesMinisterios ?? {}).some((id) =>
    flags.some((flag) => pode(user, id, flag)),
  );

export const temAcessoAoConsole = (user?: User | null): boolean =>
  (user?.roles.some((role) => ROLES_DO_CONSOLE.includes(role)) ?? false) ||
  temAlgumMinisterioCom(user, ['areaAdministrativa']);

/**
 * An entry with only 'financeiro' or 'podeEscrever' does not make a ministry visible here.
 */
export const temAlgumMinisterioVisivel = (user?: User | null): boolean =>
  eAdmin(user) || temAlgumMinisterioCom(user, ['areaDoMembro', 'recursos', 'areaAdministrativa']);
