/*
 * Plays through checking children in and out of their rooms, as the parent's phone and the team's
 * roll call show it. The tests reach the church in two ways: through the page, and directly
 * through its tables or `fazerCheckin` and `darSaida`, which stand for things that happen
 * elsewhere while a screen is open. `disturb` refuses or garbles chosen requests and returns a
 * function that ends the disturbance. Time moves only as far as a test pushes it where `relogio`
 * is used, so that a page's own refreshing can be awaited without a reload.
 */
import type { Page } from '@playwright/test';
import { darSaida, fazerCheckin } from '@/local-church/kids';
import type { RunningChurch } from '@/local-church/server';
import { aba, abrir, apertarAntes, botao, expect, test, titulo, usarOApp } from './support/test';

const opcao = (page: Page, nome: RegExp) => page.getByRole('checkbox', { name: nome });
// The home behind this tab shows it too.
const codigo = (page: Page) =>
  page.getByLabel(/^Código do check-in/).and(page.locator(':not([role="group"] *)'));
/**
 * Counts requests that were sent, including those that `disturb` spoiled, so a silent second
 * attempt shows up as a higher number.
 */
const enviados = (igreja: RunningChurch, caminho: string) =>
  igreja.requests.filter(({ method, path }) => method === 'POST' && path === caminho).length;

/**
 * Matches the beginning of the name, so a first name is enough, and the first row that fits wins.
 * Throwing on a miss keeps a wrong name from turning into a puzzling failure later on.
 */
const crianca = ({ church }: RunningChurch, nome: string) => {
  const achada = church.criancas.rows().find((uma) => uma.nome.startsWith(nome));
  if (!achada) throw new Error(`${nome} is not in the church`);
  return achada;
};
const entradas = (igreja: RunningChurch, nome: string) =>
  igreja.church.checkins.rows().filter((uma) => uma.crianca_id === crianca(igreja, nome).id);

/** Answers the phone's question, which a browser asks in its own way. */
const responder = (page: Page) =>
  new Promise<string>((pronto) => {
    // Call this before the press that raises the question: with no listener, Playwright dismisses
    // dialogs, which counts as a no. `once` answers a single dialog, so a second question needs a
    // second call. The promise gives the wording for tests that check it.
    page.once('dialog', async (pergunta) => {
      pronto(pergunta.message());
      await pergunta.accept();
    });
  });

test('one child goes in, then the other, on a bad line; both leave again', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'ana', '/check-in');
  // Both children start out ticked, so pressing Théo takes him off and leaves Clara alone, which
  // the button shows by going from 2 to 1.
  await expect(botao(page, 'Fazer check-in (2)')).toBeEnabled();
  await opcao(page, /^Théo/).click();
  await botao(page, 'Fazer check-in (1)').click();
  await expect(page.getByText(/^Check-in feito\./)).toBeVisible();
  await expect(codigo(page)).toHaveCount(1);
  await expect(titulo(page, 'Seus filhos no culto')).toBeVisible();

  // The church carries out a request of the kind `half`, but the phone doesn't get a proper
  // answer. The page must find out for itself that the check-in is there.
  igreja.disturb('POST /api/checkin', { kind: 'half' }, { times: 1 });
  await expect(opcao(page, /^Théo/)).not.toBeChecked();
  await opcao(page, /^Théo/).click();
  await botao(page, 'Fazer check-in (1)').dblclick();
  await expect(page.getByText('Conexão oscilou, mas o check-in foi confirmado')).toBeVisible();
  await expect(titulo(page, 'Tudo certo')).toBeVisible();
  // One request for Clara and one for Théo make two. Neither the second tap of the double click
  // nor the spoiled answer may add a third.
  expect(enviados(igreja, '/api/checkin')).toBe(2);

  const pergunta = responder(page);
  igreja.disturb('POST /api/checkin/saida', { kind: 'half' }, { times: 1 });
  await botao(page, 'Já estou com as crianças').click();
  expect(await pergunta).toContain('Confirmar a saída de Clara Souza Lima e Théo Souza Lima?');
  await expect(page.getByText('Saída registrada. Até a próxima!')).toBeVisible();
  await expect(codigo(page)).toHaveCount(0);
  // The answer to this request was spoiled too, and still the page must not send the checkout
  // again.
  expect(enviados(igreja, '/api/checkin/saida')).toBe(1);
});

