/*
 * Runs the deletion of an account from the first button to the sign-in page, for an approved
 * member and for people held back before the app opens. The server's answer is held, altered,
 * refused or garbled on its way to the page, to see what the person is told in each case. Success
 * arrives as a browser dialog and failure as an alert inside the page, so a test starts listening
 * for the dialog before it presses the last button.
 */
import type { Page } from '@playwright/test';
import { aba, botao, entrar, expect, segurar, test, titulo } from './support/test';

const excluir = (page: Page) => botao(page, 'Excluir minha conta');

/** What the app's next alert says, once it has been closed. */
const proximoAviso = (page: Page) =>
  new Promise<string>((resolve) => {
    // The listener is attached as soon as `proximoAviso` is called, so call it before the click
    // and await it after. Accepting comes first because an open dialog blocks the page; once the
    // promise resolves, the page can go on.
    page.once('dialog', async (aviso) => {
      await aviso.accept();
      resolve(aviso.message());
    });
  });

/**
 * Stops at the last step, where the button that really deletes is showing.
 */
async function abrirPeloPerfil(page: Page) {
  await entrar(page, 'ana@orvu.test');
  await aba(page, 'Perfil').click();
  await page.getByRole('button', { name: 'Excluir conta. Apaga seu login' }).click();
  await botao(page, 'Continuar').click();
}

test('a member deletes her account', async ({ page }) => {
  await abrirPeloPerfil(page);
  // Has to be in place before the click, or the answer could come before the waiting state is
  // checked.
  const soltar = await segurar(page, '**/api/me/excluir-conta');
  const aviso = proximoAviso(page);
  await excluir(page).click();

  await expect(page.getByText('Excluindo sua conta…')).toBeVisible();
  await expect(botao(page, 'Cancelar')).toBeDisabled();
  // While the request is under way neither the disabled button nor Escape may close the sheet.
  await page.keyboard.press('Escape');
  await expect(page.getByText('Excluindo sua conta…')).toBeVisible();

  soltar();
  expect(await aviso).toContain('Sua conta foi excluída e você saiu do aplicativo.');
  await expect(titulo(page, 'Que bom ter você aqui')).toBeVisible();
  // Signing in again shows that the account is gone from the server, and not merely from this
  // phone.
  await entrar(page, 'ana@orvu.test');
  await expect(page.getByRole('alert')).toContainText('E-mail não encontrado.');
});

for (const [email, motivo] of [
  ['raul@orvu.test', 'Cadastro não aprovado'],
  ['ines@orvu.test', 'Conta inativa'],
] as const) {
  test(`whoever stands before "${motivo}" can delete the account`, async ({ page }) => {
    // The office still has to finish what the server has begun.
    await page.route('**/api/me/excluir-conta', async (route) => {
      // The request does reach the server and the account is deleted there; what changes is the
      // body the app reads, with `incompleta` as its status.
      const response = await route.fetch();
      await route.fulfill({ response, json: { status: 'incompleta' } });
    });
    await entrar(page, email);
    await expect(titulo(page, motivo)).toBeVisible();
    await botao(page, 'Excluir conta').click();
    await botao(page, 'Continuar').click();
    const aviso = proximoAviso(page);
    await excluir(page).click();
    expect(await aviso).toContain('A secretaria vai concluir a remoção dos seus dados.');
    await expect(titulo(page, 'Que bom ter você aqui')).toBeVisible();
  });
}

test('a deletion that fails says why and can be tried again', async ({ page, context, igreja }) => {
  await abrirPeloPerfil(page);
  const erro = page.getByRole('alert');

  for (const [status, detail, texto] of [
    [409, 'Passe antes o caixa dos Jovens para outra pessoa.', /^Passe antes o caixa dos Jovens/],
    [401, undefined, /^Sua sessão expirou/],
    [500, undefined, /Nada foi alterado/],
  ] as const) {
    // Each refusal is lifted by `voltar` before the next one is set. The 409 carries a text of its
    // own, which must be shown; 401 and 500 bring none, so the app has to find the words.
    const voltar = igreja.disturb('POST /api/me/excluir-conta', {
      kind: 'refused',
      status,
      detail,
    });
    await excluir(page).click();
    await expect(erro).toHaveText(texto);
    voltar();
  }

  await context.setOffline(true);
  await excluir(page).click();
  await expect(erro).toHaveText(/^Sem conexão com a igreja agora/);
  await context.setOffline(false);

  // Closing and opening again must start afresh, without the error of the last try.
  await botao(page, 'Cancelar').click();
  await page.getByRole('button', { name: 'Excluir conta. Apaga seu login' }).click();
  await expect(erro).toBeHidden();
  await botao(page, 'Continuar').click();
  const aviso = proximoAviso(page);
  await excluir(page).click();
  expect(await aviso).toContain('Conta excluída');
});

test('an answer that can’t be read leaves open what became of the account', async ({
  page,
  igreja,
}) => {
  await abrirPeloPerfil(page);
  igreja.disturb('POST /api/me/excluir-conta', { kind: 'nonsense' });
  await excluir(page).click();
  await expect(page.getByRole('alert')).toHaveText(/^Sem conexão com a igreja agora/);
});
