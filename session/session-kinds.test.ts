/*
 * Takes raw profiles through `meDtoToUser` and `sessionFromProfile` and checks which session comes
 * out. The table then asks the access functions about that session, while the last test looks at
 * the whole profile that a person without a clear approval is left with.
 */
import { meDtoToUser } from '@/core/domain/user';
import {
  availableModes,
  canShowKids,
  canShowMinistries,
  sessionFromProfile,
} from '@/session/session-kinds';

const perfil = (dto: Record<string, unknown>) =>
  meDtoToUser({ id: 'u1', ativo: true, status_aprovacao: 'aprovado', roles: ['membro'], ...dto });

test.each([
  ['approved', perfil({}), 'approved', ['member'], true],
  [
    'not active comes before refused',
    perfil({ ativo: false, status_aprovacao: 'recusado' }),
    'inactive',
    [],
    false,
  ],
  ['refused', perfil({ status_aprovacao: 'recusado' }), 'rejected', [], false],
  ['a blank id', perfil({ id: '   ' }), 'error', [], false],
  ['a visitor', perfil({ roles: ['visitante'] }), 'approved', ['member'], false],
])('%s', (_caso, profile, kind, modos, ministerios) => {
  const session = sessionFromProfile(profile);
  expect(session.kind).toBe(kind);
  expect(availableModes(session)).toEqual(modos);
  expect(canShowMinistries(session)).toBe(ministerios);
  expect(canShowKids(session, true)).toBe(kind === 'approved');
  // Not knowing yet whether there are children counts as having none: only a plain `true` opens
  // Kids.
  expect(canShowKids(session, undefined)).toBe(false);
});

test('without a clear approval the person gets in as a visitor, whatever the profile grants', () => {
  const profile = perfil({
    status_aprovacao: 'em análise',
    roles: ['admin'],
    ministerios: ['m'],
    nivel_eclesiastico: 'pastor',
    permissoes_ministerios: { m: { ministerio_id: 'm', recursos: true } },
    acessos_de_modulo: { liberados: ['kids'] },
    tema: 'escuro',
  });
  // The unknown status became `pendente`. That keeps the person and the theme, but swaps `admin`
  // for `visitante`, empties the ministries and drops the level and the module access.
  expect(sessionFromProfile(profile)).toEqual({
    kind: 'approved',
    profile: {
      id: 'u1',
      nome: '',
      email: '',
      ativo: true,
      statusAprovacao: 'pendente',
      roles: ['visitante'],
      ministerios: [],
      permissoesMinisterios: {},
      tema: 'escuro',
    },
  });
});
