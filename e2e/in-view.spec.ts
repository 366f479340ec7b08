/*
 * Drives the app on a small phone screen and checks that what a press leads to, such as a
 * confirming question, an undo, an error message or a save button, ends up where the member can
 * see it. A typical test fills tables of `igreja.church` so that a list grows long, opens a page
 * as a member, presses something far down and hands the expected element to `naVista`. Tables are
 * usually filled before `abrir`, so that the first load already brings the long list. The last
 * test turns this round and expects that nothing scrolls down by itself.
 */
import { aba, abrir, botao, expect, naVista, rolarAte, test } from './support/test';

// A small phone, on which most of a page lies behind the tab bar.
test.use({ viewport: { width: 360, height: 740 }, reducedMotion: 'no-preference' });

test('the question about the last song of a long folder', async ({ page, igreja }) => {
  const { pastas, musicas } = igreja.church;
  const itens = musicas.rows().map(({ id }) => ({ musica_id: id, versao_id: null }));
  // The slice caps the folder at 40 songs, which is long enough for its end to lie well below the
  // first screen.
  pastas.change('pasta-ceia', { itens: itens.slice(0, 40) });
  await abrir(page, 'davi', '/ministries/pasta?ministerio=min-louvor&pasta=pasta-ceia');
  await botao(page, 'Organizar').click();
  // The pattern needs a song's name between the two fixed parts, so the plain "Tirar" of the
  // question that follows doesn't match. The locator is looked up anew at each use, which is why
  // the end of the list has to be reached before `last()` is pressed.
  const tirar = botao(page, /^Tirar .* da pasta$/);
  await rolarAte(tirar.first(), botao(page, 'Tirar Vem Sentar à Mesa da pasta'));
  await tirar.last().click();
  await naVista(botao(page, 'Tirar'));
});

test('the undo of the last module', async ({ page }) => {
  await abrir(page, 'davi', '/ministries/gestao/modulos?ministerio=min-louvor');
  await page.getByRole('switch').last().click();
  await naVista(botao(page, 'Desfazer'));
});

test('the undo of the last of many roles, written in a sheet', async ({ page, igreja }) => {
  const { funcoes } = igreja.church;
  const [uma] = funcoes.rows().filter(({ ministerio_id }) => ministerio_id === 'min-louvor');
  if (!uma) throw new Error('The ministry has no role.');
  // Adds fifteen roles, Função 10 to Função 24, as copies of an existing one, so that fields this
  // test doesn't care about stay valid. Starting at 10 keeps the numbers at two digits, so sorting
  // by text gives the same order as sorting by `ordem`.
  for (let i = 10; i < 25; i++) funcoes.put({ ...uma, id: `f${i}`, nome: `Função ${i}`, ordem: i });
  await abrir(page, 'davi', '/ministries/gestao/funcoes?ministerio=min-louvor');
  await botao(page, /^Função 24,/).click();
  await page.getByLabel('Nome', { exact: true }).fill('Projeção');
  await botao(page, 'Salvar').click();
  await naVista(botao(page, 'Desfazer'));
});

test('the undo of the last of many classifications, deleted in its sheet', async ({
  page,
  igreja,
}) => {
  // Gives 25 names, from Classe 10 (i = 0) to Classe 34 (i = 24). They sit in one row whose id is
  // the ministry's, so the list is written as a whole; change the length and the name pressed
  // below must change too.
  const nomes = Array.from({ length: 25 }, (_, i) => `Classe ${i + 10}`);
  igreja.church.classificacoes.put({ id: 'min-louvor', nomes });
  await abrir(page, 'davi', '/ministries/gestao/classificacoes?ministerio=min-louvor');
  await botao(page, /^Classe 34,/).click();
  await botao(page, 'Apagar classificação').click();
  await botao(page, 'Apagar').click();
  await naVista(botao(page, 'Desfazer'));
});

test('the undo of the last of many songs in the trash, and of a copy of the last template', async ({
  page,
  igreja,
}) => {
  const { musicas, modelosDeRoteiro: modelos } = igreja.church;
  // `slice` makes an array of its own, so changing the songs inside the loop can't shift what is
  // being walked through.
  for (const { id } of musicas.rows().slice(0, 20)) musicas.change(id, { na_lixeira: true });
  const [um] = modelos.rows();
  if (!um) throw new Error('The ministry has no template.');
  for (let i = 10; i < 20; i++) modelos.put({ ...um, id: `modelo-${i}`, nome: `Vigília ${i}` });

  await abrir(page, 'davi', '/ministries/gestao/lixeira?ministerio=min-louvor');
  const restaurar = botao(page, /^Restaurar /);
  await expect(restaurar.first()).toBeVisible();
  await rolarAte(restaurar.first(), restaurar.last());
  await restaurar.last().click();
  await naVista(botao(page, 'Desfazer'));

  // A full page load starts a new document, so the undo awaited below comes from cloning the
  // template and not from the song restored above.
  await page.goto('/ministries/gestao/modelos-de-roteiro?ministerio=min-louvor');
  await botao(page, 'Clonar Vigília 19').click();
  await naVista(botao(page, 'Desfazer'));
});

