/*
 * Drives the page of a ministry's song folder in a browser, mostly as the leader davi. Clicks go
 * through the app, while `igreja.church.pastas` gives the stored folder behind it: the tests read
 * it to see what was really saved and write to it to play a second leader. Replies are lost or
 * held back with `igreja.disturb`, `page.route` and `segurar`, so that repeated presses, undo and
 * late answers meet a folder that has already changed. Within a test the order of steps matters,
 * as each starts from the folder the last one left.
 */
import type { Page } from '@playwright/test';
import { abrir, botao, expect, segurar, test, titulo } from './support/test';

/**
 * The last argument goes into the query as it stands: `pasta=pasta-ceia` opens a folder, `nova=1`
 * starts a new one.
 */
const abrirPasta = (page: Page, quem: string, pasta: string) =>
  abrir(page, quem, `/ministries/pasta?ministerio=min-louvor&${pasta}`);

test('a folder is filled, put in order and deleted, each step taken back, beside another leader', async ({
  page,
  igreja,
}) => {
  const { pastas } = igreja.church;
  // Reads the stored order, hidden songs included, with `musica-3` shortened to '3'. A folder that
  // is gone gives undefined.
  const guardadas = () =>
    pastas.get('pasta-ceia')?.itens.map(({ musica_id }) => musica_id.replace('musica-', ''));
  // The message has to be awaited, because `guardadas()` looks at the store just once and does not
  // retry.
  const desfazer = async () => {
    await botao(page, 'Desfazer').click();
    await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  };
  // One of its songs lies in the trash: nobody sees it here, and it keeps its place.
  igreja.church.musicas.change('musica-6', { na_lixeira: true });
  await abrirPasta(page, 'davi', 'pasta=pasta-ceia');
  await expect(page.getByText('2 músicas', { exact: true })).toBeVisible();

  // Another leader's song, which this phone has not read.
  const { itens = [] } = pastas.get('pasta-ceia') ?? {};
  // The store now holds 3, 6, 39, 50 while the page has read only the first three. A save that
  // sent the page's own list would drop 50.
  pastas.change('pasta-ceia', { itens: [...itens, { musica_id: 'musica-50', versao_id: null }] });

  await botao(page, '+ Músicas').click();
  await page.getByRole('textbox', { name: 'Buscar música ou artista' }).fill('lamparina');
  await page.getByRole('checkbox', { name: /^Lamparina/ }).click();
  await page.getByRole('textbox', { name: 'Buscar música ou artista' }).fill('ponte');
  await page.getByRole('checkbox', { name: /^Ponte/ }).click();
  await botao(page, 'Adicionar 2 músicas').click();
  await expect(page.getByText('2 músicas adicionadas.')).toBeVisible();
  expect(guardadas()).toEqual(['3', '6', '39', '50', '8', '34']);
  await desfazer();
  // Undo takes out 8 and 34 alone. Putting back the list the page first read would lose 50.
  expect(guardadas()).toEqual(['3', '6', '39', '50']);

  await botao(page, 'Organizar').click();
  await botao(page, 'Subir Vem Sentar à Mesa').click();
  await expect(page.getByText('Vem Sentar à Mesa subiu.')).toBeVisible();
  // 39 has passed 3. Where the hidden 6 ends up between them is left open here, but the undo below
  // must restore the whole order, 6 included.
  expect(guardadas()?.filter((id) => id !== '6')).toEqual(['39', '3', '50']);
  await desfazer();
  expect(guardadas()).toEqual(['3', '6', '39', '50']);

  // The reply to this one is lost.
  igreja.disturb('PUT /api/ministerios/*', { kind: 'half' }, { times: 1 });
  await botao(page, 'Tirar O Pão que Repartimos da pasta').click();
  await botao(page, 'Tirar').click();
  await expect(page.getByText('O Pão que Repartimos saiu da pasta.')).toBeVisible();
  expect(guardadas()).toEqual(['6', '39', '50']);
  await desfazer();
  expect(guardadas()?.filter((id) => id !== '6')).toEqual(['3', '39', '50']);

  await botao(page, 'Editar').click();
  await page.getByRole('textbox', { name: 'Nome' }).fill('  Santa Ceia ');
  // Written by the other leader while this form is open.
  pastas.change('pasta-ceia', { descricao: 'Também na Páscoa' });
  await botao(page, 'Salvar').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(titulo(page, 'Santa Ceia')).toBeVisible();
  // Undo gives back the old name only. The description written meanwhile must stay, so the earlier
  // folder may not be restored whole.
  await desfazer();
  await expect(titulo(page, 'Ceia')).toBeVisible();
  await expect(page.getByText('Também na Páscoa')).toBeVisible();

  await botao(page, 'Editar').click();
  await botao(page, 'Apagar pasta').click();
  await botao(page, 'Apagar').click();
  await expect(page.getByText('Ceia apagada.')).toBeVisible();
  expect(pastas.get('pasta-ceia')).toBeUndefined();
  await botao(page, 'Desfazer').click();
  await expect(titulo(page, 'Ceia')).toBeVisible();
  // The three are 3, 39 and 50; song 6 is still in the trash and is not counted.
  await expect(page.getByText('3 músicas', { exact: true })).toBeVisible();
  // A reload drops what the page held in memory, so the heading has to come from a folder that was
  // read again.
  await page.reload();
  await expect(titulo(page, 'Ceia')).toBeVisible();
});

