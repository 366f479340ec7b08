/*
 * Drives the screens on which a ministry's monthly dues are set up, paid and reversed, and the one
 * on which a member sees her own. A test signs somebody in with abrir, works through a row and the
 * sheet it opens, and compares what the page says with the rows in igreja.church where the page
 * alone isn't enough. Some tests hold answers back or break them off on purpose, to fix the order
 * in which things arrive. Inside a test the steps build on each other: credit and open months come
 * from the payments made before.
 */
import type { Locator, Page } from '@playwright/test';
import { completo } from '@/local-church/livro';
import { abrir, apertarAntes, botao, expect, naVista, segurar, test } from './support/test';

const MENSALIDADES = (ministerio: string) =>
  `/ministries/gestao/mensalidades?ministerio=${ministerio}`;
const folha = (page: Page) => page.getByRole('dialog');
/**
 * The name counts from the start up to the first colon, so a first name is enough: 'João' finds
 * the row of João Pedro Macedo. An empty situacao takes the row in whatever state it is. A string
 * goes into the pattern as it stands, so an amount has to be passed with its dollar sign escaped.
 */
const linha = (page: Page, nome: string, situacao: string | RegExp) =>
  page.getByRole('button', {
    name: new RegExp(`^${nome}[^:]*: ${typeof situacao === 'string' ? situacao : situacao.source}`),
  });
const valorRecebido = (page: Page) => folha(page).getByLabel('Valor recebido (R$)');

// A small phone, on which most of a page lies behind the tab bar.
test.use({ viewport: { width: 360, height: 740 } });

/** From somebody's row to the form for what he or she has paid. */
async function pagarPor(page: Page, nome: string, mes?: string) {
  await linha(page, nome, '').click();
  // With mes the form opens from that month's own button and has it chosen already. Without it the
  // caller still has to choose the months.
  await botao(folha(page), mes ?? 'Registrar pagamento').click();
  await expect(folha(page).getByText('Quem pagou')).toBeVisible();
}

/**
 * valor is written as the button shows it, such as 200,00, so finding the button also checks the
 * sum about to be booked. It fits only where the form has nothing more to ask, since the sheet is
 * expected to close.
 */
async function registrar(page: Page, valor: string) {
  await botao(folha(page), `Registrar R$ ${valor}`).click();
  await expect(page.getByText(`Pagamento de R$ ${valor} registrado.`)).toBeVisible();
  await expect(folha(page)).toBeHidden();
}

