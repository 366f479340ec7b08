/*
 * Works on the songs of one ministry as a leader does, including their folders, classifications,
 * templates and trash. A test opens a screen with abrirTela, acts through labels and names, and
 * often compares the screen with igreja.church, the data held by the server. Trouble is staged in
 * two places: igreja.disturb changes how the server answers, while segurar and page.route hold or
 * cut requests in the browser. These stay in force until they are lifted, unless times limits
 * them. Some tests also change the church's data after the page has read it, so the order of
 * reading, changing and saving matters there.
 */
import type { Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { aba, abrir, botao, expect, segurar, test } from './support/test';

const REPERTORIO = '/api/ministerios/min-louvor/repertorio';

const campo = (page: Page, name: string) => page.getByLabel(name, { exact: true });
const aviso = (page: Page, texto: string) => page.getByRole('alert').filter({ hasText: texto });

/**
 * The ministry is appended as it stands, so tela has to end in '?' or '&':
 * 'musica?musica=musica-30&' becomes '/ministries/musica?musica=musica-30&ministerio=min-louvor'.
 */
const abrirTela = (page: Page, tela: string, quem = 'davi') =>
  abrir(page, quem, `/ministries/${tela}ministerio=min-louvor`);

/**
 * Both clicks happen inside one call in the browser, with nothing awaited between them. Two
 * Playwright clicks would each wait until the button can be pressed, and a button disabled after
 * the first tap would hide a double submission.
 */
const tocarDuasVezes = (page: Page, name: string) =>
  botao(page, name).evaluate((toque: HTMLElement) => {
    toque.click();
    toque.click();
  });

/**
 * Counts by prefix, so addresses below the repertoire, such as its musicas, are included.
 */
const chamadas = ({ requests }: RunningChurch, metodo: string) =>
  requests.filter(({ method, path }) => method === metodo && path.startsWith(REPERTORIO)).length;

/**
 * Returns a list and not the first hit, so that a duplicate shows up in the comparison.
 */
const comTitulo = ({ church }: RunningChurch, titulo: string) =>
  church.musicas.rows().filter((musica) => musica.titulo === titulo);

test('an editor that couldn’t read the song says that it tries again', async ({ page, igreja }) => {
  await abrirTela(page, 'musica?musica=musica-30&');
  // The song page has to be there before the repertoire is refused, or the failure would strike
  // this page instead of the editor.
  await expect(botao(page, 'Editar música')).toBeVisible();
  const semRepertorio = igreja.disturb(`GET ${REPERTORIO}`, { kind: 'refused', status: 500 });
  await botao(page, 'Editar música').click();
  await expect(aviso(page, 'Não foi possível carregar')).toBeVisible();
  // Requests are held before the refusal is lifted. The other way round, one could get through in
  // between and the loading text might be gone before it is looked at.
  const soltar = await segurar(page, '**/api/**');
  semRepertorio();
  await botao(page, 'Tentar de novo').click();
  await expect(page.getByText('Carregando…')).toBeVisible();
  await expect(aviso(page, 'Não foi possível carregar')).toHaveCount(0);
  soltar();
  await expect(campo(page, 'Título *')).toBeVisible();
});

test('a song found online becomes one song, with two taps and a lost answer', async ({
  page,
  igreja,
  internet,
}) => {
  await abrirTela(page, 'musica-editar?');
  // One refusal is enough: it meets the search set off by typing, and the Enter below repeats the
  // search with success.
  igreja.disturb(`GET ${REPERTORIO}/busca`, { kind: 'refused', status: 502 }, { times: 1 });
  // Sends a key event for each character, where fill would set the value in one go. The missing
  // til in 'manha' must not keep 'Manhã de Graça' from being found.
  await campo(page, 'Buscar música no Deezer').pressSequentially('manha graça');
  await expect(page.getByText(/^A busca não respondeu agora/)).toBeVisible();
  await page.keyboard.press('Enter');
  await botao(page, 'Ouvir prévia de Manhã de Graça').click();
  await botao(page, 'Ouvir prévia de Manhã de Graça (Ao Vivo)').click();
  // Starting the second preview stops the first: one stop button remains, and the first song
  // offers its preview again.
  await expect(botao(page, 'Parar prévia')).toHaveCount(1);
  await expect(botao(page, 'Ouvir prévia de Manhã de Graça')).toBeVisible();
  await expect(botao(page, 'Parar prévia'), 'it ends by itself').toHaveCount(0);
  // The buttons alone would not prove that sound was fetched, so a visited .wav address is looked
  // for too.
  expect(internet.visited.filter((endereco) => endereco.endsWith('.wav')).length).toBeGreaterThan(
    0,
  );

  await botao(page, /^Manhã de Graça, /).click();
  await expect(page.getByText('Preenchido pelo Deezer · confira o tom')).toBeVisible();
  await botao(page, 'Usar Manhã de Graça (simplificada), de Grupo Alvorecer').click();
  await botao(page, 'Escolher o tom').click();
  await page.getByRole('radio', { name: 'Tom D', exact: true }).click();
  // The answer is unusable although the song gets stored, as the checks below show. The app has to
  // arrive at the song without a second POST, in spite of the two taps.
  igreja.disturb(`POST ${REPERTORIO}/musicas`, { kind: 'nonsense' }, { times: 1 });
  await tocarDuasVezes(page, 'Cadastrar música');

  await expect(page).toHaveURL(/\/ministries\/musica\?/);
  await expect(page.getByText('Manhã de Graça').first()).toBeVisible();
  expect(chamadas(igreja, 'POST')).toBe(1);
  // The array has one element, so a second song of this title would fail. The version joins three
  // sources: the details found online, the simplified chords chosen from the list, and the key D
  // picked by hand.
  expect(comTitulo(igreja, 'Manhã de Graça')).toMatchObject([
    {
      artista: 'Grupo Alvorecer',
      album: 'Manhãs',
      versoes: [
        {
          nome: 'Original',
          tom: 'D',
          bpm: 118,
          duracao_segundos: 248,
          cifra: 'https://cifras.orvu.example/manha-de-graca-simples',
        },
      ],
    },
  ]);
});

test('a song typed by hand stays one song while its new classification is refused', async ({
  page,
  igreja,
}) => {
  await abrirTela(page, 'musica-editar?');
  await campo(page, 'Buscar música no Deezer').fill('coração');
  // What this tap brings comes late, into a form that is in use by then.
  const soltar = await segurar(page, '**/repertorio/busca/105');
  await botao(page, /^Coração de Barro, /).click();
  // From here the form belongs to the person typing. The held details of 'Coração de Barro' are
  // released after the title is filled in and must not replace 'Porto Seguro'.
  await botao(page, 'Não achou? Preencher à mão').click();
  await campo(page, 'Título *').fill('Porto Seguro');
  soltar();
  await botao(page, 'Cadastrar música').click();
  // The missing artist is reported twice, once for the form and once at the field.
  await expect(aviso(page, 'Confira os campos marcados.')).toBeVisible();
  await expect(aviso(page, 'Escreva o artista.')).toBeVisible();
  await campo(page, 'Artista *').fill('Coral da Vila');
  await campo(page, 'Nova classificação').fill('Batismo');
  await botao(page, 'Adicionar classificação').click();
  await expect(page.getByRole('checkbox', { name: 'Batismo' })).toBeChecked();
  // Another leader's, which this phone has not read.
  igreja.church.classificacoes.put({ id: 'min-louvor', nomes: ['Adoração', 'Páscoa'] });

  const semLista = igreja.disturb(`PUT ${REPERTORIO}/classificacoes`, {
    kind: 'refused',
    status: 403,
    detail: 'Agora não.',
  });
  // The song itself is stored while the list of classifications is refused, so the form stays open
  // with half of its work done.
  await tocarDuasVezes(page, 'Cadastrar música');
  await expect(aviso(page, 'Agora não.')).toBeVisible();
  // The ids are kept from the first attempt: the second save has to update this song and its
  // version, not create others. If nothing had been stored, they would be undefined and the
  // comparison below would fail.
  const [primeira] = comTitulo(igreja, 'Porto Seguro');
  semLista();
  await botao(page, 'Cadastrar música').click();
  await expect(page).toHaveURL(/\/ministries\/musica\?/);
  expect(comTitulo(igreja, 'Porto Seguro')).toMatchObject([
    { id: primeira?.id, versoes: [{ id: primeira?.versoes[0]?.id, classificacoes: ['Batismo'] }] },
  ]);
  // The new name is added to the list as the church has it now. Sending the list this phone had
  // read would wipe out 'Páscoa'.
  expect(igreja.church.classificacoes.get('min-louvor')?.nomes).toEqual([
    'Adoração',
    'Páscoa',
    'Batismo',
  ]);
});

test('of two leaders who edit a song one after the other, neither loses anything', async ({
  page,
  igreja,
}) => {
  const { musicas } = igreja.church;
  await abrirTela(page, 'musica?musica=musica-0&');
  await botao(page, 'Editar música').waitFor();
  const [original, acustica] = musicas.get('musica-0')?.versoes ?? [];
  // Stops early if the sample song lacks two versions, and lets TypeScript treat both as defined
  // from here on.
  if (!original || !acustica) throw new Error('Two versions were expected.');
  // Saved since this phone has read the song …
  musicas.change('musica-0', { versoes: [{ ...original, tom: 'E' }, acustica] });
  await botao(page, 'Editar música').click();
  // Key E was stored after the song page was read, so seeing it proves that the form starts from a
  // fresh reading.
  await expect(botao(page, 'Tom E. Trocar')).toBeVisible();
  // … and once more while its form is open.
  musicas.change('musica-0', { observacao: 'Começa com o violão.' });
  await campo(page, 'Álbum').fill('Ao Vivo no Salão');
  await botao(page, /^Versão 2: Acústica/).click();
  await botao(page, 'Remover').click();
  // The confirmation has a button of the same name as the one that opened it; last() takes the
  // later one in the page.
  await botao(page, 'Remover').last().click();
  await expect(page.getByText('Versão Acústica removida.')).toBeVisible();
  await botao(page, 'Desfazer').click();
  await expect(botao(page, /^Versão 2: Acústica/)).toBeVisible();
  // It lies in the trash for a moment: what was typed waits for it.
  musicas.change('musica-0', { na_lixeira: true });
  await botao(page, 'Salvar música').click();
  // The refusal must leave the form open with its content, since the same button is pressed again
  // once the song is out of the trash.
  await expect(page.getByText(/^Outra pessoa excluiu esta música\./)).toBeVisible();
  musicas.change('musica-0', { na_lixeira: false });
  await botao(page, 'Salvar música').click();
  await expect(botao(page, 'Editar música')).toBeVisible();
  // Changes from both sides survive: the album typed here, and the key and the note stored
  // meanwhile. The version that was removed and brought back keeps its id.
  expect(musicas.get('musica-0')).toMatchObject({
    album: 'Ao Vivo no Salão',
    observacao: 'Começa com o violão.',
    versoes: [
      { id: original.id, tom: 'E' },
      { id: acustica.id, tom: acustica.tom },
    ],
  });
});

/**
 * Each row holds the start of the address, the taps that open the form, the field to type in, the
 * save button and the end of the address that is written to. An empty list of taps means that the
 * form is open on arrival. The constant assertion keeps each row a tuple, so its parts have their
 * own types when taken apart.
 */
const FORMULARIOS = [
  ['musica-editar?musica=musica-0&', [], 'Observações da música', 'Salvar música', 'musicas/*'],
  ['pasta?pasta=pasta-ceia&', ['Editar'], 'Descrição (opcional)', 'Salvar', 'pastas/*'],
  ['gestao/classificacoes?', [/^Ceia, /], 'Nome', 'Salvar', 'classificacoes'],
  [
    'gestao/modelos-de-roteiro?',
    [/^Domingo, /],
    'Nome do modelo',
    'Salvar',
    'modelos-de-roteiro/*',
  ],
] as const;

test('nothing is typed into a song, folder, classification or template that is being saved: it would be lost', async ({
  page,
}) => {
  await abrirTela(page, 'musica?musica=musica-0&');
  for (const [tela, passos, nome, salvar, endereco] of FORMULARIOS) {
    await page.goto(`/ministries/${tela}ministerio=min-louvor`);
    for (const passo of passos) await botao(page, passo).click();
    await campo(page, nome).fill(`Com ${nome}`);
    // Holding the request keeps the form in its saving state; otherwise the answer could arrive
    // before the field is checked.
    const soltar = await segurar(page, `**/api/ministerios/min-louvor/**/${endereco}`);
    await botao(page, salvar).click();
    await expect(campo(page, nome)).not.toBeEditable();
    soltar();
    // The form has to close before the next round moves to another address, which could cut off
    // the save.
    await expect(campo(page, nome)).toHaveCount(0);
  }
});

test('what is being deleted can’t be saved any more: its "Desfazer" would go with the refusal', async ({
  page,
}) => {
  await abrirTela(page, 'musica?musica=musica-0&');
  for (const [tela, passos, nome, , endereco] of FORMULARIOS) {
    // Leaves out the song form, the one row without taps.
    if (passos.length === 0) continue;
    await page.goto(`/ministries/${tela}ministerio=min-louvor`);
    for (const passo of passos) await botao(page, passo).click();
    await campo(page, nome).fill(`Com ${nome}`);
    await botao(page, /^Apagar /).click();
    // Deleting goes to the same address as saving, so the pattern of the row serves here too.
    const soltar = await segurar(page, `**/api/ministerios/min-louvor/**/${endereco}`);
    await botao(page, 'Apagar').click();
    await expect(botao(page, 'Salvar')).toBeDisabled();
    soltar();
    await expect(botao(page, 'Desfazer')).toBeVisible();
  }
});

test('a classification of forty songs gets its new name although the line goes half-way, and its old one back', async ({
  page,
  igreja,
}) => {
  // Reads the church anew at each call. A song counts once, however many of its versions carry the
  // name.
  const com = (nome: string) =>
    igreja.church.musicas
      .rows()
      .filter(({ versoes }) => versoes.some(({ classificacoes }) => classificacoes.includes(nome)));
  // A deep copy, so that the comparison at the end can't follow changes made to the stored songs.
  const antes = structuredClone(com('Congregacional'));
  expect(antes).toHaveLength(40);
  await abrirTela(page, 'gestao/classificacoes?');
  await botao(page, 'Congregacional, 40 músicas. Editar').click();
  await campo(page, 'Nome').fill('Povo todo');
  let gravadas = 0;
  // The first 18 PUTs pass. The 19th raises the count to 19 and is cut off, and so is each later
  // request to the repertoire, readings included.
  await page.route(`**${REPERTORIO}**`, (route) => {
    if (route.request().method() === 'PUT') gravadas += 1;
    return gravadas > 18 ? route.abort() : route.continue();
  });
  await botao(page, 'Salvar').click();
  await expect(aviso(page, 'Falha de conexão')).toBeVisible();
  // All 18 writes that passed were songs, leaving 40 - 18 = 22 with the old name. The list of
  // names therefore isn't written before them.
  expect([com('Povo todo').length, com('Congregacional').length]).toEqual([18, 22]);

  await page.unroute(`**${REPERTORIO}**`);
  await botao(page, 'Salvar').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The second save handles the remaining 22, yet the notice speaks of all 40.
  await expect(page.getByText('Congregacional agora é Povo todo, em 40 músicas.')).toBeVisible();
  await expect(botao(page, 'Povo todo, 40 músicas. Editar')).toBeVisible();
  expect([com('Povo todo').length, com('Congregacional').length]).toEqual([40, 0]);

  // Now the way back is interrupted, at one song. 'Desfazer' has to remain available and finish
  // the rest when it is pressed again.
  const semGravar = igreja.disturb(`PUT ${REPERTORIO}/musicas/musica-20`, {
    kind: 'refused',
    status: 503,
  });
  await botao(page, 'Desfazer').click();
  await expect(aviso(page, 'Erro no servidor.')).toBeVisible();
  semGravar();
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  // Songs that were written again may carry a new time, so atualizada_em is left out before
  // comparing.
  const semHora = (musicas: typeof antes) =>
    musicas.map(({ atualizada_em: _, ...musica }) => musica);
  expect(semHora(com('Congregacional'))).toEqual(semHora(antes));
  // The old name has to be back in the list of names too, at its end, not just in the songs.
  expect(igreja.church.classificacoes.get('min-louvor')?.nomes.at(-1)).toBe('Congregacional');
});

test('the arrows of a list stay under the finger, whatever the notice above it says', async ({
  page,
  igreja,
}) => {
  const nomes = Array.from({ length: 20 }, (_, ordem) => `Tema ${ordem + 1}`);
  igreja.church.classificacoes.put({ id: 'min-louvor', nomes });
  await abrirTela(page, 'gestao/classificacoes?');
  // The themes moved below, 14 and 16, stand after this one, so their moves don't shift its row.
  // If it shifts, something above it has changed height.
  const seta = botao(page, 'Descer Tema 12');
  await seta.scrollIntoViewIfNeeded();
  // Browsers hold the place by themselves, phones don't.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' });
  const lugar = await seta.boundingBox();
  for (const outra of ['Tema 14', 'Tema 16']) {
    await botao(page, `Descer ${outra}`).click();
    // The position is measured after the notice names the moved theme, when its new text is
    // already in the page.
    await expect(page.getByRole('status').filter({ hasText: outra })).toBeAttached();
    // With 0 digits, toBeCloseTo allows a difference of less than half a pixel.
    expect((await seta.boundingBox())?.y).toBeCloseTo(lugar?.y ?? 0, 0);
  }
});

test('a deleted song comes back into its folders', async ({ page, igreja }) => {
  const abrirPastas = async () => {
    await aba(page, 'Repertório').click();
    await aba(page, /^Pastas/).click();
  };
  await abrirTela(page, 'musica?musica=musica-3&');
  await botao(page, 'Excluir música').click();
  await botao(page, 'Excluir').click();
  await expect(page.getByText('O Pão que Repartimos foi para a lixeira.')).toBeVisible();
  await page.goto('/ministries/louvor');
  await abrirPastas();
  // The folder loses the deleted song, from 3 to 2, and must be back at 3 in the end.
  await expect(botao(page, /^Ceia, 2 músicas/)).toBeVisible();

  await aba(page, 'Gestão').click();
  await botao(page, /^Lixeira/).click();
  // The first restoration is done but its answer is lost. That and the double tap must still end
  // in the notice of success.
  igreja.disturb(`POST ${REPERTORIO}/musicas/*/restaurar`, { kind: 'half' }, { times: 1 });
  await tocarDuasVezes(page, 'Restaurar O Pão que Repartimos');
  await expect(page.getByText('O Pão que Repartimos voltou para o repertório.')).toBeVisible();
  // Another song was in the trash from the start, so the count goes between 2 and 1 and doesn't
  // reach 0.
  await expect(page.getByText('1 música na lixeira')).toBeVisible();
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('2 músicas na lixeira')).toBeVisible();
  await botao(page, 'Restaurar O Pão que Repartimos').click();
  await expect(page.getByText('1 música na lixeira')).toBeVisible();
  await botao(page, 'Voltar para Louvor').click();
  await abrirPastas();
  await expect(botao(page, /^Ceia, 3 músicas/)).toBeVisible();
});

