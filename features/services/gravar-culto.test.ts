/*
 * Lets two leaders, Davi and Marta, change the songs and the order of one service against a church
 * that runs locally, with replies that get lost, delayed or refused on demand. A leader first
 * begins an edition, which remembers the lists as they were, and then saves whole lists against
 * it. The order of beginnings and saves makes each conflict, so the steps can't be moved about.
 * Results are mostly read from the church's own records, and a save's result carries its undo.
 */
import type { Feita } from '@/core/data/mudanca';
import type { ItemDoRoteiro, MusicaDoCulto } from '@/core/data/services';
import {
  comecarEdicao,
  type EdicaoDoCulto,
  mudancasDoCulto,
} from '@/features/services/gravar-culto';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const DOMINGO = 'louvor-2027-03-14';
const LER = 'GET /api/ministerios/*/culto';
const SALVAR = 'PUT /api/ministerios/*';

let igreja: TestChurch;
beforeEach(async () => {
  // The clock stands four days before the service, so the outcome doesn't depend on the day of the
  // run.
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
  // Both lists start empty, so whatever a test finds there was put there by one of its leaders.
  igreja.church.escalas.change(DOMINGO, { musicas: [], roteiro: [] });
});
afterEach(() => igreja.stop());

async function abrir(quem: string) {
  const { client: api, cache, scope } = await igreja.entrar(quem);
  const aberto = {
    resources: { api, cache, scope },
    ministerioId: 'min-louvor',
    escalaId: DOMINGO,
  };
  // Taken straight from `mudancasDoCulto`, without the hook, so a failed save rejects here instead
  // of showing a notice.
  const { musicas, roteiro } = mudancasDoCulto(aberto);
  return {
    musicas: (edicao: EdicaoDoCulto, minhas: MusicaDoCulto[]) =>
      musicas(edicao.musicas, minhas).gravar(),
    roteiro: (edicao: EdicaoDoCulto, meu: ItemDoRoteiro[]) => roteiro(edicao.roteiro, meu).gravar(),
    // Sends no list: it looks whether an earlier save without a reply has arrived, and gives
    // nothing if it hasn't.
    procurar: (edicao: EdicaoDoCulto, minhas: MusicaDoCulto[]) =>
      musicas(edicao.musicas, minhas).procurar(),
    comecar: () => comecarEdicao(aberto),
  };
}

/**
 * `musicas(1, 2)` gives musica-1 and musica-2, each in its original version.
 */
const musicas = (...ordens: number[]): MusicaDoCulto[] =>
  ordens.map((n) => ({ musicaId: `musica-${n}`, versaoId: `musica-${n}-original` }));
/**
 * Reads the church's record, not a leader's cache, and turns "musica-2" back into 2.
 */
const cantadas = () =>
  igreja.church.escalas.get(DOMINGO)?.musicas.map((m) => Number(m.musica_id.split('-')[1]));
const momentos = () => igreja.church.escalas.get(DOMINGO)?.roteiro.map(({ titulo }) => titulo);
/** The next write is done and its reply lost, and then the church can't be asked what became of it. */
function perderTudo() {
  // Each disturbance is set for one request, so a later attempt gets through again.
  igreja.disturb(SALVAR, { kind: 'half' }, { times: 1 });
  igreja.disturb(LER, { kind: 'refused', status: 503 }, { times: 1 });
  igreja.disturb(LER, { kind: 'late', ms: 0 }, { times: 1 });
}
/**
 * An undo is itself a write, so it can fail and be tried again. Without a result or a way back it
 * does nothing.
 */
const desfazer = <T>(feita: Feita<T> | undefined) => feita?.volta?.gravar();

test('a sheet that opens while a save is under way takes nobody’s songs away', async () => {
  const [davi, marta] = [await abrir('davi'), await abrir('marta')];
  const dele = await davi.comecar();
  await marta.musicas(await marta.comecar(), musicas(1));
  // Slows the read that Davi's save makes before it writes.
  igreja.disturb(LER, { kind: 'late', ms: 300 }, { times: 1 });
  const salvando = davi.musicas(dele, musicas(2));
  // 100 ms falls within the 300 ms delay, so the new sheet asks for the service while the save is
  // still waiting.
  await new Promise((pronto) => setTimeout(pronto, 100));
  await davi.comecar();
  await salvando;
  // Davi began with an empty list, so song 1 is Marta's addition. Measured against the newer list
  // [1], his [2] would look as if he had taken it out.
  expect(cantadas()).toEqual([2, 1]);
});

