/*
 * Exercises the community routes (studies, prayer requests, daily verses and cells) through the
 * HTTP interface of a church opened afresh in each test. Requests go out under a named person, and
 * the checks read the lists back instead of looking into the store. Most of them compare a list
 * before and after a change, so an edit that touches a neighbouring record fails as well.
 */
import { abrirIgreja } from '@/local-church/test-api';

const ESTUDO = '/api/estudos/estudo-amizade';

test('a ticked lesson is the member’s own, and can be taken back', async () => {
  const { como } = abrirIgreja();
  const [ana, davi] = [como('ana'), como('davi')];
  const marcar = async (quem: typeof ana, licao: number, concluida: boolean) =>
    quem(`PUT ${ESTUDO}/meu-progresso`, { licao_id: `estudo-amizade-${licao}`, concluida });
  const feitas = async (quem: typeof ana) =>
    (await quem('GET /api/progressos-estudo')).dados.flatMap(
      (progresso: { licoes_concluidas: string[] }) => progresso.licoes_concluidas,
    );
  // Ana's list is taken before Davi ticks anything, so the last check can show that his ticks
  // never reach hers.
  const antes = await feitas(ana);
  expect(await feitas(davi)).toEqual([]);

  // Lesson 1 is ticked and taken back, lesson 2 ticked twice: what remains is lesson 2, listed
  // once.
  await marcar(davi, 1, true);
  await marcar(davi, 2, true);
  await marcar(davi, 1, false);
  expect((await marcar(davi, 2, true)).dados).toMatchObject({
    pessoa_id: 'pessoa-davi',
    estudo_id: 'estudo-amizade',
    licoes_concluidas: ['estudo-amizade-2'],
  });
  expect((await marcar(davi, 99, true)).status).toBe(404);
  expect(await feitas(ana)).toEqual(antes);
});

test('a group has one current study, and the other groups keep theirs', async () => {
  const { como } = abrirIgreja();
  const davi = como('davi');
  const atuais = async () =>
    (await davi('GET /api/estudos')).dados
      .filter(({ atual }: { atual: boolean }) => atual)
      .map(({ id }: { id: string }) => id);
  // Making one study current leaves 'estudo-homens' current too, and clearing the flag again
  // brings no other study back in its place.
  await davi('POST /api/estudos/estudo-rute/set-atual');
  expect(await atuais()).toEqual(['estudo-homens', 'estudo-rute']);
  await davi('PATCH /api/estudos/estudo-rute', { atual: false });
  expect(await atuais()).toEqual(['estudo-homens']);
});

test('who asks for prayer without a name has none, and the group hears of each change', async () => {
  const { como, ouvir } = abrirIgreja();
  const davi = como('davi');
  const aoVivo = await ouvir('ana', 'min-jovens');
  const { dados: pedidos } = await davi('GET /api/pedidos-oracao');
  // Searching the whole answer as text catches the name in whatever field it might slip through.
  expect(JSON.stringify(pedidos)).not.toContain('Isabela');
  expect(pedidos[0]).toMatchObject({ id: 'pedido-prova', autor_nome: 'Felipe Coutinho' });
  // The listener is already open by now, so the event that this change sends cannot be missed.
  await davi('PATCH /api/pedidos-oracao/pedido-prova', { destaque: true });
  expect(await aoVivo.proximo()).toEqual({ tipo: 'oracao' });
  await aoVivo.fechar();
});

test('a verse comes back under its old id, once; a cell keeps what wasn’t sent', async () => {
  const { como } = abrirIgreja();
  const davi = como('davi');
  const ler = async (lista: string) => (await davi(`GET /api/${lista}`)).dados;
  const versiculos = await ler('versiculos-dia');
  const [amanha] = versiculos;
  await davi(`DELETE /api/versiculos-dia/${amanha.id}`);
  // The same body, id included, is posted twice; the full comparison then fails on a duplicate, a
  // new id or a changed order.
  for (const _ of [1, 2]) await davi('POST /api/versiculos-dia', amanha);
  expect(await ler('versiculos-dia')).toEqual(versiculos);

  const [centro, ...outras] = await ler('celulas');
  await davi(`PATCH /api/celulas/${centro.id}`, { hora: '20:15' });
  expect(await ler('celulas')).toEqual([{ ...centro, hora: '20:15' }, ...outras]);
});
