/*
 * Tries the writes of the children's ministry from the form to the church and back to the cached
 * list, undo included. Helpers open a record or lose a first registration; the tests then let a
 * parent or a colleague write in between and press again. What can be merged is merged in silence.
 * What could give or take away a right, or remove somebody else's words, comes as a Pergunta and
 * writes nothing until it is answered. A save hands back its own undo as volta, or none where
 * there is nothing to take back.
 */
import { churchAgendaOptions } from '@/core/data/agenda';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { type Escrita, Pergunta } from '@/core/data/escrita';
import { novaEdicao } from '@/core/data/mudanca';
import {
  cadastroDaCrianca,
  edicaoDaFicha,
  novaFicha,
} from '@/features/kids/gestao/criancas/gravar-ficha';
import {
  desligamento,
  ligacao,
  permissaoDeEditar,
} from '@/features/kids/gestao/criancas/gravar-vinculo';
import { fichaDoFormulario, formularioDaCrianca } from '@/features/kids/gestao/criancas/regras';
import {
  criancasKidsOptions,
  gestaoKidsKeys,
  lerPresencaDaSala,
  lerResponsaveis,
  lerSalas,
} from '@/features/kids/gestao/dados';
import { type Crianca, cultoDoEvento, salaNoCulto } from '@/features/kids/gestao/registros';
import { saidaDaSala } from '@/features/kids/gestao/salas/dar-saida';
import { aberturaDeSalas, edicaoDaSala } from '@/features/kids/gestao/salas/gravar-sala';
import { novaTurma } from '@/features/kids/gestao/turmas/gravar-turma';
import { formularioDaTurma, turmaDoFormulario } from '@/features/kids/gestao/turmas/regras';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

/**
 * A fresh church for each test. The helpers below look it up at each call, so they work on the one
 * of the running test.
 */
let igreja: TestChurch;
/**
 * Signs in anew at each call. A test that needs the same cache throughout must keep the result.
 */
const equipe = async () => {
  const { client: api, cache, scope } = await igreja.entrar('kezia');
  return { api, cache, scope };
};

// Time is fixed at 10:00 on 10 March 2027, at UTC-3, so that “today” and the hours in messages
// don't depend on the machine.
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

/**
 * The church carries the request out, and only the answer is lost. A refusal with 408 looks as
 * uncertain to the sender, but there nothing was written.
 */
const LOST = { kind: 'half' } as const;

/** One child's record, with the list of children as the screens hold it. */
async function fichaDoMiguel(doServidor: object = {}) {
  const resources = await equipe();
  const [ministerioId, id] = ['min-kids', 'crianca-miguel'];
  // Writes straight into the church, past the api and the cache. So the screen doesn't know of it,
  // as with a change made by somebody else.
  const mudarNaIgreja = (campos: object) => igreja.church.criancas.change(id, campos);
  // Has to come before the list is read: these fields belong to the record as the form finds it.
  // Later calls of mudarNaIgreja are what it doesn't know.
  mudarNaIgreja(doServidor);
  const { api, cache, scope } = resources;
  // Also fills the cache entry that naTela looks at further down.
  const lista = await cache.query(criancasKidsOptions(api, scope, ministerioId));
  const antes = lista.find((uma) => uma.id === id);
  if (!antes) throw new Error('Miguel is gone');
  // Made once for the open form. Every save of the test goes through it, so a later one can take
  // into account an earlier one whose answer was lost.
  const mudar = edicaoDaFicha(resources, ministerioId, antes);
  return {
    antes,
    mudarNaIgreja,
    // Prepared but not sent, for tests that press the same write again after its question. Fields
    // not named stay as the form opened them; one given as undefined is emptied.
    escrita: (campos: Partial<Crianca>) => mudar({ ...antes, ...campos }),
    // A new write at each call, so an answer given to an earlier one doesn't count for it.
    gravar: (campos: Partial<Crianca>) => mudar({ ...antes, ...campos }).gravar(),
    naIgreja: () => igreja.church.criancas.get(id),
    // Looks only at the cache and asks the church for nothing, so it shows what a save itself put
    // on the screen.
    naTela: () =>
      cache
        .getQueryData<Crianca[]>(gestaoKidsKeys.criancas(scope, ministerioId))
        ?.find((uma) => uma.id === id),
  };
}

