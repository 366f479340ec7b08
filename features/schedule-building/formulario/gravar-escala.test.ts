/*
 * Runs the schedule form's saves against a local church whose replies can be disturbed, and
 * compares what the form believes with what the church holds. A test signs in one or two leaders,
 * opens forms whose starting drafts are read or built at that moment, and saves changed copies of
 * them. Two forms opened before either saves give the joining cases. Lost or refused replies give
 * the cases where a save must be recognised and not repeated. Church and clock are shared through
 * `igreja`, which is new for each test.
 */
import { readNow } from '@/core/data/data-cache';
import { Pergunta } from '@/core/data/escrita';
import { lerMesDeEscalas } from '@/core/data/schedule-months';
import { lerEscalaCompleta } from '@/features/schedule-building/formulario/escala-completa';
import { criarGravador } from '@/features/schedule-building/formulario/gravar-escala';
import {
  type RascunhoDaEscala,
  rascunhoDaEscala,
  rascunhoDoCulto,
  rascunhoSoDoMinisterio,
} from '@/features/schedule-building/formulario/rascunho';
import { ministryScheduleOptions } from '@/features/schedules/schedule-data';
import { comecarEdicao } from '@/features/services/gravar-culto';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const MIN = 'min-louvor';
/**
 * Already has people and songs: Joana has one place, Ana two, and the expectations further down
 * count on that.
 */
const DOMINGO = 'louvor-2027-03-14';
/** A service without a schedule. */
const QUARTA = { eventoId: 'oracao-2027-03-31', mes: '2027-03' };
const CRIAR = 'POST /api/ministerios/*/escalas';
const GRAVAR = 'PUT /api/ministerios/*/escalas/*';
const MUSICAS = 'PUT /api/ministerios/*/escalas/*/musicas';
/**
 * Meant for the reads that a save starts with and the ones by which it finds out what became of a
 * write.
 */
const LER = 'GET /api/ministerios/*';

let igreja: TestChurch;
// The clock stands at 10 March 2027, so the dates used below (the 14th, 20th and 31st) are all
// still to come.
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

/** A leader's phone, with the forms that it opens. */
async function lider(quem: string) {
  // All forms of one leader share this cache, so what one call reads into it is there for a form
  // opened later.
  const { client: api, cache, scope } = await igreja.entrar(quem);
  const resources = { api, cache, scope };
  const comum = { resources, ministerioId: MIN };
  return {
    async editar(escalaId: string) {
      const escala = await lerEscalaCompleta(api, MIN, escalaId);
      const { culto } = await comecarEdicao({ ...comum, escalaId });
      const inicial = rascunhoDaEscala(escala, culto);
      const { eventoId } = escala;
      // The month is cut from the date: 2027-03-14 gives 2027-03. The service goes along although
      // the schedule exists, because one deleted meanwhile is looked for again under its service.
      // Without an event the schedule counts as the ministry's own.
      const doCulto = eventoId && { eventoId, mes: inicial.data.slice(0, 7) };
      const deQue = doCulto
        ? { tipo: 'culto' as const, culto: doCulto }
        : { tipo: 'ministerio' as const };
      return { inicial, ...criarGravador({ ...comum, ...deQue, inicial, escalaId }) };
    },
    // No `escalaId` is handed over, even if the service has been given a schedule since: finding
    // that out is left to the save.
    async novaDoCulto() {
      const { cultos } = await lerMesDeEscalas(api, MIN, QUARTA.mes);
      const culto = cultos.find(({ eventoId }) => eventoId === QUARTA.eventoId);
      if (!culto) throw new Error('Sem culto?');
      const inicial = rascunhoDoCulto(culto);
      return { inicial, ...criarGravador({ ...comum, tipo: 'culto', inicial, culto: QUARTA }) };
    },
    nova() {
      const inicial = rascunhoSoDoMinisterio('2027-03-20');
      return { inicial, ...criarGravador({ ...comum, tipo: 'ministerio', inicial }) };
    },
    // Fills the leader's cache with the ministry's schedules, so that a form opened afterwards can
    // tell those already there from one that it makes itself.
    verLista: () =>
      readNow(cache, ministryScheduleOptions(api, scope, MIN, { incluirVazias: true })),
  };
}

