/*
 * Checks, against a local test church, that changes by two leaders and the way back from a change
 * don't undo each other's work. The tests read as one member, run a write, and then use the volta
 * that it returns. Another leader is played by changing the church's data directly, so the records
 * read before are out of date on purpose.
 */
import { novaEdicao, VOLTOU } from '@/core/data/mudanca';
import { edicaoDaCelula } from '@/features/community/grupo/celulas/gravar-celula';
import { celulas, estudos, versiculos } from '@/features/community/grupo/dados';
import { escolhaDoAtual } from '@/features/community/grupo/estudos/gravar-estudo';
import { exclusaoDoVersiculo } from '@/features/community/grupo/versiculo/gravar-versiculo';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

let igreja: TestChurch;
beforeEach(async () => {
  // A new church for each test, since they change its data.
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

async function davi() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  return { api, cache, scope };
}

test('who comes to a cell through one leader stays when another one, or the way back, changes its people', async () => {
  const resources = await davi();
  const lista = await celulas.ler(resources.api, 'min-jovens');
  // More than one participant is needed, so that somebody is left after the first is taken out.
  const celula = lista.find(({ participantes }) => participantes.length > 1);
  if (!celula) throw new Error('The church has changed.');
  const [primeira = '', ...outras] = celula.participantes;
  // A function, because it has to look again after each write.
  const guardados = () => igreja.church.celulas.get(celula.id)?.zarovav_pessoa_ids;

  // Comes after the reading: celula knows neither the new hour nor 'pes-nova'.
  igreja.church.celulas.change(celula.id, {
    hora: '20:15',
    zarovav_pessoa_ids: [...celula.participantes, 'pes-nova'],
  });
  // The edit still starts from the old celula, and its one real change is that primeira goes.
  const { volta } = await edicaoDaCelula(resources, novaEdicao(celula), {
    ...celula,
    participantes: outras,
  }).gravar();
  // Primeira is gone and 'pes-nova' has stayed, though the edit never knew of her.
  expect(guardados()).toEqual([...outras, 'pes-nova']);
  expect(await volta?.gravar()).toBe(VOLTOU);
  // The way back returns primeira to her old place in front and again leaves 'pes-nova' alone.
  expect(guardados()).toEqual([primeira, ...outras, 'pes-nova']);
  expect(igreja.church.celulas.get(celula.id)?.hora).toBe('20:15');
});

test('the way back from a current study leaves the one that another leader has chosen since', async () => {
  const resources = await davi();
  const lista = await estudos.ler(resources.api, 'min-jovens');
  const atual = async () =>
    (await estudos.ler(resources.api, 'min-jovens')).find((estudo) => estudo.atual)?.id;
  const [antes, outro] = [await atual(), lista.find((estudo) => !estudo.atual)];
  if (!antes || !outro) throw new Error('The church has changed.');

  // The list is the one read at the start, which is right again for the second call because the
  // first one is taken back in between.
  const escolher = () => escolhaDoAtual(resources, lista, outro).gravar();
  await (await escolher()).volta?.gravar();
  expect(await atual()).toBe(antes);

  const { volta } = await escolher();
  // Now no study is current, which is no longer what the choice had written.
  igreja.church.estudos.change(outro.id, { atual: false });
  // So the way back must not report success, nor give the mark back to the earlier study.
  expect(await volta?.gravar()).not.toBe(VOLTOU);
  expect(await atual()).toBeUndefined();
});

test('a verse that is brought back has its old id, also where the reply is lost', async () => {
  const resources = await davi();
  const [versiculo, ...outros] = await versiculos.ler(resources.api, 'min-jovens');
  if (!versiculo) throw new Error('The church has changed.');
  const { volta } = await exclusaoDoVersiculo(resources, versiculo).gravar();
  expect(await versiculos.ler(resources.api, 'min-jovens')).toEqual(outros);
  // Set after the deletion, so that it hits the request that brings the verse back.
  igreja.disturb('POST /api/versiculos-dia', { kind: 'reset' });
  expect(await volta?.gravar()).toBe(VOLTOU);
  // Comparing whole records covers the id and the place in the list, and would also show a second
  // copy.
  expect(await versiculos.ler(resources.api, 'min-jovens')).toEqual([versiculo, ...outros]);
});
