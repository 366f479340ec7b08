/*
 * Checks the order in which ministries are listed and what a search finds, using small objects
 * with just the fields that the two functions read.
 */
import {
  filterMinistriesBySearch,
  groupMemberMinistriesByType,
} from '@/features/ministry-shell/lista/church-order';

/**
 * Without `lider` the list of leaders is empty, not a leader with an empty name.
 */
const ministerio = (nome: string, servico = true, lider = '') => ({
  nome,
  servico,
  descricao: '',
  lideranca: lider ? [{ nome: lider }] : [],
});

test('those who serve come first, each half in the order of the church', () => {
  // Deliberately shuffled, so that the order received can't pass for the right one.
  const nomes = [
    'Zeladoria',
    'Ação social',
    'Mídia',
    'Louvor',
    'Obreiros do Louvor',
    'Ministério Infantil',
  ];
  // "Louvor da casa" matches the same pattern as "Louvor", yet `servico` false puts it behind all
  // those who serve.
  const { ordered } = groupMemberMinistriesByType([
    ministerio('Louvor da casa', false),
    ...nomes.map((nome) => ministerio(nome)),
  ]);
  expect(ordered.map(({ nome }) => nome)).toEqual([
    'Obreiros do Louvor',
    'Ministério Infantil',
    'Louvor',
    'Mídia',
    'Ação social',
    'Zeladoria',
    'Louvor da casa',
  ]);
});

test.each([
  ['  ', ['Mídia', 'Coral']],
  ['midia', ['Mídia']],
  ['CÓRAL ', ['Coral']],
  ['jose', ['Coral']],
  ['x', []],
])('searching %j', (busca, nomes) => {
  // "jose" finds "Coral" only through its leader, once the accent is gone.
  const lista = [ministerio('Mídia'), ministerio('Coral', true, 'José Lima')];
  expect(filterMinistriesBySearch(lista, busca).map(({ nome }) => nome)).toEqual(nomes);
});
