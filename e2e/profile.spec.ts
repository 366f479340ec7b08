/*
 * Follows a person's own data through the profile: contact details, children, photos, the optional
 * questionnaire and the missing member data. Most tests open the profile with `abrirPerfil`, let
 * the office change a row in `igreja.church` or let `igreja.disturb` spoil a reply, and then press
 * on. Two rules run through them: what somebody else wrote isn't overwritten unseen, and a write
 * whose reply was lost is checked before it is called a failure or sent again. The final word is
 * usually the row in the table, since a message on the screen could be wrong.
 */
import type { Page } from '@playwright/test';
import { paisagem } from '@/local-church/desenhos';
import { aba, botao, entrar, expect, segurar, test, titulo } from './support/test';

/**
 * The exact name keeps sheets apart whose titles contain one another, and makes sure that a step
 * works in the sheet it means.
 */
const folha = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true });

async function abrirPerfil(page: Page, quem: string) {
  await entrar(page, `${quem}@orvu.test`);
  await aba(page, 'Perfil').click();
  // Waits until the profile shows the account, so that the callers can go on to press its buttons.
  await expect(page.getByText(`Entra com ${quem}@orvu.test`)).toBeVisible();
}

/**
 * The date is set in a dialog of its own that lies over the form, hence the separate lookup of its
 * field and its button.
 */
async function escolherData(page: Page, dia: string) {
  await botao(page, 'Data de nascimento').click();
  const seletor = page.getByRole('dialog', { name: 'Escolher data' });
  await seletor.getByLabel('Data').fill(dia);
  await seletor.getByRole('button', { name: 'OK' }).click();
}

test('contact data: the office’s changes stay, a conflict is told, a lost reply is no failure', async ({
  page,
  igreja,
}) => {
  const { pessoas } = igreja.church;
  // Stored in the international form on purpose: the form shows phone numbers in another way, and
  // saving an address must not rewrite this one.
  pessoas.change('pessoa-ana', { telefone: '+55 11 97100-2000' });
  await abrirPerfil(page, 'ana');
  await botao(page, 'Editar meus dados').click();
  const dados = folha(page, 'Meus dados');
  const endereco = dados.getByLabel('Endereço');
  await endereco.fill('Rua das Acácias, 10');

  // While the sheet is open the office writes down a new e-mail address.
  pessoas.change('pessoa-ana', { email: 'ana@trabalho.example' });
  // The write is answered with something that can't be read. The sheet must close all the same,
  // because the data did arrive.
  igreja.disturb('PUT /api/me/cadastro', { kind: 'nonsense' }, { times: 1 });
  await botao(page, 'Salvar').click();
  await expect(dados).toBeHidden();
  await expect(botao(page, 'Endereço: Rua das Acácias, 10. Editar')).toBeVisible();
  // Only the address was edited. The office's e-mail address, written while the sheet was open,
  // and the phone number in its old form both have to survive.
  expect(pessoas.get('pessoa-ana')).toMatchObject({
    endereco: 'Rua das Acácias, 10',
    email: 'ana@trabalho.example',
    telefone: '+55 11 97100-2000',
  });

  await botao(page, 'Editar meus dados').click();
  await dados.getByLabel('Celular').fill('+55 11 98765-4321');
  // The country code falls away while typing, and this shorter form is also what gets stored
  // below.
  await expect(dados.getByLabel('Celular')).toHaveValue('(11) 98765-4321');
  await endereco.fill('Rua das Acácias, 12');
  // This time the office changes the same field that is being edited, which makes it a real
  // conflict and not just a neighbouring change.
  pessoas.change('pessoa-ana', { endereco: 'Rua dos Ipês, 7' });
  await botao(page, 'Salvar').click();
  await expect(dados.getByRole('alert')).toContainText('Endereço: “Rua dos Ipês, 7”.');
  // The first press writes nothing; it only shows the other address. The row changes with the
  // second press, whose button says what it does.
  expect(pessoas.get('pessoa-ana')?.endereco).toBe('Rua dos Ipês, 7');
  await botao(page, 'Salvar o que escrevi').click();
  await expect(dados).toBeHidden();
  expect(pessoas.get('pessoa-ana')).toMatchObject({
    endereco: 'Rua das Acácias, 12',
    telefone: '(11) 98765-4321',
  });
});

