/*
 * Puts the saving of songs, classifications, folders and the trash through lost answers, refused
 * requests and a second leader's changes, and checks what the church holds afterwards. `abrir`
 * signs in and wraps the client, so that a write can arrive while its sender sees only a broken
 * connection. The second leader writes straight into the church's rows, past that client. Most
 * writes are built first and run by `gravar()`, whose result can carry a `volta` that undoes them.
 * Attempts that belong together share a memory, an edit or a `troca`; where a test makes a new
 * one, the code has to manage without that knowledge.
 */
import { connectionFailed } from '@/core/api/errors';
import { Pergunta } from '@/core/data/escrita';
import { novaEdicao } from '@/core/data/mudanca';
import {
  novaMemoria,
  procurarRascunho,
  salvarRascunho,
} from '@/features/repertoire/editor/gravar-rascunho';
import { novaTroca, trocaEmTudo } from '@/features/repertoire/gestao/gravar-classificacao';
import { mudancaDaLista } from '@/features/repertoire/gravar-musica';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import { idaParaLixeira, voltaDaLixeira } from '@/features/repertoire/lixeira';
import { exclusaoDaPasta, mudancaDaPasta } from '@/features/repertoire/pastas/gravar-pasta';
import {
  type RascunhoDaMusica,
  rascunhoDaMusica,
  rascunhoDaVersao,
} from '@/features/repertoire/rascunho';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const MUSICAS = '/api/ministerios/min-louvor/repertorio/musicas';
const REPERTORIO = 'GET /api/ministerios/min-louvor/repertorio';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

async function abrir() {
  const { client, cache, scope } = await igreja.entrar('davi');
  // Failed queries are tried again at once, so the tests don't wait out the usual pause between
  // attempts.
  cache.setDefaultOptions({ queries: { ...cache.getDefaultOptions().queries, retryDelay: 0 } });
  // `cai` says that the line is to go with the next write; `caiu` says that it has gone.
  const linha = { cai: false, caiu: false };
  /** What is sent arrives; then the line is gone, for its answer and for whoever wants to look. */
  const gravar =
    <A extends unknown[]>(enviar: (...args: A) => Promise<unknown>) =>
    async (...args: A) => {
      // The order matters: the write is done in the church first, and only then does the sender
      // get an error. Throwing before it would test a request that never arrived, which is another
      // case.
      const resposta = await enviar(...args);
      linha.caiu = linha.cai;
      if (linha.caiu) throw connectionFailed('cut');
      return resposta;
    };
  const api = {
    ...client,
    put: gravar(client.put),
    delete: gravar(client.delete),
    post: gravar(client.post),
    // Reading fails too while the line is gone, so a write can't be confirmed by looking at the
    // church straight after it.
    getPath: async (...args: Parameters<typeof client.getPath>) => {
      if (linha.caiu) throw connectionFailed('cut');
      return client.getPath(...args);
    },
  };
  const resources = { api, cache, scope };
  /** Runs a write on a line that goes as soon as the write has arrived. */
  const semResposta = async (escrever: () => Promise<unknown>) => {
    // Both flags are put back at the end, so the next request has a working line again. The
    // expected message makes sure that the write failed by the cut and not by something else.
    linha.cai = true;
    await expect(escrever()).rejects.toThrow('Falha de conexão');
    linha.cai = false;
    linha.caiu = false;
  };
  const { musicas } = await lerRepertorioAgora(resources, 'min-louvor');
  // Looks in the one reading made above and so returns the song as it was on opening, whatever the
  // church holds by now.
  const musica = (id: string) => {
    const achada = musicas.find((outra) => outra.id === id);
    if (!achada) throw new Error(`No song ${id}.`);
    return achada;
  };
  return { resources, musica, semResposta };
}

const naIgreja = (id: string) => igreja.church.musicas.get(id);
const classificacoesDe = (id: string) =>
  naIgreja(id)?.versoes.map(({ classificacoes }) => classificacoes);