test('the line goes once a check-in has arrived: it is said to be done, and no failure stays over it', async ({
  page,
  igreja,
  relogio,
}) => {
  // Only reading is refused; the POST that checks a child in still gets through. Calling the
  // returned function lets the reads work again.
  const semLeituras = () =>
    igreja.disturb('GET /api/checkin/*', { kind: 'refused', status: 503, detail: 'Volto já.' });
  await abrir(page, 'ana', '/check-in');
  await opcao(page, /^Théo/).click();
  let comLeituras = semLeituras();
  await botao(page, 'Fazer check-in (1)').click();
  await expect(page.getByText(/^Check-in feito\./)).toBeVisible();
  await expect(codigo(page)).toBeVisible();
  // Clara is no longer offered although no list could be read since, so the page has to go by what
  // the check-in itself told it.
  await expect(opcao(page, /^Clara/)).toHaveCount(0);
  comLeituras();
  await usarOApp(page, 'hidden');
  await relogio.avancar(6000);
  await usarOApp(page, 'visible');
  await expect(codigo(page)).toBeVisible();
  await expect(page.getByText(/^Check-in feito\./)).toBeVisible();

  await opcao(page, /^Théo/).click();
  comLeituras = semLeituras();
  // Unlike in the first test, the reads are down as well, so the page can't learn that the
  // half-answered check-in went through and reports a failure. Once reading works again, that
  // message has to give way to the good news.
  igreja.disturb('POST /api/checkin', { kind: 'half' }, { times: 1 });
  await botao(page, 'Fazer check-in (1)').click();
  await expect(page.getByText('Não foi possível fazer o check-in')).toBeVisible();
  comLeituras();
  await expect(titulo(page, 'Tudo certo')).toBeVisible();
  await expect(page.getByText('Não foi possível fazer o check-in')).toBeHidden();
});

test('an old screen takes nobody out whom the father has taken home, and says when he did', async ({
  page,
  igreja,
}) => {
  fazerCheckin(igreja.church, [crianca(igreja, 'Clara')], 'pessoa-ana');
  await abrir(page, 'ana', '/check-in');
  await expect(botao(page, 'Já estou com a criança')).toBeVisible();
  responder(page);
  // The child is given out in the church around the moment of the press, so the button still
  // belongs to the old state. `slice(-1)` picks the last of Clara's entries and passes it on as a
  // list.
  await apertarAntes(botao(page, 'Já estou com a criança'), () =>
    darSaida(igreja.church, entradas(igreja, 'Clara').slice(-1), 'responsavel'),
  );
  await expect(page.getByRole('alert')).toContainText(/Clara Souza Lima já saiu às \d+h/);
  await expect(page.getByText(/^saiu às \d+h/)).toBeVisible();
  // Zero requests show that the page noticed the earlier checkout before sending one of its own.
  expect(enviados(igreja, '/api/checkin/saida')).toBe(0);
});

test('who may not take a child out has no button for it; who lost the right is refused', async ({
  page,
  igreja,
}) => {
  const { church } = igreja;
  fazerCheckin(church, [crianca(igreja, 'Clara'), crianca(igreja, 'Théo')], 'pessoa-ana');
  // Finds the row that ties Ana to the child. The right to fetch is kept on that row, so it can
  // differ from one child to the other and be taken away for one alone.
  const guarda = (nome: string) =>
    church.responsaveis
      .rows()
      .find((um) => um.pessoa_id === 'pessoa-ana' && um.crianca_id === crianca(igreja, nome).id)
      ?.id ?? '';
  church.responsaveis.change(guarda('Clara'), { pode_retirar: false });
  await abrir(page, 'ana', '/check-in');
  await expect(botao(page, 'Dar saída de Théo Souza Lima')).toBeVisible();
  await expect(botao(page, 'Dar saída de Clara Souza Lima')).toHaveCount(0);
  // Whoever sees the code at the door must see that too.
  await expect(
    page.getByText('Você não pode buscar Clara Souza Lima.').filter({ visible: true }),
  ).toBeVisible();

  responder(page);
  // Clara's right was gone before the page opened, so her button was never drawn and the shared
  // one speaks of a single child. Théo's right goes only now, with the button already on screen,
  // so the refusal has to come in answer to the press.
  await apertarAntes(botao(page, 'Já estou com a criança'), () =>
    church.responsaveis.change(guarda('Théo'), { pode_retirar: false }),
  );
  await expect(page.getByRole('alert')).toContainText('Não foi possível registrar a saída');
  await expect(botao(page, 'Já estou com a criança')).toHaveCount(0);
  // The refused checkout leaves the children in their rooms, so the code must stay.
  await expect(codigo(page)).toBeVisible();
});

