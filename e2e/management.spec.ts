/*
 * Tests of the screen on which a leader switches the modules of a ministry on and off. They
 * compare three things: the switch on the page, the list `abas` stored in the church, and the
 * number of writes sent. A ministry that may not be managed must not even be read, and a list that
 * can't be loaded must not look like a ministry that doesn't exist.
 */
import type { Page } from '@playwright/test';
import { aba, abrir, apertarAntes, botao, expect, test } from './support/test';

const chave = (page: Page, name: string) => page.getByRole('switch', { name });

const abrirModulos = (page: Page, quem: string) =>
  abrir(page, quem, '/ministries/gestao/modulos?ministerio=min-louvor');

test('a module is switched once, back again, and never against what the server has', async ({
  page,
  igreja,
}) => {
  const abas = () => igreja.church.ministerios.get('min-louvor')?.abas;
  const gravacoes = () => igreja.requests.filter(({ method }) => method === 'PATCH').length;
  await abrir(page, 'davi', '/ministries/louvor?aba=gestao');
  await page.getByRole('button', { name: /^Módulos/ }).click();
  await expect(chave(page, 'Conversa')).toBeChecked();
  // Another leader's change, which this screen has not read.
  igreja.church.ministerios.change('min-louvor', { abas: ['conversa', 'repertorio', 'estudos'] });

  // Both clicks happen within one call in the page, before it can draw the first. Only one write
  // may come of them, or the second would switch the module back on.
  await chave(page, 'Conversa').evaluate((toque: HTMLElement) => {
    toque.click();
    toque.click();
  });
  await expect(page.getByText('Conversa desligado.')).toBeVisible();
  await expect(chave(page, 'Conversa')).not.toBeChecked();
  // The stored list had gained 'estudos' unseen by this screen. Taking 'conversa' out of
  // ['conversa', 'repertorio', 'estudos'] leaves two; writing the screen's own list would have
  // lost the third.
  expect(abas()).toEqual(['repertorio', 'estudos']);
  expect(gravacoes()).toBe(1);

  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  await expect(chave(page, 'Conversa')).toBeChecked();
  expect(abas()).toEqual(['conversa', 'repertorio', 'estudos']);

  const semDireito = 'Só a liderança do ministério pode fazer isso.';
  const recusa = igreja.disturb('PATCH /api/ministerios/*', {
    kind: 'refused',
    status: 403,
    detail: semDireito,
  });
  await chave(page, 'Repertório').click();
  await expect(page.getByRole('alert').filter({ hasText: semDireito })).toBeVisible();
  // After a refusal the switch has to go back to what the church still has.
  await expect(chave(page, 'Repertório')).toBeChecked();
  recusa();

  // The write arrives and its reply doesn't.
  igreja.disturb('PATCH /api/ministerios/*', { kind: 'half' });
  await chave(page, 'Repertório').click();
  await expect(page.getByText('Repertório desligado.')).toBeVisible();
  await expect(chave(page, 'Repertório')).not.toBeChecked();
  expect(abas()).toEqual(['conversa', 'estudos']);

  await botao(page, 'Voltar para Louvor').click();
  await expect(aba(page, /^Conversa/)).toBeVisible();
  await expect(aba(page, 'Repertório')).toHaveCount(0);
});

for (const quem of ['ana', 'pedro']) {
  test(`who opens a management address by hand sees nothing, and nothing is read: ${quem}`, async ({
    page,
    igreja,
  }) => {
    await abrirModulos(page, quem);
    await expect(page.getByText('Esta parte é de quem cuida deste ministério')).toBeVisible();
    await expect(page.getByRole('switch')).toHaveCount(0);
    // The page turns these people away before asking for the ministry, so the log holds no request
    // for it.
    expect(igreja.requests.filter(({ path }) => path === '/api/ministerios/min-louvor')).toEqual(
      [],
    );
  });
}

test('a list of ministries that can’t be read is no missing ministry', async ({ page, igreja }) => {
  // Without a limit the refusal outlasts any retry of the page's own, until `semLista` ends it.
  const semLista = igreja.disturb('GET /api/ministerios', { kind: 'refused', status: 500 });
  await abrirModulos(page, 'davi');
  await expect(page.getByText('Não foi possível carregar. Verifique a conexão.')).toBeVisible();
  await apertarAntes(botao(page, 'Tentar de novo'), semLista);
  await expect(chave(page, 'Conversa')).toBeVisible();
});
