/*
 * Follows a member's session in a real browser: what outlasts a lost connection, a sign-out, a
 * reload, a typed address or a change of device. The steps act on the page, while the igreja
 * fixture lets a test change the church's data or read the requests it received, from outside the
 * browser. Where someone has landed is mostly read from the tab marked aria-selected, and being
 * signed out from the greeting.
 */
import type { Page } from '@playwright/test';
import {
  aba,
  abrir,
  botao,
  entrar,
  expect,
  identificarSe,
  segurar,
  test,
  titulo,
} from './support/test';

const saudacao = (page: Page) => titulo(page, 'Que bom ter você aqui');

test('the network goes and comes back while a member is in', async ({ page, context, igreja }) => {
  // Installed before the page loads, so that the app's timers run on the clock that fastForward
  // moves later.
  await page.clock.install();
  await entrar(page, 'ana@orvu.test');
  await expect(aba(page, 'Início')).toBeVisible();

  await context.setOffline(true);
  await aba(page, 'Perfil').click();
  await expect(page.getByText('Entra com ana@orvu.test')).toBeVisible();
  // This changes the data directly in the test process, so it goes through although the browser is
  // offline, and the page can't know of it yet.
  igreja.church.perfis.change('conta-ana', { ativo: false });
  await page.clock.fastForward(60_000);
  await expect(page.getByText('Entra com ana@orvu.test')).toBeVisible();

  await context.setOffline(false);
  // Nothing is clicked or reloaded here: the page has to find out by itself once the connection is
  // back.
  await expect(titulo(page, 'Conta inativa')).toBeVisible();
});

test('a sign-out without a connection fails, and says so', async ({ page, context }) => {
  await entrar(page, 'ana@orvu.test');
  await aba(page, 'Perfil').click();
  await context.setOffline(true);
  await botao(page, 'Sair').click();
  await expect(page.getByText('Não foi possível sair. Tente novamente.')).toBeVisible();

  await context.setOffline(false);
  await botao(page, 'Sair').click();
  await expect(saudacao(page)).toBeVisible();
  // The reload shows that the session has ended, not just that the screen changed.
  await page.reload();
  await expect(saudacao(page)).toBeVisible();
});

test('the next person on the same device sees nothing of the one before', async ({ page }) => {
  await entrar(page, 'ana@orvu.test');
  await aba(page, 'Perfil').click();
  await aba(page, 'Início').click();
  await botao(page, 'Novidades, há itens novos').click();
  await expect(botao(page, /· Vocal$/).first()).toBeVisible();
  await page.keyboard.press('Escape');
  // Every tab has a bell of its own; what one has shown is new on none.
  await aba(page, 'Perfil').click();
  await expect(botao(page, /^Novidades$/)).toBeVisible();
  await botao(page, 'Sair').click();
  await expect(saudacao(page)).toBeVisible();

  // The test asks for no reload between the two people, so anything of Ana's still held by the
  // page could show up for Davi. She left from Perfil, yet he must start on Início.
  await identificarSe(page, 'davi@orvu.test');
  await expect(aba(page, 'Início')).toHaveAttribute('aria-selected', 'true');
  await botao(page, 'Novidades, há itens novos').click();
  // One of his own items is awaited first, since a count of zero would also pass on a list that
  // hasn't loaded.
  await expect(botao(page, /Violão$/).first()).toBeVisible();
  await expect(botao(page, /· Vocal$/)).toHaveCount(0);
  await page.keyboard.press('Escape');
  await aba(page, 'Perfil').click();
  await expect(page.getByText('Entra com davi@orvu.test')).toBeVisible();
});

test('a link opens its place: after the sign-in, or at once', async ({ page }) => {
  await page.goto('/retorno?destino=/app/agenda');
  await identificarSe(page, 'ana@orvu.test');
  await expect(aba(page, 'Agenda')).toHaveAttribute('aria-selected', 'true');

  await page.goto('/retorno?destino=/app/perfil');
  await expect(aba(page, 'Perfil')).toHaveAttribute('aria-selected', 'true');
  await page.goto('/retorno?destino=/app/financeiro');
  await expect(aba(page, 'Início')).toHaveAttribute('aria-selected', 'true');
});