/** Presses on after each question. */
async function comResposta<T>(escrita: Escrita<T> | undefined): Promise<T | undefined> {
  // Agrees to the question and presses the same write again, since the agreement is kept in it. It
  // calls itself because another question may follow. With no write, as when there is no undo, it
  // gives undefined.
  try {
    return await escrita?.gravar();
  } catch (falha) {
    // Only questions are answered here. Any other failure has to reach the test.
    if (!(falha instanceof Pergunta)) throw falha;
    falha.seguir();
    return comResposta(escrita);
  }
}

/**
 * Counts from the start of the test, the first opening included. Compare two counts rather than
 * one with zero.
 */
const listasLidas = () =>
  igreja.requests.filter(({ method, path }) => method === 'GET' && path === '/api/criancas').length;

/** A new child's form, whose first press got no answer, nor could the list be read again. */
async function cadastroSemResposta(chegou: boolean, primeira: object = {}) {
  const resources = await equipe();
  const { api, cache, scope } = resources;
  const form = {
    ...formularioDaCrianca(),
    nome: 'Íris Prado',
    dataNascimento: '2022-05-01',
    responsavelNome: 'Kézia',
    responsavelTelefone: '11 97777-0000',
    alergias: 'ovo ',
  };
  // Holds the children known when the form opened. Each press passes the same one, and only the
  // fields differ, as when a member corrects an open form.
  const nova = novaFicha(await cache.query(criancasKidsOptions(api, scope, 'min-kids')));
  const cadastrar = (mudancas: object) => {
    const ficha = fichaDoFormulario({ ...form, ...mudancas });
    return cadastroDaCrianca(resources, 'min-kids', ficha, nova);
  };
  // Both leave the sender in doubt. With LOST the child exists; with 408 she doesn't, and the next
  // press has to create her.
  const perdida = chegou ? LOST : ({ kind: 'refused', status: 408 } as const);
  igreja.disturb('POST /api/criancas', perdida, { times: 1 });
  // Refused as well, so that the first press can't find out what became of it. The call of ler
  // below lifts this again before the second press.
  const ler = igreja.disturb('GET /api/criancas', { kind: 'refused', status: 503 });
  await expect(cadastrar(primeira).gravar()).rejects.toThrow();
  ler();
  // Searched by birth date, because the tests change the name or write it without its accent.
  const daqueleDia = () =>
    igreja.church.criancas.rows().filter((uma) => uma.data_nascimento === '2022-05-01');
  return { cadastrar, daqueleDia };
}

// The correction goes into the record that the first press made, instead of making a second one.
test('a child whose registration got no answer stands there once', async () => {
  const { cadastrar, daqueleDia } = await cadastroSemResposta(true);
  // Corrected, and pressed again: nobody else was there, so there is nothing to ask.
  await cadastrar({
    alergias: 'leite',
    autorizaTerceiros: true,
    pessoasAutorizadas: 'Vó',
  }).gravar();
  expect(daqueleDia()).toMatchObject([
    { nome: 'Íris Prado', alergias: 'leite', pessoas_autorizadas: 'Vó', ativo: true },
  ]);
});

// The photo is part of what the second press corrects: the record already has the first one and
// must end with the other.
test('a photo that was exchanged before the second press is the one that a new child has', async () => {
  const [foto, outra] = ['iVBORw0KGgo=', 'iVBORw0KGgoB'].map(
    (png) => `data:image/png;base64,${png}`,
  );
  const { cadastrar, daqueleDia } = await cadastroSemResposta(true, { foto });
  await cadastrar({ foto: outra }).gravar();
  expect(daqueleDia()).toMatchObject([{ foto: outra }]);
});

test('a new child whose record a colleague corrects before the second press stands there once, as corrected', async () => {
  const { cadastrar, daqueleDia } = await cadastroSemResposta(true);
  const corrigida = {
    alergias: 'ovo, camarão',
    turma_id: 'turma-maternal',
    autoriza_imagem: false,
    responsaveis: [{ nome: 'Kézia', telefone: '11 97777-1111' }],
  };
  // Written between the two presses. The colleague touches the allergies, the class, the right to
  // photograph and the telephone.
  igreja.church.criancas.change(daqueleDia()[0]?.id ?? '', corrigida);
  const escrita = cadastrar({ apelido: 'Iri', observacoes: 'Dorme cedo.' });
  // The form still says that she may be photographed.
  await expect(escrita.gravar()).rejects.toBeInstanceOf(Pergunta);
  // The question comes before any writing, so the colleague's version stands whole until it is
  // answered.
  expect(daqueleDia()).toMatchObject([corrigida]);
  await comResposta(escrita);
  // Agreeing settles the right to photograph in the form's favour. The allergies, the class and
  // the new number, which the form didn't correct after the first press, stay the colleague's.
  expect(daqueleDia()).toMatchObject([
    { ...corrigida, autoriza_imagem: true, observacoes: 'Dorme cedo.' },
  ]);
});

