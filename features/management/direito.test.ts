/*
 * Checks which of the three rights each kind of member holds. The rows go through the real mapping
 * of a server reply to a user and the real lookup of permissions, so a change in either shows here
 * too; `null` stands for a ministry that isn't known yet.
 */
import { meDtoToUser } from '@/core/domain/user';
import { temDireito } from '@/features/management/direito';
import { resolveMinistryPermissions } from '@/features/ministry-shell/access';

/** Somebody in the ministry "m", with these rights there and these roles in the church. */
function gestaoDe(direitos: object, roles: string[] = ['membro']) {
  const user = meDtoToUser({
    id: 'u',
    ativo: true,
    status_aprovacao: 'aprovado',
    roles,
    permissoes_ministerios: { m: { ministerio_id: 'm', area_do_membro: true, ...direitos } },
  });
  return { user, permissoes: resolveMinistryPermissions(user, 'm') };
}

test.each([
  ['a leader', gestaoDe({ pode_escrever: true }), ['escrever']],
  ['a treasurer', gestaoDe({ financeiro: true }), ['financeiro']],
  ['a teacher of the children, in any ministry', gestaoDe({}, ['professor_kids']), ['kids']],
  ['a member', gestaoDe({}), []],
  ['nobody knows yet who', null, []],
])('%s opens only what their right is for', (_quem, gestao, abertas) => {
  const todas = ['escrever', 'financeiro', 'kids'] as const;
  // `filter` keeps the order of `todas`, so a row with several rights must list them in that
  // order.
  expect(todas.filter((exige) => temDireito(gestao, exige))).toEqual(abertas);
});
