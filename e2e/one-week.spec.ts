/*
 * Walks through a church week with two phones at once: `page` mostly for the one who leads and
 * `outroCelular` for the other person concerned. What one phone does must turn up on the other, so
 * the second is usually brought to its screen first and then left without a reload. Waits that
 * depend on such news take `DE_LONGE`, while answers to a phone's own press use the ordinary wait.
 * Where the screen alone would not prove enough, the tables of `igreja.church` are read as well.
 */
import { aba, abrir, botao, entrar, expect, naVista, test, titulo } from './support/test';

// A week as the members have it, with all that moves.
test.use({ reducedMotion: 'no-preference' });

/** What another phone has done, and nothing but the next look at the church tells. */
const DE_LONGE = { timeout: 45_000 };

test('Monday: who can serve is asked, answers, is placed, can’t come after all, and the leader finds the place', async ({
  page,
  outroCelular: daAna,
  igreja,
}) => {
  // Triples the time allowed for the test, because two phones and several waits of up to 45
  // seconds don't fit into the usual limit.
  test.slow();
  const { escalas, pedidosDeDisponibilidade } = igreja.church;
  // Removes the question already asked for next month, so that the leader asks it here and Ana
  // answers this one.
  pedidosDeDisponibilidade.delete('pedido-do-mes-que-vem');
  // Nothing has been built for April yet, and she serves nowhere else.
  for (const { id, itens } of escalas.rows()) {
    // Rosters of April go altogether; those of other months stay but lose Ana.
    if (id.includes('2027-04')) escalas.delete(id);
    else {
      // The flag is cleared for everybody else too, so the only request for a substitute at the
      // end is the one that Ana makes.
      const outros = itens.filter(({ pessoa_id }) => pessoa_id !== 'pessoa-ana');
      escalas.change(id, { itens: outros.map((i) => ({ ...i, precisa_substituto: false })) });
    }
  }
  // Reads the table anew at each call. As all of Ana's places were taken away above, whatever it
  // finds is the place given in this test.
  const lugarDaAna = () =>
    escalas
      .rows()
      .flatMap(({ itens }) => itens)
      .find(({ pessoa_id }) => pessoa_id === 'pessoa-ana');

  await abrir(page, 'davi', '/ministries/gestao/disponibilidade?ministerio=min-louvor');
  await botao(page, 'Pedir para abril').click();
  await botao(page, /^Enviar para \d+ pessoas$/).click();
  await expect(page.getByText(/^Pergunta enviada pelo app/)).toBeVisible();

  await daAna.setViewportSize({ width: 360, height: 640 });
  await entrar(daAna, 'ana@orvu.test');
  await aba(daAna, /^Ministérios/).click();
  await botao(daAna, /^Louvor/).click();
  await aba(daAna, 'Escalas').click();
  await expect(botao(daAna, 'Posso').first()).toBeVisible();
  // `all()` takes the buttons that exist at that moment and doesn't wait for any, hence the wait
  // for the first one just before. Without it the loop could run over an empty list and send no
  // answers.
  for (const posso of await botao(daAna, 'Posso').all()) await posso.click();
  await botao(daAna, 'Enviar respostas').click();
  await naVista(daAna.getByText('Respostas enviadas para a liderança'));

  await page.goto('/ministries/escalar?ministerio=min-louvor&mes=2027-04');
  await botao(page, /^Domingo, 11 de abril/).click();
  await botao(page, 'Escolher Vocal').first().click();
  // Her answer has to reach the leader's list of candidates before she is chosen.
  await expect(page.getByTestId('candidato-pessoa-ana')).toContainText('Disse que pode');
  await botao(page, 'Escolher Ana Souza').click();
  await expect(page.getByText('Ana em vocal')).toBeVisible();
  await botao(page, 'Fechar').click();
  // Ana already has a place here, but the month isn't published. Her home must stay silent about
  // it until then.
  await aba(daAna, 'Início').last().click();
  await expect(daAna.getByText(/Culto de celebração/)).toHaveCount(0);
  await botao(page, /^Publicar abril/).click();
  await expect(page.getByText(/A equipe já vê no app\.$/)).toBeVisible();
  // `confirmada: null` means that she is placed but has neither accepted nor declined yet, which
  // the home later shows as pending.
  expect(lugarDaAna()).toMatchObject({ funcao: 'Vocal', confirmada: null });

  const noInicio = botao(daAna, /^Culto de celebração, Louvor/);
  await expect(noInicio).toBeVisible(DE_LONGE);
  await aba(daAna, 'Agenda').click();
  await botao(daAna, 'Onde sirvo').click();
  // The calendar opens in March, so one step forward leads to April. The day's label counts 1 item
  // with the filter for her own services switched on.
  await botao(daAna, 'Ver o mês inteiro').click();
  await botao(daAna, 'Próximo mês').click();
  await expect(botao(daAna, /^Domingo, 11 de abril: 1 item/)).toBeVisible();
  await aba(daAna, 'Início').last().click();
  await noInicio.click();
  await botao(daAna, /^10:00.*Você: Vocal, pendente/).click();
  await botao(daAna, 'Não posso').click();
  await daAna.getByLabel('Motivo do pedido de substituto').fill('Estarei viajando');
  await botao(daAna, 'Pedir substituto').click();
  await expect(daAna.getByText(/^Pedido enviado\./)).toBeVisible();
  // The place remains hers and is only marked, so the same lookup still finds it after she has
  // asked for a substitute.
  expect(lugarDaAna()).toMatchObject({ precisa_substituto: true });

  await page.goto('/');
  await botao(page, /^Louvor.*Ana pediu substituto/).click();
  // The leader gets from the home straight to the place concerned, with the date and the reason
  // Ana typed on her own phone.
  await expect(page.getByRole('dialog')).toContainText('Dom 11/04');
  await expect(page.getByTestId('posto-Vocal#1')).toContainText('Estarei viajando');
});

