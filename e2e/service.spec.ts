/*
 * Walks through the page of one service as leaders and members use it: songs, order, team and
 * their own answer to the schedule. Tests reach it by its address or through the ministry's home,
 * act in the sheets, and compare the screen with the rows in `igreja.church`. Those rows also play
 * the others: a change made there during a test is what another leader did meanwhile. Replies are
 * lost, refused or held with `disturb`, `segurar` and routes, and such a disturbance has to be in
 * place before the press that it should hit. Waiting for the app's own repeated reads is done by
 * moving `relogio` on, in a loop where one step may not be enough.
 */
import type { Locator, Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import {
  aba,
  abrir,
  apertarAntes,
  botao,
  entrar,
  expect,
  segurar,
  sossegar,
  test,
  titulo,
} from './support/test';

/** Next Sunday's: a key of its own, a song sung twice, a deleted version, one in the trash, no order. */
const DOMINGO = 'louvor-2027-03-14';
const LER_CULTO = 'GET /api/ministerios/*/escalas/*/culto';
const LER_REPERTORIO = 'GET /api/ministerios/*/repertorio';
const SALVAR_MUSICAS = 'PUT /api/ministerios/*/escalas/*/musicas';

const daFolha = (page: Page) => page.getByRole('dialog');

const abrirCulto = (page: Page, quem: string, escala = DOMINGO) =>
  abrir(page, quem, `/ministries/culto?ministerio=min-louvor&escala=${escala}`);

/** The way there that members take: their card on the ministry's home. */
async function abrirPelaCasa(page: Page, quem: string) {
  // Signs in and goes by taps, unlike `abrirCulto`. The card is recognised by Ana's two functions
  // and her pending answer, so this way works until she has answered; several services may carry
  // the same words, hence the first.
  await entrar(page, `${quem}@orvu.test`);
  await aba(page, /^Ministérios/).click();
  await botao(page, /^Louvor/).click();
  await botao(page, /Você: Vocal e Teclado, pendente/)
    .first()
    .click();
}

/** Opens a sheet and waits until its editor has begun. */
async function abrirFolha(page: Page, qual: 'Músicas' | 'Roteiro') {
  // The tab's name goes on with a count, so the start of it has to do.
  await aba(page, new RegExp(`^${qual}`)).click();
  // The button reads "Montar" while no order has been saved and "Editar" afterwards; callers need
  // not know which of the two applies.
  await botao(page, qual === 'Músicas' ? 'Alterar' : /^(Montar|Editar) roteiro$/).click();
  await expect(botao(page, `Salvar ${qual.toLowerCase()}`)).toBeVisible();
}

/**
 * Needs the songs sheet to be open. Key and version stay as offered, and the song is added at the
 * end of the list.
 */
async function porNoCulto(page: Page, busca: string, titulo: string) {
  await botao(page, 'Adicionar música').click();
  await page.getByLabel('Buscar música').fill(busca);
  await page.getByRole('button', { name: new RegExp(`^${titulo}`) }).click();
  await botao(page, 'Pôr no culto').click();
}

/**
 * The sheets have an undo button of their own for unsaved steps. Waiting until the sheet has
 * closed makes sure that the one pressed here takes back the save.
 */
async function desfazer(page: Page) {
  await expect(daFolha(page)).toHaveCount(0);
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
}

/**
 * Looks the titles up in the church itself, in the order in which they are sung. A song that the
 * screen can't name still appears here with its title.
 */
const cantadas = ({ church }: RunningChurch, escala = DOMINGO) =>
  church.escalas.get(escala)?.musicas.map(({ musica_id }) => church.musicas.get(musica_id)?.titulo);
/**
 * An empty list means that no order is saved, even while the screen shows one suggested by the
 * songs.
 */
const momentos = ({ church }: RunningChurch) =>
  church.escalas.get(DOMINGO)?.roteiro.map(({ titulo }) => titulo);

/**
 * "Cidade Acordada" is the one in the trash: the screen calls it "Música fora do repertório", or
 * "Música 3" in the order. "Descanso" stands here twice because it is sung twice.
 */
const NO_COMECO = ['Depois do Deserto', 'Ponte', 'Cidade Acordada', 'Descanso', 'Descanso'];

test('a leader chooses songs: church and band have what the screen says after each step', async ({
  page,
  outroCelular,
  igreja,
}) => {
  // The band's phone already shows the songs before the leader starts, so what it shows later has
  // reached an open page.
  await abrirPelaCasa(outroCelular, 'ana');
  await aba(outroCelular, /^Músicas, 5/).click();
  await abrirCulto(page, 'davi');
  await abrirFolha(page, 'Músicas');
  await botao(page, 'Adicionar música').click();
  // The search has to find the title without its accent and without the word in between.
  await page.getByLabel('Buscar música').fill('pao repartimos');
  await page.getByRole('button', { name: /^O Pão que Repartimos/ }).click();
  await page.getByRole('radio', { name: 'Tom F#', exact: true }).click();
  await page.getByLabel('Observação (opcional)').fill('Na ceia');
  await botao(page, 'Pôr no culto').click();
  // The new song comes in sixth and moves up to fifth. Once Ponte is taken out it is fourth, which
  // is the place checked on both phones.
  await botao(page, 'Subir O Pão que Repartimos').click();
  // Where a song was taken out stands the next one, for whoever taps on.
  const aTirar = (nome: string) => botao(page, `Tirar ${nome} do culto`);
  const lugar = await aTirar('Ponte').boundingBox();
  await aTirar('Ponte').click();
  await expect(page.getByText('Ponte saiu do culto.')).toBeVisible();
  const seguinte = await aTirar('Música fora do repertório').boundingBox();
  // The next button must stand within 20 pixels of where the last one was pressed.
  expect(Math.abs((seguinte?.y ?? 0) - (lugar?.y ?? 0))).toBeLessThan(20);
  // Taken out and brought back inside the sheet: nothing has been saved yet, and the song must
  // return to its first place.
  await aTirar('Depois do Deserto').click();
  await botao(page, 'Desfazer').click();
  // As the phone's back button: out of the search, and not out of the sheet with all the work in it.
  await botao(page, 'Adicionar música').click();
  await page.keyboard.press('Escape');
  await botao(page, 'Salvar músicas').click();

  await expect(page.getByText('Músicas salvas. A equipe já vê.')).toBeVisible();
  const depois = [
    'Depois do Deserto',
    'Cidade Acordada',
    'Descanso',
    'O Pão que Repartimos',
    'Descanso',
  ];
  expect(cantadas(igreja)).toEqual(depois);
  for (const celular of [page, outroCelular]) {
    await expect(celular.getByTestId('musica-do-culto-4')).toHaveAccessibleName(
      'Música 4: O Pão que Repartimos, Grupo Alvorecer · Oferta, tom F#',
    );
  }
  // The band's phone misses the change and finds it once its line is back.
  igreja.streams.close();
  // The band's live line was cut just before, so the undone save has to reach that phone without
  // it.
  await desfazer(page);
  expect(cantadas(igreja)).toEqual(NO_COMECO);
  for (const celular of [page, outroCelular]) {
    await expect(celular.getByTestId('musica-do-culto-2')).toHaveAccessibleName(/^Música 2: Ponte/);
  }
});

test('a key that changes while the band’s live line is being made shows once the line stands', async ({
  page,
  igreja,
}) => {
  const { escalas } = igreja.church;
  const aoVivo = '**/api/ministerios/*/stream';
  // Sets the same key on each song of the service, straight in the church, as if a leader had done
  // it.
  const mudarTom = (tom: string) => {
    const musicas = escalas.get(DOMINGO)?.musicas ?? [];
    escalas.change(DOMINGO, { musicas: musicas.map((musica) => ({ ...musica, tom })) });
  };
  const ponte = page.getByTestId('musica-do-culto-2');
  // Two ways to be without a live line: the first connection of a page just opened, and the new
  // one after a break. Each has its own key, so the second round can't pass on what the first one
  // left.
  for (const [tom, cair] of [
    ['Bb', () => abrirPelaCasa(page, 'ana').then(() => aba(page, /^Músicas, 5/).click())],
    ['F#', () => igreja.streams.close()],
  ] as const) {
    // `ligar` settles the promise that the held connection waits for. The attempt has been made
    // but can't succeed before that.
    let ligar = () => {};
    const semLinha = new Promise<void>((pronto) => {
      ligar = pronto;
    });
    await page.route(aoVivo, (route) => semLinha.then(() => route.continue()));
    // Starts listening before the line is cut or the page opened; a request sent earlier than this
    // would be missed.
    const tentativa = page.waitForRequest(aoVivo);
    await cair();
    await tentativa;
    await expect(ponte).toBeVisible();
    // The reads that go with the attempt come to an end; the line itself never does.
    await sossegar(page, igreja);
    // The change falls between the last read and the moment the line stands. No live message can
    // have told of it, so the page has to read again once it is connected.
    mudarTom(tom);
    ligar();
    await expect(ponte).toHaveAccessibleName(new RegExp(`^Música 2: Ponte.* tom ${tom}$`));
    // Each round holds the connection with a promise of its own, so the old route must go first.
    await page.unroute(aoVivo);
  }
});

test('the band reads the key that was meant: corrected in the repertoire, chosen against an old one, and of each time that a song is sung', async ({
  page,
  igreja,
  relogio,
}) => {
  const { escalas, musicas } = igreja.church;
  // Corrects the key in the repertoire, on all versions of the song. The service's own entry has
  // no key, so its fifth line has to follow.
  const corrigir = (tom: string) =>
    musicas.change('musica-30', {
      versoes: musicas.get('musica-30')?.versoes.map((versao) => ({ ...versao, tom })),
    });
  const linha = (posicao: number) => page.getByTestId(`musica-do-culto-${posicao}`);
  corrigir('C');
  await abrirCulto(page, 'davi');
  await aba(page, /^Músicas/).click();
  await expect(linha(5)).toHaveAccessibleName(/tom C$/);
  corrigir('D');
  // One step of the clock may fall before the next read is due, so the step is repeated until the
  // new key shows.
  await expect(async () => {
    await relogio.avancar(20_000);
    await expect(linha(5)).toHaveAccessibleName(/tom D$/, { timeout: 1_000 });
  }).toPass();

  // A moment later this phone still takes D for the version's own key.
  corrigir('Eb');
  await relogio.avancar(11_000);
  await botao(page, 'Alterar').click();
  await botao(page, /^5\. .*Trocar versão ou tom$/).click();
  // The phone takes D for the version's own key, while the church already has Eb. The choice must
  // be sent as D and not as "no key of its own", or the band would read Eb.
  await page.getByRole('radio', { name: 'Tom D', exact: true }).click();
  await botao(page, 'Pronto').click();
  await botao(page, 'Salvar músicas').click();
  await expect(page.getByText('Músicas salvas. A equipe já vê.')).toBeVisible();
  // Only the fifth entry gets a key. The fourth is the same song without one, so it reads Eb in
  // the order below while the fifth reads D.
  expect(escalas.get(DOMINGO)?.musicas.map(({ tom }) => tom)).toEqual(['A', null, null, null, 'D']);

  await aba(page, /^Roteiro/).click();
  await expect(page.getByLabel(/Música 4 · Tom Eb/)).toBeVisible();
  await expect(page.getByLabel(/Música 5 · Tom D,/)).toBeVisible();
  await aba(page, /^Músicas/).click();
  await linha(5).click();
  await expect(titulo(page, 'Música 5 de 5')).toBeVisible();
  const [primeira] = escalas.get(DOMINGO)?.musicas ?? [];
  // A copy of the first song goes in front while the fifth is open. After the reload the page must
  // show the same singing at its new place, 6 of 6, and not whatever is fifth now.
  if (primeira) {
    escalas.change(DOMINGO, { musicas: [primeira, ...(escalas.get(DOMINGO)?.musicas ?? [])] });
  }
  await page.reload();
  await expect(titulo(page, 'Música 6 de 6')).toBeVisible();
});

test('a save that fails keeps the work in its sheet, and none is done twice', async ({
  page,
  igreja,
}) => {
  await abrirCulto(page, 'davi');
  await abrirFolha(page, 'Músicas');
  await porNoCulto(page, 'lamparina', 'Lamparina');
  const comLamparina = [...NO_COMECO, 'Lamparina'];
  const aviso = daFolha(page).getByRole('alert');

  // A refusal with a reason of the church's own: the sheet shows that text, and the songs stay as
  // they were.
  igreja.disturb(
    SALVAR_MUSICAS,
    { kind: 'refused', status: 409, detail: 'O culto fechou.' },
    { times: 1 },
  );
  await botao(page, 'Salvar músicas').click();
  await expect(aviso).toHaveText('O culto fechou.');
  expect(cantadas(igreja)).toEqual(NO_COMECO);
  // By then the service has been read again; on a busy machine that ends after the notice.
  await expect(botao(page, 'Salvar músicas')).toBeEnabled();

  // The reply is lost, and then the church can't be asked what became of it.
  igreja.disturb(SALVAR_MUSICAS, { kind: 'half' }, { times: 1 });
  // Reads of the service fail from here until `voltar` is called.
  const voltar = igreja.disturb(LER_CULTO, { kind: 'refused', status: 503 });
  // Set after the lasting refusal, for one request and without delay: one read still gets through,
  // and the ones after it are refused.
  igreja.disturb(LER_CULTO, { kind: 'late', ms: 0 }, { times: 1 });
  await botao(page, 'Salvar músicas').click();
  await expect(aviso).not.toHaveText('O culto fechou.');
  // The save did arrive, although the sheet can't know it.
  expect(cantadas(igreja)).toEqual(comLamparina);
  // The church may have it, so the list as it was before is a change to save.
  await apertarAntes(botao(page, 'Tirar Lamparina do culto'), voltar);
  await expect(botao(page, 'Salvar músicas')).toBeEnabled();
  await botao(page, 'Desfazer').click();
  await porNoCulto(page, 'orvalho', 'Orvalho');

  // Two quick presses have to send one save.
  await botao(page, 'Salvar músicas').dblclick();
  await expect(page.getByText('Músicas salvas. A equipe já vê.')).toBeVisible();
  expect(cantadas(igreja)).toEqual([...comLamparina, 'Orvalho']);
  const enviadas = igreja.requests.filter(({ method }) => method === 'PUT');
  // One refused, one whose reply was lost, and one for the double press; a repeated save would
  // make it four.
  expect(enviadas).toHaveLength(3);
  await desfazer(page);
  // Undo goes back to before Lamparina as well, though that song was saved by the attempt with the
  // lost reply.
  expect(cantadas(igreja)).toEqual(NO_COMECO);

  await abrirFolha(page, 'Músicas');
  await botao(page, 'Tirar Ponte do culto').click();
  // Holds back the request that brings news, so the phone learns that the right is gone from the
  // refusal itself.
  const semNovidades = await segurar(page, '**/api/atualizacoes');
  igreja.church.vinculos.change('min-louvor-davi', { lidera: false });
  await botao(page, 'Salvar músicas').click();
  await expect(aviso).toHaveText('Só a liderança do ministério pode fazer isso.');
  // The refused change is still in the sheet, while the church keeps its five songs.
  await expect(daFolha(page).getByText('Ponte saiu do culto.')).toBeVisible();
  expect(cantadas(igreja)).toEqual(NO_COMECO);
  await botao(page, 'Fechar').click();
  semNovidades();
  // Once the news gets through, the button to change the songs has to go as well.
  await expect(botao(page, 'Alterar')).toHaveCount(0);
});

test('a save that turns out well late leaves the moment that is being typed since open', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrirCulto(page, 'davi');
  await abrirFolha(page, 'Roteiro');
  // The order arrives but its reply is lost, and the reads that could clear this up fail until
  // `voltar`. The sheet has to show the failure meanwhile.
  igreja.disturb('PUT /api/ministerios/*/escalas/*/roteiro', { kind: 'half' }, { times: 1 });
  const voltar = igreja.disturb(LER_CULTO, { kind: 'refused', status: 503 });
  igreja.disturb(LER_CULTO, { kind: 'late', ms: 0 }, { times: 1 });
  await botao(page, 'Salvar roteiro').click();
  const falha = daFolha(page).getByRole('alert');
  await expect(falha).toBeVisible();
  await botao(page, 'Novo momento').click();
  const momento = page.getByLabel('Momento', { exact: true });
  await momento.fill('Batismo');
  voltar();
  // The notice has to go by itself as the app asks again; nobody presses save in between.
  await expect(async () => {
    await relogio.avancar(5_000);
    await expect(falha).toHaveCount(0, { timeout: 500 });
  }).toPass();
  // Learning that the earlier save went well must not close the sheet or empty this field, which
  // was filled after that save.
  await expect(momento).toHaveValue('Batismo');
  await botao(page, 'Pôr no roteiro').click();
  await botao(page, 'Salvar roteiro').click();
  await desfazer(page);
  // Two saves were made in this sheet, and one undo takes back both: there was no order when it
  // was opened.
  expect(momentos(igreja)).toEqual([]);
});

