/*
 * Runs the local church's API through whole stories: accounts, check-in, presence, schedules, chat
 * and uploads. Each test opens a church of its own with `abrirIgreja`, and `como` gives a caller
 * that speaks for one account and answers with `status` and `dados`. Steps build on the ones
 * before them, so their order within a test matters. Some tests change the church's records
 * directly, to reach a state that the requests alone don't give.
 */
import { diaDaSemana, somarDias } from '@/local-church/tempo';
import { abrirIgreja } from '@/local-church/test-api';

// A Thursday, the first minute of a Sunday, a Wednesday, and the last minute of a Saturday that
// also ends the month, so that the next Sunday falls in March.
test.each([
  ['2026-03-12', '14:00'],
  ['2026-03-15', '00:00'],
  ['2026-03-18', '08:30'],
  ['2026-02-28', '23:59'],
])(
  'started on %s at %s, the church serves today, last Sunday and next Sunday',
  async (dia, hora) => {
    // The hour comes first here, the other way round than in the table.
    const ana = abrirIgreja(hora, dia).como('ana');
    const { dados: eventos } = await ana('GET /api/eventos?orderBy=data');
    const dias: string[] = eventos
      .filter((e: { tipo: string }) => e.tipo === 'culto')
      .map((e: { data: string }) => e.data);
    // The first step is taken before the weekday is looked at, so a Sunday never finds itself:
    // from the 15th it gives the 8th and the 22nd, from Thursday the 12th the 8th and the 15th.
    const domingo = (passo: number) => {
      let outro = somarDias(dia, passo);
      while (diaDaSemana(outro) !== 0) outro = somarDias(outro, passo);
      return outro;
    };
    // `arrayContaining` allows further services besides these three days.
    expect(dias).toEqual(expect.arrayContaining([domingo(-1), dia, domingo(1)]));
    // The check-in has to be open at whatever hour the church was started, even at 00:00 and
    // 23:59.
    expect((await ana('GET /api/minha-presenca')).dados).toMatchObject({
      aberta: true,
      ministerios: [{ nome: 'Louvor', escalado: true }],
    });
    const { dados: inicio } = await ana('GET /api/meu-inicio');
    expect(inicio.filhos.map((f: { motivo: string }) => f.motivo)).toEqual([
      'disponivel',
      'disponivel',
    ]);
    expect(inicio.escalas[0].data).toBe(dia);
  },
);

// `toMatchObject` looks at the named fields alone, but an array in it has to match in length and
// order, as with `ministerios`.
test('each account is who the list of accounts says', async () => {
  const { como } = abrirIgreja();
  const perfil = async (quem: string) => (await como(quem)('GET /api/me')).dados;
  expect(await perfil('ana')).toMatchObject({
    nome: 'Ana Souza',
    status_aprovacao: 'aprovado',
    ministerios: ['min-louvor', 'min-jovens'],
    permissoes_ministerios: {
      'min-louvor': { checkin_servico: true, pode_escrever: false },
      'min-jovens': { tipo_vinculo: 'participante', checkin_servico: false },
    },
  });
  expect((await perfil('davi')).permissoes_ministerios).toMatchObject({
    'min-louvor': { lidera: true, tesoureiro: false },
    'min-jovens': { lidera: true, tesoureiro: true },
  });
  const marta = await perfil('marta');
  expect(marta.roles).toContain('admin');
  // The count is exact, so it has to follow when the ministries in this account's permissions
  // change.
  expect(Object.values(marta.permissoes_ministerios)).toHaveLength(9);
  expect((await perfil('kezia')).permissoes_ministerios['min-kids'].lidera).toBe(true);
  // Being active and being approved are separate: one account here is active but pending, another
  // active but refused.
  expect(await perfil('pedro')).toMatchObject({ ativo: true, status_aprovacao: 'pendente' });
  expect(await perfil('ines')).toMatchObject({ ativo: false });
  expect(await perfil('raul')).toMatchObject({ ativo: true, status_aprovacao: 'recusado' });
  expect(await perfil('sara')).toMatchObject({ status_aprovacao: 'aprovado', roles: ['membro'] });
  expect(await perfil('novo')).toMatchObject({
    onboarding_opcional: true,
    dados_da_ficha: { pode_preencher: true, falta_data_nascimento: true, falta_sexo: true },
  });
});