test('dues are paid in arrears, in part, too much, from credit and far ahead; a reversal opens their months', async ({
  page,
}) => {
  await abrir(page, 'larissa', MENSALIDADES('min-jovens'));
  await expect(page.getByText('R$ 25,00 por mês desde jul/2026 · 3 exceções')).toBeVisible();

  await botao(page, 'Registrar pagamento').click();
  // Nobody has been chosen yet, so this press must ask who paid instead of booking.
  await botao(folha(page), 'Registrar').click();
  await expect(page.getByText('Escolha quem pagou.')).toBeVisible();
  await folha(page).getByRole('radio', { name: 'Escolher João Pedro Macedo' }).click();
  await botao(folha(page), 'Só os atrasados').click();
  await expect(page.getByText('Cobre 9 meses, de jul/2026 a mar/2027.')).toBeAttached();
  // Nine months at 25,00 would make 225,00, so not each of them owes the full price.
  await registrar(page, '200,00');
  await expect(linha(page, 'João', 'Em dia até mar/2027')).toBeVisible();

  await pagarPor(page, 'João', 'abr/2027: a vencer. Registrar pagamento');
  await expect(valorRecebido(page)).toHaveValue('25,00');
  // April costs 25,00, so 10,00 leaves 15,00 open. The month's button has to show the same
  // remainder once the payment is booked.
  await valorRecebido(page).fill('10');
  await expect(page.getByText(/^Pagamento parcial: faltam R\$ 15,00\./)).toBeVisible();
  await registrar(page, '10,00');
  await linha(page, 'João', '').click();
  await expect(botao(folha(page), 'abr/2027: falta R$ 15,00. Registrar pagamento')).toBeVisible();
  await botao(folha(page), 'Fechar').click();

  await pagarPor(page, 'Vinícius');
  await botao(folha(page), 'Só os atrasados').click();
  // Four months at 25,00 are overdue. Of 130,00 that leaves 30,00 over, and the form wants to know
  // what becomes of it before it books.
  await valorRecebido(page).fill('130');
  await botao(folha(page), 'Registrar R$ 130,00').click();
  await naVista(page.getByText('Escolha o que fazer com o excedente.'));
  await botao(folha(page), 'Abater em abr/2027').click();
  // Another value is another surplus.
  await valorRecebido(page).fill('140');
  await botao(folha(page), 'Registrar R$ 140,00').click();
  await expect(page.getByText('Escolha o que fazer com o excedente.')).toBeVisible();
  // The choice made for the surplus of 30,00 no longer holds. Of 140,00 the months take 100,00,
  // and the other 40,00 become credit.
  await botao(folha(page), 'Crédito para 2027').click();
  await registrar(page, '140,00');
  await expect(page.getByText('crédito de R$ 40,00')).toBeVisible();

  await pagarPor(page, 'Vinícius');
  // The six months, abr to set/2027, come to 175,00 before the credit: 175,00 − 40,00 = 135,00.
  // Six at 25,00 would be 150,00, so the price isn't 25,00 in all of them.
  await botao(folha(page), 'Semestre').click();
  await expect(page.getByText(/^Crédito de R\$ 40,00 desta pessoa abatido/)).toBeVisible();
  await expect(page.getByText('Devido: R$ 135,00 (6 meses, já com o crédito)')).toBeVisible();
  await registrar(page, '135,00');
  await expect(linha(page, 'Vinícius', 'Em dia até set/2027')).toBeVisible();

  await linha(page, 'Vinícius', '').click();
  // This is the payment of 140,00, named by the four months it covered. Its credit has gone into
  // the half-year since, and it can be reversed all the same, once a reason is given.
  await botao(folha(page), 'Estornar 4 mensalidades, de dez/2026 a mar/2027').click();
  await naVista(botao(folha(page), 'Estornar'));
  await botao(folha(page), 'Estornar').click();
  await expect(page.getByText('Diga por que está sendo estornado.')).toBeVisible();
  await folha(page).getByLabel('Por que está sendo estornado?').fill('Era de outra pessoa');
  await botao(folha(page), 'Estornar').click();
  await expect(page.getByText(/^Pagamento estornado\. Os meses/)).toBeVisible();
  await expect(page.getByText(/^Estornado · .*"Era de outra pessoa"$/)).toBeVisible();
  await botao(folha(page), 'Fechar').click();
  // The credit that it had left is gone with it.
  await expect(linha(page, 'Vinícius', '4 meses · R\\$ 100,00')).toBeVisible();

  // Each year has to be on the screen before the next press, so that the sheet opened below surely
  // shows the months of 2029.
  for (let ano = 2028; ano <= 2029; ano += 1) {
    await botao(page, 'Próximo ano').click();
    await expect(page.getByLabel(`Recebido em ${ano}: R$ 0,00`)).toBeVisible();
  }
  await pagarPor(page, 'Davi', 'mai/2029: a vencer. Registrar pagamento');
  await expect(page.getByText('Devido: R$ 30,00 (1 mês)')).toBeVisible();
  // One month paid more than two years ahead costs its own 30,00 and isn't taken for a surplus.
  await expect(page.getByText(/maior que o devido/)).toBeHidden();
  await registrar(page, '30,00');
});

