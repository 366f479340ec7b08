/*
 * Runs the writes of the children's ministry against a test church, signed in as a member of the
 * team. The tests lose or refuse chosen requests, or change a record behind the screen's back, and
 * then look at what stands in the church. Two things are held throughout: pressing again after a
 * lost answer makes nothing double, and a save or its undo touches only what the member changed.
 * Each test gets a church of its own.
 */
import { churchAgendaOptions } from '@/core/data/agenda';
import { novosEnvios } from '@/core/data/criar-conferindo';
import {
  cadastroDaCrianca,
  mudancaDaFicha,
  voltaDaFicha,
} from '@/features/kids/gestao/criancas/gravar-ficha';
import { desligamento, ligacao, religacao } from '@/features/kids/gestao/criancas/gravar-vinculo';
import { fichaDoFormulario, formularioDaCrianca } from '@/features/kids/gestao/criancas/regras';
import {
  lerCriancas,
  lerPresencaDaSala,
  lerResponsaveis,
  lerSalas,
} from '@/features/kids/gestao/dados';
import { comoEram, soOMudado } from '@/features/kids/gestao/mudados';
import { type Crianca, cultoDoEvento } from '@/features/kids/gestao/registros';
import { saidaDaSala } from '@/features/kids/gestao/salas/dar-saida';
import { aberturaDeSalas, mudancaDaSala } from '@/features/kids/gestao/salas/gravar-sala';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

/**
 * Replaced before each test, so the helpers must read it when they are called and not keep it.
 */
let igreja: TestChurch;
/**
 * The three things that the writes take as their resources. Each call signs in again.
 */
const equipe = async () => {
  const { client: api, cache, scope } = await igreja.entrar('kezia');
  return { api, cache, scope };
};

// The clock stands still at 10:00 on 10 March 2027, three hours behind UTC. The dates and hours
// expected below depend on it.
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

/**
 * The request takes effect in the church, but its answer doesn't get through.
 */
const LOST = { kind: 'half' } as const;

test('a child whose registration got no answer stands there once', async () => {
  const resources = await equipe();
  const form = {
    ...formularioDaCrianca(),
    nome: 'Íris Prado',
    dataNascimento: '2022-05-01',
    responsavelNome: 'Kézia',
    responsavelTelefone: '11 97777-0000',
    alergias: 'ovo ',
  };
  // The form has no say in these two, so they are added by hand to make a full record.
  const ficha = { ...fichaDoFormulario(form), foto: null, ativo: true };
  const conhecidas = await lerCriancas(resources.api);
  // Both presses share these envios and the list known beforehand. That is what lets the second
  // press tell its own earlier child from a stranger's.
  const envios = novosEnvios<Crianca>(conhecidas);
  const cadastrar = (mudancas: object) =>
    cadastroDaCrianca(resources, { ...ficha, ...mudancas }, envios, conhecidas).gravar();

  // The child is created, the answer is lost, and the list that could prove it is refused too. So
  // the first press can only fail, though the record exists.
  igreja.disturb('POST /api/criancas', LOST, { times: 1 });
  const ler = igreja.disturb('GET /api/criancas', { kind: 'refused', status: 503 });
  await expect(cadastrar({})).rejects.toThrow();
  ler();
  // Corrected, and pressed again.
  await cadastrar({ alergias: 'ovo e leite' });
  const agora = await lerCriancas(resources.api);
  // The array must match in length as well: one Íris, with the corrected allergies, and no second
  // one.
  expect(agora.filter(({ nome }) => nome === 'Íris Prado')).toMatchObject([
    { alergias: 'ovo e leite' },
  ]);
});