test('two leaders change one service: both changes stay, also when one takes his back', async ({
  page,
  outroCelular,
  igreja,
}) => {
  await abrirCulto(page, 'davi');
  await abrirCulto(outroCelular, 'marta');
  await abrirFolha(outroCelular, 'Músicas');
  // Marta's song waits unsaved in her sheet while the other leader saves.
  await porNoCulto(outroCelular, 'orvalho', 'Orvalho');

  await abrirFolha(page, 'Músicas');
  await botao(page, 'Tirar Ponte do culto').click();
  await botao(page, 'Salvar músicas').click();
  await expect(page.getByText('Músicas salvas. A equipe já vê.')).toBeVisible();
  // Her list still contains Ponte. Saving must send what she changed and not the list as she sees
  // it, so Ponte stays out and Orvalho comes in.
  await botao(outroCelular, 'Salvar músicas').click();
  await expect(outroCelular.getByText('Músicas salvas. A equipe já vê.')).toBeVisible();
  expect(cantadas(igreja)).toEqual([
    'Depois do Deserto',
    'Cidade Acordada',
    'Descanso',
    'Descanso',
    'Orvalho',
  ]);
  await desfazer(page);
  // Taking back the removal returns Ponte to its place and leaves Marta's song alone.
  expect(cantadas(igreja)).toEqual([...NO_COMECO, 'Orvalho']);

  // What this phone remembers is older than the other leader's work.
  igreja.disturb(LER_CULTO, { kind: 'refused', status: 500 }, { times: 1 });
  await botao(page, 'Alterar').click();
  await expect(daFolha(page).getByRole('alert')).toHaveText(/^Não foi possível carregar o culto/);
  await botao(page, 'Tentar de novo').click();
  // This phone's own changes never included Orvalho, so it can be here only if the sheet read the
  // service again.
  await expect(botao(page, 'Tirar Orvalho do culto')).toBeVisible();
});

