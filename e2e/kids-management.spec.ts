/*
 * Browser tests of the screens on which a Kids ministry is managed: children and guardians,
 * classes, rooms, roll calls and the label printer. A test drives the page as one signed-in person
 * and holds the church's own tables beside it, to change rows behind the page's back and to see
 * what was really stored. `igreja.disturb` spoils matching requests, either a set number of times
 * or until the function it returns is called, so it has to be set up before the press that sends
 * them. The log in `igreja.requests` then shows what was asked for, and how often.
 */
import type { Page } from '@playwright/test';
import { darSaida } from '@/local-church/kids';
import type { RunningChurch } from '@/local-church/server';
import { abrir, botao, expect, segurar, test, titulo } from './support/test';

/**
 * This room begins with four children present against a limit of three: the siblings Bento,
 * Cecília and Dora, and Davi Valente. The counts in the tests below rest on that.
 */
const SALA = 'vigilia-2027-03-10-turma-primarios';
/**
 * `resto` has to begin with an ampersand, because the address already carries a query.
 */
const gestao = (secao: string, resto = '') =>
  `/ministries/gestao/${secao}?ministerio=min-kids${resto}`;

/**
 * Counts what the church received. An end anchor in `caminho` matters: /\/criancas$/ counts
 * readings of the whole list and leaves out requests for a single child.
 */
const enviados = (igreja: RunningChurch, metodo: string, caminho: RegExp) =>
  igreja.requests.filter(({ method, path }) => method === metodo && caminho.test(path)).length;
/**
 * Gives back all rows of that name, not the first, so that a child stored twice shows up as a
 * second element.
 */
const criancas = ({ church }: RunningChurch, nome: string) =>
  church.criancas.rows().filter((uma) => uma.nome === nome);

/**
 * `dia` is written year first, as in '2023-05-01'. The wait at the end keeps the next step from
 * pressing something while the sheet still lies over the form.
 */
async function escolherNascimento(page: Page, dia: string) {
  await botao(page, 'Data de nascimento').click();
  const folha = page.getByRole('dialog', { name: 'Escolher data' });
  await folha.getByLabel('Data').fill(dia);
  await botao(folha, 'OK').click();
  await expect(folha).toBeHidden();
}

test('a child whose registration gets no answer is there once, and leads on to its guardians', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'kezia', gestao('criancas'));
  await botao(page, 'Nova criança').click();
  // Pressed with the form empty: the page itself has to stop it, so no POST may have reached the
  // church.
  await botao(page, 'Cadastrar').click();
  await expect(page.getByText('Confira os campos marcados.')).toBeVisible();
  expect(enviados(igreja, 'POST', /criancas$/)).toBe(0);

  await page.getByLabel('Nome completo').fill('Íris Prado');
  await page.getByRole('radio', { name: /^Juniores/ }).click();
  await escolherNascimento(page, '2023-05-01');
  // Three years old, she is too young for that class.
  await expect(page.getByRole('radio', { name: /^Juniores/ })).toHaveCount(0);
  // The class was chosen before the birth date was known. It goes together with its option, and
  // the form falls back to no class instead of keeping a choice that can't be seen.
  await expect(page.getByRole('radio', { name: 'Sem turma' })).toBeChecked();
  await page.getByRole('radio', { name: /^Maternal/ }).click();
  await page.getByLabel('Nome', { exact: true }).fill('Débora Prado');
  await page.getByLabel('Telefone').fill('(11) 97777-0000');
  await page.getByLabel('Alergias').fill('ovo');
  // The church stores the child, but the reply is lost. However the page gets over that, it must
  // not store her again: the array compared below has one element, and a second row would fail it.
  igreja.disturb('POST /api/criancas', { kind: 'half' }, { times: 1 });
  await botao(page, 'Cadastrar').click();

  await expect(titulo(page, 'Ficha da criança')).toBeVisible();
  await expect(titulo(page, 'Íris Prado')).toBeVisible();
  expect(criancas(igreja, 'Íris Prado')).toMatchObject([
    { alergias: 'ovo', turma_id: 'turma-maternal', ativo: true },
  ]);
  await expect(page.getByText('Nenhum responsável vinculado ainda')).toBeVisible();

  await page.getByLabel('Vincular responsável').fill('ana so');
  await expect(botao(page, 'Vincular Ana Souza')).toBeVisible();
  const procurar = '**/api/crianca-responsaveis/candidatas*';
  // Cut off in the browser, so this search never reaches the church. The route is set only after
  // the first search has shown its result, and it takes one request, so 'ana so' succeeds and 'ana
  // sou' fails.
  await page.route(procurar, (pedido) => pedido.abort(), { times: 1 });
  await page.getByLabel('Vincular responsável').fill('ana sou');
  await expect(page.getByText(/^Falha de conexão/)).toBeVisible();
  // Whoever was found before can still be chosen.
  await botao(page, 'Vincular Ana Souza').click();
  await expect(page.getByText('Ana Souza agora faz o check-in de Íris Prado.')).toBeVisible();
  await expect(page.getByLabel('Vincular responsável')).toHaveValue('');
  await page.getByRole('switch', { name: /^Ana Souza pode editar/ }).click();
  await expect(page.getByText('Ana Souza pode editar a ficha em Família.')).toBeVisible();

  await botao(page, 'Desvincular Ana Souza').click();
  // The button with the name only asks; this one confirms.
  await botao(page, 'Desvincular').click();
  await expect(page.getByText('Ana Souza deixou de ser responsável.')).toBeVisible();
  await botao(page, 'Desfazer').click();
  // The right to edit had been given before the link was removed. Finding it still on shows that
  // the undo restores the link as it was, and not merely a link.
  await expect(page.getByRole('switch', { name: /^Ana Souza pode editar/ })).toBeChecked();
});