test('a payment whose answer was lost counts once, as the form says in the end; a second one like it counts too', async ({
  page,
  igreja,
}) => {
  // João's payments that still stand, in reais and in the order of the table. A reversed one drops
  // out, so the list shows what counts and not how many requests arrived.
  const pagos = () =>
    igreja.church.lancamentos
      .rows()
      .filter((l) => l.pessoa_id === 'pessoa-joao' && l.cobertura && !l.estornado_por)
      .map(({ valor_centavos }) => valor_centavos / 100);
  await abrir(page, 'larissa', MENSALIDADES('min-jovens'));
  // The answers about a person's payments wait until janela is called, so the form opens before it
  // knows what João owes.
  const janela = await segurar(page, '**/mensalidades/pessoas/**');
  await linha(page, 'João', '').click();
  await botao(folha(page), 'mar/2027: em aberto. Registrar pagamento').click();
  // Nobody can say yet what the month still owes.
  await valorRecebido(page).fill('20');
  await expect(botao(folha(page), 'Registrar R$ 20,00')).toBeDisabled();
  await expect(page.getByText(/maior que o devido/)).toBeHidden();
  janela();

  /** The payment arrives; its answer is lost, and until what this gives is called the app can't look for it. */
  const perderResposta = async (valor: string) => {
    // The \1 repeats what de has matched, so only a reading of one single month fits. That is how
    // the app looks for a lost payment; wider readings still get through, and a sheet can go on
    // showing its months.
    const deUmMes = /pessoas\/pessoa-joao\?de=(.+)&ate=\1$/;
    await page.route('**/mensalidades/pagamentos', async (route) => {
      // fetch lets the church book the payment first. Only then is the reading blocked and the
      // answer dropped: blocked any later, the app could find the payment before the test wants it
      // to.
      await route.fetch();
      await page.route(deUmMes, (leitura) => leitura.abort());
      await route.abort('connectionreset');
    });
    await botao(folha(page), `Registrar R$ ${valor}`).click();
    await expect(folha(page).getByText(/^Falha de conexão/)).toBeVisible();
    // Lifted at once, so that the next press reaches the church in the ordinary way. The reading
    // stays blocked until the caller lifts that too.
    await page.unroute('**/mensalidades/pagamentos');
    return () => page.unroute(deUmMes);
  };
  let voltarALer = await perderResposta('20,00');
  expect(pagos()).toEqual([20]);
  await valorRecebido(page).fill('25');
  // Reading has to work again before the press, so that the app can find the 20,00 that did
  // arrive. What stands afterwards is the 25,00 from the form, and not 45,00.
  await voltarALer();
  await registrar(page, '25,00');
  expect(pagos()).toEqual([25]);

  // It did arrive: whoever books the same from a new sheet means a second one, or hasn't seen that.
  await pagarPor(page, 'João', 'abr/2027: a vencer. Registrar pagamento');
  await valorRecebido(page).fill('10');
  voltarALer = await perderResposta('10,00');
  await botao(folha(page), 'Fechar').click();
  await pagarPor(page, 'João', 'abr/2027: falta R$ 15,00. Registrar pagamento');
  // The month that the sheet was opened from is ticked already. Its 15,00 show that the lost
  // payment did arrive: 25,00 − 10,00.
  await expect(
    folha(page).getByRole('checkbox', { name: 'abr/2027, falta R$ 15,00' }),
  ).toBeChecked();
  await valorRecebido(page).fill('10');
  await voltarALer();
  // In a new sheet an equal payment leads to a question, and until that is answered the table
  // doesn't change.
  await botao(folha(page), 'Registrar R$ 10,00').click();
  await naVista(page.getByText(/^Já há um lançamento igual, feito por Larissa Monteiro às 10h/));
  expect(pagos()).toEqual([25, 10]);
  await botao(folha(page), 'Lançar outro').click();
  await expect(page.getByText('Pagamento de R$ 10,00 registrado.')).toBeVisible();
  expect(pagos()).toEqual([25, 10, 10]);
});

test('payments and months that are read late move nothing from under the finger', async ({
  page,
}) => {
  await abrir(page, 'larissa', MENSALIDADES('min-jovens'));
  // Measures alvo, lets the held answer through, waits for lido, which that answer brings, and
  // measures again. Without the wait both measurements could come from before the answer and prove
  // nothing.
  const ficaNoLugar = async (alvo: Locator, leitura: () => void, lido: Locator) => {
    // Once the sheet stands still.
    await alvo.hover();
    const antes = await alvo.boundingBox();
    leitura();
    await expect(lido).toBeAttached();
    expect(await alvo.boundingBox()).toEqual(antes);
  };
  const pagamentos = await segurar(page, '**/mensalidades/pessoas/**');
  await linha(page, 'Isabela', '').click();
  const abril = botao(folha(page), 'abr/2027: a vencer. Registrar pagamento');
  await ficaNoLugar(abril, pagamentos, botao(folha(page), /^Estornar 4 mensalidades/));

  // The first hold is taken off, so that the reading started by opening the form meets only the
  // new one.
  await page.unroute('**/mensalidades/pessoas/**');
  const meses = await segurar(page, '**/mensalidades/pessoas/**');
  await abril.click();
  const marcada = folha(page).getByRole('checkbox', { name: 'abr/2027, 2027' });
  await ficaNoLugar(valorRecebido(page), meses, marcada);
  // The month was chosen before its checkbox was there, and the list that came late has to keep
  // that choice.
  await expect(marcada).toBeChecked();
});

