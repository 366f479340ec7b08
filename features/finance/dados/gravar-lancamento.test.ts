/*
 * Runs the finance writes against a test church while the connection fails at chosen moments, and
 * counts what the books hold afterwards. tesoureira signs the treasurer in and wraps her client,
 * so that posts can be cut before or after they arrive and reads can be shut off. A test loses a
 * write with perder, may let it arrive late with chegar, and then sends again, corrects or opens
 * another sheet. The envios passed to a write stand for one open form: reusing them means the same
 * sheet, novosEnvios() a new one. valem and emVigor leave out reversals and the entries they
 * reversed.
 */
import { connectionFailed } from '@/core/api/errors';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import type { Escrita } from '@/core/data/escrita';
import { escritaDaAcao } from '@/features/finance/dados/gravar-acao';
import { escritaDaExcecao } from '@/features/finance/dados/gravar-excecao';
import {
  escritaDaContribuicao,
  escritaDaMensalidade,
  escritaDoComprovante,
  escritaDoEstorno,
  escritaDoGasto,
  escritaDoLancamento,
} from '@/features/finance/dados/gravar-lancamento';
import { carregarCaixa } from '@/features/finance/dados/leituras';
import type {
  Excecao,
  Lancamento,
  NovoLancamento,
  NovoPagamento,
  PagamentoDaMensalidade,
  PagamentoNaAcao,
  ResumoDaAcao,
} from '@/features/finance/registros';
import { caminhoDaImagem } from '@/local-church/seed/imagens';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const JOVENS = 'min-jovens';
const HOJE = '2027-03-10';

let igreja: TestChurch;
// A new church for each test, so counts start from the same state. Its clock stands at 10:00 on
// HOJE, the hour that a question quotes as 10h.
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date(`${HOJE}T10:00:00-03:00`) });
});
afterEach(() => igreja.stop());

/** The treasurer, on a line that the test cuts. */
async function tesoureira() {
  const { client, cache, scope } = await igreja.entrar('larissa');
  // With volta false, a post arrives but its answer is lost; with leitura false, getPath fails.
  // With volta off alone, a write can still look up what became of its post.
  const linha = { volta: true, leitura: true };
  /** Where the line breaks off when something is booked; then nothing can be read either. */
  let queda: 'antes' | 'depois' | undefined;
  /** Writes that are still on their way although the phone has given them up. */
  const aCaminho: (() => Promise<unknown>)[] = [];
  const api: typeof client = {
    ...client,
    async post(...pedido) {
      // Reversals are spared from queda, so a correction is cut at its booking and not while it
      // takes the old entry back. They still fail while linha.volta is false.
      const cai = pedido[0].endsWith('/estorno') ? undefined : queda;
      // Reading goes down together with the post, or the write could look in the list and settle
      // the matter without telling the member.
      if (cai) linha.leitura = false;
      if (cai === 'antes') {
        // Kept unsent: it goes through the real client when chegar runs, so the church sees it
        // late or not at all.
        aCaminho.push(() => client.post(...pedido));
        throw connectionFailed('cut');
      }
      const resposta = await client.post(...pedido);
      if (cai || !linha.volta) throw connectionFailed('cut');
      return resposta;
    },
    async getPath(...pedido) {
      if (!linha.leitura) throw connectionFailed('cut');
      return client.getPath(...pedido);
    },
  };
  return {
    recursos: { api, cache, scope },
    linha,
    /** The member is told that it failed, whether it has arrived or not. */
    async perder(tentar: () => Promise<unknown>, onde: typeof queda = 'depois') {
      queda = onde;
      await expect(tentar()).rejects.toThrow('Falha de conexão');
      // A cut post is what shuts reading off here, so this proves that the write got as far as
      // sending and didn't fail earlier.
      expect(linha.leitura).toBe(false);
      queda = undefined;
      linha.leitura = true;
    },
    async chegar() {
      // splice empties the queue before the first one goes out, so a second call sends nothing
      // twice. They go one after another, in the order in which they were lost.
      for (const enviar of aCaminho.splice(0)) await enviar();
    },
  };
}

const oferta: NovoLancamento = {
  tipo: 'entrada',
  valorCentavos: 8000,
  data: HOJE,
  forma: 'dinheiro',
  descricao: 'Oferta do culto',
};

const pago = { valorCentavos: 2500, data: HOJE, forma: 'pix' } as const;

/** One that the church has. */
const RECIBO = caminhoDaImagem('recibo');