test('a title that is corrected after a lost answer belongs to the song that was sent', async () => {
  const { resources } = await abrir();
  const antes = igreja.church.musicas.rows().length;
  // Made without an id, so it stands for a song that doesn't exist yet. All four saves below share
  // it.
  const memoria = novaMemoria(rascunhoDaMusica());
  const salvar = (titulo: string) =>
    salvarRascunho(
      resources,
      'min-louvor',
      { ...rascunhoDaMusica(), titulo, artista: 'Coral' },
      memoria,
    );

  igreja.disturb(`POST ${MUSICAS}`, { kind: 'nonsense' }, { times: 1 });
  // With the list refused as well, neither of the first two saves can find out what became of the
  // POST.
  const semLeitura = igreja.disturb(REPERTORIO, { kind: 'refused', status: 503 });
  await expect(salvar('Porto Seguo')).rejects.toThrow();
  await expect(salvar('Porto Seguro')).rejects.toThrow();
  semLeitura();
  // The song is found, and its correction fails.
  igreja.disturb(`PUT ${MUSICAS}/*`, { kind: 'refused', status: 503 }, { times: 1 });
  await expect(salvar('Porto Seguro')).rejects.toThrow();
  const musica = await salvar('Porto Seguro');
  expect(naIgreja(musica.id)?.titulo).toBe('Porto Seguro');
  // One row more, though two titles were sent.
  expect(igreja.church.musicas.rows()).toHaveLength(antes + 1);
});

test('a song saved on a line that went is found once it is back, and only as it was sent', async () => {
  const { resources, musica, semResposta } = await abrir();
  const nova = { ...rascunhoDaMusica(), titulo: 'Porto Seguro', artista: 'Coral' };
  const inicio = rascunhoDaMusica(musica('musica-20'));
  // The same steps run for a new song and for a change to an existing one, whose memory is given
  // the id.
  for (const [rascunho, memoria] of [
    [nova, novaMemoria(nova)],
    [{ ...inicio, album: 'Ao Vivo' }, novaMemoria(inicio, 'musica-20')],
  ] as const) {
    const deQue = [resources, 'min-louvor', rascunho, memoria] as const;
    // Nothing has been sent yet, so there is nothing to find, also for the song that the church
    // already has.
    expect(await procurarRascunho(...deQue)).toBeUndefined();
    await semResposta(() => salvarRascunho(...deQue));
    const corrigido = { ...rascunho, titulo: 'Outro' };
    // The church holds the title that was sent, not "Outro". A draft that was changed afterwards
    // must not count as saved.
    expect(await procurarRascunho(resources, 'min-louvor', corrigido, memoria)).toBeUndefined();
    const { titulo, album } = rascunho;
    const achada = await procurarRascunho(...deQue);
    expect(achada).toMatchObject({ titulo, album: album || undefined });
    // The next save changes that very song.
    await salvarRascunho(resources, 'min-louvor', corrigido, memoria);
    // The id comes from the song that was found, so a correction that went into a second song
    // would show here.
    expect(naIgreja(achada?.id ?? '')?.titulo).toBe('Outro');
  }
});

test('a correction that is taken back after a lost answer goes, also when that fails at first', async () => {
  const { resources, musica, semResposta } = await abrir();
  const inicio = rascunhoDaMusica(musica('musica-20'));
  const memoria = novaMemoria(inicio, 'musica-20');
  const salvar = (rascunho: RascunhoDaMusica) =>
    salvarRascunho(resources, 'min-louvor', rascunho, memoria);
  // The church now says "Outro", but the leader has only seen an error.
  await semResposta(() => salvar({ ...inicio, titulo: 'Outro' }));
  igreja.disturb(`PUT ${MUSICAS}/*`, { kind: 'refused', status: 503 }, { times: 1 });
  // This draft equals the one that the memory began with. Compared with that alone there would be
  // nothing to send, and "Outro" would stay in the church. The refusal shows that a PUT does go
  // out.
  await expect(salvar(inicio)).rejects.toThrow();
  // The failed attempt must not count as done either: the old title has to be sent once more.
  await salvar(inicio);
  expect(naIgreja('musica-20')?.titulo).toBe(inicio.titulo);
});

