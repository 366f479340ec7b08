/*
 * Checks how notices and meetings of one ministry behave when the church's data change behind an
 * open screen. The tests write straight into the tables of `igreja.church`, press buttons as a
 * member or a leader, and then compare what the page says with what the tables hold.
 * `igreja.disturb` makes a chosen request fail or keeps news from the page. The order matters
 * throughout: a change made before the screen is open would simply be shown, and would not
 * surprise anybody.
 */
import type { Page } from '@playwright/test';
import { abrir, botao, expect, test, titulo } from './support/test';

const aba = (qual: string) => `/ministries/jovens?aba=${qual}`;
const encontro = (page: Page, titulo: string) =>
  page.getByRole('button', { name: new RegExp(titulo) }).first();

test('a member says that she comes; a full, a cancelled and a deleted meeting say so', async ({
  page,
  igreja,
}) => {
  const { encontros, pessoas } = igreja.church;
  // Dates are ISO text, so comparing them as strings puts them in order of time. Only meetings
  // after 10 March that aren't cancelled count, and the three earliest are taken.
  const [proximo, outro, terceiro] = encontros
    .rows()
    .filter(
      ({ ministerio_id, data, cancelado }) =>
        ministerio_id === 'min-jovens' && data > '2027-03-10' && !cancelado,
    )
    .sort((a, b) => (a.data < b.data ? -1 : 1));
  const ana = pessoas.rows().find(({ nome }) => nome.startsWith('Ana '))?.id ?? '';
  // Known titles let the buttons be found, and emptying the list of confirmed people is what
  // allows the exact comparison with `[ana]` below.
  for (const [lugar, cada] of [proximo, outro, terceiro].entries()) {
    encontros.change(cada?.id ?? '', {
      titulo: `Vigília ${lugar + 1}`,
      vagas: null,
      confirmadas_pessoa_ids: [],
    });
  }
  await abrir(page, 'ana', aba('encontros'));
  await encontro(page, 'Vigília 1').click();
  await botao(page, 'Confirmar presença').click();
  await expect(page.getByText('Presença confirmada.')).toBeVisible();
  expect(encontros.get(proximo?.id ?? '')?.confirmadas_pessoa_ids).toEqual([ana]);
  await botao(page, 'Remover minha confirmação').click();
  await expect(page.getByText('Sua confirmação foi removida.')).toBeVisible();
  await botao(page, 'Fechar').last().click();

  // Her screen still shows a place.
  igreja.disturb('GET /api/atualizacoes', { kind: 'silent' });
  await encontro(page, 'Vigília 2').click();
  // The last place goes only after the meeting has been opened. With the news silenced, the button
  // can still be pressed, and the answer to that press has to bring the new state: 1 of 1.
  encontros.change(outro?.id ?? '', { vagas: 1, confirmadas_pessoa_ids: ['outra-pessoa'] });
  await botao(page, 'Confirmar presença').click();
  await expect(page.getByText(/A lista de confirmados mudou/)).toBeVisible();
  await expect(page.getByText('1 de 1 vagas preenchidas · lotado')).toBeVisible();
  await botao(page, 'Fechar').last().click();

  await encontro(page, 'Vigília 3').click();
  // The silence set above has no limit of times, so the page doesn't learn of this deletion before
  // the press either.
  encontros.delete(terceiro?.id ?? '');
  await botao(page, 'Confirmar presença').click();
  await expect(page.getByText('Este encontro não está mais disponível.')).toBeVisible();
  await expect(encontro(page, 'Vigília 3')).toBeHidden();
});

test('a leader deletes a notice where the members read it, and edits one on the way there and back', async ({
  page,
  igreja,
}) => {
  const { avisos } = igreja.church;
  const doAr = avisos.put({
    id: 'aviso-camisetas',
    ministerio_id: 'min-jovens',
    titulo: 'Camisetas',
    corpo: 'Detalhes em /app/agenda.',
    ativo: true,
    inicio_em: null,
    fim_em: null,
    criado_em: '2027-03-10T09:00:00-03:00',
    autor_id: null,
  });
  await abrir(page, 'davi', aba('avisos'));
  await botao(page, 'Editar o aviso Camisetas').click();
  await page.getByLabel('Título', { exact: true }).fill('Camisetas novas');
  await botao(page, 'Salvar').click();
  await expect(page.getByRole('tab', { name: 'Avisos' })).toBeVisible();
  await botao(page, 'Apagar o aviso Camisetas novas').click();
  // Just one DELETE is refused. The second press of the same button therefore gets through, which
  // also shows that the question stays open after a failure.
  igreja.disturb('DELETE /api/avisos/*', { kind: 'refused', status: 500 }, { times: 1 });
  await botao(page, 'Apagar').first().click();
  await expect(
    page.getByText('Não foi possível apagar o aviso. Verifique a conexão e tente de novo.'),
  ).toBeVisible();
  await botao(page, 'Apagar').first().click();
  await expect(titulo(page, 'Camisetas novas')).toBeHidden();
  expect(avisos.get(doAr.id)).toBeUndefined();
});

test('a notice that another leader has just published opens for editing, though the list is older', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', aba('avisos'));
  await botao(page, 'Novo aviso').click();
  await expect(titulo(page, 'Publicados')).toBeVisible();
  const [um] = igreja.church.avisos.rows().filter((a) => a.ministerio_id === 'min-jovens');
  if (!um) throw new Error('The ministry has no notice.');
  // Copying an existing notice keeps its ministry and its other fields; the new id makes it a
  // further row. It is written after the page has loaded its list.
  igreja.church.avisos.put({ ...um, id: 'aviso-bazar', titulo: 'Bazar' });
  await botao(page, /Jovens$/).click();
  await botao(page, 'Editar o aviso Bazar').click();
  await expect(page.getByLabel('Título', { exact: true })).toHaveValue('Bazar');
});
