/*
 * Walks through the schedules tab of Louvor in its timeline, list and calendar, as leaders,
 * members and somebody from outside the ministry. Most tests sign in through `abrirEscalas`, then
 * act on the page while the church changes underneath: rows are edited, or replies are lost,
 * delayed or refused. The app has to catch up by itself, so expectations wait for it, and the few
 * checks that don't wait come after something that has shown. Where nothing should be there, a
 * check comes after a sign that the page has loaded, since an empty page would pass too.
 */
import type { Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { aba, abrir, apertarAntes, botao, expect, test, titulo } from './support/test';

/**
 * Names the method and path that `disturb` acts upon. This one spells out the ministry, while the
 * next has `*` in place of the ministry and the schedule.
 */
const LER = 'GET /api/ministerios/min-louvor/escalas';
const RESPONDER = 'PATCH /api/ministerios/*/escalas/*';

/** Opens the schedules of Louvor, signed in. */
const abrirEscalas = (page: Page, quem: string) =>
  abrir(page, quem, '/ministries/louvor?aba=escala');

/**
 * The button's name ends in the current mode, as in "Modo de ver: Lista", so a pattern finds it
 * whichever mode is on.
 */
async function verComo(page: Page, modo: string) {
  await botao(page, /^Modo de ver/).click();
  await page.getByRole('menuitem', { name: modo }).click();
}

/** What the church holds of a person in a schedule. */
const respostasDe = ({ church }: RunningChurch, escala: string, pessoa: string) =>
  church.escalas
    .get(escala)
    ?.itens.filter(({ pessoa_id }) => pessoa_id === pessoa)
    .map(({ confirmada }) => confirmada);

test('confirmed in the timeline by a hasty finger, with the reply lost, then taken out of the team', async ({
  page,
  igreja,
}) => {
  await abrirEscalas(page, 'davi');
  const confirmar = botao(page, 'Confirmar presença em Culto de celebração');
  // One button for a schedule, not for a place: the 28th has two places for Davi and still counts
  // once.
  await expect(confirmar).toHaveCount(2);
  igreja.disturb(RESPONDER, { kind: 'reset' }, { times: 1 });
  // When the first button goes, the next one may move under the finger. The two nulls read below
  // show that the second press didn't confirm the 28th.
  await confirmar.first().dblclick();
  await expect(page.getByText('Presença confirmada. A liderança já vê.')).toBeVisible();
  await expect(confirmar).toHaveCount(1);
  expect(respostasDe(igreja, 'louvor-2027-03-21', 'pessoa-davi')).toEqual([true]);
  expect(respostasDe(igreja, 'louvor-2027-03-28', 'pessoa-davi')).toEqual([null, null]);

  // While the answer is on its way, a leader changes the team.
  await page.route('**/escalas/*', async (route) => {
    // The team is emptied before the request goes on, so the church receives an answer from
    // somebody who no longer has a place there.
    igreja.church.escalas.change('louvor-2027-03-28', { itens: [] });
    await route.continue();
  });
  await confirmar.click();
  await expect(page.getByRole('alert')).toBeVisible();
  // After the error the old button must not stay: the card has to show the team as it is now, with
  // nobody in it.
  await expect(confirmar).toHaveCount(0);
  await expect(botao(page, /Culto de celebração\. Ninguém escalado ainda/)).toBeVisible();
});

test('whoever comes for one schedule finds it in view, however far down or long past', async ({
  page,
  igreja,
}) => {
  const { escalas } = igreja.church;
  const domingo = escalas.get('louvor-2027-03-14');
  if (!domingo) throw new Error('No schedule to copy.');
  // Enough rows to push the wanted one far out of view. Days beyond 31 roll over into June:
  // `ensaio-57` falls on 26 June, since 57 - 31 = 26.
  for (let dia = 1; dia <= 60; dia++) {
    // Built and printed in UTC, so the machine's time zone can't move the date by a day.
    const data = new Date(Date.UTC(2027, 4, dia)).toISOString().slice(0, 10);
    const quando = { evento_id: null, data, hora: '19:00', local: null };
    escalas.put({ ...domingo, id: `ensaio-${dia}`, nome: `Ensaio ${dia}`, quando });
  }
  await abrirEscalas(page, 'ana');
  // The whole button must be in view, not just an edge of it.
  const naVista = (nome: RegExp) => expect(botao(page, nome)).toBeInViewport({ ratio: 1 });
  await page.goto('/ministries/louvor?aba=escala&escala=ensaio-57');
  await naVista(/^19:00, horário de Brasília. Ensaio 57/);
  await page.goto('/ministries/louvor?aba=escala&escala=louvor-2027-02-28');
  // The link names a schedule and no period, so the page itself has to turn to the past ones. From
  // 28 February to 10 March is 10 days.
  await expect(page.getByRole('tab', { name: 'Anteriores', selected: true })).toBeVisible();
  await expect(page.getByLabel('Domingo, 28, fev, há 10 dias')).toBeInViewport();

  // Once followed, the link is done with.
  await aba(page, 'Repertório').click();
  // The address is compared whole: a leftover `escala` would fail here.
  await expect(page).toHaveURL('/ministries/louvor?aba=repertorio');
});

test('filters by person, role and song show as many schedules as they promise, and only when applied', async ({
  page,
}) => {
  // In the browser a sheet hears the key for "back" only once it has faded in.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await abrirEscalas(page, 'davi');
  await verComo(page, 'Lista');
  // Matches rows by their form, a three-letter day, a number and a three-letter month, so that
  // they can be counted whatever they are called.
  const escalas = botao(page, /^\S{3}, \d+ \S{3} · /);
  await expect(escalas).toHaveCount(7);
  // The button's name carries the number of schedules, which is how the promise is read before
  // anything is applied.
  const aplicar = botao(page, /^Aplicar: /);
  const escolher = (name: string) => page.getByRole('checkbox', { name, exact: true }).click();

  // The browser's sheet hears Escape only once it has come in.
  const abrirFiltros = async (name: string) => {
    await botao(page, name).click();
    await expect(titulo(page, 'Filtrar escalas')).toBeFocused();
  };

  await abrirFiltros('Filtrar escalas');
  await botao(page, 'Pessoas: Qualquer pessoa').click();
  await escolher('Bruna Martins');
  await expect(aplicar).toHaveAccessibleName('Aplicar: 3 escalas com Bruna Martins');
  await escolher('Priscila Nogueira');
  // A second person raises the count from 3 to 4: people widen the choice among themselves. A role
  // added below narrows it to 3 again.
  await expect(aplicar).toHaveAccessibleName('Aplicar: 4 escalas');
  // Back goes up one page before it leaves.
  await page.keyboard.press('Escape');
  await expect(botao(page, 'Pessoas: Bruna Martins e mais 1')).toBeVisible();
  await botao(page, 'Funções: Qualquer uma').click();
  await page.getByLabel('Buscar', { exact: true }).fill('harpa');
  await expect(page.getByText('Nada com esse nome.')).toBeVisible();
  // A leading space and capitals must not keep the role from being found.
  await page.getByLabel('Buscar', { exact: true }).fill(' BATERIA');
  await escolher('Bateria');
  await expect(aplicar).toHaveAccessibleName('Aplicar: 3 escalas');
  await aplicar.click();
  await expect(escalas).toHaveCount(3);

  // The two people count as one filter and the role as the other, hence 2.
  await abrirFiltros('Filtros, 2 ligados');
  await botao(page, 'Limpar todos os filtros').click();
  await expect(aplicar).toHaveAccessibleName('Aplicar: 7 escalas');
  // Leaves without applying: the sheet had promised 7, yet the list must still hold 3.
  await page.keyboard.press('Escape');
  await expect(aplicar).toHaveCount(0);
  await expect(escalas).toHaveCount(3);

  // No Escape follows in this round, so there is no need to wait for the focus as `abrirFiltros`
  // does.
  await botao(page, 'Filtros, 2 ligados').click();
  await botao(page, 'Músicas: Qualquer uma').click();
  await escolher('Descanso');
  await expect(aplicar).toHaveAccessibleName('Aplicar: 1 escala');
  await aplicar.click();
  await expect(escalas).toHaveCount(1);

  await page.reload();
  // The mode outlives a reload and the filters don't: all 7 are back.
  await expect(botao(page, 'Modo de ver: Lista')).toBeVisible();
  await expect(escalas).toHaveCount(7);
});

test('the month tells of each day who serves what, and its leaders how many posts are filled', async ({
  page,
  outroCelular,
}) => {
  await abrirEscalas(page, 'davi');
  await verComo(page, 'Calendário');
  // Leaves the numbers open. It is found again after the visit to April, which shows that the
  // calendar is back in March.
  const postos = page.getByLabel(/^Março: \d+ de \d+ postos preenchidos, \d+ vagos$/);
  await expect(postos).toBeVisible();
  await botao(
    page,
    'Domingo, 21 de março: 1 escala de culto, 1 só do Louvor, você está escalado',
  ).click();
  await expect(titulo(page, 'Domingo, 21 de março')).toBeVisible();
  // The day's name promised one schedule for a service and one for Louvor alone, which makes the 2
  // listed here.
  await expect(page.getByText('2 escalas', { exact: true })).toBeVisible();

  // A day of the next month takes the calendar there; going back leaves the day as it is.
  await botao(page, 'Quinta, 1 de abril: sem escala').click();
  await expect(titulo(page, 'Abril de 2027')).toBeVisible();
  await expect(botao(page, 'Domingo, 4 de abril: 1 escala de culto')).toBeVisible();
  await botao(page, 'Mês anterior').click();
  await expect(postos).toBeVisible();
  // The calendar is in March again while the chosen day is still 1 April, so month and day are
  // held apart.
  await expect(titulo(page, 'Quinta, 1 de abril')).toBeVisible();
  await expect(titulo(page, 'Nenhuma escala neste dia.')).toBeVisible();
  await botao(page, 'Mês anterior').click();
  await expect(titulo(page, 'Fevereiro de 2027')).toBeVisible();
  // For a month gone by even a leader gets no count of posts.
  await expect(page.getByText(/ postos$/)).toHaveCount(0);

  await abrirEscalas(outroCelular, 'ana');
  await verComo(outroCelular, 'Calendário');
  // This wait comes first because the two absences after it would also hold on a page still
  // loading.
  await expect(botao(outroCelular, /^Domingo, 14 de março: .*você está escalado/)).toBeVisible();
  await expect(outroCelular.getByText(/ postos$/)).toHaveCount(0);
  await expect(botao(outroCelular, 'Nova escala')).toHaveCount(0);
});

test('a leader starts each kind of schedule, and the sheet is gone before the next screen comes', async ({
  page,
}) => {
  await abrirEscalas(page, 'davi');
  // Notes on the body, at the very moment the app changes the address, whether a sheet is still
  // open. Looking after the navigation would be too late to tell. The replacement lasts as long as
  // the document does, so the loop must not load the page anew.
  await page.evaluate(() => {
    // Bound to `history`, because the browser refuses the call without its owner.
    const ir = history.pushState.bind(history);
    history.pushState = (...para) => {
      const folha = document.querySelector('[aria-modal="true"]') ? 'ainda aberta' : 'fechada';
      document.body.dataset.folha = folha;
      ir(...para);
    };
  });
  for (const [caminho, endereco] of [
    [/^Para um culto da agenda/, '/ministries/escolher-culto?ministryId=min-louvor'],
    [/^Só do ministério/, '/ministries/escala-form?ministryId=min-louvor&tipo=ministerio'],
    [/^Montar automaticamente/, '/ministries/escalar?ministerio=min-louvor'],
  ] as const) {
    await botao(page, 'Nova escala').click();
    await botao(page, caminho).click();
    await expect(page).toHaveURL(endereco);
    await expect(page.locator('body')).toHaveAttribute('data-folha', 'fechada');
    // Returns to the schedules for the next round. Going back doesn't call `pushState`, so the
    // note stays until the next choice overwrites it.
    await page.goBack();
  }
  await botao(page, 'Nova escala').click();
  await botao(page, 'Fechar').click();
  await expect(botao(page, 'Nova escala')).toBeVisible();
  await expect(page).toHaveURL(/aba=escala/);
});

test('an empty list says why, and what gives it back', async ({ page, igreja }) => {
  // She is in the ministry and in none of its teams.
  await abrirEscalas(page, 'marta');
  const periodo = (name: string) => page.getByRole('tab', { name, exact: true }).click();
  const filtrar = async (mudar: () => Promise<void>) => {
    // The start of the name fits both "Filtrar escalas" and "Filtros, 2 ligados", so this works
    // whether filters are on or not.
    await botao(page, /^Filt/).click();
    await mudar();
    await botao(page, /^Aplicar/).click();
  };
  await filtrar(() => page.getByRole('switch', { name: 'Só as que eu participo' }).click());
  await expect(titulo(page, 'Você não está em nenhuma escala próxima')).toBeVisible();
  // The filter stays on when the period changes, and the words follow the period.
  await periodo('Anteriores');
  await expect(titulo(page, 'Você não serviu em escalas anteriores')).toBeVisible();
  // With a second filter the reason is no longer just that she doesn't serve, so the title speaks
  // of filters instead.
  await filtrar(async () => {
    await botao(page, /^Tipo/).click();
    await page.getByRole('radio', { name: 'Só do Louvor', exact: true }).click();
  });
  await expect(titulo(page, 'Nenhuma escala anterior com esses filtros')).toBeVisible();
  await periodo('Próximas');
  await expect(titulo(page, 'Nenhuma escala próxima com esses filtros')).toBeVisible();
  await botao(page, 'Limpar filtros').click();
  await expect(botao(page, 'Ver a escala de Vigília da família')).toBeVisible();

  // The page isn't reloaded: the app has to learn of it by itself. With no filter on, the title
  // must no longer blame one.
  for (const { id } of igreja.church.escalas.rows()) igreja.church.escalas.delete(id);
  await expect(titulo(page, 'Nenhuma escala publicada')).toBeVisible();
  await periodo('Anteriores');
  await expect(titulo(page, 'Nenhuma escala anterior')).toBeVisible();
});

test('what stands above the schedules comes with them, but never keeps them away', async ({
  page,
  igreja,
}) => {
  const pedidos = 'GET /api/minha-disponibilidade';
  const pergunta = titulo(page, 'Em quais cultos de abril você pode servir?');
  const escala = botao(page, 'Ver a escala de Vigília da família');
  // The function that comes back ends the disturbance; it is called before the next one is set for
  // the same address.
  const nenhumMais = igreja.disturb(pedidos, { kind: 'late', ms: 300 });
  await abrirEscalas(page, 'davi');
  await escala.waitFor();
  // Asks once, without waiting. An `expect` that waits would also pass if the question came in
  // late and pushed the schedules down.
  expect(await pergunta.isVisible()).toBe(true);

  nenhumMais();
  // Now the question gets no answer at all, and the schedules have to show without it.
  igreja.disturb(pedidos, { kind: 'silent' });
  await page.reload();
  await expect(escala).toBeVisible();
  await expect(pergunta).toHaveCount(0);
});

test('a first reading that fails, one that fails later, no right, and no member', async ({
  page,
  igreja,
  outroCelular,
}) => {
  const falha = igreja.disturb(LER, { kind: 'nonsense' });
  await abrirEscalas(page, 'davi');
  await expect(page.getByRole('alert')).toHaveText(/^Não foi possível carregar as escalas\. /);
  // Its leader can still start one.
  await expect(botao(page, 'Nova escala')).toBeVisible();
  // Ends the failure while the app's requests are held back, so the button can't vanish before it
  // is pressed.
  await apertarAntes(botao(page, 'Tentar novamente'), falha);
  const vigilia = botao(page, 'Ver a escala de Vigília da família');
  await expect(vigilia).toBeVisible();

  // This time there is a list on the screen already. The deletion makes the app read again, and
  // that reading is refused.
  const depois = igreja.disturb(LER, { kind: 'refused', status: 404, detail: 'Não há escalas.' });
  igreja.church.escalas.delete('louvor-2027-03-10');
  await expect(page.getByRole('alert')).toHaveText('Não há escalas.');
  // The old list stays beside the error, even with the card whose row is gone; it leaves once a
  // reading succeeds.
  await expect(vigilia).toBeVisible();
  await apertarAntes(botao(page, 'Tentar novamente'), depois);
  await expect(vigilia).toHaveCount(0);

  igreja.disturb(LER, { kind: 'refused', status: 403 });
  await page.reload();
  await expect(page.getByRole('alert')).toHaveText(/^Você não tem permissão para acessar/);
  // Asking again wouldn't give the right to see them, so no such button is offered.
  await expect(botao(page, 'Tentar novamente')).toHaveCount(0);

  await abrirEscalas(outroCelular, 'pedro');
  // Pedro isn't a member, so he gets a page that says so in its title instead of an error over the
  // list.
  await expect(titulo(outroCelular, 'Você não tem acesso a este ministério')).toBeVisible();
});

test('a service that the church calls off asks nobody to come any more', async ({
  page,
  igreja: { church },
}) => {
  await abrir(page, 'ana', '/ministries/louvor?aba=escala');
  const cartao = botao(page, /^10:00, .*Culto de celebração.*Vocal e Teclado/).first();
  await expect(cartao).toHaveAccessibleName(/pendente/);
  // The change is made to the service, not to the schedule that points to it, and the card must
  // show it all the same.
  church.eventos.change('culto-2027-03-14', { cancelado: true });
  // The clocks run at their normal pace here, so the wait has to outlast the time until the app
  // asks again.
  await expect(cartao).toHaveAccessibleName(/Cancelado\. Você: Vocal e Teclado\./, {
    timeout: 45_000,
  });
  await cartao.click();
  await expect(page.getByText('Este culto foi cancelado')).toBeVisible();
  // Her answer was still pending, yet nothing is left to confirm.
  await expect(botao(page, 'Confirmar')).toHaveCount(0);
});
