/*
 * Runs the writes on a ministry's team, roles and requests against a test church, started anew
 * before each test and stopped after it, so no test sees another's data. `abrir` signs in and
 * gives the `onde` that the writes take, with readers that ask the church again at each call. What
 * another leader does meanwhile is written straight into `igreja.church`, behind the back of the
 * signed-in client. `igreja.disturb` makes requests fail, to show that a write answers by the
 * state found afterwards.
 */
import { ApiError } from '@/core/api/errors';
import { lerEquipe } from '@/core/data/equipe';
import { listarFuncoes, listarPedidosParaServir } from '@/features/team/equipe/dados';
import {
  devolverAEquipe,
  entrada,
  saida,
  tesouraria,
  trocaDeFuncoes,
} from '@/features/team/equipe/mudancas';
import {
  exclusaoDaFuncao,
  mudancaDaFuncao,
  passagem,
  recriarFuncao,
} from '@/features/team/funcoes/mudar-funcoes';
import { aceitarPedido } from '@/features/team/pedidos/aceitar-pedido';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const LOUVOR = 'min-louvor';
let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

async function abrir() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const onde = { api, cache, scope, ministerioId: LOUVOR };
  const pessoa = async (quem: string) => {
    // Reads the whole team anew, so an expectation sees what the church holds now, not what the
    // cache shows. Throws for who isn't there, which spares the tests a check for undefined.
    const achada = (await lerEquipe(api, LOUVOR)).find(({ id }) => id === `pessoa-${quem}`);
    if (!achada) throw new Error(`${quem} isn't there.`);
    return achada;
  };
  return { onde, pessoa, nomes: async () => (await listarFuncoes(onde)).map(({ nome }) => nome) };
}

/**
 * Hits one matching request only: the read that then looks for the outcome, and later writes, go
 * through.
 */
const perder = (pedido: string) => igreja.disturb(pedido, { kind: 'half' }, { times: 1 });

test('somebody joins though the reply is lost; who was there already is not to be taken out again', async () => {
  const { onde } = await abrir();
  perder('POST /api/ministerios/*');
  expect(await entrada(onde, 'pessoa-sara', 'voluntario').gravar()).toEqual({ jaEstava: false });
  // Sara has no roles, treasury or administration yet, so only the church's refusal with 409 can
  // tell that she was there before this second call.
  expect(await entrada(onde, 'pessoa-sara').gravar()).toEqual({ jaEstava: true });
  // Nobody of that id turns up in the team afterwards either, so the error of the write itself has
  // to come out.
  await expect(entrada(onde, 'ninguem').gravar()).rejects.toThrow(ApiError);
});

test('who left comes back with roles, treasury and administration, also at the second try', async () => {
  const { onde, pessoa } = await abrir();
  // Given straight in the church before she leaves: `antes` has both only because `saida` reads
  // her again just before it takes her out.
  igreja.church.vinculos.change('min-louvor-ana', { tesoureiro: true, lidera: true });
  const { antes } = await saida(onde, 'pessoa-ana').gravar();
  if (!antes) throw new Error('Ana was expected in the team.');
  expect(antes).toMatchObject({ lidera: true, tesoureiro: true });
  await expect(tesouraria(onde, antes.id, true).gravar()).rejects.toThrow('não está mais');
  const volta = devolverAEquipe(onde, antes);
  // Joining is a POST and passes; the first PUT after it is refused. Ana is then in the team
  // without all she had, so `procurar` must not take the return for done. The second `gravar`
  // starts over from joining, where being there already is no failure.
  igreja.disturb('PUT /api/ministerios/*', { kind: 'refused', status: 503 }, { times: 1 });
  await expect(volta.gravar()).rejects.toThrow();
  expect(await volta.procurar()).toBeUndefined();
  await volta.gravar();
  expect(await volta.procurar()).toBe(true);
  expect(await pessoa('ana')).toEqual(antes);
});