// The object is what a colleague writes between the presses, and the boolean says whether the
// member must be asked. Text equal to what was sent can go unasked; text with Vera in it isn't the
// member's own any more.
test.each<[string, object, boolean]>([
  ['as it was sent', { pessoas_autorizadas: 'Tio Rui' }, false],
  ['with somebody else', { pessoas_autorizadas: 'Tio Rui e Vera' }, true],
])(
  'who may fetch a new child, and photograph her, is taken off before the second press: it is gone, though it stands there %s',
  async (_, corrigida, pergunta) => {
    const comTio = { autorizaTerceiros: true, pessoasAutorizadas: 'Tio Rui' };
    // The first press sent Tio Rui. The second form below starts again without him, which is how
    // he is taken off.
    const { cadastrar, daqueleDia } = await cadastroSemResposta(true, comTio);
    // A colleague has completed the record.
    const { id = '' } = daqueleDia()[0] ?? {};
    igreja.church.criancas.change(id, { ...corrigida, turma_id: 'turma-maternal' });
    const escrita = cadastrar({ autorizaImagem: false });
    if (pergunta) await expect(escrita.gravar()).rejects.toThrow('Podem buscar agora');
    // The same write is used again, so the question just seen is answered, not raised anew for
    // another press.
    await (pergunta ? comResposta(escrita) : escrita.gravar());
    // The rights are gone in both cases, while the class that the colleague filled in stays.
    expect(daqueleDia()).toMatchObject([
      { autoriza_terceiros: false, autoriza_imagem: false, turma_id: 'turma-maternal' },
    ]);
  },
);

// Nothing of the team's first press arrived, so the one child in the church is the parent's. Her
// name lacks the accent, and must still be known as the same.
test('a child whom a parent registers while the team’s own try is lost is one, with both their allergies', async () => {
  const { cadastrar, daqueleDia } = await cadastroSemResposta(false);
  const { client } = await igreja.entrar('ana');
  await client.post('/api/me/filhos', {
    nome: 'Iris Prado',
    data_nascimento: '2022-05-01',
    sexo: 'F',
    alergias: 'leite',
    observacoes_saude: '',
    observacoes: '',
    autoriza_imagem: true,
    autoriza_terceiros: false,
    pessoas_autorizadas: null,
  });
  // No second child is made: the id returned is that of the parent's record. The parent's spelling
  // stays, and “ovo” and “leite” are joined.
  const { id } = await cadastrar({}).gravar();
  expect(daqueleDia()).toMatchObject([{ id, nome: 'Iris Prado', alergias: 'ovo, leite' }]);
});

// The child made by the lost press now has a longer name. She may be the same or another, so the
// code can't decide alone, and the message names her.
test('a new child whose name or birth date was corrected is asked about', async () => {
  const { cadastrar, daqueleDia } = await cadastroSemResposta(true);
  igreja.church.criancas.change(daqueleDia()[0]?.id ?? '', { nome: 'Íris Prado Lima' });
  const outra = cadastrar({});
  await expect(outra.gravar()).rejects.toThrow('Íris Prado Lima');
  expect(daqueleDia()).toHaveLength(1);
  await comResposta(outra);
  // Agreeing means that this is another child, so now there are two.
  expect(daqueleDia()).toHaveLength(2);
});

