/*
 * Follows the home screen through a day: which card comes first, what happens at midnight, without
 * a connection, when the church fails, and on coming back. The tests change `igreja.church`
 * directly, move time with `relogio` so that the app reads again, and then look at the cards.
 * `igreja.requests` logs what the app asked for; it is emptied just before the stretch under test,
 * so that earlier reads are not counted. `igreja.disturb` returns a function that ends the
 * disturbance, which lets a test choose when the answer comes.
 */
import type { Page } from '@playwright/test';
import { fazerCheckin } from '@/local-church/kids';
import { presencaId } from '@/local-church/registros/agenda';
import type { RunningChurch } from '@/local-church/server';
import { ateVer, esperarMudanca } from './support/ate-ver';
import { aba, apertarAntes, entrar, expect, test, titulo, usarOApp } from './support/test';

/**
 * Also part of record ids such as `vigilia-2027-03-10`, so it has to agree with the day the app's
 * clock shows.
 */
const HOJE = '2027-03-10';
const HORA = 3_600_000;

const cartao = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const aviso = (page: Page) =>
  page.getByRole('alert').filter({ hasText: 'Não foi possível atualizar todos os dados' });

/**
 * Throws on an unknown child, so a wrong id fails here and not later as a missing card.
 */
const crianca = ({ church }: RunningChurch, quem: string) => {
  const registro = church.criancas.get(`crianca-${quem}`);
  if (!registro) throw new Error(`${quem} is not known.`);
  return registro;
};

test('at the start the home asks for each thing once', async ({ page, igreja }) => {
  await entrar(page, 'ana@orvu.test');
  await expect(cartao(page, 'Presença aberta agora')).toBeVisible();
  // Empties the log in place, leaving only what the reload asks for.
  igreja.requests.length = 0;
  await page.reload();
  await expect(cartao(page, 'Presença aberta agora')).toBeVisible();
  // A second read of the same thing would come after the card is up, so it is given half a second
  // to appear.
  await page.waitForTimeout(500);
  // Pictures of the page before may still come.
  const lidas = igreja.requests
    .map(({ path }) => path)
    .filter((path) => path.startsWith('/api/') && !path.startsWith('/api/arquivos/'));
  const vezes = (path: string) => lidas.filter((lida) => lida === path).length;
  // The table versions are asked for before and after it is known who this is.
  expect(lidas.filter((path) => vezes(path) > 1 && path !== '/api/atualizacoes')).toEqual([]);
  // An empty log would pass the check above as well; this shows that something was recorded.
  expect(lidas).toContain('/api/minha-presenca');
});

test('the card shows what matters most, and follows what changes', async ({
  page,
  igreja,
  relogio,
}) => {
  const { eventos, encontros, escalas, presencas } = igreja.church;
  const vigilia = `vigilia-${HOJE}`;
  // A read that began before the change may answer after it; the next one tells.
  const ateMostrar = (nome: string, texto: string) =>
    expect(async () => {
      await relogio.avancar(60_000);
      await expect(cartao(page, nome)).toContainText(texto, { timeout: 2_000 });
    }).toPass();
  await entrar(page, 'ana@orvu.test');
  await expect(cartao(page, 'Presença aberta agora')).toContainText('Entra em Louvor · até 23h59');

  // The time is stored in UTC without a zone: 13:05 there is 10h05 at three hours behind, as the
  // card shows.
  presencas.put({
    id: presencaId('min-louvor', vigilia, 'pessoa-ana'),
    evento_id: vigilia,
    ministerio_id: 'min-louvor',
    pessoa_id: 'pessoa-ana',
    registrada_em: `${HOJE}T13:05:00.000001`,
  });
  await ateMostrar('Presença registrada', 'Louvor · às 10h05');
  await expect(cartao(page, 'Presença registrada')).toContainText('Escala cumprida: Louvor');

  // Check-in now opens only at 22:00, so the presence card gives way to the one for her service.
  eventos.change(vigilia, { hora_checkin_inicio: '22:00' });
  // Time, event and role sit in neighbouring elements, whose texts are joined without spaces.
  await ateMostrar('Você serve hoje', '22h30Vigília da famíliaVocal');

  // Without her place in the schedule the same event remains, now with where it is held in place
  // of her role.
  escalas.delete(`louvor-${HOJE}`);
  await ateMostrar('Hoje', '22h30Vigília da famíliaTemplo');

  // The schedules tied to the vigil go before the event itself, so none is left pointing to an
  // event that is gone.
  for (const { id, quando } of escalas.rows()) if (quando.evento_id === vigilia) escalas.delete(id);
  eventos.delete(vigilia);
  await ateMostrar('Pede sua resposta', 'espera resposta');
  await page.getByRole('button', { name: 'Abrir a escala' }).click();
  await expect(titulo(page, 'Louvor')).toBeVisible();
  await page.goBack();

  // Ana is taken out of every schedule while the events stay, so nothing is left to answer and the
  // card turns to what comes next.
  for (const escala of escalas.rows()) {
    escalas.change(escala.id, {
      itens: escala.itens.filter(({ pessoa_id }) => pessoa_id !== 'pessoa-ana'),
    });
  }
  await ateMostrar('Nada hoje', 'Próximo: ');

  for (const tudo of [escalas, eventos, encontros]) {
    for (const { id } of tudo.rows()) tudo.delete(id);
  }
  await ateMostrar('Nada hoje', 'Nenhum compromisso marcado');
});