test('what is typed while the contact data are saved stays there for another press', async ({
  page,
  igreja,
}) => {
  const endereco = () => igreja.church.pessoas.get('pessoa-ana')?.endereco;
  await abrirPerfil(page, 'ana');
  await botao(page, 'Editar meus dados').click();
  const dados = folha(page, 'Meus dados');
  await dados.getByLabel('Endereço').fill('Rua das Acácias, 10');
  // One second of delay leaves time to type on while the first save is under way.
  igreja.disturb('PUT /api/me/cadastro', { kind: 'late', ms: 1000 }, { times: 1 });
  await botao(page, 'Salvar').click();
  await dados.getByLabel('Endereço').fill('Rua das Acácias, 10, casa 2');
  // The button becomes usable again when the first save has ended. The sheet is still open then,
  // because the field no longer holds what was sent.
  await expect(botao(page, 'Salvar')).toBeEnabled();
  // What was sent is the text at the moment of the press, without the addition.
  expect(endereco()).toBe('Rua das Acácias, 10');
  await botao(page, 'Salvar').click();
  await expect(dados).toBeHidden();
  expect(endereco()).toBe('Rua das Acácias, 10, casa 2');
});

test('a mistake that lies above the keyboard’s view comes into it', async ({ page }) => {
  await abrirPerfil(page, 'ana');
  await botao(page, 'Editar meus dados').click();
  const dados = folha(page, 'Meus dados');
  // Shrinks the view once the sheet is open, leaving about the height that remains above a
  // keyboard.
  await page.setViewportSize({ width: 360, height: 420 });
  await dados.getByLabel('Celular').fill('97100');
  // Filling the address moves the sheet away from the phone number, where the mistake is.
  await dados.getByLabel('Endereço').fill('Rua das Acácias, 10');
  await botao(page, 'Salvar').click();
  // Being visible wouldn't be enough here: Playwright also calls an element visible when it is
  // scrolled out of view.
  await expect(dados.getByText('Use o DDD e o número, como (11) 98765-4321.')).toBeInViewport();
});

test('after a minute the profile shows what the office has changed', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrirPerfil(page, 'ana');
  await expect(botao(page, 'Celular: (11) 97100-2000. Editar')).toBeVisible();
  igreja.church.pessoas.change('pessoa-ana', { telefone: '(11) 91234-5678' });
  await aba(page, 'Agenda').click();
  // One second more than the minute for which the data read earlier may still be shown. Only
  // coming back after that has to bring the new number.
  await relogio.avancar(61_000);
  await aba(page, 'Perfil').click();
  await expect(botao(page, 'Celular: (11) 91234-5678. Editar')).toBeVisible();
});

test('a child is added once, with two taps and with the reply lost', async ({ page, igreja }) => {
  const { criancas } = igreja.church;
  // Returns all rows with that name and not just the first, so that a child entered twice would be
  // noticed.
  const chamadas = (nome: string) => criancas.rows().filter((c) => c.nome === nome);
  await abrirPerfil(page, 'ana');
  const ficha = folha(page, 'Adicionar criança');
  const preencher = async (nome: string) => {
    await botao(page, 'Adicionar criança').click();
    await ficha.getByLabel('Nome completo').fill(nome);
    // Today is 10 March 2027, so a child born on 13 March 2025 is three days short of two years
    // and still belongs in the Berçário.
    await escolherData(page, '2025-03-13');
    await expect(ficha.getByText('Turma sugerida por idade · Berçário')).toBeVisible();
    await ficha.getByRole('radio', { name: 'Feminino' }).click();
  };

  await preencher('Íris Souza Lima');
  // The delay keeps the first request open while the second tap arrives. A quick reply might close
  // the form before that and hide the case.
  igreja.disturb('POST /api/me/filhos', { kind: 'late', ms: 300 }, { times: 1 });
  await botao(page, 'Cadastrar criança').dblclick();
  await expect(page.getByText('Criança cadastrada.')).toBeVisible();
  expect(chamadas('Íris Souza Lima')).toHaveLength(1);

  // The church can't even be asked what became of it; the next press asks before it sends.
  await preencher('Maya Souza Lima');
  igreja.disturb('POST /api/me/filhos', { kind: 'nonsense' }, { times: 1 });
  const volta = igreja.disturb('GET /api/me/filhos', { kind: 'refused', status: 503 });
  // Two rules for the same reading: this one lets a single request through without delay, the
  // other refuses until `volta()` lifts it.
  igreja.disturb('GET /api/me/filhos', { kind: 'late', ms: 0 }, { times: 1 });
  await botao(page, 'Cadastrar criança').click();
  await expect(ficha.getByRole('alert')).toHaveText(/Não foi possível salvar a ficha/);
  // Written after the failed attempt, so the next press has more to save than the first one sent.
  await ficha.getByLabel('Alergias').fill('ovo');
  volta();
  await botao(page, 'Cadastrar criança').click();
  await expect(ficha).toBeHidden();
  await expect(botao(page, 'Editar Maya Souza Lima')).toBeVisible();
  // Comparing with a list of one also checks its length: there is one Maya, and she has the
  // allergy that was typed only after the first press.
  expect(chamadas('Maya Souza Lima')).toMatchObject([{ alergias: 'ovo' }]);
});

