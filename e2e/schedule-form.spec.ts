/*
 * Runs the form that makes and edits a ministry's schedule, with one or two phones against one
 * church. Tests open the form through its address or from the service's page, change it through
 * the helpers below, and then compare the saved rows with what was on the screen. Requests are
 * refused, held or robbed of their reply at chosen moments, to see that work is neither lost nor
 * done twice. Questions of the app are browser dialogs, so `responder` has to be called before the
 * step that raises one.
 */
import type { Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { esperarMudanca } from './support/ate-ver';
import { aba, abrir, botao, expect, segurar, test, titulo } from './support/test';

/**
 * The id of a schedule. The service it belongs to has another id, `culto-2027-03-14`, which is
 * what `servemNa` takes; `QUARTA` is likewise the id of a service.
 */
const DOMINGO = 'louvor-2027-03-14';
/** A service without a schedule. */
const QUARTA = 'oracao-2027-03-31';
const CRIAR = 'POST /api/ministerios/*/escalas';
const LER = 'GET /api/ministerios/*';

const abrirForm = (page: Page, quem: string, qual = '') =>
  abrir(page, quem, `/ministries/escala-form?ministryId=min-louvor${qual}`);
/**
 * Opens the form for a service instead of a schedule. Both leaders use the same parameters, and
 * the title of the form tells whether it makes a schedule or edits one.
 */
const daQuarta = `&tipo=culto&eventoId=${QUARTA}&mes=2027-03`;
const salvar = (page: Page) => botao(page, 'Salvar escala');
const campo = (page: Page, nome: string) => page.getByLabel(nome, { exact: true });

/**
 * Without `funcao` the choice of the person must be enough to close the dialog. The wait at the
 * end keeps the caller's next tap from landing while the dialog is still there.
 */
async function escalar(page: Page, busca: string, nome: string, funcao?: string) {
  await aba(page, /^Participantes/).click();
  await botao(page, 'Adicionar pessoa').click();
  await campo(page, 'Buscar na equipe').fill(busca);
  await page.getByRole('button', { name: new RegExp(`^${nome}\\.`) }).click();
  if (funcao) await botao(page, funcao).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

const naIgreja = ({ church }: RunningChurch, escolhida: (nome: string | null) => boolean) =>
  church.escalas.rows().filter(({ nome }) => escolhida(nome));
const chamadas = (igreja: RunningChurch, nome: string) => naIgreja(igreja, (dela) => dela === nome);
/**
 * Gives one inner list per schedule of the service, so comparing with a single list also shows
 * that no second schedule was made. `slice(7)` cuts off `pessoa-`: `pessoa-lia` with Vocal becomes
 * `lia Vocal`.
 */
const servemNa = ({ church }: RunningChurch, evento: string) =>
  church.escalas
    .rows()
    .filter((e) => e.ministerio_id === 'min-louvor' && e.quando.evento_id === evento)
    .map(({ itens }) => itens.map(({ pessoa_id, funcao }) => `${pessoa_id.slice(7)} ${funcao}`));

/** Answers the next question of the app, and tells which one it was. */
const responder = (page: Page, sim: boolean) =>
  new Promise<string>((perguntou) => {
    // The listener is in place as soon as `responder` is called. Playwright dismisses a dialog
    // that nobody listens to, so calling this after the tap would miss the question.
    page.once('dialog', async (pergunta) => {
      // The text is handed over before the answer is given, so the promise settles even if
      // answering takes the page elsewhere.
      perguntou(pergunta.message());
      await (sim ? pergunta.accept() : pergunta.dismiss());
    });
  });

/** The browser's button, which the page may hold: then no navigation follows. */
const apertarVoltar = (page: Page) => page.goBack({ timeout: 1000 }).catch(() => {});

test('a rehearsal that repeats is made once, with two taps and a lost reply; a draft is found again', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', '/ministries/louvor?aba=escala');
  await botao(page, 'Nova escala').click();
  await botao(page, /^Só do ministério/).click();
  await salvar(page).click();
  await expect(page.getByRole('alert')).toHaveText('Dê um título à escala (ex.: Ensaio, Reunião).');
  await expect(campo(page, 'Título')).toBeFocused();
  await campo(page, 'Título').fill('Ensaio de naipe');
  await page.getByRole('radio', { name: 'Toda semana' }).click();
  // Fourteen weekly dates span 13 × 7 = 91 days: from 10 March 2027 they end on 9 June.
  await expect(page.getByText(/^Cria 14 escalas, até 09\/06\. .* três meses\.$/)).toBeVisible();
  // Switches publishing off, which is why the schedule is looked up as "Rascunho" at the end.
  await page.getByRole('switch', { name: /^Publicar escala/ }).click();
  await escalar(page, 'violao', 'Caio Ferraz');

  // Neither the answer nor the look for what became of it comes through.
  igreja.disturb(CRIAR, { kind: 'half' }, { times: 1 });
  igreja.disturb(LER, { kind: 'refused', status: 503 }, { times: 1 });
  // Set last and without delay, this lets one read of the schedules through before the refusal
  // above takes effect.
  igreja.disturb('GET /api/ministerios/*/escalas', { kind: 'late', ms: 0 }, { times: 1 });
  // Both clicks run inside the page in one go. Playwright's own clicks would wait for an enabled
  // button in between, and the double tap would not be tested.
  await salvar(page).evaluate((no: HTMLElement) => {
    no.click();
    no.click();
  });
  await expect(titulo(page, 'Ensaio de naipe')).toBeVisible();
  // A repeated creation would leave more than the 14 rows of one series.
  expect(chamadas(igreja, 'Ensaio de naipe')).toHaveLength(14);

  await page.goBack();
  await page.goto('/ministries/louvor?aba=escala');
  await expect(botao(page, /Ensaio de naipe\. Rascunho\. Só do Louvor/).first()).toBeVisible();
});

test('two leaders change one schedule, and a moment that is still being typed is saved with the rest', async ({
  page,
  outroCelular,
  igreja,
}) => {
  await abrir(page, 'davi', `/ministries/culto?ministerio=min-louvor&escala=${DOMINGO}`);
  await botao(page, /^Editar escala/).click();
  await expect(titulo(page, 'Editar escala')).toBeVisible();
  await abrirForm(outroCelular, 'marta', `&escalaId=${DOMINGO}`);
  // Taken before either leader saves, as the base for the comparison at the end.
  const antes = servemNa(igreja, 'culto-2027-03-14')[0] ?? [];

  await escalar(outroCelular, 'lia', 'Lia Campos');
  await aba(outroCelular, /^Músicas/).click();
  await botao(outroCelular, 'Tirar Ponte do culto').click();
  await salvar(outroCelular).click();
  await expect(titulo(outroCelular, 'Editar escala')).toHaveCount(0);

  await aba(page, /^Participantes, 7/).click();
  await botao(page, 'Tirar Joana Pires da escala').click();
  await expect(page.getByText('Joana Pires saiu da escala.')).toBeVisible();
  // Ana already stands there as Vocal too, so this change must leave her with one Vocal entry and
  // not two.
  await botao(page, 'Ana Souza, Teclado. Trocar a função').click();
  await botao(page, 'Vocal').click();
  await aba(page, /^Roteiro/).click();
  await botao(page, 'Novo momento').click();
  await campo(page, 'Momento').fill('Batismo');
  // The moment has only been typed, not put in the order with its own button. Saving the form has
  // to take it along.
  await salvar(page).click();
  await expect(aba(page, /^Músicas, 4/)).toBeVisible();
  // The list before, without Joana's entries and Ana's Teclado, plus Marta's Lia at the end. Both
  // leaders' work is in one schedule.
  expect(servemNa(igreja, 'culto-2027-03-14')[0]).toEqual([
    ...antes.filter((quem) => !/^joana|^ana Teclado/.test(quem)),
    'lia Vocal',
  ]);
  const { musicas, roteiro } = igreja.church.escalas.get(DOMINGO) ?? {};
  // Marta's removal of Ponte from the five songs survives a save from a form that was opened
  // before it.
  expect(musicas).toHaveLength(4);
  expect(roteiro?.map((momento) => momento.titulo)).toEqual(['Batismo']);
});

test('a save that turns out well late leaves open what is being typed since', async ({
  page,
  igreja,
}) => {
  await abrirForm(page, 'davi', `&escalaId=${DOMINGO}`);
  await campo(page, 'Observações').fill('Chegar às 17h.');
  const semLinha = { kind: 'refused', status: 503 } as const;
  // Gets its real value inside the route handler, which runs once the save is sent; until then
  // there is nothing to lift.
  let voltou = () => {};
  // The trouble starts with the save's own request and not earlier, so whatever the form reads
  // before it still gets through. From then on the full schedule can't be read until `voltou` is
  // called.
  await page.route(`**/escalas/${DOMINGO}`, async (route) => {
    igreja.disturb('PUT /api/ministerios/*/escalas/*', { kind: 'half' }, { times: 1 });
    voltou = igreja.disturb('GET /api/ministerios/*/escalas/*/completa', semLinha);
    await route.continue();
  });
  await salvar(page).click();
  const falha = page.getByRole('alert');
  await expect(falha).toBeVisible();
  // Declining keeps the form open, which the rest of the test needs.
  const fica = responder(page, false);
  await botao(page, 'Voltar para Louvor').click();
  expect(await fica).toMatch(/Ainda não sabemos se a escala foi salva\.$/);

  await aba(page, /^Roteiro/).click();
  await botao(page, 'Novo momento').click();
  await campo(page, 'Momento').fill('Batismo');
  // Taken away before the line returns; otherwise the second save would set up the same failures
  // again.
  await page.unroute(`**/escalas/${DOMINGO}`);
  voltou();
  // Nobody presses anything here: the form has to find out by itself that the first save arrived.
  await expect(falha).toHaveCount(0, { timeout: 20_000 });
  await expect(campo(page, 'Momento')).toHaveValue('Batismo');
  await salvar(page).click();
  await expect(titulo(page, 'Editar escala')).toHaveCount(0);
  expect(igreja.church.escalas.get(DOMINGO)).toMatchObject({
    observacoes: 'Chegar às 17h.',
    roteiro: [{ titulo: 'Batismo' }],
  });
});

test('whoever leaves is asked first, also while a save runs, and nobody who has changed nothing', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', `/ministries/culto?ministerio=min-louvor&escala=${DOMINGO}`);
  // A locator is looked up again at each use, so this one serves both the service's page and the
  // form opened from it.
  const voltarDaEscala = botao(page, 'Voltar para Louvor').last();
  const editar = async () => {
    await botao(page, /^Editar escala/).click();
    await expect(titulo(page, 'Editar escala')).toBeVisible();
  };
  await editar();
  await voltarDaEscala.click();
  // Nobody listens for a dialog here, and Playwright would dismiss one. A question would therefore
  // keep the form open and fail this line.
  await expect(titulo(page, 'Editar escala')).toHaveCount(0);

  await editar();
  await aba(page, /^Roteiro/).click();
  await botao(page, 'Novo momento').click();
  await campo(page, 'Momento').fill('Batismo');
  const fica = responder(page, false);
  await voltarDaEscala.click();
  expect(await fica).toBe(
    'Descartar as alterações?\n\nO que você mudou nesta escala não foi salvo.',
  );
  await expect(campo(page, 'Momento')).toHaveValue('Batismo');
  // The browser's own button takes one step back, as the phone's does, and then asks too.
  await apertarVoltar(page);
  // The step back closed the moment that was being typed, so it is typed again before the next
  // step back, which has to ask.
  await botao(page, 'Novo momento').click();
  await campo(page, 'Momento').fill('Batismo');
  await aba(page, /^Detalhes/).click();
  const ficaAinda = responder(page, false);
  await apertarVoltar(page);
  expect(await ficaAinda).toContain('Descartar as alterações?');
  // The declined question leaves the typed moment counted in the tab.
  await expect(aba(page, 'Roteiro, 1')).toBeVisible();
  await aba(page, /^Participantes/).click();
  await botao(page, 'Adicionar pessoa').click();
  // With a dialog open, one step back closes that dialog and leaves the form where it is.
  await apertarVoltar(page);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(titulo(page, 'Editar escala')).toBeVisible();

  // Holds the save's request until `soltar` is called, so that leaving happens while the save is
  // certainly still running.
  const soltar = await segurar(page, `**/escalas/${DOMINGO}`);
  await salvar(page).click();
  await expect(botao(page, 'Salvando a escala')).toBeDisabled();
  const sai = responder(page, true);
  await voltarDaEscala.click();
  expect(await sai).toContain('Ainda não sabemos se a escala foi salva.');
  await expect(titulo(page, 'Editar escala')).toHaveCount(0);
  // Released after the form is gone: the save must still reach the church, and the service's page
  // must show it.
  soltar();
  await expect.poll(() => igreja.church.escalas.get(DOMINGO)?.roteiro.length).toBe(1);
  await expect(aba(page, /^Roteiro, 1 momento/)).toBeVisible();
});

