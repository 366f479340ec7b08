/*
 * Drives a ministry's management pages in the browser and holds what the screen says against the
 * rows in `igreja.church`. The same rows are changed directly to play a second leader, so a test
 * decides at which moment the open screen becomes outdated. Lost replies are set up with
 * `igreja.disturb` just before the press that they concern. Where no message on the screen marks
 * the end of a step, the rows are polled instead of read once.
 */
import type { Page } from '@playwright/test';
import { esperarMudanca } from './support/ate-ver';
import { abrir, botao, expect, test } from './support/test';

/**
 * Dates are ISO strings, so `>=` and `<` on them follow the calendar.
 */
const HOJE = '2027-03-10';
const tela = (secao: string) => `/ministries/gestao/${secao}?ministerio=min-louvor`;
/**
 * Waits for the confirmation, so that a caller may read the church's rows straight afterwards.
 */
const desfazer = async (page: Page) => {
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
};

test('a leader publishes, switches off, edits and deletes a notice; each comes back, and nothing is doubled', async ({
  page,
  igreja,
}) => {
  const { avisos } = igreja.church;
  // Reads the rows anew at each call and compares the whole title: once the notice is renamed to
  // "Camisetas", "Camisetas novas" no longer finds it.
  const chamados = (titulo: string) => avisos.rows().filter((aviso) => aviso.titulo === titulo);
  await abrir(page, 'davi', tela('avisos'));
  await botao(page, 'Novo aviso').click();
  await botao(page, 'Publicar aviso').click();
  await expect(page.getByText('Escreva o título do aviso.')).toBeVisible();
  await page.getByLabel('Título', { exact: true }).fill('Camisetas novas');
  // The notice reaches the church but its reply is lost, once. The app must still report success,
  // and a blind second attempt would show as two rows below.
  igreja.disturb('POST /api/avisos', { kind: 'half' }, { times: 1 });
  await botao(page, 'Publicar aviso').click();
  await expect(page.getByText('Aviso publicado no app.')).toBeVisible();
  expect(chamados('Camisetas novas')).toHaveLength(1);

  await page.getByRole('switch', { name: 'Desligar o aviso Camisetas novas' }).click();
  await expect(page.getByText('Aviso desligado: saiu do app.')).toBeVisible();
  await desfazer(page);
  expect(chamados('Camisetas novas')[0]?.ativo).toBe(true);

  // Opens the question about deleting the last notice and leaves it unanswered while another
  // notice is edited.
  await botao(page, /^Apagar o aviso/)
    .last()
    .click();
  await botao(page, 'Editar o aviso Camisetas novas').click();
  const antes = chamados('Camisetas novas')[0];
  // Changed after the editor has opened, so the form holds the old text. Saving the new title must
  // leave this text as the colleague wrote it.
  avisos.change(antes?.id ?? '', { corpo: 'Na secretaria.' });
  await page.getByLabel('Título', { exact: true }).fill('Camisetas');
  await botao(page, 'Salvar').click();
  await expect(page.getByText('Aviso salvo.')).toBeVisible();
  // The question about the other notice must not wait for a careless finger.
  await expect(botao(page, 'Cancelar')).toHaveCount(0);
  expect(chamados('Camisetas')[0]).toMatchObject({
    corpo: 'Na secretaria.',
    criado_em: antes?.criado_em,
  });

  await botao(page, 'Apagar o aviso Camisetas').click();
  await botao(page, 'Apagar').click();
  await expect(page.getByText('Aviso apagado.')).toBeVisible();
  expect(chamados('Camisetas')).toEqual([]);
  await desfazer(page);
  // The same id and creation time show that the deleted notice itself came back, not a new one
  // with its title.
  expect(chamados('Camisetas')[0]).toMatchObject({ id: antes?.id, criado_em: antes?.criado_em });
});

test('thirteen meetings whose reply is lost are thirteen, and go again; the last of a series go together', async ({
  page,
  igreja,
}) => {
  const { encontros } = igreja.church;
  const ensaios = () => encontros.rows().filter(({ titulo }) => titulo === 'Ensaio de março');
  // Expects exactly 14 rows at its end, so a second run needs the first series undone before it.
  const publicar = async () => {
    await botao(page, 'Nova reunião').click();
    await page.getByLabel('Título', { exact: true }).fill('Ensaio de março');
    await page.getByRole('switch', { name: 'Repetir este encontro' }).click();
    await expect(page.getByText('toda quarta · 14 encontros')).toBeVisible();
    await botao(page, 'Publicar 14 encontros').click();
    await expect(page.getByText('14 encontros criados.')).toBeVisible();
    expect(ensaios()).toHaveLength(14);
  };
  await abrir(page, 'davi', tela('agenda'));
  // Who serves has no tab for meetings.
  await expect(page.getByText(/^Aparece na Agenda do app de quem é da equipe/)).toBeVisible();
  igreja.disturb('POST /api/eventos-ministerio/serie', { kind: 'half' }, { times: 1 });
  await publicar();
  await desfazer(page);
  expect(ensaios()).toEqual([]);
  await publicar();

  // The last two by date, of which the first is taken. Deleting from there on removes 2 of 14,
  // which leaves the 12 expected below.
  const [penultimo] = ensaios()
    .sort((a, b) => (a.data < b.data ? -1 : 1))
    .slice(-2);
  await page.goto(`${tela('agenda')}&apagar=${penultimo?.id}`);
  await botao(page, 'Este e os próximos (2)').click();
  await expect.poll(() => ensaios().length).toBe(12);
});

