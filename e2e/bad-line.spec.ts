import type { Page } from '@playwright/test';
import { ateVer } from './support/ate-ver';
import { aba, botao, entrar, expect, test, titulo } from './support/test';

const portao = (page: Page) => titulo(page, 'Não foi possível carregar sua sessão');

test('whoever comes back from the gate finds the screen as it was, an open sheet included', async ({
  page,
  igreja,
}) => {
  await page.clock.install();
  await entrar(page, 'ana@orvu.test');
  await aba(page, 'Agenda').click();
  await botao(page, 'Novidades, há itens novos').click();
  const folha = page.getByRole('dialog', { name: 'Novidades' });
  await expect(folha).toBeVisible();

  const volta = igreja.disturb('GET /api/atualizacoes', { kind: 'refused', status: 503 });
  await ateVer(page, portao(page));
  volta();
  await botao(page, 'Tentar de novo').click();
  await expect(portao(page)).toBeHidden();
  await expect(folha).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(aba(page, 'Agenda')).toHaveAttribute('aria-selected', 'true');
});