test('a mother checks her children in, the father sees them and takes one home', async () => {
  const { como, church } = abrirIgreja();
  const [ana, davi, sara] = [como('ana'), como('davi'), como('sara')];
  // The change counters from before the check-in, to be held against those after it.
  const antes = (await davi('GET /api/atualizacoes')).dados.tabelas;

  const pedido = { crianca_ids: ['crianca-clara', 'crianca-theo'] };
  const { dados: feito } = await ana('POST /api/checkin', pedido);
  expect(feito.criados.map((c: { crianca_nome: string }) => c.crianca_nome)).toEqual([
    'Clara Souza Lima',
    'Théo Souza Lima',
  ]);
  // Sending the same request again is no failure as a whole: nothing is created, and each child
  // comes back with its own reason.
  expect((await ana('POST /api/checkin', pedido)).dados).toMatchObject({
    criados: [],
    recusados: [{ motivo: 'JaFezCheckin' }, { motivo: 'JaFezCheckin' }],
  });

  // Only the counter of the table that was written to may rise, or a client that compares them
  // would fetch the profiles for nothing.
  const depois = (await davi('GET /api/atualizacoes')).dados.tabelas;
  expect(depois.checkins).toBeGreaterThan(antes.checkins);
  expect(depois.profiles).toBe(antes.profiles);
  // Read as the father, with the code the mother was given: one group and both children in it.
  const { dados: naSala } = await davi('GET /api/checkin/hoje');
  expect(naSala.grupos).toMatchObject([{ codigo_grupo: feito.codigo_grupo, criancas: [{}, {}] }]);

  // Relies on the room listing the children in the order they were checked in.
  const [clara, theo] = naSala.criancas;
  // Somebody outside the family is refused while the child is still there; after the father's
  // pick-up this would no longer test the permission.
  expect((await sara('POST /api/checkin/saida', { checkin_ids: [theo.checkin_id] })).status).toBe(
    403,
  );
  const saida = await davi('POST /api/checkin/saida', { checkin_ids: [theo.checkin_id] });
  expect(saida.dados).toMatchObject({
    criancas: [{ checkin_id: clara.checkin_id }],
    saidas: [{ checkin_id: theo.checkin_id }],
  });
  // One child is still in the room, the other has left and can't be checked in again. The two
  // reasons differ although neither child is available.
  expect((await ana('GET /api/checkin/opcoes')).dados).toMatchObject([
    { motivo: 'JaFezCheckin' },
    { motivo: 'JaSaiu', disponivel: false },
  ]);

  expect((await sara('POST /api/checkin', pedido)).status).toBe(403);
  // The girl is still checked in at this point, so this also shows that a missing class outweighs
  // 'JaFezCheckin'.
  church.criancas.change('crianca-clara', { turma_id: null });
  expect((await ana('GET /api/checkin/opcoes')).dados[0].motivo).toBe('SemTurma');
});

test('somebody new waits as a visitor; an invited person is let in once', async () => {
  const { criarConta, como } = abrirIgreja();
  const rui = criarConta('rui');
  expect((await rui('GET /api/me')).dados).toMatchObject({
    email: 'rui@orvu.test',
    status_aprovacao: 'pendente',
    roles: ['visitante'],
  });
  // A name of nothing but a space counts as empty.
  expect((await rui('POST /api/cadastro', { nome: ' ', tipo: 'membro' })).dados.detail).toBe(
    'Informe seu nome completo.',
  );
  await rui('POST /api/cadastro', { nome: 'Rui Prates', tipo: 'membro' });
  // The second form changes nothing: both the name and the kind of the first one remain, as the
  // next answer shows.
  await rui('POST /api/cadastro', { nome: 'Outro Nome', tipo: 'visitante' });
  expect((await rui('GET /api/me')).dados).toMatchObject({
    nome: 'Rui Prates',
    vinculo: 'membro_pendente',
  });
  // Comparing sets shows that every meeting is open to the whole church and also that there is at
  // least one, since an empty list would give an empty set.
  const { dados: encontros } = await rui('GET /api/eventos-ministerio?orderBy=data');
  expect(new Set(encontros.map((e: { visibilidade: string }) => e.visibilidade))).toEqual(
    new Set(['igreja']),
  );
  expect((await rui('GET /api/ministerios/min-louvor/repertorio')).status).toBe(403);
  expect((await rui('POST /api/minha-presenca')).status).toBe(403);

  // Whoever holds the invitation's code can read it, even from another account. `toEqual` makes
  // sure that these two fields are all it tells.
  expect((await rui('GET /api/convite/convite-da-lia')).dados).toEqual({
    email: 'lia@orvu.test',
    pessoa_nome: 'Lia Campos',
  });
  // This account matches the invited address and is approved without filling in a form. That uses
  // the invitation up, so the same request that worked above ends in 404.
  const lia = criarConta('lia');
  expect((await lia('GET /api/me')).dados).toMatchObject({
    nome: 'Lia Campos',
    status_aprovacao: 'aprovado',
    ministerios: ['min-louvor'],
  });
  expect((await rui('GET /api/convite/convite-da-lia')).status).toBe(404);
  // An unknown account gets 401, unlike a known one without permission, which gets 403.
  expect((await como('ninguem')('GET /api/me')).status).toBe(401);
});