/** The offerings that count, in reais. */
const valem = () =>
  igreja.church.lancamentos
    .rows()
    .filter((l) => l.descricao === oferta.descricao && !l.estorno_de && !l.estornado_por)
    .map(({ valor_centavos }) => valor_centavos / 100);

test('an offering is booked once, whatever becomes of its answer', async () => {
  const { recursos, linha, perder, chegar } = await tesoureira();
  const lancar = (envios = novosEnvios<Lancamento>()) =>
    escritaDoLancamento(recursos, JOVENS, oferta, envios).gravar();

  // The post itself would go through here, so the empty result shows that the write gives up
  // before booking when it can't read.
  linha.leitura = false;
  await expect(lancar()).rejects.toThrow();
  expect(valem()).toEqual([]);

  linha.leitura = true;
  // Now the answer alone is lost. The write can still read, finds its offering and succeeds within
  // one call.
  linha.volta = false;
  await lancar();
  linha.volta = true;
  expect(valem()).toEqual([80]);

  const envios = novosEnvios<Lancamento>();
  // The shared envios link both calls: the lost offering has arrived, the second call recognises
  // it, and one 80 becomes two, not three.
  await perder(() => lancar(envios));
  await lancar(envios);
  expect(valem()).toEqual([80, 80]);

  // The sheet was closed meanwhile, and the request arrived later.
  await perder(() => lancar(), 'antes');
  // This arrival is the third 80. The call after it has new envios that know of no shown list, and
  // it still takes that entry for its own instead of adding a fourth.
  await chegar();
  await lancar();
  expect(valem()).toEqual([80, 80, 80]);
});

test.each([
  ['the list has shown the first one', 0],
  ['an hour has passed', 60 * 60_000],
])('after a lost answer nobody knows whether a second offering is meant: %s', async (_, ms) => {
  const { recursos, perder, chegar } = await tesoureira();
  await perder(escritaDoLancamento(recursos, JOVENS, oferta, novosEnvios()).gravar, 'antes');
  await chegar();
  // Moves Date.now by 0 or 3,600,000 ms, while the time given to the church stays at 10:00.
  const relogio = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + ms);
  const { lancamentos } = await carregarCaixa(recursos.api, JOVENS, '2027-03');
  // Leaves one ground for asking in each case: either the list shown already has the offering, or
  // none was shown and the hour alone raises the doubt.
  const vistos = ms ? [] : lancamentos;
  const outra = escritaDoLancamento(recursos, JOVENS, oferta, novosEnvios(vistos));
  // The rejection is kept as a value because it carries seguir, which lets the next gravar of the
  // same write go through. Had gravar succeeded, the check of the message would fail.
  const pergunta = await outra.gravar().catch((erro) => erro);
  expect(pergunta.message).toContain('Já há um lançamento igual, feito por Larissa Monteiro');
  expect(valem()).toEqual([80]);
  pergunta.seguir();
  await outra.gravar();
  relogio.mockRestore();
  expect(valem()).toEqual([80, 80]);
});

test.each<[string, Partial<NovoLancamento>]>([
  ['the value', { valorCentavos: 8500 }],
  ['the day, which lies in another month', { data: '2027-02-28' }],
])('corrected after a lost answer, only what the form says counts: %s', async (_, correcao) => {
  const { recursos, perder } = await tesoureira();
  const envios = novosEnvios<Lancamento>();
  const certa = { ...oferta, ...correcao };
  // An equal one of that month has nothing to do with it.
  await escritaDoLancamento(recursos, JOVENS, certa, novosEnvios()).gravar();
  await perder(() => escritaDoLancamento(recursos, JOVENS, oferta, envios).gravar());
  // With the value corrected to 8500, the order is: 85 booked apart, 80 lost, 85 lost, 85
  // confirmed. Two entries of 85 count at the end, because the 80 has been reversed.
  await perder(() => escritaDoLancamento(recursos, JOVENS, certa, envios).gravar());
  const { id } = await escritaDoLancamento(recursos, JOVENS, certa, envios).gravar();
  expect(valem()).toEqual([certa.valorCentavos / 100, certa.valorCentavos / 100]);
  // When the day is corrected, right and wrong are both 80, so the amounts prove little and the
  // date of the returned entry is checked.
  expect(igreja.church.lancamentos.get(id)?.data).toBe(certa.data);
  const motivos = igreja.church.lancamentos.rows().map(({ motivo }) => motivo);
  expect(motivos).toContain('Corrigido ao lançar');
});

/**
 * The ids known at the moment of the call. emVigor leaves them out, so older entries don't disturb
 * its counts; unlike valem, it doesn't go by description.
 */