test('another leader makes the service’s schedule: an untouched form gives way, any other one asks', async ({
  page,
  outroCelular,
  igreja,
  relogio,
}) => {
  await abrirForm(page, 'davi', daQuarta);
  // Someone is chosen, so the form is no longer untouched and has to ask before giving way.
  await escalar(page, 'lia', 'Lia Campos');
  let perguntou = '';
  // Not awaited: no tap raises this question but news that arrives as the clock runs. The text is
  // kept for the loop below to find.
  responder(page, false).then((qual) => {
    perguntou = qual;
  });

  await abrirForm(outroCelular, 'marta', daQuarta);
  await escalar(outroCelular, 'lucas', 'Lucas Amaral');
  await salvar(outroCelular).click();
  await expect(titulo(outroCelular, 'Nova escala')).toHaveCount(0);
  await expect(async () => {
    await relogio.avancar(20_000);
    expect(perguntou).toContain('Este culto já ganhou uma escala');
  }).toPass();
  // After the question was declined, saving joins both choices in the schedule that the other
  // leader made.
  await salvar(page).click();
  await expect(titulo(page, 'Nova escala')).toHaveCount(0);
  expect(servemNa(igreja, QUARTA)).toEqual([['lia Vocal', 'lucas Baixo']]);

  const { escalas } = igreja.church;
  const dosDois = escalas.rows().find(({ quando }) => quando.evento_id === QUARTA);
  // Deletes the schedule so that the form opens as a new one, and puts the same row back while the
  // form is untouched. This time it must turn into the edit form without an answer from anybody.
  escalas.delete(dosDois?.id ?? '');
  await page.goto(`/ministries/escala-form?ministryId=min-louvor${daQuarta}`);
  await expect(titulo(page, 'Nova escala')).toBeVisible();
  if (dosDois) escalas.put(dosDois);
  await esperarMudanca(relogio, titulo(page, 'Editar escala'));
  await expect(aba(page, 'Participantes, 2')).toBeVisible();
});

