/*
 * Follows treasurers through the cash book and the accountability of one ministry, mostly while an
 * answer is late or lost or somebody else is booking. The tests fill in sheets as a person would,
 * and steer the network with segurar, igreja.disturb and page.route. What counts in the end is
 * read from the tables lancamentos and prestacoes in igreja.church, since a message on the screen
 * doesn't prove that an entry was booked once. Some tests also write to these tables, either to
 * prepare a month or to stand in for another treasurer.
 */
import type { Page } from '@playwright/test';
import { completo } from '@/local-church/livro';
import {
  abrir,
  apertarAntes,
  botao,
  expect,
  naVista,
  rolarAte,
  segurar,
  test,
} from './support/test';

const JOVENS = 'min-jovens';
/**
 * Matches the address that entries are sent to, and not the month's figures, which come from
 * financeiro?mes=. So either can be held or broken off without the other.
 */
const LANCAMENTOS = '**/financeiro/lancamentos';
const FOTO = 'design/kit-page/capa.png';

const gestao = (secao: string) => `/ministries/gestao/${secao}?ministerio=${JOVENS}`;
const folha = (page: Page) => page.getByRole('dialog');
const linha = (page: Page, nome: string | RegExp) => page.getByRole('button', { name: nome });

// A small phone, on which most of a page lies behind the tab bar.
test.use({ viewport: { width: 360, height: 740 } });

/**
 * Leaves the sheet filled in but unsent, so that a test can still choose a category or a date, or
 * get hold of the network, before it presses the last button.
 */
async function preencher(page: Page, tipo: 'entrada' | 'saída', descricao: string, valor: string) {
  await botao(page, `Nova ${tipo}`).click();
  await folha(page).getByLabel('Descrição').fill(descricao);
  await folha(page).getByLabel('Valor (R$)').fill(valor);
}

test('a treasurer books an offering, and a second one like it', async ({ page, igreja }) => {
  // Counts the offerings that stand: neither a reversal nor an entry that has been reversed is
  // among them.
  const ofertas = () =>
    igreja.church.lancamentos
      .rows()
      .filter((l) => l.descricao === 'Oferta do culto' && !l.estorno_de && !l.estornado_por);
  await abrir(page, 'larissa', gestao('caixa'));
  await expect(page.getByLabel('Saldo do ministério: R$ 1.973,35')).toBeVisible();

  await botao(page, 'Nova entrada').click();
  await botao(folha(page), 'Lançar entrada').click();
  await naVista(page.getByText('Escreva uma descrição.'));
  await expect(page.getByText('Informe o valor.')).toBeVisible();
  // The spaces around the text must not be stored: ofertas compares the description exactly and
  // finds the entry below.
  await folha(page).getByLabel('Descrição').fill(' Oferta do culto ');
  await folha(page).getByLabel('Valor (R$)').fill('0');
  await expect(page.getByText('Informe um valor maior que zero.')).toBeVisible();
  await folha(page).getByLabel('Valor (R$)').fill('80');
  // The line breaks off once the offering has arrived, and the browser sends it again by itself.
  const endereco = `POST /api/ministerios/${JOVENS}/financeiro/lancamentos`;
  igreja.disturb(endereco, { kind: 'reset' }, { times: 1 });
  // Both clicks come straight after each other from inside the page. A click by Playwright would
  // first wait until the button can be pressed, and so might miss a double tap.
  await botao(folha(page), 'Lançar R$ 80,00').evaluate((toque: HTMLElement) => {
    toque.click();
    toque.click();
  });
  await expect(page.getByText('Entrada lançada.')).toBeVisible();
  await expect(folha(page)).toBeHidden();
  await expect(page.getByLabel('Saldo do ministério: R$ 2.053,35')).toBeVisible();
  // Two taps and a request sent again still make one entry: 1.973,35 + 80,00 = 2.053,35.
  expect(ofertas()).toHaveLength(1);

  await preencher(page, 'entrada', 'Oferta do culto', '80,00');
  // The first offering was confirmed, so an equal one is plainly meant and goes through without a
  // question.
  await botao(folha(page), 'Lançar R$ 80,00').click();
  await expect(botao(page, 'Oferta do culto, 10/03, + R$ 80,00')).toHaveCount(2);
  expect(ofertas()).toHaveLength(2);
});

