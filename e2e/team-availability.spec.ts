/*
 * Plays a leader of Louvor on the management pages, with members' answers and absences coming in,
 * and compares what the screens say with the rows that the church holds. The tests talk to the
 * church in two ways: they write to its tables to set a scene, and they lose a reply once to see
 * that a double press still ends in one clear outcome. Both have to happen before the press or the
 * page load that they are meant for. Rows are read after the screen has shown the outcome, because
 * reading them doesn't wait.
 */
import type { Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { abrir, botao, expect, naVista, test } from './support/test';

// A small phone, on which what an action came to may lie behind the tab bar.
test.use({ viewport: { width: 360, height: 740 } });

const abrirGestao = (page: Page, secao: string) =>
  abrir(page, 'davi', `/ministries/gestao/${secao}?ministerio=min-louvor`);

/**
 * Looks the row up anew at each call and gives undefined when May has no question, so it can also
 * tell that a cancelled undo left the question in place.
 */
const pedidoDeMaio = ({ church }: RunningChurch) =>
  church.pedidosDeDisponibilidade.rows().find(({ mes }) => mes === '2027-05');

test('leaders ask about a month, a member answers, and whoever builds the schedule sees it', async ({
  page,
  outroCelular,
  igreja,
}) => {
  // The page must find a month that nobody has asked about, so the row goes before the page is
  // opened.
  igreja.church.pedidosDeDisponibilidade.delete('pedido-do-mes-que-vem');
  await abrirGestao(page, 'disponibilidade');
  await expect(page.getByText('Ainda não foi pedida')).toBeVisible();
  await botao(page, 'Pedir para abril').click();
  await page.getByRole('radio', { name: 'Maio' }).click();
  await expect(page.getByLabel('Recado')).toHaveValue(/até o dia 30 em quais cultos de maio/);
  // An emptied message has to reach the church as null, which the row shows further down.
  await page.getByLabel('Recado').fill('');
  // Set for one request, so that a repeated one gets through. The press below is double as well,
  // and still one question to 11 people is what the leader reads.
  igreja.disturb('POST /api/ministerios/*/disponibilidade/pedidos', { kind: 'half' }, { times: 1 });
  await botao(page, 'Enviar para 11 pessoas').dblclick();
  await expect(page.getByText('Pergunta enviada pelo app para 11 pessoas.')).toBeVisible();
  await expect(page.getByText('Maio de 2027')).toBeVisible();
  await expect(page.getByText('0 de 11 responderam')).toBeVisible();
  expect(pedidoDeMaio(igreja)).toMatchObject({ respostas_ate: '2027-04-30', recado: null });

  await abrir(outroCelular, 'ana', '/ministries/louvor?aba=escala');
  // `all()` doesn't wait: without this line the loop could find no buttons and press nothing.
  // Names match whole, so "Não posso" isn't among them.
  await expect(botao(outroCelular, 'Posso').first()).toBeVisible();
  for (const posso of await botao(outroCelular, 'Posso').all()) await posso.click();
  // Takes back one of the answers just given: Ana can serve in May except on the 9th at 10:00.
  const domingo = outroCelular.getByRole('group', { name: 'Dom 09/05 · 10h' });
  await botao(domingo, 'Não posso').click();
  await botao(outroCelular, 'Enviar respostas').click();
  await expect(outroCelular.getByText('Respostas enviadas para a liderança')).toBeVisible();

  // Her answers would go with the question.
  await botao(page, 'Desfazer').click();
  await expect(page.getByText(/^A equipe já começou a responder\./)).toBeVisible();
  await naVista(botao(page, 'Desfazer pedido'));
  await botao(page, 'Cancelar').click();
  await expect(page.getByText('1 de 11 responderam')).toBeVisible();
  expect(pedidoDeMaio(igreja)).toBeDefined();

  // Ana is the one who answered, and for this service she said no: hence 0 who can, and 1 under
  // those who can't.
  await botao(page, 'Dom 09/05, 10:00: 0 de 7 podem. Toque para ver quem.').click();
  await expect(page.getByText('Não podem (1)')).toBeVisible();
  // On 2 May her "Posso" still stands, while Caio has sent nothing; the two candidates must not
  // look alike.
  await page.goto('/ministries/escalar?ministerio=min-louvor&mes=2027-05');
  await botao(page, /^Domingo, 2 de maio/).click();
  await botao(page, 'Escolher Vocal').first().click();
  await expect(page.getByTestId('candidato-pessoa-ana')).toContainText('Disse que pode');
  await expect(page.getByTestId('candidato-pessoa-caio')).toContainText('Não respondeu');
});

test('an absence opens places in every ministry, and taken back fills those that are still free', async ({
  page,
  igreja,
}) => {
  const { escalas } = igreja.church;
  const [louvor, kids] = ['louvor-2027-03-14', 'kids-2027-03-14'];
  // Reads the church afresh at each call. A schedule that doesn't exist gives an empty list, just
  // as one without Ana does.
  const lugaresDaAna = (escala: string) =>
    escalas.get(escala)?.itens.filter(({ pessoa_id }) => pessoa_id === 'pessoa-ana') ?? [];
  const [doLouvor] = lugaresDaAna(louvor);
  if (!doLouvor) throw new Error('Ana does not sing on Sunday.');
  // Ana now has three places in two schedules: two in Louvor and this copy in Kids, which replaces
  // whatever places Kids had.
  escalas.change(kids, { itens: [{ ...doLouvor, funcao: 'Auxiliar' }] });

  await abrirGestao(page, 'indisponibilidades');
  await botao(page, 'Registrar indisponibilidade').click();
  const folha = page.getByRole('dialog');
  await botao(folha, 'Registrar').click();
  await naVista(page.getByText('Escolha a pessoa.'));
  await folha.getByLabel('Buscar na equipe').fill('ana');
  await folha.getByRole('radio', { name: 'Escolher Ana Souza' }).click();
  await botao(folha, 'Início').click();
  await page.getByRole('dialog', { name: 'Escolher data' }).getByLabel('Data').fill('2027-03-14');
  await botao(page, 'OK').click();
  await naVista(page.getByText(/^Está na escala de Dom 14 10:00, Dom 14 10:00 \(Kids\)\./));
  // The warning alone changes nothing: both places are still hers until the absence is sent.
  expect(lugaresDaAna(louvor)).toHaveLength(2);

  // The reply that says which places she left doesn't come.
  igreja.disturb('POST /api/ministerios/*/indisponibilidades', { kind: 'half' }, { times: 1 });
  // The double press and the lost reply must not spoil the count: the message still has to name 2
  // schedules, though she held three places.
  await botao(folha, 'Registrar').dblclick();
  await expect(
    page.getByText('Ana indisponível em 14 mar. Saiu de 2 escalas e os postos ficaram vagos.'),
  ).toBeVisible();
  await naVista(botao(page, 'Desfazer'));
  expect([louvor, kids].flatMap(lugaresDaAna)).toEqual([]);
  // Priscila was away that day already. The 2 open places in the line below are the two that Ana
  // had in Louvor.
  await expect(botao(page, /^Domingo, 14 de março: indisponível: Ana, Priscila/)).toBeVisible();
  await expect(botao(page, /^Domingo, 14 de março, 10:00\. .* 2 postos vagos\./)).toBeVisible();

  // Somebody else helps out in the kids' ministry meanwhile.
  escalas.change(kids, { itens: [{ ...doLouvor, pessoa_id: 'pessoa-bruna', funcao: 'Auxiliar' }] });
  // Bruna now holds the place in Kids, so undoing gives back Ana's two in Louvor and has to say
  // that 1 stays taken.
  await botao(page, 'Desfazer').click();
  await expect(
    page.getByText(/mas 1 posto não voltou para Ana: já não estava livre\.$/),
  ).toBeVisible();
  expect(lugaresDaAna(louvor)).toHaveLength(2);
  expect(lugaresDaAna(kids)).toEqual([]);
});

test('a record is removed and brought back, and an affected service leads to its open places', async ({
  page,
  igreja,
}) => {
  const registrado = () => igreja.church.indisponibilidades.get('indisponivel-viagem');
  await abrirGestao(page, 'indisponibilidades');
  await botao(page, /^Priscila Nogueira, 14 mar/).click();
  await expect(page.getByText('Avisou por telefone. Volta na segunda.')).toBeVisible();
  // Removing takes two presses, on buttons of the same name. A locator that matches two buttons at
  // once fails, so the two may not be on the screen together.
  await botao(page, 'Remover').click();
  await botao(page, 'Remover').click();
  await expect(page.getByText('Indisponibilidade de Priscila removida.')).toBeVisible();
  await expect(page.getByText('Todos estão disponíveis nos cultos que faltam.')).toBeVisible();
  expect(registrado()).toBeUndefined();
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  expect(registrado()).toBeDefined();

  await botao(page, /^Domingo, 14 de março, 10:00/).click();
  await expect(page.getByTestId('posto-Vocal#1')).toBeVisible();
});

test('how often each one serves, and when', async ({ page }) => {
  await abrirGestao(page, 'quantas');
  await expect(page.getByText('Equipe em abril')).toBeVisible();
  // The page opens on April, the month after the test's date; the figures below belong to March.
  await botao(page, 'Mês anterior').click();
  await expect(page.getByLabel('1 pessoa ainda sem escala')).toBeVisible();
  await botao(page, 'Ana Souza: 3 escalas no mês. Toque para ver os cultos.').click();
  // Two roles in one service stand together on one line.
  await expect(page.getByText('Culto de celebração · Vocal · Teclado')).toBeVisible();
});
