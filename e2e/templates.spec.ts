/*
 * Drives the list of order-of-service templates and the sheet in which one is edited, as a leader
 * of min-louvor. The tests press through the sheet and compare the outcome with the church's own
 * rows, read by modelos and nomes. Many of them break or hold a request at a chosen moment, with
 * igreja.disturb or segurar, to see that nothing is doubled, lost or overwritten when the reply is
 * late or missing. The disturbance has to be in place before the press that sends the request.
 */
import type { Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { abrir, apertarAntes, botao, expect, segurar, test } from './support/test';

/**
 * Searching inside the sheet tells its messages apart from the same ones on the list behind it.
 */
const folha = (page: Page) => page.getByTestId('folha-do-modelo');

const abrirModelos = (page: Page) =>
  abrir(page, 'davi', '/ministries/gestao/modelos-de-roteiro?ministerio=min-louvor');

/**
 * In the order in which the church keeps them, unsorted, so the lists that the tests expect also
 * show where a row was added.
 */
const modelos = ({ church }: RunningChurch) => church.modelosDeRoteiro.rows();
const nomes = (igreja: RunningChurch) => modelos(igreja).map(({ nome }) => nome);

/**
 * Waits for the confirmation, since the rows are read right afterwards.
 */
async function desfazer(page: Page) {
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
}

test('a template is made, renamed, deleted and restored; a lost reply doubles none', async ({
  page,
  igreja,
}) => {
  // Less than a sheet with some moments is high.
  await page.setViewportSize({ width: 360, height: 600 });
  await abrirModelos(page);
  await botao(page, 'Novo modelo').click();
  await botao(page, 'Criar modelo').click();
  await expect(page.getByText('Dê um nome ao modelo.')).toBeVisible();
  await expect(page.getByText('Ponha pelo menos um momento.')).toBeVisible();

  // A space in front and capitals don't make a different name: this still clashes with Domingo.
  // The moment added next leaves the name as the only thing wrong.
  await page.getByLabel('Nome do modelo').fill(' DOMINGO');
  await botao(page, 'Novo momento').click();
  await page.getByLabel('Momento', { exact: true }).fill('Oração');
  await botao(page, 'Pôr no roteiro').click();
  await botao(page, 'Criar modelo').click();
  await expect(page.getByText('Já existe um modelo com esse nome.')).toBeVisible();

  // The church gets it, and neither its reply nor the reading after it comes through.
  await page.getByLabel('Nome do modelo').fill('Vigília');
  igreja.disturb('POST /api/ministerios/*', { kind: 'half' }, { times: 1 });
  // Without times it refuses every reading until semLer, the function it returns, is called.
  const semLer = igreja.disturb('GET /api/ministerios/*', { kind: 'refused', status: 503 });
  await botao(page, 'Criar modelo').click();
  await expect(folha(page).getByRole('alert')).toBeVisible();
  // The church has the template since the first press. This second one, with readings let through
  // again, must recognise it and not add another Vigília.
  await apertarAntes(botao(page, 'Criar modelo'), semLer);
  await expect(page.getByText('Vigília criado.')).toBeVisible();
  expect(nomes(igreja)).toEqual(['Domingo', 'Domingo de ceia', 'Vigília']);

  await page.getByRole('button', { name: 'Vigília, 1 momento · 5 min. Editar' }).click();
  await page.getByLabel('Nome do modelo').fill('Vigília de oração');
  // The reply makes no sense, yet the change has to be reported as saved.
  igreja.disturb('PUT /api/ministerios/*', { kind: 'nonsense' }, { times: 1 });
  await botao(page, 'Salvar').click();
  await expect(page.getByText('Vigília de oração salvo.')).toBeVisible();
  await desfazer(page);
  expect(nomes(igreja)).toContain('Vigília');

  await page.getByRole('button', { name: /^Domingo, / }).click();
  await botao(page, 'Apagar modelo').click();
  // Comes before the click, because Playwright scrolls to a button that it clicks. In a window 600
  // high the sheet itself has to bring the whole button into view.
  await expect(botao(page, 'Apagar')).toBeInViewport({ ratio: 1 });
  igreja.disturb('DELETE /api/ministerios/*', { kind: 'half' }, { times: 1 });
  await botao(page, 'Apagar').click();
  await expect(page.getByText('Domingo apagado.')).toBeVisible();
  expect(nomes(igreja)).toEqual(['Domingo de ceia', 'Vigília']);
  igreja.disturb('POST /api/ministerios/*', { kind: 'half' }, { times: 1 });
  await desfazer(page);
  await expect(page.getByRole('button', { name: /^Domingo, 5 momentos/ })).toBeVisible();
  // Domingo comes back last and once, although the reply to the restoring request was lost too.
  expect(nomes(igreja)).toEqual(['Domingo de ceia', 'Vigília', 'Domingo']);
});

test('a clone of the longest name says that it is one', async ({ page, igreja }) => {
  // The name has 60 characters. The ending " (cópia)" takes 8, so the clone keeps the first 52, up
  // to "San", and is 60 long again.
  const nome = 'Culto de celebração do aniversário da igreja com Santa Ceia!';
  igreja.church.modelosDeRoteiro.change('modelo-domingo', { nome });
  await abrirModelos(page);
  await botao(page, `Clonar ${nome}`).click();
  const copia = 'Culto de celebração do aniversário da igreja com San (cópia)';
  await expect(page.getByText(`${copia} criado.`)).toBeVisible();
  // The second place is skipped: it's Domingo de ceia, and the clone comes after it.
  const [original, , clone] = modelos(igreja);
  expect(clone?.nome).toBe(copia);
  expect(clone?.itens.map(({ titulo }) => titulo)).toEqual(
    original?.itens.map(({ titulo }) => titulo),
  );
  await desfazer(page);
  expect(nomes(igreja)).toEqual([nome, 'Domingo de ceia']);
});

test('two leaders change one template, and both changes stay; what is typed into a deleted one makes a new one', async ({
  page,
  igreja,
}) => {
  const { modelosDeRoteiro } = igreja.church;
  await abrirModelos(page);
  await page.getByRole('button', { name: /^Domingo, / }).click();
  // Kept while the sheet is already open, so the moment added to it below is one that the sheet
  // knows nothing of.
  const antes = modelosDeRoteiro.get('modelo-domingo')?.itens ?? [];
  const avisos = { ...antes[0], id: 'outro', titulo: 'Batismo' } as (typeof antes)[number];
  modelosDeRoteiro.change('modelo-domingo', { itens: [...antes, avisos] });

  await page.getByRole('button', { name: /^Boas-vindas\. .*Editar$/ }).click();
  await page.getByLabel('Momento', { exact: true }).fill('Recepção');
  await botao(page, 'Pronto').click();
  await botao(page, 'Salvar').click();
  await expect(page.getByText('Domingo salvo.')).toBeVisible();
  // A function, so that each check reads the template as it stands then.
  const titulos = () => modelosDeRoteiro.get('modelo-domingo')?.itens.map((item) => item.titulo);
  // The first title is this leader's change and the last is the other's. Saving the sheet's list
  // as it was would have dropped Batismo.
  expect(titulos()?.[0]).toBe('Recepção');
  expect(titulos()?.at(-1)).toBe('Batismo');

  await page.getByRole('button', { name: /^Domingo, / }).click();
  await page.getByRole('button', { name: /^Recepção\. .*Editar$/ }).click();
  await page.getByLabel('Momento', { exact: true }).fill('Acolhida');
  await botao(page, 'Pronto').click();
  modelosDeRoteiro.delete('modelo-domingo');
  await botao(page, 'Salvar').click();
  await expect(folha(page).getByText('Este modelo não existe mais.')).toBeVisible();
  // The same sheet now offers to create, with what was typed still in it.
  await botao(page, 'Criar modelo').click();
  await expect(folha(page)).toBeHidden();
  await expect(page.getByText('Domingo criado.')).toBeVisible();
  // Found by its name, since the old id was deleted with its template.
  const [novo] = modelosDeRoteiro.rows().filter(({ nome }) => nome === 'Domingo');
  expect(novo?.itens[0]?.titulo).toBe('Acolhida');
});

test('a failure goes with the sheet that it was about', async ({ page, igreja }) => {
  await abrirModelos(page);
  await page.getByRole('button', { name: /^Domingo, / }).click();
  igreja.disturb('PUT /api/ministerios/*', { kind: 'refused', status: 500 }, { times: 1 });
  await page.getByLabel('Nome do modelo').fill('Domingo à noite');
  await botao(page, 'Salvar').click();
  await expect(folha(page).getByRole('alert')).toBeVisible();
  await botao(page, 'Fechar').click();
  // The list can be used again before anything is checked for absence.
  await expect(botao(page, 'Novo modelo')).toBeEnabled();
  await expect(folha(page)).toHaveCount(0);
  // Looks at the whole page, so a failure that moved from the closed sheet to the list would be
  // caught too.
  await expect(page.getByRole('alert')).toHaveCount(0);
});

test('a save that ends late leaves the template that stands open since alone', async ({ page }) => {
  await abrirModelos(page);
  await page.getByRole('button', { name: /^Domingo, / }).click();
  await page.getByLabel('Nome do modelo').fill('Domingo à noite');
  // Keeps the first save on its way while its sheet is closed and another template is opened.
  const soltar = await segurar(page, '**/api/ministerios/min-louvor/modelos-de-roteiro/*');
  await botao(page, 'Salvar').click();
  await botao(page, 'Fechar').click();
  await expect(folha(page)).toBeHidden();

  await page.getByRole('button', { name: /^Domingo de ceia, / }).click();
  await page.getByLabel('Nome do modelo').fill('Santa Ceia');
  soltar();
  // The list lies behind the open sheet, where a search by role would pass over hidden buttons.
  // Once the new name is there, the late save has arrived, and only then do the checks below mean
  // anything.
  await expect(
    page.getByRole('button', { name: /^Domingo à noite, /, includeHidden: true }),
  ).toBeAttached();
  await expect(page.getByLabel('Nome do modelo')).toHaveValue('Santa Ceia');
  await expect(botao(page, 'Salvar')).toBeEnabled();
});

test('a save that turns out well late leaves the moment that is being typed since open', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrirModelos(page);
  await page.getByRole('button', { name: /^Domingo, / }).click();
  await page.getByLabel('Nome do modelo').fill('Manhã');
  igreja.disturb('PUT /api/ministerios/*', { kind: 'half' }, { times: 1 });
  // The reply to the save is lost, and readings are refused until semLer is called, apart from one
  // that is set up separately below. That keeps the failure on the sheet while the next moment is
  // typed.
  const semLer = igreja.disturb('GET /api/ministerios/*', { kind: 'refused', status: 503 });
  igreja.disturb('GET /api/ministerios/*', { kind: 'late', ms: 0 }, { times: 1 });
  await botao(page, 'Salvar').click();
  const falha = folha(page).getByRole('alert');
  await expect(falha).toBeVisible();
  await botao(page, 'Novo momento').click();
  const momento = page.getByLabel('Momento', { exact: true });
  await momento.fill('Batismo');
  semLer();
  // Each round moves the clock on by five seconds and gives the failure half a second to go. The
  // short timeout ends a round early, so that the clock moves again soon.
  await expect(async () => {
    await relogio.avancar(5_000);
    await expect(falha).toHaveCount(0, { timeout: 500 });
  }).toPass();
  await expect(momento).toHaveValue('Batismo');
  await botao(page, 'Pôr no roteiro').click();
  await botao(page, 'Salvar').click();
  await expect(page.getByText('Manhã salvo.')).toBeVisible();
  await desfazer(page);
  // The undo goes back past both saves: to the name from before the one whose reply was lost, and
  // to 5 moments, without Batismo.
  expect(modelos(igreja)[0]).toMatchObject({ nome: 'Domingo', itens: { length: 5 } });
});
