/*
 * Plays a leader and a member around the fund-raising actions of one ministry, from creating an
 * action to closing it. The tests work through the page, but also read and change the church's
 * stored rows directly, to play a second leader and to count what was really recorded. Small
 * helpers open the forms inside the page's dialog and wait until it has closed, so that the next
 * step meets the page and not a sheet. Amounts are typed in reais and stored in centavos.
 */
import type { Page } from '@playwright/test';
import {
  aba,
  abrir,
  apertarAntes,
  botao,
  expect,
  naVista,
  segurar,
  test,
  titulo,
} from './support/test';

const JOVENS = 'min-jovens';
const ACOES = `/ministries/gestao/acoes?ministerio=${JOVENS}`;
const acao = (id: string) => `/ministries/gestao/financeiro-acao?ministerio=${JOVENS}&acao=${id}`;
const folha = (page: Page) => page.getByRole('dialog');

// A small phone, on which most of a page lies behind the tab bar.
test.use({ viewport: { width: 360, height: 740 } });

/** What was said shows, and the sheet has gone. */
async function feito(page: Page, texto: string) {
  // Waits for both, since the next press would otherwise land on a sheet that is still closing.
  await naVista(page.getByText(texto));
  await expect(folha(page)).toBeHidden();
}

/**
 * `valor` is typed and also sought in the button and in the notice, so write it as the app prints
 * it: '80,00', not '80'.
 */
async function contribuir(page: Page, nome: string, valor: string) {
  await botao(page, 'Registrar contribuição').click();
  await folha(page)
    .getByRole('radio', { name: `Escolher ${nome}` })
    .click();
  await folha(page).getByLabel('Valor (R$)').fill(valor);
  await botao(folha(page), `Registrar R$ ${valor}`).click();
  await feito(page, `Contribuição de R$ ${valor} registrada.`);
}

