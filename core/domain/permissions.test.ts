/*
 * Runs the permission checks against users built by meDtoToUser, so the mapping from the server's
 * shape is exercised along with the rules. The table pairs one user per row with the answers of
 * seven checks, all asked about 'min-louvor' where they take a ministry. The last test sets a
 * mismatched permissions map by hand on the finished User.
 */
import {
  ministeriosDaAreaDoMembro,
  permissoesDe,
  podeVerAreaDoMembro,
  podeVerFinanceiro,
  podeVerMinisterio,
  temAcessoAoConsole,
  temAlgumMinisterioVisivel,
  temRecursos,
} from '@/core/domain/permissions';
import { meDtoToUser, permissoesDoMinisterioDtoToModel, type User } from '@/core/domain/user';

/**
 * Only roles and ministry entries vary between cases; the person is otherwise active and approved.
 */
const pessoa = (roles: string[], permissoes?: Record<string, Record<string, unknown>>): User =>
  meDtoToUser({
    id: 'u1',
    ativo: true,
    status_aprovacao: 'aprovado',
    roles,
    permissoes_ministerios: permissoes,
  });

/**
 * Two ministries, so that `lista` proves the filtering: the admin gets both, the managing member
 * only 'min-louvor'.
 */
const ministerios = [{ id: 'min-coral' }, { id: 'min-louvor' }];

test.each([
  [
    'nobody',
    undefined,
    {
      area: false,
      recursos: false,
      dinheiro: false,
      ministerio: false,
      algum: false,
      console: false,
      lista: [],
    },
  ],
  [
    'an admin without any entry',
    pessoa(['admin']),
    {
      area: true,
      recursos: true,
      dinheiro: true,
      ministerio: true,
      algum: true,
      console: true,
      lista: ministerios,
    },
  ],
  [
    'a leader without entries',
    pessoa(['lider_ministerio']),
    {
      area: false,
      recursos: false,
      dinheiro: false,
      ministerio: false,
      algum: false,
      console: true,
      lista: [],
    },
  ],
  [
    'a member with resources only',
    pessoa(['membro'], { 'min-louvor': { ministerio_id: 'min-louvor', recursos: true } }),
    {
      area: false,
      recursos: true,
      dinheiro: false,
      ministerio: false,
      algum: true,
      console: false,
      lista: [],
    },
  ],
  [
    'a member who manages one ministry',
    pessoa(['membro'], {
      'min-louvor': {
        ministerio_id: 'min-louvor',
        area_do_membro: true,
        area_administrativa: true,
      },
    }),
    {
      area: true,
      recursos: false,
      dinheiro: false,
      ministerio: true,
      algum: true,
      console: true,
      lista: [{ id: 'min-louvor' }],
    },
  ],
])('%s', (_caso, user, esperado) => {
  // The leader's row separates two ideas: the role alone opens the console, yet without entries no
  // ministry is visible. The resources row shows the reverse: `algum` is true while `ministerio`
  // stays false.
  expect({
    area: podeVerAreaDoMembro(user, 'min-louvor'),
    recursos: temRecursos(user, 'min-louvor'),
    dinheiro: podeVerFinanceiro(user, 'min-louvor'),
    ministerio: podeVerMinisterio(user, 'min-louvor'),
    algum: temAlgumMinisterioVisivel(user),
    console: temAcessoAoConsole(user),
    lista: ministeriosDaAreaDoMembro(ministerios, user),
  }).toEqual(esperado);
});

test('an entry under a foreign id counts for neither ministry', () => {
  // The entry names 'm' but is stored under 'outro'. Asking for 'outro' finds it and rejects the
  // differing id; asking for 'm' finds no key.
  const permissoes = permissoesDoMinisterioDtoToModel({ ministerio_id: 'm', area_do_membro: true });
  const user: User = { ...pessoa(['membro']), permissoesMinisterios: { outro: permissoes } };
  expect(permissoesDe(user, 'outro')).toBeUndefined();
  expect(permissoesDe(user, 'm')).toBeUndefined();
  expect(temAlgumMinisterioVisivel(user)).toBe(false);
});