test('an edit and its undo leave alone what somebody else has written meanwhile', async () => {
  const { antes, mudarNaIgreja, gravar, naIgreja, naTela } = await fichaDoMiguel();
  const [principal] = antes.responsaveis;
  const tiago = { nome: 'Tiago R.', telefone: '11 98888-0000' };
  const joana = { nome: 'Joana', telefone: '11 96666-0000' };

  mudarNaIgreja({ alergias: 'camarão', responsaveis: [principal, joana] });
  // Holds one contact, since this screen never saw Joana. Taken literally, the list would erase
  // her.
  const campos = { observacoes: 'Chora no começo.', turmaId: undefined, responsaveis: [tiago] };
  const { volta } = await gravar(campos);
  // Looks at the screen's copy: the save must also bring the colleague's changes into the cache.
  expect(naTela()).toMatchObject({ alergias: 'camarão', responsaveis: [tiago, joana] });
  expect(naIgreja()).toMatchObject({ observacoes: 'Chora no começo.', turma_id: null });

  await volta?.gravar();
  // Compared whole, so that the undo is seen to restore each field it should, with just the
  // colleague's two changes left over.
  expect(naTela()).toEqual({
    ...antes,
    alergias: 'camarão',
    responsaveis: [principal, joana],
  });
});

// The church has “ Tiago ” with blanks around it. If the form's tidied name counted as a change,
// the old number 1 would go out with it and overwrite the colleague's 2.
test('a form that says nothing of the contacts leaves a colleague’s new number, also where blanks stood', async () => {
  const doServidor = { responsaveis: [{ nome: ' Tiago ', telefone: '1' }] };
  const { antes, mudarNaIgreja, gravar, naIgreja } = await fichaDoMiguel(doServidor);
  const tiago = { nome: 'Tiago', telefone: '2' };
  mudarNaIgreja({ responsaveis: [tiago] });
  const form = { ...formularioDaCrianca(antes), alergias: 'ovo' };
  await gravar(fichaDoFormulario(form, antes));
  expect(naIgreja()).toMatchObject({ alergias: 'ovo', responsaveis: [tiago] });
});

// The list brings every child's photo along, so it is dear to read. A name or an inactive mark is
// saved and undone without it; allergies are worth one reading, to see what others wrote.
test('one child’s change reads the photos of all others at most once, and only for what may do harm', async () => {
  const { gravar, naTela } = await fichaDoMiguel();
  const antes = listasLidas();
  const { volta } = await gravar({ nome: 'Miguel R.', ativo: false });
  await volta?.gravar();
  expect(listasLidas() - antes).toBe(0);
  await gravar({ alergias: 'amendoim' });
  expect(listasLidas() - antes).toBe(1);
  expect(naTela()).toMatchObject({ alergias: 'amendoim', ativo: true });
});

test('allergies that a parent and the team write at once all stand there, after an undo too', async () => {
  const { mudarNaIgreja, gravar, naIgreja } = await fichaDoMiguel({ alergias: 'ovo' });
  const alergias = () => naIgreja()?.alergias?.toLowerCase().split(', ').sort();
  mudarNaIgreja({ alergias: 'Ovo, camarão' });
  const { volta } = await gravar({ alergias: 'ovo, amendoim' });
  // From “ovo”, the form added “amendoim” and the parent “camarão”. Letter case and order are
  // levelled first, as neither is promised.
  expect(alergias()).toEqual(['amendoim', 'camarão', 'ovo']);
  // Pressed again, as after a lost reply, it says nothing twice.
  await gravar({ alergias: 'ovo, amendoim' });
  expect(alergias()).toEqual(['amendoim', 'camarão', 'ovo']);
  // Removes just what this form added. The parent's “camarão” was never the team's to take.
  await volta?.gravar();
  expect(alergias()).toEqual(['camarão', 'ovo']);
});

// Each row gives what a parent writes after the save, how the save's answer fares, and the
// question expected. The undo goes unasked only when nothing happened in between and the save was
// surely one's own.
test.each([
  ['nobody else has touched', {}, undefined, undefined],
  ['a parent has changed since', { apelido: 'Mig' }, undefined, 'Sai das alergias: “amendoim”.'],
  ['may have been written by a parent', {}, LOST, 'Sai das alergias: “amendoim”.'],
])(
  'an allergy corrected in a record that %s: what is asked before it is taken back',
  async (_caso, desde, linha, pergunta) => {
    const { mudarNaIgreja, gravar, naIgreja } = await fichaDoMiguel({ alergias: 'amendoin' });
    if (linha) igreja.disturb('PATCH /api/criancas/*', linha, { times: 1 });
    const { volta } = await gravar({ alergias: 'amendoim' });
    mudarNaIgreja(desde);
    if (pergunta) await expect(volta?.gravar()).rejects.toThrow(pergunta);
    else await volta?.gravar();
    // An unanswered question leaves the corrected word standing. Without a question the undo puts
    // the first spelling back.
    expect(naIgreja()?.alergias).toBe(pergunta ? 'amendoim' : 'amendoin');
  },
);

