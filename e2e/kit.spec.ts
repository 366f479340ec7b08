/*
 * Tests of single components on the page /kit, and of a list of a thousand cards on /kit-lista.
 * Most of them find their component through `abrirPeca` and then check what a user would notice:
 * where the focus goes, what stays in place, what is left unchanged after giving up. Only the
 * photo test needs somebody signed in, since it uploads to the church and reads the file back.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { aba, botao, entrar, expect, rolarAte, test } from './support/test';

// Animations run here, so closing and scrolling are tested with them. The sheet test sets its own
// value for each of its two rounds.
test.use({ reducedMotion: 'no-preference' });

const FOTO = 'design/kit-page/rosto.png';

/** The part of the page that shows one component. */
async function abrirPeca(page: Page, name: string) {
  await page.goto('/kit');
  // Exact, because a short name would otherwise also match a region whose longer name contains it.
  return page.getByRole('region', { name, exact: true });
}

test('a day is chosen and given up, and another month begins without one', async ({ page }) => {
  const calendario = await abrirPeca(page, 'CalendarioDoMes');
  const dia18 = botao(calendario, 'Terça, 18 de março');
  const dia19 = botao(calendario, 'Quarta, 19 de março');
  // A bounding box is measured from the window's edge. Scrolling first keeps the later click from
  // moving the page and with it the box.
  await dia19.scrollIntoViewIfNeeded();
  const lugar = await dia19.boundingBox();

  await dia18.click();
  await expect(dia18).toHaveAttribute('aria-pressed', 'true');
  expect(await dia19.boundingBox(), 'the days beside it stay where they are').toEqual(lugar);
  await dia18.click();
  await expect(dia18).toHaveAttribute('aria-pressed', 'false');

  await dia18.click();
  await botao(calendario, 'Próximo mês').first().click();
  await expect(calendario.getByText('Abril de 2025')).toBeVisible();
  await expect(botao(calendario, 'Quarta, 30 de abril')).toBeVisible();
  await expect(calendario.locator('[aria-pressed=true]')).toHaveCount(0);
});

test('a day and an hour are picked, or left as they were', async ({ page }) => {
  const campos = await abrirPeca(page, 'CampoDeDataOuHora');
  const dia = botao(campos, 'Dia');
  const hora = botao(campos, 'Hora');
  const seletor = page.getByRole('dialog');

  await dia.press('Enter');
  await expect(seletor.getByLabel('Data')).toHaveValue('2025-03-09');
  await seletor.getByLabel('Data').fill('2025-04-01');
  await botao(seletor, 'OK').click();
  await expect(dia).toHaveText('01/04/2025');

  await hora.click();
  // The picker proposes 19:30 while the field still says 'Escolher'. Cancelling must not turn that
  // proposal into a choice.
  await expect(seletor.getByLabel('Hora')).toHaveValue('19:30');
  await botao(seletor, 'Cancelar').click();
  await expect(hora).toHaveText('Escolher');
  await hora.click();
  await seletor.getByLabel('Hora').fill('07:05');
  await page.keyboard.press('Enter');
  await expect(hora).toHaveText('07:05');
});

/**
 * The ways out of a sheet, each with the name of its test step. They run one after another on the
 * same page, so the count of closings goes on from one to the next.
 */
const SAIDAS: [string, (page: Page) => Promise<void>][] = [
  ['Escape', (page) => page.keyboard.press('Escape')],
  ['a touch beside it', (page) => botao(page, 'Fechar painel').click()],
  ['its button', (page) => botao(page, 'Fechar').click()],
];

for (const reducedMotion of ['no-preference', 'reduce'] as const) {
  test(`a sheet closes, says so once and gives the focus back (motion: ${reducedMotion})`, async ({
    page,
  }) => {
    await page.emulateMedia({ reducedMotion });
    const folhas = await abrirPeca(page, 'Folha');
    for (const [vez, [saida, sair]] of SAIDAS.entries()) {
      await test.step(saida, async () => {
        await botao(folhas, 'Folha curta').click();
        const folha = page.getByRole('dialog', { name: 'Ana Souza' });
        await expect(folha.getByRole('heading')).toBeFocused();
        await sair(page);
        await expect(folha).toBeHidden();
        await expect(botao(folhas, 'Folha curta')).toBeFocused();
        // `vez` starts at 0, so the page has to report 1, 2 and 3 closings in turn. A sheet that
        // announced its end twice would already show 2 after the first.
        await expect(folhas.getByText(/terminaram de fechar/)).toHaveText(
          new RegExp(`: ${vez + 1}$`),
        );
      });
    }
  });
}

