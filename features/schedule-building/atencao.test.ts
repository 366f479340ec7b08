/*
 * Checks which services are said to need a leader, and the one line that sums them up. The months
 * come through `lerMesDeEscalas` from a test server, so the reading of the raw answer is tested
 * along with `atencaoDasEscalas` and `resumoDaAtencao`.
 */
import { lerMesDeEscalas } from '@/core/data/schedule-months';
import { servidorDeTeste } from '@/core/data/test-server';
import { atencaoDasEscalas, resumoDaAtencao } from '@/features/schedule-building/atencao';

/**
 * As it stands, this service needs nobody; `mais` is spread last and replaces what a test is
 * about.
 */
const culto = (evento_id: string, data: string, mais: object = {}) => ({
  evento_id,
  nome: `Culto ${evento_id}`,
  data,
  hora: '19:00',
  situacao: 'publicada',
  itens: [],
  impedimentos: null,
  ...mais,
});
const pede = (pessoa_id: string) => ({ pessoa_id, funcao: 'Vocal', precisa_substituto: true });

/**
 * Each argument is the services of one month. All requests go to the same address, and each answer
 * takes the next list off the front, so the months come back in the order given.
 */
async function meses(...cultosPorMes: object[][]) {
  const { api } = servidorDeTeste({
    'GET /api/ministerios/l/escalas/mes?mes=2025-03': () => ({
      cultos: cultosPorMes.shift(),
      equipe: [{ pessoa_id: 'ana', nome: 'Ana Reis' }],
    }),
  });
  return Promise.all(cultosPorMes.map(() => lerMesDeEscalas(api, 'l', '2025-03')));
}

test('services to come, each once and in order, with all that is missing there', async () => {
  // Stands in both months and must be listed once. It has 3 open posts but no schedule, so it
  // belongs under `semEscala` and not under `comVaga`.
  const repetido = culto('b', '2025-03-30', { situacao: 'vazio', vagas: 3 });
  const lidos = await meses(
    [
      repetido,
      culto('a', '2025-03-02', { vagas: 1, status: 'rascunho', itens: [pede('ana')] }),
      culto('foi', '2025-03-01', { passou: true, vagas: 2 }),
      culto('não há', '2025-03-09', { cancelado: true, situacao: 'vazio' }),
      culto('vazia', '2025-03-16', { status: 'rascunho' }),
    ],
    [repetido, culto('c', '2025-04-06', { itens: [pede('quem')] })],
  );
  const atencao = atencaoDasEscalas(lidos);
  const ids = (lista: readonly { eventoId: string }[]) => lista.map(({ eventoId }) => eventoId);
  // 'a' is in two lists at once. 'foi' is over, 'não há' is cancelled, and 'vazia' is a draft with
  // nobody in it: none of them shows up.
  expect([atencao.semEscala, atencao.comVaga, atencao.rascunhos].map(ids)).toEqual([
    ['b'],
    ['a'],
    ['a'],
  ]);
  // 'quem' is not in the team that was read, so a general wording takes the place of the name.
  expect(atencao.substitutos.map(({ nome, culto: onde }) => [nome, onde])).toEqual([
    ['Ana Reis', 'Culto a'],
    ['Alguém da equipe', 'Culto c'],
  ]);
  expect(resumoDaAtencao(atencao)).toBe(
    '2 pediram substituto · 1 culto com posto vago · 1 culto sem escala · 1 culto em rascunho',
  );
});

// The same person asking in two roles is still one person. Open posts are counted by service: 1
// and 2 of them make "2 cultos".
test.each<[object[], string]>([
  [[], 'Tudo em dia neste mês e no próximo'],
  [[culto('a', '2025-03-02', { itens: [pede('ana')] })], 'Ana pediu substituto'],
  [[culto('a', '2025-03-02', { itens: [pede('quem')] })], 'Alguém pediu substituto'],
  [[culto('a', '2025-03-02', { itens: [pede('ana'), pede('ana')] })], 'Ana pediu substituto'],
  [
    [culto('a', '2025-03-02', { vagas: 1 }), culto('b', '2025-03-09', { vagas: 2 })],
    '2 cultos com posto vago',
  ],
])('one line for the leaders: %#', async (cultos, texto) => {
  expect(resumoDaAtencao(atencaoDasEscalas(await meses(cultos)))).toBe(texto);
});

test('a month without its services or its team is no month', async () => {
  // The service lacks its `itens`, so the whole read fails instead of giving a month with holes.
  await expect(meses([{ evento_id: 'sem itens' }])).rejects.toMatchObject({ status: 0 });
});
