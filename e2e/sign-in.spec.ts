/*
 * Checks the ways in from the signed-out form: password, e-mailed code, second factor and password
 * reset. Most tests make a wrong attempt first, read the alert and then correct it on the same
 * page, which also shows that a failure leaves the form usable. Success is the Início tab becoming
 * visible. The code 424242 is accepted throughout, while 111111 and 000000 are refused.
 */
import type { Page } from '@playwright/test';
import type { SegundoFator } from '@/local-church/registros/contas';
import { aba, botao, entrar, expect, segurar, test } from './support/test';

/**
 * Exact, because a name otherwise matches as a part, whatever its case: Senha would also find Nova
 * senha and Confirme a senha.
 */
const campo = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const naAreaDaIgreja = (page: Page) => aba(page, 'Início');

test('a typo in the e-mail, then in the password, then in', async ({ page }) => {
  await entrar(page, 'anna@orvu.test');
  const erro = page.getByRole('alert');
  await expect(erro).toHaveText('E-mail não encontrado. Verifique e tente novamente.');

  await campo(page, 'E-mail').fill('ana@orvu.test');
  // One letter short of igreja-local. The l typed further down completes it, provided that showing
  // the password keeps its value and End puts the caret last.
  await campo(page, 'Senha').fill('igreja-loca');
  await page.keyboard.press('Enter');
  await expect(erro).toHaveText('Senha incorreta.');

  await botao(page, 'Mostrar a senha').click();
  await expect(campo(page, 'Senha')).toHaveValue('igreja-loca');
  await campo(page, 'Senha').press('End');
  await page.keyboard.type('l');
  await botao(page, 'Entrar').click();
  await expect(naAreaDaIgreja(page)).toBeVisible();
});

test('the form waits for nothing from the church, and for the provider only once', async ({
  page,
  igreja,
}) => {
  // Set before the page opens, so the form has to appear without an answer from the church. It is
  // also why this sign-in ends at Carregando… and not at the Início tab.
  igreja.disturb('* /api/*', { kind: 'silent' });
  await page.goto('/');
  await campo(page, 'E-mail').fill('ana@orvu.test');
  await campo(page, 'Senha').fill('igreja-local');

  // Held back so that the pending state lasts long enough to be checked; the double click must
  // still produce one request.
  const soltar = await segurar(page, '**/sign_ins?*');
  await botao(page, 'Entrar').dblclick();
  await expect(botao(page, 'Entrando...')).toBeDisabled();
  await expect(botao(page, 'Criar conta')).toBeDisabled();
  soltar();
  await expect(page.getByText('Carregando…')).toBeVisible();
  const tentativas = igreja.requests.filter(({ path }) => path.endsWith('/sign_ins'));
  expect(tentativas).toHaveLength(1);
});

test('a sign-in without a connection says so, and can be sent again', async ({ page, context }) => {
  const erro = page.getByRole('alert');
  const semConexao = 'Falha de conexão. Verifique sua internet e tente novamente.';
  // At first just this request fails while the rest of the network works; later the whole context
  // goes offline. Both must give the same message.
  await page.route('**/sign_ins?*', (route) => route.abort());
  await entrar(page, 'ana@orvu.test');
  await expect(erro).toHaveText(semConexao);

  await page.unrouteAll();
  await context.setOffline(true);
  await botao(page, 'Entrar').click();
  await expect(botao(page, 'Entrar')).toBeEnabled();
  await expect(erro).toHaveText(semConexao);

  await context.setOffline(false);
  await botao(page, 'Entrar').click();
  await expect(naAreaDaIgreja(page)).toBeVisible();
});

test('in by a code sent by e-mail', async ({ page }) => {
  await page.goto('/');
  await botao(page, 'Entrar com código por e-mail').click();
  await expect(page.getByRole('alert')).toHaveText('Informe seu e-mail para receber o código.');

  // The space at the end has to be dropped: left in, it would stand before the full stop and the
  // text awaited below wouldn't match.
  await campo(page, 'E-mail').fill(' ana@orvu.test ');
  await botao(page, 'Entrar com código por e-mail').click();
  await expect(page.getByText('Enviamos um código para ana@orvu.test.')).toBeVisible();
  await expect(campo(page, 'Código de acesso')).toBeFocused();

  // Typed without naming a field, so it relies on the focus checked just above.
  await page.keyboard.type('111111');
  await botao(page, 'Entrar').click();
  await expect(page.getByRole('alert')).toHaveText('Código inválido. Verifique e tente novamente.');

  await campo(page, 'Código de acesso').fill('424242');
  await botao(page, 'Entrar').click();
  await expect(naAreaDaIgreja(page)).toBeVisible();
});