test('what one treasurer books shows on the other’s phone, and isn’t taken for what that one has tried to', async ({
  page,
  outroCelular,
  igreja,
}) => {
  // Two phones and a wait of up to 25 seconds need more than the usual time; slow() triples it.
  test.slow();
  await abrir(outroCelular, 'davi', gestao('caixa'));
  await expect(outroCelular.getByLabel('Saldo do ministério: R$ 1.973,35')).toBeVisible();
  await abrir(page, 'larissa', gestao('caixa'));
  await preencher(page, 'entrada', 'Oferta do culto', '80');
  // The month is read before the entry goes out and after it, and what was read then is what shows.
  const leituras: string[] = [];
  page.on('request', (pedido) => {
    if (/financeiro\?mes=/.test(pedido.url())) leituras.push(pedido.url());
  });
  await botao(folha(page), 'Lançar R$ 80,00').click();
  await expect(page.getByText('Entrada lançada.')).toBeVisible();
  expect(leituras).toHaveLength(2);
  await expect(page.getByLabel('Saldo do ministério: R$ 2.053,35')).toBeVisible();
  // Nothing is pressed on the other phone. It has to read the month again by itself, hence the
  // longer wait.
  await expect(outroCelular.getByLabel('Saldo do ministério: R$ 2.053,35')).toBeVisible({
    timeout: 25_000,
  });

  // Davi's never leaves his phone, and Larissa books the same.
  await outroCelular.route(LANCAMENTOS, (rota) => rota.abort('connectionfailed'), { times: 1 });
  for (const celular of [outroCelular, page]) {
    await preencher(celular, 'entrada', 'Venda de bolos', '50');
    await botao(folha(celular), 'Lançar R$ 50,00').click();
  }
  await expect(page.getByText('Entrada lançada.')).toBeVisible();
  // Davi tries again, and by now an equal entry is there, but it is Larissa's. Taking it for his
  // own lost attempt would leave his sale out of the books, so the app has to ask and say whose it
  // is.
  await botao(folha(outroCelular), 'Lançar R$ 50,00').click();
  await naVista(
    outroCelular.getByText(
      /^Já há um lançamento igual, feito por Larissa Monteiro às 10h\d*\. Lançar outro\?$/,
    ),
  );
  await botao(folha(outroCelular), 'Lançar outro').click();
  await expect(outroCelular.getByText('Entrada lançada.')).toBeVisible();
  const vendas = igreja.church.lancamentos.rows().filter((l) => l.descricao === 'Venda de bolos');
  // Both sales stand, one under each name, in the order in which they were booked.
  expect(vendas.map((l) => [l.criado_por, l.estornado_por])).toEqual([
    ['pessoa-larissa', null],
    ['pessoa-davi', null],
  ]);
});

test('an offering that arrived late and stood in its month is not taken for the next one like it', async ({
  page,
  igreja,
}) => {
  // Books the same offering each time, dated in the month before the one on the screen, and stops
  // at the press, because the first and the second time end differently.
  const lancar = async () => {
    await preencher(page, 'entrada', 'Oferta de fevereiro', '80');
    await botao(folha(page), /^Data do pagamento/).click();
    const seletor = page.getByRole('dialog', { name: 'Escolher data' });
    await seletor.getByLabel('Data').fill('2027-02-28');
    await botao(seletor, 'OK').click();
    await botao(folha(page), 'Lançar R$ 80,00').click();
  };
  await abrir(page, 'larissa', gestao('caixa'));
  // While this is true the month can't be read. It is a flag and not a second route, so the test
  // can let the readings through again in the middle.
  let semLinha = false;
  await page.route('**/financeiro?mes=*', (route) =>
    semLinha ? route.abort('connectionfailed') : route.continue(),
  );
  await page.route(
    LANCAMENTOS,
    async (route) => {
      // The church books the entry before the answer is dropped. The flag has to be set in
      // between: as soon as the app learns of the failure it may look for the entry, and here it
      // must not find it.
      await route.fetch();
      semLinha = true;
      await route.abort('connectionreset');
    },
    { times: 1 },
  );
  await lancar();
  await expect(folha(page).getByRole('alert')).toBeVisible();
  await botao(folha(page), 'Fechar').click();
  // Whoever goes on to something else no longer waits for what became of it.
  await botao(page, 'Nova saída').click();
  await botao(folha(page), 'Fechar').click();
  semLinha = false;

  await botao(page, 'Mês anterior').click();
  // Seen once in its own month, the entry did arrive, although the sheet reported a failure.
  await expect(linha(page, /^Oferta de fevereiro, /)).toHaveCount(1);
  await botao(page, 'Próximo mês').click();
  await lancar();
  // She may not have looked, and be booking the same one again.
  await botao(folha(page), 'Lançar outro').click();
  await expect(page.getByText('Entrada lançada.')).toBeVisible();
  // Neither has been reversed, so the second was not booked in place of the first.
  const ofertas = igreja.church.lancamentos.rows().filter((l) => l.data === '2027-02-28');
  expect(ofertas.map((l) => l.estornado_por)).toEqual([null, null]);
});

