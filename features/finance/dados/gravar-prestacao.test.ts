/*
 * Closes a month's accounts against a test church whose clock stands at 10 March 2027.
 * `perguntado` takes the figures and the stored versions once, as an open screen would, and
 * `fechar` makes a new write from them for each press, so presses share `envios` and `vista`.
 * Between presses, offerings go straight into the church's store, past the API, which is how the
 * figures come to differ from those seen. Lost connections are played by replacing methods on
 * `api`.
 */
import { connectionFailed } from '@/core/api/errors';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { Pergunta } from '@/core/data/escrita';
import { escritaDaPrestacao } from '@/features/finance/dados/gravar-prestacao';
import { carregarPrestacao, prestacoesGuardadas } from '@/features/finance/dados/leituras';
import type { PrestacaoGuardada } from '@/features/finance/registros';
import { periodoQueContem } from '@/features/finance/regras/periodos';
import { completo } from '@/local-church/livro';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const JOVENS = 'min-jovens';
const marco = periodoQueContem('mes', '2027-03-10');

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

/** Another treasurer books an offering. */
const entrar = (reais: number) => {
  const oferta = {
    ministerio_id: JOVENS,
    tipo: 'entrada',
    valor_centavos: reais * 100,
    data: '2027-03-10',
    forma: 'pix',
    descricao: 'Oferta',
    criado_por: 'pessoa-larissa',
  } as const;
  igreja.church.lancamentos.put(completo(oferta, '2027-03-10T13:00:00Z'));
};

/** What went in, in each version of March. */
const fechadas = () =>
  igreja.church.prestacoes
    .rows()
    .filter(({ de }) => de === marco.de)
    .map(
      ({ retrato }) => 'entradas_centavos' in retrato && Number(retrato.entradas_centavos) / 100,
    );

/** Davi has the question before him, and the figures beside it. */
async function perguntado() {
  const { client, cache, scope } = await igreja.entrar('davi');
  // A copy, so that a test can cut the line here and take the working method back from `client`.
  // Writes hold this same object: a swap reaches those made earlier too.
  const api = { ...client };
  const prestacao = await carregarPrestacao(api, JOVENS, marco.de, marco.ate);
  const envios = novosEnvios<PrestacaoGuardada>(await prestacoesGuardadas(api, JOVENS));
  // Shared by the presses: answering the question replaces `prestacao` in it, and the next
  // `gravar` compares with that.
  const vista = { prestacao };
  return {
    api,
    client,
    entrou: prestacao.entradasCentavos / 100,
    fechar: () => escritaDaPrestacao({ api, cache, scope }, JOVENS, marco, envios, vista),
  };
}

const pergunta = (escrita: Promise<unknown>): Promise<Pergunta> =>
  escrita.then(
    () => Promise.reject(new Error('Nothing was asked.')),
    (erro) => (erro instanceof Pergunta ? erro : Promise.reject(erro)),
  );

test('a month is closed only with figures that were seen, also where they change again before the answer', async () => {
  const { api, client, entrou, fechar } = await perguntado();
  entrar(30);
  api.getPath = () => Promise.reject(connectionFailed('cut'));
  await expect(fechar().gravar()).rejects.toThrow('Falha de conexão');
  api.getPath = client.getPath;

  const escrita = fechar();
  const primeira = await pergunta(escrita.gravar());
  expect(primeira.message).toMatch(
    /^Os números de março mudaram\.\nEntrou: .*\nTerminou com: .*\n/,
  );
  // Booked while the question stands open. `seguir` accepts the figures it was asked with, 30 more
  // than at first; the next `gravar` finds 35 more and has to ask again.
  entrar(5);
  primeira.seguir();
  const segunda = await pergunta(escrita.gravar());
  // Only the button answers: whoever presses "Fechar" again is asked again.
  await pergunta(fechar().gravar());
  expect(fechadas()).toEqual([]);
  segunda.seguir();
  expect(await escrita.gravar()).toEqual({ mudou: undefined });
  expect(fechadas()).toEqual([entrou + 35]);
});

test('what is booked while a month is being closed is told with it', async () => {
  const { api, client, fechar } = await perguntado();
  // Lands after the last comparison and before the church closes, too late for a question. The
  // difference comes back in `mudou` instead.
  api.post = (...pedido) => {
    entrar(30);
    return client.post(...pedido);
  };
  const { mudou } = await fechar().gravar();
  expect(mudou).toEqual([expect.stringMatching(/^Entrou/), expect.stringMatching(/^Terminou/)]);
});

test.each([
  ['arrived', 1],
  ['was lost', 0],
] as const)(
  'a closing that %s without an answer is pressed again after a new offering',
  async (_, chegaram) => {
    const { api, client, entrou, fechar } = await perguntado();
    api.post = async (...pedido) => {
      if (chegaram) await client.post(...pedido);
      // Cut no earlier than this, as `gravar` has to read the figures before it posts. From here
      // on it can't look whether the closing has arrived.
      api.getPath = () => Promise.reject(connectionFailed('cut'));
      throw connectionFailed('cut');
    };
    await expect(fechar().gravar()).rejects.toThrow('Falha de conexão');
    Object.assign(api, { post: client.post, getPath: client.getPath });
    entrar(30);
    // The search for an earlier closing comes before the comparison, so the 30 booked since raise
    // no question.
    if (chegaram) {
      // With the figures that were seen: that was all that was asked for.
      expect(await fechar().gravar()).toEqual({ mudou: undefined });
      expect(fechadas()).toEqual([entrou]);
    } else {
      const escrita = fechar();
      (await pergunta(escrita.gravar())).seguir();
      await escrita.gravar();
      expect(fechadas()).toEqual([entrou + 30]);
    }
  },
);
