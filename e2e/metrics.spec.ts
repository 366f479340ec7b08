/*
 * Tests of the figures about a ministry's schedules and of the suggestions made from them. Stored
 * suggestions are read straight from the church, while the figures themselves are replaced by
 * `disturb` where a test needs a period without services.
 */
import { abrir, botao, expect, test } from './support/test';

const TELA = '/ministries/gestao/metricas?ministerio=min-louvor';

test('a leader reads how the schedules went, asks for suggestions and says what helped', async ({
  page,
  igreja,
}) => {
  const { sugestoes } = igreja.church;
  // Reads the newest suggestion afresh at each call, so polling sees the answer as soon as it is
  // stored.
  const util = () => sugestoes.rows().at(-1)?.itens[0]?.util;
  await abrir(page, 'davi', TELA);
  await expect(page.getByText('Janeiro a março de 2027')).toBeVisible();
  await expect(page.getByText('Bateria tem só 1 pessoa')).toBeVisible();

  const antes = sugestoes.rows().length;
  // The suggestion is stored but its reply is lost. Exactly one more row shows that the page found
  // it without asking for another.
  igreja.disturb('POST /api/ministerios/*/escalas/sugestoes', { kind: 'half' }, { times: 1 });
  await botao(page, 'Gerar de novo').click();
  await expect(page.getByText(/Hoje às .* com os números de 3 meses/)).toBeVisible();
  expect(sugestoes.rows()).toHaveLength(antes + 1);

  await botao(page, 'Ajudou').first().click();
  await expect.poll(util).toBe(true);
  await botao(page, 'Ajudou').first().click();
  // Pressing the same answer again withdraws it: the value returns to null, which is no answer,
  // and not to false.
  await expect.poll(util).toBe(null);

  // The other side asks from the same count.
  await expect(page.getByText('Mais 2 pedidos hoje')).toBeVisible();
  await page.getByRole('radio', { name: 'Repertório' }).click();
  await expect(page.getByText('Ritmo de cada culto')).toBeVisible();
  await page.getByRole('radio', { name: '1 mês' }).click();
  await expect(page.getByText('Março de 2027')).toBeVisible();
});

test('a ministry that has served nowhere says so, and a failed read leaves a way on', async ({
  page,
  igreja,
}) => {
  igreja.disturb(
    'GET /api/ministerios/*/escalas/metricas',
    { kind: 'refused', status: 500 },
    { times: 1 },
  );
  await abrir(page, 'davi', TELA);
  await expect(page.getByText(/Não foi possível carregar as métricas/)).toBeVisible();
  // Set before the retry: the first read has used up its single refusal, and the next one gets a
  // period with 0 services.
  igreja.disturb('GET /api/ministerios/*/escalas/metricas', {
    kind: 'instead',
    body: { meses: 3, inicio: '2027-01', fim: '2027-03', cultos: 0 },
  });
  await botao(page, 'Tentar de novo').click();
  await expect(page.getByText('Nenhum culto com escala neste período')).toBeVisible();
});

test('figures that were left open for a while are read again', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrir(page, 'davi', TELA);
  await botao(page, /^Bateria tem só 1 pessoa/).click();
  await expect(page.getByText('Janeiro a março de 2027')).toBeHidden();
  igreja.disturb('GET /api/ministerios/*/escalas/metricas', {
    kind: 'instead',
    body: { meses: 3, inicio: '2027-01', fim: '2027-03', cultos: 0 },
  });
  // Ten minutes pass on another screen. Going back must then read the new figures instead of
  // showing the ones kept from before.
  await relogio.avancar(600_000);
  await page.goBack();
  await expect(page.getByText('Nenhum culto com escala neste período')).toBeVisible();
});
