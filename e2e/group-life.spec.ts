/*
 * Works through the screens where davi manages the group `min-jovens`: banners, the daily verse,
 * cells, studies, prayer requests and testimonies. Most steps act through the page, wait for its
 * message and then look into `igreja.church`, since a message alone does not prove what was
 * stored. Replies are spoiled once with `igreja.disturb` to see that a repeated request makes no
 * second record. Direct changes to the store while a form is open stand for another leader, whose
 * fields must outlive both the save and its undo.
 */
import type { Page } from '@playwright/test';
import { abrir, botao, expect, test, titulo } from './support/test';

const tela = (secao: string) => `/ministries/gestao/${secao}?ministerio=min-jovens`;
/**
 * Returns only once the app confirms the undo, so callers can read the store straight afterwards.
 */
const desfazer = async (page: Page) => {
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
};
/**
 * Playwright accepts a file as name, type and bytes, so the upload needs nothing on disk.
 */
const foto = {
  name: 'capa.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
};

test('a banner is published once though its reply is lost, moved and taken back, edited beside another leader', async ({
  page,
  igreja,
}) => {
  const { banners } = igreja.church;
  // Sorted by `ordem`, so `at(-1)` is the banner shown last. `filter` has already made a new
  // array, which `sort` may reorder freely.
  const deles = () =>
    banners
      .rows()
      .filter(({ ministerio_id }) => ministerio_id === 'min-jovens')
      .sort((a, b) => a.ordem - b.ordem);
  const antes = deles().length;
  await abrir(page, 'davi', tela('banners'));
  await botao(page, 'Novo banner').click();
  // Pressed with no image chosen, the form must name what is missing and publish nothing; the
  // count further down would show an extra banner.
  await botao(page, 'Publicar banner').click();
  await expect(page.getByText('Escolha a imagem do banner.')).toBeVisible();
  // The wait begins before the click and is awaited after it; begun later, it could miss the
  // event.
  const escolha = page.waitForEvent('filechooser');
  await botao(page, 'Escolher da galeria').click();
  await (await escolha).setFiles(foto);
  await expect(botao(page, 'Trocar pela galeria')).toBeVisible();
  await page.getByLabel('Título', { exact: true }).fill('Acampamento');
  igreja.disturb('POST /api/ministerio-banners', { kind: 'half' }, { times: 1 });
  await botao(page, 'Publicar banner').click();
  await expect(page.getByText('Banner publicado no app.')).toBeVisible();
  // One more than before, and not two, although the first POST got no proper reply.
  expect(deles()).toHaveLength(antes + 1);
  expect(deles().at(-1)?.titulo).toBe('Acampamento');

  await botao(page, 'Subir o banner Acampamento').click();
  await expect(page.getByText('Banner subiu na ordem.')).toBeVisible();
  // A new banner starts at the end, so one step up makes it the last but one, and undo makes it
  // last again.
  expect(deles().at(-2)?.titulo).toBe('Acampamento');
  await desfazer(page);
  expect(deles().at(-1)?.titulo).toBe('Acampamento');

  await botao(page, 'Editar o banner Acampamento').click();
  // The form was opened before this subtitle existed. If saving sent every field the form had
  // read, the old subtitle would overwrite it.
  banners.change(deles().at(-1)?.id ?? '', { subtitulo: 'De sexta a domingo' });
  await page.getByLabel('Título', { exact: true }).fill('Acampamento 2027');
  await botao(page, 'Salvar alterações').click();
  await expect(page.getByText('Banner atualizado no app.')).toBeVisible();
  expect(deles().at(-1)).toMatchObject({
    titulo: 'Acampamento 2027',
    subtitulo: 'De sexta a domingo',
  });
});

test('tomorrow’s verse is scheduled, deleted and brought back as it was', async ({
  page,
  igreja,
}) => {
  const guardados = () => igreja.church.versiculos.rows().map(({ referencia }) => referencia);
  await abrir(page, 'davi', tela('versiculo'));
  await botao(page, 'Publicar o de hoje').click();
  await botao(page, 'Publicar').click();
  await expect(page.getByText('Escreva o texto do versículo.')).toBeVisible();
  await page.getByLabel('Referência').fill('Rute 1:16');
  await page.getByLabel('Texto', { exact: true }).fill('Aonde quer que fores, irei eu.');
  // The first answer is unreadable, yet the verse may be stored just once, as the count below
  // checks.
  igreja.disturb('POST /api/versiculos-dia', { kind: 'nonsense' }, { times: 1 });
  await botao(page, 'Publicar').click();
  await expect(page.getByText('Versículo publicado.')).toBeVisible();
  // With today's verse in place, the same screen offers tomorrow's instead.
  await expect(botao(page, 'Agendar o de amanhã')).toBeVisible();
  expect(guardados().filter((um) => um === 'Rute 1:16')).toHaveLength(1);

  await botao(page, 'Apagar o versículo Rute 1:16').click();
  await botao(page, 'Apagar').click();
  await expect(page.getByText('Versículo apagado.')).toBeVisible();
  await desfazer(page);
  expect(guardados()).toContain('Rute 1:16');
});