test('the order that the songs suggest is saved with their names, taken back, and made anew', async ({
  page,
  igreja,
}) => {
  // Without the repertoire the songs have no names, and an order made from them would be saved
  // without names too; the page has to report the failure instead.
  const semRepertorio = igreja.disturb(LER_REPERTORIO, { kind: 'refused', status: 500 });
  await abrirCulto(page, 'davi');
  await aba(page, /^Roteiro/).click();
  await expect(page.getByRole('alert')).toHaveText(/^Não foi possível carregar o repertório/);
  semRepertorio();
  await botao(page, 'Montar roteiro').click();
  await botao(page, 'Salvar roteiro').click();
  await expect(page.getByText('Roteiro salvo.')).toBeVisible();
  // The third song is not in the repertoire, so its moment is named after its place. The others
  // carry their titles, which are saved with the order.
  const sugestao = ['Depois do Deserto', 'Ponte', 'Música 3', 'Descanso', 'Descanso'];
  expect(momentos(igreja)).toEqual(sugestao);
  await expect(botao(page, 'Editar roteiro')).toBeVisible();
  await desfazer(page);
  expect(momentos(igreja)).toEqual([]);
  await expect(page.getByText(/^Sugestão pela ordem das músicas/)).toBeVisible();

  await botao(page, 'Montar roteiro').click();
  await botao(page, 'Aplicar modelo').click();
  await botao(page, 'Aplicar Domingo de ceia, 6 momentos').click();
  await expect(page.getByText('Modelo Domingo de ceia aplicado.')).toBeVisible();
  await botao(page, 'Desfazer').click();
  // Undoing the template brings back the suggestion it had replaced, with Ponte at its time.
  await expect(botao(page, /^10:03, Ponte\./)).toBeVisible();
  await botao(page, 'Aplicar modelo').click();
  await botao(page, 'Aplicar Domingo, 5 momentos').click();
  await botao(page, 'Novo momento').click();
  await page.getByLabel('Momento', { exact: true }).fill('Batismo');
  await botao(page, 'Pôr no roteiro').click();
  // The undo would go back to before the template and take the new moment with it, so it must no
  // longer be offered.
  await expect(botao(page, 'Desfazer')).toHaveCount(0);
  await botao(page, 'Salvar roteiro').click();
  await expect(page.getByText('Roteiro salvo.')).toBeVisible();
  expect(momentos(igreja)?.at(-1)).toBe('Batismo');
  // The two figures fit a start at 10:00: 1h28 later it is 11:28.
  await expect(page.getByText('Termina às 11:28 · 1h28 de culto')).toBeVisible();

  await botao(page, 'Editar roteiro').click();
  // Saving an empty order is allowed and means that the suggestion from the songs applies again;
  // the undo below restores the saved one.
  await botao(page, 'Limpar').click();
  await botao(page, 'Salvar roteiro').click();
  await expect(page.getByText('Roteiro limpo. Vale a sugestão pelas músicas.')).toBeVisible();
  expect(momentos(igreja)).toEqual([]);
  await desfazer(page);
  expect(momentos(igreja)?.at(-1)).toBe('Batismo');
});