test('the most played songs of another period, and the way to one of them', async ({ page }) => {
  await abrirTela(page, 'gestao/mais-tocadas?');
  // Both ends count: 20 days of February and 10 of March make 30.
  await expect(page.getByText('De 09/02/2027 a 10/03/2027')).toBeVisible();
  await page.getByRole('radio', { name: 'Últimos 12 meses' }).click();
  await expect(page.getByText('De 11/03/2026 a 10/03/2027')).toBeVisible();
  await botao(page, /^#1, Luz na Varanda, .*vezes, a última em \d\d\/\d\d\/2027$/).click();
  await expect(page).toHaveURL(/\/ministries\/musica\?.*musica=musica-0/);
});

test('who may not write in a ministry is refused at each of these addresses', async ({ page }) => {
  // Opens the app as ana, who lacks the right to write here; the loop then changes the address and
  // keeps her session.
  await abrirTela(page, 'musica-editar?', 'ana');
  for (const endereco of [
    'musica-editar?',
    'musica-editar?musica=musica-0&',
    'gestao/classificacoes?',
    'gestao/lixeira?',
    'gestao/mais-tocadas?',
  ]) {
    await page.goto(`/ministries/${endereco}ministerio=min-louvor`);
    await expect(page.getByText('Esta parte é de quem cuida deste ministério')).toBeVisible();
    // Checked after the message, because a page that is still blank has no text fields either.
    await expect(page.getByRole('textbox')).toHaveCount(0);
  }
});
