/*
 * Browser tests of what a member sees and answers about their own schedules: confirming, asking
 * for a substitute, days for the next month, and serving together with someone. Most open Louvor
 * as Ana, through `abrirLouvor` or through `abrirMinhaEscala`, which empties the ministry's
 * modules first. `igreja.disturb` makes chosen requests fail or come late, for a number of times
 * or until the function it returns is called. What the page then claims is compared, where an
 * answer was sent, with what the church has stored.
 */
import type { Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { ateVer } from './support/ate-ver';
import { aba, abrir, apertarAntes, botao, expect, segurar, test, titulo } from './support/test';

/** Next Sunday's service. Ana has two roles in it, and it is all that she has to answer this week. */
const DOMINGO = 'louvor-2027-03-14';
/**
 * Names Louvor itself, so reads of other ministries' schedules are left alone.
 */
const LER = 'GET /api/ministerios/min-louvor/escalas';
const RESPONDER = 'PATCH /api/ministerios/*/escalas/*';

/** Opens a page of Louvor, signed in. */
const abrirLouvor = (page: Page, quem: string, onde = '') =>
  abrir(page, quem, `/ministries/louvor${onde}`);

/** Without modules a ministry shows its members their own schedules. */
async function abrirMinhaEscala(page: Page, igreja: RunningChurch, onde = '') {
  // Done before the page opens, so that its first load already finds the ministry without modules.
  // `onde` follows `aba=escala` and therefore starts with `&`.
  igreja.church.ministerios.change('min-louvor', { abas: [] });
  await abrirLouvor(page, 'ana', `?aba=escala${onde}`);
}

/**
 * Gives one entry for each role Ana has on that Sunday, and an empty list when the schedule is
 * gone or she is no longer in it.
 */
const lugaresDeAna = ({ church }: RunningChurch) =>
  church.escalas.get(DOMINGO)?.itens.filter(({ pessoa_id }) => pessoa_id === 'pessoa-ana') ?? [];

test('confirmed by a hasty finger on the ministry’s home, a schedule is answered once, for every phone', async ({
  page,
  outroCelular,
  igreja,
}) => {
  // Installed before the page loads, so that the timers which the page starts run on the test's
  // clock.
  await page.clock.install();
  await abrirLouvor(page, 'ana');
  await abrirLouvor(outroCelular, 'davi');
  // They serve together on the 28th, where only one of the team has answered.
  const doLider = outroCelular.getByRole('button', { name: /Você: .* de 7 confirmados/ }).last();
  await expect(doLider).toHaveAccessibleName(/\. 1 de 7/);

  // The second of three such buttons, which is the one for the 28th, as the path of the request
  // below shows. Both clicks land on it.
  await botao(page, 'Confirmar presença em Culto de celebração').nth(1).dblclick();
  await expect(page.getByText('Presença confirmada. A liderança já vê.')).toBeVisible();
  await expect(doLider).toHaveAccessibleName(/\. 2 de 7/);
  await expect(botao(page, 'Confirmar presença em Culto de celebração')).toHaveCount(2);
  // Holds the requests of both phones, so the single path also proves that the second click sent
  // nothing more.
  const enviadas = igreja.requests.filter(({ method }) => method === 'PATCH');
  expect(enviadas.map(({ path }) => path)).toEqual([
    '/api/ministerios/min-louvor/escalas/louvor-2027-03-28',
  ]);

  // The modules go while the page is open, and it has to switch to the member's own list without a
  // reload.
  igreja.church.ministerios.change('min-louvor', { abas: [] });
  await ateVer(page, titulo(page, 'Suas escalas'));
  await botao(page, 'Por mês').click();
  await expect(page.getByText('Março de 2027 · 4 escalas')).toBeVisible();
  await expect(page.getByText('Sem resposta')).toHaveCount(1);
});

test('a card ends with what the church holds: no line, refused, reply lost, taken out of the team', async ({
  page,
  igreja,
  context,
}) => {
  // Triples the time limit, as the wait for the button to come back may alone take up to 25
  // seconds.
  test.slow();
  await abrirMinhaEscala(page, igreja);
  await expect(botao(page, 'Confirmo')).toBeVisible();
  // Cuts the browser's network, so this answer never reaches the church, unlike the refusal
  // further down, which comes from the church itself.
  await context.setOffline(true);
  await botao(page, 'Confirmo').click();
  // It stands over the list, and the card was further down.
  await expect(page.getByRole('alert')).toHaveText(/^Falha de conexão/);
  await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 });
  await expect(botao(page, 'Confirmo')).toBeEnabled();
  await context.setOffline(false);

  igreja.disturb(
    RESPONDER,
    { kind: 'refused', status: 409, detail: 'A escala fechou.' },
    { times: 1 },
  );
  await botao(page, 'Confirmo').click();
  await expect(page.getByRole('alert')).toHaveText('A escala fechou.');
  await expect(botao(page, 'Confirmo')).toBeEnabled();

  // The connection breaks once and nobody taps again, so the page has to reach the confirmed state
  // by itself.
  igreja.disturb(RESPONDER, { kind: 'reset' }, { times: 1 });
  await botao(page, 'Confirmo').click();
  await expect(page.getByText('Presença confirmada. A liderança já vê.')).toBeVisible();
  await expect(botao(page, 'Confirmo')).toHaveCount(0);
  // One tap answers for both of Ana's roles, hence two values.
  expect(lugaresDeAna(igreja).map(({ confirmada }) => confirmada)).toEqual([true, true]);

  // Clears the answer so that "Confirmo" can come back. Only Ana's two places are written, so the
  // others leave this schedule, which the rest of the test does not need.
  igreja.church.escalas.change(DOMINGO, {
    itens: lugaresDeAna(igreja).map((lugar) => ({ ...lugar, confirmada: null })),
  });
  // The live line may still be coming back; then the next look at the versions tells it.
  await expect(botao(page, 'Confirmo')).toBeVisible({ timeout: 25_000 });
  // While the answer is on its way, a leader changes the team.
  await page.route('**/escalas/*', async (route) => {
    // The team is emptied before the request is let through, so the church receives an answer from
    // someone who no longer serves there. The card then has to go, instead of staying with a
    // button that cannot work.
    igreja.church.escalas.change(DOMINGO, { itens: [] });
    await route.continue();
  });
  await botao(page, 'Confirmo').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(titulo(page, /^Culto de celebração/)).toHaveCount(0);
});