const lancados = () => new Set(igreja.church.lancamentos.rows().map(({ id }) => id));

/** What counts of all that was booked since. */
const emVigor = (antes: ReadonlySet<string>) =>
  igreja.church.lancamentos
    .rows()
    .filter(({ id, estorno_de, estornado_por }) => !antes.has(id) && !estorno_de && !estornado_por);

/**
 * Fields that override the base payment for one press; an empty object sends the base as it
 * stands.
 */
type Errado = { pessoaId?: string; meses?: string[]; excedente?: 'credito_ano' };

test.each<[string, 'mensalidade' | 'contribuicao', Errado]>([
  ['the person of a contribution', 'contribuicao', { pessoaId: 'pessoa-ana' }],
  ['the person of dues', 'mensalidade', { pessoaId: 'pessoa-ana' }],
  ['their month', 'mensalidade', { meses: ['2027-04'] }],
  ['where their surplus goes', 'mensalidade', { excedente: 'credito_ano' }],
])('%s is corrected after a lost answer: the wrong one doesn’t stay', async (_, qual, errado) => {
  const { recursos, perder } = await tesoureira();
  const antes = lancados();
  const daMensalidade = novosEnvios<PagamentoDaMensalidade>();
  const daAcao = novosEnvios<PagamentoNaAcao>();
  const certo = { ...pago, valorCentavos: 4000, pessoaId: 'pessoa-joao' };
  // mudado is spread last so that it wins. Both presses of a case share the same envios; those of
  // the other kind stay unused.
  const gravar = (mudado: Errado) =>
    (qual === 'mensalidade'
      ? escritaDaMensalidade(
          recursos,
          JOVENS,
          { ...certo, meses: ['2027-03'], excedente: 'proximo_mes', ...mudado },
          daMensalidade,
        )
      : escritaDaContribuicao(recursos, JOVENS, 'acao-som', { ...certo, ...mudado }, daAcao)
    ).gravar();
  await perder(() => gravar(errado));
  await gravar({});
  const onde = emVigor(antes).map(({ pessoa_id, cobertura }) => [
    pessoa_id,
    cobertura?.meses[0]?.mes,
    cobertura?.credito,
  ]);
  // Dues must end up on March with no credit, hence null. A contribution has no coverage, so both
  // lookups give undefined. The single row expected below also shows that the wrong entry no
  // longer counts.
  const noLivro = qual === 'mensalidade' ? ['2027-03', null] : [undefined, undefined];
  expect(onde).toEqual([['pessoa-joao', ...noLivro]]);
});

const gasto = { ...pago, categoria: 'material' } as const;

/** What is meant in place of the first one, on a sheet of its own. */
test.each<[string, string, (recursos: Recursos, certo: boolean) => Escrita<unknown>]>([
  [
    'a contribution',
    'R$ 25,00 de Ana Souza (Caixa de som nova)',
    (recursos, certo) => {
      // certo false builds the write that gets lost, true the one that is meant afterwards. Each
      // calls novosEnvios(), so the second can't know of the first from its own form.
      const nova = { ...pago, pessoaId: certo ? 'pessoa-joao' : 'pessoa-ana' };
      return escritaDaContribuicao(recursos, JOVENS, 'acao-som', nova, novosEnvios());
    },
  ],
  [
    'dues',
    'R$ 25,00 de Ana Souza (Mensalidade de abr/2027)',
    (recursos, certo) => {
      const pessoaId = certo ? 'pessoa-joao' : 'pessoa-ana';
      const novo = { ...pago, pessoaId, meses: ['2027-04'] };
      return escritaDaMensalidade(recursos, JOVENS, novo, novosEnvios());
    },
  ],
  [
    'an offering',
    'R$ 80,00 (Oferta do culto)',
    (recursos, certo) => {
      const nova = certo ? { ...oferta, valorCentavos: 8500 } : oferta;
      return escritaDoLancamento(recursos, JOVENS, nova, novosEnvios());
    },
  ],
  [
    'an expense of an action',
    'R$ 25,00 (Cabos)',
    (recursos, certo) => {
      const novo = { ...gasto, descricao: certo ? 'Microfone' : 'Cabos' };
      return escritaDoGasto(recursos, JOVENS, 'acao-som', novo, novosEnvios());
    },
  ],
])(
  '%s arrived, though its sheet was closed over a failure: the next sheet tells of it first',
  async (_, qual, escrita) => {
    const { recursos, perder } = await tesoureira();
    const antes = lancados();
    await perder(escrita(recursos, false).gravar);

    const certa = escrita(recursos, true);
    const pergunta = await certa.gravar().then(undefined, (erro) => erro);
    expect(pergunta.message).toContain(qual);
    // Still one: nothing new is booked until the question is answered. After seguir there are two,
    // since the earlier entry is told of and not reversed.
    expect(emVigor(antes)).toHaveLength(1);
    pergunta.seguir();
    await certa.gravar();
    expect(emVigor(antes)).toHaveLength(2);
  },
);

