/*
 * Saves a ministry's dues rules against a test church and checks what its store then holds.
 * `abrir` reads the rules once, as a form does on opening, and `salvar` writes changes to them
 * through that one `edicao`; the `volta` of a result takes the change back. A price is named by
 * the month it starts in and holds until the next one, and the church can replace it but not
 * remove it, so an undo often leaves an entry behind that repeats the price before it.
 */
import { ApiError, connectionFailed } from '@/core/api/errors';
import { novaEdicao, VOLTOU, type Volta } from '@/core/data/mudanca';
import {
  comValor,
  desdeOInicio,
  escritaDasRegras,
  type RegrasDaMensalidade,
  regrasDe,
} from '@/features/finance/dados/gravar-regras';
import { carregarMensalidades } from '@/features/finance/dados/leituras';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const JOVENS = 'min-jovens';
const LOUVOR = 'min-louvor';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

const naIgreja = (ministerio = JOVENS) => igreja.church.mensalidades.get(ministerio);
const precos = (ministerio = JOVENS) =>
  Object.fromEntries(
    (naIgreja(ministerio)?.valores ?? []).map((v) => [v.a_partir_de, v.valor_centavos / 100]),
  );

/** The form of a leader, as it is when it opens. */
async function abrir(ministerio = JOVENS, quem = 'davi') {
  const { client } = await igreja.entrar(quem);
  const { config } = await carregarMensalidades(client, ministerio, '2027');
  const edicao = novaEdicao(regrasDe(config, '2027-03'));
  const { antes } = edicao;
  // The tests break the connection on this copy, so the methods of `client` stay as they are.
  const api = { ...client };
  return {
    api,
    antes,
    // Puts the changes on the rules as they were at opening, not on what the last call sent. What
    // a later call leaves out is therefore back at its first value.
    salvar: (mudancas: Partial<RegrasDaMensalidade>) =>
      escritaDasRegras({ api }, ministerio, config, edicao, { ...antes, ...mudancas }),
    preco: (aPartirDe: string, reais: number) => ({
      valores: comValor(desdeOInicio(antes, antes.inicio), {
        aPartirDe,
        valorCentavos: reais * 100,
      }),
    }),
  };
}

const desfazer = async ({ volta }: { volta?: Volta }) => volta?.gravar();

test("today's price, set from a month with a planned rise, replaces the rise, and the undo brings it back", async () => {
  const { salvar, preco } = await abrir();
  const planejados = { '2026-07': 20, '2026-12': 25, '2027-05': 30 };
  expect(precos()).toEqual(planejados);
  const feito = await salvar(preco('2027-05', 25)).gravar();
  expect(precos()).toEqual({ ...planejados, '2027-05': 25 });
  expect(await desfazer(feito)).toBe(VOLTOU);
  expect(precos()).toEqual(planejados);

  // 25 holds in April already, from 2026-12 on, so `comValor` hands back the same prices and no
  // entry for 2027-04 appears.
  await salvar(preco('2027-04', 25)).gravar();
  expect(precos()).toEqual(planejados);
});

test('a first price has no undo: it would go on charging', async () => {
  const { salvar, preco } = await abrir(LOUVOR);
  const feito = await salvar({ ligada: true, inicio: '2027-01', ...preco('2027-01', 15) }).gravar();
  expect(naIgreja(LOUVOR)).toMatchObject({ ligada: true, inicio: '2027-01' });
  expect(precos(LOUVOR)).toEqual({ '2027-01': 15 });
  expect(feito.volta).toBeUndefined();
});

test('the first month is moved back: it costs what the next one does, and the way back ends its charge', async () => {
  const { antes, salvar } = await abrir();
  const inicio = '2026-06';
  // `desdeOInicio` copies the oldest price, 20 from 2026-07, to the new first month. Without it
  // June would be in the charge and cost nothing.
  const feito = await salvar({ inicio, valores: desdeOInicio(antes, inicio) }).gravar();
  expect(naIgreja()?.inicio).toBe(inicio);
  expect(precos()).toMatchObject({ '2026-06': 20, '2026-07': 20, '2026-12': 25 });
  expect(await desfazer(feito)).toBe(VOLTOU);
  expect(naIgreja()?.inicio).toBe('2026-07');
});

test('months that never had a price go on costing nothing, whatever else is changed', async () => {
  igreja.church.mensalidades.change(JOVENS, { inicio: '2026-05' });
  const { antes, salvar, preco } = await abrir();
  const feito = await salvar(preco('2027-08', 40)).gravar();
  const planejados = { '2026-07': 20, '2026-12': 25, '2027-05': 30 };
  expect(precos()).toEqual({ ...planejados, '2027-08': 40 });
  expect(await desfazer(feito)).toBe(VOLTOU);
  // The entry for August can't go, so it gets what held there before: the 30 from 2027-05.
  expect(precos()).toEqual({ ...planejados, '2027-08': 30 });

  const inicio = '2026-04';
  const comMeses = await salvar({ inicio, valores: desdeOInicio(antes, inicio) }).gravar();
  expect(naIgreja()?.inicio).toBe(inicio);
  expect(precos()).toMatchObject({ '2026-04': 20, '2026-07': 20 });
  expect(await desfazer(comMeses)).toBe(VOLTOU);
  // Their price can't be taken out again, so they are left out of the charge.
  expect(naIgreja()?.inicio).toBe('2026-07');
});