const link = (titulo: string) => ({ titulo, url: `https://orvu.example/${titulo}` });

test('a song that two leaders have open keeps what each of them did', async () => {
  const { resources, musica } = await abrir();
  const antes = musica('musica-20');
  const inicio = rascunhoDaMusica(antes);
  const [original, acustica, infantil] = naIgreja('musica-20')?.versoes ?? [];
  if (!original || !acustica || !infantil) throw new Error('Three versions were expected.');
  // The other leader's work, done after `inicio` was made. Both of them change "Original", which
  // is where the two have to be brought together field by field.
  igreja.church.musicas.change('musica-20', {
    album: 'Ao Vivo',
    // "Acústica" is gone, and a new one has come.
    versoes: [
      { ...original, bpm: 80, classificacoes: ['Natal'], referencias: [link('Arranjo')] },
      infantil,
      { ...acustica, id: 'de-outra-pessoa', nome: 'Coral', tom: 'tom da Ana' },
    ],
  });

  const meu: RascunhoDaMusica = {
    ...inicio,
    titulo: 'Quando Eu Sorri',
    versoes: [
      ...inicio.versoes.flatMap((versao) => {
        // `tom` is changed here only, `bpm` by the other leader only, and both write into the
        // classifications and the references.
        if (versao.nome === 'Original') {
          const classificacoes = [...versao.classificacoes, 'Páscoa'];
          return [{ ...versao, tom: 'A/C#', classificacoes, referencias: [link('Ensaio')] }];
        }
        // An empty list makes `flatMap` drop the version. "Acústica" goes through as it was read,
        // and must not return for that.
        return versao.nome === 'Com as crianças' ? [] : [versao];
      }),
      rascunhoDaVersao(undefined, 'Só voz'),
    ],
  };
  const memoria = novaMemoria(inicio, antes.id);
  await salvarRascunho(resources, 'min-louvor', meu, memoria);
  const salva = () => naIgreja('musica-20');
  expect(salva()).toMatchObject({
    titulo: 'Quando Eu Sorri',
    album: 'Ao Vivo',
    versoes: [
      {
        id: original.id,
        tom: 'A/C#',
        bpm: 80,
        classificacoes: ['Páscoa', 'Natal'],
        referencias: [link('Ensaio'), link('Arranjo')],
      },
      { nome: 'Só voz' },
      { id: 'de-outra-pessoa', nome: 'Coral', tom: 'tom da Ana' },
    ],
  });

  // The same form, saved again: its new version is the one that it has made.
  const primeira = salva()?.versoes;
  // `meu` still has "Só voz" just as it was typed, with no id put in from the first save. Only the
  // shared memory can tell that this version already exists.
  await salvarRascunho(resources, 'min-louvor', meu, memoria);
  expect(salva()?.versoes).toEqual(primeira);
});

test('a version that one leader takes out while another writes into it stays, once, whoever saves last', async () => {
  const { resources, musica, semResposta } = await abrir();
  const inicio = rascunhoDaMusica(musica('musica-20'));
  const versoes = naIgreja('musica-20')?.versoes ?? [];
  const bpms = () => naIgreja('musica-20')?.versoes.map(({ bpm }) => bpm);
  // The default is made anew at each call, so a save without a memory of its own knows nothing of
  // earlier ones.
  const salvar = (
    minhas: RascunhoDaMusica['versoes'],
    memoria = novaMemoria(inicio, 'musica-20'),
  ) => salvarRascunho(resources, 'min-louvor', { ...inicio, versoes: minhas }, memoria);
  expect(bpms()).toEqual([132, 132, 132]);

  // The other leader writes 99 into the middle version, which the next save takes out. What was
  // written wins over the removal, so the result is 132, 99, 132 and not 132, 132.
  igreja.church.musicas.change('musica-20', {
    versoes: versoes.map((versao, i) => (i === 1 ? { ...versao, bpm: 99 } : versao)),
  });
  await salvar(inicio.versoes.filter((_, i) => i !== 1));
  expect(bpms()).toEqual([132, 99, 132]);

  // Now the other way round: the church has lost the middle version, and the draft writes into it.
  igreja.church.musicas.change('musica-20', { versoes: versoes.filter((_, i) => i !== 1) });
  const com = (bpm: string) =>
    inicio.versoes.map((versao, i) => (i === 1 ? { ...versao, bpm } : versao));
  // Shared by the next two saves. The first puts the version back with 98, but its answer is lost;
  // the second has to change that one to 97. Adding it again would leave four versions.
  const memoria = novaMemoria(inicio, 'musica-20');
  await semResposta(() => salvar(com('98'), memoria));
  await salvar(com('97'), memoria);
  expect(bpms()).toEqual([132, 97, 132]);
});