/**
 * Looks at the church's rows directly and not over the API, so neither a disturbed route nor an
 * old cache can affect what is checked.
 */
const naIgreja = (id: string | undefined) => igreja.church.escalas.get(id ?? '');
/**
 * Cuts the seven characters of `pessoa-`: `pessoa-lia` as Violão reads `lia Violão`. The order is
 * the church's own, which some tests compare as well.
 */
const servem = (id: string | undefined) =>
  naIgreja(id)?.itens.map(({ pessoa_id, funcao }) => `${pessoa_id.slice(7)} ${funcao}`);
const daQuarta = () =>
  igreja.church.escalas
    .rows()
    .filter((e) => e.ministerio_id === MIN && e.quando.evento_id === QUARTA.eventoId);
/**
 * The name must match exactly: a schedule renamed from Ensaio to Ensaio geral drops out of the
 * count for Ensaio.
 */
const chamadas = (nome: string) =>
  igreja.church.escalas.rows().filter((escala) => escala.nome === nome);
/**
 * Adds people after those already there and leaves `inicial` as it was. The old items stay the
 * same objects, so a test can leave one out by comparing references.
 */
const com = (inicial: RascunhoDaEscala, ...pessoas: [string, string][]): RascunhoDaEscala => ({
  ...inicial,
  itens: [
    ...inicial.itens,
    ...pessoas.map(([quem, funcao]) => ({ pessoaId: `pessoa-${quem}`, funcao })),
  ],
});
const musica = (n: number) => ({ musicaId: `musica-${n}`, versaoId: `musica-${n}-original` });
/** The next such write is done and its reply lost, and then the church can't be asked what became of it. */
function perderTudo(escrita: string) {
  igreja.disturb(escrita, { kind: 'half' }, { times: 1 });
  igreja.disturb(LER, { kind: 'refused', status: 503 }, { times: 1 });
  // A delay of 0 ms harms nothing. It takes up the read that a save does before writing, so that
  // the 503 is left for the read after the lost write. With the refusal alone, the save would fail
  // before sending anything.
  igreja.disturb(LER, { kind: 'late', ms: 0 }, { times: 1 });
}

test('two leaders change one schedule: whom one places, takes out or moves, the other keeps', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const antes = servem(DOMINGO) ?? [];
  // Both forms open before either saves, so his draft still has the person she takes out and lacks
  // Lia. Sent as it stands, it would undo her save.
  const [dele, dela] = [await davi.editar(DOMINGO), await marta.editar(DOMINGO)];
  const [primeiro] = dela.inicial.itens;
  await dela.salvar({
    ...com(dela.inicial, ['lia', 'Violão']),
    itens: com(dela.inicial, ['lia', 'Violão']).itens.filter((item) => item !== primeiro),
    observacoes: 'Chegar às 17h.',
    musicas: [...dela.inicial.musicas, musica(1)],
  });
  await dele.salvar({
    ...com(dele.inicial, ['joana', 'Vocal']),
    nome: ' Ceia ',
    musicas: [musica(2), ...dele.inicial.musicas],
  });
  expect(naIgreja(DOMINGO)).toMatchObject({ nome: 'Ceia', observacoes: 'Chegar às 17h.' });
  // The first place is gone because she removed it, though his draft still listed it.
  expect(servem(DOMINGO)).toEqual([...antes.slice(1), 'joana Vocal', 'lia Violão']);
  const cantadas = naIgreja(DOMINGO)?.musicas.map(({ musica_id }) => musica_id);
  // Sunday's own five songs and one from each leader: his stays in front, hers at the end.
  expect(cantadas).toHaveLength(7);
  expect(cantadas?.[0]).toBe('musica-2');
  expect(cantadas?.at(-1)).toBe('musica-1');
});