test('what can’t be read is not wiped, and what can’t be saved stays on the screen', async ({
  page,
  igreja,
}) => {
  // Has no `times`, so the refusal lasts until `semCulto` is called.
  const semCulto = igreja.disturb('GET /api/ministerios/*/culto', { kind: 'refused', status: 503 });
  await abrirForm(page, 'davi', `&escalaId=${DOMINGO}`);
  await aba(page, 'Músicas').click();
  await expect(botao(page, 'Tentar de novo')).toBeVisible();
  // With the songs unread, adding one must not be offered: the list would start out empty and
  // could replace the real one.
  await expect(botao(page, 'Adicionar música')).toHaveCount(0);
  await aba(page, 'Detalhes').click();
  await campo(page, 'Observações').fill('Chegar às 17h.');

  // The right to write is taken away in between, and nothing tells the phone of it but the refusal.
  const semNovidades = await segurar(page, '**/api/atualizacoes');
  const { vinculos, escalas } = igreja.church;
  const dele = vinculos
    .rows()
    .find((v) => v.ministerio_id === 'min-louvor' && v.pessoa_id === 'pessoa-davi');
  vinculos.change(dele?.id ?? '', { lidera: false });
  await salvar(page).click();
  const aviso = page.getByRole('alert');
  await expect(aviso).toHaveText('Só a liderança do ministério pode fazer isso.');
  // The refused save has written nothing; the text exists on the screen alone.
  expect(escalas.get(DOMINGO)).toMatchObject({ observacoes: null });

  // The right is given back before the held news is released, so the phone doesn't learn of a loss
  // that is already over.
  vinculos.change(dele?.id ?? '', { lidera: true });
  semNovidades();
  semCulto();
  await expect(campo(page, 'Observações')).toHaveValue('Chegar às 17h.');
  await aba(page, 'Músicas').click();
  await botao(page, 'Tentar de novo').click();
  await expect(botao(page, 'Adicionar música')).toBeVisible();
  await salvar(page).click();
  await expect(titulo(page, 'Editar escala')).toHaveCount(0);
  expect(escalas.get(DOMINGO)).toMatchObject({ observacoes: 'Chegar às 17h.' });
  // All five songs are still there after a form that at first could not read them has been saved.
  expect(escalas.get(DOMINGO)?.musicas).toHaveLength(5);
});