test('what is typed into a song that another leader deletes meanwhile can be saved, and brings it back', async () => {
  const { resources, musica } = await abrir();
  const inicio = rascunhoDaMusica(musica('musica-20'));
  const memoria = novaMemoria(inicio, 'musica-20');
  const salvar = () =>
    salvarRascunho(resources, 'min-louvor', { ...inicio, album: 'Ao Vivo' }, memoria);
  igreja.church.musicas.change('musica-20', { na_lixeira: true });
  // The error is taken as a value, since it has to be answered. Had the save gone through, the
  // returned song would fail the check for `Pergunta`.
  const pergunta = await salvar().catch((erro) => erro);
  expect(naIgreja('musica-20')).toMatchObject({ na_lixeira: true });
  expect(pergunta).toBeInstanceOf(Pergunta);
  // Answering doesn't save by itself: the song returns only with the save that follows, under the
  // same memory.
  pergunta.seguir();
  await salvar();
  expect(naIgreja('musica-20')).toMatchObject({ na_lixeira: false, album: 'Ao Vivo' });
});

test('a rename that stopped half-way goes on under a third name, and back to before the first', async () => {
  const { resources } = await abrir();
  const classificacoes = () => igreja.church.classificacoes.get('min-louvor')?.nomes;
  const troca = novaTroca();
  // A `novo` of null deletes the classification instead of renaming it.
  const renomear = (novo: string | null) =>
    trocaEmTudo(resources, 'min-louvor', { nome: 'Ceia', novo }, troca).gravar();

  // Songs 2, 8, 14, 20 … carry it.
  igreja.disturb(`PUT ${MUSICAS}/musica-14`, { kind: 'refused', status: 422 }, { times: 1 });
  // Songs are changed one after another, so the refusal at song 14 leaves song 8 with the new name
  // and song 14 with the old one.
  await expect(renomear('Mesa')).rejects.toThrow();
  expect([classificacoesDe('musica-8'), classificacoesDe('musica-14')]).toEqual([
    [['Congregacional', 'Mesa']],
    [['Ceia', 'Congregacional']],
  ]);
  // Deleting it instead takes it out of some songs, and then the leader thinks better of it.
  igreja.disturb(`PUT ${MUSICAS}/musica-14`, { kind: 'refused', status: 422 }, { times: 1 });
  await expect(renomear(null)).rejects.toThrow();
  // Song 8 said "Mesa" by then, not "Ceia". The deletion has to take out the name that the first
  // attempt left there.
  expect(classificacoesDe('musica-8')).toEqual([['Congregacional']]);
  // Song 8 now has neither name. That it once had "Ceia" is known only from the shared `troca`,
  // and without it the song would be passed over.
  const { volta } = await renomear('Santa Ceia');
  expect(classificacoes()?.slice(0, 4)).toEqual(['Adoração', 'Celebração', 'Santa Ceia', 'Oferta']);
  expect([classificacoesDe('musica-8'), classificacoesDe('musica-14')]).toEqual([
    [['Congregacional', 'Santa Ceia']],
    [['Congregacional', 'Santa Ceia']],
  ]);

  // Meanwhile another leader goes on working.
  const [versao] = naIgreja('musica-8')?.versoes ?? [];
  if (!versao) throw new Error('A version was expected.');
  igreja.church.musicas.change('musica-8', {
    titulo: 'Voz na Serra',
    versoes: [{ ...versao, classificacoes: ['Santa Ceia', 'Natal'] }],
  });
  // Goes back to "Ceia", the name before the first attempt, and not to "Mesa", which was only a
  // step on the way.
  await volta.gravar();
  expect(classificacoes()?.slice(0, 4)).toEqual(['Adoração', 'Celebração', 'Ceia', 'Oferta']);
  expect(classificacoesDe('musica-14')).toEqual([['Ceia', 'Congregacional']]);
  // The other leader's title and "Natal" stay. Only "Santa Ceia" is exchanged, and "Ceia" comes in
  // at the end of the list.
  expect(naIgreja('musica-8')).toMatchObject({
    titulo: 'Voz na Serra',
    versoes: [{ classificacoes: ['Natal', 'Ceia'] }],
  });
  const emUso = new Set(
    igreja.church.musicas.rows().flatMap(({ id }) => classificacoesDe(id)?.flat()),
  );
  expect([emUso.has('Ceia'), emUso.has('Mesa'), emUso.has('Santa Ceia')]).toEqual([
    true,
    false,
    false,
  ]);
});

