/*
 * Checks how a raw profile reply becomes a user, by feeding `meDtoToUser` a small base reply with
 * a few fields changed. The table takes one field or pair of fields per row and compares the whole
 * user, so a stray extra value fails too. The separate tests cover the permission map, an account
 * waiting for approval, and replies that can't be read.
 */
import { meDtoToUser } from '@/core/domain/user';

const base = { id: 'u1', nome: 'Ana', email: 'ana@exemplo.com', ativo: true };

describe('meDtoToUser', () => {
  test.each([
    [
      'roles: other words are dropped, order and repeats stay',
      { roles: ['admin', 5, 'pastor', 'membro', 'admin'] },
      { roles: ['admin', 'membro', 'admin'] },
    ],
    ['roles that are no list', { roles: 'admin' }, { roles: [] }],
    ['an inherited name is no role', { roles: ['constructor', 'toString'] }, { roles: [] }],
    ['ativo as a text', { ativo: 'true' }, { ativo: false }],
    [
      'an unknown approval status keeps the roles',
      { status_aprovacao: 'concluido', roles: ['obreiro'] },
      { statusAprovacao: 'pendente', roles: ['obreiro'] },
    ],
    [
      'onboarding',
      { onboarding_opcional: 1, onboarding_status: 'x' },
      { onboardingOpcional: undefined, onboardingStatus: 'pendente' },
    ],
    ['onboarding status null', { onboarding_status: null }, { onboardingStatus: undefined }],
    [
      'theme in another case',
      { tema: 'Claro', tema_padrao: 'escuro' },
      { tema: undefined, temaPadrao: 'escuro' },
    ],
    [
      'a role is no church level',
      { nivel_eclesiastico: 'admin' },
      { nivelEclesiastico: undefined },
    ],
    [
      'module access',
      { acessos_de_modulo: { liberados: ['kids', 3] } },
      { acessosDeModulo: { liberados: ['kids'], bloqueados: [] } },
    ],
    [
      'required data, first name null',
      { dados_da_ficha: null, dados_obrigatorios: { membro: true } },
      { dadosObrigatorios: { membro: true } },
    ],
    [
      'required data, first name wins',
      { dados_da_ficha: {}, dados_obrigatorios: { membro: true } },
      { dadosObrigatorios: {} },
    ],
    ['no e-mail', { email: null }, { email: '' }],
    ['no permissions', { permissoes_ministerios: null }, { permissoesMinisterios: undefined }],
    ['permissions as a list', { permissoes_ministerios: [] }, { permissoesMinisterios: {} }],
  ])('%s', (_caso, dto, esperado) => {
    // What the base reply alone yields. No approval status is sent, so it shows as 'pendente', yet
    // the roles of a row survive: only a status sent as exactly 'pendente' cuts them.
    const simples = { ...base, roles: [], ministerios: [], statusAprovacao: 'pendente' };
    // `toEqual` takes an undefined property and a missing one as equal, so a row that expects
    // undefined only says that no value came through.
    expect(meDtoToUser({ ...base, ...dto })).toEqual({ ...simples, ...esperado });
  });

  test('permissions: only entries under their own id, only flags that are exactly true', () => {
    const { permissoesMinisterios } = meDtoToUser({
      ...base,
      permissoes_ministerios: {
        'min-louvor': {
          ministerio_id: 'min-louvor',
          recursos: true,
          lidera: 'true',
          financeiro: 1,
          tipo_vinculo: 'lider',
        },
        'min-jovens': { ministerio_id: 'min-louvor', recursos: true },
        'min-kids': null,
      },
    });
    // 'min-jovens' goes because its entry names another ministry, 'min-kids' because null is no
    // entry.
    expect(Object.keys(permissoesMinisterios ?? {})).toEqual(['min-louvor']);
    expect(permissoesMinisterios?.['min-louvor']).toMatchObject({
      ministerioId: 'min-louvor',
      recursos: true,
      lidera: false,
      financeiro: false,
      tipoVinculo: undefined,
    });
    // On an ordinary object this lookup would find the inherited `Object` function and pass for a
    // permission.
    expect(permissoesMinisterios?.constructor).toBeUndefined();
  });

  test('an account that waits for approval keeps nothing beyond a visitor’s rights', () => {
    const user = meDtoToUser({
      ...base,
      status_aprovacao: 'pendente',
      roles: ['admin'],
      ministerios: ['min-louvor'],
      nivel_eclesiastico: 'pastor',
      permissoes_ministerios: { 'min-louvor': { ministerio_id: 'min-louvor', recursos: true } },
      acessos_de_modulo: { liberados: ['kids'] },
      vinculo: 'membro_pendente',
      tema: 'escuro',
    });
    // The church level, permissions and module access are gone, while `vinculo` and `tema` stay,
    // for they give no rights here.
    expect(user).toEqual({
      ...base,
      statusAprovacao: 'pendente',
      roles: ['visitante'],
      ministerios: [],
      vinculo: 'membro_pendente',
      tema: 'escuro',
    });
  });

  test('an empty reply and an unreadable list of modules fail', () => {
    // Only null or undefined counts as an empty reply; a text such as '<html>' is read as a
    // profile without fields, hence the blank id below.
    expect(() => meDtoToUser(null)).toThrow();
    expect(() => meDtoToUser({ ...base, acessos_de_modulo: { bloqueados: 'kids' } })).toThrow();
    expect(meDtoToUser('<html>').id).toBe('');
  });
});
