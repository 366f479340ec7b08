/*
 * Goes through the answers that stand between a member and a ministry, one table row for each, and
 * then checks what happens to a ministry that is already open. The people, lists and addresses are
 * built once and combined in the rows.
 */
import { mapMinistrySummaryDto } from '@/core/data/ministries';
import { meDtoToUser } from '@/core/domain/user';
import { resolveMinistryShellState } from '@/features/ministry-shell/shell-state';

/**
 * The permissions are the same whatever the roles: "banda" opens its member area and "coral"
 * doesn't.
 */
const pessoa = (roles: string[]) =>
  meDtoToUser({
    id: 'ana',
    ativo: true,
    status_aprovacao: 'aprovado',
    roles,
    permissoes_ministerios: {
      banda: { ministerio_id: 'banda', area_do_membro: true },
      coral: { ministerio_id: 'coral', area_do_membro: false },
    },
  });
const lista = (...ministerios: [string, string][]) => ({
  data: ministerios.map(([id, nome]) => mapMinistrySummaryDto({ id, nome })),
  error: null,
});
/**
 * The ministry named "Louvor" has the id "banda", so a row that finds it by slug also shows that
 * the permission is looked up by id.
 */
const todos = lista(['banda', 'Louvor'], ['coral', 'Coral']);
const ana = pessoa(['membro']);
/**
 * Neither data nor error: the first read hasn't ended.
 */
const vazia = { data: undefined, error: null };

// The order of the checks matters. The visitor has no slug either, but is refused before the slug
// is looked at. In the last row the data outweighs the error, so a failed refresh doesn't close a
// ministry.
test.each([
  ['unauthenticated', { profile: null, slug: 'louvor', list: todos }],
  ['not_internal', { profile: pessoa(['visitante']), slug: null, list: vazia }],
  ['invalid_slug', { profile: ana, slug: null, list: vazia }],
  ['loading_error', { profile: ana, slug: 'louvor', list: { error: new Error() } }],
  ['loading', { profile: ana, slug: 'louvor', list: vazia }],
  ['not_found', { profile: ana, slug: 'louvor', list: lista() }],
  ['forbidden', { profile: ana, slug: 'coral', list: todos }],
  ['ready', { profile: ana, slug: 'louvor', list: todos }],
  ['ready', { profile: ana, slug: 'louvor', list: { ...todos, error: new Error() } }],
])('%s', (resultado, entrada) => {
  const state = resolveMinistryShellState(entrada);
  // Loading and ready carry no reason, so their status is compared instead.
  expect('reason' in state ? state.reason : state.status).toBe(resultado);
});

test('an open ministry stays open under a new name, and gives its place to no other', () => {
  // With `foundId` the ministry is sought by id alone, and the slug no longer decides.
  const aberta = { profile: ana, slug: 'louvor', foundId: 'banda' };
  const outra: [string, string] = ['outra', 'Louvor Jovem'];
  // "banda" has lost the name that gave the slug, and is still the one shown.
  expect(
    resolveMinistryShellState({ ...aberta, list: lista(outra, ['banda', 'Banda']) }),
  ).toMatchObject({ status: 'ready', ministry: { id: 'banda', nome: 'Banda' } });
  // "Louvor Jovem" is on the list, but doesn't take the place of the one that is gone.
  expect(resolveMinistryShellState({ ...aberta, list: lista(outra) }).status).toBe('not_found');
});