test('a rename that was cut half-way, and its form with it, can be made again', async () => {
  const { resources } = await abrir();
  const { classificacoes, musicas } = igreja.church;
  const nomes = () => classificacoes.get('min-louvor')?.nomes;
  const antes = nomes() ?? [];
  // Counts songs, not versions: one that has the name in several versions counts once.
  const com = (nome: string) =>
    musicas.rows().filter(({ id }) => classificacoesDe(id)?.flat().includes(nome)).length;
  const quantas = com('Ceia');
  // Each call starts with a new `novaTroca()`, as a form that is opened again would, so nothing is
  // remembered of the attempt that was cut.
  const trocar = (nome: string, novo: string | null) =>
    trocaEmTudo(resources, 'min-louvor', { nome, novo }, novaTroca()).gravar();
  const cortar = () =>
    igreja.disturb(`PUT ${MUSICAS}/musica-14`, { kind: 'refused', status: 503 }, { times: 1 });

  cortar();
  await expect(trocar('Ceia', 'Mesa')).rejects.toThrow();
  await trocar('Ceia', 'Mesa');
  // The songs renamed before the cut and those renamed after it add up to the number that had
  // "Ceia" at the start.
  expect([com('Ceia'), com('Mesa')]).toEqual([0, quantas]);
  expect(nomes()).toEqual(antes.map((nome) => (nome === 'Ceia' ? 'Mesa' : nome)));
  cortar();
  await expect(trocar('Mesa', null)).rejects.toThrow();
  // A deletion that stops half-way must leave the name in the list, or the leader could no longer
  // choose it to delete it again.
  expect(nomes()).toContain('Mesa');
});

test('a version that was added on a line that went is there once, and gone when it is taken out', async () => {
  const { resources, musica, semResposta } = await abrir();
  const antes = musica('musica-20');
  const inicio = rascunhoDaMusica(antes);
  // The saves below spread this one draft, so all but the name stays the same from one to the
  // next. That lets them count as one version.
  const nova = rascunhoDaVersao(undefined, 'Só voz');
  const memoria = novaMemoria(inicio, antes.id);
  const salvar = (versoes: RascunhoDaMusica['versoes']) =>
    salvarRascunho(resources, 'min-louvor', { ...inicio, versoes }, memoria);
  const nomes = () => naIgreja('musica-20')?.versoes.map(({ nome }) => nome);
  const deAntes = nomes() ?? [];

  await semResposta(() => salvar([...inicio.versoes, nova]));
  await semResposta(() => salvar([...inicio.versoes, { ...nova, nome: 'A capela' }]));
  // Differs from the name before it by an accent only, and still has to replace it.
  await salvar([...inicio.versoes, { ...nova, nome: 'À capela' }]);
  expect(nomes()).toEqual([...deAntes, 'À capela']);
  // The memory began without this version, so the draft is again what it was on opening. The
  // version has to go all the same, because it was saved in between.
  await salvar(inicio.versoes);
  expect(nomes()).toEqual(deAntes);

  // What is changed back after a lost answer is changed back in the church too.
  const salvarTitulo = (titulo: string) =>
    salvarRascunho(resources, 'min-louvor', { ...inicio, titulo }, memoria);
  await semResposta(() => salvarTitulo('Quando Eu Sorri'));
  await salvarTitulo(inicio.titulo);
  expect(naIgreja('musica-20')?.titulo).toBe(inicio.titulo);

  // Taken out, saved, and put back by "Desfazer" while the form is still open.
  await salvar(inicio.versoes.slice(1));
  expect(nomes()).toEqual(deAntes.slice(1));
  // The first version comes back in its old place, in front of the others.
  await salvar(inicio.versoes);
  expect(nomes()).toEqual(deAntes);
});