test('an edit leaves the allergy that a parent has added meanwhile, and can be undone', async ({
  page,
  igreja,
}) => {
  const { church } = igreja;
  await abrir(page, 'kezia', gestao('kids-crianca', '&crianca=crianca-alice'));
  await botao(page, 'Editar ficha').click();
  // Written behind the form that is already open. If saving sent back the whole form as it was
  // first filled, 'camarão' would be lost.
  church.criancas.change('crianca-alice', { alergias: 'camarão' });
  await page.getByRole('switch', { name: 'Revisada pela equipe Kids' }).click();
  await page.getByLabel('Observações', { exact: true }).fill('Dorme com a boneca.');
  // The delay keeps the save under way long enough to see that the fields are locked meanwhile.
  igreja.disturb('PATCH /api/criancas/*', { kind: 'late', ms: 1500 }, { times: 1 });
  await botao(page, 'Salvar').click();
  // An allergy typed now would go with the sheet.
  await expect(page.getByLabel('Alergias')).not.toBeEditable();
  await expect(page.getByText('Ficha atualizada.')).toBeVisible();
  await expect(page.getByText('camarão')).toBeVisible();
  expect(church.criancas.get('crianca-alice')).toMatchObject({
    alergias: 'camarão',
    observacoes: 'Dorme com a boneca.',
    revisao_pendente: false,
  });
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  // The undo takes back the two fields changed here, to null and true, and leaves the allergy,
  // which came from somebody else.
  expect(church.criancas.get('crianca-alice')).toMatchObject({
    alergias: 'camarão',
    observacoes: null,
    revisao_pendente: true,
  });
  // Each reading brings the photos of all children: at first, before each write, and when its change is heard of.
  expect(enviados(igreja, 'GET', /\/criancas$/)).toBeLessThanOrEqual(5);
});