test('people without access reach their profile and the way out, nothing else', async () => {
  const { como, church } = abrirIgreja();
  // One account is inactive and the other was refused; the same limits hold for both.
  for (const quem of ['ines', 'raul']) {
    const pessoa = como(quem);
    expect((await pessoa('GET /api/atualizacoes')).status).toBe(200);
    expect((await pessoa('GET /api/me')).status).toBe(200);
    expect((await pessoa('GET /api/meu-inicio')).status).toBe(403);
    // Has to come after the other requests: once the account is gone, the same caller gets 401.
    expect((await pessoa('POST /api/me/excluir-conta')).dados).toEqual({ status: 'concluida' });
    expect((await pessoa('GET /api/me')).status).toBe(401);
    expect(church.contas.has(`conta-${quem}`)).toBe(false);
  }
});

test('presence counts only while the check-in of the service is open', async () => {
  const { como, church, hoje, mudarHora } = abrirIgreja('18:00');
  // The clock stands at 18:00, so this puts the opening three and a half hours ahead.
  church.eventos.change(`vigilia-${hoje}`, { hora_checkin_inicio: '21:30' });
  const ana = como('ana');
  expect((await ana('GET /api/minha-presenca')).dados).toMatchObject({
    aberta: false,
    abre_as: '21:30',
  });
  expect((await ana('POST /api/minha-presenca')).status).toBe(422);
  // Moves the clock of the same church to the very minute of the opening, which already counts as
  // open.
  mudarHora('21:30');
  expect((await ana('POST /api/minha-presenca')).dados).toMatchObject({ registrada: true });
  // Registering twice is accepted, so a repeated tap shows no error.
  expect((await ana('POST /api/minha-presenca')).status).toBe(200);
  // One person's presence doesn't mark a colleague as present.
  expect((await como('davi')('GET /api/minha-presenca')).dados.registrada).toBe(false);
});

test('the leader changes the songs of a service; the team hears of it and cannot write', async () => {
  const { como, ouvir, hoje } = abrirIgreja();
  const [ana, davi] = [como('ana'), como('davi')];
  const escala = `/api/ministerios/min-louvor/escalas/louvor-${hoje}`;
  const musica = {
    musica_id: 'musica-5',
    versao_id: 'musica-5-original',
    tom: 'A',
    observacao: null,
  };
  // Listening starts before the change, so that the event can't be missed.
  const aoVivo = await ouvir('ana', 'min-louvor');

  expect((await ana(`PUT ${escala}/musicas`, { musicas: [musica] })).status).toBe(403);
  expect(
    (await davi(`PUT ${escala}/musicas`, { musicas: [{ ...musica, musica_id: 'x' }] })).dados,
  ).toEqual({ detail: 'Uma das músicas não está mais no repertório.' });
  expect((await davi(`PUT ${escala}/musicas`, { musicas: [musica] })).status).toBe(200);

  // The event names the schedule but carries no songs; the listener fetches them with the request
  // below.
  expect(await aoVivo.proximo()).toEqual({ tipo: 'culto', escala_id: `louvor-${hoje}` });
  expect((await ana(`GET ${escala}/culto`)).dados).toMatchObject({
    musicas: [musica],
    pode_editar: false,
  });
  await aoVivo.fechar();
});