test('what ends late closes no other sheet, and no photo lands in one', async ({ page }) => {
  await abrir(page, 'larissa', gestao('caixa'));
  await preencher(page, 'saída', 'Lanche da reunião', '45');
  await botao(folha(page), 'Alimentação').click();
  // The upload hangs until foto is called, which happens only when its sheet is closed and another
  // one is open.
  const foto = await segurar(page, '**/api/arquivos?*');
  // The wait for the file chooser has to begin before the press that opens it.
  const galeria = page.waitForEvent('filechooser');
  await botao(folha(page), 'Da galeria').click();
  await (await galeria).setFiles(FOTO);
  await expect(botao(folha(page), 'Enviando…')).toBeDisabled();
  // While a photo is on its way the entry can't be sent, or it would go out without its receipt.
  await expect(botao(folha(page), 'Lançar R$ 45,00')).toBeDisabled();
  await botao(folha(page), 'Fechar').click();

  // This entry is held as well. Its sheet is closed before the answer comes, so that the answer
  // finds the third sheet open.
  const lancamento = await segurar(page, LANCAMENTOS);
  await preencher(page, 'entrada', 'Oferta', '20');
  foto();
  await page.waitForResponse(/api\/arquivos/);
  await botao(folha(page), 'Lançar R$ 20,00').click();
  // The photo belonged to the expense that was given up, and must not turn up in this offering.
  await expect(folha(page).getByText('Foto anexada')).toBeHidden();
  await botao(folha(page), 'Fechar').click();
  await expect(folha(page)).toBeHidden();

  await preencher(page, 'saída', 'Cabos', '30');
  lancamento();
  // The answer for the offering must leave this sheet open, its text as typed and its button
  // ready. The message that the offering was booked is looked for once the sheet is closed.
  await expect(botao(folha(page), 'Lançar R$ 30,00')).toBeEnabled();
  await expect(folha(page).getByLabel('Descrição')).toHaveValue('Cabos');
  await botao(folha(page), 'Fechar').click();
  await expect(page.getByText('Entrada lançada.')).toBeVisible();
});