test('the undo of the last of many notices, switched off or deleted', async ({ page, igreja }) => {
  const { avisos } = igreja.church;
  const [um] = avisos.rows().filter(({ ministerio_id }) => ministerio_id === 'min-louvor');
  if (!um) throw new Error('The ministry has no notice.');
  // Thirty notices get the years 2010 (i = 10) to 2039 (i = 39). Recado 10 is thus the oldest of
  // them and stands at the end of a list that runs from new to old, which `ultimo` relies on.
  for (let i = 10; i < 40; i++) {
    avisos.put({
      ...um,
      id: `aviso-${i}`,
      titulo: `Recado ${i}`,
      criado_em: `20${i}-01-01T12:00:00Z`,
    });
  }
  await abrir(page, 'davi', '/ministries/gestao/avisos?ministerio=min-louvor');
  const ultimo = botao(page, 'Apagar o aviso Recado 10');
  await rolarAte(botao(page, /^Apagar o aviso/).first(), ultimo);
  await page.getByRole('switch', { name: 'Desligar o aviso Recado 10' }).click();
  await naVista(botao(page, 'Desfazer'));
  await ultimo.click();
  await botao(page, 'Apagar').click();
  // The undo from switching the notice off may still be on screen. Waiting for the words about the
  // deletion makes sure that the next check looks at the second undo.
  await expect(page.getByText('Aviso apagado.')).toBeVisible();
  await naVista(botao(page, 'Desfazer'));
});

test('the button that saves a song, and the field that keeps it from being saved', async ({
  page,
}) => {
  await abrir(page, 'davi', '/ministries/musica-editar?ministerio=min-louvor&musica=musica-10');
  await naVista(botao(page, 'Salvar música'));
  await botao(page, /^Versão 2/).click();
  await page.getByLabel('BPM', { exact: true }).fill('7');
  // The second press folds the version up again with the wrong value inside. Saving then has to
  // unfold it, since a hidden field can't take the focus; 7 lies below the 20 that the message
  // gives as the lowest.
  await botao(page, /^Versão 2/).click();
  await botao(page, 'Salvar música').click();
  await expect(page.getByLabel('BPM', { exact: true })).toBeFocused();
  await naVista(page.getByText('BPM entre 20 e 400.'));
});

test('the field that keeps an account from being made, or a member from coming in', async ({
  page,
}) => {
  await page.goto('/');
  // Sent with nothing filled in, the form must put the focus on its first gap, the e-mail. The
  // wrong password further down must move it to the password instead.
  await botao(page, 'Entrar').click();
  await expect(page.getByLabel('E-mail', { exact: true })).toBeFocused();
  await page.getByLabel('E-mail', { exact: true }).fill('ana@orvu.test');
  await page.getByLabel('Senha', { exact: true }).fill('errada');
  await botao(page, 'Entrar').click();
  await naVista(page.getByText('Senha incorreta.'));
  await expect(page.getByLabel('Senha', { exact: true })).toBeFocused();

  await botao(page, 'Criar conta').click();
  await page.getByLabel('Nome completo').fill('Beatriz Nogueira');
  // The button that opens the form and the one that sends it can bear the same words, so `last()`
  // takes the later one in the document.
  await botao(page, 'Criar conta').last().click();
  await naVista(page.getByText('Informe um e-mail válido.'));
  await expect(page.getByLabel('E-mail do cadastro')).toBeFocused();
});

test("the button of a child's record, and the field that is missing", async ({ page }) => {
  await abrir(page, 'ana', '/profile');
  await botao(page, /^Editar Théo/).click();
  await naVista(botao(page, 'Salvar'));
  await botao(page, 'Fechar').click();
  await botao(page, 'Adicionar criança').click();
  await page.getByLabel('Nome completo').fill('Íris');
  // `exact` matters because a loose match on this label would also find "Observações de saúde",
  // which the child's sheet has as well.
  await page.getByLabel('Observações', { exact: true }).fill('Canhota.');
  await botao(page, 'Cadastrar criança').click();
  await naVista(page.getByText('Escolha a data de nascimento.'));
});

