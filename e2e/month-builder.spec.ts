/*
 * Browser tests of building a ministry's schedules for a month: filling places by hand or
 * automatically, taking a change back, publishing, and picking a service to schedule. They mostly
 * act as the leader Davi in Louvor, while `outroCelular` plays a team member or a second leader.
 * Results are checked on the screen and, through `servem`, in what the church has stored. Many
 * steps wait for the message of the previous change before going on, because the next one builds
 * on it.
 */
import type { Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { esperarMudanca } from './support/ate-ver';
import { aba, abrir, botao, expect, segurar, test, titulo } from './support/test';

/**
 * The stars leave the ministry and whatever follows `mes` open, so a read is caught whichever
 * month it asks for.
 */
const LER = 'GET /api/ministerios/*/escalas/mes*';
/** The last Wednesday of the month, which has no schedule yet. */
const QUARTA = 'oracao-2027-03-31';

/**
 * `onde` is added to a query that has already begun, so it has to start with `&`.
 */
const abrirMes = (page: Page, quem: string, onde = '') =>
  abrir(page, quem, `/ministries/escalar?ministerio=min-louvor${onde}`);
/**
 * `nome` carries the role and the number of the place within it, as in `Violão#1`.
 */
const posto = (page: Page, nome: string) => page.getByTestId(`posto-${nome}`);
/**
 * Works for a vacant place. Once somebody is in it the button is called "Trocar" instead of
 * "Escolher", and the first tap would find nothing.
 */
const escolher = async (page: Page, funcao: string, pessoa: string) => {
  await botao(page, `Escolher ${funcao}`).click();
  await botao(page, `Escolher ${pessoa}`).click();
};
/**
 * Looks the schedule up by its event and not by its own id. The result is undefined while the
 * event has no schedule, which differs from the empty list of a schedule without people.
 */
const servem = ({ church }: RunningChurch) =>
  church.escalas
    .rows()
    .find(({ quando }) => quando.evento_id === QUARTA)
    ?.itens.map(({ pessoa_id }) => pessoa_id);

test('a month is filled by hand and by the church, and the team sees it once it is published', async ({
  page,
  outroCelular,
  igreja,
}) => {
  await abrir(outroCelular, 'joana', '/ministries/louvor?aba=escala');
  const quartas = botao(outroCelular, /^19:30.* Quarta de oração\./);
  // Another schedule on Joana's phone shows that her list has loaded. Without this, finding no
  // `quartas` later could merely mean an empty page.
  await expect(botao(outroCelular, 'Ver a escala de Vigília da família')).toBeVisible();

  await abrir(page, 'davi', '/ministries/louvor?aba=gestao');
  await page.getByRole('button', { name: /^Escalar/ }).click();
  await expect(page.getByText('30 de 38 postos preenchidos')).toBeVisible();
  await botao(page, /^Quarta, 31 de março/).click();
  await escolher(page, 'Ministração', 'Joana Pires');
  await expect(page.getByText('Joana em ministração')).toBeVisible();
  await expect(posto(page, 'Ministração#1')).toContainText('Joana Pires');
  // Whoever is chosen for another place while this one is taken back would go unplaced.
  await botao(page, 'Escolher Violão').click();
  await expect(botao(page, 'Desfazer')).toHaveCount(0);
  await botao(page, 'Voltar aos postos').click();
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  await expect(posto(page, 'Ministração#1')).toContainText('Vago');
  // Taking back the first and sole choice leaves no schedule behind, not even an empty one.
  expect(servem(igreja)).toBeUndefined();
  await escolher(page, 'Ministração', 'Joana Pires');
  await expect(botao(page, 'Desfazer')).toBeVisible();
  await botao(page, 'Fechar').click();

  await botao(page, 'Montar automaticamente').click();
  await botao(page, 'Montar Março').click();
  await expect(page.getByText(/^Março montado: .* Confira e publique/)).toBeVisible();
  // Joana was placed by hand, and the automatic build has to fill in around her and not replace
  // her.
  expect(servem(igreja)?.[0]).toBe('pessoa-joana');
  expect(servem(igreja)?.length).toBeGreaterThan(3);
  // What has been built is still a draft: the church holds it, but the team's phone must not list
  // it before it is published.
  await expect(quartas).toHaveCount(0);

  await botao(page, 'Publicar março (2 cultos)').click();
  await expect(page.getByText('2 cultos publicados. A equipe já vê no app.')).toBeVisible();
  await expect(botao(page, /^Publicar/)).toHaveCount(0);
  await expect(quartas.first()).toBeVisible();
});

test('two leaders want the same place: the second one hears of it, and sees who is there', async ({
  page,
  outroCelular,
  igreja,
}) => {
  const onde = `&mes=2027-03&culto=${QUARTA}`;
  await abrirMes(page, 'davi', onde);
  await abrirMes(outroCelular, 'marta', onde);
  // Davi opens the choice while the place is still free, and Marta fills it before he picks. That
  // makes his list out of date by the time he taps Lia.
  await botao(page, 'Escolher Violão').click();
  await escolher(outroCelular, 'Violão', 'Tiago Rezende');
  await expect(outroCelular.getByText('Tiago em violão')).toBeVisible();

  await botao(page, 'Escolher Lia Campos').click();
  await expect(page.getByRole('alert')).toHaveText('Este posto já foi preenchido.');
  await expect(posto(page, 'Violão#1')).toContainText('Tiago Rezende');
  // The refused choice has written nothing: neither did Lia replace Tiago nor was she added beside
  // him.
  expect(servem(igreja)).toEqual(['pessoa-tiago']);

  // What she did stays when he takes back what he does now.
  await escolher(page, 'Baixo', 'Lucas Amaral');
  await expect(page.getByText('Lucas em baixo')).toBeVisible();
  await botao(outroCelular, 'Deixar Violão vago').click();
  await botao(outroCelular, 'Sim').click();
  await escolher(outroCelular, 'Vocal', 'Lia Campos');
  await expect(outroCelular.getByText('Lia em vocal')).toBeVisible();
  // By now Tiago has been put in, Lucas added, Tiago taken out and Lia added, which leaves Lucas
  // and Lia. Undo has to remove Lucas alone; putting back the team as it was before Davi's change
  // would bring Tiago back and lose Lia.
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  expect(servem(igreja)).toEqual(['pessoa-lia']);
});

test('whether to leave a place open is asked about a person, and not about who comes into the place since', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrirMes(page, 'davi', '&culto=culto-2027-03-14');
  await expect(posto(page, 'Vocal#1')).toContainText('Ana Souza');
  await botao(page, 'Deixar Vocal vago').click();
  await expect(page.getByText('Deixar vago?')).toBeVisible();
  const { escalas } = igreja.church;
  const itens = escalas.get('louvor-2027-03-14')?.itens ?? [];
  // With Ana's entry gone, Bruna becomes the first in "Vocal" and so moves into `Vocal#1`. A
  // question still open there would now be about her, and a "Sim" meant for Ana would take Bruna
  // out.
  escalas.change('louvor-2027-03-14', {
    itens: itens.filter(({ pessoa_id }) => pessoa_id !== 'pessoa-ana'),
  });
  await esperarMudanca(relogio, posto(page, 'Vocal#1').getByText('Bruna Martins'));
  await expect(page.getByText('Deixar vago?')).toHaveCount(0);
});