test('whom two leaders place or move at once serves once, where the last of them says', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const [dele, dela] = [await davi.editar(DOMINGO), await marta.editar(DOMINGO)];
  // Moves Joana, who already has a place, and adds Lia, who has none, so both kinds of clash are
  // tried at once.
  const emOutroLugar = (inicial: RascunhoDaEscala, daJoana: string, daLia: string) => ({
    ...com(inicial, ['lia', daLia]),
    itens: com(inicial, ['lia', daLia]).itens.map((item) =>
      item.pessoaId === 'pessoa-joana' ? { ...item, funcao: daJoana } : item,
    ),
  });
  await dele.salvar(emOutroLugar(dele.inicial, 'Vocal', 'Vocal'));
  await dela.salvar(emOutroLugar(dela.inicial, 'Teclado', 'Violão'));
  const delas = servem(DOMINGO)?.filter((lugar) => /^(lia|joana) /.test(lugar));
  // Joined by person and role alone, Lia would stand twice, as Vocal from his save and as Violão
  // from hers.
  expect(delas).toEqual(['joana Teclado', 'lia Violão']);
  // Ana had her two roles before.
  expect(servem(DOMINGO)?.filter((lugar) => lugar.startsWith('ana '))).toHaveLength(2);
});

test('a schedule is created once, whatever becomes of the replies, and its songs follow', async () => {
  const davi = await lider('davi');
  const form = await davi.novaDoCulto();
  // The church answers 500 without doing the write, so nothing exists and the whole draft still
  // counts as unsaved.
  igreja.disturb(CRIAR, { kind: 'instead', status: 500 }, { times: 1 });
  const rascunho = { ...com(form.inicial, ['ana', 'Vocal']), musicas: [musica(1)] };
  await expect(form.salvar(rascunho)).rejects.toThrow();
  expect(daQuarta()).toEqual([]);
  expect(form.mudou(rascunho)).toBe(true);

  // This time the creation is done and only its reply lost. The reads work, so the save finds its
  // schedule and goes on to the songs, which are refused. The save fails as a whole, yet the form
  // already knows the id.
  igreja.disturb(CRIAR, { kind: 'half' }, { times: 1 });
  igreja.disturb(MUSICAS, { kind: 'refused', status: 503 }, { times: 1 });
  await expect(form.salvar(rascunho)).rejects.toThrow();
  const [criada] = daQuarta();
  expect(form.escalaId()).toBe(criada?.id);
  expect(servem(criada?.id)).toEqual(['ana Vocal']);
  expect(form.mudou(rascunho)).toBe(true);
  // Without the songs the draft equals what is saved: the people were acknowledged, the songs were
  // not.
  expect(form.mudou({ ...rascunho, musicas: [] })).toBe(false);

  await form.salvar(rascunho);
  expect(daQuarta()).toHaveLength(1);
  expect(naIgreja(criada?.id)?.musicas).toHaveLength(1);
  expect(form.mudou(rascunho)).toBe(false);
});

test('the service’s schedule that another leader makes meanwhile is joined', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const [dele, dela] = [await davi.novaDoCulto(), await marta.novaDoCulto()];
  await dela.salvar({
    ...com(dela.inicial, ['lia', 'Violão']),
    nome: 'Noite de oração',
    publicar: false,
    musicas: [musica(1)],
  });
  const rascunho = { ...com(dele.inicial, ['ana', 'Vocal']), musicas: [musica(2)] };
  const pergunta = await dele.salvar(rascunho).catch((erro) => erro);
  expect(pergunta.message).toMatch(/escalou Lia /);
  // The question comes before any write: her schedule is still a draft, and there is nothing whose
  // arrival could be in doubt.
  expect([daQuarta()[0]?.status, dele.emDuvida()]).toEqual(['rascunho', false]);
  // Answering saves nothing by itself; the leader's next save goes through because of it.
  pergunta.seguir();
  await dele.salvar(rascunho);
  const [escala, outra] = daQuarta();
  expect(outra).toBeUndefined();
  // The name is hers, since he had left it alone. The publishing is his.
  expect(escala).toMatchObject({ nome: 'Noite de oração', status: 'publicada' });
  expect(servem(escala?.id)).toEqual(['ana Vocal', 'lia Violão']);
  expect(escala?.musicas).toHaveLength(2);
});

