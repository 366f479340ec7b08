/*
 * Follows a member's availability through the app: the days she marks as unavailable, and the yes
 * or no she gives for the services of a coming month. What the page shows is compared with the
 * rows and requests of the running church. Changes from elsewhere are written into the church
 * while the page is open, and their timing matters: with apertarAntes the tap lands before the
 * page has shown the change, with ateVer the page must first have caught up. The expected dates
 * and totals rest on the seeded calendar around 10 March 2027.
 */
import { respostaId } from '@/local-church/registros/disponibilidade';
import type { RunningChurch } from '@/local-church/server';
import { ateVer } from './support/ate-ver';
import { abrir, apertarAntes, botao, entrar, expect, test, titulo } from './support/test';

const MINHAS = '/api/indisponibilidades/minhas';

/**
 * Lists the reasons on Ana's rows in the church, not on the page, so that a duplicate left by a
 * lost reply can be counted.
 */
const motivos = ({ church }: RunningChurch) =>
  church.indisponibilidades
    .rows()
    .filter(({ pessoa_id }) => pessoa_id === 'pessoa-ana')
    .map(({ motivo }) => motivo);

test('a marked day frees the places on it: once, with two taps and a lost reply; deleting it gives none back', async ({
  page,
  igreja,
  context,
}) => {
  // Counts the requests as well, because the rows alone would not show a second one that was
  // turned away.
  const enviados = () =>
    igreja.requests.filter(({ method, path }) => method === 'POST' && path === MINHAS);
  await abrir(page, 'ana', '/ministries/availability');
  await botao(page, 'Segunda, 15 de março: indisponível').click();
  await expect(page.getByRole('alert')).toHaveText(/^Esse dia já está marcado/);
  await botao(page, 'Terça, 9 de março').click();
  await expect(page.getByRole('alert')).toHaveText('Esse dia já passou.');

  await botao(page, 'Domingo, 14 de março: você serve em Louvor').click();
  // The tapped day is offered as the end of the period too, so a single day needs no further
  // choice.
  await expect(botao(page, 'Data final')).toHaveAccessibleDescription('14/03/2027');
  await page.getByLabel('Justificativa da indisponibilidade').fill(' Viagem ');
  igreja.disturb(`POST ${MINHAS}`, { kind: 'half' }, { times: 1 });
  // Both clicks run in one turn of the page's script, so the second comes before the button could
  // be redrawn.
  await botao(page, 'Marcar').evaluate((toque: HTMLElement) => {
    toque.click();
    toque.click();
  });
  await expect(
    page.getByText('Indisponibilidade marcada. A escala do dia 14 foi liberada.'),
  ).toBeVisible();
  await expect(botao(page, 'Domingo, 14 de março: indisponível')).toBeVisible();
  // The reason was typed as ' Viagem ' and is stored without the blanks. One row and one request
  // show that neither the second tap nor the lost reply led to another.
  expect(motivos(igreja).filter((motivo) => motivo === 'Viagem')).toHaveLength(1);
  expect(enviados()).toHaveLength(1);
  const equipe = igreja.church.escalas.get('louvor-2027-03-14')?.itens ?? [];
  // An empty team would satisfy the next check without proving anything, so others must still be
  // serving.
  expect(equipe.length).toBeGreaterThan(0);
  expect(equipe.map(({ pessoa_id }) => pessoa_id)).not.toContain('pessoa-ana');

  await botao(page, 'Apagar indisponibilidade de 14/03').click();
  await context.setOffline(true);
  await botao(page, 'Confirmar exclusão de 14/03').click();
  await expect(page.getByRole('alert').first()).toHaveText(/^Falha de conexão/);
  await context.setOffline(false);
  // The first confirmation failed without a connection and left the question open, so the same
  // button can be tapped again.
  await botao(page, 'Confirmar exclusão de 14/03').click();
  await expect(page.getByText(/^Período apagado/)).toBeVisible();
  await expect(page.getByRole('alert')).toHaveCount(0);
  // The label is the bare date, without "você serve em Louvor": the day is free again, but Ana is
  // not put back on the schedule.
  await expect(botao(page, 'Domingo, 14 de março')).toBeVisible();
  expect(motivos(igreja)).not.toContain('Viagem');
});