test('the buttons below a question that repeats long notes on a child', async ({
  page,
  igreja,
}) => {
  const nota =
    'Toma o remédio às 10h; se a tosse voltar, ligar para a avó antes de dar a bombinha.';
  await abrir(page, 'ana', '/profile');
  await botao(page, /^Editar Théo/).click();
  await page.getByLabel('Observações de saúde').fill('Usa bombinha.');
  // The record changes in the church while the sheet is open with other text in it, so saving
  // meets a conflict. This has to come after `abrir` and the typing, or the sheet would simply
  // load the new notes. Repeated 20 times, the note runs to nearly 1,700 characters and pushes the
  // buttons below it far down.
  igreja.church.criancas.change('crianca-theo', { observacoes_saude: `${nota} `.repeat(20) });
  await botao(page, 'Salvar').click();
  await expect(page.getByRole('alert')).toContainText('A ficha mudou');
  await naVista(botao(page, 'Salvar'));
  await naVista(botao(page, 'Salvar o que escrevi'));
});

test('the service of a day that is pressed in the calendar', async ({ page }) => {
  await abrir(page, 'davi', '/ministries/escolher-culto?ministerio=min-louvor');
  await aba(page, 'Calendário').click();
  await botao(page, /^Domingo, 28 de março/).click();
  await naVista(botao(page, /, DOM 28\/03 às/));
});

test('the undo of a month that was published from halfway down the page', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await abrir(page, 'davi', '/ministries/escalar?ministerio=min-louvor');
  const publicar = botao(page, /^Publicar março/);
  await publicar.evaluate((no) => {
    // `scrollIntoView` aligns the button with the top of the screen, and the margin leaves 90
    // pixels above it. The page is thereby already scrolled when the button is pressed, and the
    // press needs no scrolling of its own.
    no.style.scrollMarginTop = '90px';
    no.scrollIntoView();
  });
  await publicar.click();
  await naVista(botao(page, 'Desfazer'));
});

test('the vacant place of a long service, and the button that publishes it once that is filled', async ({
  page,
  igreja,
}) => {
  const { escalas } = igreja.church;
  const domingo = 'louvor-2027-03-14';
  // Taking the bass out leaves a vacant place, and the draft status leaves the service still to be
  // published; the test needs both.
  const itens = escalas.get(domingo)?.itens.filter(({ funcao }) => funcao !== 'Baixo');
  escalas.change(domingo, { status: 'rascunho', itens });
  await abrir(page, 'davi', '/ministries/escalar?ministerio=min-louvor');
  await botao(page, /^Domingo, 14 de março/).click();
  await naVista(botao(page, 'Escolher Baixo'));
  await botao(page, 'Escolher Baixo').click();
  await botao(page, 'Escolher Lucas Amaral').click();
  await naVista(botao(page, 'Desfazer'));
  await naVista(botao(page, 'Publicar este culto'));
});

test.describe('late in the month', () => {
  test.use({ momento: '2027-03-28T10:00:00-03:00' });

  test('the service that the attendance list opens on', async ({ page }) => {
    await abrir(page, 'davi', '/ministries/gestao/presenca?ministerio=min-louvor');
    await naVista(page.getByRole('tab', { name: /^Domingo, 28 de março/ }).first());
  });
});

test('a tab that opens with a calendar, before any day is pressed', async ({ page }) => {
  await abrir(page, 'ana', '/ministries/jovens');
  // The promise is deliberately not awaited here: the listener must be in place before the tab is
  // pressed, and waiting first would let the 2.5 seconds run out with nothing to see.
  const rolou = page.evaluate(
    () =>
      new Promise((resolve) => {
        // Scroll events of inner elements don't bubble, so the listener on the document has to
        // capture them. When the page itself scrolls the target is the document, which is no
        // `Element` and isn't counted; nor is a box moved only sideways, whose `scrollTop` stays
        // 0.
        const aoRolar = ({ target }: Event) =>
          target instanceof Element && target.scrollTop > 0 && resolve(true);
        document.addEventListener('scroll', aoRolar, true);
        // The third argument is handed to `resolve`, so a quiet 2.5 seconds give false. A scroll
        // before that has already settled the promise with true, and the later call changes
        // nothing.
        setTimeout(resolve, 2500, false);
      }),
  );
  await aba(page, 'Encontros').click();
  await expect(botao(page, /^Encontro dos Jovens/).first()).toBeVisible();
  expect(await rolou).toBe(false);
});
