/*
 * Tests the writes on roles against a test church started anew for each test. `abrir` enters as a
 * member and reads the roles; the tests then change the church's records directly, as another
 * leader would, or make requests fail. What counts is checked in those records or in a new read,
 * and `volta` is the way back that a write offers.
 */
import { ApiError } from '@/core/api/errors';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { lerEquipe } from '@/core/data/equipe';
import { novaEdicao, VOLTOU } from '@/core/data/mudanca';
import { listarFuncoes } from '@/features/team/equipe/dados';
import {
  edicaoDaFuncao,
  exclusaoDaFuncao,
  mudancaDeLugarDaFuncao,
  novaFuncao,
} from '@/features/team/funcoes/gravar-funcao';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const FORA = { kind: 'refused', status: 503 } as const;

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

async function abrir() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const onde = { api, cache, scope, ministerioId: 'min-louvor' };
  const funcoes = await listarFuncoes(onde);
  const [primeira, segunda, terceira] = funcoes;
  if (!primeira || !segunda || !terceira) throw new Error('Three roles were expected.');
  /** What somebody does, by name: a role that was brought back has another id. */
  const faz = async (quem: string) => {
    // Read again at each call, so that ids are matched with the roles as they stand then.
    const agora = await listarFuncoes(onde);
    const pessoa = (await lerEquipe(api, onde.ministerioId)).find(
      ({ id }) => id === `pessoa-${quem}`,
    );
    return pessoa?.funcaoIds.map((id) => agora.find((funcao) => funcao.id === id)?.nome);
  };
  return { onde, funcoes, primeira, segunda, terceira, faz };
}

test('a role moves in the list as it stands, and keeps the name that another leader gave', async () => {
  const { onde, funcoes, primeira, segunda, terceira } = await abrir();
  // `funcoes` still has the old name. A move writes whole roles, so one worked out from that old
  // list would undo this rename.
  igreja.church.funcoes.change(primeira.id, { nome: 'Abertura' });
  await mudancaDeLugarDaFuncao(onde, funcoes, segunda, -1).gravar();
  const nomes = (await listarFuncoes(onde)).map(({ nome }) => nome);
  // The second role moved by -1 changes places with the first; the third stays.
  expect(nomes.slice(0, 3)).toEqual([segunda.nome, 'Abertura', terceira.nome]);

  // Opened with the old name and sent with it unchanged: only the emoji differs from `primeira`,
  // so only the emoji may be written over.
  const { volta } = await edicaoDaFuncao(onde, novaEdicao(primeira), {
    nome: primeira.nome,
    emoji: '🙏',
  }).gravar();
  expect(igreja.church.funcoes.get(primeira.id)).toMatchObject({ nome: 'Abertura', emoji: '🙏' });
  // The way back undoes the emoji alone, and the other leader's name survives that too.
  await volta?.gravar();
  expect(igreja.church.funcoes.get(primeira.id)).toMatchObject({
    nome: 'Abertura',
    emoji: primeira.emoji ?? null,
  });
});

test('a new role that somebody has got by now doesn’t go with Desfazer', async () => {
  const { onde, funcoes } = await abrir();
  const { agora, volta } = await novaFuncao(
    onde,
    { nome: 'Saxofone' },
    novosEnvios(funcoes),
  ).gravar();
  // The number of people is part of what the way back compares, so giving the role to somebody
  // makes it a changed role, and it is kept.
  igreja.church.vinculos.change('min-louvor-bruna', { funcao_ids: [agora.id] });
  expect(await volta?.gravar()).toMatch(/^Outra pessoa mudou isto depois/);
  expect(igreja.church.funcoes.get(agora.id)).toBeDefined();
});

test('a role deleted at the second press still goes back to all who had it, in its place', async () => {
  const { onde, funcoes, faz } = await abrir();
  const vocal = funcoes.find(({ nome }) => nome === 'Vocal');
  if (!vocal) throw new Error('A role was expected.');
  const antes = [await faz('ana'), await faz('lia')];
  const exclusao = exclusaoDaFuncao(onde, vocal);

  // First failure: with reads refused, nobody can tell who has the role, so it must not be
  // deleted.
  let voltarALer = igreja.disturb('GET /api/ministerios/*', FORA);
  await expect(exclusao.gravar()).rejects.toThrow();
  expect(igreja.church.funcoes.get(vocal.id)).toBeDefined();
  voltarALer();

  // Second failure: the deletion reaches the church, but its reply is lost and the reads that
  // could confirm it fail as well.
  const apagar = onde.api.delete;
  jest.spyOn(onde.api, 'delete').mockImplementationOnce(async (...pedido) => {
    await apagar(...pedido);
    voltarALer = igreja.disturb('GET /api/ministerios/*', FORA);
    throw new ApiError(0, '');
  });
  await expect(exclusao.gravar()).rejects.toThrow();
  voltarALer();
  // Works only with the same `exclusao`, which noted who had the role before it went; a new one
  // would find nobody.
  const { volta } = await exclusao.gravar();
  expect(await faz('lia')).toEqual([]);
  // One refused write interrupts the way back. The next try finds the recreated role by its name
  // and gives it to those who still lack it.
  igreja.disturb('PUT /api/ministerios/*', FORA, { times: 1 });
  await expect(volta?.gravar()).rejects.toThrow();
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect([await faz('ana'), await faz('lia')]).toEqual(antes);
});