test('a camp is run from its sign-up to its end while another leader edits it', async ({
  page,
  igreja,
}) => {
  // Triples the time limit, as the whole life of an action is played in one go.
  test.slow();
  const { acoes } = igreja.church;
  // Reads the rows anew at each call, and gives undefined until the action exists. The prefix
  // still matches after the renaming to "Retiro de outono" further down.
  const guardada = () => acoes.rows().find(({ nome }) => nome.startsWith('Retiro'));
  // Cuts the seven letters of `pessoa-`, so `pessoa-ana` becomes `ana`.
  const quemVai = () => guardada()?.participantes.map(({ pessoa_id }) => pessoa_id.slice(7));

  await abrir(page, 'larissa', ACOES);
  await botao(page, 'Nova ação').click();
  await botao(folha(page), 'Criar ação').click();
  await naVista(page.getByText('Dê um nome à ação.'));
  await folha(page).getByLabel('Nome').fill('Retiro');
  await folha(page).getByLabel('Valor por participante (R$)').fill('300');
  await botao(folha(page), 'Em parcelas mensais').click();
  // The field comes filled in: 30,00 a month for a total of 300. With 3 instalments, below, it
  // turns into 100,00.
  await expect(folha(page).getByLabel('Valor de cada parcela (R$)')).toHaveValue('30,00');
  // One instalment lies just under the lowest number allowed, so the form must refuse it and stay
  // open.
  await folha(page).getByLabel('Parcelas', { exact: true }).fill('1');
  await botao(folha(page), 'Criar ação').click();
  await naVista(page.getByText('Escolha de 2 a 36 parcelas.'));
  await folha(page).getByLabel('Parcelas', { exact: true }).fill('3');
  await botao(folha(page), 'Primeira parcela: mês anterior').click();
  await expect(folha(page).getByText(/^3 × R\$ 100,00 = R\$ 300,00 .* de mar\/2027/)).toBeVisible();
  await botao(folha(page), 'Criar ação').click();
  await expect(titulo(page, 'Retiro')).toBeVisible();
  await expect(page.getByText('Inscrição em 3 × R$ 100,00, de mar/2027 a mai/2027')).toBeVisible();

  await botao(page, 'Participantes').click();
  for (const nome of ['Ana Souza', 'Felipe Coutinho']) {
    await folha(page).getByRole('checkbox', { name: nome }).click();
  }
  const valorDoFelipe = folha(page).getByLabel('Valor diferente para Felipe Coutinho');
  // Needs the id, so it can't be put together before the action has been created.
  const salvar = `PUT /api/ministerios/${JOVENS}/financeiro/acoes/${guardada()?.id}/participantes`;
  // Only the first save is refused; the same button works later without anything being lifted.
  igreja.disturb(salvar, { kind: 'refused', status: 503 }, { times: 1 });
  await botao(folha(page), 'Salvar participantes').click();
  await expect(folha(page).getByRole('alert')).toBeVisible();
  await valorDoFelipe.fill('0');
  await expect(botao(folha(page), 'Salvar participantes')).toBeDisabled();
  // Also where the last try has failed.
  await naVista(page.getByText('Algum valor diferente está fora do formato 125,00.'));
  await valorDoFelipe.fill('70');
  // 300 at 70 a month takes five instalments, because four reach only 280.
  await expect(folha(page).getByText('/mês · 5×')).toBeVisible();
  const id = guardada()?.id ?? '';
  const joao = { pessoa_id: 'pessoa-joao', valor_centavos: null, parcela_centavos: null };
  // Another leader puts João in while this form is open, and the form knows nothing of him. Saving
  // must add Ana and Felipe without throwing him out, which the three names below confirm.
  acoes.change(id, { participantes: [{ ...joao, primeira_parcela: null }] });
  await botao(folha(page), 'Salvar participantes').click();
  await feito(page, 'Participantes salvos.');
  expect(quemVai()?.sort()).toEqual(['ana', 'felipe', 'joao']);

  // From her card to the payment, with what she owes by now.
  await botao(page, /^Ana Souza, 1 parcela em aberto\./).click();
  await botao(folha(page), 'Registrar pagamento').click();
  await expect(folha(page).getByLabel('Valor (R$)')).toHaveValue('100,00');
  // One instalment of 100,00 is due and one more is paid ahead, 200,00 in all. That covers March
  // and April, hence "Adiantado até abr/2027" on her card.
  await botao(folha(page), '+ 1 adiantada · R$ 200,00').click();
  await expect(folha(page).getByText(/^Quita da 1ª à 2ª .* — 1 adiantada\.$/)).toBeVisible();
  await botao(folha(page), 'Registrar R$ 200,00').click();
  await feito(page, 'Contribuição de R$ 200,00 registrada.');
  await expect(botao(page, /^Ana Souza, Adiantado até abr\/2027\./)).toBeVisible();

  await botao(page, 'Lançar gasto').click();
  await folha(page).getByLabel('Descrição').fill('Sinal do sítio');
  await folha(page).getByLabel('Valor (R$)').fill('150');
  await botao(folha(page), 'Hospedagem e local').click();
  await botao(folha(page), 'Lançar R$ 150,00').click();
  await feito(page, 'Gasto lançado.');
  // 200,00 came in and 150,00 went out.
  await expect(page.getByLabel('Saldo da ação: R$ 50,00')).toBeVisible();

  await botao(page, /^João Pedro.* Abrir a ficha$/).click();
  await folha(page).getByLabel('Total desta pessoa (R$)').fill('150');
  await botao(folha(page), 'Salvar o plano').click();
  await naVista(page.getByText(/^Plano de João.* salvo\.$/));
  await expect(folha(page).getByLabel('Deve: R$ 150,00')).toBeVisible();
  await botao(folha(page), 'Fechar').click();

  await botao(page, 'Editar').click();
  // Changed behind the open form. Saving a new name must leave this description alone, as well as
  // the amount and the instalments.
  acoes.change(id, { descricao: 'No sítio, com piscina.' });
  await folha(page).getByLabel('Nome').fill('Retiro de outono');
  await botao(folha(page), 'Salvar').click();
  await feito(page, 'Ação salva.');
  await expect(page.getByText('No sítio, com piscina.')).toBeVisible();
  expect(guardada()).toMatchObject({ valor_por_participante_centavos: 30000, parcelas: 3 });

  await botao(page, 'Encerrar').click();
  await expect(page.getByText('Ação encerrada.', { exact: true })).toBeVisible();
  // Closing is undone once, to see that contributions can be registered again, and then done for
  // good.
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  await expect(botao(page, 'Registrar contribuição')).toBeVisible();
  await botao(page, 'Encerrar').click();
  await expect(botao(page, 'Reabrir')).toBeVisible();
  await expect(botao(page, 'Registrar contribuição')).toBeHidden();

  await botao(page, /^Sinal do sítio/).click();
  await botao(page, 'Estornar Sinal do sítio').click();
  await page.getByLabel('Por que está sendo estornado?').fill('Devolveram');
  await botao(page, 'Estornar').click();
  // The reversed expense gives its 150,00 back to the 50,00 that was left.
  await expect(page.getByLabel('Saldo da ação: R$ 200,00')).toBeAttached();
  await botao(page, 'Voltar para Ações').click();
  await botao(page, 'Ver 2 encerradas').click();
  await expect(botao(page, /^Retiro de outono, Encerrada/)).toBeVisible();
});