test('who is signed in is found out while the letters are still on their way', async ({
  page,
  igreja,
}) => {
  await entrar(page, 'ana@orvu.test');
  await expect(aba(page, 'Perfil')).toBeVisible();
  for (const [endereco, lugar] of [
    ['/retorno?destino=/app/agenda', 'Agenda'],
    ['/', 'Início'],
    ['/profile', 'Perfil'],
    ['/ministries/louvor?aba=repertorio', 'Repertório'],
  ] as const) {
    const soltar = await segurar(page, '**/*.ttf');
    // Emptied on each round, or the poll below would be content with a request from an earlier
    // load.
    igreja.requests.length = 0;
    await page.goto(endereco);
    await expect.poll(() => igreja.requests.map(({ path }) => path)).toContain('/api/meu-inicio');
    // Gives the app time to act on the answer while the fonts are still held; a wrong jump made in
    // that window would show in the tab.
    await page.waitForTimeout(300);
    soltar();
    await expect(aba(page, lugar)).toHaveAttribute('aria-selected', 'true');
    await page.unroute('**/*.ttf');
  }
});

test('a reload and an address lead to their place', async ({ page }) => {
  await entrar(page, 'ana@orvu.test');
  await aba(page, 'Perfil').click();
  await expect(aba(page, 'Perfil')).toHaveAttribute('aria-selected', 'true');
  await page.reload();
  await expect(aba(page, 'Perfil')).toHaveAttribute('aria-selected', 'true');
  await page.goto('/agenda');
  await expect(aba(page, 'Agenda')).toHaveAttribute('aria-selected', 'true');
  await page.goto('/check-in');
  await expect(aba(page, 'Kids')).toHaveAttribute('aria-selected', 'true');
  await page.goto('/esta/pagina/nao/existe');
  await expect(aba(page, 'Início')).toHaveAttribute('aria-selected', 'true');
});

test('opened by its address, a screen leads back to the place that it names', async ({ page }) => {
  // Opened directly, the screen has no earlier one to return to, so the ministerio in the address
  // has to supply the way back.
  await abrir(page, 'davi', '/ministries/gestao/banners?ministerio=min-jovens');
  await botao(page, 'Voltar para Jovens').click();
  await expect(titulo(page, 'Jovens')).toBeVisible();
  await expect(aba(page, 'Gestão')).toHaveAttribute('aria-selected', 'true');
});

test('the piano has the whole window to itself', async ({ page }) => {
  await entrar(page, 'ana@orvu.test');
  await expect(page.getByRole('tablist')).toBeVisible();
  // pushState changes the address without loading the page and fires no popstate, so the event is
  // sent by hand for the app to notice.
  await page.evaluate(() => {
    history.pushState({}, '', '/ministries/piano');
    dispatchEvent(new PopStateEvent('popstate'));
  });
  await expect(page.getByRole('tablist')).toHaveCount(0);
});

test('the theme stays: on the device without her, and with her on another one', async ({
  page,
  browser,
  baseURL,
}) => {
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await entrar(page, 'ana@orvu.test');
  await botao(page, 'Ativar modo escuro').click();
  await expect(botao(page, 'Ativar modo claro')).toBeVisible();
  await aba(page, 'Perfil').click();
  await botao(page, 'Sair').click();
  await page.reload();
  await expect(saudacao(page)).toBeVisible();
  await expect(page.locator('html')).toHaveCSS('color-scheme', 'dark');

  // browser.newPage opens a context that shares no storage with the first, so the dark theme has
  // to come with the account.
  const outroAparelho = await browser.newPage({ baseURL });
  await entrar(outroAparelho, 'ana@orvu.test');
  await expect(botao(outroAparelho, 'Ativar modo claro')).toBeVisible();
  await outroAparelho.close();
});
