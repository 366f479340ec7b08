/*
 * Exercises the children's area of the API through whole requests, each test on a church that it
 * opens for itself. The function that como gives for a person takes a method with a path and a
 * body, and answers with the status and the data. Where a state is needed that the test doesn't
 * ask of the API, it is set straight in the tables of church. The steps of a test build on one
 * another, so moving one changes what the later ones expect.
 */
import { abrirIgreja } from '@/local-church/test-api';

const SALA = '/api/salas/vigilia-2026-03-12-turma-primarios';
const PRESENCA = `${SALA}/presenca`;
type NaChamada = { nome: string; presente: boolean; saida_em: string | null };

test('a child leaves its room once, and whoever comes later hears when', async () => {
  const { como, church } = abrirIgreja();
  const [kezia, ana] = [como('kezia'), como('ana')];
  // Asked afresh on each call, so that an expectation sees the room as the exits before it have
  // left it.
  const chamada = async () => (await kezia(`GET ${PRESENCA}`)).dados;
  const presentes = async () =>
    (await chamada()).criancas
      .filter(({ presente }: NaChamada) => presente)
      .map(({ nome }: NaChamada) => nome);
  const sair = (quem: string) => kezia(`POST ${PRESENCA}/${quem}/saida`, {});

  await ana('POST /api/checkin', { crianca_ids: ['crianca-clara', 'crianca-theo'] });
  // Four children were inside before Clara, already more than the 3 that the room holds, and her
  // check-in still goes through. Capacity raises a flag here; it doesn't turn a child away.
  const { capacidade, grupos, acima_da_capacidade } = await chamada();
  expect([capacidade, acima_da_capacidade]).toEqual([3, true]);
  expect(await presentes()).toHaveLength(5);
  // Her brother is in another room, where he stays when the group leaves this one.
  const daAna = grupos.find(({ nomes }: { nomes: string[] }) => nomes.includes('Clara Souza Lima'));
  expect(daAna.nomes).toEqual(['Clara Souza Lima']);

  // Three outcomes for one route: the first exit succeeds, the second is refused with the time of
  // the first, and a child of another room is refused by name. Théo has to be checked in somewhere
  // for the last case to mean anything.
  expect((await sair('crianca-bento')).status).toBe(204);
  expect((await sair('crianca-bento')).dados.detail).toBe('Bento Nogueira já saiu às 14:00.');
  expect((await sair('crianca-theo')).dados.detail).toBe('Théo Souza Lima não está nesta sala.');
  // Four children are still inside at this point, and the room can't be deleted under them.
  expect((await kezia(`DELETE ${SALA}`)).status).toBe(409);

  // Bento has gone, so the first group names only the two who are still in the room.
  const irmaos = (await chamada()).grupos[0];
  expect(irmaos.nomes).toEqual(['Cecília Nogueira', 'Dora Nogueira']);
  const doGrupo = (id: string) => kezia(`POST ${PRESENCA}/grupos/${id}/saida`, {});
  expect((await doGrupo(irmaos.grupo_id)).status).toBe(204);
  // With nobody of the group left inside, a second exit is a conflict, not a silent success.
  expect((await doGrupo(irmaos.grupo_id)).status).toBe(409);
  expect((await doGrupo(daAna.grupo_id)).status).toBe(204);
  expect(await presentes()).toEqual(['Davi Valente']);
  expect((await ana('GET /api/checkin/hoje')).dados).toMatchObject({
    criancas: [{ nome: 'Théo Souza Lima' }],
    saidas: [{ nome: 'Clara Souza Lima' }],
  });

  // Nobody disappears from the roll call while inside.
  church.criancas.change('crianca-davizinho', { ativo: false });
  expect(await presentes()).toEqual(['Davi Valente']);
});

test('one room for a class and a service; a new one takes children in', async () => {
  const { como, church, hoje } = abrirIgreja();
  const [kezia, ana] = [como('kezia'), como('ana')];
  const sala = {
    turma_id: 'turma-maternal',
    evento_id: `vigilia-${hoje}`,
    data: hoje,
    hora_inicio: '13:00',
    hora_fim: '16:00',
    hora_checkin_inicio: null,
    capacidade: 10,
    criancas_ids: [],
  };
  // The class already has a room for this service today, so the same request fails here and
  // succeeds further down, once that room is gone.
  expect((await kezia('POST /api/salas', sala)).status).toBe(409);
  for (const { id, data } of church.salas.rows()) if (data === hoje) church.salas.delete(id);
  const motivos = async () =>
    (await ana('GET /api/checkin/opcoes')).dados.map(({ motivo }: { motivo: string }) => motivo);
  // One reason for each of Ana's two children. Only the second belongs to turma-maternal, so only
  // the second reason moves in the steps below.
  expect(await motivos()).toEqual(['SemSalaAberta', 'SemSalaAberta']);
  const { dados: nova } = await kezia('POST /api/salas', sala);
  expect(await motivos()).toEqual(['SemSalaAberta', 'Disponivel']);
  // The clock stands at 14:00, as the exit message in the first test shows. With no check-in time
  // of its own the room took children from 13:00; opening at 14:30 shuts it again for now.
  await kezia(`PATCH /api/salas/${nova.id}`, { hora_checkin_inicio: '14:30' });
  expect(await motivos()).toEqual(['SemSalaAberta', 'SemSalaAberta']);
});