test('the home and the ministry follow a marked day, and the home an answer', async ({
  page,
  igreja,
}) => {
  // Without these two schedules, the next one on the home is that of 14 March, the day this test
  // marks.
  for (const id of ['louvor-2027-03-10', 'louvor-ensaio-2027-03-13']) {
    igreja.church.escalas.delete(id);
  }
  await entrar(page, 'ana@orvu.test');
  // The pattern leaves out the date, so the same locator follows the card from 14 to 28 March.
  const proxima = page.getByRole('button', { name: /^Culto de celebração, Louvor/ });
  const abrirLouvor = page.getByRole('button', { name: /^Louvor, Ministério/ });
  const inicio = page.getByRole('tab', { name: 'Início', exact: true }).last();
  await expect(proxima).toHaveText(/^14mar/);
  await abrirLouvor.click();
  await expect(page.getByLabel('3 escalas suas')).toBeVisible();
  await inicio.click();
  await page.getByRole('button', { name: /^Minha disponibilidade/ }).click();
  await botao(page, 'Domingo, 14 de março: você serve em Louvor').click();
  await page.getByLabel('Justificativa da indisponibilidade').fill('Viagem');
  await botao(page, 'Marcar').click();
  await expect(page.getByText(/^Indisponibilidade marcada/)).toBeVisible();
  await inicio.click();
  await expect(proxima).toHaveText(/^28mar/);
  await abrirLouvor.click();
  await expect(page.getByLabel('2 escalas suas')).toBeVisible();
  await botao(page, 'Confirmar presença em Culto de celebração').first().click();
  await inicio.click();
  await expect(proxima).toHaveText(/^28mar.*Confirmada$/);
});

test('a service that comes in while a month is being answered is asked for, and not refused unseen', async ({
  page,
  igreja,
}) => {
  const { eventos } = igreja.church;
  const culto = page.getByRole('group', { name: 'Dom 04/04 · 18h' });
  await abrir(page, 'ana', '/ministries/louvor?aba=escala');
  const posso = botao(page, 'Posso');
  // all() takes the buttons present at that moment and waits for none, so the first one has to be
  // visible before it is called.
  await expect(posso.first()).toBeVisible();
  for (const toque of await posso.all()) await toque.click();
  const manha = eventos.rows().find(({ data }) => data === '2027-04-04');
  // The evening service is added just as the button is tapped. Had the page drawn it first, the
  // unanswered service would have taken the button away and the tap would test nothing.
  await apertarAntes(
    botao(page, 'Enviar respostas'),
    () =>
      manha &&
      eventos.put({ ...manha, id: 'culto-da-noite', hora_inicio: '18:00', hora_fim: '20:00' }),
  );
  await expect(page.getByText(/: diga se pode também em Dom 04\/04 · 18h\.$/)).toBeInViewport();
  await expect(page.getByText('Marque todos os cultos para enviar.')).toBeVisible();
  await culto.getByRole('button', { name: 'Posso', exact: true }).click();
  await botao(page, 'Enviar respostas').click();
  // The eight services of April and the added one make nine. One falls on a day Ana had already
  // marked, which leaves eight.
  await expect(page.getByText('Você pode em 8 de 9 cultos')).toBeVisible();
});

