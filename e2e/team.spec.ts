/*
 * Drives the team management pages of a ministry in a browser, against a church that runs beside
 * the tests. Each test opens an address with abrir, works through labels and visible texts, and
 * often reads the church's rows afterwards, so that what the page says and what is stored are both
 * checked. Failures are set up with igreja.disturb before the press they should hit. What another
 * leader does is written straight into the church's stores, past the interface, so the page has to
 * find it out by itself.
 */
import type { Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { esperarMudanca } from './support/ate-ver';
import { abrir, apertarAntes, botao, expect, segurar, test, titulo } from './support/test';

/**
 * The address already has a query, so callers add more with an ampersand, as in tela('pessoa')
 * followed by &pessoa=pessoa-bruna.
 */
const tela = (secao: string, ministerio = 'min-louvor') =>
  `/ministries/gestao/${secao}?ministerio=${ministerio}`;
/**
 * The text has to fit one element only: Playwright fails the check when several match.
 */
const dito = (page: Page, texto: string) => expect(page.getByText(texto)).toBeVisible();
/**
 * Waiting for the confirmation matters: the tests read the rows right after this, and without the
 * wait they could see them from before the undo.
 */
const desfazer = async (page: Page) => {
  await botao(page, 'Desfazer').click();
  await dito(page, 'Pronto, voltou como estava.');
};
/**
 * Gives a list and not a single row, so that a doubled membership shows as a length of 2. The id
 * and the date are left out, which lets a membership that was removed and restored be compared
 * with what it was before. The rows come back as new objects, so a result kept in a variable still
 * shows the earlier flags.
 */
const vinculo = ({ church }: RunningChurch, quem: string, ministerio = 'min-louvor') =>
  church.vinculos
    .rows()
    .filter((um) => um.ministerio_id === ministerio && um.pessoa_id === `pessoa-${quem}`)
    .map(({ id: _, desde: __, ...resto }) => resto);

test('somebody joins with two taps though the reply is lost, gets roles and administration, goes and comes back whole', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', tela('equipe'));
  await botao(page, 'Adicionar pessoa').click();
  await page.getByLabel('Nome da pessoa').fill('lari');
  // Has to be set before the press. The church carries the request out but its reply is lost, and
  // with times at 1 only the first such request is hit.
  igreja.disturb('POST /api/ministerios/*', { kind: 'half' }, { times: 1 });
  await botao(page, 'Adicionar Larissa Monteiro à equipe').click();
  await dito(page, 'Larissa entrou na equipe.');
  // One row, not two: the lost reply must not lead to a second membership.
  expect(vinculo(igreja, 'larissa')).toHaveLength(1);
  await botao(page, 'Fechar').click();

  // Capitals and an accent that the name doesn't have: the search has to find Larissa regardless
  // of both.
  await page.getByPlaceholder('Buscar na equipe').fill('LARÍ');
  await botao(page, 'Opções de Larissa Monteiro').click();
  await botao(page, /^Editar funções/).click();
  await page.getByRole('checkbox', { name: /^Vocal/ }).click();
  await botao(page, 'Salvar 1 função').click();
  await dito(page, 'Funções de Larissa salvas (1).');
  await botao(page, 'Opções de Larissa Monteiro').click();
  await botao(page, /^Tornar administrador/).click();
  await dito(page, 'Larissa agora administra Louvor.');
  await botao(page, /^Tornar tesoureiro/).click();
  await dito(page, 'Larissa agora cuida do caixa.');
  // Taken once role, administration and treasury are all set, so that the comparison after the
  // undo covers the three of them.
  const inteira = vinculo(igreja, 'larissa');
  expect(inteira).toMatchObject([{ lidera: true, tesoureiro: true }]);

  // This press only asks. The one under the question carries the removal out.
  await botao(page, /^Tirar da equipe/).click();
  await dito(
    page,
    'Tirar Larissa da equipe? Sai também das funções, da tesouraria e da administração.',
  );
  await botao(page, 'Tirar da equipe').click();
  await dito(page, 'Larissa saiu da equipe.');
  await dito(page, 'Não está mais na equipe.');
  await desfazer(page);
  expect(vinculo(igreja, 'larissa')).toEqual(inteira);
  await botao(page, /^Ver perfil/).click();
  await expect(titulo(page, 'Larissa Monteiro')).toBeVisible();
  await dito(page, 'Funções · 1');

  await page.goto('/ministries/louvor?aba=time');
  await dito(page, '12 pessoas fazem parte');
  await botao(page, 'Gerenciar equipe').click();
  // Anchored at both ends, so a further role or duty in the label would fail it as well as a
  // missing one.
  await expect(
    botao(page, /^Larissa Monteiro\. administrador, cuida do caixa\. Vocal$/),
  ).toBeVisible();
});