// The parent changed only the nickname, yet that is enough: the record has been touched since, so
// the remark may be theirs too. Losing it could hide who mustn't fetch the child.
test('a remark that somebody may have written as well doesn’t go with an undo unasked', async () => {
  const { mudarNaIgreja, gravar, naIgreja } = await fichaDoMiguel();
  const observacoes = 'O tio Rui não pode buscar.';
  const { volta } = await gravar({ observacoes });
  mudarNaIgreja({ apelido: 'Mig' });
  await expect(volta?.gravar()).rejects.toThrow(
    'Sai das observações: “O tio Rui não pode buscar”.',
  );
  expect(naIgreja()?.observacoes).toBe(observacoes);
});

/**
 * The two states of the right to fetch, in the church's own field names. The flag and the names
 * are set together.
 */
const PODE = (quem: string) => ({ autoriza_terceiros: true, pessoas_autorizadas: quem });
const NINGUEM = { autoriza_terceiros: false, pessoas_autorizadas: null };

test.each([
  ['exchanged', PODE('Avó Lúcia'), 'Podem buscar agora: os responsáveis e Avó Lúcia.'],
  ['withdrawn', NINGUEM, 'Podem buscar agora: só os responsáveis.'],
])(
  'who may fetch a child, %s by somebody else, is told before an old form writes over it',
  async (_caso, agora, dito) => {
    const { mudarNaIgreja, gravar, naIgreja } = await fichaDoMiguel(PODE('Tio Rui'));
    mudarNaIgreja(agora);
    // Whoever says nothing of it isn't asked.
    await gravar({ observacoes: 'Dorme cedo.' });
    // Whoever writes something else after the question hasn't answered it.
    for (const observacoes of ['Dorme cedo.', 'Dorme tarde.']) {
      // Turns the refusal into a value to look at. A save that went through would also land here,
      // and then the next line fails the test.
      const pergunta: unknown = await gravar({
        pessoasAutorizadas: 'Tio Rui e Vera',
        observacoes,
      }).catch((falha: unknown) => falha);
      if (!(pergunta instanceof Pergunta)) throw new Error('Nobody was asked.');
      expect(pergunta.message).toContain(dito);
      // Asked in both rounds, and nothing written in either. Even the harmless remark waits for
      // the answer.
      expect(naIgreja()).toMatchObject(agora);
    }
  },
);

// The team and a colleague both withdrew the right. A plain undo would put Tio Rui back from the
// old form; here only the allergy is taken back.
test('taking back a change of the record gives nobody a right that somebody else has withdrawn', async () => {
  const { mudarNaIgreja, gravar, naIgreja } = await fichaDoMiguel(PODE('Tio Rui'));
  mudarNaIgreja(NINGUEM);
  const { volta } = await gravar({
    autorizaTerceiros: false,
    pessoasAutorizadas: undefined,
    alergias: 'leite',
  });
  await comResposta(volta);
  expect(naIgreja()).toMatchObject({ ...NINGUEM, alergias: null });
});

// The form and the parents write the same three fields. The nickname can hold one value, so the
// form's wins; of the remarks both are kept, each on its own line.
test('what a parent has written since the record opened survives a save of the same fields, and its undo', async () => {
  const { mudarNaIgreja, gravar, naIgreja } = await fichaDoMiguel({ autoriza_imagem: true });
  const dosPais = {
    apelido: 'Miguelito',
    observacoes: 'O tio Rui não pode mais buscar o Miguel.',
    autoriza_imagem: false,
  };
  mudarNaIgreja(dosPais);
  const { volta } = await gravar({
    apelido: 'Mig',
    observacoes: 'Gosta de desenhar.',
    autorizaImagem: false,
  });
  expect(naIgreja()?.observacoes?.split('\n').sort()).toEqual([
    'Gosta de desenhar.',
    dosPais.observacoes,
  ]);
  await volta?.gravar();
  // The undo goes back to what the parents had written, not to what the form showed when it
  // opened.
  expect(naIgreja()).toMatchObject(dosPais);
});