test('a request for a substitute: its reason, a failure that keeps it, one that comes late, success', async ({
  page,
  igreja,
}) => {
  // Its days are answered with "Não posso" too.
  igreja.church.pedidosDeDisponibilidade.delete('pedido-do-mes-que-vem');
  await abrirMinhaEscala(page, igreja);
  const folha = page.getByRole('dialog', { name: 'Não vai poder?' });
  const motivo = folha.getByLabel('Motivo do pedido de substituto');
  const pedir = folha.getByRole('button', { name: 'Pedir substituto' });
  await botao(page, 'Não posso').click();
  // Six characters with the blanks and two without: the blanks must not make it pass as a reason.
  await motivo.fill('  oi  ');
  await pedir.click();
  await expect(folha.getByRole('alert')).toHaveText('Escreva o motivo para a liderança.');

  const recusa = { kind: 'refused', status: 422, detail: 'Tente mais tarde.' } as const;
  // Set without `times`, so the refusal lasts until `aceitar()`. It meets the attempt in the open
  // sheet and also the one that is held back below.
  const aceitar = igreja.disturb(RESPONDER, recusa);
  await motivo.fill('Estarei viajando');
  await pedir.click();
  await expect(folha.getByRole('alert')).toHaveText('Tente mais tarde.');

  // Keeps the request waiting so that the sheet can be closed while it is being sent. Its failure
  // then arrives with no sheet to show it in.
  const soltar = await segurar(page, '**/escalas/*');
  await pedir.click();
  await expect(folha.getByRole('button', { name: 'Enviando…' })).toBeVisible();
  await folha.getByRole('button', { name: 'Fechar', exact: true }).click();
  await expect(folha).toBeHidden();
  soltar();
  // Outside the sheet the message has to say by itself which schedule it is about, so it carries
  // the day and the hour ahead of the church's own reason.
  await expect(page.getByRole('alert')).toHaveText(
    'O pedido de substituto para domingo, 14 de março, 10h · horário de Brasília não foi enviado. Tente mais tarde.',
  );

  aceitar();
  await botao(page, 'Não posso').click();
  // The reason has outlived two refusals and the closing of the sheet, so Ana need not write it
  // again.
  await expect(motivo).toHaveValue('Estarei viajando');
  await pedir.click();
  await expect(page.getByText(/^Pedido enviado\./)).toBeVisible();
  await expect(page.getByText('Pediu substituto')).toBeVisible();
  await expect(folha).toBeHidden();
  expect(lugaresDeAna(igreja)[0]).toMatchObject({ motivo_substituto: 'Estarei viajando' });
});