test('Saturday: a key corrected in the repertoire is on the band’s phones, and the tools open from the song', async ({
  page,
  outroCelular: daAna,
  igreja,
}) => {
  test.slow();
  const { escalas, musicas } = igreja.church;
  const escala = escalas.get('louvor-2027-03-10');
  // The first song of the roster is the one edited below and also the one under
  // `musica-do-culto-1` on the other phone, so both phones look at the same song.
  const primeira = musicas.get(escala?.musicas[0]?.musica_id ?? '');
  await abrir(daAna, 'ana', '/ministries/louvor');
  await botao(daAna, /^Ver a escala de Vigília/).click();
  await aba(daAna, /^Músicas/).click();
  // Ana's list is on the screen before the key is corrected. The later change of its label can
  // thus only come from news, as her page isn't loaded again.
  await expect(daAna.getByTestId('musica-do-culto-1')).toBeVisible();

  await abrir(
    page,
    'davi',
    `/ministries/musica-editar?ministerio=min-louvor&musica=${primeira?.id}`,
  );
  await botao(page, /^Tom .*Trocar$/).click();
  await page.getByRole('radio', { name: 'Tom Eb', exact: true }).click();
  await botao(page, 'Salvar música').click();
  // The end of the label is matched, so the key has to be the last thing read out, whatever the
  // title of the song.
  await expect(daAna.getByTestId('musica-do-culto-1')).toHaveAccessibleName(/tom Eb$/, DE_LONGE);

  await daAna.getByTestId('musica-do-culto-1').click();
  // The pad takes its key from the song, and so proves that the tools use the corrected Eb and not
  // the key from before.
  await daAna.getByTestId('musica-pad-no-tom').click();
  await expect(daAna.getByTestId('barra-do-pad')).toContainText('Pad em Eb');
  await botao(daAna, /BPM/).click();
  await botao(daAna, 'Começar o metrônomo').click();
  await botao(daAna, 'Voltar').click();
  await aba(daAna, 'Agenda').click();
  // Leaving the song and changing the tab must not end the pad; its bar belongs to all pages.
  await expect(daAna.getByTestId('barra-do-pad')).toContainText('Pad em Eb');
  await botao(daAna, 'Parar o pad').click();
});