test('publishing shows the team nobody whom its leader hasn’t seen: who was placed meanwhile is asked about', async () => {
  igreja.church.escalas.change(DOMINGO, { status: 'rascunho' });
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const [dele, dela] = [await davi.editar(DOMINGO), await marta.editar(DOMINGO)];
  await dela.salvar(com(dela.inicial, ['lia', 'Violão']));
  const publicada = { ...dele.inicial, publicar: true };
  const pergunta = await dele.salvar(publicada).catch((erro) => erro);
  expect(pergunta).toBeInstanceOf(Pergunta);
  expect(naIgreja(DOMINGO)?.status).toBe('rascunho');

  // Somebody else again: the answer was about Lia alone.
  await dela.salvar(com(dela.inicial, ['lia', 'Violão'], ['priscila', 'Vocal']));
  // This answers the question about Lia, but Priscila has been placed since. The next save
  // therefore asks again, naming both, and still doesn't publish.
  pergunta.seguir();
  const outraPergunta = await dele.salvar(publicada).catch((erro) => erro);
  expect(outraPergunta.message).toMatch(/Lia .* e Priscila /);
  outraPergunta.seguir();
  await dele.salvar(publicada);
  expect(naIgreja(DOMINGO)?.status).toBe('publicada');
});

test('a schedule that another leader deletes while its form is open is made again from that, or joins her new one', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const primeira = await marta.novaDoCulto();
  const dela = com(primeira.inicial, ['ana', 'Vocal']);
  await primeira.salvar({ ...dela, musicas: [musica(1)] });
  const form = await davi.editar(primeira.escalaId() ?? '');
  const rascunho = { ...com(form.inicial, ['lia', 'Violão']), observacoes: 'Chegar às 17h.' };

  igreja.church.escalas.delete(primeira.escalaId() ?? '');
  const pergunta = await form.salvar(rascunho).catch((erro) => erro);
  expect(pergunta).toBeInstanceOf(Pergunta);
  // Nothing is made again before the answer, and the form still holds everything that would be
  // lost.
  expect([daQuarta(), form.mudou(rascunho)]).toEqual([[], true]);

  // Her new schedule appears between the question and the answer, so the save must join it and not
  // make a second one for the same service.
  const segunda = await marta.novaDoCulto();
  await segunda.salvar(com(segunda.inicial, ['lucas', 'Baixo']));
  pergunta.seguir();
  await form.salvar(rascunho);
  const [escala, outra] = daQuarta();
  expect([form.escalaId(), outra]).toEqual([segunda.escalaId(), undefined]);
  // Ana comes from the deleted schedule as his form knew it, Lia from his change, Lucas from the
  // new one. Sorted, because the order doesn't matter here.
  expect(servem(escala?.id)?.sort()).toEqual(['ana Vocal', 'lia Violão', 'lucas Baixo']);
  expect(escala).toMatchObject({ observacoes: 'Chegar às 17h.', musicas: [{}] });
  expect(form.mudou(rascunho)).toBe(false);

  // A schedule of the ministry's own has no service to be found by. Saving the unchanged draft
  // makes it again, once, and the form takes on the new id.
  const ensaio = davi.nova();
  await ensaio.salvar({ ...ensaio.inicial, nome: 'Ensaio' });
  const aberto = await marta.editar(ensaio.escalaId() ?? '');
  igreja.church.escalas.delete(ensaio.escalaId() ?? '');
  const outraPergunta = await aberto.salvar(aberto.inicial).catch((erro) => erro);
  outraPergunta.seguir();
  await aberto.salvar(aberto.inicial);
  expect(chamadas('Ensaio').map(({ id }) => id)).toEqual([aberto.escalaId()]);
});

test('a series whose reply is lost is found again, also by a form that says something else since', async () => {
  const davi = await lider('davi');
  const form = davi.nova();
  const ensaio: RascunhoDaEscala = { ...form.inicial, nome: 'Ensaio', repetir: 'semanal' };
  perderTudo(CRIAR);
  await expect(form.salvar(ensaio)).rejects.toThrow();
  const quantas = chamadas('Ensaio').length;
  expect(quantas).toBeGreaterThan(10);
  expect(form.escalaId()).toBeUndefined();

  await form.salvar({ ...ensaio, nome: 'Ensaio geral', hora: '20:00' });
  // One fewer, because the first of the series now has the new name. A second series would have
  // left all the old ones in place.
  expect(chamadas('Ensaio')).toHaveLength(quantas - 1);
  expect(naIgreja(form.escalaId())).toMatchObject({
    nome: 'Ensaio geral',
    quando: { data: '2027-03-20', hora: '20:00' },
  });
  expect(form.aviso()).toMatch(/vale só para a primeira escala/);

  // Whoever sees the list and makes the same once more means a second one.
  await davi.verLista();
  const outro = davi.nova();
  perderTudo(CRIAR);
  await expect(outro.salvar({ ...ensaio, repetir: 'nao' })).rejects.toThrow();
  // The series has one fewer under this name and the new single schedule adds one, which gives
  // `quantas` again. The monthly press after it must leave that number alone, since the lost
  // request had arrived.
  expect(chamadas('Ensaio')).toHaveLength(quantas);
  await outro.salvar({ ...ensaio, repetir: 'mensal' });
  expect(chamadas('Ensaio')).toHaveLength(quantas);
  expect(outro.aviso()).toMatch(/mudou na repetição depois disso não valeu/);
});

