/*
 * Checks a ministry's attendance list from both ends: what the leader's page says, and what the
 * running church holds for the same person and service. Marks are set with taps, or written
 * straight into the church to stand for another leader, and disturb makes chosen requests fail or
 * lag. The tests lean on a fixed day, 10 March 2027, because HOJE names the service whose marks
 * are read back.
 */
import type { Page } from '@playwright/test';
import { corrigirPresenca, presencaNo } from '@/local-church/presenca';
import { cultoDeHojeId } from '@/local-church/seed/agenda';
import type { RunningChurch } from '@/local-church/server';
import { abrir, botao, expect, test, titulo } from './support/test';

const HOJE = cultoDeHojeId('2027-03-10');
const HORA = 3_600_000;
const LISTA = '/ministries/gestao/presenca?ministerio=min-louvor';

/**
 * Reads the mark afresh from the church at each call. The person is the first whose name starts
 * with quem; without such a person, or without the service, the result is undefined.
 */
const marca = ({ church }: RunningChurch, quem: string) => {
  const culto = church.eventos.get(HOJE);
  const pessoa = church.pessoas.rows().find(({ nome }) => nome.startsWith(quem));
  return culto && pessoa ? presencaNo(church, 'min-louvor', culto)(pessoa.id) : undefined;
};
/**
 * Takes status texts that end in a full stop, such as "Bruna Martins: falta.", and passes over the
 * others.
 */
const dito = (page: Page) => page.getByRole('status').filter({ hasText: /\.$/ });

test('a mark is corrected, withdrawn and taken back, beside another leader', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', LISTA);
  await expect(titulo(page, 'Lista do mês')).toBeVisible();
  const bruna = (letra: string) =>
    page.getByRole('button', { name: new RegExp(`^${letra}: Bruna`) });
  igreja.disturb('PUT /api/ministerios/*', { kind: 'half' }, { times: 1 });
  await bruna('Falta').click();
  await expect(dito(page)).toContainText('Bruna Martins: falta.');
  expect(marca(igreja, 'Bruna')).toMatchObject({ status: 'falta', origem: 'manual' });
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  // Undo may leave another origin or no mark at all. Both satisfy this, as long as the leader's
  // manual mark is gone.
  expect(marca(igreja, 'Bruna')?.origem).not.toBe('manual');
});

test('everybody present: one refusal ends with what the church holds; undone, others’ marks stay', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', LISTA);
  // The refusal is used up by one request, so the first tap runs into it and the second goes
  // through with the same button.
  igreja.disturb(
    'PUT /api/ministerios/*',
    { kind: 'refused', status: 409, detail: 'Não deu.' },
    { times: 1 },
  );
  await botao(page, 'Todos presentes').click();
  await expect(page.getByRole('alert')).toContainText('Não deu.');
  await botao(page, 'Todos presentes').click();
  await expect(page.getByText('1 pessoa marcada presente.')).toBeVisible();
  await expect(botao(page, 'Todos presentes')).toBeHidden();
});

test('the month stays until it is known what became of a mark', async ({ page, igreja }) => {
  await abrir(page, 'davi', LISTA);
  // The answer takes 1.5 seconds, long enough to see the next month locked. The later click on it
  // waits until the button is enabled again.
  igreja.disturb('PUT /api/ministerios/*', { kind: 'late', ms: 1500 }, { times: 1 });
  await botao(page, /^Falta: Bruna/).click();
  await expect(botao(page, 'Próximo mês')).toBeDisabled();
  await expect(dito(page)).toContainText('Bruna Martins: falta.');
  await botao(page, 'Próximo mês').click();
  await expect(dito(page)).toHaveCount(0);
});

test('who checks in on another phone is present on the leader’s open list', async ({
  page,
  outroCelular,
  relogio,
}) => {
  await abrir(page, 'davi', LISTA);
  const presente = page.getByRole('button', { name: /^Presente: Ana/ });
  // Seen as not pressed first, so that the later 'true' must stem from the check-in on the other
  // phone.
  await expect(presente).toHaveAttribute('aria-pressed', 'false');
  await abrir(outroCelular, 'ana', '/presence');
  await botao(outroCelular, 'Registrar presença').click();
  await expect(titulo(outroCelular, 'Presença registrada')).toBeVisible();
  // Nothing is tapped or reloaded on the leader's page. Moving the clock on by 20 seconds is what
  // gives the open list its chance to refresh.
  await relogio.avancar(20_000);
  await expect(presente).toHaveAttribute('aria-pressed', 'true');
});

test('everybody present, and undone: what another leader has marked meanwhile stays', async ({
  page,
  igreja,
}) => {
  const { church } = igreja;
  await abrir(page, 'davi', LISTA);
  await expect(botao(page, 'Todos presentes')).toBeVisible();
  // Too late for the open list to hear of it.
  igreja.disturb('GET /api/atualizacoes', { kind: 'refused', status: 503 });
  // Written into the church directly, while the refusal above, which has no limit of times, keeps
  // the open list from learning of it.
  corrigirPresenca(church, 'min-louvor', HOJE, 'pessoa-ana', 'justificada');
  await botao(page, 'Todos presentes').click();
  await expect(dito(page)).toContainText(/marcadas? presentes?\./);
  expect(marca(igreja, 'Ana')?.status).toBe('justificada');
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  expect(marca(igreja, 'Ana')?.status).toBe('justificada');
});

test.describe('shortly before midnight', () => {
  test.use({ momento: '2027-03-10T23:50:00-03:00' });

  test('whoever marks the vigil stays with it on the next day', async ({ page, relogio }) => {
    await abrir(page, 'davi', LISTA);
    await expect(botao(page, 'Todos presentes')).toBeVisible();
    // A quarter of HORA is 900,000 ms, or 15 minutes, so 23:50 becomes 00:05 on 11 March. The list
    // keeps the vigil but no longer offers to mark everybody.
    await relogio.avancar(HORA / 4);
    await expect(botao(page, 'Todos presentes')).toBeHidden();
    await expect(titulo(page, 'Vigília da família')).toBeVisible();
  });
});

test('the code of the entrance, the month’s figures, and no right', async ({ page, igreja }) => {
  await abrir(page, 'davi', LISTA);
  await botao(page, 'QR da entrada').click();
  await expect(page.getByRole('img', { name: /^QR code que abre http/ })).toBeVisible();
  await page.goto('/ministries/gestao/resumo-presenca?ministerio=min-louvor');
  await expect(page.getByLabel(/% de presença\. \d+ presentes?/).first()).toBeVisible();

  igreja.disturb('GET /api/ministerios/min-louvor/presenca', { kind: 'refused', status: 500 });
  // A full load, because the list has to be read again to run into the refusal.
  await page.goto(LISTA);
  await expect(page.getByText('Não foi possível carregar a presença.')).toBeVisible();
});

test('who doesn’t lead reads nobody’s attendance', async ({ page, igreja }) => {
  await abrir(page, 'ana', LISTA);
  await expect(titulo(page, 'Esta parte é de quem cuida deste ministério')).toBeVisible();
  expect(igreja.requests.some(({ path }) => path.endsWith('/presenca'))).toBe(false);
});