test('who was in the team already is not offered to be taken out again', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', tela('equipe', 'min-jovens'));
  await botao(page, 'Adicionar pessoa').click();
  await page.getByLabel('Nome da pessoa').fill('sara');
  // A failure leaves the name there, for another press.
  igreja.disturb('POST /api/ministerios/*', { kind: 'refused', status: 503 }, { times: 1 });
  await botao(page, 'Adicionar Sara Melo ao ministério').click();
  await dito(page, 'Erro no servidor. Tente novamente mais tarde.');
  // Between the failure and the success another leader's membership for Sara gets into the church,
  // as treasurer and under an id of its own. The page then finds her in the team without having
  // put her there.
  await apertarAntes(botao(page, 'Adicionar Sara Melo ao ministério'), () =>
    igreja.church.vinculos.put({
      id: 'de-outro-lider',
      ministerio_id: 'min-jovens',
      pessoa_id: 'pessoa-sara',
      tipo_vinculo: 'participante',
      lidera: false,
      tesoureiro: true,
      funcao_ids: [],
      desde: '2027-03-10',
    }),
  );
  await dito(page, 'Sara entrou no ministério.');
  await expect(page.getByLabel('Nome da pessoa')).toHaveValue('');
  // An undo here would take out a membership that somebody else made. The check comes after the
  // notice is seen, because toBeHidden also passes while nothing has been drawn yet.
  await expect(botao(page, 'Desfazer')).toBeHidden();
});

test('roles that are ticked while another change is on its way are saved after it', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', `${tela('pessoa')}&pessoa=pessoa-bruna`);
  // Holds back the treasurer change for three seconds, long enough to tick and save roles in the
  // meantime.
  igreja.disturb('PUT /api/ministerios/*', { kind: 'late', ms: 3000 }, { times: 1 });
  await botao(page, 'Tornar tesoureiro').click();
  await botao(page, 'Editar funções de Bruna Martins').click();
  await page.getByRole('checkbox', { name: /^Baixo/ }).click();
  await botao(page, 'Salvar 2 funções').click();
  await dito(page, 'Funções de Bruna salvas (2).');
  // Both changes have to be in the one row. Roles saved from the state before the first change
  // could put tesoureiro back to false.
  expect(vinculo(igreja, 'bruna')).toMatchObject([
    { tesoureiro: true, funcao_ids: ['min-louvor-vocal', 'min-louvor-baixo'] },
  ]);
});

test('roles that couldn’t be saved stay ticked', async ({ page, igreja }) => {
  await abrir(page, 'davi', `${tela('pessoa')}&pessoa=pessoa-bruna`);
  await botao(page, 'Editar funções de Bruna Martins').click();
  await page.getByRole('checkbox', { name: /^Baixo/ }).click();
  // Only the first save is refused. The second press works without ticking anything again, and its
  // label still counts 2 roles.
  igreja.disturb('PUT /api/ministerios/*', { kind: 'refused', status: 503 }, { times: 1 });
  await botao(page, 'Salvar 2 funções').click();
  await dito(page, 'Erro no servidor. Tente novamente mais tarde.');
  await botao(page, 'Salvar 2 funções').click();
  await dito(page, 'Funções de Bruna salvas (2).');
  // No checkbox left means that the editor closed after the save that worked.
  await expect(page.getByRole('checkbox')).toHaveCount(0);
});

test('who was taken out can be brought back for as long as the page says so', async ({
  page,
  igreja,
  relogio,
}) => {
  // Read before the page is opened, to compare with the row after removal and undo.
  const antes = vinculo(igreja, 'bruna');
  await abrir(page, 'davi', `${tela('pessoa')}&pessoa=pessoa-bruna`);
  await botao(page, 'Tirar da equipe').click();
  // The same label twice: the first press opens the question, the second answers it.
  await botao(page, 'Tirar da equipe').click();
  await expect(titulo(page, 'Saiu da equipe')).toBeVisible();
  // A minute on the test's clock, after which the page still says that she left and so must still
  // offer the undo.
  await relogio.avancar(60_000);
  await botao(page, 'Desfazer').click();
  await expect(titulo(page, 'Bruna Martins')).toBeVisible();
  expect(vinculo(igreja, 'bruna')).toEqual(antes);
});