test('the reason typed for one entry of a long month reverses that one', async ({
  page,
  igreja,
}) => {
  const { lancamentos } = igreja.church;
  // Sixty entries make the list longer than the page keeps drawn at once. Each is worth its number
  // in reais, so Oferta 2 is 200 centavos.
  for (let numero = 60; numero > 0; numero -= 1) {
    const oferta = {
      id: `oferta-${numero}`,
      ministerio_id: JOVENS,
      tipo: 'entrada',
      valor_centavos: numero * 100,
      data: '2027-04-10',
      forma: 'pix',
      descricao: `Oferta ${numero}`,
      criado_por: 'pessoa-larissa',
    } as const;
    lancamentos.put(completo(oferta, '2027-04-10T10:00:00Z'));
  }
  await abrir(page, 'larissa', gestao('caixa'));
  await botao(page, 'Próximo mês').click();
  // The comma after the number matters: without it the pattern would find Oferta 20 to 29 too.
  const primeira = linha(page, /^Oferta 2, /);
  await primeira.click();
  await botao(page, 'Estornar Oferta 2').click();
  await page.getByLabel('Por que está sendo estornado?').fill('Lançada duas vezes');
  await naVista(botao(page, 'Estornar'));

  await rolarAte(primeira, linha(page, /^Oferta 60, /));
  // The row is gone from the page, and the field with the typed reason with it. The text therefore
  // has to be kept somewhere other than in the row, or it would be lost on the way back.
  await expect(primeira).toHaveCount(0);
  await expect(page.getByLabel('Por que está sendo estornado?')).toHaveCount(0);
  await linha(page, /^Oferta 60, /).evaluate((no) => no.scrollIntoView());
  await botao(page, 'Nova saída').scrollIntoViewIfNeeded();
  await expect(page.getByLabel('Por que está sendo estornado?')).toHaveValue('Lançada duas vezes');
  await botao(page, 'Estornar').click();
  await expect(page.getByText(/^Lançamento estornado\./)).toBeVisible();
  // Only the offerings made above are looked at, so reversed entries from elsewhere in the table
  // can't disturb the result.
  const estornados = lancamentos.rows().filter(({ id, estornado_por }) => {
    return id.startsWith('oferta-') && estornado_por;
  });
  expect(estornados.map(({ id }) => id)).toEqual(['oferta-2']);
});

test('an entry that opens and closes between two pictures leaves no hole below it', async ({
  page,
  igreja,
}) => {
  for (const numero of Array(12).keys()) {
    const venda = {
      ministerio_id: JOVENS,
      tipo: 'entrada',
      valor_centavos: 100,
      data: '2027-04-10',
      forma: 'pix',
      descricao: `Venda ${numero}`,
      criado_por: 'pessoa-larissa',
    } as const;
    igreja.church.lancamentos.put(completo(venda, '2027-04-10T10:00:00Z'));
  }
  await abrir(page, 'larissa', gestao('caixa'));
  await botao(page, 'Próximo mês').click();
  // Venda 4 stands right below Venda 5, so a hole left by the one shows in the position of the
  // other.
  const [de, seguinte] = [linha(page, /^Venda 5, /), linha(page, /^Venda 4, /)];
  await de.evaluate(async (no: HTMLElement) => {
    const entradas = document.querySelector<HTMLElement>('[aria-label="Entradas"]');
    for (const toque of [no, entradas, no]) {
      toque?.click();
      // React draws after each of them; the browser only once, at the end.
      for (let vez = 0; vez < 20; vez += 1) await null;
    }
  });
  // Gives the space between the two rows in whole pixels, or null while either has no box. With
  // the upper row at 300 and 60 high and the lower one at 361, that is 361 − 300 − 60 = 1.
  const vao = async () => {
    const [acima, abaixo] = [await de.boundingBox(), await seguinte.boundingBox()];
    return acima && abaixo && Math.round(abaixo.y - acima.y - acima.height);
  };
  // Asked again and again, because the rows may still be on their way to their places.
  await expect.poll(vao).toBeLessThan(3);
  await expect(de).toHaveAttribute('aria-expanded', 'false');
});