test('a child’s record hears who may no longer fetch it, and out of the pocket says nothing until it has been read again', async ({
  page,
  igreja,
  relogio,
}) => {
  const { criancas: fichas, responsaveis } = igreja.church;
  fichas.change('crianca-theo', {
    autoriza_terceiros: true,
    pessoas_autorizadas: 'Vera e Tio Rui',
  });
  await abrir(page, 'kezia', gestao('kids-crianca', '&crianca=crianca-theo'));
  await expect(page.getByText(/Vera e Tio Rui$/)).toBeVisible();
  await expect(page.getByText(/Mãe · pode retirar$/)).toBeVisible();
  // It may also stand open at the door all morning.
  responsaveis.change('theo-davi', { pode_retirar: false });
  fichas.change('crianca-theo', { pessoas_autorizadas: 'Tio Rui' });
  // Nobody touches the page: twenty seconds on its clock have to be enough for the open record to
  // hear of the change.
  await relogio.avancar(20_000);
  await expect(page.getByText(/Pai · não retira$/)).toBeVisible();
  await expect(page.getByText('Também podem buscar: Tio Rui')).toBeVisible();
  // All photos come along, so it is read for that change, and for no other.
  responsaveis.change('theo-davi', { parentesco: 'padrasto' });
  await relogio.avancar(20_000);
  await expect(page.getByText(/Padrasto · não retira$/)).toBeVisible();
  // One reading when the record was opened and one for the new `pessoas_autorizadas`. The changed
  // kinship comes in without a third.
  expect(enviados(igreja, 'GET', /\/criancas$/)).toBe(2);

  fichas.change('crianca-theo', { autoriza_terceiros: false, alergias: 'penicilina' });
  for (const { id, crianca_id } of responsaveis.rows()) {
    if (crianca_id === 'crianca-theo') responsaveis.change(id, { pode_retirar: false });
  }
  await page.getByLabel('Vincular responsável').fill('Marta');
  // The pattern takes in both `criancas` and `crianca-responsaveis`, so neither half of the record
  // can be refreshed before `ler` lets the requests go.
  const ler = await segurar(page, '**/api/cria*');
  await relogio.avancar(3_600_000);
  // An hour has passed on the clock, and this event tells the page that somebody looks at it
  // again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  // While the new reading is held back, the old one must not guide a handover: names, permissions
  // and allergy are gone. The text being typed is no reading and has to stay.
  await expect(page.getByText(/Tio Rui$|pode retirar$/)).toHaveCount(0);
  await expect(page.getByLabel('Vincular responsável')).toHaveValue('Marta');
  await expect(page.getByText('amendoim')).toHaveCount(0);
  ler();
  await expect(page.getByText('penicilina')).toBeVisible();
  await expect(page.getByText(/Mãe · não retira$/)).toBeVisible();
});

test('what was changed in a class can still be undone after a look at another one', async ({
  page,
  igreja: { church },
}) => {
  await abrir(page, 'kezia', gestao('turmas'));
  await botao(page, /^Editar a turma Primários/).click();
  await page.getByLabel('Idade máxima').fill('9');
  await botao(page, 'Salvar alterações').click();
  await expect(page.getByText('Turma atualizada.')).toBeVisible();
  expect(church.turmas.get('turma-primarios')?.faixa_max).toBe(9);

  // Opening another class and leaving it with Escape changes nothing, so it must not replace the
  // undo that is still on offer. That one belongs to Primários and takes its upper age from 9 back
  // to 8.
  await botao(page, /^Editar a turma Maternal/).click();
  await page.getByRole('dialog').press('Escape');
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  expect(church.turmas.get('turma-primarios')?.faixa_max).toBe(8);
});

test('one press reads again all that the list of rooms lacks', async ({ page, igreja }) => {
  // Neither refusal has a limit, so both reads go on failing, however often they are tried, until
  // `passou` is called for each.
  const falhas = ['GET /api/salas', 'GET /api/eventos'].map((pedido) =>
    igreja.disturb(pedido, { kind: 'refused', status: 503 }),
  );
  await abrir(page, 'kezia', gestao('salas'));
  const tentar = botao(page, 'Tentar de novo');
  await expect(tentar).toBeVisible();
  // Both must be lifted before the press. A button that repeated only one of the two reads would
  // leave the list incomplete.
  for (const passou of falhas) passou();
  await tentar.click();
  await expect(botao(page, /^Primários\. .* crianças/)).toBeVisible();
});