test('a child without a class is named with its reason, though the other one is in', async ({
  page,
  igreja,
}) => {
  igreja.church.criancas.change(crianca(igreja, 'Théo').id, { turma_id: null });
  fazerCheckin(igreja.church, [crianca(igreja, 'Clara')], 'pessoa-ana');
  await abrir(page, 'ana', '/check-in');
  await expect(codigo(page)).toBeVisible();
  await expect(titulo(page, 'Seus filhos no culto')).toBeVisible();
  // The label has three parts: name, reason and state. The `.+` in the middle fails the test if
  // the reason is left out.
  await expect(page.getByLabel(/^Théo Souza Lima\. .+\. Indisponível$/)).toBeVisible();
  await expect(page.getByText('Nenhuma sala aberta agora')).toBeHidden();
});

test('whoever has brought children before goes in though the home can’t be read', async ({
  page,
  igreja,
}) => {
  // The visit to the home has to come before the disturbance, as it is the one time that this test
  // lets the home be read.
  await abrir(page, 'ana', '/');
  await expect(aba(page, 'Kids')).toBeVisible();
  igreja.disturb('GET /api/meu-inicio', { kind: 'refused', status: 503 });
  await page.goto('/check-in');
  await botao(page, 'Fazer check-in (2)').click();
  await expect(page.getByText(/^Check-in feito\./)).toBeVisible();
  await expect(codigo(page)).toBeVisible();
});

test('a visitor, who belongs to no ministry, checks a child in too', async ({ page, igreja }) => {
  // Clara's tie to Ana is handed over to Pedro, which gives him exactly one child and explains the
  // (1) on the button.
  igreja.church.responsaveis.change('clara-ana', { pessoa_id: 'pessoa-pedro' });
  await abrir(page, 'pedro', '/check-in');
  await botao(page, 'Fazer check-in (1)').click();
  await expect(page.getByText(/^Check-in feito\./)).toBeVisible();
  await expect(codigo(page)).toBeVisible();
});

test('a list that can’t be read, and a member without children', async ({ page, igreja }) => {
  const ler = igreja.disturb('GET /api/checkin/hoje', {
    kind: 'refused',
    status: 503,
    detail: 'O Kids volta já.',
  });
  await abrir(page, 'ana', '/check-in');
  await expect(page.getByText('O Kids volta já.')).toBeVisible();
  // The function that ends the refusal is passed as the step that goes with the press, so the new
  // attempt finds the list readable.
  await apertarAntes(botao(page, 'Tentar de novo'), ler);
  await expect(botao(page, 'Fazer check-in (2)')).toBeVisible();
});

/**
 * The room's id contains the day and the class, so it has to follow if the day on which these
 * tests run or Théo's class changes.
 */
const SALA_DO_THEO =
  '/ministries/gestao/kids-sala?ministerio=min-kids&sala=vigilia-2027-03-10-turma-maternal';

test('the mother’s tab hears by itself that the team has given her child out', async ({
  page,
  outroCelular,
  igreja,
  relogio,
}) => {
  fazerCheckin(igreja.church, [crianca(igreja, 'Clara'), crianca(igreja, 'Théo')], 'pessoa-ana');
  await abrir(page, 'ana', '/check-in');
  await expect(botao(page, 'Dar saída de Théo Souza Lima')).toBeVisible();

  await abrir(outroCelular, 'kezia', SALA_DO_THEO);
  await botao(outroCelular, 'Dar saída de Théo Souza Lima').click();
  await botao(outroCelular, 'Confirmar saída').click();
  await expect(outroCelular.getByText('Saída de Théo Souza Lima registrada.')).toBeVisible();

  // Nothing is pressed or reloaded on the mother's page; 20 seconds on the clock must be enough
  // for it to ask the church again.
  await relogio.avancar(20_000);
  await expect(page.getByText(/^saiu às \d+h/)).toBeVisible();
  await expect(botao(page, 'Dar saída de Théo Souza Lima')).toHaveCount(0);
  // Nobody is left whom she could bring, and the rooms are open all the same.
  responder(page);
  await botao(page, 'Já estou com a criança').click();
  // Two such lines are expected, one for Théo, whom the team gave out, and one for Clara, who has
  // just left by the button.
  await expect(page.getByText(/Para voltar, fale com a equipe do Kids\.$/)).toHaveCount(2);
  await expect(page.getByText('Nenhuma sala aberta agora')).toBeHidden();
});