/** João's never left the phone on one sheet; on another, which was Davi's at first, it has arrived. */
async function duasVezesJoao() {
  const { recursos, perder } = await tesoureira();
  const antes = lancados();
  const contribuir = (pessoaId: string, envios = novosEnvios<PagamentoNaAcao>()) =>
    escritaDaContribuicao(recursos, JOVENS, 'acao-som', { ...pago, pessoaId }, envios);
  const envios = novosEnvios<PagamentoNaAcao>();
  // The posts cut with 'antes' are never delivered, as chegar isn't called. João's second try is
  // the one that reaches the church, so one entry counts although three attempts failed.
  await perder(contribuir('pessoa-joao').gravar, 'antes');
  await perder(contribuir('pessoa-davi', envios).gravar, 'antes');
  await perder(contribuir('pessoa-joao', envios).gravar);
  const deQuem = () => emVigor(antes).map((l) => l.pessoa_id);
  expect(deQuem()).toEqual(['pessoa-joao']);
  return { contribuir, envios, deQuem };
}

test('what this very sheet has sent and takes back is not told of as booked', async () => {
  const { contribuir, envios, deQuem } = await duasVezesJoao();
  // These envios have sent João's payment themselves, so it is replaced by Ana's without a
  // question.
  await contribuir('pessoa-ana', envios).gravar();
  expect(deQuem()).toEqual(['pessoa-ana']);
});

test('what the screen has found and told of by itself is not told of again', async () => {
  const { contribuir, envios, deQuem } = await duasVezesJoao();
  const escrita = contribuir('pessoa-joao', envios);
  // procurar finds João's entry and encerrar settles the form. The new sheet for Ana therefore has
  // nothing to ask, and both payments count.
  expect(await escrita.procurar()).toBeDefined();
  escrita.encerrar?.();
  await contribuir('pessoa-ana').gravar();
  expect(deQuem()).toEqual(['pessoa-joao', 'pessoa-ana']);
});

test('what was told of is not taken for an equal payment that comes later', async () => {
  const { contribuir, deQuem } = await duasVezesJoao();
  const deAna = contribuir('pessoa-ana');
  const pergunta = await deAna.gravar().then(undefined, (erro) => erro);
  pergunta.seguir();
  await deAna.gravar();
  // João's earlier payment was told of in the question, so this equal one on a new sheet is booked
  // as another: João, Ana, João.
  await contribuir('pessoa-joao').gravar();
  expect(deQuem()).toEqual(['pessoa-joao', 'pessoa-ana', 'pessoa-joao']);
});

test('the session was opened anew since: what arrived before is told of, and the books aren’t closed', async () => {
  const antiga = await tesoureira();
  const antes = lancados();
  await antiga.perder(escritaDoLancamento(antiga.recursos, JOVENS, oferta, novosEnvios()).gravar);
  // Nothing goes through the old one any more.
  antiga.linha.leitura = false;

  // Signs the same treasurer in again on a new line. What she lost must be found through this one,
  // since the old line no longer reads.
  const { recursos } = await tesoureira();
  const outra = escritaDoGasto(
    recursos,
    JOVENS,
    'acao-som',
    { ...gasto, descricao: 'Cabos' },
    novosEnvios(),
  );
  const pergunta = await outra.gravar().then(undefined, (erro) => erro);
  // The write being saved is an expense, yet the question is about an offering: what was lost is
  // told of whatever its kind.
  expect(pergunta.message).toContain('R$ 80,00 (Oferta do culto)');
  pergunta.seguir();
  await outra.gravar();
  expect(emVigor(antes)).toHaveLength(2);
});

