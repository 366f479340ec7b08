/*
 * Works through the appearance screen of one ministry in the browser and compares the page with
 * the row the running church holds. The first test changes colour, access and cover one after
 * another on that same row, so its steps depend on their order. The second opens the address as a
 * member and expects the ministry not to be read.
 */
import { abrir, botao, expect, segurar, test } from './support/test';

const TELA = '/ministries/gestao/aparencia?ministerio=min-jovens';
const foto = {
  name: 'capa.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
};

test('a leader changes colour, cover and access, and takes each back; what another leader did stays', async ({
  page,
  igreja,
}) => {
  const { ministerios } = igreja.church;
  const jovens = () => ministerios.get('min-jovens');
  const antes = jovens();
  // Clicks undo and waits for the answer. The text is an argument because undo answers differently
  // once somebody else has changed the value.
  const desfazer = async (resposta = 'Pronto, voltou como estava.') => {
    await botao(page, 'Desfazer').click();
    await expect(page.getByText(resposta)).toBeVisible();
  };
  await abrir(page, 'davi', TELA);

  await page.getByRole('radio', { name: 'Turquesa' }).click();
  igreja.disturb('PATCH /api/ministerios/*', { kind: 'half' }, { times: 1 });
  // The second tap saves nothing again, whose way back would lead nowhere.
  await botao(page, 'Salvar cor').dblclick();
  await expect(page.getByText('Cor do ministério salva.')).toBeVisible();
  expect(jovens()?.cor).toBe('#0f766e');
  await expect(botao(page, 'Salvar cor')).toBeDisabled();
  await desfazer();
  expect(jovens()?.cor).toBe(antes?.cor);

  // The picture arrives while the access is being saved: it waits, then is saved too.
  const capa = await segurar(page, '**/api/arquivos*');
  const acesso = await segurar(page, '**/api/ministerios/min-jovens');
  await page.getByRole('radio', { name: /Somente quem está vinculado/ }).click();
  // The file chooser is awaited before the click, and the upload's response before its release, or
  // either could come and go unseen.
  const escolha = page.waitForEvent('filechooser');
  await botao(page, 'Capa do app: escolher da galeria').click();
  await (await escolha).setFiles(foto);
  await botao(page, 'Salvar quem acessa').click();
  const chegou = page.waitForResponse('**/api/arquivos*');
  capa();
  await chegou;
  // The upload has been answered while the access save is still held, so the cover had to wait its
  // turn.
  acesso();
  await expect(page.getByText('Capa do app salva.')).toBeVisible();
  expect(jovens()).toMatchObject({ politica_recursos: 'vinculados' });
  expect(jovens()?.capa).not.toBe(antes?.capa);

  // A newer cover makes undo back off: the row must keep this address and not return to the one in
  // antes.
  ministerios.change('min-jovens', { capa: '/api/arquivos/de-outra-pessoa.jpg' });
  await desfazer('Outra pessoa mudou isto depois. O que ela mudou ficou.');
  expect(jovens()?.capa).toBe('/api/arquivos/de-outra-pessoa.jpg');
});

test('a member who opens the address by hand reads nothing', async ({ page, igreja }) => {
  await abrir(page, 'ana', TELA);
  await expect(page.getByText('Esta parte é de quem cuida deste ministério')).toBeVisible();
  expect(igreja.requests.filter(({ path }) => path === '/api/ministerios/min-jovens')).toEqual([]);
});
