/*
 * Describes how two people's changes to one list are joined, with each list written as a line of
 * short names.
 */
import { juntarMudancas } from '@/features/services/juntar-mudancas';

/** "A" or, with something said about it, "A:grave". */
const nome = (item: string) => item.split(':')[0] ?? '';
/**
 * Splitting an empty text gives one empty name; the filter makes it an empty list.
 */
const lista = (texto: string) => texto.split(' ').filter(Boolean);

// The columns are the list before, theirs, mine and the joined one. In the second case my D goes
// right after B, ahead of their C.
test.each([
  ['nobody else changed it', 'A B C', 'A B C', 'C A', 'C A'],
  ['both added at the end', 'A B', 'A B C', 'A B D', 'A B D C'],
  ['one took out, the other added', 'A B C', 'A C', 'A B C D', 'A C D'],
  ['one moved, the other changed a key', 'A B C', 'A B:grave C', 'C A B', 'C A B:grave'],
  ['both changed the same song', 'A B', 'A:grave B', 'A:agudo B', 'A:agudo B'],
  ['a song sung twice, once taken out', 'A B A', 'A B A C', 'A B', 'A B C'],
  ['mine had arrived already', 'A', 'A B', 'A B', 'A B'],
  ['mine had arrived, and went on', 'A', 'A B', 'A B C', 'A B C'],
  ['both began with the same order', '', 'A B C', 'A B D', 'A B D C'],
  ['one emptied it, the other added', 'A B', 'A B C', '', 'C'],
])('%s', (_caso, antes, deles, minha, juntas) => {
  const listas = { antes: lista(antes), deles: lista(deles), minha: lista(minha) };
  expect(juntarMudancas(listas, { id: nome })).toEqual(lista(juntas));
});