test('a message reaches the people of its channel once, and nobody else', async () => {
  const { como, criarConta, ouvir, church, hoje } = abrirIgreja();
  const [ana, davi, marta] = [como('ana'), como('davi'), como('marta')];
  const conversas = '/api/ministerios/min-louvor/conversas';
  // %3A is an encoded colon: the channel is `escala:` followed by the schedule's id.
  const daEscala = `${conversas}/escala%3Alouvor-${hoje}/mensagens`;
  // Bruna is in the ministry, but not on today's schedule.
  const bruna = criarConta('bruna');
  const [ouveDavi, ouveBruna] = [
    await ouvir('davi', 'min-louvor'),
    await ouvir('bruna', 'min-louvor'),
  ];
  // The seed may already hold unread messages, so the total is compared with this one and not with
  // a fixed number.
  const antes = (await davi('GET /api/me/conversas/nao-lidas')).dados;

  const envio = { texto: 'Cheguei!', id_cliente: '0b1f' };
  const { dados: mensagem } = await ana(`POST ${daEscala}`, envio);
  // The same `id_cliente` gives back the first message, so a retry after a lost answer doesn't
  // post it twice.
  expect((await ana(`POST ${daEscala}`, envio)).dados.id).toBe(mensagem.id);
  expect((await bruna(`POST ${daEscala}`, envio)).status).toBe(403);
  expect(await ouveDavi.proximo()).toMatchObject({
    tipo: 'mensagem',
    mensagem: { texto: 'Cheguei!', autor_nome: 'Ana Souza' },
  });
  const { dados: naoLidas } = await davi('GET /api/me/conversas/nao-lidas');
  // Up by one although the message was sent twice.
  expect(naoLidas.total).toBe(antes.total + 1);

  const geral = `${conversas}/geral/mensagens`;
  const { dados: aviso } = await davi(`POST ${geral}`, { texto: 'Oi, equipe', id_cliente: '77' });
  // Events arrive in order, so getting this one first proves that the schedule's message never
  // reached her.
  expect((await ouveBruna.proximo()).mensagem.texto).toBe('Oi, equipe');
  // A member can't delete another's message, while an admin can.
  expect((await ana(`DELETE ${geral}/${aviso.id}`)).status).toBe(403);
  expect((await marta(`DELETE ${geral}/${aviso.id}`)).status).toBe(204);
  expect(await ouveBruna.proximo()).toMatchObject({ tipo: 'mensagem_apagada' });
  // A deleted message keeps its place in the channel, marked and with its text emptied.
  expect((await ana(`GET ${geral}?limite=1`)).dados).toMatchObject([{ apagada: true, texto: '' }]);

  // The membership is removed while her stream is open. The event published next ends that stream
  // instead of reaching her, and a new one is refused.
  church.vinculos.delete('min-louvor-bruna');
  church.publish('min-louvor', { tipo: 'escala' });
  expect(await ouveBruna.proximo()).toBe('fim');
  expect((await ouvir('bruna', 'min-louvor')).status).toBe(403);
  await ouveDavi.fechar();
});

test('a photo opens in a plain image view, a receipt does not', async () => {
  const { api } = abrirIgreja();
  const enviar = async (pedido: string, type: string) => {
    const body = new FormData();
    // The content is the same plain text for each upload, so the declared type makes the
    // difference between them.
    body.set('arquivo', new File(['conteúdo'], 'foto', { type }));
    const headers = { Authorization: 'Bearer ana' };
    return (await api.request(pedido, { method: 'POST', headers, body })).json();
  };
  // Requested without an Authorization header, as an image view would do; the receipt below is
  // fetched the same way and gets 401.
  const foto = await api.request((await enviar('/api/arquivos', 'image/png')).caminho);
  expect([foto.headers.get('Content-Type'), await foto.text()]).toEqual(['image/png', 'conteúdo']);
  const { caminho } = await enviar('/api/arquivos?finalidade=comprovante', 'application/pdf');
  expect((await api.request(caminho)).status).toBe(401);
  expect((await enviar('/api/arquivos', 'text/html')).detail).toContain('JPG');
});