test.describe('at the end of the day', () => {
  // Twenty minutes before midnight: half an hour later it is 00:10 on 11 March.
  test.use({ momento: `${HOJE}T23:40:00-03:00` });

  test('midnight passes with the app open: nothing of yesterday is shown as of today', async ({
    page,
    igreja,
    relogio,
  }) => {
    fazerCheckin(igreja.church, [crianca(igreja, 'clara')], 'pessoa-ana');
    await entrar(page, 'ana@orvu.test');
    await expect(titulo(page, 'Boa noite, Ana.')).toBeVisible();
    await expect(cartao(page, 'Presença aberta agora')).toBeVisible();
    await expect(page.getByLabel(/^Código do check-in/)).toBeVisible();

    // The new day's read stays unanswered until `responder()` is called. The app then has only
    // yesterday's data and must show that it is loading instead.
    const responder = igreja.disturb('GET /api/meu-inicio', { kind: 'silent' });
    await relogio.avancar(HORA / 2);
    await expect(page.getByText('quinta, 11 de março')).toBeVisible();
    await expect(page.getByText('Carregando seu início…')).toBeVisible();
    await expect(cartao(page, 'Presença aberta agora')).toHaveCount(0);
    await expect(page.getByLabel(/^Código do check-in/)).toHaveCount(0);
    // She has children on this day too, whatever the line does.
    await expect(aba(page, 'Kids')).toBeVisible();

    responder();
    await ateVer(page, cartao(page, 'Hoje'));
    await expect(cartao(page, 'Hoje')).toContainText('Conversa da equipe de Louvor');
  });

  test('on another tab, too, yesterday’s news are gone', async ({ page, igreja, relogio }) => {
    await entrar(page, 'ana@orvu.test');
    await aba(page, 'Agenda').click();
    const sino = page.getByRole('button', { name: /^Novidades/ });
    const aberto = page.getByRole('button', { name: /^O check-in do Kids está aberto/ });
    await sino.click();
    await expect(aberto).toBeVisible();

    // With no fresh answer to replace the list, the news has to go because the day is over.
    igreja.disturb('GET /api/meu-inicio', { kind: 'silent' });
    await relogio.avancar(HORA / 2);
    await expect(aberto).toHaveCount(0);
  });
});

test('children who were checked in apart have a code each', async ({ page, igreja, relogio }) => {
  await entrar(page, 'ana@orvu.test');
  await expect(cartao(page, 'Check-in aberto')).toContainText('Clara Souza LimaTurma Primários');
  await expect(titulo(page, /./).last()).toHaveText('Kids');
  // Each child goes through a check-in of their own and so gets a separate group code; one call
  // with both would not test this.
  const codigos = ['clara', 'theo'].map((quem) => {
    const { criados } = fazerCheckin(igreja.church, [crianca(igreja, quem)], 'pessoa-ana');
    return criados[0]?.codigo_grupo ?? '';
  });
  await relogio.avancar(60_000);
  const kids = cartao(page, 'Check-in feito');
  await expect(kids).toContainText(`Clara Souza Lima${codigos[0]}`);
  await expect(kids).toContainText(`Théo Souza Lima${codigos[1]}`);
  await expect(kids).toContainText('Théo Souza LimaNa Sala 2');
  // They are what she opens the app for now: in view on a small phone, without a touch.
  await page.setViewportSize({ width: 360, height: 740 });
  // A ratio of 1 asks for the whole code to be in view. The last one is checked, being the
  // furthest down.
  await expect(kids.getByLabel(/^Código do check-in/).last()).toBeInViewport({ ratio: 1 });
});

test('without a connection the code for the door stays, and the notice goes by itself', async ({
  page,
  igreja,
  relogio,
  context,
}) => {
  fazerCheckin(igreja.church, [crianca(igreja, 'clara')], 'pessoa-ana');
  await entrar(page, 'ana@orvu.test');
  const codigo = page.getByLabel(/^Código do check-in/);
  await expect(codigo).toBeVisible();
  await context.setOffline(true);
  // Three separate minutes instead of one jump, so that the app's regular reads get their turns
  // and fail one after another.
  for (let minuto = 0; minuto < 3; minuto++) await relogio.avancar(60_000);
  await expect(aviso(page)).toBeVisible();
  await expect(codigo).toBeVisible();

  await context.setOffline(false);
  // Nothing is pressed here: the notice must go through the app's own next reads.
  await esperarMudanca(relogio, aviso(page), 0);
  await expect(codigo).toBeVisible();
});

