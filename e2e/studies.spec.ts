/*
 * Ticks off lessons of a group's study and checks that the screen and the stored progress agree
 * when replies are lost, late or refused. Saving and reading the progress are disturbed
 * separately, because the app can fall back on reading when it doesn't know whether a save went
 * through. The last test moves between studies and changes the current one in the church while the
 * app is open.
 */
import type { Page } from '@playwright/test';
import { esperarMudanca } from './support/ate-ver';
import { abrir, apertarAntes, botao, expect, test, titulo } from './support/test';

const ABA = '/ministries/jovens?aba=estudos';
const licao = (page: Page, qual: RegExp) => page.getByRole('checkbox', { name: qual });

test('a lesson is ticked off at once and once, also where the reply is lost or the ministry is closed', async ({
  page,
  igreja,
}) => {
  // Looks through the progress of everybody, not just of the person signed in, and is true as soon
  // as one record holds the lesson.
  const feita = (licaoId: string) =>
    igreja.church.progressos
      .rows()
      .some(({ licoes_concluidas }) => licoes_concluidas.includes(licaoId));
  await abrir(page, 'ana', ABA);
  await expect(page.getByText('3 de 6 lições concluídas')).toBeVisible();
  await expect(page.getByText('50%')).toBeVisible();

  // The progress is stored but the reply is lost. The screen has to go on to lesson 5 without a
  // word of failure, and the church must hold lesson 4.
  igreja.disturb('PUT /api/estudos/*/meu-progresso', { kind: 'half' }, { times: 1 });
  await botao(page, 'Continuar a lição 4').click();
  await expect(page.getByText('4 de 6 lições concluídas')).toBeVisible();
  await expect(botao(page, 'Continuar a lição 5')).toBeEnabled();
  await expect(page.getByText('Não foi possível salvar')).toBeHidden();
  expect(feita('estudo-amizade-4')).toBe(true);

  // Refused: what was there comes back, with a word about it.
  igreja.disturb(
    'PUT /api/estudos/*/meu-progresso',
    { kind: 'refused', status: 500 },
    { times: 1 },
  );
  // Lesson 1 was ticked already, so this tap takes the tick away, and the refusal has to bring it
  // back.
  await licao(page, /^1 ·/).click();
  await expect(
    page.getByText('Não foi possível salvar o progresso. Tente novamente.'),
  ).toBeVisible();
  await expect(licao(page, /^1 ·/)).toBeChecked();

  igreja.disturb('PUT /api/estudos/*/meu-progresso', { kind: 'late', ms: 1500 }, { times: 1 });
  await licao(page, /^1 ·/).click();
  // The answer takes 1.5 seconds, and the tick should be gone without waiting for it. The next
  // step leaves the ministry while the request is still under way.
  await expect(licao(page, /^1 ·/)).not.toBeChecked();
  await page.getByRole('tab', { name: 'Início' }).first().click();
  // Asked repeatedly, since the change may reach the church after the screen has been left.
  await expect.poll(() => feita('estudo-amizade-1')).toBe(false);
});

test('what was ticked off stays so while its record can’t be read, and nobody is asked to do it again', async ({
  page,
  igreja,
}) => {
  const NAO_SALVOU = 'Não foi possível salvar o progresso. Tente novamente.';
  await abrir(page, 'ana', ABA);
  await expect(page.getByText('3 de 6 lições concluídas')).toBeVisible();
  // Reading is refused while saving still works: lesson 4 is stored, but the app can't read the
  // record afterwards. It has to keep the 4 of 6 and report the reading, not the saving, as
  // failed.
  const religar = igreja.disturb('GET /api/progressos-estudo', { kind: 'refused', status: 503 });
  await licao(page, /^4 ·/).click();
  await expect(page.getByText('Não foi possível atualizar o progresso.')).toBeVisible();
  await expect(page.getByText('4 de 6 lições concluídas')).toBeVisible();
  await apertarAntes(botao(page, 'Tentar novamente'), religar);
  await expect(botao(page, 'Continuar a lição 5')).toBeEnabled();

  // The reply is lost, and the church can be asked only later.
  igreja.disturb('PUT /api/estudos/*/meu-progresso', { kind: 'half' }, { times: 1 });
  // The earlier refusal has been lifted by now, so reading needs a new one. With the reply lost as
  // well, the app can't tell whether lesson 5 was stored and has to say that saving failed.
  const religarDeNovo = igreja.disturb('GET /api/progressos-estudo', {
    kind: 'refused',
    status: 503,
  });
  await licao(page, /^5 ·/).click();
  await expect(page.getByText(NAO_SALVOU)).toBeVisible();
  await apertarAntes(botao(page, 'Tentar novamente'), religarDeNovo);
  // Once reading works again, the record shows that the lost save had arrived, and the message
  // must go.
  await expect(licao(page, /^5 ·/)).toBeChecked();
  await expect(page.getByText(NAO_SALVOU)).toBeHidden();
});

test('the library opens another study at its beginning; a leader finds the way to manage them', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrir(page, 'davi', ABA);
  await page.getByRole('button', { name: /O livro de Rute/ }).click();
  await expect(page.getByRole('heading', { name: 'O livro de Rute' })).toBeInViewport();
  await botao(page, 'Voltar ao estudo atual').click();
  await expect(page.getByText('Estudo atual')).toBeInViewport();
  await expect(page.getByText('Endereço inválido')).toBeVisible();
  // Whoever has gone back goes on with the group to its next study.
  const { estudos } = igreja.church;
  // Sets the mark on every study in one pass: true for the one with this title, false for the
  // others, so the former current study loses it.
  for (const estudo of estudos.rows()) {
    estudos.change(estudo.id, { atual: estudo.titulo === 'O livro de Rute' });
  }
  await esperarMudanca(relogio, titulo(page, 'O livro de Rute'));
  await botao(page, 'Gerenciar estudos. Só para a liderança').click();
  await expect(botao(page, 'Novo estudo')).toBeVisible();
});