test.each<[string, Errado]>([
  ['the person', { pessoaId: 'pessoa-joao' }],
  ['the month', { meses: ['2027-06'] }],
  ['nothing', {}],
])(
  'the credit of dues was used by a colleague before their answer came: %s is corrected, and one payment counts',
  async (_, corrigido) => {
    const { recursos, perder } = await tesoureira();
    const davi = await igreja.entrar('davi');
    const antes = lancados();
    const envios = novosEnvios<PagamentoDaMensalidade>();
    const vinicius: NovoPagamento = {
      ...pago,
      valorCentavos: 5000,
      pessoaId: 'pessoa-vinicius',
      meses: ['2027-05'],
      excedente: 'credito_ano',
    };
    const gravar = (mudado: Errado) =>
      escritaDaMensalidade(recursos, JOVENS, { ...vinicius, ...mudado }, envios).gravar();
    await perder(() => gravar({}));
    // Comes between Larissa's lost payment and her correction, for the same person, so her entry
    // has to be corrected when its credit has already been drawn on.
    const abril = { ...pago, valorCentavos: 500, pessoaId: 'pessoa-vinicius', meses: ['2027-04'] };
    await escritaDaMensalidade(
      { ...davi, api: davi.client },
      JOVENS,
      abril,
      novosEnvios(),
    ).gravar();
    await gravar(corrigido);
    // Davi's entry for April isn't the subject here, so rows are picked by who made them.
    const meus = emVigor(antes).filter((l) => l.criado_por === 'pessoa-larissa');
    expect(meus).toHaveLength(1);
    expect(meus[0]).toMatchObject({ pessoa_id: corrigido.pessoaId ?? 'pessoa-vinicius' });
    // What wasn't corrected keeps its first value: with João as the person, the month is still
    // 2027-05.
    expect(meus[0]?.cobertura?.meses[0]?.mes).toBe(corrigido.meses?.[0] ?? '2027-05');
  },
);

test('dues of a month that credit covers go on to later ones, and sent again after a lost answer count once', async () => {
  const { recursos, perder } = await tesoureira();
  const antes = lancados();
  const envios = novosEnvios<PagamentoDaMensalidade>();
  const joao = { ...pago, pessoaId: 'pessoa-joao' };
  const comCredito: NovoPagamento = {
    ...joao,
    valorCentavos: 6500,
    meses: ['2027-03'],
    excedente: 'credito_ano',
  };
  // Leaves credit that covers May, so that the next payment can't settle on the month it names.
  await escritaDaMensalidade(recursos, JOVENS, comCredito, novosEnvios()).gravar();
  const maio: NovoPagamento = {
    ...joao,
    valorCentavos: 3000,
    meses: ['2027-05'],
    excedente: 'proximo_mes',
  };
  const gravar = () => escritaDaMensalidade(recursos, JOVENS, maio, envios).gravar();
  await perder(gravar);
  await gravar();
  // The first row is the March payment. The second was sent for 2027-05 but is stored under
  // 2027-06, so the repeat has to recognise it although its month differs from the form's. An
  // empty outros shows that it did.
  const [, deMaio, ...outros] = emVigor(antes);
  expect(deMaio?.cobertura?.meses).toEqual([{ mes: '2027-06', centavos: 3000 }]);
  expect(outros).toEqual([]);
});

test.each(['proximo_mes', 'credito_ano'] as const)(
  'dues that never left the phone aren’t taken for those of a later month, whose surplus goes the same way: %s',
  async (excedente) => {
    const { recursos, perder } = await tesoureira();
    const vinicius = { ...pago, pessoaId: 'pessoa-vinicius' };
    const pagar = (
      novo: Omit<NovoPagamento, 'pessoaId' | 'data' | 'forma'>,
      envios = novosEnvios<PagamentoDaMensalidade>(),
    ) => escritaDaMensalidade(recursos, JOVENS, { ...vinicius, ...novo }, envios).gravar();
    // Credit has paid a part of May.
    await pagar({ valorCentavos: 3500, meses: ['2027-04'], excedente: 'credito_ano' });
    await pagar({ valorCentavos: 1000, meses: ['2027-05'] });
    // Taken after the two payments above, so that they don't count below.
    const antes = lancados();
    const envios = novosEnvios<PagamentoDaMensalidade>();
    const registrar = (mes: string) =>
      pagar({ valorCentavos: 5000, meses: [mes], excedente }, envios);
    await perder(() => registrar('2027-05'), 'antes');
    await perder(() => registrar('2027-06'));
    // Three presses on one form: May never leaves, June arrives, May is meant again. If June
    // passed for May, the wrong month would stay; instead May alone counts.
    await registrar('2027-05');
    expect(emVigor(antes).map(({ cobertura }) => cobertura?.meses[0]?.mes)).toEqual(['2027-05']);
  },
);