test('nothing is changed on top of what may be old, and a late answer finds its own month', async ({
  page,
  igreja,
}) => {
  await abrirMes(page, 'davi', `&culto=${QUARTA}`);
  // The refusal is set up when the change is already on its way, so it hits the read that comes
  // after. `times: 1` lets "Ler de novo" succeed.
  await page.route('**/posto', async (route) => {
    igreja.disturb(LER, { kind: 'refused', status: 503 }, { times: 1 });
    await route.continue();
  });
  await escolher(page, 'Violão', 'Tiago Rezende');
  await expect(page.getByText('Tiago em violão')).toBeVisible();
  await expect(page.getByText('A escala pode ter mudado.')).toBeVisible();
  // Tiago is stored, but the page could not read that, so the place still offers "Escolher". It is
  // locked until a read succeeds and turns it into "Trocar".
  await expect(botao(page, 'Escolher Violão')).toBeDisabled();
  await botao(page, 'Ler de novo').click();
  await expect(botao(page, 'Trocar Violão')).toBeEnabled();
  await expect(page.getByText('A escala pode ter mudado.')).toHaveCount(0);
  await botao(page, 'Fechar').click();

  // Keeps the publishing under way until `soltar()`. Meanwhile the month cannot be left with
  // "Próximo mês" and places cannot be changed, though a day may still be opened to look at.
  const soltar = await segurar(page, '**/publicar-mes');
  await botao(page, /^Publicar março/).click();
  await expect(botao(page, 'Próximo mês')).toBeDisabled();
  await botao(page, /^Domingo, 14 de março/).click();
  await expect(botao(page, 'Trocar Bateria')).toBeDisabled();
  soltar();
  await expect(botao(page, 'Trocar Bateria')).toBeEnabled();
  // The answer has arrived while a single day is open, so the news is kept back. It has to appear
  // on the month itself, even after a detour to another page.
  await expect(page.getByText('2 cultos publicados')).toHaveCount(0);
  await botao(page, 'Músicas e roteiro do culto').click();
  await expect(aba(page, /^Músicas/)).toBeVisible();
  await page.goBack();
  await expect(page.getByText('2 cultos publicados. A equipe já vê no app.')).toBeVisible();
  await botao(page, 'Próximo mês').click();
  await expect(page.getByText('Cultos de abril')).toBeVisible();
  // An undo left over from March must not be on offer in April.
  await expect(botao(page, 'Desfazer')).toHaveCount(0);
});

