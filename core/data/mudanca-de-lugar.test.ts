/*
 * Checks which numbers are sent when a record moves one place, and what pressing twice on the same
 * old list does. `igreja` keeps the numbered items in memory and logs each write as id and number,
 * such as C1.
 */
import { VOLTOU } from '@/core/data/mudanca';
import { mudancaDeLugar } from '@/core/data/mudanca-de-lugar';

type Item = { id: string; ordem: number };

/** A list at the church, with these numbers in it, and what is sent there. */
function igreja(...ordens: number[]) {
  let itens = ordens.map((ordem, i): Item => ({ id: 'ABC'[i] ?? '', ordem }));
  const enviados: string[] = [];
  return {
    enviados,
    ler: async () => [...itens].sort((a, b) => a.ordem - b.ordem),
    numerar: async ({ id }: Item, ordem: number) => {
      enviados.push(`${id}${ordem}`);
      itens = itens.map((item) => (item.id === id ? { id, ordem } : item));
    },
    sumiu: () => new Error('gone'),
  };
}

// With 0, 1, 2 the new order A C B needs C at 1 and B at 2. With 0, 2, 5 B already has its 2, and
// with 0, 0, 1 C already has its 1.
test.each([
  [[0, 1, 2], -1, 'C1 B2'],
  [[0, 2, 5], -1, 'C1'],
  [[0, 0, 1], -1, 'B2'],
  [[0, 1, 2], 1, ''],
] as const)(
  'where %j are stored, the last one moved by %i sends %s',
  async (ordens, passo, mudam) => {
    const lista = igreja(...ordens);
    const antes = await lista.ler();
    await mudancaDeLugar(lista, antes, { id: 'C', ordem: 0 }, passo).gravar();
    expect(lista.enviados.join(' ')).toBe(mudam);
  },
);

test('a second press on an old list takes it no further, and the way back leads to where it stood', async () => {
  const lista = igreja(0, 1, 2);
  const antes = await lista.ler();
  const subir = () => mudancaDeLugar(lista, antes, { id: 'C', ordem: 2 }, -1).gravar();
  const { volta } = await subir();
  // Starts from the same `antes`, so it aims at A C B again and not at C A B.
  await subir();
  expect((await lista.ler()).map(({ id }) => id).join('')).toBe('ACB');
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect((await lista.ler()).map(({ id }) => id).join('')).toBe('ABC');
});
