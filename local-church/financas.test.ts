/*
 * Checks the money of a ministry: monthly dues, actions with instalments, presented periods,
 * receipts, and what members and their phones learn of it. Most tests book through the API and
 * read the result back, while the instalments are computed by calling parcelasDe and
 * parcelasPorPagamento directly. The dues cases share a small set of helpers that act as Davi and
 * speak in reais, although the API takes centavos. Ids of payments are remembered in the order of
 * the calls, so a later step can reverse one by its number.
 */
import { parcelasDe, parcelasPorPagamento } from '@/local-church/financas';
import { completo } from '@/local-church/livro';
import type { Acao, Plano } from '@/local-church/registros/financeiro';
import { abrirIgreja } from '@/local-church/test-api';

const LOUVOR = '/api/ministerios/min-louvor/financeiro';

/**
 * Louvor charges 30,00 a month from January 2026 on, and it is March. Months are numbers here and
 * amounts are in reais; 13 is January of the next year.
 */
async function abrirMensalidade() {
  const { como, church } = abrirIgreja();
  const davi = como('davi');
  // Works from 1 upwards: 13 gives one full year and month 1, so 2027-01, and 27 gives two years
  // and month 3, so 2028-03.
  const mes = (numero: number) =>
    `${2026 + Math.floor((numero - 1) / 12)}-${String(((numero - 1) % 12) + 1).padStart(2, '0')}`;
  // Filled on each call of pagar, whatever its status, so a refused payment takes up a number as
  // well.
  const pagos: string[] = [];

  const igreja = {
    church,
    preco: (aPartirDe: number, valor: number) =>
      davi(`POST ${LOUVOR}/mensalidades/valores`, {
        a_partir_de: mes(aPartirDe),
        valor_centavos: valor * 100,
      }),
    // Without an end the exception stays open, and without a price it is an exemption. A price of
    // 0 would also count as none here.
    excecao: (de: number, ate: number | undefined, valor?: number) =>
      davi(`POST ${LOUVOR}/mensalidades/excecoes`, {
        pessoa_id: 'pessoa-ana',
        de_mes: mes(de),
        ate_mes: ate && mes(ate),
        ...(valor ? { tipo: 'valor', valor_centavos: valor * 100 } : { tipo: 'isento' }),
      }),
    // Gives back the status alone, so a case can expect a refusal; leaving out excedente means
    // that no choice was made for money left over.
    async pagar(meses: number[], valor: number, excedente?: 'proximo_mes' | 'credito_ano') {
      const { status, dados } = await davi(`POST ${LOUVOR}/mensalidades/pagamentos`, {
        pessoa_id: 'pessoa-ana',
        meses: meses.map(mes),
        valor_centavos: valor * 100,
        data: '2026-03-12',
        forma: 'pix',
        excedente,
      });
      pagos.push(dados.id);
      return status;
    },
    /** The first payment is 1. */
    estornar: (pagamento: number) =>
      davi(`POST ${LOUVOR}/lancamentos/${pagos[pagamento - 1]}/estorno`, { motivo: 'Engano' }),
    /** The months from January to June, what is in arrears, and the credit. */
    async ver() {
      // The view covers the whole of 2026, of which the cases compare the first six months.
      const { dados } = await davi(`GET ${LOUVOR}/mensalidades?ano=2026`);
      const ana = dados.pessoas.find((p: { nome: string }) => p.nome === 'Ana Souza');
      const situacoes = ana.meses.slice(0, 6).map((m: { situacao: string }) => m.situacao);
      return [situacoes.join(' '), ana.em_atraso_centavos / 100, ana.credito_centavos / 100];
    },
    ficha: async (de: number, ate: number) =>
      (await davi(`GET ${LOUVOR}/mensalidades/pessoas/pessoa-ana?de=${mes(de)}&ate=${mes(ate)}`))
        .dados,
  };
  await davi(`PUT ${LOUVOR}/mensalidades/config`, { ligada: true, inicio: mes(1) });
  await igreja.preco(1, 30);
  return igreja;
}

type Igreja = Awaited<ReturnType<typeof abrirMensalidade>>;