test('a reply that is no service doesn’t pass for one without songs', async () => {
  const [davi, marta] = [await abrir('davi'), await abrir('marta')];
  await marta.musicas(await marta.comecar(), musicas(1, 2));
  const dele = await davi.comecar();
  // Read as an empty service, this body would make songs 1 and 2 look taken out by somebody else,
  // and the save would drop them.
  igreja.disturb(LER, { kind: 'instead', status: 200, body: {} }, { times: 1 });
  await expect(davi.musicas(dele, musicas(1, 2, 3))).rejects.toThrow();
  expect(cantadas()).toEqual([1, 2]);
});

test('what arrived without a reply is the leader’s own: taken out since it goes, and undone it all goes', async () => {
  const [davi, marta] = [await abrir('davi'), await abrir('marta')];
  await marta.musicas(await marta.comecar(), musicas(1));
  const dele = await davi.comecar();
  perderTudo();
  await expect(davi.musicas(dele, musicas(1, 2, 3))).rejects.toThrow();
  // Marta begins after Davi's lost write arrived, so her list holds his 2 and 3 as well as her own
  // 4.
  await marta.musicas(await marta.comecar(), musicas(1, 2, 3, 4));
  igreja.disturb(SALVAR, { kind: 'refused', status: 409 }, { times: 1 });
  await expect(davi.musicas(dele, musicas(1, 3, 5))).rejects.toThrow();

  const feita = await davi.musicas(dele, musicas(1, 3, 5));
  // Song 2 goes although `dele` began with only song 1, because the edition remembers sending it.
  // Song 4 is Marta's and stays. Sorting leaves the order out of this check.
  expect(cantadas()?.sort()).toEqual([1, 3, 4, 5]);
  perderTudo();
  await expect(desfazer(feita)).rejects.toThrow();
  // The first undo arrived but its reply was lost; repeating it must take nothing more. Of Davi's
  // songs 3 and 5 none is left.
  await desfazer(feita);
  expect(cantadas()).toEqual([1, 4]);
});

test('a save whose reply was lost is done: at once, or when the church can be asked again', async () => {
  const [davi, marta] = [await abrir('davi'), await abrir('marta')];
  // The writes arrive without a reply, but reads are left alone, so the save can find its list at
  // once and resolve.
  igreja.disturb(SALVAR, { kind: 'half' }, { times: 2 });
  const feita = await davi.musicas(await davi.comecar(), musicas(1, 2));
  expect(cantadas()).toEqual([1, 2]);
  await desfazer(feita);
  expect(cantadas()).toEqual([]);

  const dele = await davi.comecar();
  perderTudo();
  await expect(davi.musicas(dele, musicas(1, 2))).rejects.toThrow();
  await marta.musicas(await marta.comecar(), musicas(1, 2, 3));
  // Marta has added song 3 since, and Davi's save is still recognised in the longer list, with an
  // undo that takes out only 1 and 2.
  const achada = await davi.procurar(dele, musicas(1, 2));
  await desfazer(achada);
  expect(cantadas()).toEqual([3]);

  // Changed since, and not sent: what has arrived is something else.
  expect(await davi.procurar(dele, musicas(1))).toBeUndefined();

  // Unlike a lost reply, a refusal writes nothing, so there is nothing to find afterwards.
  igreja.disturb(SALVAR, { kind: 'refused', status: 503 }, { times: 1 });
  await expect(davi.musicas(dele, musicas(4))).rejects.toThrow();
  expect(await davi.procurar(dele, musicas(4))).toBeUndefined();
});

test('a song that both leaders chose stays when one takes his choice back', async () => {
  const [davi, marta] = [await abrir('davi'), await abrir('marta')];
  const dele = await davi.comecar();
  await marta.musicas(await marta.comecar(), musicas(1, 2));
  const feita = await davi.musicas(dele, musicas(2, 3));
  expect(cantadas()).toEqual([1, 2, 3]);
  // Only song 3 goes: song 2 was already in Marta's list when Davi's save was joined to it.
  await desfazer(feita);
  expect(cantadas()).toEqual([1, 2]);
});