test('two leaders edit one cell, and both changes stay; who may not see its people sends none', async ({
  page,
  igreja,
}) => {
  const { celulas } = igreja.church;
  const [celula] = celulas.rows().filter(({ ministerio_id }) => ministerio_id === 'min-jovens');
  // Stops with a clear message if the group has no cell, and lets TypeScript treat `celula` as
  // present from here on.
  if (!celula) throw new Error('no cell');
  await abrir(page, 'davi', tela('celulas'));
  await botao(page, `Editar a célula ${celula.nome}`).click();
  celulas.change(celula.id, { bairro: 'Vila Nova' });
  await page.getByLabel('Nome', { exact: true }).fill('Célula da Praça');
  await botao(page, 'Salvar célula').click();
  await expect(page.getByText('Célula salva.')).toBeVisible();
  // The save carries the new name, keeps the other leader's district, and must leave
  // `zarovav_pessoa_ids` as it was, not emptied, when the leader cannot see those people.
  expect(celulas.get(celula.id)).toMatchObject({
    nome: 'Célula da Praça',
    bairro: 'Vila Nova',
    zarovav_pessoa_ids: celula.zarovav_pessoa_ids,
  });
  await desfazer(page);
  // Only the name goes back. Bairro was not part of this leader's change, so undo has no claim on
  // it.
  expect(celulas.get(celula.id)).toMatchObject({ nome: celula.nome, bairro: 'Vila Nova' });
});

test('a cell that met on no day has none again once its first one is taken back', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', tela('celulas'));
  await botao(page, /^Editar a célula Célula da Serra/).click();
  await page.getByRole('radio', { name: 'Quinta' }).click();
  await botao(page, 'Hora').click();
  // The time the picker proposes is accepted as it is; the test is about the day.
  await botao(page, 'OK').click();
  await botao(page, 'Salvar célula').click();
  await expect(page.getByText('Célula salva.')).toBeVisible();
  expect(igreja.church.celulas.get('celula-serra')?.dia_semana).toBe(4);
  await desfazer(page);
  // Quinta was stored as 4. Undo must write null again, since leaving the field out of the request
  // could keep the 4.
  expect(igreja.church.celulas.get('celula-serra')?.dia_semana).toBeNull();
});

test('studies, prayer requests and testimonies are kept in order', async ({ page, igreja }) => {
  await abrir(page, 'davi', tela('estudos'));
  await botao(page, 'Novo estudo').click();
  await page.getByLabel('Título', { exact: true }).fill('Rute');
  igreja.disturb('POST /api/estudos', { kind: 'half' }, { times: 1 });
  await botao(page, 'Criar estudo').click();
  await expect(page.getByText('Estudo criado.')).toBeVisible();
  expect(igreja.church.estudos.rows().filter(({ titulo }) => titulo === 'Rute')).toHaveLength(1);
  await botao(page, 'Marcar Rute como atual').click();
  await expect(page.getByText('Rute é o estudo atual.')).toBeVisible();
  await desfazer(page);
  // The button to mark the study is there only while it is not the current one, so its return
  // shows that the undo worked.
  await expect(botao(page, 'Marcar Rute como atual')).toBeVisible();

  await page.goto(tela('oracao'));
  await expect(page.getByText(/^Anônimo · /).first()).toBeVisible();
  // The last one goes to the top of a long page, and the page with it.
  await botao(page, 'Destacar').last().click();
  await expect(page.getByText('Pedido em destaque.')).toBeInViewport();
  await page.goto(tela('testemunhos'));
  await botao(page, /^Apagar o testemunho de /)
    .first()
    .click();
  await botao(page, 'Apagar').click();
  await expect(page.getByText('Testemunho apagado.')).toBeVisible();
});

test('a study whose name is corrected after a lost reply stands there once, as corrected', async ({
  page,
  igreja,
}) => {
  // Matches both the first name and the corrected one, so a duplicate under either would show up
  // in the list.
  const novos = () =>
    igreja.church.estudos.rows().flatMap(({ titulo }) => (/^Rute/.test(titulo) ? titulo : []));
  await abrir(page, 'davi', tela('estudos'));
  await botao(page, 'Novo estudo').click();
  const nome = page.getByLabel('Título', { exact: true });
  await nome.fill('Rute e Noemi');
  igreja.disturb('POST /api/estudos', { kind: 'half' }, { times: 1 });
  // Nor can the list be read once it has arrived.
  let semLinha = true;
  // Decided anew for each request: the list can be read while no such study is stored, and fails
  // from the moment it is, until `semLinha` is cleared.
  await page.route('**/api/estudos?*', (route) =>
    semLinha && novos().length > 0 ? route.abort() : route.continue(),
  );
  await botao(page, 'Criar estudo').click();
  await expect(page.getByText(/^Falha de conexão/)).toBeVisible();
  // The church already has the study under its first name while the form reports a failure. The
  // next press must therefore correct that record and not add another.
  expect(novos()).toEqual(['Rute e Noemi']);
  await nome.fill('Rute');
  semLinha = false;
  // By now it has been found again, and must not close the form over the correction.
  await page.waitForTimeout(4000);
  await botao(page, 'Criar estudo').click();
  await expect(page.getByText('Estudo criado.')).toBeVisible();
  expect(novos()).toEqual(['Rute']);
});

test('who doesn’t lead reads nobody’s prayer requests', async ({ page, igreja }) => {
  await abrir(page, 'ana', tela('oracao'));
  await expect(titulo(page, 'Esta parte é de quem cuida deste ministério')).toBeVisible();
  // The heading is awaited first, so the app has already decided what to show; hiding requests it
  // had fetched anyway would not be enough.
  expect(igreja.requests.some(({ path }) => path === '/api/pedidos-oracao')).toBe(false);
});