test('out of the pocket without a line the code still stands there, and nobody is said to be in the room', async ({
  page,
  igreja,
  relogio: _,
}) => {
  fazerCheckin(igreja.church, [crianca(igreja, 'Clara')], 'pessoa-ana');
  await abrir(page, 'ana', '/check-in');
  await expect(page.getByText('na sala', { exact: true })).toBeVisible();
  const comLinha = igreja.disturb('GET /api/checkin/*', { kind: 'refused', status: 503 });
  // Android stops an app's timers meanwhile.
  const tirarDoBolso = async (ms: number) => {
    // The church's clock and the page's must move by the same amount, and both before the event,
    // or the page would wake up to the old time. `setSystemTime` changes the time without firing
    // timers, so it is the event that has to make the page look again.
    igreja.advance(ms);
    await page.clock.setSystemTime((await page.evaluate(() => Date.now())) + ms);
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  };
  await tirarDoBolso(3_600_000);
  await expect(page.getByText(/^Não foi possível atualizar\./)).toBeVisible();
  await expect(codigo(page)).toBeVisible();
  // After an hour without an answer the page can't know whether Clara is still there, so it keeps
  // the code but drops the claim.
  await expect(page.getByText('na sala', { exact: true })).toHaveCount(0);

  // The next day it opens no door.
  await tirarDoBolso(24 * 3_600_000);
  await expect(codigo(page)).toHaveCount(0);
  comLinha();
  await tirarDoBolso(20_000);
  await expect(page.getByText('Nenhuma sala aberta agora')).toBeVisible();
});

test('who is no guardian any more while the child is in its room hears whom to ask', async ({
  page,
  igreja,
  relogio,
}) => {
  const { responsaveis } = igreja.church;
  fazerCheckin(igreja.church, [crianca(igreja, 'Clara')], 'pessoa-ana');
  await abrir(page, 'ana', '/check-in');
  await expect(codigo(page)).toBeVisible();
  // The listener has to be there before the clock moves, because the dialog comes from the page's
  // own refresh and not from a press. If none appeared, the promise would stay open until the test
  // timed out.
  const aviso = responder(page);
  for (const { id, pessoa_id } of responsaveis.rows()) {
    if (pessoa_id === 'pessoa-ana') responsaveis.delete(id);
  }
  await relogio.avancar(20_000);
  // The `s` flag lets the dot match line breaks, so the message may run over several lines.
  expect(await aviso).toMatch(/não vê mais Clara.+fale com a equipe do Kids\.$/s);
});

test('the roll call hears by itself that a mother has checked her child in', async ({
  page,
  outroCelular,
  relogio,
}) => {
  await abrir(page, 'kezia', SALA_DO_THEO);
  await expect(page.getByLabel(/^Théo Souza Lima\. não chegou/)).toBeVisible();

  await abrir(outroCelular, 'ana', '/check-in');
  // Taking Clara off leaves Théo, the child whose room the roll call on the first phone is
  // showing.
  await opcao(outroCelular, /^Clara/).click();
  await botao(outroCelular, 'Fazer check-in (1)').click();
  await expect(outroCelular.getByText(/^Check-in feito\./)).toBeVisible();

  await relogio.avancar(20_000);
  await expect(page.getByLabel(/^Théo Souza Lima\. presente\. Ana/)).toBeVisible();
});

test.describe('a vigil', () => {
  test.use({ momento: '2027-03-10T23:55:00-03:00' });

  test('whoever has the tab open at midnight sees who can go in and out from then on', async ({
    page,
    relogio,
  }) => {
    await abrir(page, 'ana', '/check-in');
    await expect(opcao(page, /^Théo/)).toBeVisible();
    // Ten minutes take the clock from 23:55 on 10 March to 00:05 on the 11th, so the page crosses
    // midnight while open. It must come out of loading and still show Théo.
    await relogio.avancar(600_000);
    await expect(page.getByLabel('Carregando check-in Kids')).toBeHidden();
    await expect(page.getByText(/^Théo/).first()).toBeVisible();
  });
});
