/*
 * Checks how a ministry gets its readable address and how that address finds it again in a
 * member's list. The lists hold ministries whose names share words, since a slug alone can then
 * lead to the wrong one. The later tests go both ways, from ministry to address and back.
 */
import {
  enderecoDoMinisterio,
  findMinisterioBySlug,
  getMinisterioSlug,
  isSafeMinistrySlug,
} from '@/core/domain/ministry-slugs';

// A known id decides before the name does. "Mulheres do Louvor" has words of two slugs, and the
// one tried first wins; "Coral" has none, so its id stays.
test.each([
  ['min-kids', 'Louvor', 'kids-ministerio'],
  ['a1', 'Mulheres do Louvor', 'mulheres'],
  ['a1', 'SOM e Imagem', 'louvor'],
  ['a1', 'MÚSICA', 'louvor'],
  ['a1', 'Coral', 'a1'],
])('getMinisterioSlug %s %s', (id, nome, slug) => {
  expect(getMinisterioSlug({ id, nome })).toBe(slug);
});

test.each([
  ['kids', true],
  [' louvor ', true],
  ['a'.repeat(200), true],
  ['a'.repeat(201), false],
  ['  ', false],
  ['.', false],
  ['a..b', false],
  ['a/b', false],
  ['a\\b', false],
  ['a?b', false],
  ['a#b', false],
  [7, false],
])('isSafeMinistrySlug %s', (valor, seguro) => {
  expect(isSafeMinistrySlug(valor)).toBe(seguro);
});

/**
 * The first two share the slug "louvor" through their names; the third gets it only through its
 * id, as its name has none of the words.
 */
const banda = { id: 'banda', nome: 'Louvor Jovem' };
const som = { id: 'som', nome: 'Som e Imagem' };
const louvor = { id: 'min-louvor', nome: 'Adoração' };

test('findMinisterioBySlug: the standard ministry, then the id, then the name', () => {
  expect(findMinisterioBySlug([banda, louvor], 'louvor')).toBe(louvor);
  expect(findMinisterioBySlug([som, banda], 'louvor')).toBe(som);
  expect(findMinisterioBySlug([som, banda], 'banda')).toBe(banda);
  expect(findMinisterioBySlug([louvor, banda], ' louvor ')).toBeUndefined();
  expect(findMinisterioBySlug([louvor], 'jovens')).toBeUndefined();
});

test('every ministry of a list opens itself, also where two share a word', () => {
  const lista = [som, banda, louvor, { id: 'coral', nome: 'Coral' }, { id: 'm2', nome: 'Homens' }];
  for (const ministerio of lista) {
    expect(findMinisterioBySlug(lista, enderecoDoMinisterio(ministerio, lista))).toBe(ministerio);
    // Without a list no slug can be shown to lead back, so the address is the id.
    expect(findMinisterioBySlug(lista, enderecoDoMinisterio(ministerio))).toBe(ministerio);
  }
  expect(enderecoDoMinisterio({ id: 'm2', nome: 'Homens' }, lista)).toBe('homens');
  expect(enderecoDoMinisterio(banda, [louvor])).toBe('banda');
});

// "Somos" contains "som", so the slug "louvor" would open this ministry; the id "min-louvor" finds
// nothing.
test('who has left a ministry comes to no other one', () => {
  const lista = [{ id: 'casais', nome: 'Casais: Somos Um' }];
  for (const endereco of [enderecoDoMinisterio(louvor), enderecoDoMinisterio(louvor, lista)]) {
    expect(findMinisterioBySlug(lista, endereco)).toBeUndefined();
  }
});