test('two treasurers book a part of the same month at once, and both parts stay', async () => {
  const { recursos } = await tesoureira();
  const davi = await igreja.entrar('davi');
  const metade = { ...pago, valorCentavos: 1000, pessoaId: 'pessoa-joao', meses: ['2027-03'] };
  const antes = lancados();
  const { post } = recursos.api;
  // Puts Davi's payment right before Larissa's post goes out, when her write has already decided
  // to send. The original post is restored first, so this happens once.
  recursos.api.post = async (...pedido) => {
    recursos.api.post = post;
    const dele = { ...davi, api: davi.client };
    await escritaDaMensalidade(dele, JOVENS, metade, novosEnvios()).gravar();
    return post(...pedido);
  };
  await escritaDaMensalidade(recursos, JOVENS, metade, novosEnvios()).gravar();
  // Both entries agree in amount, person and month, and criado_por tells them apart. Larissa's
  // write must not take either for a duplicate and reverse it.
  expect(emVigor(antes).map((l) => l.criado_por)).toEqual(['pessoa-davi', 'pessoa-larissa']);
});

test('an offering that never left the phone is not the equal one of another treasurer', async () => {
  const { recursos, perder } = await tesoureira();
  const davi = await igreja.entrar('davi');
  const envios = novosEnvios<Lancamento>();
  const lancar = (novo: NovoLancamento) => escritaDoLancamento(recursos, JOVENS, novo, envios);
  await perder(lancar(oferta).gravar, 'antes');
  const dele = { ...davi, api: davi.client };
  await escritaDoLancamento(dele, JOVENS, oferta, novosEnvios()).gravar();

  await expect(lancar(oferta).gravar()).rejects.toThrow(
    'Já há um lançamento igual, feito por Davi Lima às 10h. Lançar outro?',
  );
  // The one 80 is Davi's. With the form changed to 60, the write goes through without a question
  // and leaves his entry alone, although this form had tried to send 80 too.
  expect(valem()).toEqual([80]);
  await lancar({ ...oferta, valorCentavos: 6000 }).gravar();
  expect(valem()).toEqual([80, 60]);
});

test('an entry of somebody who has the same name isn’t reversed when the own one is corrected', async () => {
  // From here on both leaders carry the same name, so the name on an entry can't prove whose it
  // is.
  const { nome } = igreja.church.pessoas.get('pessoa-larissa') ?? {};
  igreja.church.pessoas.change('pessoa-davi', { nome });
  const { recursos, perder } = await tesoureira();
  const davi = await igreja.entrar('davi');
  const envios = novosEnvios<Lancamento>();
  await perder(escritaDoLancamento(recursos, JOVENS, oferta, envios).gravar, 'antes');
  const dele = { ...davi, api: davi.client };
  await escritaDoLancamento(dele, JOVENS, oferta, novosEnvios()).gravar();

  const corrigida = escritaDoLancamento(
    recursos,
    JOVENS,
    { ...oferta, valorCentavos: 6000 },
    envios,
  );
  const pergunta = await corrigida.gravar().catch((erro) => erro);
  expect(pergunta.message).toContain('Já há um lançamento de R$ 80,00');
  pergunta.seguir();
  // Larissa's own 80 never arrived. If Davi's were mistaken for it, the correction would reverse
  // his and 60 alone would remain.
  await corrigida.gravar();
  expect(valem()).toEqual([80, 60]);
});

test('what arrived after all is found without being sent again', async () => {
  const { recursos, perder } = await tesoureira();
  const envios = novosEnvios<Lancamento>();
  const escrita = escritaDoLancamento(recursos, JOVENS, oferta, envios);
  await perder(escrita.gravar, 'antes');
  // Nothing has reached the church yet, so the search comes back empty.
  expect(await escrita.procurar()).toBeUndefined();
  await perder(escrita.gravar);
  expect(await escrita.procurar()).toMatchObject({ valorCentavos: 8000 });
  expect(valem()).toEqual([80]);

  // The member had typed on by then, and wasn't told: the form still means the same offering.
  await escrita.gravar();
  expect(valem()).toEqual([80]);

  // The gravar before this one was answered, so this press means a new offering, the second 80.
  // encerrar settles it once it is found, and the new sheet then books a third without a question.
  await perder(escrita.gravar);
  await escrita.procurar();
  escrita.encerrar?.();
  await escritaDoLancamento(recursos, JOVENS, oferta, novosEnvios()).gravar();
  expect(valem()).toEqual([80, 80, 80]);
});

test('a request that arrives after the second one has gone out is taken back', async () => {
  const { recursos, perder, chegar } = await tesoureira();
  const envios = novosEnvios<Lancamento>();
  await perder(() => escritaDoLancamento(recursos, JOVENS, oferta, envios).gravar(), 'antes');
  const { post } = recursos.api;
  // Lets the late request in just ahead of the second one, so the church gets both and one must
  // stop counting. Later posts find the queue empty and pass straight through.
  recursos.api.post = async (...pedido) => {
    await chegar();
    return post(...pedido);
  };
  await escritaDoLancamento(recursos, JOVENS, oferta, envios).gravar();
  expect(valem()).toEqual([80]);
});

