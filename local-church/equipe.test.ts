/*
 * Follows the life of a ministry's team through its routes: joining, roles, leadership, leaving,
 * and the requests to serve. Davi acts as the leader in most steps, and the results are read back
 * from the lists that the app itself loads. Where a side effect matters, the tests also look at
 * the table counters or directly into the store.
 */
import { abrirIgreja } from '@/local-church/test-api';

const LOUVOR = '/api/ministerios/min-louvor';
type Membro = { id: string; funcao_ids: string[] };

test('a singer joins, gets roles and leads; leaving takes it all', async () => {
  const { como, criarConta, church } = abrirIgreja();
  // Larissa receives an account here; without one she could neither be made a leader nor send
  // requests herself.
  const [davi, larissa] = [como('davi'), criarConta('larissa')];
  // Starting from the lowest level makes it visible that serving raises her to 'voluntario'.
  church.pessoas.change('pessoa-larissa', { nivel: 'membro' });
  const dela = `${LOUVOR}/pessoas/pessoa-larissa`;
  const naEquipe = async () =>
    (await davi(`GET ${LOUVOR}/pessoas`)).dados.find(({ id }: Membro) => id === 'pessoa-larissa');
  const tabelas = async () => (await davi('GET /api/atualizacoes')).dados.tabelas;
  // These counters tell the app which tables changed; the difference from this state is checked
  // below.
  const antes = await tabelas();

  const entrada = { pessoa_id: 'pessoa-larissa', tipo_vinculo: 'participante' };
  expect((await davi(`POST ${LOUVOR}/pessoas`, entrada)).status).toBe(204);
  // Joining a second time is a conflict and doesn't quietly succeed.
  expect((await davi(`POST ${LOUVOR}/pessoas`, entrada)).status).toBe(409);
  // Only the first id is a role of this ministry. The one of another ministry and the unknown one
  // are dropped without an error.
  const funcao_ids = ['min-louvor-vocal', 'min-kids-professora', 'apagada'];
  await davi(`PUT ${dela}/funcoes`, { funcao_ids });
  await davi(`PUT ${dela}/lideranca`, { lidera: true });
  expect(await naEquipe()).toMatchObject({
    lidera: true,
    tipo_vinculo: 'voluntario',
    nivel_eclesiastico: 'voluntario',
    funcao_ids: ['min-louvor-vocal'],
  });
  // Spreading the old counters in makes the check exact: the five tables named move by these
  // amounts, and no other moves at all.
  expect(await tabelas()).toEqual({
    ...antes,
    pessoas: antes.pessoas + 1,
    pessoa_ministerios: antes.pessoa_ministerios + 2,
    ministerio_lideres: antes.ministerio_lideres + 1,
    pessoa_funcoes: antes.pessoa_funcoes + 1,
  });

  // Nobody who leads shuts the door on himself, but another administrator may.
  expect((await larissa(`PUT ${dela}/lideranca`, { lidera: false })).status).toBe(403);
  expect((await larissa(`DELETE ${dela}`)).status).toBe(403);
  expect((await davi(`DELETE ${dela}`)).status).toBe(204);
  // Her account still exists, but with the link gone even reading the team is refused.
  expect((await larissa(`GET ${LOUVOR}/pessoas`)).status).toBe(403);
  // Joining again proves that leaving erased the leadership and the roles instead of merely hiding
  // them.
  await davi(`POST ${LOUVOR}/pessoas`, { pessoa_id: 'pessoa-larissa' });
  expect(await naEquipe()).toMatchObject({ lidera: false, funcao_ids: [] });
});

test('without an account in the app nobody keeps the money or leads', async () => {
  const davi = abrirIgreja().como('davi');
  const lucas = `${LOUVOR}/pessoas/pessoa-lucas`;
  expect((await davi(`PUT ${lucas}/tesouraria`, { tesoureiro: true })).status).toBe(409);
  expect((await davi(`PUT ${lucas}/lideranca`, { lidera: true })).status).toBe(409);
  // Taking the task away needs no account, so the condition applies only when it is given.
  expect((await davi(`PUT ${lucas}/tesouraria`, { tesoureiro: false })).status).toBe(204);
});

test('a deleted role leaves its people, and the schedules stay as they were built', async () => {
  const { como, church, hoje } = abrirIgreja();
  const davi = como('davi');
  const funcoes = async () => (await davi(`GET ${LOUVOR}/funcoes`)).dados;
  const vocal = (await funcoes()).find(({ nome }: { nome: string }) => nome === 'Vocal');
  expect(vocal).toMatchObject({ emoji: '🎤', quantidade_padrao: 2, pessoas_count: 5 });
  // The record itself is kept, to be compared by identity after the role is deleted.
  const escala = church.escalas.get(`louvor-${hoje}`);

  // Spaces around the name and capitals make no difference, so ' vocal ' collides with 'Vocal',
  // and the message gives the name as it is stored.
  const repetida = await davi(`POST ${LOUVOR}/funcoes`, { nome: ' vocal ', emoji: null });
  expect(repetida).toMatchObject({ status: 409, dados: { detail: 'Já existe a função Vocal.' } });
  expect((await davi(`DELETE ${LOUVOR}/funcoes/${vocal.id}`)).status).toBe(204);
  const { dados: equipe } = await davi(`GET ${LOUVOR}/pessoas`);
  expect(equipe.flatMap(({ funcao_ids }: Membro) => funcao_ids)).not.toContain(vocal.id);
  // Identity is stricter than equal content: deleting the role must not even replace the
  // schedule's record.
  expect(church.escalas.get(`louvor-${hoje}`)).toBe(escala);

  const { dados: nova } = await davi(`POST ${LOUVOR}/funcoes`, { nome: 'Vocal', emoji: '🎤' });
  // A new role of the same name starts empty at the end of the list: 0 people instead of 5 and a
  // default of 1 instead of 2, so nothing is inherited from the deleted one.
  expect((await funcoes()).at(-1)).toEqual({ ...nova, quantidade_padrao: 1, pessoas_count: 0 });
});

test('each leader finds the requests to serve in his or her ministries', async () => {
  const { como } = abrirIgreja();
  const pedidos = async (quem: string) =>
    (await como(quem)('GET /api/voluntarias-interesse')).dados.length;
  // Ana leads nothing and gets an empty list, not an error. Marta sees 5, the 3 of Davi and the 2
  // of Kézia together.
  expect([await pedidos('davi'), await pedidos('kezia'), await pedidos('ana')]).toEqual([3, 2, 0]);
  expect(await pedidos('marta')).toBe(5);
});