test('back from a child’s record, the list stands where it was left', async ({
  page,
  igreja: { church },
  relogio,
}) => {
  const [uma] = church.criancas.rows();
  if (!uma) throw new Error('The church has no children.');
  // Copies of a stored child make the list long enough to scroll. Counting from 10 gives each
  // number two digits, so /^Nina 2/ means 20 to 29, in the middle of the list.
  for (let i = 10; i < 40; i++) {
    church.criancas.put({ ...uma, id: `crianca-${i}`, nome: `Nina ${i}` });
  }
  await abrir(page, 'kezia', gestao('criancas'));
  await expect(botao(page, /^Alice Rezende/)).toBeVisible();
  // The wheel turns whatever lies under the pointer, so the pointer has to be over the list first.
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 1500);
  const nina = botao(page, /^Nina 2/).first();
  await nina.click();
  await expect(botao(page, 'Editar ficha')).toBeVisible();
  await relogio.avancar(120_000);
  // After two minutes the list may be read again on return. Holding that request shows that the
  // place is kept without it, and the last check that its arrival doesn't move the list either.
  const ler = await segurar(page, '**/api/criancas*');
  await page.goBack();
  await expect(nina).toBeInViewport();
  ler();
  await expect(nina).toBeInViewport();
});

test('rooms open for a service, of which one fails and is opened after all', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'kezia', gestao('salas'));
  await botao(page, /^Próximas/).click();
  await botao(page, 'Abrir sala no culto Quarta de oração').first().click();
  await page.getByRole('checkbox', { name: /^Berçário/ }).click();
  await page.getByLabel('Check-in abre às').fill('23h');
  await botao(page, 'Abrir 3 salas').click();
  // With 23h the form asks for an earlier time. The same three rooms pass once 19h is entered.
  await expect(page.getByText(/abra o check-in antes\.$/)).toBeVisible();
  await page.getByLabel('Check-in abre às').fill('19h');
  // Only the first request is refused. Three rooms asked for less that one makes two, and the
  // message has to tell both numbers.
  igreja.disturb('POST /api/salas', { kind: 'refused', status: 500 }, { times: 1 });
  await botao(page, 'Abrir 3 salas').click();
  await expect(page.getByText('2 salas abertas. Uma não abriu; confira a lista.')).toBeVisible();
  await botao(page, 'Abrir sala no culto Quarta de oração').first().click();
  await expect(botao(page, 'Abrir 2 salas')).toBeVisible();
});

test('the list of rooms goes on counting while a family takes its child home', async ({
  page,
  igreja: { church },
}) => {
  await abrir(page, 'kezia', gestao('salas'));
  await expect(botao(page, /^Primários\. .* 4\/3 crianças/)).toBeVisible();
  const checkins = church.checkins.rows().filter(({ sala_id }) => sala_id === SALA);
  // The exits are written straight into the church, as if from another device. Nothing is pressed
  // on this page, which must come to 0/3 by itself; hence the long wait after it.
  darSaida(church, checkins, 'responsavel');
  await expect(botao(page, /^Primários\. .* 0\/3 crianças/)).toBeVisible({ timeout: 45_000 });
});

test('siblings leave together, nobody leaves twice, and a roll call that can’t be read again says until when it is true', async ({
  page,
  igreja,
}) => {
  const { church } = igreja;
  await abrir(page, 'kezia', gestao('kids-sala', `&sala=${SALA}`));
  const irmaos = page.getByRole('button', { name: /^Dar saída ao grupo/ }).first();
  await irmaos.click();
  await expect(page.getByText(/^Confirmar a saída de Bento .+, Cecília .+ e Dora/)).toBeVisible();

  // Lets one child leave in the church alone, so that the page still believes it to be present.
  const levar = (quem: string) => {
    const checkins = church.checkins
      .rows()
      .filter((um) => um.sala_id === SALA && um.crianca_id === `crianca-${quem}`);
    darSaida(church, checkins, 'responsavel');
  };
  // Bento leaves between the question and its confirmation, which still names all three.
  levar('bento');
  await botao(page, 'Confirmar saída').click();
  await expect(page.getByRole('alert')).toContainText(/^Bento Nogueira já saiu às 10h/);
  await expect(page.getByText(/^saiu às 10h\d* · responsável$/)).toBeVisible();
  // The press was stopped before the exit was sent, so Cecília and Dora have not left by half a
  // group either.
  expect(enviados(igreja, 'POST', /\/saida$/)).toBe(0);

  await irmaos.click();
  igreja.disturb('POST /api/salas/*', { kind: 'half' }, { times: 1 });
  // Two temptations to send twice at once: a double press, and a reply that never comes. The
  // single POST counted below shows that neither led to a repeat.
  await botao(page, 'Confirmar saída').dblclick();
  await expect(page.getByText(/^Saída do grupo .+ registrada\.$/)).toBeVisible();
  expect(enviados(igreja, 'POST', /\/saida$/)).toBe(1);
  await expect(page.getByRole('button', { name: /^Dar saída de/ })).toHaveCount(1);
  // Whoever is next at the door doesn't wait for the rooms of all years.
  expect(enviados(igreja, 'GET', /\/api\/salas$/)).toBe(1);

  // The room can't be read until `lerDeNovo` is called. The page has to keep the roll call it has
  // and say from what time on it may be out of date.
  const lerDeNovo = igreja.disturb('GET /api/salas/*', { kind: 'refused', status: 503 });
  await botao(page, 'Atualizar').click();
  const semNoticias = page.getByText(/^Quem entrou ou saiu depois das 10h\d* pode não aparecer/);
  await expect(semNoticias).toBeVisible();
  // The door still knows him by it.
  await expect(page.getByLabel(/^Davi Valente\. presente/)).toBeVisible();
  lerDeNovo();
  await botao(page, 'Atualizar').click();
  await expect(semNoticias).toBeHidden();

  // The change alone isn't announced to the page; the event after it makes the page look again.
  levar('davizinho');
  // Out of the pocket again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByLabel(/^Davi Valente\. saiu/)).toBeVisible();
});

