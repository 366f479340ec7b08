/*
 * Answers what a person may see and do among the ministries, from the profile alone and without
 * any request. An active, approved account with a fitting role is the gate for the lists, the
 * rights in a ministry and the availability; the finer rights are asked only behind it. The kids'
 * management has a rule of its own.
 */
import type { MinistrySummary } from '@/core/data/ministries';
import {
  eAdmin,
  ministeriosDaAreaDoMembro,
  permissoesDe,
  podeEscreverNoMinisterio,
  podeVerAreaDoMembro,
  podeVerFinanceiro,
  temRecursos,
} from '@/core/domain/permissions';
import type { User } from '@/core/domain/user';
import type { MinistryPermissions } from '@/features/ministry-shell/context';
import { PAPEIS_COM_MINISTERIOS } from '@/session/session-kinds';

/** Whether the person may open the list of ministries, or any ministry, at all. */
export function canAccessMemberMinistryList(profile: User | null | undefined): profile is User {
  // A missing profile fails the first test. As a type guard, a true answer also spares callers a
  // null check.
  return (
    profile?.ativo === true &&
    profile.statusAprovacao === 'aprovado' &&
    profile.roles.some((role) => PAPEIS_COM_MINISTERIOS.includes(role))
  );
}

export const selectMemberMinistries = <M extends { id: string }>(
  ministerios: readonly M[],
  profile: User | null | undefined,
): M[] =>
  canAccessMemberMinistryList(profile) ? ministeriosDaAreaDoMembro(ministerios, profile) : [];

export function resolveMinistryPermissions(
  profile: User | null | undefined,
  ministerioId: string,
): MinistryPermissions {
  // The gate for the whole result: where it is false, every flag below is false as well, for an
  // administrator too. An empty id is refused before the rights are looked up.
  const areaDoMembro =
    ministerioId !== '' &&
    canAccessMemberMinistryList(profile) &&
    podeVerAreaDoMembro(profile, ministerioId);
  const admin = areaDoMembro && eAdmin(profile);
  // Undefined for an administrator without an entry, which is why `admin` stands beside it in the
  // flags below.
  const dele = areaDoMembro ? permissoesDe(profile, ministerioId) : undefined;
  const recursos = areaDoMembro && temRecursos(profile, ministerioId);
  // Unavailability needs the resources too: a member with the `indisponibilidade` flag but no
  // `recursos` gets false.
  return {
    ministerioId,
    areaDoMembro,
    recursos,
    listaParticipantes: admin || dele?.listaParticipantes === true,
    indisponibilidade: admin || (recursos && dele?.indisponibilidade === true),
    podeEscrever: areaDoMembro && podeEscreverNoMinisterio(profile, ministerioId),
    lidera: admin || dele?.lidera === true,
    financeiro: areaDoMembro && podeVerFinanceiro(profile, ministerioId),
  };
}

/** Whether "Minha disponibilidade" is for this person. Without the ministries, by the rights alone. */
export function canAccessAvailability(
  profile: User | null | undefined,
  ministerios?: readonly Pick<MinistrySummary, 'id' | 'servico'>[],
): boolean {
  if (!canAccessMemberMinistryList(profile)) return false;
  // Stays undefined when the list is unknown, which differs from an empty list: an administrator
  // gets true for the first and false for the second.
  const deServico = ministerios?.filter(({ servico }) => servico);
  if (eAdmin(profile)) return deServico === undefined || deServico.length > 0;
  // With a known list only the ministries of service count, so the flag in a fellowship group
  // gives nothing. Otherwise the ids come from the person's own entries.
  const ids = deServico?.map(({ id }) => id) ?? Object.keys(profile.permissoesMinisterios ?? {});
  return ids.some((id) => permissoesDe(profile, id)?.indisponibilidade === true);
}

/** The kids' ministry, which has no mark of its own but its name. */
export const eOKids = ({ nome }: Pick<MinistrySummary, 'nome'>): boolean =>
  /kids|crian|infantil/.test(nome.toLocaleLowerCase('pt-BR'));

/**
 * The order decides: an administrator passes before the block is read, and the block is read
 * before the role and the grant, so it overrules both.
 */
export function podeGerenciarKids(profile: User | null | undefined): boolean {
  if (!profile) return false;
  if (eAdmin(profile)) return true;
  const { liberados = [], bloqueados = [] } = profile.acessosDeModulo ?? {};
  if (bloqueados.includes('kids')) return false;
  return profile.roles.includes('professor_kids') || liberados.includes('kids');
}
