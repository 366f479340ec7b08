import type { Page } from '@playwright/test';
import { ateVer } from './support/ate-ver';
import { aba, abrir, botao, entrar, expect, test, titulo } from './support/test';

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

const ABAS = [
  ['ana', '/'],
  ['ana', '/agenda'],
  ['ana', '/ministries'],
  ['ana', '/profile'],
  ['ana', '/ministries/louvor'],
  ['ana', '/ministries/louvor?aba=escala'],
  ['marta', '/ministries/diaconia?aba=escala'],
  ['davi', '/ministries/louvor?aba=repertorio'],
  ['davi', '/ministries/louvor?aba=gestao'],
] as const;
/** Without them nobody is let in. */
const DA_SESSAO = ['/api/me', '/api/atualizacoes'];

for (const [quem, endereco] of ABAS) {
  test(`${endereco} is drawn whichever of its reads fails, and the phone keeps calm`, async ({
    page,
    igreja,
  }) => {
    test.slow();
    const carregando = page.getByLabel(/^Carregando/).or(page.getByText(/^Carregando/));
    const assentar = async () => {
      await expect(page.getByRole('tab', { selected: true }).first()).toBeVisible();
      await expect(carregando.locator('visible=true')).toHaveCount(0);
      // What asks for ever does so several times a second.
      await page.waitForTimeout(1000);
      await expect(carregando.locator('visible=true')).toHaveCount(0);
    };
    await abrir(page, quem, endereco);
    await assentar();
    const leituras = igreja.requests
      .filter(({ method, path }) => method === 'GET' && /^\/api\/(?!arquivos)/.test(path))
      .map(({ path }) => path);
    for (const leitura of new Set(leituras)) {
      if (DA_SESSAO.includes(leitura)) continue;
      await test.step(leitura, async () => {
        const voltar = igreja.disturb(`GET ${leitura}`, { kind: 'refused', status: 500 });
        await page.reload();
        await assentar();
        voltar();
      });
    }
  });
}