test('a receipt arrives while another entry is being reversed, and is attached', async ({
  page,
  igreja,
}) => {
  const { lancamentos } = igreja.church;
  await abrir(page, 'larissa', gestao('caixa'));
  await linha(page, /^Oferta do encontro de sábado/).click();
  // The upload is held so that its end falls into the reversal of another entry.
  const foto = await segurar(page, '**/api/arquivos?*');
  const galeria = page.waitForEvent('filechooser');
  await botao(page, 'Anexar comprovante').click();
  await (await galeria).setFiles(FOTO);

  await linha(page, /^Lanche do encontro, 06/).click();
  await botao(page, 'Estornar Lanche do encontro').click();
  await page.getByLabel('Por que está sendo estornado?').fill('Engano');
  const estorno = await segurar(page, '**/estorno');
  await botao(page, 'Estornar').click();
  // The photo is let go first, while the reversal still waits for its answer. Both have to come
  // through, and neither may be written to the other's entry.
  foto();
  await page.waitForResponse(/api\/arquivos/);
  estorno();
  await expect(page.getByText('Comprovante anexado.')).toBeVisible();
  // Dates are compared as text: '2027-03-06' is greater than '2027-03' because it is longer, and
  // '2027-02-28' is smaller. So an offering with a similar name from an earlier month isn't found.
  const oferta = () =>
    lancamentos.rows().find((l) => l.descricao.startsWith('Oferta do') && l.data > '2027-03');
  expect(oferta()?.comprovante).toMatch(/^\/api\/arquivos\//);
  expect(lancamentos.rows().filter(({ motivo }) => motivo === 'Engano')).toHaveLength(1);

  // The undo belongs to the receipt that has just been attached, and takes it off the offering
  // again.
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  expect(oferta()?.comprovante).toBeNull();
});

test('figures from before say so until they have been read again', async ({ page, igreja }) => {
  await abrir(page, 'larissa', gestao('caixa'));
  await preencher(page, 'entrada', 'Oferta', '20');
  const semLeitura = igreja.disturb(`GET /api/ministerios/${JOVENS}/financeiro`, {
    kind: 'refused',
    status: 503,
  });
  // What it is compared with is read before anything is sent.
  await botao(folha(page), 'Lançar R$ 20,00').click();
  // The reading failed, so the sheet stays open with what was typed in it, and the same button
  // works once semLeitura has ended the disturbance.
  await expect(folha(page).getByRole('alert')).toBeVisible();
  semLeitura();
  await botao(folha(page), 'Lançar R$ 20,00').click();
  await expect(page.getByText('Entrada lançada.')).toBeVisible();

  // This time the reading fails after the booking: the reversal goes through, but the figures on
  // the page are from before it, and the page has to say so.
  const denovo = igreja.disturb(`GET /api/ministerios/${JOVENS}/financeiro`, {
    kind: 'refused',
    status: 503,
  });
  await linha(page, /^Lanche do encontro, 06/).click();
  await botao(page, 'Estornar Lanche do encontro').click();
  await page.getByLabel('Por que está sendo estornado?').fill('Engano');
  await botao(page, 'Estornar').click();
  await expect(page.getByText(/^Lançamento estornado\./)).toBeVisible();
  const antiga = page.getByText(/^Não foi possível atualizar\./);
  await expect(antiga).toBeVisible();
  // The disturbance ends together with the press, so that it is the new reading that takes the
  // warning away.
  await apertarAntes(botao(page, 'Tentar de novo'), denovo);
  await expect(antiga).toBeHidden();
});

test('a month is closed twice; a later reversal changes neither version', async ({
  page,
  igreja,
}) => {
  const guardadas = () => igreja.church.prestacoes.rows();
  // The versions already kept are held back, to show the page while it can't yet know whether
  // February is closed.
  const versoes = await segurar(page, '**/prestacao/guardadas');
  await abrir(page, 'davi', gestao('prestacao'));
  // The page starts at the current period, and there is none to go on to.
  await expect(botao(page, 'Próximo período')).toBeDisabled();
  await botao(page, 'Período anterior').click();
  await expect(page.getByText('Vendo as prestações já feitas…')).toBeVisible();
  // A closed month must not look open.
  await expect(botao(page, 'Fechar a prestação')).toBeHidden();
  versoes();
  await botao(page, 'Fechar de novo').click();
  await naVista(botao(page, 'Fechar'));
  // The question follows the period that is looked at.
  await botao(page, 'Período anterior').click();
  await expect(page.getByText(/^Fechar a prestação de janeiro com/)).toBeVisible();
  await botao(page, 'Próximo período').click();
  await expect(page.getByText(/^Fechar de novo guarda uma versão nova/)).toBeVisible();
  await botao(page, 'Fechar').click();
  await expect(page.getByText(/^Prestação de fevereiro fechada\./)).toBeVisible();
  // February had one version already. Closing it again adds a second and replaces nothing, while
  // the list still shows a single line for the month.
  expect(guardadas()).toHaveLength(2);
  await expect(botao(page, 'Fevereiro de 2027. Abrir a versão fechada')).toHaveCount(1);

  // Kept as text, so that the comparison after the reversal catches a change in whichever field of
  // either version.
  const retratos = JSON.stringify(guardadas());
  await linha(page, /sem comprovante/).click();
  await botao(page, 'Mês anterior').click();
  await linha(page, /^Repasse para missões/).click();
  await botao(page, 'Estornar Repasse para missões').click();
  await page.getByLabel('Por que está sendo estornado?').fill('Não foi feito');
  await botao(page, 'Estornar').click();
  await expect(page.getByText(/^Lançamento estornado\./)).toBeVisible();
  expect(JSON.stringify(guardadas())).toBe(retratos);
  await page.goBack();
  // The reversed transfer belongs to February, yet the closed version still shows the sum it was
  // closed with.
  await botao(page, 'Fevereiro de 2027. Abrir a versão fechada').click();
  await expect(folha(page).getByLabel('Saiu: − R$ 563,00')).toBeVisible();
});

test('what another treasurer books shows in the accountability, and a month isn’t closed with it unasked', async ({
  page,
  igreja,
}) => {
  // Writes an expense straight into the table, as if it came from another phone. The open page
  // isn't told and has to find out by reading.
  const gastar = (valor_centavos: number) => {
    const gasto = {
      ministerio_id: JOVENS,
      tipo: 'saida',
      valor_centavos,
      data: '2027-03-10',
      forma: 'pix',
      categoria: 'material',
      descricao: 'Caixa de som',
      criado_por: 'pessoa-larissa',
    } as const;
    igreja.church.lancamentos.put(completo(gasto, '2027-03-10T13:00:00Z'));
  };
  // The snapshots of March alone, so that months closed earlier don't count.
  const fechadas = () =>
    igreja.church.prestacoes
      .rows()
      .filter(({ de }) => de === '2027-03-01')
      .map(({ retrato }) => retrato);
  await abrir(page, 'davi', gestao('prestacao'));
  await botao(page, 'Fechar a prestação').click();
  await expect(page.getByLabel('Saiu: − R$ 6,40')).toBeVisible();
  gastar(90000);
  // The page follows, and its figures stand far above the button.
  await expect(page.getByLabel('Saiu: − R$ 906,40')).toBeVisible({ timeout: 25_000 });
  // 6,40 + 900,00 = 906,40. The figures have moved since the question was opened, so this press
  // closes nothing and names the new sum beside the old one.
  await botao(page, 'Fechar').click();
  await naVista(
    page.getByText(/^Os números de março mudaram\.\nSaiu: − R\$ 906,40 \(antes\s−\sR\$\s6,40\)/),
  );
  expect(fechadas()).toEqual([]);

  // One more real comes in between the question and the answer. The yes was meant for 906,40, so
  // the app has to ask again with 907,40, and closes only when nothing has changed since the last
  // question.
  gastar(100);
  await botao(page, 'Fechar assim').click();
  await naVista(page.getByText(/Saiu: − R\$ 907,40 \(antes\s−\sR\$\s906,40\)/));
  expect(fechadas()).toEqual([]);
  await botao(page, 'Fechar assim').click();
  await expect(page.getByText(/^Prestação de março fechada\./)).toBeVisible();
  // The stored snapshot holds the sum that was agreed to last: 640 + 90000 + 100 = 90740 centavos.
  expect(fechadas()).toMatchObject([{ saidas_centavos: 90740 }]);
});

test('who keeps no books opens their addresses by hand, and nothing is read', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'ana', gestao('caixa'));
  const outros = ['mensalidades', 'prestacao', 'acoes', 'financeiro-acao'];
  for (const secao of ['caixa', ...outros]) {
    // acao goes along each time, so that a section that needs an action doesn't stay quiet just
    // because none was named.
    await page.goto(`${gestao(secao)}&acao=acao-som`);
    await expect(page.getByText('Esta parte é de quem cuida deste ministério')).toBeVisible();
  }
  // Addresses under financeiro/minhas are left out of the count; whatever else has financeiro in
  // it must not have been asked for. Comparing the paths makes a failure name the ones that were.
  expect(
    igreja.requests.filter(({ path }) => /financeiro(?!\/minhas)/.test(path)).map((r) => r.path),
  ).toEqual([]);
});