test('a schedule is known again in whatever order the church lists its people', async () => {
  const davi = await lider('davi');
  const form = davi.nova();
  const ensaio = {
    ...com(form.inicial, ['lia', 'Violão'], ['ana', 'Vocal'], ['joana', 'Vocal']),
    nome: 'Ensaio do coro',
  };
  perderTudo(CRIAR);
  await expect(form.salvar(ensaio)).rejects.toThrow();
  const [criada] = chamadas('Ensaio do coro');
  // Turns the list round behind the form's back: the schedule must be recognised by who serves in
  // it, whatever their order.
  if (criada) igreja.church.escalas.change(criada.id, { itens: [...criada.itens].reverse() });
  expect(await form.conferir()).toBe('Escala salva.');
  expect(form.escalaId()).toBe(criada?.id);
});

test('what has arrived without a reply is the leader’s own: taken back since, it goes', async () => {
  const davi = await lider('davi');
  const form = await davi.editar(DOMINGO);
  const antes = servem(DOMINGO) ?? [];
  const comLia = com(form.inicial, ['lia', 'Violão']);
  igreja.disturb(LER, { kind: 'refused', status: 503 }, { times: 1 });
  await expect(form.salvar(comLia)).rejects.toThrow();
  // It failed before anything was sent.
  expect([form.mudou(comLia), form.emDuvida()]).toEqual([true, false]);
  perderTudo(GRAVAR);
  await expect(form.salvar(comLia)).rejects.toThrow();
  expect([form.mudou(comLia), form.emDuvida()]).toEqual([true, true]);
  expect(await form.conferir()).toBe('Escala salva.');
  expect([form.mudou(comLia), form.emDuvida()]).toEqual([false, false]);

  // Lia counts as his own addition once her arrival is confirmed, so a draft without her removes
  // her. Taken for another leader's, she would be kept.
  await form.salvar(form.inicial);
  expect(servem(DOMINGO)).toEqual(antes);

  // She still stands there while taking her back fails as well.
  perderTudo(GRAVAR);
  await expect(form.salvar(comLia)).rejects.toThrow();
  igreja.disturb(GRAVAR, { kind: 'refused', status: 503 }, { times: 1 });
  await expect(form.salvar(form.inicial)).rejects.toThrow();
  // The church still has Lia from the save before. Finding that one must not pass for the success
  // of the last, which was to take her out.
  expect(await form.conferir()).not.toBe('Escala salva.');
});

test('a schedule that is gone, or a right that is, takes nothing with it unseen', async () => {
  const davi = await lider('davi');
  const form = await davi.editar(DOMINGO);
  const mudada = { ...form.inicial, nome: 'Ceia' };
  igreja.disturb(
    GRAVAR,
    { kind: 'refused', status: 403, detail: 'Você não lidera mais.' },
    { times: 1 },
  );
  await expect(form.salvar(mudada)).rejects.toThrow('Você não lidera mais.');
  // A plain refusal leaves no doubt about what happened: the change is unsaved, and nothing is
  // waiting to be found.
  expect([form.mudou(mudada), form.emDuvida()]).toEqual([true, false]);
  igreja.church.escalas.delete(DOMINGO);
  await expect(form.salvar(mudada)).rejects.toThrow();
  // The failed save hasn't quietly made the deleted schedule again, and the draft still counts as
  // unsaved.
  expect(naIgreja(DOMINGO)).toBeUndefined();
  expect(form.mudou(mudada)).toBe(true);
});