test('Sunday: two children come in, the room knows them, and only who may takes them out; the band’s figures agree', async ({
  page,
  outroCelular: doPai,
  igreja,
}) => {
  test.slow();
  const { checkins, responsaveis } = igreja.church;
  // A child is inside while there is a check-in of hers or his without a time of leaving. Earlier
  // visits that have ended don't count.
  const dentro = (crianca: string) =>
    checkins.rows().some((um) => um.crianca_id === `crianca-${crianca}` && !um.saida_em);
  // Davi loses the right to take Clara out, while Théo's entry is left as it is. This happens
  // before his phone opens the page, so one screen shows both cases.
  for (const { id, pessoa_id, crianca_id } of responsaveis.rows()) {
    if (pessoa_id === 'pessoa-davi' && crianca_id === 'crianca-clara') {
      responsaveis.change(id, { pode_retirar: false });
    }
  }
  await abrir(page, 'ana', '/check-in');
  await botao(page, 'Fazer check-in (2)').click();
  await expect(titulo(page, 'Tudo certo')).toBeVisible();
  await aba(page, 'Início').last().click();
  await expect(page.getByLabel(/^Código do check-in/).first()).toBeVisible();

  await abrir(doPai, 'davi', '/check-in');
  // Must be set before the press that takes Théo out. Playwright dismisses a browser dialog when
  // nobody listens, and the question would then be answered with no.
  doPai.on('dialog', (pergunta) => pergunta.accept());
  await expect(botao(doPai, 'Dar saída de Clara Souza Lima')).toHaveCount(0);
  await botao(doPai, 'Dar saída de Théo Souza Lima').click();
  await expect(doPai.getByText(/^Saída registrada/)).toBeVisible();
  // Both are read from the table: Clara is still in, Théo is out. A missing button alone wouldn't
  // show that she stayed.
  expect([dentro('clara'), dentro('theo')]).toEqual([true, false]);

  await page.goto('/presence');
  await botao(page, 'Registrar presença').click();
  await expect(titulo(page, 'Presença registrada')).toBeVisible();
  await doPai.goto('/ministries/gestao/presenca?ministerio=min-louvor');
  await botao(doPai, 'Falta: Ana Souza').click();
  await expect(doPai.getByText('Ana Souza: falta.')).toBeVisible();
  await expect(doPai.getByText('0 presentes · 1 falta · 0 justificadas')).toBeVisible();
  const resumo = '/ministries/gestao/resumo-presenca?ministerio=min-louvor';
  // The label carries the whole sentence with the figures, so the percentage and the three counts
  // are compared in one go.
  const figuras = () => doPai.getByLabel(/^Ana Souza: /).getAttribute('aria-label');
  await doPai.goto(resumo);
  // Has to be read now: the next press turns the absence into a presence, and this summary is
  // gone.
  const comFalta = await figuras();
  await doPai.goto('/ministries/gestao/presenca?ministerio=min-louvor');
  await botao(doPai, 'Presente: Ana Souza').click();
  await expect(doPai.getByText('1 presente · 0 faltas · 0 justificadas')).toBeVisible();
  await doPai.goto(resumo);
  // The second mark replaces the first instead of adding to it. One absence gives 0 of 1, or 0%;
  // after the correction it is 1 of 1, or 100%, and not 1 of 2.
  expect([comFalta, await figuras()]).toEqual([
    'Ana Souza: 0% de presença. 0 presentes · 1 falta · 0 justificadas',
    'Ana Souza: 100% de presença. 1 presente · 0 faltas · 0 justificadas',
  ]);
});

test('after the service: an offering and a late due are booked, the member sees it, and the month closes', async ({
  page,
  outroCelular: daAna,
}) => {
  test.slow();
  const gestao = (secao: string) => `/ministries/gestao/${secao}?ministerio=min-jovens`;
  const folha = page.getByRole('dialog');
  await abrir(daAna, 'ana', '/ministries/jovens?aba=contribuicoes');
  // Establishes the state before the payment. Without it, the disappearance of the line later on
  // would prove nothing.
  await expect(daAna.getByText('1 mês em aberto')).toBeVisible();

  await abrir(page, 'larissa', gestao('caixa'));
  await botao(page, 'Nova entrada').click();
  await folha.getByLabel('Descrição').fill('Oferta do culto');
  await folha.getByLabel('Valor (R$)').fill('80');
  // The button repeats the amount as it was understood: `80` typed becomes R$ 80,00. Finding it by
  // that name checks the reading before anything is booked.
  await botao(folha, 'Lançar R$ 80,00').click();
  await expect(page.getByText('Entrada lançada.')).toBeVisible();
  await page.goto(gestao('mensalidades'));
  await botao(page, /^Ana Souza/).click();
  await botao(folha, 'Registrar pagamento').click();
  await botao(folha, 'Só os atrasados').click();
  // One month is open, so choosing only the late ones must come to R$ 15,00 and not include dues
  // that aren't late.
  await botao(folha, 'Registrar R$ 15,00').click();
  await expect(page.getByText('Pagamento de R$ 15,00 registrado.')).toBeVisible();
  // Nobody touches Ana's phone after the payment; the line has to go by itself.
  await expect(daAna.getByText('1 mês em aberto')).toBeHidden(DE_LONGE);

  await page.goto(gestao('prestacao'));
  // Today lies in March, so the period before is February, which the last message names.
  await botao(page, 'Período anterior').click();
  await botao(page, 'Fechar de novo').click();
  await botao(page, 'Fechar').click();
  await expect(page.getByText(/^Prestação de fevereiro fechada\./)).toBeVisible();
});