test('whoever the church lets edit a service may use the templates there, also without leading the ministry', async ({
  page,
}) => {
  // Takes the church's real answer and changes one field, so Ana may edit this service while her
  // membership stays that of a member.
  await page.route('**/escalas/*/culto', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), pode_editar: true } });
  });
  const modelo = { id: 'domingo', nome: 'Domingo', itens: [] };
  // Answers in the church's place, so the test depends on whether the page offers templates and
  // not on whether the church would give them to her.
  await page.route('**/modelos-de-roteiro', (route) => route.fulfill({ json: [modelo] }));
  await abrirCulto(page, 'ana');
  await abrirFolha(page, 'Roteiro');
  await botao(page, 'Aplicar modelo').click();
  await expect(botao(page, 'Aplicar Domingo, 0 momentos')).toBeVisible();
});

test('from a service of a ministry that isn’t hers the way back leads to her ministries', async ({
  page,
}) => {
  // The address names a ministry that Ana isn't in, together with a schedule that does exist.
  await abrir(page, 'ana', `/ministries/culto?ministerio=outro&escala=${DOMINGO}`);
  await expect(page.getByText('Ministério não encontrado')).toBeVisible();
  await botao(page, 'Voltar para Ministérios').click();
  await expect(botao(page, /^Louvor/)).toBeVisible();
});