// Each case has its name, its steps, six situations, the arrears and the credit in reais. With
// nothing paid, January to March are owed, 3 × 30 = 90. Money fills the oldest month first,
// whatever the order in which the months are named: 50 for [2, 1] pays January and 20 of February,
// leaving 10 + 30 = 40.
test.each<[string, (igreja: Igreja) => unknown, string, number, number]>([
  ['nothing was paid', async () => {}, 'aberto aberto aberto futuro futuro futuro', 90, 0],
  [
    'too little: the last month stays open in part',
    ({ pagar }) => pagar([2, 1], 50),
    'pago parcial aberto futuro futuro futuro',
    40,
    0,
  ],
  [
    'the rest of a month',
    async ({ pagar }) => {
      await pagar([1], 10);
      // The 20 complete the 10 from before, so January is paid by two payments together.
      await pagar([1], 20);
    },
    'pago aberto aberto futuro futuro futuro',
    60,
    0,
  ],
  [
    'too much goes on to the next months that can be paid',
    async ({ pagar }) => {
      await pagar([2], 30);
      // Of the 80, January takes 30, February is paid and is passed over, March takes 30, and 20
      // are left for part of April.
      await pagar([1], 80, 'proximo_mes');
    },
    'pago pago pago parcial futuro futuro',
    0,
    0,
  ],
  [
    'too much as credit, which pays before the next money does',
    async ({ pagar }) => {
      await pagar([1], 45, 'credito_ano');
      // The 15 of credit and the new 40 make 55: February takes 30, March 25, and 5 are missing.
      await pagar([2, 3], 40);
    },
    'pago pago parcial futuro futuro futuro',
    5,
    0,
  ],
  [
    'credit is for its own year',
    async ({ pagar }) => {
      await pagar([1], 45, 'credito_ano');
      // January 2027 is paid by its own 30, so the 15 left over from 2026 stay untouched.
      await pagar([13], 30);
    },
    'pago aberto aberto futuro futuro futuro',
    60,
    15,
  ],
  [
    'credit for the year of one of the months goes to all that are paid with it',
    async ({ pagar }) => {
      await pagar([1], 75, 'credito_ano');
      // The first payment left 45 of credit. With the 15 they make 60, just enough for December
      // and January, although January belongs to the next year.
      await pagar([12, 13], 15);
    },
    'pago aberto aberto futuro futuro futuro',
    60,
    0,
  ],
  [
    'a reversed payment takes back the credit that another one has used',
    async ({ pagar, estornar }) => {
      await pagar([1], 45, 'credito_ano');
      await pagar([2], 15);
      // February had been paid with 15 of credit and 15 of its own. The credit goes with the first
      // payment, so the arrears are 30 + 15 + 30 = 75.
      await estornar(1);
    },
    'aberto parcial aberto futuro futuro futuro',
    75,
    0,
  ],
  [
    'a reversed payment gives back the credit that it has used',
    async ({ pagar, estornar }) => {
      await pagar([1], 45, 'credito_ano');
      await pagar([2], 15);
      // February is open again, and the 15 that it drew from the first payment are credit once
      // more.
      await estornar(2);
    },
    'pago aberto aberto futuro futuro futuro',
    60,
    15,
  ],
  [
    'a planned price holds from its month on',
    async ({ pagar, preco }) => {
      await preco(5, 40);
      // Four months at 30 and May at 40 make 160; the last 30 do not fill June, which costs 40.
      // Nothing is in arrears, since June is still to come.
      await pagar([1, 2, 3, 4, 5, 6], 190);
    },
    'pago pago pago pago pago parcial',
    0,
    0,
  ],
  [
    'a price that changes after the payment leaves the earlier months paid',
    async ({ pagar, preco }) => {
      await pagar([1, 2, 3], 90);
      await preco(3, 40);
      // A second price for the same month takes the place of the first: March now costs 35, of
      // which 30 are paid.
      await preco(3, 35);
    },
    'pago pago parcial futuro futuro futuro',
    5,
    0,
  ],
  [
    'exempt for a while, and a price of her own',
    async ({ pagar, excecao }) => {
      await excecao(1, undefined, 10);
      // The exemption for February wins over her own price, which runs on without an end; March
      // therefore owes 10.
      await excecao(2, 2);
      await pagar([1], 10);
    },
    'pago isento aberto futuro futuro futuro',
    10,
    0,
  ],
  [
    'too much skips the months that cost nothing',
    async ({ pagar, excecao }) => {
      await excecao(2, 4);
      // January keeps 30, and the other 30 pass over the three exempt months to May.
      await pagar([1], 60, 'proximo_mes');
    },
    'pago isento isento isento pago futuro',
    0,
    0,
  ],
  [
    'who came in February owes from February on',
    async ({ church }) => church.vinculos.change('min-louvor-ana', { desde: '2026-02-20' }),
    'fora aberto aberto futuro futuro futuro',
    60,
    0,
  ],
])('dues: %s', async (_caso, acontecer, meses, emAtraso, credito) => {
  const igreja = await abrirMensalidade();
  await acontecer(igreja);
  expect(await igreja.ver()).toEqual([meses, emAtraso, credito]);

  // No centavo of a payment is lost, and none counts twice.
  const { pagamentos } = await igreja.ficha(1, 3);
  for (const pagamento of pagamentos) {
    // A reversed payment covers nothing any more, so its parts would not add up to its amount.
    if (pagamento.estornado) continue;
    const nosMeses = pagamento.meses.map((m: { pago_centavos: number }) => m.pago_centavos);
    // Credit that was used counts among the months of the payment it came from, not of the one
    // that drew on it. A payment of 45 with 15 used later adds up as 30 + 15, with no credit left.
    const partes = [...nosMeses, pagamento.credito_restante_centavos ?? 0];
    expect(partes.reduce((a, b) => a + b)).toBe(pagamento.valor_centavos);
  }
});

