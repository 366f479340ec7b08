/*
 * Checks the merging of two people's changes to one ordered list, given the list before, theirs
 * and mine. Small cases written as texts fix the order and who wins; a long run of generated edits
 * then checks the rules that must hold for any of them. Items are matched by the key before the
 * colon, so the same key with another detail is a changed item.
 */
import { juntarListas } from '@/core/domain/juntar-mudancas';

/** "A" or, with something said about it, "A:grave". */
const nome = (item: string) => item.split(':')[0] ?? '';
/**
 * Without the filter an empty text would give a list with one empty item.
 */
const lista = (texto: string) => texto.split(' ').filter(Boolean);

// After the name come the list before, theirs, mine and the expected result. When both changed the
// same item mine wins, and when both added at the same place mine stands first.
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
  expect(juntarListas(listas, { id: nome })).toEqual(lista(juntas));
});

test('where people only add, what was added last stands last', () => {
  const listas = { antes: ['A'], deles: ['A', 'B', 'C'], minha: ['A', 'D', 'E'] };
  expect(juntarListas(listas, { id: nome, minhaDepois: true })).toEqual(['A', 'B', 'C', 'D', 'E']);
});

test('whatever two leaders do, nobody’s items vanish and none is doubled', () => {
  // A fixed seed gives the same cases in every run, so a failure can be repeated.
  let semente = 15;
  const sorteio = (ate: number) => {
    semente = (semente * 1_103_515_245 + 12_345) % 2 ** 31;
    return Math.floor((semente / 2 ** 31) * ate);
  };
  const algum = () => `${'ABCD'[sorteio(4)]}${['', ':grave', ':agudo'][sorteio(3)]}`;
  // Makes up to three random edits on a copy. Each may take one item out and may put one in;
  // putting back the item just taken out makes a move.
  const mudada = (itens: readonly string[]) => {
    const nova = [...itens];
    for (let vezes = sorteio(4); vezes > 0; vezes--) {
      // The position may lie just past the end, where nothing is taken out and saiu stays
      // undefined.
      const [saiu] = nova.splice(sorteio(nova.length + 1), sorteio(2));
      if (sorteio(3) > 0)
        nova.splice(sorteio(nova.length + 1), 0, sorteio(2) ? algum() : (saiu ?? algum()));
    }
    return nova;
  };
  const juntar = (listas: Record<'antes' | 'deles' | 'minha', readonly string[]>) =>
    juntarListas(listas, { id: nome });

  for (let vez = 0; vez < 3000; vez++) {
    const antes = mudada(['A', 'B', 'C', 'A']);
    const [deles, minha] = [mudada(antes), mudada(antes)];
    const juntas = juntar({ antes, deles, minha });
    const quantas = (itens: readonly string[]) =>
      ['A', 'B', 'C', 'D'].map((um) => itens.filter((item) => nome(item) === um).length);
    const [a, d, m] = [quantas(antes), quantas(deles), quantas(minha)];
    // Per key, a copy survives if nobody took it out, and additions by both count once, by the
    // larger number. With 2 before, 3 in theirs and 1 in mine: min is 1, plus 3 - 2 = 1, gives 2.
    const esperadas = a.map((n, i) => {
      const [dele = 0, meu = 0] = [d[i], m[i]];
      return Math.min(n, dele, meu) + Math.max(0, Math.max(dele, meu) - n);
    });
    const caso = { antes, deles, minha };
    expect({ ...caso, quantas: quantas(juntas) }).toEqual({ ...caso, quantas: esperadas });
    // Each merged item must stand, detail included, in theirs or mine, so no outdated version
    // comes back from the list before.
    expect([...deles, ...minha]).toEqual(expect.arrayContaining([...juntas]));
    expect(juntar({ antes, deles, minha: antes })).toEqual(deles);
    // What only one of them has changed stays changed.
    for (const item of antes) {
      const esse = (itens: readonly string[]) => itens.filter((um) => nome(um) === nome(item));
      const [dele, meu] = [esse(deles), esse(minha)];
      if ([esse(antes), dele, meu].some(({ length }) => length !== 1) || meu[0] !== item) continue;
      expect({ ...caso, juntas: esse(juntas) }).toEqual({ ...caso, juntas: dele });
    }
  }
});