test('a record changes only where it was changed, and a guardian is linked once', async () => {
  const { como, church } = abrirIgreja();
  const [kezia, ana, joana] = [como('kezia'), como('ana'), como('joana')];
  const { dados: nova } = await kezia('POST /api/criancas', {
    nome: ' Íris Souza ',
    data_nascimento: '2023-01-05',
    responsaveis: [{ nome: 'Ana Souza', telefone: '(11) 97100-2000' }],
    alergias: 'ovo',
    turma_id: 'turma-maternal',
  });
  expect(nova).toMatchObject({ nome: 'Íris Souza', ativo: true, revisao_pendente: false });
  const ficha = `/api/criancas/${nova.id}`;
  const { dados: mudada } = await kezia(`PATCH ${ficha}`, { turma_id: null, apelido: '  ' });
  // Comparing with the whole earlier record proves that the fields left out of the request kept
  // their values. An explicit null clears a field, and a nickname of blanks is stored as null.
  expect(mudada).toEqual({ ...nova, turma_id: null, apelido: null });
  // The church's today is 2026-03-12, so this birth date lies one day ahead.
  expect((await kezia(`PATCH ${ficha}`, { data_nascimento: '2026-03-13' })).status).toBe(400);

  const ligar = (pessoa_id: string) =>
    kezia('POST /api/crianca-responsaveis', { crianca_id: nova.id, pessoa_id });
  // Naming Ana among the responsaveis of the new record linked nobody: this first link is accepted
  // and shows the default rights, and only the repeat conflicts.
  expect((await ligar('pessoa-ana')).dados).toMatchObject({
    parentesco: 'responsavel',
    pode_retirar: true,
    pode_editar: false,
  });
  expect((await ligar('pessoa-ana')).status).toBe(409);
  const filhos = async () => (await ana('GET /api/me/filhos')).dados.filhos;
  expect(await filhos()).toHaveLength(3);
  await kezia(`PUT /api/crianca-responsaveis/${nova.id}/pessoa-ana/edicao`, { pode_editar: true });
  // The list runs by name: Clara, Íris, Théo. Index 1 holds only while accented letters sort
  // beside their plain ones; by bare character codes Íris would come last.
  expect((await filhos())[1]).toMatchObject({ nome: 'Íris Souza', pode_editar: true });
  await kezia(`DELETE /api/crianca-responsaveis/${nova.id}/pessoa-ana`);
  expect(await filhos()).toHaveLength(2);

  // Whoever may not take the child out is refused, though the child is hers.
  church.responsaveis.change('miguel-joana', { pode_retirar: false });
  // Checking in works without the right to take the child out; only the exit below asks for it.
  const { dados: feito } = await joana('POST /api/checkin', { crianca_ids: ['crianca-miguel'] });
  const checkin_ids = [feito.criados[0].id];
  expect((await joana('POST /api/checkin/saida', { checkin_ids })).status).toBe(403);
});

test('who checks in while the printer is off gets no label', async () => {
  const { como } = abrirIgreja();
  const [kezia, ana] = [como('kezia'), como('ana')];
  const impressora = async () => (await kezia('GET /api/kids/impressora')).dados;
  const checkin = (quem: string) => ana('POST /api/checkin', { crianca_ids: [`crianca-${quem}`] });
  // One check-in without a label is there from the start, which is why the count below ends at 2
  // and not at 1.
  expect(await impressora()).toMatchObject({ ativa: true, pendentes: 0, nao_serao_impressos: 1 });
  await checkin('clara');
  await kezia('POST /api/kids/impressora', { ativa: false });
  expect((await checkin('theo')).dados.impressao_ligada).toBe(false);
  await kezia('POST /api/kids/impressora', { ativa: true });
  // Clara's label waits, while Théo's isn't made up for when the printer comes back: whether a
  // check-in gets a label is settled at the moment it is made.
  expect(await impressora()).toMatchObject({
    pendentes: 1,
    nao_serao_impressos: 2,
    alterado_por: 'Kézia Prado',
  });
});