test('an edit whose reply was lost is saved; what somebody else wrote is shown first', async ({
  page,
  igreja,
}) => {
  const { criancas } = igreja.church;
  const escritos: string[] = [];
  // Both listeners are in place before the profile opens, so nothing the page logs or sends from
  // then on is missed.
  page.on('console', (mensagem) => escritos.push(mensagem.text()));
  page.on('request', (pedido) => {
    // Requests about the children have to carry the allergies and are left out. Any other body is
    // kept for the search at the end.
    if (!pedido.url().includes('/api/me/filhos')) escritos.push(pedido.postData() ?? '');
  });
  await abrirPerfil(page, 'ana');
  const ficha = folha(page, 'Editar criança');
  await botao(page, 'Editar Théo Souza Lima').click();
  await ficha.getByLabel('Alergias').fill('amendoim e leite');
  igreja.disturb('PATCH /api/me/filhos/*', { kind: 'nonsense' }, { times: 1 });
  // With the reading refused too, the app can't tell whether its edit arrived, and the form has to
  // stay open with an alert.
  const volta = igreja.disturb('GET /api/me/filhos', { kind: 'refused', status: 503 });
  await botao(page, 'Salvar').click();
  await expect(ficha.getByRole('alert')).toBeVisible();
  volta();
  // The row may already hold this very text from the first press. That is the member's own edit,
  // and must not be reported as somebody else's.
  await botao(page, 'Salvar').click();
  await expect(page.getByText('Dados atualizados.')).toBeVisible();

  await botao(page, 'Editar Théo Souza Lima').click();
  await ficha.getByLabel('Alergias').fill('amendoim, leite e ovo');
  // Changes one field that is being edited and one that isn't. The first has to be shown as a
  // conflict, the second kept without a word.
  criancas.change('crianca-theo', { alergias: 'amendoim, leite e soja', observacoes: 'Canhoto.' });
  await botao(page, 'Salvar').click();
  await expect(ficha.getByRole('alert')).toContainText('Alergias: “amendoim, leite e soja”.');
  // The alert has shown the other text, so this press may replace it. The member puts both entries
  // together by hand.
  await ficha.getByLabel('Alergias').fill('amendoim, leite, ovo e soja');
  await botao(page, 'Salvar').click();
  await expect(ficha).toBeHidden();
  expect(criancas.get('crianca-theo')).toMatchObject({
    alergias: 'amendoim, leite, ovo e soja',
    observacoes: 'Canhoto.',
  });

  // What a child can't eat is for the Kids ministry alone: no log, no report, nothing kept here.
  const guardados = await page.evaluate(async () => [
    JSON.stringify([localStorage, sessionStorage]),
    ...(await indexedDB.databases()).map(({ name }) => name),
    ...(await caches.keys()),
  ]);
  // Each text typed or stored for the allergies contains `amendoim`, so one search covers them
  // all.
  expect([...escritos, ...guardados].join()).not.toContain('amendoim');
  // A single entry means that there is neither a database nor a cache, whatever might be inside.
  expect(guardados).toHaveLength(1);
});

test('photos of the member and of a child are changed and removed', async ({ page, igreja }) => {
  const { criancas, pessoas } = igreja.church;
  const escolher = async (arquivo: { name: string; mimeType: string; buffer: Buffer }) => {
    // The wait is started before the press; the file chooser could otherwise open before anybody
    // listens for it.
    const galeria = page.waitForEvent('filechooser');
    await page.getByRole('dialog').getByText('Escolher da galeria').click();
    await (await galeria).setFiles(arquivo);
  };
  const png = {
    name: 'foto.png',
    mimeType: 'image/png',
    buffer: paisagem(40, 40, '#cc7a26', '#7c3aed'),
  };
  await abrirPerfil(page, 'joana');

  // The photo arrives but its reply is useless. The button named for changing a photo, pressed
  // next, exists only if the app has found that out.
  igreja.disturb('PUT /api/me/foto', { kind: 'nonsense' }, { times: 1 });
  await botao(page, 'Pôr uma foto').click();
  await escolher(png);
  await botao(page, 'Trocar sua foto').click();
  expect(pessoas.get('pessoa-joana')?.foto).toBeTruthy();
  await botao(page, 'Remover a foto do perfil').click();
  await expect(botao(page, 'Pôr uma foto')).toBeEnabled();
  expect(pessoas.get('pessoa-joana')?.foto).toBeNull();

  await botao(page, 'Enviar foto de Alice Rezende').click();
  // A type that isn't accepted. The content hardly matters, as the file has to be turned down
  // before it becomes the child's photo.
  const gif = Buffer.from('GIF89a');
  await escolher({ name: 'foto.gif', mimeType: 'image/gif', buffer: gif });
  await expect(page.getByText('Escolha uma foto JPEG, PNG ou WebP de até 2 MB.')).toBeVisible();
  // The button still offers to send a first photo, so the refused file has left nothing behind.
  await botao(page, 'Enviar foto de Alice Rezende').click();
  await escolher(png);
  await expect(page.getByText('Foto atualizada.')).toBeVisible();
  expect(criancas.get('crianca-alice')?.foto).toMatch(/^data:image\/png;base64,/);
  await botao(page, 'Remover foto de Alice Rezende').click();
  await expect(page.getByText('Foto removida.')).toBeVisible();
  expect(criancas.get('crianca-alice')?.foto).toBeNull();
});