test('credit that covers all that is due says how it is used', async ({ page, igreja }) => {
  const pagamento = {
    ministerio_id: 'min-jovens',
    tipo: 'entrada',
    valor_centavos: 5000,
    data: '2027-03-01',
    forma: 'pix',
    descricao: 'Mensalidades',
    origem: 'mensalidade',
    pessoa_id: 'pessoa-vinicius',
    criado_por: 'pessoa-davi',
  } as const;
  // This payment covers no month: its whole 50,00 is credit for 2027, and credito.centavos has to
  // agree with valor_centavos.
  const cobertura = { meses: [], credito: { ano: '2027', centavos: 5000 }, do_credito: [] };
  // Stored before anybody signs in, so that the first reading already has it.
  igreja.church.lancamentos.put(completo({ ...pagamento, cobertura }, '2027-03-01T10:00:00Z'));
  await abrir(page, 'larissa', MENSALIDADES('min-jovens'));
  await botao(page, 'Registrar pagamento').click();
  // The last one of the list, which then makes room for the months.
  await folha(page).getByRole('radio', { name: 'Escolher Vinícius Tavares' }).click();
  await naVista(folha(page).getByText('Quem pagou'));
  await folha(page).getByRole('checkbox', { name: 'mar/2027, atrasado' }).click();
  // The month costs 25,00, so only half of the 50,00 is used and nothing is left to pay. The form
  // then explains itself instead of booking, since credit isn't used on its own.
  await expect(page.getByText(/^Crédito de R\$ 25,00 desta pessoa abatido/)).toBeVisible();
  await botao(folha(page), 'Registrar').click();
  await naVista(page.getByText(/^O crédito cobre estes meses, mas só é usado junto com/));
});

test('a month that somebody else books meanwhile leaves the choice', async ({ page, igreja }) => {
  await abrir(page, 'larissa', MENSALIDADES('min-jovens'));
  await pagarPor(page, 'João');
  await botao(folha(page), 'Só os atrasados').click();
  await expect(valorRecebido(page)).toHaveValue('200,00');
  // The form still counts on 200,00 when the exemption comes in, so the press meets months that
  // have changed in the meantime.
  await apertarAntes(botao(folha(page), 'Registrar R$ 200,00'), () =>
    igreja.church.excecoes.put({
      id: 'excecao-joao',
      ministerio_id: 'min-jovens',
      pessoa_id: 'pessoa-joao',
      tipo: 'isento',
      valor_centavos: null,
      de_mes: '2027-02',
      ate_mes: null,
    }),
  );
  // The exemption starts in fev/2027 and has no end, because ate_mes is null. So fev and mar fall
  // away, 200,00 − 2 × 25,00 = 150,00, and the months that are left stay chosen.
  await expect(page.getByText(/^Um destes meses já foi pago/)).toBeVisible();
  await expect(folha(page).getByRole('checkbox', { name: 'fev/2027, isento' })).not.toBeChecked();
  await registrar(page, '150,00');
});