/** Both leave the church as it was; only the first one says so, and then what stands there is somebody else's. */
test.each([
  ['refused', 503],
  ['lost', 408],
])(
  'what a colleague and a parent have said in the same words as a save that was %s goes only after a question',
  async (_caso, status) => {
    const { antes, escrita, mudarNaIgreja, gravar, naIgreja } = await fichaDoMiguel({
      ...PODE('Tio Rui'),
      autoriza_imagem: true,
    });
    // A 503 says plainly that nothing was saved. A 408 leaves it open, and the next press has to
    // reckon with both.
    igreja.disturb('PATCH /api/criancas/*', { kind: 'refused', status }, { times: 1 });
    const minha = { autorizaTerceiros: false, pessoasAutorizadas: undefined };
    const primeira = gravar({ ...minha, autorizaImagem: false, alergias: 'ovo' });
    await expect(primeira).rejects.toThrow();
    const deles = { ...NINGUEM, autoriza_imagem: false, alergias: 'ovo' };
    mudarNaIgreja(deles);

    // Put back in the same form, with something else to save.
    const deVolta = escrita({ ...antes, observacoes: 'Dorme cedo.' });
    if (status === 408) {
      await expect(deVolta.gravar()).rejects.toThrow(
        [
          'A ficha de Miguel Rezende pode já ter sido salva. Confira antes de salvar de novo.',
          'Podem buscar agora: só os responsáveis. Se você salvar: os responsáveis e Tio Rui.',
          'Fotos e vídeos agora: não autorizados. Se você salvar: autorizados.',
          'Sai das alergias: “ovo”.',
        ].join('\n'),
      );
      // The three points are asked together, and until then not even the remark is written.
      expect(naIgreja()).toMatchObject(deles);
    }
    const feita = await comResposta(deVolta);
    // After a 408 and a yes, the opening values win: Tio Rui, photos allowed, no allergy. After a
    // 503 the others' words stand.
    expect(naIgreja()).toMatchObject({
      ...(status === 408 ? { ...PODE('Tio Rui'), autoriza_imagem: true, alergias: null } : deles),
      observacoes: 'Dorme cedo.',
    });
    await comResposta(feita?.volta);
    // In both cases the undo ends with what the colleague and the parent had said, and without the
    // remark.
    expect(naIgreja()).toMatchObject({ ...deles, observacoes: null });
  },
);

test('a photo that the church keeps under an address of its own is known again, and can be taken back', async () => {
  const { antes, gravar, naIgreja } = await fichaDoMiguel();
  const { criancas } = igreja.church;
  const { change } = criancas;
  jest.spyOn(criancas, 'change').mockImplementationOnce((id, { foto: _, ...mudanca }) => {
    change(id, { ...mudanca, foto: '/api/arquivos/miguel.png' });
  });
  // With the answer lost, the save must be recognised by reading the record again. The photo found
  // there is an address and not the data sent, and may not be taken for somebody else's.
  igreja.disturb('PATCH /api/criancas/*', LOST, { times: 1 });
  const { volta } = await gravar({ foto: 'data:image/png;base64,iVBORw0KGgo=' });
  expect(naIgreja()?.foto).toBe('/api/arquivos/miguel.png');
  await volta?.gravar();
  // The church says null for no photo where the record has undefined.
  expect(naIgreja()?.foto).toBe(antes.foto ?? null);
});

// The form's own ages, 2 to 4, are used when none are typed, and a room left blank is stored as
// null.
test('a class of which only the name and the ages are known is created', async () => {
  const resources = await equipe();
  const teens = turmaDoFormulario({ ...formularioDaTurma(), nome: 'Teens' });
  await novaTurma(resources, teens, novosEnvios(), undefined).gravar();
  expect(igreja.church.turmas.rows()).toContainEqual(
    expect.objectContaining({ nome: 'Teens', faixa_min: 2, faixa_max: 4, sala: null }),
  );
});

