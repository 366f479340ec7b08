/*
 * Publishes, corrects and deletes meetings against a church that is started anew for each test,
 * then compares what the list holds afterwards. `davi()` supplies the resources, one way to
 * publish and one to read back. Between reading and writing, the tests change
 * `igreja.church.encontros` directly and so play another leader, while `disturb` spoils a single
 * request. What was read before such a change is deliberately passed on stale, since the writes
 * must notice the difference themselves.
 */
import { novosEnvios } from '@/core/data/criar-conferindo';
import { novaEdicao, VOLTOU } from '@/core/data/mudanca';
import { encontros } from '@/features/communication/publicar/encontros/dados';
import {
  edicaoDoEncontro,
  exclusaoDesteEmDiante,
  exclusaoDoEncontro,
  type Publicacao,
  publicacaoDoEncontro,
} from '@/features/communication/publicar/encontros/gravar-encontro';
import { encontroEmBranco } from '@/features/communication/publicar/encontros/regras';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const DATAS = ['2031-03-05', '2031-03-12', '2031-03-19'];

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

/** A leader, who publishes a rehearsal on three days. */
async function davi() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const resources = { api, cache, scope };
  // The title is what `ensaios` filters by, so other meetings of the ministry don't count. In a
  // series each meeting gets its day from `datas`; this one's own day counts only when `datas` is
  // empty.
  const novo = { ...encontroEmBranco(DATAS[0] ?? ''), titulo: 'Ensaio de metais' };
  const publicar = (datas = DATAS) =>
    publicacaoDoEncontro(resources, 'min-louvor', novo, datas, novosEnvios<Publicacao>()).gravar();
  const ensaios = async () =>
    (await encontros.ler(api, 'min-louvor')).filter(({ titulo }) => titulo === novo.titulo);
  return { resources, publicar, ensaios };
}

test('a series is taken back whole, unless another leader has written into one of its meetings', async () => {
  const { publicar, ensaios } = await davi();
  // Spoils the first attempt only: `publicar` must still end with a publication that can be taken
  // back.
  igreja.disturb('POST /api/eventos-ministerio/serie', { kind: 'reset' }, { times: 1 });
  const primeira = await publicar();
  const [um, outro] = await ensaios();
  if (!um || !outro) throw new Error('Nothing was published.');
  // `mesmo` compares everything but the day, so another place is enough for the way back to count
  // this meeting as somebody else's and leave all three.
  igreja.church.encontros.change(um.id, { local: 'Salão de baixo' });
  expect(await primeira.volta?.gravar()).not.toBe(VOLTOU);
  expect(await ensaios()).toHaveLength(3);

  // Somebody else has taken out a day, which says nothing of the others.
  igreja.church.encontros.change(um.id, { local: outro.local });
  igreja.church.encontros.delete(outro.id);
  igreja.disturb('DELETE /api/eventos-ministerio/serie/*', { kind: 'reset' }, { times: 1 });
  expect(await primeira.volta?.gravar()).toBe(VOLTOU);
  expect(await ensaios()).toEqual([]);
});

// In the last case the new day is itself one of `DATAS`, so looking at days alone would find
// nothing odd. The list then reads 12, 12, 19: the second 12 has index 1 but is first found at 0,
// and that gives the move away.
test.each([
  ['one meeting', [], '2031-03-06'],
  ['a series', DATAS, '2031-03-06'],
  ['a series, moved onto another day of it', DATAS, '2031-03-12'],
])(
  'what a colleague has moved to another day stays, whoever takes the publication back: %s',
  async (_, datas, data) => {
    const { publicar, ensaios } = await davi();
    const { volta } = await publicar(datas);
    const [um] = await ensaios();
    igreja.church.encontros.change(um?.id ?? '', { data });
    // Read after the colleague's move, so that equality proves the refused way back touched
    // nothing at all.
    const antes = await ensaios();
    expect(await volta?.gravar()).not.toBe(VOLTOU);
    expect(await ensaios()).toEqual(antes);
  },
);

test('a meeting that was moved meanwhile stays where it is when its place is corrected, also after the way back', async () => {
  const { resources, publicar, ensaios } = await davi();
  await publicar();
  const [um] = await ensaios();
  if (!um) throw new Error('Nothing was published.');
  // Comes after `um` was read: the edit below still carries the old day and visibility, and must
  // not write them back.
  igreja.church.encontros.change(um.id, { data: '2031-03-06', visibilidade: 'igreja' });
  const { volta } = await edicaoDoEncontro(resources, novaEdicao(um), {
    ...um,
    local: ' Salão de baixo ',
  }).gravar();
  const agora = () => igreja.church.encontros.get(um.id);
  expect(agora()).toMatchObject({ data: '2031-03-06', local: 'Salão de baixo' });
  // Undoes the place alone; the colleague's day and visibility outlast the edit and its way back.
  await volta?.gravar();
  expect(agora()).toMatchObject({ data: '2031-03-06', visibilidade: 'igreja', local: um.local });
});

test('only what the question named is deleted: whoever has moved it meanwhile, or another one behind it, is heard first', async () => {
  const { resources, publicar, ensaios } = await davi();
  await publicar();
  const antes = await ensaios();
  const [primeiro, segundo, terceiro] = antes;
  if (!primeiro || !segundo || !terceiro) throw new Error('Nothing was published.');
  const { encontros: naIgreja } = igreja.church;

  naIgreja.change(segundo.id, { data: '2031-03-01' });
  await expect(exclusaoDoEncontro(resources, segundo).gravar()).rejects.toThrow('Confira');
  // `segundo` now lies before the day asked about, yet is still found by its id, so its move is
  // noticed.
  await expect(exclusaoDesteEmDiante(resources, segundo, 2).gravar()).rejects.toThrow('Confira');
  naIgreja.change(segundo.id, { data: segundo.data });
  // Moved behind `segundo`, the first meeting joins those to be deleted: 12, 19 and 30 make three,
  // where the question named two.
  naIgreja.change(primeiro.id, { data: '2031-03-30' });
  await expect(exclusaoDesteEmDiante(resources, segundo, 2).gravar()).rejects.toThrow('Confira');
  expect(await ensaios()).toHaveLength(3);

  // Asked again, with what stands there now.
  await exclusaoDesteEmDiante(resources, segundo, 3).gravar();
  expect(await ensaios()).toEqual([]);
});

test('one of a series goes alone, or with those after it; what the church keeps isn’t called deleted', async () => {
  const { resources, publicar, ensaios } = await davi();
  await publicar();
  const [primeiro, segundo] = await ensaios();
  if (!primeiro || !segundo) throw new Error('Nothing was published.');
  const apagar = () => exclusaoDoEncontro(resources, primeiro).gravar();
  // The refusal says 404 although the meeting is still in the list, so that status alone must not
  // pass for a deletion.
  igreja.disturb(
    'DELETE /api/eventos-ministerio/*',
    { kind: 'refused', status: 404 },
    { times: 1 },
  );
  await expect(apagar()).rejects.toThrow();
  await apagar();
  expect(await ensaios()).toHaveLength(2);
  // Another leader was quicker.
  await apagar();

  // `antes` holds what was found just before deleting: `segundo` and the one after it.
  const { antes } = await exclusaoDesteEmDiante(resources, segundo, 2).gravar();
  expect([antes?.length, await ensaios()]).toEqual([2, []]);
});