test('what an undone administration leaves behind is said', async ({ page, igreja }) => {
  const { pessoas, vinculos } = igreja.church;
  // Bruna starts as a plain member and participant, so that making her administrator has to raise
  // both her level and her bond. The undo takes back only the administration, and the page has to
  // say that the other two stay.
  pessoas.change('pessoa-bruna', { nivel: 'membro' });
  vinculos.change('min-louvor-bruna', { tipo_vinculo: 'participante' });
  await abrir(page, 'davi', `${tela('pessoa')}&pessoa=pessoa-bruna`);
  await botao(page, 'Tornar administrador').click();
  await dito(page, 'O cargo passou para Voluntário e o vínculo de voluntário foi criado.');
  await botao(page, 'Desfazer').click();
  await dito(page, 'Bruna não administra mais. O cargo e o vínculo de voluntário ficaram.');
});

test('a person’s page: no way to lock oneself out, and what another leader did meanwhile', async ({
  page,
  igreja,
}) => {
  const dela = (quem: string) => `${tela('pessoa')}&pessoa=pessoa-${quem}`;
  await abrir(page, 'davi', dela('davi'));
  await dito(page, 'Para deixar de ser administrador, peça a outro administrador.');
  // Checked after the explanation is visible, since a page that is still loading has no such
  // button either.
  await expect(botao(page, 'Tirar da equipe')).toBeHidden();

  await page.goto(dela('bruna'));
  await page.getByRole('radio', { name: 'Participante' }).click();
  await dito(page, 'Bruna agora é participante.');
  await desfazer(page);
  expect(vinculo(igreja, 'bruna')).toMatchObject([{ tipo_vinculo: 'voluntario' }]);
  await botao(page, 'Tirar da equipe').click();
  await botao(page, 'Tirar da equipe').click();
  await expect(titulo(page, 'Saiu da equipe')).toBeVisible();
  await desfazer(page);
  await expect(titulo(page, 'Bruna Martins')).toBeVisible();

  // Sara was never in this team, which has a title of its own, unlike that of somebody just taken
  // out.
  await page.goto(dela('sara'));
  await expect(titulo(page, 'Não está na equipe')).toBeVisible();
  await botao(page, 'Voltar para equipe').click();
  await expect(titulo(page, 'Equipe')).toBeVisible();
});

test('roles are created, moved, deleted, and given back to those who had them', async ({
  page,
  igreja,
}) => {
  // Reads the church anew at each call, in the order of ordem. The filter makes a new array, so
  // sorting it leaves the store's own order alone.
  const funcoes = () =>
    igreja.church.funcoes
      .rows()
      .filter(({ ministerio_id }) => ministerio_id === 'min-louvor')
      .sort((a, b) => a.ordem - b.ordem)
      .map(({ nome }) => nome);
  await abrir(page, 'davi', tela('funcoes'));
  const antes = funcoes();
  await botao(page, 'Nova função').click();
  // The exact label keeps out others that merely contain the word. The name differs from an
  // existing one only in capitals, which still counts as taken.
  await page.getByLabel('Nome', { exact: true }).fill('VOCAL');
  await botao(page, 'Criar função').click();
  await dito(page, 'Já existe a função Vocal.');
  await page.getByLabel('Nome', { exact: true }).fill('Saxofone');
  await page.getByRole('radio', { name: 'Usar 🎷' }).click();
  igreja.disturb('POST /api/ministerios/*', { kind: 'half' }, { times: 1 });
  await botao(page, 'Criar função').click();
  await dito(page, 'Saxofone criada.');
  expect(funcoes()).toEqual([...antes, 'Saxofone']);

  await botao(page, 'Subir Saxofone').click();
  await dito(page, 'Saxofone subiu.');
  // One place up from the end: the last but one.
  expect(funcoes().at(-2)).toBe('Saxofone');
  await desfazer(page);
  expect(funcoes().at(-1)).toBe('Saxofone');

  // Another leader deletes what is being written: it stays until it is known why it can't be saved.
  await botao(page, /^Saxofone,/).click();
  const nome = page.getByLabel('Nome', { exact: true });
  await nome.fill('Sax tenor');
  // Looked up by name, because the church gave the id when the role was made.
  const saxofone = igreja.church.funcoes.rows().find((funcao) => funcao.nome === 'Saxofone');
  igreja.church.funcoes.delete(saxofone?.id ?? '');
  await botao(page, 'Salvar').click();
  await dito(page, 'Esta função não existe mais.');
  await expect(nome).toHaveValue('Sax tenor');
  await botao(page, 'Fechar').click();

  await botao(page, /^Vocal,/).click();
  await botao(page, 'Apagar função').click();
  await dito(page, 'Apagar Vocal? 5 pessoas perdem esta função na equipe.');
  // Holds the deletion until soltar is called, so that the sheet can be looked at while the
  // request is on its way. It has to be in place before the press.
  const soltar = await segurar(page, '**/api/ministerios/min-louvor/funcoes/*');
  await botao(page, 'Apagar').click();
  // Saved now, it would be refused, and the way back would go with that.
  await expect(botao(page, 'Salvar')).toBeDisabled();
  soltar();
  await dito(page, 'Vocal apagada.');
  expect(funcoes()).not.toContain('Vocal');
  await desfazer(page);
  // The count of 5 shows that the people got the role back, not just that the role exists again.
  await expect(botao(page, 'Vocal, 2 por culto · 5 pessoas. Editar')).toBeVisible();
  // Vocal is back in its old place, and Saxofone is gone because the other leader deleted it.
  expect(funcoes()).toEqual(antes);
});