test('a link to a schedule of next month opens that month, and what a leader changes is followed', async ({
  page,
  igreja,
}) => {
  // What the leaders ask stands above the schedules, and comes later.
  igreja.disturb('GET /api/minha-disponibilidade', { kind: 'late', ms: 1500 });
  await abrirMinhaEscala(page, igreja, '&escala=louvor-2027-04-04');
  await expect(page.getByText('Abril de 2027 · 1 escala')).toBeVisible();
  // Waits until the late question is in the page. Checked earlier, the card could be in view
  // simply because nothing had pushed it down yet.
  await expect(titulo(page, 'Em quais cultos de abril você pode servir?')).toBeAttached();
  await expect(titulo(page, /^Culto de celebração/)).toBeInViewport({ ratio: 1 });
  // Whoever scrolls away is left there, whatever else the page has to tell.
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -400);
  await expect(titulo(page, /^Culto de celebração/)).not.toBeInViewport();
  // A much longer name makes the card change after Ana has scrolled away, which must not be taken
  // as a reason to bring it back into view.
  igreja.church.escalas.change('louvor-2027-04-04', {
    nome: 'Culto da manhã, com batismo e depois o almoço de todas as famílias',
  });
  await expect(titulo(page, /^Culto da manhã/)).toBeVisible();
  // Two frames give the page time to draw and to do any scrolling that follows. The check below
  // would otherwise pass at once, before an unwanted jump could happen.
  await page.evaluate(
    () => new Promise((r) => requestAnimationFrame(() => requestAnimationFrame(r))),
  );
  await expect(titulo(page, /^Culto da manhã/)).not.toBeInViewport();

  await botao(page, 'Calendário').click();
  await botao(page, 'Domingo, 4 de abril: escala sem resposta').click();
  await expect(titulo(page, /^Culto da manhã/)).toBeVisible();
  // A day without a schedule, to see that the calendar says so and does not go on showing the card
  // of the 4th.
  await page.getByRole('button', { name: /^Terça, 6 de abril/ }).click();
  await expect(titulo(page, 'Sem escala neste dia')).toBeVisible();

  await botao(page, 'Lista').click();
  // Leaves one schedule, which lies beyond the next seven days. That view is then empty and has to
  // point to the 4th of April instead.
  for (const { id } of igreja.church.escalas.rows()) {
    if (id !== 'louvor-2027-04-04') igreja.church.escalas.delete(id);
  }
  await botao(page, 'Próximos 7 dias').click();
  await expect(
    page.getByText('A próxima é domingo, 4 de abril, 10h · horário de Brasília.'),
  ).toBeVisible();
});

test('questions that come late push no schedule away from under the finger', async ({
  page,
  igreja,
}) => {
  // The delay has to outlast the loading of the card and the half second below, because the first
  // position is measured before the question comes in.
  igreja.disturb('GET /api/minha-disponibilidade', { kind: 'late', ms: 2500 });
  await abrirMinhaEscala(page, igreja);
  // As on a phone, which leaves it to the app.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' });
  const confirmo = botao(page, 'Confirmo');
  await expect(confirmo).toBeVisible();
  // Lets the layout settle, so that the measured position is the one a finger would aim at.
  await page.waitForTimeout(500);
  const lugar = await confirmo.boundingBox();
  await expect(titulo(page, 'Em quais cultos de abril você pode servir?')).toBeAttached();
  // The position counts from the top of the visible area, so it stays the same only if the page
  // scrolls along by the height of what came in above. It is polled because that correction may
  // follow a moment later.
  await expect.poll(async () => (await confirmo.boundingBox())?.y).toBe(lugar?.y);
});

test('what was ticked for the next month is still there after a look at the songs', async ({
  page,
}) => {
  // Opened with its modules in place, since the test needs the "Repertório" tab to go away to.
  await abrirLouvor(page, 'ana', '?aba=escala');
  const pergunta = titulo(page, 'Em quais cultos de abril você pode servir?');
  const posso = botao(page, 'Posso').first();
  await posso.click();
  await expect(posso).toHaveAttribute('aria-pressed', 'true');
  await aba(page, 'Repertório').click();
  // The question has left the page altogether, so the tick seen afterwards cannot just be an
  // element that was hidden for a while.
  await expect(pergunta).toHaveCount(0);
  await aba(page, /^Escala/).click();
  await expect(posso).toHaveAttribute('aria-pressed', 'true');
});

test('serving together is on, off, and back where it was when the church refuses', async ({
  page,
  igreja,
}) => {
  await abrirMinhaEscala(page, igreja);
  const chave = page.getByRole('switch', { name: 'Quero servir só junto com Davi' });
  await chave.click();
  await expect(page.getByText('Ana vai servir só junto com Davi')).toBeVisible();
  await expect(chave).toBeChecked();
  // Refuses the switching off, once. The switch has to return to on, and the next tap then goes
  // through.
  igreja.disturb('PUT /api/me/servir-junto', { kind: 'refused', status: 500 }, { times: 1 });
  await chave.click();
  await expect(page.getByRole('alert')).toHaveText(/^Erro no servidor/);
  // Looked at after the alert, when the refusal is known; before it the switch may still show the
  // wish that was not saved.
  await expect(chave).toBeChecked();
  await chave.click();
  // Ana's own wish is off now, while the one that Davi made stands, and the message has to tell
  // the two apart.
  await expect(page.getByText(/^Preferência salva\. Davi ainda pediu/)).toBeVisible();
  await expect(chave).not.toBeChecked();
});