test('the church fails: what was read today stays, and a retry mends it', async ({
  page,
  igreja,
  relogio,
}) => {
  await entrar(page, 'ana@orvu.test');
  await expect(cartao(page, 'Presença aberta agora')).toBeVisible();
  // The pattern takes in both `/api/meu-inicio` and `/api/minha-presenca`, so the home's main
  // reads fail together.
  const voltar = igreja.disturb('GET /api/m*', { kind: 'refused', status: 503 });
  await relogio.avancar(60_000);
  await expect(aviso(page)).toBeVisible();
  await expect(cartao(page, 'Presença aberta agora')).toBeVisible();

  await apertarAntes(page.getByRole('button', { name: 'Tentar novamente' }), voltar);
  await expect(aviso(page)).toHaveCount(0);
  await expect(cartao(page, 'Presença aberta agora')).toBeVisible();
});

test('coming back to the home shows what a ministry has been asking for since', async ({
  page,
  igreja,
  relogio,
}) => {
  await entrar(page, 'davi@orvu.test');
  const louvor = page.getByRole('button', { name: /^Louvor: .* Abrir escalas$/ });
  await expect(louvor).toContainText('Tiago pediu substituto');
  await aba(page, 'Agenda').click();

  const { escalas } = igreja.church;
  const domingo = escalas.get('louvor-2027-03-21');
  // Every place in that schedule now asks for a substitute, so the text must change from Tiago's
  // name to a number.
  escalas.change('louvor-2027-03-21', {
    itens: domingo?.itens.map((lugar) => ({ ...lugar, precisa_substituto: true })),
  });
  igreja.requests.length = 0;
  // Just over a minute, so that a read due every minute has surely come up.
  await relogio.avancar(61_000);
  await expect.poll(() => igreja.requests.map(({ path }) => path)).toContain('/api/meu-inicio');
  // What only the home shows is read when it shows.
  expect(igreja.requests.filter(({ path }) => path.endsWith('/escalas/mes'))).toEqual([]);
  await aba(page, 'Início').click();
  await expect(louvor).toContainText(/\d+ pediram substituto/);
});

test('back after an hour the home reads once what has changed', async ({
  page,
  igreja,
  relogio,
}) => {
  await entrar(page, 'ana@orvu.test');
  await expect(cartao(page, 'Presença aberta agora')).toBeVisible();
  await usarOApp(page, 'hidden');
  igreja.church.eventos.change(`vigilia-${HOJE}`, { nome: 'Vigília de março' });
  await relogio.avancar(HORA);
  // Cleared after the hour and before the app is shown again, so reads made while it was hidden do
  // not count.
  igreja.requests.length = 0;
  await usarOApp(page, 'visible');
  await expect(page.getByText('Vigília de março').first()).toBeVisible();
  await page.waitForTimeout(500);
  const vezes = (path: string) => igreja.requests.filter((pedido) => pedido.path === path).length;
  expect([vezes('/api/meu-inicio'), vezes('/api/minha-presenca')]).toEqual([1, 1]);
});

test('banners turn by themselves unless motion is unwanted, and lead into the app', async ({
  page,
  relogio,
}) => {
  const jovens = page.getByRole('button', { name: 'Saiba mais: Sábado tem encontro' });
  const retiro = page.getByRole('button', { name: 'Saiba mais: Retiro das famílias' });
  // Set before the app loads, so the banners never start turning in this first part.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await entrar(page, 'ana@orvu.test');
  await page.getByRole('button', { name: 'Comunicado 3 de 3' }).click();
  await expect(jovens).toBeVisible();
  await relogio.avancar(6_000);
  await expect(jovens).toBeVisible();

  await page.emulateMedia({ reducedMotion: 'no-preference' });
  // The turning starts at an unknown point, so the clock moves six seconds per attempt until this
  // banner comes round. The short timeout keeps each look brief.
  await expect(async () => {
    await relogio.avancar(6_000);
    await expect(retiro).toBeVisible({ timeout: 100 });
  }).toPass();
  await retiro.click();
  await expect(aba(page, 'Agenda')).toHaveAttribute('aria-selected', 'true');
});

test('what the bell has shown stays seen when it is pressed before the home is read', async ({
  page,
  igreja,
}) => {
  const sino = page.getByRole('button', { name: /^Novidades/ });
  await entrar(page, 'ana@orvu.test');
  await expect(sino).toHaveAccessibleName('Novidades, há itens novos');
  await sino.click();
  await expect(sino).toHaveAccessibleName('Novidades');

  // The bell is pressed while the home is still unread, so its list is empty. Saving that empty
  // list as what was seen would make the old news look new after the next reload.
  const responder = igreja.disturb('GET /api/meu-inicio', { kind: 'silent' });
  await page.reload();
  await sino.click();
  await expect(page.getByText('Nada novo por aqui.')).toBeVisible();
  responder();
  await page.reload();
  await expect(cartao(page, 'Presença aberta agora')).toBeVisible();
  await expect(sino).toHaveAccessibleName('Novidades');
});