test('an answer from the service stands on the schedule tab and the home too; a late failure is told', async ({
  page,
  igreja,
}) => {
  await abrirPelaCasa(page, 'ana');
  await expect(page.getByText('Você está como Vocal e Teclado')).toBeVisible();
  // Keeps her answer on its way until the sheet is closed and another tab is open. The refusal
  // then arrives with no sheet left to show it, and has to appear on the page.
  const soltar = await segurar(page, `**/escalas/${DOMINGO}`);
  const recusa = { kind: 'refused', status: 422, detail: 'Tente mais tarde.' } as const;
  igreja.disturb('PATCH /api/ministerios/*/escalas/*', recusa, { times: 1 });
  await botao(page, 'Não posso').click();
  await page.getByLabel('Motivo do pedido de substituto').fill('Estarei viajando');
  await botao(page, 'Pedir substituto').click();
  await botao(page, 'Fechar').click();
  await aba(page, /^Equipe/).click();
  soltar();
  await aba(page, /^Detalhes/).click();
  await expect(page.getByRole('alert')).toHaveText('Tente mais tarde.');

  // This answer arrives without its reply, and must still be told as confirmed.
  igreja.disturb('PATCH /api/ministerios/*/escalas/*', { kind: 'half' }, { times: 1 });
  await botao(page, 'Confirmar').click();
  await expect(page.getByText('Presença confirmada. A liderança já vê.')).toBeVisible();
  await expect(aba(page, /^Equipe, 3 de 6 confirmados/)).toBeVisible();
  await botao(page, 'Voltar para Louvor').click();
  // The same answer is looked for on the ministry's home, on its schedule tab and on the app's
  // first page, since each of them showed or could show the old state.
  await expect(botao(page, /Você: Vocal e Teclado, confirmad/)).toBeVisible();
  await aba(page, /^Escalas/).click();
  await expect(botao(page, /Você: Vocal e Teclado, confirmad/)).toBeVisible();
  await page.getByTestId('member-tab-index').click();
  await expect(botao(page, /, Louvor · Vocal, Confirmada$/)).toBeVisible();
});