test('a payment for a month far ahead goes there, and the window reaches as far', async () => {
  const { pagar, ficha } = await abrirMensalidade();
  expect(await pagar([27], 20)).toBe(200);
  // Month 27 is March 2028; 20 of its 30 are paid, and the months on either side remain whole.
  expect((await ficha(26, 28)).meses).toMatchObject([
    { mes: '2028-02', situacao: 'futuro', falta_centavos: 3000 },
    { mes: '2028-03', situacao: 'parcial', falta_centavos: 1000 },
    { mes: '2028-04', situacao: 'futuro', falta_centavos: 3000 },
  ]);
});

test('a payment that fits nowhere is refused, and nothing is booked', async () => {
  const { pagar, excecao, ver } = await abrirMensalidade();
  await pagar([1], 30);
  // With January paid and all months from February on exempt, no month is left that could take
  // money.
  await excecao(2, undefined);
  const antes = await ver();
  expect([
    await pagar([1], 30),
    await pagar([2], 30),
    await pagar([-1], 30),
    await pagar([], 30),
    await pagar([1], 0),
  ]).toEqual([422, 422, 422, 422, 422]);
  // The comparison takes in months, arrears and credit, so a refusal that had booked a part would
  // show.
  expect(await ver()).toEqual(antes);
});

test('more than is owed needs to know where it goes', async () => {
  const { pagar, excecao } = await abrirMensalidade();
  await excecao(2, undefined);
  // One real is left over. Without a choice it is refused; the next months are all exempt, so it
  // cannot go there either; as credit it has a place.
  expect([
    await pagar([1], 31),
    await pagar([1], 31, 'proximo_mes'),
    await pagar([1], 31, 'credito_ano'),
  ]).toEqual([422, 422, 200]);
});

/**
 * 10000 in three parts gives 3333, 3333 and 3334: the parts are rounded down and the last one
 * takes the rest. In the same way, a total of 500 gives 166, 166 and 168.
 */
const CAMPO: Acao = {
  id: 'campo',
  ministerio_id: 'min-louvor',
  nome: 'Campo',
  descricao: null,
  data: null,
  modo: 'inscricao',
  meta_centavos: null,
  valor_por_participante_centavos: 10000,
  parcelas: 3,
  primeira_parcela: '2026-02',
  encerrada: false,
  participantes: [],
};