test('who has asked to serve joins, also after having joined, or is turned down', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', tela('querem'));
  await dito(page, 'Sem cadastro no sistema: adicione a pessoa pela busca na Equipe.');
  // Two of the three requests can be accepted. The one without a registration can only be turned
  // down.
  await expect(botao(page, /^Aceitar/)).toHaveCount(2);
  // Sara is new to the team, while Bruna is in it already. Both get the same notice, and both
  // requests have to go.
  for (const [quem, nome] of [
    ['Sara Melo', 'Sara'],
    ['Bruna Martins', 'Bruna'],
  ]) {
    await botao(page, `Aceitar ${quem} na equipe`).click();
    await dito(page, `${nome} entrou na equipe.`);
    await expect(botao(page, `Descartar o pedido de ${quem}`)).toBeHidden();
  }
  expect(vinculo(igreja, 'sara')).toMatchObject([{ tipo_vinculo: 'voluntario' }]);
  await botao(page, 'Descartar o pedido de Renato Guimarães').click();
  await botao(page, 'Descartar').click();
  await dito(page, 'Pedido descartado.');
  await dito(page, 'Ninguém pedindo para servir agora');
});

test('what another leader changes of a team, its roles and its requests shows on an open list', async ({
  page,
  igreja,
  relogio,
}) => {
  const { vinculos, funcoes, pedidosParaServir } = igreja.church;
  await abrir(page, 'davi', tela('equipe'));
  // Seen before anything is changed; otherwise the first reading could already hold the change,
  // and the test would prove nothing about an open list.
  await expect(botao(page, /^Bruna Martins\. Vocal/)).toBeVisible();
  vinculos.change('min-louvor-bruna', { tesoureiro: true });
  await esperarMudanca(relogio, botao(page, /^Bruna Martins\. cuida do caixa\. Vocal/));
  vinculos.change('min-louvor-bruna', { funcao_ids: ['min-louvor-baixo'] });
  await esperarMudanca(relogio, botao(page, /^Bruna Martins\. cuida do caixa\. Baixo/));

  await page.goto(tela('funcoes'));
  await expect(botao(page, /^Vocal,/)).toBeVisible();
  funcoes.change('min-louvor-vocal', { nome: 'Vozes' });
  await esperarMudanca(relogio, botao(page, /^Vozes,/));

  await page.goto(tela('querem'));
  const sara = botao(page, 'Aceitar Sara Melo na equipe');
  await expect(sara).toBeVisible();
  pedidosParaServir.delete('min-louvor-pedido-sara');
  // The 0 waits for the button to go, where the calls above wait for one to appear.
  await esperarMudanca(relogio, sara, 0);
});

test('who doesn’t lead opens each address by hand, and reads about nobody', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'ana', tela('equipe'));
  for (const secao of ['equipe', 'pessoa', 'querem', 'funcoes']) {
    await page.goto(`${tela(secao)}&pessoa=pessoa-davi`);
    await expect(titulo(page, 'Esta parte é de quem cuida deste ministério')).toBeVisible();
  }
  // Read after all four visits. Hiding names on the page isn't enough: a path such as one that
  // ends in /funcoes must not have been asked for at all.
  const lidos = igreja.requests.map(({ path }) => path);
  expect(lidos.filter((path) => /\/(pessoas|funcoes|escalas|voluntarias.*)$/.test(path))).toEqual(
    [],
  );
});