test('a new folder is one, though its reply is lost and the button pressed twice', async ({
  page,
  igreja,
}) => {
  await abrirPasta(page, 'davi', 'nova=1');
  igreja.disturb('POST /api/ministerios/*', { kind: 'half' }, { times: 1 });
  // The form must stop this press by itself: a request sent without a name would use up the one
  // lost reply meant for the real attempt.
  await botao(page, 'Criar pasta').click();
  await expect(page.getByText('Dê um nome à pasta.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Nome' }).fill('Batismo');
  // Both clicks run in a single call inside the page, so the second comes before any reply to the
  // first. Two Playwright clicks would leave time between them.
  await botao(page, 'Criar pasta').evaluate((toque: HTMLElement) => {
    toque.click();
    toque.click();
  });
  await expect(titulo(page, 'Batismo')).toBeVisible();
  await expect(titulo(page, 'Pasta vazia')).toBeVisible();
  expect(igreja.church.pastas.rows().filter(({ nome }) => nome === 'Batismo')).toHaveLength(1);
});

test('a song taken out and one put in on a line that went: pressed again it is done, and can be taken back', async ({
  page,
  igreja,
}) => {
  const guardadas = () =>
    igreja.church.pastas.get('pasta-ceia')?.itens.map(({ musica_id }) => musica_id);
  const antes = guardadas() ?? [];
  await abrirPasta(page, 'davi', 'pasta=pasta-ceia');
  /** The change arrives; then neither its answer nor a reading gets through. With the line back it is pressed again. */
  const semLinhaDepois = async (mudar: () => Promise<void>, ficam: number) => {
    let caiu = false;
    // Until the first PUT, other requests pass. That PUT is fetched before it is aborted, so the
    // church takes the change while the page sees a failure. From then on whatever matches is
    // aborted, readings too.
    await page.route('**/repertorio**', async (route) => {
      if (!caiu && route.request().method() !== 'PUT') return route.continue();
      if (!caiu) await route.fetch();
      caiu = true;
      await route.abort();
    });
    await mudar();
    await expect(page.getByText(/^Falha de conexão/).first()).toBeVisible();
    // The folder starts with three songs, so 2 are left after the removal and 4 after the
    // addition, although the page reports a failure.
    expect(guardadas()).toHaveLength(ficam);
    // By itself the app would find out too, and leave nothing to press.
    const soltar = await segurar(page, '**/api/**');
    // The requests are already being held when this route is lifted. The other way round, a
    // reading could slip through in between.
    await page.unroute('**/repertorio**');
    await mudar();
    soltar();
  };
  const desfazer = async () => {
    await botao(page, 'Desfazer').click();
    await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
    // The second press found its change already made, yet undo must still know the order from
    // before the first one.
    expect(guardadas()).toEqual(antes);
  };

  await botao(page, 'Organizar').click();
  const tirar = async () => {
    await botao(page, 'Tirar Mesa Posta da pasta').click();
    await botao(page, 'Tirar').click();
  };
  await semLinhaDepois(tirar, 2);
  await expect(page.getByText('Mesa Posta saiu da pasta.')).toBeVisible();
  await desfazer();

  await botao(page, '+ Músicas').click();
  await page.getByRole('checkbox', { name: /^Aprendiz/ }).click();
  // The tick from the first attempt is still set, so pressing the button is enough to repeat it; a
  // removal has to answer its question again.
  const adicionar = () => botao(page, 'Adicionar 1 música').click();
  await semLinhaDepois(adicionar, 4);
  await expect(page.getByText('1 música adicionada.')).toBeVisible();
  await desfazer();
});