test('who has a service’s song open reads the version that a leader has chosen since', async ({
  page,
  igreja,
}) => {
  const { escalas, musicas } = igreja.church;
  const [, ponte] = escalas.get(DOMINGO)?.musicas ?? [];
  const [original] = musicas.get(ponte?.musica_id ?? '')?.versoes ?? [];
  // Stops with a clear message if the test data no longer fits, and lets TypeScript treat both
  // values as present below.
  if (!ponte || !original) throw new Error('Ponte is not sung on Sunday.');
  const acustica = { ...original, id: 'acustica', nome: 'Acústica', tom: 'G' };
  musicas.change(ponte.musica_id, { versoes: [original, acustica] });
  await abrirPelaCasa(page, 'ana');
  await aba(page, /^Músicas/).click();
  await page.getByTestId('musica-do-culto-2').click();
  const versao = (nome: string) => page.getByRole('radio', { name: new RegExp(`^${nome}`) });
  await expect(versao('Original')).toBeChecked();
  // The leader's later choice: the same entry with the other version, written while the song is
  // open on Ana's phone.
  const agora = { ...ponte, versao_id: 'acustica' };
  const daquele = escalas.get(DOMINGO)?.musicas ?? [];
  escalas.change(DOMINGO, {
    musicas: daquele.map((musica) => (musica.musica_id === ponte.musica_id ? agora : musica)),
  });
  // The page follows by itself, without a reload or a tap.
  await expect(versao('Acústica')).toBeChecked();
  // Her own tap wins afterwards, so she can still read the other version.
  await versao('Original').click();
  await expect(versao('Original')).toBeChecked();
});