// It is March: the first two instalments are due.
test.each<[string, Partial<Plano>, number[], string, number[][]]>([
  ['nothing paid', {}, [], '3333 aberta, 3333 aberta, 3334 futura', []],
  ['in order', {}, [3333, 1000], '3333 paga, 3333 parcial, 3334 futura', [[1], [2]]],
  ['ahead, in part', {}, [7000, 100], '3333 paga, 3333 paga, 3334 parcial', [[1, 2, 3], [3]]],
  ['too much', {}, [10000, 500], '3333 paga, 3333 paga, 3334 paga', [[1, 2, 3], []]],
  ['an own total', { valor_centavos: 500 }, [166], '166 paga, 166 aberta, 168 futura', [[1]]],
  [
    'an own instalment: the last one takes the rest',
    { parcela_centavos: 4500 },
    [],
    '4500 aberta, 4500 aberta, 1000 futura',
    [],
  ],
  [
    'an own first month',
    { primeira_parcela: '2026-03' },
    [],
    '3333 aberta, 3333 futura, 3334 futura',
    [],
  ],
])('instalments: %s', (_caso, proprio, pagos, esperadas, numeros) => {
  // Null leaves the matter to the action; each case replaces just what the person has of her own.
  const plano = {
    pessoa_id: 'pessoa-ana',
    valor_centavos: null,
    parcela_centavos: null,
    primeira_parcela: null,
    ...proprio,
  };
  // The instalments depend on the sum alone: 3333 + 1000 pay the first and 1000 of the second.
  const pago = pagos.reduce((soma, valor) => soma + valor, 0);
  const parcelas = parcelasDe(CAMPO, plano, pago, '2026-03');
  expect(parcelas?.map((p) => `${p.valor_centavos} ${p.situacao}`).join(', ')).toBe(esperadas);

  const pagamentos = pagos.map((valor_centavos) =>
    completo(
      {
        ministerio_id: 'min-louvor',
        tipo: 'entrada',
        valor_centavos,
        data: '2026-03-01',
        forma: 'pix',
        descricao: 'Campo',
        criado_por: 'pessoa-davi',
      },
      '2026-03-01T12:00:00Z',
    ),
  );
  // For each payment, the numbers of the instalments it reached, counted from 1. A payment of 7000
  // covers two and 334 of the third, and the next 100 go to the third as well. After 10000 nothing
  // is open, so a further 500 reach none.
  expect([...parcelasPorPagamento(parcelas, pagamentos).values()]).toEqual(numeros);
});

test('an action from sign-up to closing: what was given counts once, what was reversed never', async () => {
  const { como } = abrirIgreja();
  const davi = como('davi');
  const dados = {
    nome: 'Oficina',
    modo: 'inscricao',
    valor_por_participante_centavos: 5000,
    encerrada: false,
  };
  const { id } = (await davi(`POST ${LOUVOR}/acoes`, dados)).dados;
  const oficina = `${LOUVOR}/acoes/${id}`;
  const dar = (quem: string, valor_centavos: number) =>
    davi(`POST ${oficina}/contribuicoes`, {
      pessoa_id: `pessoa-${quem}`,
      valor_centavos,
      data: '2026-03-10',
      forma: 'pix',
    });
  // Sends the whole list each time: whoever is not named is taken off it.
  const participam = (...quem: string[]) =>
    davi(`PUT ${oficina}/participantes`, {
      participantes: quem.map((nome) => ({ pessoa_id: `pessoa-${nome}` })),
    });

  // Nobody can give to this action before being on its list of participants.
  expect((await dar('ana', 5000)).status).toBe(422);
  expect((await participam('ana', 'sara')).status).toBe(422);
  await participam('ana', 'caio');
  await dar('ana', 5000);
  const { dados: engano } = await dar('ana', 5000);
  await davi(`POST ${LOUVOR}/lancamentos/${engano.id}/estorno`, { motivo: 'Duas vezes' });
  // Ana has money in the action and cannot be taken off; Caio has given nothing, so the next call
  // may drop him.
  expect((await participam('caio')).status).toBe(409);
  await participam('ana');
  const gasto = { valor_centavos: 1500, data: '2026-03-11', forma: 'pix', descricao: 'Apostilas' };
  // An expense needs a category; the same body with one is accepted right after.
  expect((await davi(`POST ${oficina}/gastos`, gasto)).status).toBe(422);
  await davi(`POST ${oficina}/gastos`, { ...gasto, categoria: 'material' });

  const { dados: detalhe } = await davi(`GET ${oficina}`);
  // One participant is left, so the goal is 1 × 5000, and 5000 − 1500 leaves 3500.
  expect(detalhe).toMatchObject({
    meta_centavos: 5000,
    arrecadado_centavos: 5000,
    gasto_centavos: 1500,
    saldo_centavos: 3500,
    contribuintes: [{ nome: 'Ana Souza', total_centavos: 5000 }],
    lista_de_participantes: [{ pago_centavos: 5000, falta_centavos: 0, pagamentos: 1 }],
  });
  // Two contributions, one reversal and one expense: a reversal is an entry of its own and removes
  // nothing.
  expect(detalhe.lancamentos).toHaveLength(4);
  expect((await davi(`GET ${LOUVOR}`)).dados).toMatchObject({
    saldo_centavos: 3500,
    entradas_do_mes_centavos: 5000,
    saidas_do_mes_centavos: 1500,
  });

  // Once people have signed up and paid, the mode can no longer be changed.
  expect((await davi(`PUT ${oficina}`, { ...dados, modo: 'arrecadacao' })).status).toBe(409);
  await davi(`PUT ${oficina}`, { ...dados, encerrada: true });
  expect((await dar('ana', 100)).status).toBe(409);
  // The expense is the one entry here with a category, which is how it is found.
  const { id: doGasto } = detalhe.lancamentos.find((l: { categoria: string }) => l.categoria);
  const estornar = () =>
    davi(`POST ${LOUVOR}/lancamentos/${doGasto}/estorno`, { motivo: 'Voltou' });
  // A closed action takes no more contributions, but an entry in it can still be reversed, once.
  expect([(await estornar()).status, (await estornar()).status]).toEqual([200, 409]);
  // The latest payment comes first, and the reversed one stays in the list, marked as such,
  // without counting in pago_centavos.
  expect((await como('ana')(`GET ${LOUVOR}/minhas`)).dados).toMatchObject({
    tem_algo: true,
    acoes: [{ nome: 'Oficina', participa: true, pago_centavos: 5000, falta_centavos: 0 }],
    pagamentos: [{ estornado: true }, { estornado: false }],
  });
});