test('a notice and a meeting go out: the ministry, the agenda and the home tell the same', async ({
  page,
  outroCelular: daAna,
}) => {
  test.slow();
  await entrar(daAna, 'ana@orvu.test');
  // She stands on the agenda before anything is published, so the meeting has to appear there
  // without her asking for it.
  await aba(daAna, 'Agenda').click();
  await abrir(page, 'davi', '/ministries/gestao/avisos?ministerio=min-jovens');
  await botao(page, 'Novo aviso').click();
  await page.getByLabel('Título', { exact: true }).fill('Retiro confirmado');
  await botao(page, 'Publicar aviso').click();
  await expect(page.getByText('Aviso publicado no app.')).toBeVisible();
  await page.goto('/ministries/gestao/agenda?ministerio=min-jovens');
  await botao(page, 'Novo encontro').click();
  await page.getByLabel('Título', { exact: true }).fill('Reunião do retiro');
  await botao(page, 'Publicar').click();
  await expect(page.getByText('Encontro publicado para o ministério.')).toBeVisible();

  await expect(botao(daAna, /^Reunião do retiro/)).toBeVisible(DE_LONGE);
  await aba(daAna, /^Ministérios/).click();
  await botao(daAna, /^Jovens/).click();
  await aba(daAna, 'Avisos').click();
  await expect(titulo(daAna, 'Retiro confirmado')).toBeVisible();
  await aba(daAna, 'Encontros').click();
  await botao(daAna, /^Reunião do retiro/).click();
  await botao(daAna, 'Confirmar presença').click();
  await expect(daAna.getByText('Presença confirmada.')).toBeVisible();
  // The leader's page is loaded again, so the count comes from what the church stored and not from
  // what the page remembered.
  await page.reload();
  await expect(page.getByText('1 confirmou').first()).toBeVisible();
});

test('who leaves a ministry knows nothing of it any more: no list, badge, screen or stream', async ({
  page,
  outroCelular: daAna,
  igreja,
}) => {
  test.slow();
  await entrar(daAna, 'ana@orvu.test');
  await aba(daAna, /^Ministérios/).click();
  await botao(daAna, /^Louvor/).click();
  // The ministry must be open on her phone when she is taken out; the screen itself has to give
  // way, not just the list.
  await expect(titulo(daAna, 'Louvor')).toBeVisible();

  await abrir(page, 'davi', '/ministries/gestao/equipe?ministerio=min-louvor');
  await botao(page, 'Opções de Ana Souza').click();
  await botao(page, /^Tirar da equipe/).click();
  await botao(page, 'Tirar da equipe').click();
  await expect(page.getByText('Ana saiu da equipe.')).toBeVisible();

  // Either wording will do: that she has no access, or that there is no such ministry.
  await expect(titulo(daAna, /não tem acesso|não encontrado/)).toBeVisible(DE_LONGE);
  // Empties the record in place. What was asked while she belonged to the team was in order; from
  // here on nothing may name the ministry.
  igreja.requests.length = 0;
  await aba(daAna, /^Ministérios/).click();
  // Waiting for Jovens shows that the list has loaded. An absent Louvor would otherwise also be
  // found on a page that is still empty.
  await expect(botao(daAna, /^Jovens/)).toBeVisible();
  await expect(botao(daAna, /^Louvor/)).toHaveCount(0);
  await aba(daAna, 'Início').last().click();
  await expect(daAna.getByText(/Louvor/)).toHaveCount(0);
  expect(igreja.requests.filter(({ path }) => path.includes('min-louvor'))).toEqual([]);
});