test('a folder and a song that are deleted with two taps can still be brought back', async ({
  page,
}) => {
  const apagar = async (pergunta: string, sim: string, nome: string) => {
    await botao(page, pergunta).click();
    await botao(page, sim).evaluate((toque: HTMLElement) => {
      toque.click();
      toque.click();
    });
    await botao(page, 'Desfazer').click();
    await expect(titulo(page, nome)).toBeVisible();
  };
  await abrirPasta(page, 'davi', 'pasta=pasta-ceia');
  await botao(page, 'Editar').click();
  await apagar('Apagar pasta', 'Apagar', 'Ceia');
  // The song is opened from the folder's own list, which works only once the folder has been
  // brought back.
  await botao(page, /O Pão que Repartimos/).click();
  await apagar('Excluir música', 'Excluir', 'O Pão que Repartimos');
});

test('members look into folders and change nothing', async ({ page }) => {
  await abrirPasta(page, 'ana', 'pasta=pasta-ensaiar');
  // The song is awaited first, because a count of 0 would also be met by a page that has not
  // loaded yet.
  await expect(botao(page, /Luz na Varanda/)).toBeVisible();
  for (const name of ['+ Músicas', 'Organizar', 'Editar']) {
    await expect(botao(page, name)).toHaveCount(0);
  }
  // The folder has chosen this version.
  await botao(page, /Luz na Varanda/).click();
  await expect(page.getByRole('radio', { name: 'Acústica · D' })).toBeChecked();
  await page.goto('/ministries/pasta?ministerio=min-louvor&nova=1');
  await expect(titulo(page, 'Só a liderança cria pastas')).toBeVisible();
  await page.goto('/ministries/pasta?ministerio=min-louvor&pasta=nenhuma');
  await expect(titulo(page, 'Pasta não encontrada')).toBeVisible();
});

test('a folder renamed late leaves the songs that are being chosen since alone', async ({
  page,
}) => {
  await abrirPasta(page, 'davi', 'pasta=pasta-ceia');
  await botao(page, 'Editar').click();
  await page.getByLabel('Nome', { exact: true }).fill('Ceia de domingo');
  const soltar = await segurar(page, '**/api/ministerios/min-louvor/repertorio/pastas/*');
  await botao(page, 'Salvar').click();
  await botao(page, 'Fechar').click();

  await botao(page, '+ Músicas').click();
  await page.getByRole('textbox', { name: 'Buscar música ou artista' }).fill('lamparina');
  await page.getByRole('checkbox', { name: /^Lamparina/ }).click();
  soltar();
  // The new name shows that the late reply has arrived. Only after that does the count of one
  // chosen song prove that the reply left the choice alone.
  await expect(page.getByText('Adicionar em Ceia de domingo')).toBeVisible();
  await expect(botao(page, 'Adicionar 1 música')).toBeEnabled();
});