test('a closed period stays as it was presented, whatever happens to it later', async () => {
  const { como } = abrirIgreja();
  const larissa = como('larissa');
  const livro = '/api/ministerios/min-jovens/financeiro';
  const ler = async (caminho: string) => (await larissa(`GET ${livro}${caminho}`)).dados;
  const marco = { de: '2026-03-01', ate: '2026-03-31' };
  // Computed from the books at the moment of the call, in contrast to the stored statements
  // further down.
  const aoVivo = () => ler(`/prestacao?de=${marco.de}&ate=${marco.ate}`);
  const oferta = async (valor_centavos: number, data: string) =>
    (
      await larissa(`POST ${livro}/lancamentos`, {
        tipo: 'entrada',
        valor_centavos,
        data,
        forma: 'dinheiro',
        descricao: 'Oferta',
      })
    ).dados.id;

  const oferta1 = await oferta(7000, '2026-03-02');
  // Has to be read before the reversal, because it is what the first stored statement must still
  // say afterwards.
  const antes = await aoVivo();
  await larissa(`POST ${livro}/prestacao`, { ...marco, rotulo: 'Março de 2026' });
  await larissa(`POST ${livro}/lancamentos/${oferta1}/estorno`, { motivo: 'Era de outro caixa' });
  // The same period under the same label is stored a second time beside the first, and the latest
  // is listed first.
  await larissa(`POST ${livro}/prestacao`, { ...marco, rotulo: 'Março de 2026' });

  const [segunda, primeira, fevereiro] = await ler('/prestacao/guardadas');
  expect([segunda, primeira, fevereiro].map(({ rotulo }) => rotulo)).toEqual([
    'Março de 2026',
    'Março de 2026',
    'Fevereiro de 2026',
  ]);
  expect(await ler(`/prestacao/guardadas/${primeira.id}`)).toEqual(antes);
  const depois = await ler(`/prestacao/guardadas/${segunda.id}`);
  expect(depois).toEqual(await aoVivo());
  expect(depois).toMatchObject({
    entradas_centavos: antes.entradas_centavos - 7000,
    saldo_fim_centavos: antes.saldo_fim_centavos - 7000,
    lancamentos: antes.lancamentos,
    estornos: antes.estornos + 1,
  });

  // The bill that was booked twice in February goes back in March.
  const guardada = await ler(`/prestacao/guardadas/${fevereiro.id}`);
  // March opens with the balance that the stored February closed with, so the later reversal has
  // not moved it.
  expect(depois.saldo_inicio_centavos).toBe(guardada.saldo_fim_centavos);
  const comida = depois.saidas_por_categoria.find(
    ({ categoria }: { categoria: string }) => categoria === 'alimentacao',
  );
  // The 8150 that came back are taken from what March itself spent on food, which leaves 640.
  expect(comida.centavos).toBe(8790 - 8150);
});

