/*
 * Runs the writes for actions against a test church that is started afresh for each test, and
 * checks the rows it ends up with. Leaders sign in as separate clients, so one can change an
 * action behind the other's back. Lost answers are played by wrapping a client: the request goes
 * through, then the wrapper throws as if the connection had been cut. Several tests end by taking
 * the change back, which must leave other people's work in place.
 */
import { connectionFailed } from '@/core/api/errors';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { novaEdicao, VOLTOU, type Volta } from '@/core/data/mudanca';
import {
  escritaDaAcao,
  escritaDoPlano,
  escritaDosDados,
  escritaDosParticipantes,
  planoProprioDe,
} from '@/features/finance/dados/gravar-acao';
import { detalheDaAcao, fichaNaAcao } from '@/features/finance/dados/leituras';
import {
  dadosDaAcao,
  definirParticipantes,
  editarAcao,
  planoAtual,
} from '@/features/finance/dados/requisicoes';
import type { ResumoDaAcao } from '@/features/finance/registros';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const JOVENS = 'min-jovens';
const CAMPO = 'acao-acampamento';

let igreja: TestChurch;
beforeEach(async () => {
  // The clock stands still on 10 March 2027, so nothing depends on the day the tests run.
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

const lider = async (quem: string) => {
  const { client: api, scope } = await igreja.entrar(quem);
  return { api, scope };
};
/**
 * Looks straight into the church's rows, past the API, so it works while a wrapped client is cut.
 * Fields have their wire names here.
 */
const guardada = () => igreja.church.acoes.get(CAMPO);
/**
 * Drops the seven characters of 'pessoa-', so 'pessoa-ana' becomes 'ana', and sorts, as the order
 * of the list isn't what the tests are about.
 */
const quemVai = () =>
  guardada()
    ?.participantes.map(({ pessoa_id }) => pessoa_id.slice(7))
    .sort();

/**
 * Takes a change back, then asks whether that has happened. Both must answer `VOLTOU`: the second
 * is the question put after a lost answer.
 */
const desfazer = async ({ volta }: { volta?: Volta }) => {
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect(await volta?.procurar()).toBe(VOLTOU);
};

test('two leaders change one action: each keeps the work, also when one takes back the own', async () => {
  const [larissa, davi] = [await lider('larissa'), await lider('davi')];
  const antes = dadosDaAcao(await detalheDaAcao(larissa.api, JOVENS, CAMPO));
  // Comes after Larissa has read, so her `antes` doesn't know the new description. Sending her
  // record as it is would wipe it out.
  await editarAcao(davi.api, JOVENS, CAMPO, { ...antes, descricao: 'Com piscina' });

  const renomeada = { ...antes, nome: 'Retiro' };
  const escrita = escritaDosDados(larissa, JOVENS, CAMPO, novaEdicao(antes), renomeada);
  const feito = await escrita.gravar();
  expect(guardada()).toMatchObject({ nome: 'Retiro', descricao: 'Com piscina' });

  // Davi reads again first, because `editarAcao` sends everything: from an old copy he would undo
  // the new name himself.
  const agora = dadosDaAcao(await detalheDaAcao(davi.api, JOVENS, CAMPO));
  await editarAcao(davi.api, JOVENS, CAMPO, { ...agora, encerrada: true });
  await desfazer(feito);
  expect(guardada()).toMatchObject({ nome: antes.nome, descricao: 'Com piscina', encerrada: true });
});

test('instalments that somebody else has ended meanwhile come back whole, or not at all', async () => {
  const larissa = await lider('larissa');
  const antes = dadosDaAcao(await detalheDaAcao(larissa.api, JOVENS, CAMPO));
  // Ends the instalments in the church, while Larissa's form still has them. She changes just the
  // number, so a join field by field would give 4 instalments without a first month.
  igreja.church.acoes.change(CAMPO, { parcelas: null, primeira_parcela: null });
  const em4 = { ...antes, parcelas: 4 };
  await escritaDosDados(larissa, JOVENS, CAMPO, novaEdicao(antes), em4).gravar();
  expect(guardada()).toMatchObject({ parcelas: 4, primeira_parcela: antes.primeiraParcela });
});

test('participants that two leaders choose are joined, and the undo takes off only the own ones', async () => {
  const [larissa, davi] = [await lider('larissa'), await lider('davi')];
  const antes = planoAtual(await detalheDaAcao(larissa.api, JOVENS, CAMPO));
  await definirParticipantes(davi.api, JOVENS, CAMPO, [...antes, { pessoaId: 'pessoa-lucas' }]);
  // Larissa takes Vinicius off and adds João, without knowing of Lucas, whom Davi has added since
  // she read.
  const minha = [
    ...antes.filter(({ pessoaId }) => pessoaId !== 'pessoa-vinicius'),
    { pessoaId: 'pessoa-joao', parcelaCentavos: 6000 },
  ];
  const edicao = novaEdicao(antes);
  const feito = await escritaDosParticipantes(larissa, JOVENS, CAMPO, edicao, minha).gravar();
  const outros = ['ana', 'beatriz', 'felipe', 'isabela'];
  expect(quemVai()).toEqual([...outros, 'joao', 'larissa', 'lucas']);
  // Own plans have gone through it unchanged.
  const plano = (quem: string) =>
    guardada()?.participantes.find(({ pessoa_id }) => pessoa_id === `pessoa-${quem}`);
  expect(plano('isabela')).toMatchObject({ valor_centavos: 12000 });
  expect(plano('beatriz')).toMatchObject({ primeira_parcela: '2027-04' });

  // João goes and Vinicius returns, but Lucas stays: he was Davi's choice.
  await desfazer(feito);
  expect(quemVai()).toEqual([...outros, 'larissa', 'lucas', 'vinicius']);
});

test('saved again after a lost answer, the way back leads to before the first try', async () => {
  const { api, scope } = await lider('larissa');
  let cortada = false;
  const larissa = {
    scope,
    api: {
      ...api,
      // The church stores the change before the error is thrown, so the sender can't tell this
      // from a request that never arrived.
      async put(...pedido: Parameters<typeof api.put>) {
        const resposta = await api.put(...pedido);
        if (cortada) throw connectionFailed('cut');
        return resposta;
      },
      async getPath(...pedido: Parameters<typeof api.getPath>) {
        // Fails just once the new name is stored. Reading before the write still works, but
        // looking afterwards for what became of it doesn't, so `gravar` has to reject.
        if (cortada && guardada()?.nome === 'Retiro') throw connectionFailed('cut');
        return api.getPath(...pedido);
      },
    },
  };
  const antes = dadosDaAcao(await detalheDaAcao(api, JOVENS, CAMPO));
  // Both saves share this one edit. With a new one for the second save, the way back would lead to
  // 'Retiro' instead of the first name.
  const edicao = novaEdicao(antes);
  const salvar = (nome: string) =>
    escritaDosDados(larissa, JOVENS, CAMPO, edicao, { ...antes, nome });
  cortada = true;
  const primeira = salvar('Retiro');
  await expect(primeira.gravar()).rejects.toThrow('Falha de conexão');
  cortada = false;
  expect(await primeira.procurar()).toMatchObject({ agora: { nome: 'Retiro' } });
  await desfazer(await salvar('Retiro de março').gravar());
  expect(guardada()?.nome).toBe(antes.nome);
});

test("one participant's plan, and back", async () => {
  const larissa = await lider('larissa');
  const ficha = await fichaNaAcao(larissa.api, JOVENS, CAMPO, 'pessoa-felipe');
  const edicao = novaEdicao(planoProprioDe(ficha));
  const novo = { valorCentavos: 20000, parcelaCentavos: 4000 };
  const feito = await escritaDoPlano(larissa, JOVENS, CAMPO, ficha, edicao, novo).gravar();
  const plano = async () =>
    planoProprioDe(await fichaNaAcao(larissa.api, JOVENS, CAMPO, 'pessoa-felipe'));
  // `planoProprioDe` gives `primeiraParcela` as undefined and `novo` lacks it; `toEqual` treats
  // the two as the same.
  expect(await plano()).toEqual(novo);
  await desfazer(feito);
  expect(await plano()).toEqual(planoProprioDe(ficha));
});

test('an action sent with the wrong mode, whose answer was lost, stays behind closed', async () => {
  const { api, scope } = await lider('larissa');
  const dados = { nome: 'Bazar', modo: 'inscricao', valorPorParticipanteCentavos: 500 } as const;
  const envios = novosEnvios<ResumoDaAcao>();
  let chegou = false;
  const cortada: typeof api = {
    ...api,
    // The action is created, then the answer is lost; from there on reads fail too, so the first
    // try can't find it.
    async post(...pedido) {
      await api.post(...pedido);
      chegou = true;
      throw connectionFailed('cut');
    },
    async getPath(...pedido) {
      if (chegou) throw connectionFailed('cut');
      return api.getPath(...pedido);
    },
  };
  await expect(
    escritaDaAcao({ api: cortada, scope }, JOVENS, dados, envios).gravar(),
  ).rejects.toThrow();
  // Same name, other mode, and the same `envios`, which ties this try to the lost one. The first
  // action is closed and a second one created.
  const certa = { nome: 'Bazar', modo: 'arrecadacao', metaCentavos: 500 } as const;
  await escritaDaAcao({ api, scope }, JOVENS, certa, envios).gravar();
  const bazares = igreja.church.acoes.rows().filter(({ nome }) => nome === 'Bazar');
  expect(bazares.map(({ modo, encerrada }) => [modo, encerrada])).toEqual([
    ['inscricao', true],
    ['arrecadacao', false],
  ]);
});