test('dues are switched on, a price planned and somebody exempt; each is undone', async ({
  page,
  igreja,
}) => {
  const regras = () => igreja.church.mensalidades.get('min-louvor');
  // Narrowed to min-louvor, because the table holds the exceptions of min-jovens as well.
  const excecoes = () =>
    igreja.church.excecoes.rows().filter(({ ministerio_id }) => ministerio_id === 'min-louvor');
  // The undo button stands on the page or inside an open sheet, so the caller says where to press.
  const desfazer = async (lugar: Page | Locator) => {
    await botao(lugar, 'Desfazer').click();
    await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  };
  await abrir(page, 'davi', MENSALIDADES('min-louvor'));
  await botao(page, 'Ligar mensalidade').click();
  await botao(folha(page), 'Salvar').click();
  await expect(page.getByText('Informe o valor.')).toBeVisible();
  await folha(page).getByLabel('Valor por mês (R$)').fill('15');
  await botao(folha(page), 'Primeiro mês cobrado: mês anterior').click();
  // It shows in two places: the month from which the price applies has moved along with the first
  // month charged. The stored rule confirms that below.
  await expect(folha(page).getByText('Fevereiro de 2027')).toHaveCount(2);
  await botao(folha(page), 'Salvar').click();
  await expect(page.getByText('Mensalidade salva.')).toBeVisible();
  // Its price would stay, so there is no way back but to switch it off.
  await expect(botao(page, 'Desfazer')).toBeHidden();
  expect(regras()?.valores).toEqual([{ a_partir_de: '2027-02', valor_centavos: 1500 }]);
  await expect(page.getByText('R$ 15,00 por mês desde fev/2027')).toBeVisible();

  await botao(page, 'Configurar').click();
  await folha(page).getByLabel('Valor por mês (R$)').fill('20');
  // The new price starts in abr/2027 and goes in after the first one. Undoing it takes away that
  // last one only, so 1500 is the last value again.
  await botao(folha(page), 'A partir de: próximo mês').first().click();
  await botao(folha(page), 'Salvar').click();
  await expect(page.getByText('Mensalidade salva.')).toBeVisible();
  expect(regras()?.valores.at(-1)).toEqual({ a_partir_de: '2027-04', valor_centavos: 2000 });
  await desfazer(page);
  expect(regras()?.valores.at(-1)?.valor_centavos).toBe(1500);

  await botao(page, 'Configurar').click();
  await botao(folha(page), 'Adicionar exceção').click();
  await naVista(page.getByText('Escolha a pessoa.'));
  await folha(page).getByRole('radio', { name: 'Escolher Ana Souza' }).click();
  await folha(page).getByRole('switch', { name: 'Tem mês final' }).click();
  // The end month begins at the starting one, mar/2027. One step back gives fev, which is refused;
  // one step forward gives mar again, so an exception of a single month is allowed.
  await botao(folha(page), 'Até: mês anterior').click();
  await botao(folha(page), 'Adicionar exceção').click();
  await naVista(page.getByText('O mês final não pode vir antes do inicial.'));
  await botao(folha(page), 'Até: próximo mês').click();
  await botao(folha(page), 'Adicionar exceção').click();
  await naVista(page.getByText('Exceção salva.'));
  expect(excecoes()).toMatchObject([{ de_mes: '2027-03', ate_mes: '2027-03' }]);
  // The sheet stays open after an exception is saved, and the undo is pressed in there.
  await desfazer(folha(page));
  expect(excecoes()).toEqual([]);

  await folha(page).getByRole('radio', { name: 'Escolher Ana Souza' }).click();
  await botao(folha(page), 'Adicionar exceção').click();
  await botao(folha(page), 'Tirar a exceção de Ana Souza').click();
  await botao(folha(page), 'Tirar').click();
  await expect(page.getByText('Exceção de Ana Souza removida.')).toBeVisible();
  expect(excecoes()).toEqual([]);
  // Undoing a removal has to bring the row itself back, so the table is looked at and not just the
  // message.
  await desfazer(folha(page));
  expect(excecoes()).toMatchObject([{ pessoa_id: 'pessoa-ana', tipo: 'isento' }]);
  await botao(folha(page), 'Fechar').click();

  await botao(page, 'Configurar').click();
  await folha(page).getByRole('switch', { name: 'Cobrar mensalidade neste ministério' }).click();
  await botao(folha(page), 'Salvar').click();
  await expect(page.getByText('Mensalidade desligada.')).toBeVisible();
  await expect(page.getByText('A mensalidade está desligada')).toBeVisible();
  // Undoing the switch brings back the price from fev/2027, and with it the count of one
  // exception: Ana's, restored above.
  await desfazer(page);
  await expect(page.getByText('R$ 15,00 por mês desde fev/2027 · 1 exceção')).toBeVisible();
});

test('a month that has begun while a member’s own dues were open is no longer ahead', async ({
  page,
  relogio,
}) => {
  await abrir(page, 'ana', '/ministries/jovens?aba=contribuicoes');
  // Only the month is fixed in the pattern, so the same locator still finds it once its state has
  // changed.
  const abril = page.getByLabel(/^abr\/2027: /);
  await expect(abril).toHaveAccessibleName('abr/2027: a vencer', { timeout: 20_000 });
  // Thirty days carry the clock from March into April. The page isn't reloaded, so the open screen
  // has to notice the new month by itself.
  await relogio.avancar(30 * 24 * 3_600_000);
  await expect(abril).toHaveAccessibleName('abr/2027: em aberto');
});
