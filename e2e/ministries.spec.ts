/*
 * Browser tests of the ministries page and of what opens from it: cards, tabs, the way back, and
 * what is shown when data changes or cannot be loaded. A test signs in with `entrar` or `abrir`,
 * and most then go through `verMinisterios` and tap a card found by `cartao`. Those that take
 * `igreja` change the church's own data, or disturb its answers, behind the page's back and expect
 * the page to follow. The clock is moved by hand in some of them, so that this costs no real
 * waiting.
 */
import type { Page } from '@playwright/test';
import { esperarMudanca } from './support/ate-ver';
import {
  aba,
  abrir,
  apertarAntes,
  entrar,
  expect,
  naVista,
  segurar,
  sossegar,
  test,
  titulo,
} from './support/test';

/**
 * The `^` and the comma keep "Jovens" from also finding "Casais Jovens". The name goes into the
 * pattern unescaped, so it must hold no characters that are special in a regular expression.
 */
const cartao = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^${name}, Ministério`) });
async function verMinisterios(page: Page) {
  await aba(page, 'Ministérios').click();
  // The home has the same title and cards, from which the way back is called otherwise.
  await expect(page.getByText('Onde você participa')).toBeVisible();
}

test('each ministry opens itself, also when two share a word, and after a reload', async ({
  page,
}) => {
  await entrar(page, 'marta@orvu.test');
  await verMinisterios(page);
  for (const nome of ['Jovens', 'Casais Jovens']) {
    // An impatient finger: one way back must be enough all the same.
    await cartao(page, nome).evaluate((toque: HTMLElement) => {
      // Both clicks run in one synchronous call, so no wait of the test runner can slip in between
      // them.
      toque.click();
      toque.click();
    });
    await expect(titulo(page, nome)).toBeVisible();
    await page.getByRole('button', { name: 'Voltar para Ministérios' }).click();
    await expect(titulo(page, 'Seus ministérios')).toBeVisible();
  }
  await cartao(page, 'Casais Jovens').click();
  await expect(titulo(page, 'Casais Jovens')).toBeVisible();
  await page.reload();
  await expect(titulo(page, 'Casais Jovens')).toBeVisible();
});

test('the chosen tab stays through a reload, and the way back leads to the list', async ({
  page,
}) => {
  const secoes = page.getByRole('tablist', { name: 'Seções de Louvor' });
  // Hides the imported `aba` inside this test: these are the tabs within the ministry, while
  // `verMinisterios` goes on using the imported one for the app's own tabs.
  const aba = (name: string) => secoes.getByRole('tab', { name, exact: true });
  await entrar(page, 'davi@orvu.test');
  await verMinisterios(page);
  await cartao(page, 'Louvor').click();
  await expect(aba('Início')).toHaveAttribute('aria-selected', 'true');
  await aba('Gestão').click();
  await expect(aba('Gestão')).toHaveAttribute('aria-selected', 'true');
  // Waiting for the address first makes sure that the reload starts from one that names the tab.
  await expect(page).toHaveURL(/aba=gestao/);
  await page.reload();
  await expect(aba('Gestão')).toHaveAttribute('aria-selected', 'true');

  // News about this very ministry lead to its beginning, each time.
  for (const _ of [1, 2]) {
    await page.getByRole('button', { name: /^Novidades/ }).click();
    await page
      .getByRole('button', { name: /^Sua escala de / })
      .first()
      .click();
    await expect(aba('Início')).toHaveAttribute('aria-selected', 'true');
    // Moves away from "Início" again, so that the second round would notice news that leads there
    // just once.
    await aba('Gestão').click();
    await expect(page).toHaveURL(/aba=gestao/);
  }

  await verMinisterios(page);
  await expect(titulo(page, 'Seus ministérios')).toBeVisible();
});

test('the tab that a finger lies on opens, also when another tab comes in beside it', async ({
  page,
}) => {
  // Holds the answer back until `soltar()` is called. The press begins before it arrives and ends
  // after it, with the pointer unmoved in between.
  const soltar = await segurar(page, '**/api/meu-inicio');
  await entrar(page, 'ana@orvu.test');
  await aba(page, 'Ministérios').hover();
  await page.mouse.down();
  soltar();
  await expect(page.getByText('Sua próxima escala')).toBeVisible();
  await page.mouse.up();
  await expect(page.getByText('Onde você participa')).toBeVisible();
  await expect(aba(page, 'Kids')).toBeVisible();
});

test('the chosen tab is in view, also when others come in before it', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await abrir(page, 'davi', '/ministries/jovens?aba=gestao');
  // The later tabs must have come in before the check, or it would pass on a row that has not
  // shifted yet. This one may itself lie out of sight, so being attached is enough.
  await expect(aba(page, 'Contribuições')).toBeAttached();
  await naVista(aba(page, 'Gestão'));
});

test('what changes elsewhere is followed: a new name, and a ministry that is lost while it is open', async ({
  page,
  igreja,
}) => {
  const { ministerios, vinculos } = igreja.church;
  // Has to come before the page starts its timers, otherwise `fastForward` could not drive them.
  await page.clock.install();
  await entrar(page, 'ana@orvu.test');
  await verMinisterios(page);
  await cartao(page, 'Louvor').click();
  await expect(titulo(page, 'Louvor')).toBeVisible();

  ministerios.change('min-louvor', { nome: 'Adoração' });
  // Renamed while another ministry is open; the list at the end of the test has to show the new
  // name.
  ministerios.change('min-jovens', { nome: 'Mocidade' });
  await page.clock.fastForward(20_000);
  await expect(titulo(page, 'Adoração')).toBeVisible();

  // Takes away Ana's tie to the ministry and leaves the ministry itself, so the open page has to
  // notice a lost right and not a missing record.
  for (const { id, ministerio_id, pessoa_id } of vinculos.rows()) {
    if (ministerio_id === 'min-louvor' && pessoa_id === 'pessoa-ana') vinculos.delete(id);
  }
  await page.clock.fastForward(20_000);
  await expect(titulo(page, 'Você não tem acesso a este ministério')).toBeVisible();

  await page.getByRole('button', { name: 'Voltar para Ministérios' }).click();
  await expect(cartao(page, 'Mocidade')).toBeVisible();
  await expect(cartao(page, 'Adoração')).toHaveCount(0);
});

test('what waits for a leader is up to date in an open ministry, and when a phone has slept', async ({
  page,
  igreja,
  relogio,
}) => {
  const { escalas, mensagens } = igreja.church;
  await entrar(page, 'davi@orvu.test');
  await verMinisterios(page);
  await cartao(page, 'Louvor').click();
  const pedidos = (texto: RegExp) => page.getByRole('button', { name: texto });
  await expect(pedidos(/^Tiago pediu substituto .* Gerenciar escalas$/)).toBeVisible();
  const domingo = escalas.get('louvor-2027-03-21');
  // With a substitute needed in each place, the button has to go from naming Tiago to giving a
  // number.
  escalas.change('louvor-2027-03-21', {
    itens: domingo?.itens.map((lugar) => ({ ...lugar, precisa_substituto: true })),
  });
  await esperarMudanca(relogio, pedidos(/^\d+ pediram substituto .* Gerenciar escalas$/));

  await verMinisterios(page);
  await expect(page.getByLabel('Jovens: 1 mensagem nova na conversa')).toBeVisible();
  const [ultima] = mensagens
    .rows()
    .filter(({ conversa }) => conversa === 'geral:min-jovens')
    .slice(-1);
  const depois = new Date(Date.parse(ultima?.criada_em ?? '') + 3 * 3_600_000);
  await sossegar(page, igreja);
  if (ultima) mensagens.put({ ...ultima, id: 'mais-uma', criada_em: depois.toISOString() });
  // In a phone that sleeps the timers stand still, and its clock goes on.
  await page.clock.setSystemTime(depois);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByLabel('Jovens: 2 mensagens novas na conversa')).toBeVisible();
});

test('without the list of ministries, a ministry and its tab say so and try again', async ({
  page,
  igreja,
}) => {
  // The list is refused until `voltar` is called, so the page opened further down fails on it as
  // well.
  const voltar = igreja.disturb('GET /api/ministerios', { kind: 'refused', status: 500 });
  await entrar(page, 'ana@orvu.test');
  await verMinisterios(page);
  const falha = page.getByRole('alert').filter({ hasText: 'Não foi possível carregar' });
  await expect(falha).toHaveText(/os ministérios/);
  // Opened by its address, since without the list there is no card to tap.
  await page.goto('/ministries/louvor');
  await expect(falha).toHaveText(/este ministério/);

  await apertarAntes(page.getByRole('button', { name: 'Tentar novamente' }), voltar);
  await expect(titulo(page, 'Louvor')).toBeVisible();
});