test('two leaders build one order: no moment is doubled, and one’s undo leaves the other’s', async () => {
  const [davi, marta] = [await abrir('davi'), await abrir('marta')];
  const [dele, dela] = [await davi.comecar(), await marta.comecar()];
  // The ids differ by leader, such as davi-0 and marta-0, so equal moments can't be matched by id
  // here.
  const ordem = (quem: string, ...titulos: string[]): ItemDoRoteiro[] =>
    titulos.map((titulo, i) => ({ id: `${quem}-${i}`, titulo }));
  const feita = await davi.roteiro(dele, ordem('davi', 'Santo', 'Palavra'));
  await marta.roteiro(dela, ordem('marta', 'Santo', 'Palavra', 'Batismo'));
  expect(momentos()).toEqual(['Santo', 'Palavra', 'Batismo']);
  // Marta has saved the same two moments since, so Davi's undo may not take them away.
  await desfazer(feita);
  expect(momentos()).toEqual(['Santo', 'Palavra', 'Batismo']);

  await davi.roteiro(await davi.comecar(), []);
  const [deDavi, deMarta] = [await davi.comecar(), await marta.comecar()];
  const comQuem = ordem('marta', 'Santo', 'Palavra').map((item) => ({
    ...item,
    responsavel: 'Ana',
  }));
  await marta.roteiro(deMarta, comQuem);
  // Davi's moments name nobody. That is no change of his, so Ana stays on the two that Marta
  // saved.
  await davi.roteiro(deDavi, ordem('davi', 'Santo', 'Palavra', 'Batismo'));
  const { culto } = await davi.comecar();
  expect(culto.roteiro.map(({ responsavel }) => responsavel)).toEqual(['Ana', 'Ana', undefined]);

  const [outra, dela2] = [await davi.comecar(), await marta.comecar()];
  // Keeps each id and changes one title, so both renames are of the same moment.
  const renomear = (titulo: string) =>
    outra.culto.roteiro.map((item) => (item.titulo === 'Palavra' ? { ...item, titulo } : item));
  await marta.roteiro(dela2, renomear('Pregação'));
  await davi.roteiro(outra, renomear('Mensagem'));
  // Both changed the same field, so the later save stands, and the moment doesn't appear twice.
  expect(momentos()).toEqual(['Santo', 'Mensagem', 'Batismo']);
});

test('what one leader changes of a song or a moment stays when another one changes something else of it', async () => {
  const [davi, marta] = [await abrir('davi'), await abrir('marta')];
  const [santo, gloria] = musicas(1, 2) as [MusicaDoCulto, MusicaDoCulto];
  const palavra = { id: 'palavra', titulo: 'Palavra' };
  await davi.musicas(await davi.comecar(), [santo, gloria]);
  await davi.roteiro(await davi.comecar(), [palavra]);

  // Both begin before either saves, so each edition lacks what the other is about to change.
  const [dele, dela] = [await davi.comecar(), await marta.comecar()];
  const outroTom = { ...santo, tom: 'D' };
  await marta.musicas(dela, [
    { ...santo, observacao: 'Só voz' },
    { ...gloria, tom: 'E' },
  ]);
  await marta.roteiro(dela, [{ ...palavra, responsavel: 'Pr. Elias' }]);
  const acustica = { ...gloria, versaoId: 'musica-2-acustica' };
  const feita = await davi.musicas(dele, [outroTom, acustica]);
  await davi.roteiro(dele, [{ ...palavra, duracaoSegundos: 1800 }]);

  const { culto } = await davi.comecar();
  // A key that was chosen stays when the version changes.
  expect(culto.musicas).toEqual([
    { ...outroTom, observacao: 'Só voz' },
    { ...acustica, tom: 'E' },
  ]);
  expect(culto.roteiro).toEqual([{ ...palavra, responsavel: 'Pr. Elias', duracaoSegundos: 1800 }]);
  await desfazer(feita);
  // The undo takes back the key D alone; Marta's note on the same song was never Davi's.
  expect((await davi.comecar()).culto.musicas[0]).toEqual({ ...santo, observacao: 'Só voz' });
});