test('the question about a meeting names the day that it has now, and no other one is deleted by it', async ({
  page,
  igreja,
  relogio,
}) => {
  const { encontros } = igreja.church;
  const id = 'louvor-reuniao';
  encontros.change(id, { data: '2027-03-11' });
  await abrir(page, 'davi', `${tela('agenda')}&apagar=${id}`);
  await expect(page.getByText(/^Apagar Conversa.*, quinta, 11 de março/)).toBeVisible();
  // The day moves while the question is open; the clock then runs on so that the page can find
  // out.
  encontros.change(id, { data: '2027-03-12' });
  await relogio.avancar(20_000);
  await expect(page.getByText(/^Apagar Conversa.*, sexta, 12 de março/)).toBeVisible();
  // She may have read the old day just before the press.
  await botao(page, 'Apagar').click();
  await expect(page.getByText(/Confira antes de apagar\.$/)).toBeVisible();
  // The first press has deleted nothing: it met a day that may not have been read, and the second
  // press is the one that counts.
  expect(encontros.get(id)?.data).toBe('2027-03-12');
  await botao(page, 'Apagar').click();
  await expect.poll(() => encontros.get(id)).toBeUndefined();
});

test('what another leader cancels stays cancelled, though the place is corrected on an older screen', async ({
  page,
  igreja,
}) => {
  const { encontros } = igreja.church;
  const [proximo] = encontros
    .rows()
    .filter(({ ministerio_id, data }) => ministerio_id === 'min-louvor' && data >= HOJE);
  const id = proximo?.id ?? '';
  await abrir(page, 'davi', `${tela('agenda')}&editar=${id}`);
  // The form must have been filled before the meeting is cancelled elsewhere, or it would start
  // from the cancelled one and prove nothing.
  await expect(page.getByLabel('Título', { exact: true })).toHaveValue(proximo?.titulo ?? '');
  encontros.change(id, { cancelado: true });
  await page.getByLabel('Local', { exact: true }).fill('Salão de baixo');
  await botao(page, 'Salvar').click();
  await expect
    .poll(() => encontros.get(id))
    .toMatchObject({ local: 'Salão de baixo', cancelado: true });
});

test('what a colleague changes shows on a list that a leader keeps open', async ({
  page,
  igreja,
  relogio,
}) => {
  const { avisos, encontros, banners, versiculos, estudos, celulas, ministerios } = igreja.church;
  // A row without `data` counts as today's and passes; a dated one must not lie in the past.
  const umDe = (linhas: { id: string; ministerio_id: string | null; data?: string }[]) =>
    linhas.find(({ ministerio_id, data = HOJE }) => ministerio_id === 'min-jovens' && data >= HOJE)
      ?.id ?? '';
  const titulo = 'Mudou de nome';
  // The keys are the sections in the address. The values are functions, so a row is changed when
  // its page is open and not before.
  const mudancas = {
    avisos: () => avisos.change(umDe(avisos.rows()), { titulo }),
    agenda: () => encontros.change(umDe(encontros.rows()), { titulo }),
    banners: () => banners.change(umDe(banners.rows()), { titulo }),
    versiculo: () => versiculos.change(umDe(versiculos.rows()), { referencia: titulo }),
    estudos: () => estudos.change(umDe(estudos.rows()), { titulo }),
    celulas: () => celulas.change(umDe(celulas.rows()), { nome: titulo }),
    aparencia: () => ministerios.change('min-jovens', { nome: titulo }),
  };
  await abrir(page, 'davi', '/');
  for (const [secao, mudar] of Object.entries(mudancas)) {
    await page.goto(`/ministries/gestao/${secao}?ministerio=min-jovens`);
    // The list must have been read with the old name first; otherwise its first read would already
    // bring the new one.
    await page.waitForLoadState('networkidle');
    mudar();
    await esperarMudanca(relogio, page.getByText(titulo).first());
  }
});