test('who is unlinked by mistake comes back with the rights that he or she had by then', async () => {
  const resources = await equipe();
  const ler = () => lerResponsaveis(resources.api, 'crianca-davizinho');
  const naTela = (await ler()).find(({ podeRetirar }) => podeRetirar);
  const { responsaveis } = igreja.church;
  // The church's own row for this link, needed because its rights are changed and read by the
  // row's id.
  const guarda = responsaveis
    .rows()
    .find((um) => um.crianca_id === 'crianca-davizinho' && um.pessoa_id === naTela?.pessoaId);
  if (!naTela || !guarda) throw new Error('Nobody may take the child out');
  // A colleague takes the right away while this screen still shows it.
  responsaveis.change(guarda.id, { pode_retirar: false, pode_editar: true });
  // What has to come back: the rights that stood when the link was cut, not those on the screen.
  const agora = { ...naTela, podeRetirar: false, podeEditar: true };

  igreja.disturb('DELETE /api/crianca-responsaveis/*', LOST, { times: 1 });
  // Passes a copy each time, so that a second press looks like one from another screen and not the
  // same object.
  const desligar = () => desligamento(resources, 'crianca-davizinho', { ...naTela }).gravar();
  const { volta } = await desligar();
  // On another leader's screen the link still stands; that one has nothing to take back.
  expect((await desligar()).volta).toBeUndefined();
  igreja.disturb('POST /api/crianca-responsaveis', LOST, { times: 1 });
  await volta?.gravar();
  // Both rights are back as the colleague left them, even though the answer to the new link was
  // lost as well.
  expect(await ler()).toContainEqual(agora);

  // Found in an old search, somebody who is a guardian already keeps the rights that stand.
  const ligar = await ligacao(resources, 'crianca-davizinho', {
    id: naTela.pessoaId,
    nome: naTela.nome,
  }).gravar();
  // The link was already there, so nothing was added and there is nothing to undo. The rights
  // weren't set back to those of a new link either.
  expect(ligar.volta).toBeUndefined();
  expect(await ler()).toContainEqual(agora);

  // Nor does a switch on an old screen make a guardian of who is none any more.
  await desligar();
  const permitir = permissaoDeEditar(resources, 'crianca-davizinho', agora, false);
  // The person was unlinked just above. The 404 must come through; linking again in order to set
  // the switch would give back access to the child.
  await expect(permitir.gravar()).rejects.toMatchObject({ status: 404 });
  expect((await ler()).map(({ pessoaId }) => pessoaId)).not.toContain(naTela.pessoaId);
});

test('a guardian whom a colleague has unlinked while one’s own try was lost comes back only after a question', async () => {
  const resources = await equipe();
  const ler = () => lerResponsaveis(resources.api, 'crianca-davizinho');
  const naTela = (await ler()).find(({ podeRetirar }) => podeRetirar);
  const { responsaveis } = igreja.church;
  const guarda = responsaveis
    .rows()
    .find((um) => um.crianca_id === 'crianca-davizinho' && um.pessoa_id === naTela?.pessoaId);
  if (!naTela || !guarda) throw new Error('Nobody may take the child out');
  const desligar = () => desligamento(resources, 'crianca-davizinho', naTela).gravar();
  // Refused, so the link still stands after the first press, though the sender can't know that.
  igreja.disturb('DELETE /api/cri*', { kind: 'refused', status: 408 }, { times: 1 });
  await expect(desligar()).rejects.toThrow();
  responsaveis.delete(guarda.id);
  // Finds no link and can't tell whether the lost try or a colleague cut it. So an undo is
  // offered, but with a question in front.
  const { volta } = await desligar();
  await expect(volta?.gravar()).rejects.toThrow(`pode ter desvinculado ${naTela.nome}`);
  // Until the answer, the person stays without any link to the child.
  expect(await ler()).not.toContainEqual(naTela);
  await comResposta(volta);
  expect(await ler()).toContainEqual(naTela);
});