test('a month’s answers never promise a day that was marked since, nor another one than was ticked, and end when the leaders close them', async ({
  page,
  igreja,
}) => {
  const { eventos, indisponibilidades, pedidosDeDisponibilidade } = igreja.church;
  const culto = (rotulo: string) => page.getByRole('group', { name: rotulo });
  // Installed before the page opens, since timers set earlier would run on the real clock and not
  // on Playwright's.
  await page.clock.install();
  // Without modules a ministry shows its members their own schedules.
  igreja.church.ministerios.change('min-louvor', { abas: [] });
  await abrir(page, 'ana', '/ministries/louvor?aba=escala');
  await expect(page.getByText('Indisponível: Plantão no hospital')).toBeVisible();
  await expect(page.getByText('Marque todos os cultos para enviar.')).toBeVisible();
  for (const posso of await botao(page, 'Posso').all()) await posso.click();
  // Who can come on Sunday morning hasn't said so of Thursday evening.
  eventos.change('culto-2027-04-25', { data: '2027-04-29', hora_inicio: '20:00' });
  await ateVer(page, culto('Qui 29/04 · 20h'));
  // The moved service counts as unanswered again, and one open answer is enough to withhold the
  // button.
  await expect(botao(page, 'Enviar respostas')).toHaveCount(0);
  await culto('Qui 29/04 · 20h').getByRole('button', { name: 'Posso', exact: true }).click();
  await culto('Qua 07/04 · 19h30').getByRole('button', { name: 'Não posso' }).click();
  igreja.disturb('PUT /api/minha-disponibilidade/*', { kind: 'half' }, { times: 1 });
  await botao(page, 'Enviar respostas').dblclick();
  await expect(page.getByText('Respostas enviadas para a liderança')).toBeVisible();
  // Of the eight services, one falls on the hospital shift and one was declined: 8 - 2 = 6.
  await expect(page.getByText('Você pode em 6 de 8 cultos')).toBeVisible();

  await botao(page, 'Mudar respostas').click();
  await culto('Qua 07/04 · 19h30').getByRole('button', { name: 'Posso', exact: true }).click();
  // Stands for a day marked on another phone. The yes for 7 April would raise the total to 7 of 8,
  // but the wedding on the 4th takes one away, so it ends at 6 again.
  indisponibilidades.put({
    id: 'no-outro-celular',
    pessoa_id: 'pessoa-ana',
    tipo: 'periodo',
    motivo: 'Casamento',
    data_inicio: '2027-04-04',
    data_fim: '2027-04-04',
    dia_semana: null,
    observacao: null,
    registrado_por: null,
    em: '2027-03-10T13:00:00Z',
    saidas: [],
  });
  await ateVer(page, page.getByText('Indisponível: Casamento'));
  await botao(page, 'Enviar respostas').click();
  await expect(page.getByText('Você pode em 6 de 8 cultos')).toBeVisible();
  const envios = igreja.requests.filter(({ method }) => method === 'PUT');
  // Two entries, so the double tap sent the month once. The first carries 4 April; the second must
  // leave it out, because the day was marked in between.
  expect(envios.map(({ body }) => JSON.stringify(body).includes('2027-04-04'))).toEqual([
    true,
    false,
  ]);

  await botao(page, 'Mudar respostas').click();
  // The deadline moves to the day before today, which closes the request while the answers are
  // being edited.
  pedidosDeDisponibilidade.change('pedido-do-mes-que-vem', { respostas_ate: '2027-03-09' });
  await ateVer(page, page.getByText('Louvor · respostas encerradas em 09/03'));
  await expect(botao(page, 'Enviar respostas')).toHaveCount(0);
  await expect(botao(page, 'Mudar respostas')).toHaveCount(0);
});

test('what a member answers on another phone is answered here, and changed from there', async ({
  page,
  igreja,
}) => {
  await page.clock.install();
  igreja.church.ministerios.change('min-louvor', { abas: [] });
  await abrir(page, 'ana', '/ministries/louvor?aba=escala');
  await expect(page.getByText('Marque todos os cultos para enviar.')).toBeVisible();
  const [pedido_id, pessoa_id] = ['pedido-do-mes-que-vem', 'pessoa-ana'];
  for (const { id: evento_id, data } of igreja.church.eventos.rows()) {
    // Other months stay out. Of the eight April services, the one on the 7th gets the single yes,
    // hence 1 of 8.
    if (!data.startsWith('2027-04')) continue;
    const id = respostaId(pedido_id, pessoa_id, evento_id);
    const pode = data === '2027-04-07';
    igreja.church.respostasDeDisponibilidade.put({ id, pedido_id, pessoa_id, evento_id, pode });
  }
  await ateVer(page, page.getByText('Você pode em 1 de 8 cultos'));
  await botao(page, 'Mudar respostas').click();
  // The form must start from the answers given elsewhere. exact keeps 'Não posso' out, since a
  // name otherwise matches in part and regardless of case.
  await expect(page.getByRole('button', { name: 'Posso', exact: true, pressed: true })).toHaveCount(
    1,
  );
  // Its leaders ask no more, and the card that said so would go with the request.
  await apertarAntes(botao(page, 'Enviar respostas'), () =>
    igreja.church.pedidosDeDisponibilidade.delete(pedido_id),
  );
  await expect(page.getByRole('alert')).toHaveText('Este pedido não existe mais.');
  await expect(botao(page, 'Enviar respostas')).toHaveCount(0);
});

