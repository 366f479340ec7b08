/*
 * Checks which tabs each kind of account finds after signing in, and that a session ended on the
 * server sends the person back to the sign-in page.
 */
import { aba, entrar, expect, test, titulo } from './support/test';

const TODAS = ['Início', 'Agenda', 'Ministérios', 'Kids', 'Perfil'];
const SEM_FILHOS = ['Início', 'Agenda', 'Ministérios', 'Perfil'];

for (const [email, abas] of [
  ['ana@orvu.test', TODAS],
  ['davi@orvu.test', TODAS],
  ['marta@orvu.test', SEM_FILHOS],
  ['kezia@orvu.test', SEM_FILHOS],
  ['pedro@orvu.test', ['Início', 'Agenda', 'Perfil']],
] as const) {
  test(`${email} finds the tabs that are hers or his`, async ({ page }) => {
    await entrar(page, email);
    // Given a list, `toHaveText` compares number and order too, so an extra tab fails.
    await expect(page.getByRole('tab')).toHaveText([...abas]);
  });
}

test('a session ended elsewhere leads back to the sign-in', async ({ page, igreja }) => {
  await entrar(page, 'ana@orvu.test');
  await expect(aba(page, 'Início')).toBeVisible();

  igreja.endSessions('conta-ana');
  // Stands for coming back to the window; nothing is pressed.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await expect(titulo(page, 'Que bom ter você aqui')).toBeVisible();
});