test('an edit and its undo leave alone what somebody else has written meanwhile', async () => {
  const resources = await equipe();
  const { criancas } = igreja.church;
  const ler = async () => {
    const achada = (await lerCriancas(resources.api)).find(({ id }) => id === 'crianca-miguel');
    if (!achada) throw new Error('Miguel is gone');
    return achada;
  };
  // The record as the form opened it. What is changed, and what an undo goes back to, is measured
  // against this copy.
  const antes = await ler();
  const form = { ...formularioDaCrianca(antes), observacoes: 'Chora no começo.', turmaId: '' };
  const principal = { responsavelNome: 'Tiago R.', responsavelTelefone: '11 98888-0000' };
  const mudados = soOMudado(antes, fichaDoFormulario({ ...form, ...principal }, antes));
  // An emptied class counts as a change, and fields left alone don't appear. This keeps the
  // colleague's allergies out of the request.
  expect(Object.keys(mudados).sort()).toEqual(['observacoes', 'responsaveis', 'turmaId']);

  const joana = { nome: 'Joana', telefone: '11 96666-0000' };
  const doServidor = criancas.get('crianca-miguel')?.responsaveis ?? [];
  // A colleague adds an allergy and a second contact after the form was opened.
  criancas.change('crianca-miguel', { alergias: 'camarão', responsaveis: [...doServidor, joana] });
  const salva = await mudancaDaFicha(resources, antes, mudados).gravar();
  expect(salva).toMatchObject({ alergias: 'camarão', observacoes: 'Chora no começo.' });
  expect(salva.turmaId).toBeUndefined();
  // The form knew one contact and renamed him. Joana, whom it never saw, has to stay behind him.
  expect(salva.responsaveis.map(({ nome }) => nome)).toEqual(['Tiago R.', 'Joana']);

  // The undo is a change like any other: it starts from the saved record and sends the old values
  // of the same fields.
  await mudancaDaFicha(resources, salva, comoEram(antes, mudados)).gravar();
  expect(await ler()).toEqual({
    ...antes,
    alergias: 'camarão',
    responsaveis: [...antes.responsaveis, joana],
  });
});

test('allergies that a parent and the team write at once all stand there, after an undo too', async () => {
  const resources = await equipe();
  const { criancas } = igreja.church;
  const alergias = () => criancas.get('crianca-miguel')?.alergias;
  criancas.change('crianca-miguel', { alergias: 'ovo' });
  const antes = (await lerCriancas(resources.api)).find(({ id }) => id === 'crianca-miguel');
  if (!antes) throw new Error('Miguel is gone');
  // Against “ovo” this adds just “amendoim”. That addition is what must be merged, and later taken
  // back, not the whole text.
  const mudados = { alergias: 'ovo, amendoim' };

  criancas.change('crianca-miguel', { alergias: 'Ovo, camarão' });
  const salva = await mudancaDaFicha(resources, antes, mudados).gravar();
  // Compared in small letters and sorted: “Ovo” and “ovo” are one allergy, and their order isn't
  // promised.
  expect(alergias()?.toLowerCase().split(', ').sort()).toEqual(['amendoim', 'camarão', 'ovo']);
  // Pressed again, as after a lost reply, it says nothing twice.
  await mudancaDaFicha(resources, antes, mudados).gravar();
  expect(alergias()).toBe(salva.alergias);

  // Takes out “amendoim”, which this save brought, and leaves “camarão”, which it didn't.
  await voltaDaFicha(resources, antes, mudados, salva).gravar();
  expect(alergias()?.toLowerCase().split(', ').sort()).toEqual(['camarão', 'ovo']);
});

test('who may no longer fetch a child does not come back with an old form', async () => {
  const resources = await equipe();
  const { criancas } = igreja.church;
  criancas.change('crianca-miguel', { pessoas_autorizadas: 'Tio Rui, Avó Lúcia' });
  const antes = (await lerCriancas(resources.api)).find(({ id }) => id === 'crianca-miguel');
  if (!antes) throw new Error('Miguel is gone');
  criancas.change('crianca-miguel', { pessoas_autorizadas: 'Avó Lúcia' });
  // The old form still names Tio Rui, but the member only added Vera. He was there when it opened,
  // so he is no addition and stays away.
  const mudados = { pessoasAutorizadas: 'Tio Rui, Avó Lúcia, Vera' };
  const salva = await mudancaDaFicha(resources, antes, mudados).gravar();
  expect(salva.pessoasAutorizadas).toBe('Avó Lúcia, Vera');
  const volta = await voltaDaFicha(resources, antes, mudados, salva).gravar();
  expect(volta.pessoasAutorizadas).toBe('Avó Lúcia');
});

test('who is unlinked by mistake comes back with the same rights', async () => {
  const resources = await equipe();
  const ler = () => lerResponsaveis(resources.api, 'crianca-davizinho');
  const antes = await ler();
  // Somebody without the right to take the child out, because a new link grants it unless told
  // otherwise.
  const vera = antes.find(({ podeRetirar }) => !podeRetirar);
  if (!vera) throw new Error('Nobody is kept from taking the child out');

  igreja.disturb('DELETE /api/crianca-responsaveis/*', LOST, { times: 1 });
  const desligar = desligamento(resources, 'crianca-davizinho', vera.pessoaId);
  // The lost answer is cleared up within the same press, so it still counts as done. The next
  // press finds no link.
  expect(await desligar.gravar()).toBe('feito');
  expect(await desligar.gravar()).toBe('ja estava');
  igreja.disturb('POST /api/crianca-responsaveis', LOST, { times: 1 });
  await religacao(resources, 'crianca-davizinho', { ...vera, podeEditar: true }).gravar();
  expect(await ler()).toContainEqual({ ...vera, podeEditar: true });

  // Linked by somebody else a moment ago: that link isn't ours to take back.
  const ligar = ligacao(resources, 'crianca-davizinho', vera.pessoaId);
  expect(await ligar.gravar()).toBe('achado');
});