test('a request that the browser has sent again by itself counts once', async () => {
  const { recursos } = await tesoureira();
  const davi = await igreja.entrar('davi');
  const { post } = recursos.api;
  recursos.api.post = async (...pedido) => {
    // Doubles Larissa's posts except reversals, which go out once.
    if (!pedido[0].endsWith('/estorno')) await post(...pedido);
    return post(...pedido);
  };
  const lancado = escritaDoLancamento(recursos, JOVENS, oferta, novosEnvios());
  // An equal one of another leader comes in just then.
  const meu = lancado.gravar();
  const dele = escritaDoLancamento(
    { ...davi, api: davi.client },
    JOVENS,
    oferta,
    novosEnvios(),
  ).gravar();
  // Three equal offerings go out, two from Larissa's doubled post and one from Davi. Two must
  // count: her duplicate goes, but his must not be lost as another copy.
  await Promise.all([meu, dele]);
  expect(valem()).toEqual([80, 80]);

  // The second one is refused, because the month has been paid by the first.
  const pagos = () => igreja.church.lancamentos.rows().filter(({ cobertura }) => cobertura).length;
  // pagos counts reversed rows too, so a duplicate that was booked and then taken back would show
  // up as one more.
  const antes = pagos();
  const novo = { ...pago, pessoaId: 'pessoa-joao', meses: ['2027-03'] };
  await escritaDaMensalidade(recursos, JOVENS, novo, novosEnvios()).gravar();
  expect(pagos()).toBe(antes + 1);
});

test.each([
  ['added', 'an offering', '', RECIBO],
  ['taken off', 'an offering', RECIBO, ''],
  ['taken off', 'dues', RECIBO, ''],
])(
  'a receipt that was %s after a lost answer of %s: the form counts',
  async (_, oQue, de, para) => {
    const { recursos, perder } = await tesoureira();
    const antes = lancados();
    const avulso = novosEnvios<Lancamento>();
    const daMensalidade = novosEnvios<PagamentoDaMensalidade>();
    const joao = { ...pago, pessoaId: 'pessoa-joao', meses: ['2027-03'] };
    const gravar = (foto: string) => {
      const comprovante = foto || undefined;
      const escrita =
        oQue === 'dues'
          ? escritaDaMensalidade(recursos, JOVENS, { ...joao, comprovante }, daMensalidade)
          : escritaDoLancamento(recursos, JOVENS, { ...oferta, comprovante }, avulso);
      return escrita.gravar();
    };
    await perder(() => gravar(de));
    await gravar(para);
    // A single row with the receipt of the second press. Whether the entry was changed or booked
    // anew is left open; what counts in the end is checked.
    expect(emVigor(antes).map((l) => l.comprovante ?? '')).toEqual([para]);
  },
);

test('a receipt that another leader has attached meanwhile stays when the offering is sent again', async () => {
  const { recursos, perder } = await tesoureira();
  const antes = lancados();
  const escrita = escritaDoLancamento(recursos, JOVENS, oferta, novosEnvios());
  await perder(escrita.gravar);
  // Plays a colleague's change directly in the church's data, after the offering has arrived and
  // before it is sent again.
  for (const { id } of emVigor(antes))
    igreja.church.lancamentos.change(id, { comprovante: 'o de outra pessoa' });
  // This form has no receipt, but the entry it finds now has one. The repeat must neither remove
  // it nor book a second entry because of the difference.
  await escrita.gravar();
  expect(emVigor(antes).map(({ comprovante }) => comprovante)).toEqual(['o de outra pessoa']);
});

/**
 * Taken from what tesoureira returns, so the wrapped api fits. Being a type, it can already be
 * used in the tables further up.
 */
type Recursos = Awaited<ReturnType<typeof tesoureira>>['recursos'];
type Tabela = 'lancamentos' | 'acoes' | 'excecoes' | 'prestacoes';

/** For a form that stays open: each press sends the same. */
const aberto = <T>(
  escrita: (recursos: Recursos, envios: EnviosDoFormulario<T>) => Escrita<unknown>,
) => {
  // Made once, when the table of cases is built, and kept by the returned function. Both presses
  // of a case share it, while the write itself is built anew each time.
  const envios = novosEnvios<T>();
  return (recursos: Recursos) => escrita(recursos, envios).gravar();
};