test('a rename leaves alone what another leader does while it runs from song to song', async () => {
  const { resources } = await abrir();
  const { api } = resources;
  const [versao] = naIgreja('musica-14')?.versoes ?? [];
  if (!versao) throw new Error('A version was expected.');
  // The real clock is kept before the spy takes its place; a call to `Date.now` inside the mock
  // would call the mock itself without end.
  const agora = Date.now;
  let passou = 0;
  const relogio = jest.spyOn(Date, 'now').mockImplementation(() => agora() + passou);
  const devagar: typeof api.put = async (path, ...resto) => {
    const resposta = await api.put(path, ...resto);
    // Song 8 comes before song 14 in the rename. At this moment song 14 still has "Ceia", so the
    // other leader's change falls between the two writes.
    if (path.endsWith('/musica-8')) {
      igreja.church.musicas.change('musica-14', { versoes: [{ ...versao, bpm: 99 }] });
      // Makes the clock jump by 60,000 ms, one minute, before the rename goes on to its next song.
      passou = 60_000;
    }
    return resposta;
  };
  const { volta } = await trocaEmTudo(
    { ...resources, api: { ...api, put: devagar } },
    'min-louvor',
    { nome: 'Ceia', novo: 'Mesa' },
    novaTroca(),
  ).gravar();
  relogio.mockRestore();
  // The 99 was written after the rename had begun. A song 14 sent as it was read at the start
  // would bring the old `bpm` back.
  expect(naIgreja('musica-14')?.versoes).toMatchObject([
    { bpm: 99, classificacoes: ['Congregacional', 'Mesa'] },
  ]);
  await volta.gravar();
  expect(naIgreja('musica-14')?.versoes).toMatchObject([
    { bpm: 99, classificacoes: ['Ceia', 'Congregacional'] },
  ]);
});

test('a rename whose last reply was lost is known as done once the church can be asked, and half a one isn’t', async () => {
  const { resources, semResposta } = await abrir();
  const troca = trocaEmTudo(resources, 'min-louvor', { nome: 'Ceia', novo: 'Mesa' }, novaTroca());
  const com = (nome: string) =>
    igreja.church.musicas.rows().filter(({ id }) => classificacoesDe(id)?.flat().includes(nome));
  // Taken before anything is renamed, to compare with the last song after the way back.
  const ultima = com('Ceia').at(-1);
  expect(await troca.procurar()).toBeUndefined();
  // Only one song has arrived.
  await semResposta(() => troca.gravar());
  expect(await troca.procurar()).toBeUndefined();

  igreja.disturb('PUT /api/ministerios/*/classificacoes', { kind: 'half' }, { times: 1 });
  // Kept from before the spy, which passes every write on to it.
  const { put } = resources.api;
  let voltarALer = () => {};
  jest.spyOn(resources.api, 'put').mockImplementation((path, ...resto) => {
    // Reading is refused only from the moment the list is sent. The songs before it can still be
    // read and written, while the lost answer for the list can't be looked up.
    if (path.endsWith('/classificacoes')) {
      voltarALer = igreja.disturb(REPERTORIO, { kind: 'refused', status: 503 });
    }
    return put(path, ...resto);
  });
  await expect(troca.gravar()).rejects.toThrow();
  voltarALer();
  // No new write is needed: what the church holds shows that the rename is complete, and the
  // result still brings its way back.
  const feita = await troca.procurar();
  expect(com('Ceia')).toEqual([]);
  await feita?.volta.gravar();
  expect([com('Mesa').length, com('Ceia').at(-1)?.id]).toEqual([0, ultima?.id]);
});