// `post` sends a price and `put` the first month. From 2026-07, which has a price, the new price
// goes first, so a cut at either leaves the start where it was. From 2026-05 the start goes first:
// May and June are already in the charge without a price, and 20 from 2026-04 would make them owed
// at once.
test.each([
  ['2026-07', 'post'],
  ['2026-07', 'put'],
  // Months without a price before it.
  ['2026-05', 'post'],
  ['2026-05', 'put'],
] as const)(
  'the first month is moved back from %s, and the line goes at the %s: nobody owes more yet',
  async (era, corte) => {
    igreja.church.mensalidades.change(JOVENS, { inicio: era });
    const { api, antes, salvar } = await abrir();
    const atrasos = async () =>
      (await carregarMensalidades(api, JOVENS, '2027')).pessoas.map((p) => p.mesesEmAtraso);
    const deviam = await atrasos();
    const inicio = '2026-04';
    const original = api[corte];
    api[corte] = () => Promise.reject(connectionFailed('cut'));
    const escrita = salvar({ inicio, valores: desdeOInicio(antes, inicio) });
    await expect(escrita.gravar()).rejects.toThrow('Falha de conexão');
    expect(await atrasos()).toEqual(deviam);
    // Whoever closes the form now mustn't leave a first month that never costs anything.
    if (era === '2026-07') expect(naIgreja()?.inicio).toBe(era);

    api[corte] = original;
    await escrita.gravar();
    expect(naIgreja()?.inicio).toBe(inicio);
    expect(precos()).toMatchObject({ '2026-04': 20 });
  },
);

test('two leaders change the rules: each keeps what he changed, also when one takes his back', async () => {
  const um = await abrir();
  const outro = await abrir(JOVENS, 'larissa');
  await outro.salvar({ inicio: '2026-08', ...outro.preco('2027-06', 35) }).gravar();
  // Davi's form still has 2026-07 as the first month and 30 for June. He changed neither, so
  // Larissa's 2026-08 and 35 stay.
  const feito = await um.salvar({ ligada: false, ...um.preco('2027-03', 28) }).gravar();
  expect(naIgreja()).toMatchObject({ ligada: false, inicio: '2026-08' });
  expect(precos()).toMatchObject({ '2027-03': 28, '2027-05': 30, '2027-06': 35 });

  const depois = await abrir(JOVENS, 'larissa');
  await depois.salvar(depois.preco('2027-03', 27)).gravar();
  // The undo goes field by field and month by month: March stays at Larissa's 27, while `ligada`,
  // which nobody has touched since, returns to true.
  expect(await desfazer(feito)).toMatch(/^Outra pessoa mudou/);
  expect(naIgreja()).toMatchObject({ ligada: true, inicio: '2026-08' });
  expect(precos()).toMatchObject({ '2027-03': 27, '2027-06': 35 });
});

test('what was sent without an answer goes when the form says something else by then', async () => {
  const { api, salvar, preco } = await abrir();
  const { post, getPath } = api;
  const cair = () => {
    api.post = async (...pedido) => {
      await post(...pedido);
      // Replaced inside `post`, since `gravar` reads the rules before it sends. The price has
      // arrived by then, but the write can't find that out.
      api.getPath = () => Promise.reject(connectionFailed('cut'));
      throw connectionFailed('cut');
    };
  };
  const voltar = () => Object.assign(api, { post, getPath });

  cair();
  const primeira = salvar({ ligada: false, ...preco('2027-03', 28) });
  await expect(primeira.gravar()).rejects.toBeInstanceOf(ApiError);
  voltar();
  expect(precos()).toMatchObject({ '2027-03': 28 });
  expect(await primeira.procurar()).toMatchObject({ agora: { ligada: false } });

  // This form no longer switches the charge off or names March. Both had reached the church from
  // the same `edicao`, so they are taken back: `ligada` to true and March to 25.
  const feito = await salvar(preco('2027-04', 28)).gravar();
  expect(naIgreja()?.ligada).toBe(true);
  expect(precos()).toMatchObject({ '2027-03': 25, '2027-04': 28, '2027-05': 30 });
  await desfazer(feito);
  expect(precos()).toMatchObject({ '2027-03': 25, '2027-04': 25, '2027-05': 30 });
});

test('a price that is sent again from an earlier month on holds on, also where the first one never arrived', async () => {
  const { api, salvar, preco } = await abrir();
  const { post } = api;
  api.post = () => Promise.reject(connectionFailed('cut'));
  await expect(salvar(preco('2027-04', 28)).gravar()).rejects.toBeInstanceOf(ApiError);
  api.post = post;
  await salvar(preco('2027-03', 28)).gravar();
  // April may have no entry of its own; March's price then holds there. Had April been put back to
  // 25 as a withdrawn change, the 28 would end after one month.
  const { '2027-03': marco, '2027-04': abril = marco, '2027-05': maio } = precos();
  expect([marco, abril, maio]).toEqual([28, 28, 30]);
});