test.each<[string, Tabela, (recursos: Recursos) => Promise<unknown>]>([
  [
    'dues',
    'lancamentos',
    aberto<PagamentoDaMensalidade>((recursos, envios) => {
      const novo = { ...pago, pessoaId: 'pessoa-joao', meses: ['2027-03'] };
      return escritaDaMensalidade(recursos, JOVENS, novo, envios);
    }),
  ],
  [
    'a contribution',
    'lancamentos',
    aberto<PagamentoNaAcao>((recursos, envios) => {
      const nova = { ...pago, pessoaId: 'pessoa-ana' };
      return escritaDaContribuicao(recursos, JOVENS, 'acao-som', nova, envios);
    }),
  ],
  [
    'an expense of an action',
    'lancamentos',
    aberto<Lancamento>((recursos, envios) => {
      const novo = { ...pago, categoria: 'material', descricao: 'Cabos' } as const;
      return escritaDoGasto(recursos, JOVENS, 'acao-som', novo, envios);
    }),
  ],
  [
    'an action',
    'acoes',
    aberto<ResumoDaAcao>((recursos, envios) => {
      const dados = { nome: 'Bazar', modo: 'arrecadacao', metaCentavos: 5000 } as const;
      return escritaDaAcao(recursos, JOVENS, dados, envios);
    }),
  ],
  [
    'an exception',
    'excecoes',
    aberto<Excecao>((recursos, envios) => {
      const nova = { pessoaId: 'pessoa-joao', tipo: 'isento', deMes: '2027-03' } as const;
      return escritaDaExcecao(recursos, JOVENS, nova, envios);
    }),
  ],
])('%s: sent again after a lost answer, it is there once', async (_, tabela, enviar) => {
  const { recursos, perder } = await tesoureira();
  // Counts reversed rows as well, so a duplicate that is booked and taken back would fail here
  // too.
  const quantos = () => igreja.church[tabela].rows().length;
  const antes = quantos();
  await perder(() => enviar(recursos));
  // One more although the member was told of a failure, because the post had arrived. The second
  // press has to leave the number as it is.
  expect(quantos()).toBe(antes + 1);
  await enviar(recursos);
  expect(quantos()).toBe(antes + 1);
});

test('an entry is reversed once, by whichever leader', async () => {
  const { recursos, linha } = await tesoureira();
  const lancamento = await escritaDoLancamento(recursos, JOVENS, oferta, novosEnvios()).gravar();
  // perder would not cut this, since queda spares reversals. With volta off, the entry is reversed
  // but the answer is lost, and the write must still succeed by reading.
  linha.volta = false;
  await escritaDoEstorno(recursos, JOVENS, lancamento, 'Engano').gravar();
  linha.volta = true;
  // The entry is reversed by now. Asking again succeeds without adding a second reversal, as the
  // count by estorno_de shows.
  await escritaDoEstorno(recursos, JOVENS, lancamento, 'Engano').gravar();
  expect(valem()).toEqual([]);
  const estornos = igreja.church.lancamentos.rows().filter((l) => l.estorno_de === lancamento.id);
  expect(estornos).toHaveLength(1);
  // A reversal can't be reversed in turn: given its id, the write rejects.
  const estorno = { id: estornos[0]?.id ?? '', data: HOJE };
  await expect(escritaDoEstorno(recursos, JOVENS, estorno, 'Engano').gravar()).rejects.toThrow(
    'estorno',
  );
});

test('taking a new receipt back leaves what another leader has attached since', async () => {
  const { recursos } = await tesoureira();
  const { id } = await escritaDoLancamento(recursos, JOVENS, oferta, novosEnvios()).gravar();
  const atual = () => igreja.church.lancamentos.get(id)?.comprovante;
  const trocar = () => escritaDoComprovante(recursos, JOVENS, { id, data: HOJE }, RECIBO).gravar();

  const { volta } = await trocar();
  expect(atual()).toBe(RECIBO);
  // The undo that came with the change brings back the earlier state, here no receipt. If volta
  // were missing, RECIBO would still be there and the next check would fail.
  await volta?.gravar();
  expect(atual()).toBeNull();

  const tarde = await trocar();
  igreja.church.lancamentos.change(id, { comprovante: 'o de outra pessoa' });
  // The undo doesn't throw here. It resolves to a text that speaks of another person, and that
  // person's receipt stays.
  expect(await tarde.volta?.gravar()).toContain('Outra pessoa');
  expect(atual()).toBe('o de outra pessoa');
});
