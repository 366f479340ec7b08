/*
 * Goes through the agenda as a member sees it: the coming days, the month, the filters, an open
 * event and the notices when reading fails. Several tests change the church's rows behind the page
 * and then use `esperarMudanca`, with the test's clock, to wait until the page has followed. The
 * last group sets the phone in another time zone, to check that days follow the church and not the
 * device.
 */
import type { Page } from '@playwright/test';
import { esperarMudanca } from './support/ate-ver';
import { aba, apertarAntes, botao, entrar, expect, test } from './support/test';

const filtro = (page: Page, name: string) =>
  page.getByLabel('Filtrar a agenda').getByRole('button', { name, exact: true });
const dia = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const folha = (page: Page, name: string) => page.getByRole('dialog', { name });

/**
 * Ends once Wednesday, 10 March is drawn, so a test may begin by looking at that day.
 */
async function abrirAgenda(page: Page, email = 'ana@orvu.test') {
  await entrar(page, email);
  await aba(page, 'Agenda').click();
  await expect(dia(page, 'Quarta, 10 de março')).toBeVisible();
}

test('what comes next, a day of the week and the whole month', async ({ page }) => {
  await abrirAgenda(page);
  await expect(dia(page, 'Quarta, 10 de março')).toContainText('Você serve · Vocal');

  const domingo = page.getByLabel('Próximos 7 dias').getByRole('button', { name: /^Domingo/ });
  await domingo.click();
  await expect(dia(page, 'Domingo, 14 de março')).toContainText('Café dos Homens');
  await expect(dia(page, 'Quarta, 10 de março')).toHaveCount(0);
  await domingo.click();

  await botao(page, 'Ver o mês inteiro').click();
  await expect(botao(page, 'Sexta, 12 de março: 2 itens')).toBeInViewport();
  // A day that has passed is in the month's grid, but its events are listed only after it is
  // pressed.
  await expect(dia(page, 'Quarta, 3 de março')).toHaveCount(0);
  await botao(page, /^Quarta, 3 de março/).click();
  await expect(dia(page, 'Quarta, 3 de março')).toContainText('Quarta de oração');

  await botao(page, 'Mês anterior').click();
  await expect(botao(page, /^Quarta, 24 de fevereiro: 1 item/)).toBeVisible();
  await expect(page.getByText('Nada neste mês')).toBeVisible();
});

test('a filter whose option goes away lets everything pass, and is back with the option', async ({
  page,
  igreja,
  relogio,
}) => {
  const publicar = (status: 'publicada' | 'rascunho') => {
    // Changes every roster at once: with none published, "Onde sirvo" has nothing left to offer.
    for (const { id } of igreja.church.escalas.rows()) igreja.church.escalas.change(id, { status });
  };
  await abrirAgenda(page);
  await filtro(page, 'Onde sirvo').click();
  await expect(botao(page, /^Café/)).toHaveCount(0);

  publicar('rascunho');
  await esperarMudanca(relogio, filtro(page, 'Onde sirvo'), 0);
  // Nobody pressed "Tudo". The choice of "Onde sirvo" is still remembered, as its return below
  // shows.
  await expect(filtro(page, 'Tudo')).toHaveAttribute('aria-pressed', 'true');
  await expect(botao(page, /^Café/).first()).toBeVisible();

  publicar('publicada');
  await esperarMudanca(relogio, filtro(page, 'Onde sirvo'));
  await expect(filtro(page, 'Onde sirvo')).toHaveAttribute('aria-pressed', 'true');
  await expect(botao(page, /^Café/)).toHaveCount(0);
});

test('an open event follows the church, and closes for good when it is taken back', async ({
  page,
  igreja,
  relogio,
}) => {
  const { eventos } = igreja.church;
  await abrirAgenda(page);
  await botao(page, /Mutirão/).click();
  await expect(folha(page, 'Mutirão de limpeza')).toContainText('Este evento foi cancelado.');

  // The sheet is sought by its new name, so it must have been redrawn while open.
  eventos.change('evento-mutirao', { nome: 'Mutirão de pintura' });
  await esperarMudanca(relogio, folha(page, 'Mutirão de pintura'));

  // Kept before the deletion, to put the same event back afterwards.
  const mutirao = eventos.get('evento-mutirao');
  eventos.delete('evento-mutirao');
  await esperarMudanca(relogio, page.getByRole('dialog'), 0);

  if (mutirao) eventos.put(mutirao);
  await esperarMudanca(relogio, botao(page, /Mutirão de pintura/));
  // The event is in the list again, but its sheet must not spring open by itself.
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('what could be read stays under a notice while the church fails, and a retry mends it', async ({
  page,
  igreja,
  relogio,
}) => {
  // Set before signing in, so the very first read of these events fails while the other events
  // still arrive.
  const consertar = igreja.disturb('GET /api/eventos-ministerio', { kind: 'refused', status: 500 });
  await abrirAgenda(page);
  await expect(page.getByRole('alert')).toHaveText(
    'Não foi possível carregar todos os eventos da agenda.',
  );
  await apertarAntes(botao(page, 'Tentar novamente'), consertar);
  await expect(botao(page, /^Conversa da equipe de Louvor/)).toBeVisible();
  await expect(page.getByRole('alert')).toHaveCount(0);

  const reabrir = igreja.disturb('GET /api/eventos', { kind: 'reset' });
  // A change the page can't read yet: the old entry, with its place, has to stay until the retry
  // brings the new name.
  igreja.church.eventos.change('evento-cafe', { nome: 'Café da manhã' });
  await esperarMudanca(relogio, page.getByText('Não foi possível atualizar agenda.'));
  await expect(botao(page, /^Café/).first()).toContainText('Cantina');
  await apertarAntes(botao(page, 'Tentar novamente'), reabrir);
  await expect(botao(page, /^Café da manhã/)).toBeVisible();
});

test.describe('on a phone abroad', () => {
  // 23:50 at the church is 11:50 of the next day in Tokyo, so the two already disagree on the
  // date.
  test.use({ timezoneId: 'Asia/Tokyo', momento: '2027-03-10T23:50:00-03:00' });

  test('events tell both times, and the day changes with the church', async ({ page, relogio }) => {
    await abrirAgenda(page);
    // Tokyo is twelve hours ahead of the church: 10:30 on the 11th there is 22:30 on the 10th
    // here.
    const outroDia = '11/03 · 10:30 no horário do aparelho';
    await expect(botao(page, /^Vigília/)).toContainText(outroDia);
    await botao(page, /^Vigília/).click();
    await expect(folha(page, 'Vigília da família')).toContainText(outroDia);
    await page.keyboard.press('Escape');

    const semana = page.getByLabel('Próximos 7 dias').getByRole('button');
    // Chooses the 10th, a day that is about to leave the week.
    await semana.first().click();
    // Eleven minutes after 23:50 it is 00:01 at the church. The week must then begin on the 11th,
    // and the choice of the 10th must not hold the list back.
    await relogio.avancar(11 * 60_000);
    await expect(semana.first()).toHaveAccessibleName('Quinta, 11 de março');
    await expect(dia(page, 'Quinta, 11 de março')).toContainText('Hoje');
    await expect(dia(page, 'Quarta, 10 de março')).toHaveCount(0);
  });
});