test('the ministry’s home: nothing to serve, in a tunnel, and without the right to its schedules', async ({
  page,
  igreja,
}) => {
  await page.clock.install();
  await abrirLouvor(page, 'marta');
  await expect(page.getByText('Você não está em nenhuma escala próxima')).toBeVisible();

  // Lasts until `saida()`, so the reload fails and so does the attempt by hand.
  const saida = igreja.disturb(LER, { kind: 'reset' });
  await page.reload();
  await expect(page.getByRole('alert')).toHaveText(/^Falha de conexão/);
  // The birthdays are still there: a failed read of the schedules costs their own section and not
  // the whole page.
  await expect(titulo(page, 'Aniversariantes de março')).toBeVisible();
  await page.getByRole('button', { name: 'Tentar novamente' }).click();
  await expect(page.getByRole('alert')).toHaveText(/^Falha de conexão/);
  saida();
  // It also comes by itself.
  await ateVer(page, page.getByText('Você não está em nenhuma escala próxima'));

  igreja.disturb(LER, { kind: 'refused', status: 403 });
  await page.reload();
  // Shows that the page has loaded. Without the right to the schedules their section is left out,
  // and there is no error, as it would be missing on a blank page too.
  await expect(titulo(page, 'Aniversariantes de março')).toBeVisible();
  await expect(titulo(page, 'Minhas escalas')).toHaveCount(0);
});

test('the schedule tab says why it is empty, and tries again where that can help', async ({
  page,
  igreja,
}) => {
  const falha = igreja.disturb(LER, { kind: 'nonsense' });
  await abrirMinhaEscala(page, igreja);
  await expect(page.getByRole('alert')).toHaveText(/^Não foi possível carregar suas escalas/);
  await apertarAntes(botao(page, 'Tentar novamente'), falha);
  await expect(titulo(page, 'Suas escalas')).toBeVisible();

  // With the schedules on the screen, a failure only says so.
  const depois = igreja.disturb(LER, { kind: 'refused', status: 500 });
  // The deletion makes the page read again, and that read fails. The card therefore stays although
  // the church no longer has it, until a later attempt succeeds.
  igreja.church.escalas.delete(DOMINGO);
  await expect(page.getByRole('alert')).toHaveText(/^Erro no servidor/);
  await expect(titulo(page, /^Culto de celebração/)).toBeVisible();
  await apertarAntes(botao(page, 'Tentar novamente'), depois);
  await expect(titulo(page, /^Culto de celebração/)).toHaveCount(0);

  for (const { id } of igreja.church.escalas.rows()) igreja.church.escalas.delete(id);
  await expect(titulo(page, 'Você não está em nenhuma escala próxima')).toBeVisible();

  igreja.disturb(LER, { kind: 'refused', status: 403 });
  await page.reload();
  // Trying again cannot give a right that is missing, so no button for it is offered, unlike after
  // the failures above.
  await expect(page.getByRole('alert')).toHaveText(/^Você não tem permissão para acessar/);
  await expect(botao(page, 'Tentar novamente')).toHaveCount(0);
});

test('a service that the church has called off asks for no answer; the rehearsal in its place does', async ({
  page,
  outroCelular,
  igreja,
}) => {
  const { escalas, eventos } = igreja.church;
  // The event is called off and the schedules tied to it are left as they are, so the page has to
  // learn of it from the event.
  eventos.change('culto-2027-03-14', { cancelado: true });
  // The rehearsal moves to the same day with no event of its own, so the cancellation must not
  // spill over to it by date. Ana ends up with one card marked as cancelled and one that can be
  // confirmed.
  escalas.change('louvor-ensaio-2027-03-13', {
    pedir_confirmacao: true,
    quando: { evento_id: null, data: '2027-03-14', hora: '10:00', local: 'Templo' },
  });
  await abrirMinhaEscala(outroCelular, igreja);
  await expect(outroCelular.getByText('Cancelado', { exact: true })).toHaveCount(1);
  await expect(botao(outroCelular, 'Confirmo')).toHaveCount(1);
  // The same event as seen from another ministry: its schedule there is marked as cancelled and
  // asks for nothing either.
  await abrir(page, 'marta', '/ministries/diaconia?aba=escala');
  await expect(page.getByText('Cancelado', { exact: true })).toBeVisible();
  await expect(botao(page, 'Confirmo')).toHaveCount(0);
  await page.goto('/ministries/availability');
  // The 28th shows that the days have loaded and that serving is marked; the cancelled 14th must
  // then be free of that mark.
  await expect(botao(page, /28 de março: você serve/)).toBeVisible();
  await expect(botao(page, /14 de março: você serve/)).toHaveCount(0);
});