test('rooms open one after the other, and one that fails keeps no other from opening', async () => {
  const resources = await equipe();
  const agenda = await resources.cache.query(churchAgendaOptions(resources.api, resources.scope));
  const comSala = new Set((await lerSalas(resources.api)).map(({ eventoId }) => eventoId));
  // A later service, not cancelled and without rooms, so that each room found there afterwards
  // comes from this test.
  const culto = agenda
    .map((evento) => cultoDoEvento(evento))
    .find(({ id, dia, cancelado }) => dia > '2027-03-10' && !cancelado && !comSala.has(id));
  if (!culto) throw new Error('Every service has its rooms');
  const dados = { culto, capacidade: 12 };
  const turmas = igreja.church.turmas.rows().map(({ id }) => id);
  const abertas = async () =>
    (await lerSalas(resources.api)).filter(({ eventoId }) => eventoId === culto.id);

  // One refusal for the first room; the others must open all the same, and the result tells how
  // many stand.
  igreja.disturb('POST /api/salas', { kind: 'refused', status: 422, detail: 'Não.' }, { times: 1 });
  expect(await aberturaDeSalas(resources, dados, turmas).gravar()).toBe(turmas.length - 1);
  // The second press, for all of them, opens the one that is missing.
  igreja.disturb('POST /api/salas', LOST, { times: 1 });
  // Rooms already open count too, so the number is that of all classes, though one was missing.
  // Its lost answer costs nothing either.
  expect(await aberturaDeSalas(resources, dados, turmas).gravar()).toBe(turmas.length);
  expect(await abertas()).toHaveLength(turmas.length);
  // The rooms have 12 places and this asks for 5. A room that differs isn't one's own earlier try,
  // so it is refused rather than quietly accepted.
  await expect(
    aberturaDeSalas(resources, { ...dados, capacidade: 5 }, turmas).gravar(),
  ).rejects.toThrow('Esta turma já tem uma sala neste culto.');

  const [sala] = await abertas();
  if (!sala) throw new Error('No room');
  igreja.church.salas.change(sala.id, { capacidade: 30 });
  // Repeats the 12 places that the screen shows and adds an hour. Compared with the room as read,
  // only the hour is new, so the colleague's 30 isn't overwritten.
  const mudada = salaNoCulto({ ...dados, horaCheckinInicio: culto.horaInicio }, sala.turmaId, sala);
  await edicaoDaSala(resources, novaEdicao(sala), mudada).gravar();
  expect(igreja.church.salas.get(sala.id)).toMatchObject({
    capacidade: 30,
    hora_checkin_inicio: culto.horaInicio,
  });
});

test('nobody is taken out by an old list: who has left is named with the hour', async () => {
  const resources = await equipe();
  const salaId = 'vigilia-2027-03-10-turma-primarios';
  const onde = { ministerioId: 'min-kids', salaId };
  const { checkins } = igreja.church;
  const { grupos } = await lerPresencaDaSala(resources.api, salaId);
  // The three siblings share one exit, which makes them fit to test a group of whom one has left
  // already.
  const irmaos = grupos.find(({ nomes }) => nomes.length === 3);
  if (!irmaos) throw new Error('No three siblings');
  const sair = (id: string) =>
    saidaDaSala(resources, onde, { tipo: 'crianca', id, nomes: ['Bento Nogueira'] }).gravar();
  const doGrupo = {
    tipo: 'grupo',
    id: irmaos.grupoId,
    codigo: irmaos.codigoGrupo,
    // The church may name them in another order each time.
    nomes: [...irmaos.nomes].reverse(),
  } as const;

  const bento = checkins
    .rows()
    .find((um) => um.sala_id === salaId && um.crianca_id === 'crianca-bento');
  // Bento leaves by his guardian's hand at 12:40 UTC, which the message gives as 9h40 in the
  // church's time.
  checkins.change(bento?.id ?? '', {
    saida_em: '2027-03-10T12:40:00Z',
    saida_origem: 'responsavel',
  });
  // Of another family, and called as a sister who is still inside.
  const xara = checkins
    .rows()
    .find((um) => um.sala_id === salaId && um.grupo_id !== irmaos.grupoId);
  // A namesake who left at 12:00 UTC. Looking for the names in the whole room instead of in the
  // group would report Cecília as gone.
  igreja.church.criancas.change(xara?.crianca_id ?? '', { nome: 'Cecília Nogueira' });
  checkins.change(xara?.id ?? '', {
    saida_em: '2027-03-10T12:00:00Z',
    saida_origem: 'equipe',
  });
  const jaSaiu = 'Bento Nogueira já saiu às 9h40. Confira a lista atualizada.';
  await expect(sair('crianca-bento')).rejects.toThrow(jaSaiu);
  await expect(saidaDaSala(resources, onde, doGrupo).gravar()).rejects.toThrow(jaSaiu);
  // Both attempts were stopped by what the presence says; not a single exit was sent.
  expect(igreja.requests.filter(({ path }) => path.endsWith('/saida'))).toEqual([]);

  igreja.disturb('POST /api/salas/*', LOST, { times: 1 });
  // Without Bento the names agree with who is still inside, so the exit goes ahead. Its answer is
  // lost, and the success is still told.
  const restantes = { ...doGrupo, nomes: irmaos.nomes.filter((nome) => nome !== 'Bento Nogueira') };
  expect(await saidaDaSala(resources, onde, restantes).gravar()).toBe(
    `Saída do grupo ${irmaos.codigoGrupo} registrada.`,
  );
});
