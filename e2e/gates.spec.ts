/*
 * Signs in as people whose access is limited, and breaks in turn the church's server and the
 * sign-in provider. The tests check which screen stops each person, what it lets them press, and
 * how they get past it once the cause is gone.
 */
import { ateVer } from './support/ate-ver';
import { aba, apertarAntes, botao, entrar, expect, test, titulo } from './support/test';

test('an inactive member gets in once the church has put it right', async ({ page, igreja }) => {
  await entrar(page, 'ines@orvu.test');
  await expect(titulo(page, 'Conta inativa')).toBeVisible();
  await botao(page, 'Tentar de novo').click();
  await expect(titulo(page, 'Conta inativa')).toBeVisible();

  await apertarAntes(botao(page, 'Tentar de novo'), () =>
    igreja.church.perfis.change('conta-ines', { ativo: true }),
  );
  await expect(aba(page, 'Início')).toBeVisible();
});

test('a refused member can only leave, and makes room for somebody else', async ({ page }) => {
  await entrar(page, 'raul@orvu.test');
  await expect(titulo(page, 'Cadastro não aprovado')).toBeVisible();
  await expect(botao(page, 'Tentar de novo')).toBeHidden();
  // The refusal has to survive a fresh start: Sair is pressed after the reload without signing in
  // again.
  await page.reload();
  await botao(page, 'Sair').click();
  await expect(titulo(page, 'Que bom ter você aqui')).toBeVisible();
  await entrar(page, 'ana@orvu.test');
  await expect(aba(page, 'Início')).toBeVisible();
});

test('whoever waits for approval comes in as a visitor', async ({ page }) => {
  await entrar(page, 'pedro@orvu.test');
  await expect(aba(page, 'Agenda')).toBeVisible();
  // An element that does not exist yet counts as hidden too, so the Agenda tab is awaited before
  // this.
  await expect(aba(page, 'Ministérios')).toBeHidden();
});

test('the church’s server fails at sign-in and comes back', async ({ page, igreja }) => {
  // The page's clock is replaced before the app loads, so that its timers follow the test and not
  // real time.
  await page.clock.install();
  const volta = igreja.disturb('GET /api/me', { kind: 'refused', status: 500 });
  await entrar(page, 'ana@orvu.test');
  await ateVer(page, titulo(page, 'Não foi possível carregar sua sessão'));
  await expect(page.getByText('Não foi possível confirmar seu acesso.')).toBeVisible();

  volta();
  await botao(page, 'Tentar de novo').click();
  await expect(aba(page, 'Início')).toBeVisible();
});

test('the sign-in provider can’t be reached at the start', async ({ page }) => {
  await page.clock.install();
  await page.route('**/provedor/**', (route) => route.abort());
  await page.goto('/');
  await expect(page.getByText('Carregando…')).toBeVisible();
  // Fifteen seconds pass for the page at once, enough for the app to give up on the provider.
  await page.clock.fastForward(15_000);
  await expect(titulo(page, 'Não foi possível conectar sua conta')).toBeVisible();
  await expect(botao(page, 'Sair')).toBeHidden();

  await page.unroute('**/provedor/**');
  await botao(page, 'Tentar de novo').click();
  await expect(titulo(page, 'Que bom ter você aqui')).toBeVisible();
});