test('a name that another leader has just given is not taken over, nor deleted with the old one', async () => {
  const { resources } = await abrir();
  const { classificacoes, musicas } = igreja.church;
  const nomes = classificacoes.get('min-louvor')?.nomes ?? [];
  const [versao] = naIgreja('musica-1')?.versoes ?? [];
  if (!versao) throw new Error('A version was expected.');
  const troca = novaTroca();
  const trocar = (novo: string | null) =>
    trocaEmTudo(resources, 'min-louvor', { nome: 'Ceia', novo }, troca).gravar();

  // The first attempt at "Mesa" fails while the list can't be read. Only then does another leader
  // create that very name and use it in song 1.
  const semLista = igreja.disturb(REPERTORIO, { kind: 'refused', status: 503 });
  await expect(trocar('Mesa')).rejects.toThrow();
  semLista();
  classificacoes.put({ id: 'min-louvor', nomes: [...nomes, 'Mesa'] });
  musicas.change('musica-1', { versoes: [{ ...versao, classificacoes: ['Mesa'] }] });
  // The names are compared without regard to capitals, so "mesa" clashes with "Mesa".
  await expect(trocar('mesa')).rejects.toThrow('Já existe uma classificação com esse nome.');
  // The same `troca` has already tried "Mesa". The deletion must still take out "Ceia" alone,
  // since "Mesa" now belongs to the other leader.
  await trocar(null);
  expect(classificacoes.get('min-louvor')?.nomes).toEqual([
    ...nomes.filter((nome) => nome !== 'Ceia'),
    'Mesa',
  ]);
  expect(classificacoesDe('musica-1')).toEqual([['Mesa']]);
});

test('what was deleted, restored or created on a line that went counts as done at the next press', async () => {
  const { resources, musica, semResposta } = await abrir();
  const mesa = musica('musica-6');
  const lugar = { resources, ministerioId: 'min-louvor' };
  const naLixeira = () => naIgreja('musica-6')?.na_lixeira;

  await semResposta(() => idaParaLixeira(resources, 'min-louvor', mesa).gravar());
  // Built anew, so it can't remember the first press. The song already lies in the trash, and that
  // has to count as success and not as an error.
  await idaParaLixeira(resources, 'min-louvor', mesa).gravar();
  expect(naLixeira()).toBe(true);
  await semResposta(() => voltaDaLixeira(resources, 'min-louvor', mesa).gravar());
  await voltaDaLixeira(resources, 'min-louvor', mesa).gravar();
  expect(naLixeira()).toBe(false);

  const { pastas } = await lerRepertorioAgora(resources, 'min-louvor');
  const ceia = pastas.find(({ id }) => id === 'pasta-ceia');
  if (!ceia) throw new Error('A folder was expected.');
  // Builds a new deletion for each press, so the second one meets a folder that is already gone.
  const apagar = () => exclusaoDaPasta(lugar, ceia, () => {}).gravar();
  await semResposta(apagar);
  // With all that its undo needs.
  await expect(apagar()).resolves.toMatchObject({ antes: ceia, volta: {} });

  const nomes = () => igreja.church.classificacoes.get('min-louvor')?.nomes;
  const deAntes = nomes() ?? [];
  // Shared by the three presses, each of which sends `deAntes` with one name behind it.
  const aberta = novaEdicao<readonly string[]>(deAntes);
  const criar = (nome: string) =>
    mudancaDaLista(resources, 'min-louvor', aberta, [...deAntes, nome]).gravar();
  await semResposta(() => criar('Batimso'));
  await semResposta(() => criar('Batismo'));
  const { volta } = await criar('Batismo');
  // "Batimso" did arrive, but the corrected name takes its place, and the repeated "Batismo" isn't
  // added twice.
  expect(nomes()).toEqual([...deAntes, 'Batismo']);
  await volta?.gravar();
  // The way back leads to the list before the first press, not to the one before the last.
  expect(nomes()).toEqual(deAntes);
});

