/*
 * Drives account creation through the browser and checks the result on screen and in the church
 * server that runs beside the test. A test either fills in the form through pedirConta or follows
 * an invitation link, and then hands a code to confirmar, where 424242 is accepted. The igreja
 * fixture gives access to the recorded requests, the stored data and disturb, which spoils
 * matching requests until the function it returns is called. Arrival is recognised by the home
 * tab, and cadastros shows how many registrations reached the church.
 */
import type { Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { aba, botao, entrar, expect, test, titulo } from './support/test';

/**
 * Playwright matches names as substrings and without regard to case by default; exact turns that
 * off, so the asterisk of 'Senha *' has to be given.
 */
const campo = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

async function escolherSenha(page: Page) {
  await campo(page, 'Senha *').fill('uma-senha-boa');
  await campo(page, 'Confirme a senha').fill('uma-senha-boa');
}

async function pedirConta(page: Page, email: string) {
  await page.goto('/');
  await botao(page, 'Criar conta').click();
  await campo(page, 'Nome completo').fill('Beatriz Nogueira');
  await campo(page, 'E-mail do cadastro').fill(email);
  await escolherSenha(page);
  await botao(page, 'Criar conta').click();
}

async function confirmar(page: Page, codigo: string) {
  await campo(page, 'Código de confirmação').fill(codigo);
  await botao(page, 'Confirmar').click();
}

const naAreaDaIgreja = (page: Page) => aba(page, 'Início');

/**
 * Method and path are compared together, so another method on the same address doesn't count, nor
 * do calls to the provider.
 */
const cadastros = ({ requests }: RunningChurch) =>
  requests.filter(({ method, path }) => `${method} ${path}` === 'POST /api/cadastro');

test('a visitor creates an account and comes in', async ({ page, igreja }) => {
  await pedirConta(page, 'bia@orvu.test');
  await expect(page.getByText('Enviamos um código para bia@orvu.test.')).toBeVisible();

  await confirmar(page, '111111');
  // Waiting for this alert makes sure the wrong code has been answered before the right one is
  // typed.
  await expect(page.getByRole('alert')).toHaveText('Código inválido. Verifique e tente novamente.');
  await confirmar(page, '424242');

  await expect(naAreaDaIgreja(page)).toBeVisible();
  // Matching against an array also compares its length: one registration, although two codes were
  // tried.
  expect(cadastros(igreja)).toMatchObject([
    { body: { nome: 'Beatriz Nogueira', tipo: 'visitante' } },
  ]);
});

test('an invited person only chooses a password', async ({ page, igreja }) => {
  await page.goto('/cadastro?convite=convite-da-lia');
  await expect(titulo(page, 'Você foi convidado')).toBeVisible();
  await expect(campo(page, 'Nome completo')).toHaveValue('Lia Campos');
  await expect(campo(page, 'E-mail do cadastro')).toBeHidden();

  await botao(page, 'Membro').click();
  await escolherSenha(page);
  await botao(page, 'Concluir acesso').click();
  await confirmar(page, '424242');

  await expect(naAreaDaIgreja(page)).toBeVisible();
  // A missing invitation gives undefined here and fails as well.
  expect(igreja.church.convites.get('convite-da-lia')?.usado).toBe(true);
});

test('a used invitation opens nothing but the way to the sign-in', async ({ page }) => {
  await page.goto('/cadastro?convite=convite-usado');
  await expect(page.getByRole('alert')).toHaveText(
    'Este convite é inválido, foi revogado ou já foi usado. Entre na sua conta ou peça um novo convite.',
  );
  await expect(botao(page, 'Criar conta')).toBeDisabled();
  await botao(page, 'Entrar').click();
  await expect(titulo(page, 'Que bom ter você aqui')).toBeVisible();
});

test('whoever has an account is told so, and nothing of the attempt is left', async ({
  page,
  igreja,
}) => {
  await pedirConta(page, 'ana@orvu.test');
  await expect(page.getByRole('alert')).toHaveText(
    'Já existe uma conta com este e-mail. Use “Entrar” ou redefina a senha.',
  );
  // Ana closes the app, opens it again and signs in.
  await entrar(page, 'ana@orvu.test');
  await expect(naAreaDaIgreja(page)).toBeVisible();
  expect(cadastros(igreja)).toEqual([]);
});

test('a sign-up goes on where it was interrupted, unless it was cancelled', async ({ page }) => {
  await pedirConta(page, 'bia@orvu.test');
  // The code step must be reached before the reload, or there would be no interrupted sign-up to
  // go on with.
  await expect(campo(page, 'Código de confirmação')).toBeFocused();

  await page.reload();
  await expect(page.getByText('Enviamos um código para bia@orvu.test.')).toBeVisible();
  await botao(page, 'Cancelar cadastro').click();
  await expect(titulo(page, 'Que bom ter você aqui')).toBeVisible();

  // With the next start of the app.
  await pedirConta(page, 'beatriz@orvu.test');
  await expect(campo(page, 'Código de confirmação')).toBeFocused();
  await page.reload();
  await confirmar(page, '424242');
  await expect(naAreaDaIgreja(page)).toBeVisible();
});

test('the connection breaks during a sign-up, and nothing of it is lost', async ({
  page,
  context,
  igreja,
}) => {
  const erro = page.getByRole('alert');
  await pedirConta(page, 'bia@orvu.test');
  // Going offline before this point would break the first request instead of the resending.
  await expect(campo(page, 'Código de confirmação')).toBeVisible();
  await context.setOffline(true);
  await botao(page, 'Reenviar código').click();
  await expect(erro).toHaveText(/^Falha de conexão/);
  await context.setOffline(false);

  // The provider opens the account, but its answer doesn't arrive.
  const voltar = igreja.disturb('POST /provedor/*/attempt_verification', { kind: 'half' });
  await confirmar(page, '424242');
  await expect(erro).toHaveText(/^Falha de conexão/);
  voltar();
  // The same code goes out again for an account that the provider has already opened; it still has
  // to lead in, with one registration at the church.
  await confirmar(page, '424242');
  await expect(naAreaDaIgreja(page)).toBeVisible();
  expect(cadastros(igreja)).toHaveLength(1);
});

test('an invitation that could not be checked can be checked again, at the code step too', async ({
  page,
  igreja,
}) => {
  const aviso = page.getByText('Não foi possível conferir o convite. Verifique a conexão.');
  // Each call sets up a fresh disturbance with its own way back, which is why voltar is assigned
  // again before the second round.
  const falhar = () => igreja.disturb('GET /api/convite/*', { kind: 'refused', status: 500 });

  let voltar = falhar();
  await page.goto('/cadastro?convite=convite-da-lia');
  await expect(aviso).toBeVisible();
  voltar();
  await botao(page, 'Tentar novamente').click();
  await escolherSenha(page);
  await botao(page, 'Concluir acesso').click();
  await expect(botao(page, 'Confirmar')).toBeEnabled();

  voltar = falhar();
  // The reload makes the app check the invitation again, and this time it fails. The code can't be
  // confirmed until that check has succeeded.
  await page.reload();
  await expect(aviso).toBeVisible();
  await expect(botao(page, 'Confirmar')).toBeDisabled();
  voltar();
  await botao(page, 'Tentar novamente').click();
  await confirmar(page, '424242');
  await expect(naAreaDaIgreja(page)).toBeVisible();
});