test('a receipt opens through its ministry only, and not for long', async () => {
  const { api, como, mudarHora } = abrirIgreja('14:00');
  const [larissa, kezia] = [como('larissa'), como('kezia')];
  const { dados } = await larissa('GET /api/ministerios/min-jovens/financeiro');
  const { id, comprovante } = dados.lancamentos.find((l: { comprovante: string }) => l.comprovante);
  const link = (quem: typeof larissa, ministerio: string) =>
    quem(`POST ${comprovante}/link?ministerio_id=${ministerio}`, {});
  expect((await link(kezia, 'min-jovens')).status).toBe(403);
  // By naming her own ministry Kezia gets past the 403, but the receipt does not belong there.
  expect((await link(kezia, 'min-kids')).status).toBe(404);
  const { caminho } = (await link(larissa, 'min-jovens')).dados;
  expect((await api.request(caminho)).status).toBe(200);
  // Eleven minutes later the same path has run out. Until then it opened without a login, so its
  // short life is what limits it.
  mudarHora('14:11');
  expect((await api.request(caminho)).status).toBe(401);

  const anexo = `PUT /api/ministerios/min-jovens/financeiro/lancamentos/${id}/comprovante`;
  // A path cannot simply be made up for an entry, while null takes the receipt away.
  expect((await larissa(anexo, { comprovante: '/api/arquivos/outro.png' })).status).toBe(422);
  expect((await larissa(anexo, { comprovante: null })).status).toBe(204);
});

test('a member has something to see in every year, or in none', async () => {
  const { como } = abrirIgreja();
  // In short form: whether there is something to see, whether there are payments in that year, and
  // whether there are dues.
  const minhas = async (quem: string, ministerio: string, ano: string) => {
    const caminho = `/api/ministerios/${ministerio}/financeiro/minhas?ano=${ano}`;
    const { dados } = await como(quem)(`GET ${caminho}`);
    return [dados.tem_algo, dados.pagamentos.length > 0, dados.mensalidade !== undefined];
  };
  expect(await minhas('ana', 'min-jovens', '2026')).toEqual([true, true, true]);
  // No payment in 2019, yet tem_algo stays true: it does not hang on the year asked for.
  expect(await minhas('ana', 'min-jovens', '2019')).toEqual([true, false, true]);
  expect(await minhas('ana', 'min-louvor', '2026')).toEqual([false, false, false]);
  expect(await minhas('marta', 'min-jovens', '2026')).toEqual([false, false, false]);
});

const JOVENS = '/api/ministerios/min-jovens/financeiro';
const PAGO = { pessoa_id: 'pessoa-ana', data: '2026-03-12', forma: 'pix', valor_centavos: 1500 };

// The last column names the tables whose version has to move, sorted by name. A payment of dues
// touches two, the entry and its months; a contribution touches one.
test.each<[string, string, object | undefined, string[]]>([
  [
    'the dues',
    `PUT ${JOVENS}/mensalidades/config`,
    { ligada: false, inicio: '2026-01' },
    ['mensalidade_config'],
  ],
  [
    'a price',
    `POST ${JOVENS}/mensalidades/valores`,
    { a_partir_de: '2026-09', valor_centavos: 4000 },
    ['mensalidade_valores'],
  ],
  [
    'an exception',
    `DELETE ${JOVENS}/mensalidades/excecoes/excecao-felipe`,
    undefined,
    ['mensalidade_excecoes'],
  ],
  [
    'a payment of dues',
    `POST ${JOVENS}/mensalidades/pagamentos`,
    { ...PAGO, meses: ['2026-03'] },
    ['lancamento_meses', 'lancamentos_financeiros'],
  ],
  [
    'a contribution',
    `POST ${JOVENS}/acoes/acao-som/contribuicoes`,
    PAGO,
    ['lancamentos_financeiros'],
  ],
  [
    'an action',
    `PUT ${JOVENS}/acoes/acao-cestas`,
    { nome: 'Cestas', modo: 'arrecadacao', encerrada: true },
    ['acoes_financeiras'],
  ],
  [
    'a plan',
    `PUT ${JOVENS}/acoes/acao-acampamento/participantes/pessoa-ana`,
    { parcela_centavos: 6000 },
    ['acao_participantes'],
  ],
])('the phones hear that %s has changed', async (_o_que, pedido, corpo, tabelas) => {
  const { como, church } = abrirIgreja();
  // A copy, so that the versions from before cannot change along with the church.
  const antes = { ...church.versions() };
  // Checked first, so that a refused request is not mistaken for one that forgot to raise a
  // version.
  expect((await como('larissa')(pedido, corpo)).status).toBeLessThan(300);
  const mudaram = Object.entries(church.versions()).filter(([nome, v]) => v !== antes[nome]);
  // All tables are compared, so one that moves without need fails the case just like one that is
  // missing.
  expect(mudaram.map(([nome]) => nome).sort()).toEqual(tabelas);
});
