/*
 * Tests the registering of one's own presence at a service when the reply gets lost, the hour
 * passes or nothing can be read. The hours of the services are set in `igreja.church` before the
 * page opens, and `relogio` then moves the time while the screen stays as it is. Requests recorded
 * by `igreja` show what was really sent. Disturbances without `times` last until the function they
 * returned is called.
 */
import { cultoDeHojeId } from '@/local-church/seed/agenda';
import { abrir, botao, expect, test, titulo, usarOApp } from './support/test';

const HORA = 3_600_000;

test('presence is registered once, though the button is pressed twice and the reply is lost', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'ana', '/presence');
  await expect(page.getByText(/^Na escala · /).first()).toBeVisible();
  // Only the first POST is disturbed. The app can still read the presence afterwards, and so it
  // finds out that it was registered.
  igreja.disturb('POST /api/minha-presenca', { kind: 'half' }, { times: 1 });
  await botao(page, 'Registrar presença').dblclick();
  await expect(titulo(page, 'Presença registrada')).toBeVisible();
  await expect(page.getByRole('alert')).toContainText('Conexão oscilou');
  await expect(page.getByText('Escala cumprida', { exact: true })).toBeVisible();
  const enviados = igreja.requests.filter(
    ({ method, path }) => method === 'POST' && path === '/api/minha-presenca',
  );
  // One request for two presses and a broken reply: neither the second press nor the recovery may
  // send it again.
  expect(enviados).toHaveLength(1);
});

test('the line goes once a presence has arrived: it is said to be registered as soon as the church answers', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'ana', '/presence');
  await expect(botao(page, 'Registrar presença')).toBeVisible();
  // In contrast to the test before, reading fails as well. The app can't find out what became of
  // its POST and has to report a failure at first.
  const comLinha = igreja.disturb('GET /api/minha-presenca', { kind: 'refused', status: 503 });
  igreja.disturb('POST /api/minha-presenca', { kind: 'half' }, { times: 1 });
  await botao(page, 'Registrar presença').click();
  await expect(page.getByText('Não foi possível registrar presença')).toBeVisible();
  comLinha();
  // No button is pressed after the line is back, so the wait must leave room for the app's own
  // next question.
  await expect(titulo(page, 'Presença registrada')).toBeVisible({ timeout: 15_000 });
  await expect(page.getByRole('alert')).toContainText('Conexão oscilou');
});

test('whoever waits with the screen open gets the button when the hour comes', async ({
  page,
  igreja,
  relogio,
}) => {
  // Moves the opening to 11:00, later than the moment at which the page is opened.
  igreja.church.eventos.change(cultoDeHojeId('2027-03-10'), { hora_checkin_inicio: '11:00' });
  await abrir(page, 'ana', '/presence');
  await expect(page.getByText(/^O check-in deste culto abre às 11h \(/)).toBeVisible();
  // In one go: a second one would run out the time of the request that the first one causes.
  await relogio.avancar(HORA + 20_000);
  await expect(botao(page, 'Registrar presença')).toBeVisible();
});

test('the check-in ends with the screen open: the next service shows, and an old press is told so', async ({
  page,
  igreja,
  relogio,
}) => {
  const { eventos } = igreja.church;
  const id = cultoDeHojeId('2027-03-10');
  eventos.change(id, { hora_fim: '11:00' });
  const vigilia = eventos.get(id);
  if (!vigilia) throw new Error('A service was expected.');
  const tarde = { hora_checkin_inicio: '10:30', hora_fim: '12:00' };
  eventos.put({ ...vigilia, ...tarde, id: 'tarde', nome: 'Culto da tarde' });
  // `hora_fim` must stand after `...tarde`, or the 12:00 in there would win. Both services open at
  // 10:30, but this one lasts until 14:00 and remains when the other has ended.
  eventos.put({ ...vigilia, ...tarde, hora_fim: '14:00', id: 'fim', nome: 'Culto do fim do dia' });
  await abrir(page, 'ana', '/presence');
  await expect(titulo(page, 'Vigília da família')).toBeVisible();
  await relogio.avancar(HORA + 90_000);
  await expect(titulo(page, 'Culto da tarde')).toBeVisible();

  // From here the page can't learn that the afternoon service ends at 12:00. It keeps the old
  // button, which is the very thing to be pressed.
  const voltarALer = igreja.disturb('GET /api/minha-presenca', { kind: 'refused', status: 500 });
  // The wait begins before the clock moves; started afterwards, it could miss the response.
  const recusada = page.waitForResponse(/minha-presenca/);
  await relogio.avancar(HORA);
  await recusada;
  // Reading works again before the press, so the refusal can be followed by the service that is
  // open now.
  voltarALer();
  await botao(page, 'Registrar presença').click();
  await expect(titulo(page, 'Culto do fim do dia')).toBeVisible();
  await expect(page.getByRole('alert')).toContainText('O check-in daquele culto já terminou.');
});

test('yesterday’s presence isn’t shown as today’s, though nothing can be read', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrir(page, 'ana', '/presence');
  await botao(page, 'Registrar presença').click();
  await expect(titulo(page, 'Presença registrada')).toBeVisible();
  await usarOApp(page, 'hidden');
  await relogio.avancar(24 * HORA);
  // Set while the app is still hidden, so that the first reading after its return already fails.
  // Yesterday's answer is then all that the app has, and it must not be shown.
  igreja.disturb('GET /api/minha-presenca', { kind: 'refused', status: 503 });
  await usarOApp(page, 'visible');
  await expect(titulo(page, 'Presença registrada')).toBeHidden();
  await expect(page.getByText('Algo deu errado')).toBeVisible();
});

test('a visitor reads whom it is for, and nothing is asked', async ({ page, igreja }) => {
  await abrir(page, 'pedro', '/presence');
  await expect(titulo(page, 'O check-in de presença é de quem serve')).toBeVisible();
  // The title is awaited first; by then a page that wanted to ask would have had its chance.
  expect(igreja.requests.some(({ path }) => path === '/api/minha-presenca')).toBe(false);
});