test('a service is picked from the list or the calendar, and opens its schedule’s form', async ({
  page,
}) => {
  await abrir(page, 'davi', '/ministries/escolher-culto?ministerio=min-louvor');
  // The complete name of the button. The list and the calendar both have to use it, as the same
  // constant finds the service in either.
  const quarta = 'Quarta de oração, QUA 31/03 às 19:30. Sem escala. Toque para montar a escala';
  await expect(botao(page, quarta)).toBeVisible();
  await expect(
    botao(page, /DOM 21\/03.* Já tem escala · 1 vaga\. Toque para editar/),
  ).toBeVisible();
  await expect(botao(page, /DOM 07\/03|QUA 24\/03/)).toHaveCount(0);

  await aba(page, 'Calendário').click();
  await botao(page, 'Segunda, 1 de março: sem culto').click();
  await expect(page.getByText('Nenhum culto em Segunda, 1 de março.')).toBeVisible();
  await botao(page, 'Quarta, 31 de março: 1 sem escala').click();
  await botao(page, quarta).click();
  // The month goes along in the address, next to the service that was picked.
  await expect(page).toHaveURL(
    `/ministries/escala-form?ministryId=min-louvor&tipo=culto&eventoId=${QUARTA}&mes=2027-03`,
  );
  await page.goBack();
  await botao(page, 'Mês anterior').click();
  // After the way back the calendar is still the chosen view, and the new month starts with no day
  // selected.
  await expect(page.getByText('Toque num dia com bolinha para ver os cultos.')).toBeVisible();
  await aba(page, 'Lista').click();
  await expect(titulo(page, 'Nenhum culto pela frente neste mês')).toBeVisible();
});

test('only months that can be built are opened, and only for who may build them', async ({
  page,
}) => {
  await abrirMes(page, 'davi');
  // In turn: a month that does not exist, one before the first allowed, one past the last, and one
  // without its leading zero. Each falls back to March 2027.
  for (const mes of ['2027-13', '2027-02', '2028-04', '2027-3']) {
    await page.goto(`/ministries/escalar?ministerio=min-louvor&mes=${mes}`);
    await expect(titulo(page, 'Março de 2027')).toBeVisible();
    await expect(botao(page, 'Mês anterior')).toBeDisabled();
  }
  // The last month that opens. The range runs from 2027-03 to 2028-03 with both ends included, so
  // here it is the way forward that is closed.
  await page.goto('/ministries/escalar?ministerio=min-louvor&mes=2028-03');
  await expect(titulo(page, 'Março de 2028')).toBeVisible();
  await expect(botao(page, 'Próximo mês')).toBeDisabled();
  await page.goto('/ministries/escalar?ministerio=min-kids');
  await expect(titulo(page, 'Só quem lidera este ministério monta a escala')).toBeVisible();
});