test('a song in the trash comes back into its folder, also when the folder was deleted and made anew', async () => {
  const { resources, musica } = await abrir();
  const lugar = { resources, ministerioId: 'min-louvor' };
  const ceia = (await lerRepertorioAgora(resources, 'min-louvor')).pastas.find(
    ({ id }) => id === 'pasta-ceia',
  );
  if (!ceia) throw new Error('A folder was expected.');
  // The song goes into the trash before its folder is deleted; `ceia` was read earlier and still
  // lists it.
  await idaParaLixeira(resources, 'min-louvor', musica('musica-6')).gravar();
  const voltou = jest.fn();
  const { volta } = await exclusaoDaPasta(lugar, ceia, voltou).gravar();
  igreja.disturb('POST /api/ministerios/*/pastas', { kind: 'half' }, { times: 1 });
  await volta?.gravar();
  await voltaDaLixeira(resources, 'min-louvor', musica('musica-6')).gravar();
  const { pastas } = await lerRepertorioAgora(resources, 'min-louvor');
  // Searched by name, because a folder that is made anew can have another id.
  const refeitas = pastas.filter(({ nome }) => nome === ceia.nome);
  // Exactly one folder, in spite of the disturbed POST, and with the item of the song that was in
  // the trash meanwhile.
  expect(refeitas).toMatchObject([{ itens: ceia.itens }]);
  expect(voltou).toHaveBeenCalledWith(refeitas[0]?.id);
});

test('a folder that two leaders change keeps what each did, also after the way back', async () => {
  const { resources } = await abrir();
  const lugar = { resources, ministerioId: 'min-louvor' };
  // Hides the outer helper of the same name: in this test it reads the folder, not a song.
  const naIgreja = () => igreja.church.pastas.get('pasta-ceia');
  const musicas = () => naIgreja()?.itens.map(({ musica_id }) => musica_id.replace('musica-', ''));
  const { pastas } = await lerRepertorioAgora(resources, 'min-louvor');
  const aberta = pastas.find(({ id }) => id === 'pasta-ceia');
  if (!aberta) throw new Error('A folder was expected.');
  // Adds a song behind those that the church has at that moment, and sets the description, as
  // another leader would.
  const deOutra = (musica_id: string) => {
    const itens = [...(naIgreja()?.itens ?? []), { musica_id, versao_id: null }];
    igreja.church.pastas.change('pasta-ceia', { descricao: 'Também na Páscoa', itens });
  };

  deOutra('musica-50');
  // Starts from 3, 6, 39 as first read: song 3 goes out and song 8 comes in, without knowing of
  // song 50.
  const minha = {
    ...aberta,
    nome: 'Santa Ceia',
    itens: [...aberta.itens.slice(1), { musicaId: 'musica-8' }],
  };
  const { volta } = await mudancaDaPasta(lugar, novaEdicao(aberta), minha).gravar();
  expect(naIgreja()).toMatchObject({ nome: 'Santa Ceia', descricao: 'Também na Páscoa' });
  // The church had 3, 6, 39, 50. Taking out 3 and adding 8 behind gives 6, 39, 50, 8.
  expect(musicas()).toEqual(['6', '39', '50', '8']);
  deOutra('musica-20');
  await volta?.gravar();
  expect(naIgreja()).toMatchObject({ nome: 'Ceia', descricao: 'Também na Páscoa' });
  // From 6, 39, 50, 8, 20 the way back takes out 8 and puts 3 in front again. Songs 50 and 20 and
  // the description are the other leader's, so they stay.
  expect(musicas()).toEqual(['3', '6', '39', '50', '20']);
});
