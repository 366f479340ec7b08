/*
 * Runs perguntaAEquipe against a test church, so that posts, re-reads and the rows they leave are
 * checked together. The first test loses replies on purpose and then corrects the question; the
 * second has two leaders ask the same thing and looks at who is offered the way back.
 */
import { ApiError } from '@/core/api/errors';
import { novosEnvios } from '@/core/data/criar-conferindo';
import type { PedidoDaEquipe } from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import { perguntaAEquipe } from '@/features/schedule-building/disponibilidade/gravar-pergunta';
import { respostaId } from '@/local-church/registros/disponibilidade';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

let igreja: TestChurch;
beforeEach(async () => {
  // The clock is fixed ahead of the deadline and the month asked about, so neither slips into the
  // past as real time goes on.
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T13:00:00Z') });
});
afterEach(() => igreja.stop());

test('a question corrected after a lost reply takes the place of the first, unless somebody has answered that', async () => {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const { pedidosDeDisponibilidade: pedidos, respostasDeDisponibilidade: respostas } =
    igreja.church;
  // Shared by all calls of perguntar, as in one open form: a later send learns from it about an
  // earlier one whose reply was lost.
  const envios = novosEnvios<PedidoDaEquipe>();
  const perguntar = (recado?: string) =>
    perguntaAEquipe({ api, cache, scope }, 'min-louvor', {
      pergunta: { mes: '2027-05', respostasAte: '2027-04-20', recado },
      doMes: { equipe: [] },
      envios,
      // Only the way back calls this, and the first test doesn't use it.
      aoJaTerRespostas: () => {},
    }).gravar();
  const deMaio = () => pedidos.rows().filter(({ mes }) => mes === '2027-05');
  // The post does reach the church and leaves its row, but the caller gets an error. One re-read
  // is refused as well, so the write can't find out that it succeeded and has to reject.
  const perderResposta = () => {
    const { post } = api;
    jest.spyOn(api, 'post').mockImplementationOnce(async (...pedido) => {
      await post(...pedido);
      igreja.disturb('GET /api/ministerios/*/*', { kind: 'refused', status: 503 }, { times: 1 });
      throw new ApiError(0, '');
    });
  };

  perderResposta();
  await expect(perguntar()).rejects.toThrow();
  expect(deMaio()).toHaveLength(1);
  perderResposta();
  await expect(perguntar('Até dia 20!')).rejects.toThrow();
  // The correction has replaced the first question instead of joining it, although its own reply
  // was lost too.
  expect(deMaio().map(({ recado }) => recado)).toEqual(['Até dia 20!']);

  const [pedido_id = ''] = deMaio().map(({ id }) => id);
  const [pessoa_id, evento_id] = ['pessoa-ana', 'culto-2027-05-02'];
  const id = respostaId(pedido_id, pessoa_id, evento_id);
  respostas.put({ id, pedido_id, pessoa_id, evento_id, pode: true });
  // Other words would mean removing a question that has an answer, so they are refused; the words
  // already stored are simply found again, under the same id.
  await expect(perguntar('Sem pressa.')).rejects.toThrow(/já está respondendo/);
  await expect(perguntar('Até dia 20!')).resolves.toMatchObject({ pedido: { id: pedido_id } });
  expect(respostas.get(id)).toBeDefined();
});

test('two leaders send the same question at once: only whose it is can take it back from the notice', async () => {
  const perguntar = async (quem: string) => {
    const { client: api, cache, scope } = await igreja.entrar(quem);
    return perguntaAEquipe({ api, cache, scope }, 'min-louvor', {
      pergunta: { mes: '2027-05', respostasAte: '2027-04-20' },
      doMes: { equipe: [] },
      envios: novosEnvios<PedidoDaEquipe>(),
      aoJaTerRespostas: () => {},
    });
  };
  // Both writes are built before either is sent, and both start from a month without a question,
  // like two forms opened side by side.
  const [dele, dela] = [await perguntar('davi'), await perguntar('marta')];
  const feita = await dela.gravar();
  const achada = await dele.gravar();
  expect(achada.pedido).toEqual(feita.pedido);
  // His post met her question, so he is given hers but no way to take it back.
  expect(achada.volta).toBeUndefined();
  await feita.volta?.gravar();
  const { pedidosDeDisponibilidade: pedidos } = igreja.church;
  expect(pedidos.rows().filter(({ mes }) => mes === '2027-05')).toEqual([]);
});