/**
 * Each row gives the factors on the account, the label of the code field and the notice expected.
 * In the first row totp comes last in the list and is still the one asked for.
 */
const FATORES: [SegundoFator[], string, RegExp][] = [
  [['phone_code', 'backup_code', 'totp'], 'Código do aplicativo', /aplicativo autenticador/],
  [['phone_code'], 'Código de verificação', /Enviamos um código para .*0142\./],
  [['email_code'], 'Código de verificação', /para sara@orvu\.test\. Não chegou em alguns minutos/],
  [['backup_code'], 'Código de verificação', /um dos seus códigos de recuperação/],
];

for (const [segundosFatores, rotulo, aviso] of FATORES) {
  // The last factor names the test. Playwright refuses two tests with the same title in a file, so
  // a new row needs a last factor of its own.
  test(`a second factor: ${segundosFatores.at(-1)}`, async ({ page, igreja }) => {
    const sara = igreja.church.contas.get('conta-sara');
    if (sara) sara.segundosFatores = segundosFatores;
    await entrar(page, 'sara@orvu.test');
    await expect(page.getByText(aviso)).toBeVisible();

    await campo(page, rotulo).fill('000000');
    await botao(page, 'Confirmar e entrar').click();
    await expect(page.getByRole('alert')).toHaveText(/^Código inválido/);

    await campo(page, rotulo).fill('424242');
    await botao(page, 'Confirmar e entrar').click();
    await expect(naAreaDaIgreja(page)).toBeVisible();
  });
}

test('a forgotten password is replaced, and the old one no longer opens', async ({
  page,
  browser,
  baseURL,
}) => {
  await page.goto('/');
  await campo(page, 'E-mail').fill('davi@orvu.test');
  await botao(page, 'Esqueci minha senha').click();
  await expect(campo(page, 'E-mail')).toHaveValue('davi@orvu.test');
  await botao(page, 'Enviar código de redefinição').click();
  await expect(page.getByText('código de redefinição para davi@orvu.test.')).toBeVisible();

  const erro = page.getByRole('alert');
  await campo(page, 'Código recebido por e-mail').fill('424242');
  // Wrong in two ways, too short and unlike its confirmation (curta, curtas); the mismatch is what
  // gets reported first.
  await campo(page, 'Nova senha').fill('curta');
  await campo(page, 'Confirme a senha').fill('curtas');
  await botao(page, 'Redefinir senha e entrar').click();
  await expect(erro).toHaveText('As senhas não coincidem.');

  await campo(page, 'Confirme a senha').fill('curta');
  await botao(page, 'Redefinir senha e entrar').click();
  await expect(erro).toHaveText('A senha é muito curta.');

  // The code has done its work: only the password is missing.
  await campo(page, 'Código recebido por e-mail').clear();
  await campo(page, 'Nova senha').fill('uma senha bem melhor');
  await campo(page, 'Confirme a senha').fill('uma senha bem melhor');
  await botao(page, 'Redefinir senha e entrar').click();
  await expect(naAreaDaIgreja(page)).toBeVisible();

  // A separate context carries over no session from the reset, so the old password is really put
  // to the test.
  const outroAparelho = await browser.newPage({ baseURL });
  await entrar(outroAparelho, 'davi@orvu.test');
  await expect(outroAparelho.getByRole('alert')).toHaveText('Senha incorreta.');
  await outroAparelho.close();
});

test('back at the start, the e-mail is still there and the rest is gone', async ({ page }) => {
  await entrar(page, 'sara@orvu.test');
  await campo(page, 'Código do aplicativo').fill('123');
  await botao(page, 'Voltar').click();
  await expect(campo(page, 'E-mail')).toHaveValue('sara@orvu.test');
  await expect(campo(page, 'Senha')).toHaveValue('');
  await expect(page.getByText('aplicativo autenticador')).toBeHidden();

  // Another account signs in on the same page, so nothing of Sara's half-finished attempt may get
  // in the way.
  await campo(page, 'E-mail').fill('ana@orvu.test');
  await campo(page, 'Senha').fill('igreja-local');
  await page.keyboard.press('Enter');
  await expect(naAreaDaIgreja(page)).toBeVisible();
});