test('a photo that changed although its reply was lost with the line is told as changed in the end', async ({
  page,
  igreja,
  relogio,
}) => {
  await abrirPerfil(page, 'ana');
  // Spoils the reply of one write and refuses the reading that could clear it up. It returns the
  // function that brings the reading back.
  const perder = (escrita: string, leitura: string) => {
    igreja.disturb(escrita, { kind: 'nonsense' }, { times: 1 });
    return igreja.disturb(leitura, { kind: 'refused', status: 503 });
  };

  let volta = perder('DELETE /api/me/foto', 'GET /api/me/cadastro');
  await botao(page, 'Trocar sua foto').click();
  await botao(page, 'Remover a foto do perfil').click();
  const minha = page.getByText('Não foi possível trocar a foto agora. Tente de novo.');
  await expect(minha).toBeVisible();
  volta();
  // Nothing is pressed: as the time moves on, the app asks again by itself, takes its message back
  // and shows that the photo is gone.
  await relogio.avancar(10_000);
  await expect(minha).toBeHidden();
  await expect(botao(page, 'Pôr uma foto')).toBeEnabled();

  // A child's photo is removed with a PUT, unlike the member's own, which goes with a DELETE.
  volta = perder('PUT /api/me/filhos/*/foto', 'GET /api/me/filhos');
  await botao(page, 'Remover foto de Clara Souza Lima').click();
  await expect(page.getByText('Não foi possível atualizar a foto.')).toBeVisible();
  volta();
  await relogio.avancar(20_000);
  // The late success has to be told and the earlier failure withdrawn, or the two messages would
  // contradict each other.
  await expect(page.getByText('Foto removida.')).toBeVisible();
  await expect(page.getByText('Não foi possível atualizar a foto.')).toBeHidden();
});

test('the questionnaire is skipped question by question, and taken up again', async ({
  page,
  igreja,
}) => {
  await abrirPerfil(page, 'novo');
  await botao(page, 'Responder ao cadastro opcional').click();
  await expect(botao(page, 'Enviar respostas')).toBeDisabled();
  await botao(page, 'Pular pergunta de membro').click();
  for (const pergunta of ['nome completo', 'data de nascimento', 'sexo', 'telefone']) {
    await botao(page, `Pular ${pergunta}`).click();
  }
  // The question about membership and the four of the loop make five. Each must be answered or
  // skipped before the form can be sent.
  await expect(page.getByText('Pergunta pulada.')).toHaveCount(5);

  // A member has to tell both, skipped before or not.
  await botao(page, 'Sim').click();
  await botao(page, 'Enviar respostas').click();
  await expect(page.getByText('Membro precisa informar a data de nascimento.')).toBeVisible();
  // Taking the membership back also lifts the demand for the date of birth, which can then stay
  // skipped.
  await botao(page, 'Não').click();
  await botao(page, 'Responder nome completo').click();
  await page.getByLabel('Nome completo').fill('Elias Nunes Prado');
  await botao(page, 'Enviar respostas').click();
  // The profile shows the first and the last of the three names; the row below keeps the full one.
  await expect(titulo(page, 'Elias Prado')).toBeVisible();
  await expect(botao(page, 'Responder ao cadastro opcional')).toBeHidden();
  // Skipped questions are stored as `null`, and not as an empty answer.
  expect(igreja.church.pessoas.get('pessoa-novo')).toMatchObject({
    nome: 'Elias Nunes Prado',
    data_nascimento: null,
    sexo: null,
  });
});