test('two leaders change somebody’s roles, and both changes stand', async () => {
  const { onde, pessoa } = await abrir();
  const { id, funcaoIds } = await pessoa('bruna');
  const [vocal = ''] = funcaoIds;
  // The screen still has only the vocal role, while the church has vocal and bass. Going from
  // vocal to keyboard takes the one and adds the other, so bass stays; the way back swaps only
  // those two again.
  igreja.church.vinculos.change('min-louvor-bruna', { funcao_ids: [vocal, 'min-louvor-baixo'] });
  const troca = trocaDeFuncoes(onde, id, funcaoIds, ['min-louvor-teclado']);
  expect([...(await troca.gravar())].sort()).toEqual(['min-louvor-baixo', 'min-louvor-teclado']);
  await trocaDeFuncoes(onde, id, ['min-louvor-teclado'], funcaoIds).gravar();
  expect((await pessoa('bruna')).funcaoIds.sort()).toEqual(['min-louvor-baixo', vocal]);
});

test('a role moves past its neighbour in the list as it stands, and keeps the names that others gave', async () => {
  const { onde, nomes } = await abrir();
  const [primeira, segunda, terceira] = await listarFuncoes(onde);
  if (!primeira || !segunda || !terceira) throw new Error('Three roles were expected.');
  // Renamed after the list was read: `primeira` still carries the old name, which neither the move
  // nor the later change of emoji may write back.
  igreja.church.funcoes.change(primeira.id, { nome: 'Abertura' });
  const subir = passagem(onde, segunda.id, primeira.id, -1);
  await subir.gravar();
  // The place is named by the neighbour to pass, so a repeated move leaves the order as it is and
  // doesn't climb further.
  await subir.gravar();
  expect((await nomes()).slice(0, 3)).toEqual([segunda.nome, 'Abertura', terceira.nome]);

  await mudancaDaFuncao(onde, primeira.id, primeira, { ...primeira, emoji: '🙏' }).gravar();
  expect(igreja.church.funcoes.get(primeira.id)).toMatchObject({ nome: 'Abertura', emoji: '🙏' });
});

test('a role deleted at the second press still goes back to all who had it, in its place', async () => {
  const { onde, pessoa } = await abrir();
  const vocal = (await listarFuncoes(onde)).find(({ nome }) => nome === 'Vocal');
  if (!vocal) throw new Error('A role was expected.');
  // Compares by name, so the result doesn't hang on whether the role made again has the id of the
  // deleted one.
  const feito = async (quem: string) => {
    const funcoes = await listarFuncoes(onde);
    const { funcaoIds } = await pessoa(quem);
    return funcaoIds.map((id) => funcoes.find((funcao) => funcao.id === id)?.nome);
  };
  const antes = [await feito('ana'), await feito('lia')];
  const exclusao = exclusaoDaFuncao(onde, vocal.id);

  // Without `times` the reads keep failing until the returned function is called. The role must
  // survive this press: who has it couldn't be read, and nobody could get it back.
  let voltarALer = igreja.disturb('GET /api/ministerios/*', { kind: 'refused', status: 503 });
  await expect(exclusao.gravar()).rejects.toThrow();
  expect(igreja.church.funcoes.get(vocal.id)).toBeDefined();
  voltarALer();

  const apagar = onde.api.delete;
  // The deletion does happen, but its reply is lost and the reads fail from then on, so this press
  // can't learn what became of it.
  jest.spyOn(onde.api, 'delete').mockImplementationOnce(async (...pedido) => {
    await apagar(...pedido);
    voltarALer = igreja.disturb('GET /api/ministerios/*', { kind: 'refused', status: 503 });
    throw new ApiError(0, '');
  });
  await expect(exclusao.gravar()).rejects.toThrow();
  voltarALer();
  // The role is gone already, yet the answer must still name all who had it, since `recriarFuncao`
  // gives it back from this list.
  const tinham = await exclusao.gravar();
  expect(tinham).toHaveLength(vocal.pessoasCount);
  expect(await feito('lia')).toEqual([]);
  await recriarFuncao(onde, vocal, tinham).gravar();
  expect([await feito('ana'), await feito('lia')]).toEqual(antes);
});

test('a request of who is in the team by now can be closed', async () => {
  const { onde } = await abrir();
  const pedidos = await listarPedidosParaServir(onde);
  const daBruna = pedidos.find(({ pessoaId }) => pessoaId === 'pessoa-bruna');
  if (!daBruna) throw new Error('A request was expected.');
  await aceitarPedido(onde, { ...daBruna, pessoaId: 'pessoa-bruna' }).gravar();
  expect(await listarPedidosParaServir(onde)).toHaveLength(pedidos.length - 1);
});