test.describe('shortly before midnight', () => {
  test.use({ momento: '2027-03-10T23:58:00-03:00' });

  test('answers that come too late are refused where they were given', async ({
    page,
    igreja,
    relogio,
  }) => {
    const { ministerios, pedidosDeDisponibilidade } = igreja.church;
    ministerios.change('min-louvor', { abas: [] });
    pedidosDeDisponibilidade.change('pedido-do-mes-que-vem', { respostas_ate: '2027-03-10' });
    await abrir(page, 'ana', '/ministries/louvor?aba=escala');
    await expect(page.getByText('Marque todos os cultos para enviar.')).toBeVisible();
    const cultos = page.getByRole('group', { name: '/04 ·' });
    for (const naoPosso of await cultos.getByRole('button', { name: 'Não posso' }).all()) {
      await naoPosso.click();
    }
    // Until they are sent, nothing tells the phone that it is too late.
    const voltar = igreja.disturb('GET /api/minha-disponibilidade', {
      kind: 'refused',
      status: 503,
    });
    // The pattern needs one more path segment than the plain read, so it catches the sending.
    // Ending the refusal there lets the phone read that the request is closed once its answers are
    // turned down.
    await page.route('**/minha-disponibilidade/*', async (route) => {
      voltar();
      await route.continue();
    });
    // 180,000 ms are three minutes, so 23:58 becomes 00:01 on 11 March, one minute past a deadline
    // that ran to the end of the 10th.
    await relogio.avancar(180_000);
    await botao(page, 'Enviar respostas').click();
    await expect(page.getByRole('alert')).toHaveText('O prazo para responder já terminou.');
    await expect(page.getByText('Louvor · respostas encerradas em 10/03')).toBeVisible();
    await expect(botao(page, 'Enviar respostas')).toHaveCount(0);
  });
});

test('my availability without the list, refused, and for who serves nowhere', async ({
  page,
  outroCelular,
  igreja,
}) => {
  // Each disturb returns the function that ends it. voltar keeps both, so that the two reads can
  // recover together just before the retry.
  const voltar = [`GET ${MINHAS}`, 'GET /api/meu-inicio'].map((leitura) =>
    igreja.disturb(leitura, { kind: 'refused', status: 500 }),
  );
  // With these rows gone, a list that loads properly is an empty one, which must look different
  // from a list that failed.
  igreja.church.indisponibilidades.delete('indisponivel-plantao');
  igreja.church.indisponibilidades.delete('indisponivel-aula');
  await abrir(page, 'ana', '/ministries/availability');
  await expect(page.getByRole('alert')).toHaveText(/^Erro no servidor/);
  await expect(page.getByLabel('Carregando dias marcados')).toBeHidden();
  await apertarAntes(botao(page, 'Tentar novamente'), () => voltar.map((ler) => ler()));
  await expect(titulo(page, 'Nenhum dia marcado')).toBeVisible();
  await expect(botao(page, 'Domingo, 14 de março: você serve em Louvor')).toBeVisible();

  // What a day answers doesn't push another one under the finger.
  const ontem = botao(page, 'Terça, 9 de março');
  const lugar = await ontem.boundingBox();
  await ontem.click();
  await expect(page.getByRole('alert')).toHaveText('Esse dia já passou.');
  expect(await ontem.boundingBox()).toEqual(lugar);

  const detail = 'Só quem serve em um ministério marca indisponibilidade.';
  igreja.disturb(`POST ${MINHAS}`, { kind: 'refused', status: 403, detail });
  await botao(page, 'Marcar dias').click();
  // With no reason filled in, the form answers with its own message. The church's refusal appears
  // once there is one, and the typed text has to survive it.
  await botao(page, 'Marcar').click();
  await expect(page.getByRole('alert')).toHaveText(/^Escreva o motivo/);
  await page.getByLabel('Justificativa da indisponibilidade').fill('Viagem');
  await botao(page, 'Marcar').click();
  await expect(page.getByRole('alert')).toHaveText(detail);
  await expect(page.getByLabel('Justificativa da indisponibilidade')).toHaveValue('Viagem');
  await botao(page, 'Fechar').click();
  await expect(page.getByRole('alert')).toHaveCount(0);

  await abrir(outroCelular, 'pedro', '/ministries/availability');
  await expect(titulo(outroCelular, 'A disponibilidade é de quem serve')).toBeVisible();
});