test('a member sees that the instalment has arrived, and goes through the years', async ({
  page,
  outroCelular,
  igreja,
}) => {
  const minhas = `GET /api/ministerios/${JOVENS}/financeiro/minhas`;
  // Whether there is anything for her can't be read at first.
  igreja.disturb(minhas, { kind: 'refused', status: 503 }, { times: 1 });
  await abrir(page, 'ana', '/ministries/jovens?aba=contribuicoes');
  // The first read was refused, so the tab depends on a later one; hence the longer wait.
  await expect(aba(page, 'Contribuições')).toHaveAttribute('aria-selected', 'true', {
    timeout: 20_000,
  });
  // The digit is left open so that the same locator follows the line from 2 to 3 paid instalments.
  const acampamento = page.getByText(/^\d de 3 parcelas pagas/);
  await expect(acampamento).toHaveText('2 de 3 parcelas pagas · próxima: abr/2027, R$ 80,00');
  await expect(page.getByText('Mensalidade 2027')).toBeVisible();

  await abrir(outroCelular, 'larissa', acao('acao-acampamento'));
  await contribuir(outroCelular, 'Ana Souza', '80,00');
  // Nothing is pressed on the member's phone: the payment made on the other one has to arrive by
  // itself.
  await expect(acampamento).toHaveText('3 de 3 parcelas pagas · quitado', { timeout: 20_000 });

  // Holding the answer gives time to see that the old year stays on the page while the new one
  // loads.
  const outroAno = await segurar(page, '**/minhas?ano=2026');
  await botao(page, 'Ano anterior').click();
  await expect(page.getByText('Carregando mensalidade de 2026…')).toBeVisible();
  await expect(page.getByText('Mensalidade 2027')).toBeVisible();
  outroAno();
  await expect(page.getByText('Mensalidade 2026')).toBeVisible();
  await expect(page.getByLabel('jun/2026: fora da cobrança')).toBeAttached();

  // Without `times` the refusal lasts until `semLeitura` is called. The retry must then bring
  // 2025, the year asked for, and not 2026 again.
  const semLeitura = igreja.disturb(minhas, { kind: 'refused', status: 503 });
  await botao(page, 'Ano anterior').click();
  await expect(page.getByText('Não foi possível atualizar suas contribuições.')).toBeVisible();
  await expect(page.getByText('Mensalidade 2026')).toBeVisible();
  await apertarAntes(botao(page, 'Tentar novamente'), semLeitura);
  await expect(page.getByText('Mensalidade 2025')).toBeVisible();
});

test('a contribution counts once, for whom the form shows', async ({ page, igreja }) => {
  const { lancamentos, vinculos } = igreja.church;
  // What a person has given, in reais. A reversal leaves two rows, the one reversed and the one
  // that reverses it, and both are left out: 80 reversed and 85 entered anew reads as 85.
  const dadas = (quem: string) =>
    lancamentos
      .rows()
      .filter((l) => l.acao_id === 'acao-som' && l.pessoa_id === `pessoa-${quem}`)
      .filter((l) => !l.estorno_de && !l.estornado_por)
      .map(({ valor_centavos }) => valor_centavos / 100);
  // Vinícius has given, and has left the ministry.
  for (const { id, pessoa_id } of vinculos.rows()) {
    if (pessoa_id === 'pessoa-vinicius') vinculos.delete(id);
  }
  await abrir(page, 'larissa', acao('acao-som'));
  await botao(page, /^Vinícius.*R\$ 25,00/).click();
  await botao(folha(page), 'Registrar pagamento').click();
  // The form was opened from Vinícius's card, but he can't be chosen any more. It must ask for a
  // person instead of recording the 10,00 for someone; his total is still 25 at the end.
  await folha(page).getByLabel('Valor (R$)').fill('10');
  await botao(folha(page), 'Registrar R$ 10,00').click();
  await naVista(page.getByText('Escolha a pessoa.'));

  // The answer is lost, and the leader corrects the amount.
  await folha(page).getByRole('radio', { name: 'Escolher Ana Souza' }).click();
  await folha(page).getByLabel('Valor (R$)').fill('80');
  const contribuicoes = `/api/ministerios/${JOVENS}/financeiro/acoes/acao-som/contribuicoes`;
  const ficha = `/api/ministerios/${JOVENS}/financeiro/acoes/acao-som/pessoas/pessoa-ana`;
  // Does nothing until the route below has run and put the real undo here.
  let voltarALer = () => {};
  await page.route(`**${contribuicoes}`, async (route) => {
    // The order matters: the server records the 80,00, then reading Ana's page starts to fail, and
    // last the app's request is cut off. So the app can neither see the answer nor look up whether
    // the money arrived.
    await route.fetch();
    voltarALer = igreja.disturb(`GET ${ficha}`, { kind: 'refused', status: 503 });
    await route.abort();
  });
  await botao(folha(page), 'Registrar R$ 80,00').click();
  await expect(folha(page).getByRole('alert').first()).toBeVisible();
  // The server has the 80,00, though the form shows an error.
  expect(dadas('ana')).toEqual([50, 80]);
  await folha(page).getByLabel('Valor (R$)').fill('85');
  voltarALer();
  await page.unroute(`**${contribuicoes}`);
  await botao(folha(page), 'Registrar R$ 85,00').click();
  await feito(page, 'Contribuição de R$ 85,00 registrada.');
  // The corrected amount takes the place of the lost one. Without that, Ana would stand at 50, 80
  // and 85.
  expect(dadas('ana')).toEqual([50, 85]);

  // The same person and amount from a newly opened form is a second gift, and must not be taken
  // for a repeat.
  await contribuir(page, 'Ana Souza', '85,00');
  expect(dadas('ana')).toEqual([50, 85, 85]);
  expect(dadas('vinicius')).toEqual([25]);
});
