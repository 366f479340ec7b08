/*
 * Checks who gets which rights in a ministry, who sees the availability and who manages the kids.
 * The people are built from server-shaped data through `meDtoToUser`, so a break in that mapping
 * shows here as well. Each table runs one assertion over many kinds of person.
 */
import { meDtoToUser, type User } from '@/core/domain/user';
import {
  canAccessAvailability,
  eOKids,
  podeGerenciarKids,
  resolveMinistryPermissions,
  selectMemberMinistries,
} from '@/features/ministry-shell/access';

/**
 * An approved, active person unless `dto` says otherwise, as it is spread last.
 */
const pessoa = (roles: string[], dto: Record<string, unknown> = {}): User =>
  meDtoToUser({ id: 'u1', ativo: true, status_aprovacao: 'aprovado', roles, ...dto });

/**
 * The rights of one ministry in the server's spelling, keyed by its id.
 */
const entrada = (id: string, flags: Record<string, boolean>) => ({
  permissoes_ministerios: { [id]: { ministerio_id: id, ...flags } },
});

const tudo = {
  area_do_membro: true,
  recursos: true,
  lista_participantes: true,
  indisponibilidade: true,
  pode_escrever: true,
  lidera: true,
  financeiro: true,
};

/**
 * In the order in which `resolveMinistryPermissions` builds its object, since the test joins the
 * granted flags into one string and compares that.
 */
const FLAGS =
  'areaDoMembro recursos listaParticipantes indisponibilidade podeEscrever lidera financeiro';

test.each([
  ['nobody', undefined, ''],
  ['an administrator without an entry', pessoa(['admin']), FLAGS],
  ['a member with every flag', pessoa(['membro'], entrada('m1', tudo)), FLAGS],
  ['an inactive one', { ...pessoa(['membro'], entrada('m1', tudo)), ativo: false }, ''],
  ['a visitor', pessoa(['visitante'], entrada('m1', tudo)), ''],
  ["another ministry's member", pessoa(['membro'], entrada('m2', tudo)), ''],
  [
    'one whose member area is closed',
    pessoa(['membro'], entrada('m1', { ...tudo, area_do_membro: false })),
    '',
  ],
  [
    'unavailability without the resources',
    pessoa(['membro'], entrada('m1', { area_do_membro: true, indisponibilidade: true })),
    'areaDoMembro',
  ],
])('what %s may do in a ministry', (_quem, profile, flags) => {
  // The id is taken out first, or as a non-empty string it would pass for a granted flag.
  const { ministerioId, ...permissoes } = resolveMinistryPermissions(profile, 'm1');
  expect(ministerioId).toBe('m1');
  expect(
    Object.entries(permissoes)
      .filter(([, pode]) => pode)
      .map(([flag]) => flag)
      .join(' '),
  ).toBe(flags);
  // The list must agree with the rights: whoever has any flag at all in `m1` finds it listed, and
  // whoever has none doesn't.
  expect(selectMemberMinistries([{ id: 'm1' }], profile)).toHaveLength(flags ? 1 : 0);
});

/**
 * The same ministry twice, once as one where people serve and once as a fellowship group.
 */
const servico = { id: 'm1', servico: true };
const convivencia = { id: 'm1', servico: false };

// An undefined list means the ministries aren't known yet, and the answer then rests on the rights
// alone.
test.each([
  ['an administrator, list unknown', pessoa(['admin']), undefined, true],
  ['an administrator of fellowship groups', pessoa(['admin']), [convivencia], false],
  ['who serves, list unknown', pessoa(['membro'], entrada('m1', tudo)), undefined, true],
  ['who serves', pessoa(['membro'], entrada('m1', tudo)), [servico], true],
  ['who only takes part', pessoa(['membro'], entrada('m1', tudo)), [convivencia], false],
  ['a member of nothing', pessoa(['membro']), undefined, false],
])('availability for %s', (_quem, profile, ministerios, pode) => {
  expect(canAccessAvailability(profile, ministerios)).toBe(pode);
});

test('a module closed for one person closes the kids to a teacher, but not to an administrator', () => {
  // In both lists at once, to show that the block outweighs the grant.
  const fechado = { acessos_de_modulo: { bloqueados: ['kids'], liberados: ['kids'] } };
  expect(podeGerenciarKids(pessoa(['professor_kids']))).toBe(true);
  expect(podeGerenciarKids(pessoa(['professor_kids'], fechado))).toBe(false);
  expect(podeGerenciarKids(pessoa(['admin'], fechado))).toBe(true);
  expect(
    podeGerenciarKids(pessoa(['membro'], { acessos_de_modulo: { liberados: ['kids'] } })),
  ).toBe(true);
  expect(podeGerenciarKids(pessoa(['membro']))).toBe(false);
  expect(['CRIANÇAS', 'Ministério Infantil', 'Louvor'].map((nome) => eOKids({ nome }))).toEqual([
    true,
    true,
    false,
  ]);
});