test('an open roll call says that the line has gone, and from when on it knows nothing', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrir(page, 'kezia', gestao('kids-sala', `&sala=${SALA}`));
  await expect(page.getByLabel(/^Davi Valente\. presente/)).toBeVisible();
  // Breaks the connection for the GET requests of the API until `comLinha` is called.
  const comLinha = igreja.disturb('GET /api/*', { kind: 'reset' });
  await relogio.avancar(30_000);
  await relogio.avancar(60_000);
  await expect(page.getByText(/^Quem entrou ou saiu depois das 10h\d* pode não/)).toBeVisible();
  // Whoever is to be given out is still known by it.
  await expect(page.getByLabel(/^Davi Valente\. presente/)).toBeVisible();
  comLinha();
  // No button is pressed here: within these seventy seconds the page has to ask again and take the
  // warning away on its own.
  await relogio.avancar(70_000);
  await expect(page.getByText(/^Quem entrou ou saiu depois/)).toBeHidden();
});

test('labels are switched off and on, with a warning of children who have none', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'kezia', gestao('impressora'));
  await expect(page.getByText('1 criança ficou sem etiqueta')).toBeVisible();
  // Checked means that labels are printed, although the name speaks of switching them off. After
  // this click `ativa` is false, and the undo checks the switch again.
  await page.getByRole('switch', { name: 'Desligar impressão' }).click();
  await expect(page.getByText('Impressão desligada.', { exact: true })).toBeVisible();
  await expect(page.getByText('Os check-ins continuam')).toBeVisible();
  expect(igreja.church.impressora.get('kids')?.ativa).toBe(false);
  await botao(page, 'Desfazer').click();
  await expect(page.getByRole('switch', { name: 'Desligar impressão' })).toBeChecked();
});

test('a leader of another ministry opens each address by hand, and sees no child', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', '/');
  for (const secao of ['criancas', 'turmas', 'salas', 'impressora', 'kids-crianca', 'kids-sala']) {
    const resto = `&crianca=crianca-miguel&sala=${SALA}`;
    // The Kids sections are asked for under the ministry that he does lead, so his right to manage
    // it must not open them. The child and the room are named in the address too, to leave no
    // section short of what it would show.
    await page.goto(gestao(secao, resto).replace('min-kids', 'min-louvor'));
    await expect(titulo(page, 'Esta parte é de quem cuida deste ministério')).toBeVisible();
  }
  // Open at the end, unlike the patterns above, so that a single child or room would count as
  // well. None may have been requested: refusing after the data has arrived wouldn't be enough.
  const pedidos = /^\/api\/(criancas|crianca-responsaveis|turmas|salas|kids)/;
  expect(enviados(igreja, 'GET', pedidos)).toBe(0);
});