test('rooms open one after the other, and one that fails keeps no other from opening', async () => {
  const resources = await equipe();
  const agenda = await resources.cache.query(churchAgendaOptions(resources.api, resources.scope));
  const comSala = new Set((await lerSalas(resources.api)).map(({ eventoId }) => eventoId));
  const culto = agenda
    .map(cultoDoEvento)
    .find(({ id, dia, cancelado }) => dia > '2027-03-10' && !cancelado && !comSala.has(id));
  if (!culto) throw new Error('Every service has its rooms');
  const dados = { culto, capacidade: 12 };
  const turmas = igreja.church.turmas.rows().map(({ id }) => id);
  const abertas = async () =>
    (await lerSalas(resources.api)).filter(({ eventoId }) => eventoId === culto.id);

  // Just the first room is refused. The result counts the rooms that stand, one fewer than the
  // classes.
  igreja.disturb('POST /api/salas', { kind: 'refused', status: 422, detail: 'Não.' }, { times: 1 });
  expect(await aberturaDeSalas(resources, dados, turmas).gravar()).toBe(turmas.length - 1);
  // The second press, for all of them, opens the one that is missing.
  igreja.disturb('POST /api/salas', LOST, { times: 1 });
  expect(await aberturaDeSalas(resources, dados, turmas).gravar()).toBe(turmas.length);
  expect(await abertas()).toHaveLength(turmas.length);
  // A room with 12 places is no answer to a wish for 5, so it isn't taken for one's own earlier
  // try.
  await expect(
    aberturaDeSalas(resources, { ...dados, capacidade: 5 }, turmas).gravar(),
  ).rejects.toThrow('Esta turma já tem uma sala neste culto.');

  const [sala] = await abertas();
  if (!sala) throw new Error('No room');
  igreja.church.salas.change(sala.id, { capacidade: 30 });
  // Still says 12 places, as in the room that was read. So only the hour is a change, and the
  // colleague's 30 stays.
  const mudada = { ...dados, turmaId: sala.turmaId, horaCheckinInicio: culto.horaInicio };
  expect(await mudancaDaSala(resources, sala, mudada).gravar()).toMatchObject({
    capacidade: 30,
    horaCheckinInicio: culto.horaInicio,
  });
});

test('nobody is taken out by an old list: who has left is named with the hour', async () => {
  const resources = await equipe();
  const salaId = 'vigilia-2027-03-10-turma-primarios';
  const onde = { ministerioId: 'min-kids', salaId };
  const { checkins } = igreja.church;
  const { grupos } = await lerPresencaDaSala(resources.api, salaId);
  const irmaos = grupos.find(({ nomes }) => nomes.length === 3);
  if (!irmaos) throw new Error('No three siblings');
  const sair = (id: string) =>
    saidaDaSala(resources, onde, { tipo: 'crianca', id, nomes: ['Bento Nogueira'] }).gravar();
  const doGrupo = {
    tipo: 'grupo',
    id: irmaos.grupoId,
    codigo: irmaos.codigoGrupo,
    nomes: irmaos.nomes,
  } as const;

  const bento = checkins
    .rows()
    .find((um) => um.sala_id === salaId && um.crianca_id === 'crianca-bento');
  // 12:40 UTC is 9:40 at the church, the hour that the message must name.
  checkins.change(bento?.id ?? '', {
    saida_em: '2027-03-10T12:40:00Z',
    saida_origem: 'responsavel',
  });
  const jaSaiu = 'Bento Nogueira já saiu às 9h40. Confira a lista atualizada.';
  await expect(sair('crianca-bento')).rejects.toThrow(jaSaiu);
  await expect(saidaDaSala(resources, onde, doGrupo).gravar()).rejects.toThrow(jaSaiu);
  // The refusal comes from reading the presence first; no exit was even asked for.
  expect(igreja.requests.filter(({ path }) => path.endsWith('/saida'))).toEqual([]);

  igreja.disturb('POST /api/salas/*', LOST, { times: 1 });
  // Only those still inside are named, so the list agrees with the room and the group may leave,
  // even with the answer lost.
  const restantes = { ...doGrupo, nomes: irmaos.nomes.filter((nome) => nome !== 'Bento Nogueira') };
  expect(await saidaDaSala(resources, onde, restantes).gravar()).toBe(
    `Saída do grupo ${irmaos.codigoGrupo} registrada.`,
  );
});