test('a form whose answer is lost gives way when the profile says that it is filled in', async ({
  page,
  igreja,
}) => {
  const { perfis, pessoas } = igreja.church;
  const falha = page.getByRole('alert');
  await abrirPerfil(page, 'novo');
  const perfil = page.getByText('Entra com novo@orvu.test');

  await botao(page, 'Responder ao cadastro opcional').click();
  igreja.disturb('POST /api/me/onboarding/pular', { kind: 'refused', status: 500 }, { times: 1 });
  await botao(page, 'Pular cadastro').click();
  await expect(falha).toHaveText('Erro no servidor. Tente novamente mais tarde.');
  // After a plain refusal nothing has changed, so the form has to stay and offer the same button
  // again.
  expect(perfis.get('conta-novo')?.onboarding_status).toBe('pendente');
  // Now the skipping does take effect and only the reply is spoilt. The form must give way because
  // of what the profile says, not because of the reply.
  igreja.disturb('POST /api/me/onboarding/pular', { kind: 'nonsense' }, { times: 1 });
  await botao(page, 'Pular cadastro').click();
  await expect(perfil).toBeVisible();
  await expect(botao(page, 'Responder ao cadastro opcional')).toBeHidden();

  await botao(page, 'Completar ficha de membro').click();
  await escolherData(page, '1990-05-02');
  await botao(page, 'Masculino').click();
  // The same for the other form: the data are stored although the reply breaks, and the last check
  // finds them in the row.
  igreja.disturb('PUT /api/me/dados-obrigatorios', { kind: 'half' }, { times: 1 });
  await botao(page, 'Salvar e continuar').click();
  await expect(perfil).toBeVisible();
  await expect(botao(page, 'Completar ficha de membro')).toBeHidden();
  expect(pessoas.get('pessoa-novo')).toMatchObject({ data_nascimento: '1990-05-02', sexo: 'M' });
});

test('missing data that the office has filled in meanwhile: only the rest is asked for', async ({
  page,
  igreja,
}) => {
  const { pessoas } = igreja.church;
  await abrirPerfil(page, 'novo');
  await botao(page, 'Completar ficha de membro').click();
  await escolherData(page, '1990-05-02');
  await botao(page, 'Masculino').click();
  // Holds back the news before the office writes. The form would otherwise learn of the date
  // early, and there would be no outdated press to refuse.
  const semNovidades = await segurar(page, '**/api/atualizacoes');
  pessoas.change('pessoa-novo', { data_nascimento: '1990-05-20' });
  await botao(page, 'Salvar e continuar').click();
  await expect(page.getByRole('alert')).toHaveText(
    'Seu cadastro foi alterado. Atualize os dados para continuar.',
  );
  await botao(page, 'Atualizar cadastro').click();
  // Let go only after the data have been asked for anew, so it is the button and not the news that
  // brings the form up to date.
  semNovidades();
  await expect(botao(page, 'Data de nascimento')).toBeHidden();
  // The sex has to be chosen once more, as the form starts afresh with what is still missing.
  await botao(page, 'Masculino').click();
  await botao(page, 'Salvar e continuar').click();
  await expect(botao(page, 'Completar ficha de membro')).toBeHidden();
  await expect(page.getByText('Entra com novo@orvu.test')).toBeVisible();
  // The office's 20 May stands; the 2 May chosen in the outdated form was never written.
  expect(pessoas.get('pessoa-novo')).toMatchObject({ data_nascimento: '1990-05-20', sexo: 'M' });
});

test('without a connection the profile says so, and each part recovers', async ({
  page,
  context,
}) => {
  await entrar(page, 'ana@orvu.test');
  // The connection is cut only after the tab is there, so that the app itself has started and only
  // the profile's data are lacking.
  const perfil = aba(page, 'Perfil');
  await expect(perfil).toBeVisible();
  await context.setOffline(true);
  await perfil.click();
  const dados = page.getByRole('button', { name: /^Não foi possível carregar seus dados/ });
  await expect(dados).toBeVisible();
  await expect(page.getByRole('alert').filter({ hasText: 'Falha de conexão' })).toBeVisible();

  // Back on the line the app asks again by itself, and there would be nothing left to press.
  const soltar = await segurar(page, '**/api/**');
  await context.setOffline(false);
  // Two parts failed, each with its own button. Both are pressed while the requests are held, and
  // each must fill itself once they are let go.
  await dados.click();
  await botao(page, 'Tentar novamente').click();
  soltar();
  await expect(botao(page, 'Editar meus dados')).toBeVisible();
  await expect(botao(page, 'Editar Théo Souza Lima')).toBeVisible();
});