test('of a thousand cards a few exist, below one another, up to the last', async ({ page }) => {
  await page.goto('/kit-lista');
  const cartoes = page.getByRole('button', { name: /Retiro de número/ });
  await rolarAte(cartoes.first(), page.getByRole('button', { name: /Retiro de número 1000,/ }));
  // All boxes are read in one call, so nothing can scroll between them. They are sorted by height
  // on the screen, because the order of the nodes needn't be the order in which they are seen.
  const lugares = await cartoes.evaluateAll((nos) =>
    nos.map((no) => no.getBoundingClientRect()).sort((a, b) => a.top - b.top),
  );
  expect(lugares.length).toBeLessThan(60);
  for (const [i, { top }] of lugares.entries()) {
    const acima = lugares[i - 1];
    // The first card has none above it. For the others the gap must be 10 pixels, give or take
    // less than half a pixel, which rules out both overlaps and holes.
    if (acima) expect(top - acima.bottom).toBeCloseTo(10, 0);
  }
});

test('a long sheet keeps its title and its footer, and makes way for the next', async ({
  page,
}) => {
  const folhas = await abrirPeca(page, 'Folha');
  await botao(folhas, 'Mil pessoas, com rodapé').click();
  const longa = page.getByRole('dialog', { name: /^Maria Aparecida/ });
  await rolarAte(longa.getByText(/^Pessoa/).first(), botao(longa, 'Pessoa 1000'));
  // A ratio of 1 asks for the whole heading, not just an edge of it, after scrolling through a
  // thousand people.
  await expect(longa.getByRole('heading')).toBeInViewport({ ratio: 1 });
  await expect(botao(longa, 'Pronto')).toBeInViewport({ ratio: 1 });

  await botao(longa, 'Pessoa 1000').click();
  await expect(page.getByRole('dialog', { name: 'Pessoa 1000' })).toBeVisible();
  await expect(longa).toBeHidden();
});

test('a day is picked within a sheet, which stays open', async ({ page }) => {
  await botao(await abrirPeca(page, 'Folha'), 'Folha com formulário').click();
  const folha = page.getByRole('dialog', { name: 'Nova reunião' });
  const dia = botao(folha, 'Dia');
  await dia.click();
  const data = folha.getByLabel('Data', { exact: true });
  await expect(data).toBeFocused();
  // Escape may close only the picker. The button that gets the focus back is part of the sheet,
  // and is pressed again next.
  await page.keyboard.press('Escape');
  await expect(dia).toBeFocused();

  await dia.click();
  await data.fill('2025-05-04');
  await botao(folha, 'OK').click();
  await expect(dia).toHaveText('04/05/2025');
});

test('a photo that the church refused is sent again, and arrives as it was', async ({
  page,
  igreja,
}) => {
  await entrar(page, 'ana@orvu.test');
  await expect(aba(page, 'Início')).toBeVisible();
  const peca = await abrirPeca(page, 'Foto');
  const escolher = async () => {
    // The wait for the file chooser begins before the click and is awaited after it; otherwise the
    // event could pass unheard.
    const galeria = page.waitForEvent('filechooser');
    await botao(peca, 'Escolher da galeria').click();
    await (await galeria).setFiles(FOTO);
  };

  const detail = 'O arquivo é grande demais. Envie um de até 10 MB.';
  // The refusal lasts until `voltar` is called. Its text comes from the church, and the component
  // has to show it word for word.
  const voltar = igreja.disturb('POST /api/arquivos', { kind: 'refused', status: 413, detail });
  await escolher();
  await expect(peca.getByRole('alert')).toHaveText(detail);
  voltar();

  await escolher();
  const caminho = peca.getByText(/^\/api\/arquivos\/\w+\.png$/);
  await expect(caminho).toBeVisible();
  const guardada = await page.request.get((await caminho.textContent()) ?? '');
  // Compared byte by byte, so a photo that was scaled or encoded anew on its way would fail.
  expect(await guardada.body()).toEqual(readFileSync(FOTO));
});
