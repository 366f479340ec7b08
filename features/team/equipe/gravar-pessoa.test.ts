/*
 * Tries the changes to a team against a local church, above all when a reply is lost, a request is
 * refused or another leader acts in between. The pattern repeats: read a person, let `outro` or
 * `disturb` get in the way, run `gravar`, then use the `volta` it gave. What counts is then read
 * again from the server, not from what the change returned.
 */
import { ApiError } from '@/core/api/errors';
import { lerEquipe } from '@/core/data/equipe';
import { VOLTOU } from '@/core/data/mudanca';
import { listarPedidosParaServir } from '@/features/team/equipe/dados';
import { entrada, novoPapel, saida } from '@/features/team/equipe/gravar-pessoa';
import { aceitarPedido } from '@/features/team/pedidos/aceitar-pedido';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const LOUVOR = 'min-louvor';
/**
 * An answer the server gives while it is out of order, used to make a single step fail.
 */
const FORA = { kind: 'refused', status: 503 } as const;
/**
 * Not in the team at the start, so she can join.
 */
const SARA = { id: 'pessoa-sara', nome: 'Sara Melo' };

let igreja: TestChurch;
beforeEach(async () => {
  // A new church for each test, as the tests change people and would otherwise upset one another.
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

/**
 * Signs davi in and gives back what the changes need, with two ways to look at a person: `achar`
 * gives undefined for who isn't there, `pessoa` throws, so a test stops at the real cause.
 */
async function abrir() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  // Reads the team from the server at each call, so two calls can show a state before and after.
  const achar = async (quem: string) =>
    (await lerEquipe(api, LOUVOR)).find(({ id }) => id === `pessoa-${quem}`);
  const pessoa = async (quem: string) => {
    const achada = await achar(quem);
    if (!achada) throw new Error(`${quem} isn't there.`);
    return achada;
  };
  return { onde: { api, cache, scope, ministerioId: LOUVOR }, achar, pessoa };
}

/** What another leader does meanwhile. */
const outro = (quem: string, mais: Parameters<typeof igreja.church.vinculos.change>[1]) => {
  // Goes straight to the church's rows, past davi's client and cache, so what he has in hand grows
  // old unnoticed, as it would with a second phone.
  const vinculo = igreja.church.vinculos
    .rows()
    .find((um) => um.ministerio_id === LOUVOR && um.pessoa_id === `pessoa-${quem}`);
  igreja.church.vinculos.change(vinculo?.id ?? '', mais);
};

test('somebody joins though the reply is lost, and goes again unless a leader has given them something', async () => {
  const { onde, achar } = await abrir();
  igreja.disturb('POST /api/ministerios/*', { kind: 'half' }, { times: 1 });
  // The reply is lost, yet `gravar` doesn't fail and still gives a way back.
  const { volta } = await entrada(onde, SARA, 'voluntario').gravar();
  outro('sara', { tesoureiro: true });
  // A refusal to go back comes as words, not as an error, and Sara stays with what she was given.
  expect(await volta?.gravar()).toMatch(/^Outra pessoa mudou isto depois/);
  expect(await achar('sara')).toMatchObject({ tesoureiro: true });

  // The same `volta` works once the treasury is gone again: it compares at the time of use, not
  // when it was made.
  outro('sara', { tesoureiro: false });
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect(await achar('sara')).toBeUndefined();
});

test('who was in the team already is not to be taken out again', async () => {
  const { onde } = await abrir();
  const ana = { id: 'pessoa-ana', nome: 'Ana Souza' };
  // Joining again succeeds but gives no way back, since using it would remove somebody whom this
  // change never added.
  expect((await entrada(onde, ana, 'voluntario').gravar()).volta).toBeUndefined();
  const ninguem = entrada(onde, { id: 'ninguem', nome: 'Ninguém' }, 'voluntario');
  await expect(ninguem.gravar()).rejects.toThrow(ApiError);
});

test('who left comes back with roles, treasury and administration, also at the second try', async () => {
  const { onde, pessoa } = await abrir();
  // Read before the other leader's change, and so out of date when the removal starts from it.
  // `antes`, read after, is what has to come back.
  const naTela = await pessoa('ana');
  outro('ana', { tesoureiro: true, lidera: true });
  const antes = await pessoa('ana');
  const { volta } = await saida(onde, naTela).gravar();
  // A change to somebody who has left fails and doesn't bring them in again.
  await expect(novoPapel(onde, naTela, { tesoureiro: true }).gravar()).rejects.toThrow(
    'não está mais',
  );

  // The next PUT alone is refused, so the first way back breaks off. `procurar` then gives
  // undefined, as not everything has returned; after the second try it gives VOLTOU.
  igreja.disturb('PUT /api/ministerios/*', FORA, { times: 1 });
  await expect(volta?.gravar()).rejects.toThrow();
  expect(await volta?.procurar()).toBeUndefined();
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect(await volta?.procurar()).toBe(VOLTOU);
  expect(await pessoa('ana')).toEqual(antes);
});

test('a removal whose reply was lost can be taken back after the second press', async () => {
  const { onde, pessoa } = await abrir();
  const ana = await pessoa('ana');
  const apagar = onde.api.delete;
  let voltarALer = () => {};
  jest.spyOn(onde.api, 'delete').mockImplementationOnce(async (...pedido) => {
    await apagar(...pedido);
    // From here reading fails too, so the first press can't find out that the removal went
    // through, and has to report an error.
    voltarALer = igreja.disturb('GET /api/ministerios/*', FORA);
    throw new ApiError(0, '');
  });
  await expect(saida(onde, ana).gravar()).rejects.toThrow();
  voltarALer();
  // Ana is gone by now, and the removal still gives a way back, built on the `ana` passed in.
  const { volta } = await saida(onde, ana).gravar();
  await volta?.gravar();
  expect(await pessoa('ana')).toEqual(ana);
});

test('two leaders change somebody’s roles, and both changes stand, also after the way back', async () => {
  const { onde, pessoa } = await abrir();
  const bruna = await pessoa('bruna');
  const [vocal = ''] = bruna.funcaoIds;
  // Bruna has the vocal role on davi's screen, and now vocal and bass on the server. Davi swaps
  // vocal for keyboard, which leaves bass and keyboard. The way back undoes only his swap:
  // keyboard goes, vocal returns, and the bass from the other leader stays.
  outro('bruna', { funcao_ids: [vocal, 'min-louvor-baixo'] });
  const troca = await novoPapel(onde, bruna, { funcaoIds: ['min-louvor-teclado'] }).gravar();
  // Sorted, because the order of the roles doesn't matter here.
  const tem = async () => [...(await pessoa('bruna')).funcaoIds].sort();
  expect(await tem()).toEqual(['min-louvor-baixo', 'min-louvor-teclado']);
  await troca.volta?.gravar();
  expect(await tem()).toEqual(['min-louvor-baixo', vocal].sort());
});

test('what another leader has given already is not taken back by who gives it again', async () => {
  const { onde, pessoa } = await abrir();
  const naTela = await pessoa('bruna');
  outro('bruna', { tesoureiro: true });
  // On davi's screen she lacks the treasury, but the server has given it already. His change
  // altered nothing, so there is nothing of his to undo.
  expect((await novoPapel(onde, naTela, { tesoureiro: true }).gravar()).volta).toBeUndefined();
});

test('a request of who only took part makes a volunteer of them, and can be closed', async () => {
  const { onde, pessoa } = await abrir();
  // Puts her below a volunteer first, or the bond at the end would prove nothing.
  outro('bruna', { tipo_vinculo: 'participante' });
  const pedidos = await listarPedidosParaServir(onde);
  const daBruna = pedidos.find(({ pessoaId }) => pessoaId === 'pessoa-bruna');
  if (!daBruna) throw new Error('A request was expected.');
  // The id is written out again for the type: a request may lack `pessoaId`, and the search above
  // doesn't tell the compiler that this one has it.
  await aceitarPedido(onde, { ...daBruna, pessoaId: 'pessoa-bruna' }).gravar();
  expect((await pessoa('bruna')).tipoVinculo).toBe('voluntario');
  // One request fewer: accepting has closed hers and left the others.
  expect(await listarPedidosParaServir(onde)).toHaveLength(pedidos.length - 1);
});