test('an answer that arrived though its reply and the line were lost is told once the church can be asked', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrirCulto(page, 'ana');
  const alerta = page.getByRole('alert');
  // Sends an answer that arrives without its reply while reads fail too, then brings the reads
  // back. `depois` is the heading that proves the page learned how it ended.
  const perderAResposta = async (enviar: Locator, depois: string) => {
    await expect(enviar).toBeVisible();
    igreja.disturb('PATCH /api/ministerios/*/escalas/*', { kind: 'half' }, { times: 1 });
    // Covers reads throughout the app and not just the service's, as when the phone has no line at
    // all.
    const voltar = igreja.disturb('GET /api/*', { kind: 'refused', status: 503 });
    await enviar.click();
    await expect(alerta.first()).toBeVisible();
    // A lift, a car park: longer than anybody would look for it at short intervals.
    await relogio.avancar(55_000);
    voltar();
    // The app may have spaced out its attempts by then, so the clock moves on in steps until one
    // of them succeeds.
    await expect(async () => {
      await relogio.avancar(5_000);
      await expect(titulo(page, depois)).toBeVisible({ timeout: 500 });
    }).toPass();
    // Neither the sheet nor the notice of the failure may remain once the answer is known.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(alerta).toHaveCount(0);
  };
  await perderAResposta(botao(page, 'Confirmar'), 'Presença confirmada');
  // Starts from the confirmed answer that the call above left behind. This one is sent from a
  // sheet, which has to close as well.
  await botao(page, 'Não vou poder').click();
  await page.getByLabel('Motivo do pedido de substituto').fill('Estarei viajando');
  await perderAResposta(botao(page, 'Pedir substituto'), 'Você pediu substituto');
});

test('who has been taken off the schedule meanwhile reads so in place of the card', async ({
  page,
  igreja,
}) => {
  await abrirCulto(page, 'ana');
  await botao(page, 'Não posso').click();
  await page.getByLabel('Motivo do pedido de substituto').fill('Estarei viajando');
  // The entries as they are now; Ana's are filtered out of them around the time that she sends her
  // request.
  const { itens = [] } = igreja.church.escalas.get(DOMINGO) ?? {};
  await apertarAntes(botao(page, 'Pedir substituto'), () =>
    igreja.church.escalas.change(DOMINGO, {
      itens: itens.filter(({ pessoa_id }) => pessoa_id !== 'pessoa-ana'),
    }),
  );
  await expect(page.getByRole('alert')).toHaveText('Você não está mais nesta escala.');
  // With her place gone, the buttons for answering must go too, not just the request be refused.
  await expect(botao(page, 'Não posso')).toHaveCount(0);
});

test('who is taken off the schedule while its page is open isn’t led to a conversation that is closed', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrirCulto(page, 'ana');
  const conversa = page.getByTestId('abrir-conversa-da-escala');
  await expect(conversa).toBeVisible();
  // Empties the schedule in the church while Ana's page still shows the link to its conversation.
  igreja.church.escalas.change(DOMINGO, { itens: [] });
  await expect(async () => {
    await relogio.avancar(15_000);
    // The clock moves 15 seconds in each round, while the limit of `toPass` bounds how long the
    // rounds may go on.
    await expect(conversa).toHaveCount(0, { timeout: 1_000 });
  }).toPass({ timeout: 15_000 });
});

test('a song that somebody has just made is known by its name, in the saved order too', async ({
  page,
  igreja,
}) => {
  await abrirCulto(page, 'davi');
  await aba(page, /^Músicas/).click();
  // Waits until the page shows its songs, so the new song is made after the page was first read.
  await expect(page.getByTestId('musica-do-culto-1')).toBeVisible();
  const { escalas, musicas } = igreja.church;
  const outra = musicas.get('musica-2') as NonNullable<ReturnType<typeof musicas.get>>;
  const versoes = outra.versoes.map((versao) => ({ ...versao, id: 'versao-nova', tom: 'Eb' }));
  // A copy under a new id, with a version and key of its own, so that neither can be mistaken for
  // the song it was copied from.
  musicas.put({ ...outra, id: 'musica-nova', titulo: 'Recém-Nascida', versoes });
  const nova = { musica_id: 'musica-nova', versao_id: 'versao-nova', tom: null, observacao: null };
  // A key of `null` leaves the version's own in force, so the line has to read Eb at the end.
  escalas.change(DOMINGO, { musicas: [nova] });

  await abrirFolha(page, 'Roteiro');
  await botao(page, 'Salvar roteiro').click();
  await expect(page.getByText('Roteiro salvo.')).toBeVisible();
  // The saved order must hold the title and not "Música 1", the name given to a song that the
  // repertoire doesn't have.
  expect(momentos(igreja)).toEqual(['Recém-Nascida']);
  await aba(page, /^Músicas/).click();
  await expect(page.getByTestId('musica-do-culto-1')).toHaveAccessibleName(
    /^Música 1: Recém-Nascida.*tom Eb$/,
  );
});

test('a member reads all of it and changes nothing; each part says by itself that it can’t be read', async ({
  page,
  igreja,
}) => {
  // Answers that make no sense, for the team and for the repertoire. Each part has to report its
  // own failure while the rest of the page stays readable.
  const semEquipe = igreja.disturb('GET /api/ministerios/*/escalas', { kind: 'nonsense' });
  const semRepertorio = igreja.disturb(LER_REPERTORIO, { kind: 'nonsense' });
  await abrirCulto(page, 'ana');
  await expect(botao(page, /^Não foi possível carregar a equipe/)).toBeVisible();
  await aba(page, /^Músicas/).click();
  await expect(page.getByRole('alert')).toHaveText(/^Não foi possível carregar o repertório/);
  // The note belongs to the service and not to the repertoire, so it has to show even now.
  await expect(page.getByText('Começa só com o violão.')).toBeVisible();
  await aba(page, /^Equipe/).click();
  await expect(page.getByRole('alert')).toHaveText(
    'Não foi possível carregar quem está na escala.',
  );
  await apertarAntes(botao(page, 'Tentar de novo'), semEquipe);
  // Her two functions make one line, and she is called "Você" instead of by name.
  await expect(page.getByTestId('pessoa-da-escala-1')).toHaveAccessibleName(
    'Você, Pendente, Vocal, Teclado',
  );
  await expect(page.getByText('Viagem de trabalho')).toHaveCount(0);
  await botao(page, 'Funções · 6').click();
  await expect(titulo(page, 'Vocal, 0 de 2 confirmados')).toBeVisible();
  await aba(page, /^Músicas/).click();
  await apertarAntes(botao(page, 'Tentar de novo'), semRepertorio);
  await expect(page.getByTestId('musica-do-culto-1')).toHaveAccessibleName(/^Música 1: Depois/);
  // The first one's version has been deleted, the other is the second time that the song is sung.
  for (const [lugar, nome] of [
    [2, 'Ponte'],
    [5, 'Descanso'],
  ]) {
    // Opening a song by its place must give that very singing: the fifth is not mixed up with the
    // fourth, which has the same title.
    await page.getByTestId(`musica-do-culto-${lugar}`).click();
    await expect(page.getByRole('heading', { name: `Música ${lugar} de 5` })).toBeVisible();
    await expect(page.getByRole('heading', { name: `${nome}`, exact: true })).toBeVisible();
    await botao(page, 'Voltar para Culto').click();
  }
  // Goes through each tab, since the buttons to change something differ: songs have "Alterar", the
  // order "Editar" or "Montar".
  for (const nome of [/^Músicas/, /^Equipe/, /^Roteiro/, /^Detalhes/]) {
    await aba(page, nome).click();
    await expect(botao(page, /^(Alterar|Editar|Montar)/)).toHaveCount(0);
  }

  // From now on the church refuses her the service, and after a reload the page has to explain
  // this instead of showing what it had.
  igreja.disturb(LER_CULTO, { kind: 'refused', status: 403 });
  await page.reload();
  await expect(titulo(page, 'Só a equipe deste ministério vê o culto')).toBeVisible();
});

test('a service that has nothing yet says so; one that nobody can read yet doesn’t', async ({
  page,
  igreja,
}) => {
  const vazia = 'louvor-oficina-2027-03-21';
  // Never answers, which differs from an empty answer: the page must say that it is loading and
  // not that nobody is on the schedule.
  const semEquipe = igreja.disturb('GET /api/ministerios/*/escalas', { kind: 'silent' });
  await abrirCulto(page, 'ana', vazia);
  await expect(page.getByText('Começa às 16:00')).toBeVisible();
  await aba(page, /^Equipe/).click();
  await expect(page.getByText('Carregando a equipe…')).toBeVisible();
  semEquipe();
  // The first request got no answer, so the page is loaded afresh now that the church replies
  // again.
  await page.reload();
  // For each tab its name with a count of zero, the heading and the explanation. The regular
  // expressions stop at the zero because the tab's name may go on.
  for (const [nome, titulo, texto] of [
    [/^Músicas, 0/, 'Nenhuma música ainda', 'A liderança ainda não escolheu as músicas'],
    [/^Equipe, 0 de 0/, 'Ninguém nesta escala ainda', 'Quando a liderança publicar a escala'],
    [/^Roteiro, 0/, 'Sem roteiro ainda', 'Quando a liderança montar o roteiro'],
  ] as const) {
    await aba(page, nome).click();
    await expect(page.getByRole('heading', { name: titulo })).toBeVisible();
    await expect(page.getByText(texto)).toBeVisible();
  }

  igreja.church.escalas.delete(vazia);
  await page.reload();
  await expect(titulo(page, 'Esta escala não existe mais')).toBeVisible();
  // Ana leads nothing here, so opening the templates by their address has to end in an
  // explanation, without the button for a new one.
  await page.goto('/ministries/gestao/modelos-de-roteiro?ministerio=min-louvor');
  await expect(page.getByText('Esta parte é de quem cuida deste ministério')).toBeVisible();
  await expect(botao(page, 'Novo modelo')).toHaveCount(0);
});
