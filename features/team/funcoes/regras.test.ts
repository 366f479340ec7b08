/*
 * Tables of cases for the rules on roles that need no church: renumbering after a move, checking a
 * name and choosing the badge.
 */
import type { FuncaoDoMinisterio } from '@/features/team/equipe/dados';
import {
  erroDoNomeDaFuncao,
  marcaDaFuncao,
  reordenarFuncoes,
} from '@/features/team/funcoes/regras';

/**
 * Takes up to three numbers, for A, B and C; the list keeps that sequence whatever the numbers
 * are.
 */
const funcoes = (...ordens: number[]): FuncaoDoMinisterio[] =>
  ordens.map((ordem, i) => ({
    id: 'ABC'[i] ?? '',
    nome: ['Música', 'Som', 'Luz'][i] ?? '',
    ordem,
    quantidadePadrao: 1,
    pessoasCount: 0,
  }));

test.each([
  ['up', [0, 1, 2], 'B', -1, { B: 0, A: 1 }],
  ['down', [0, 1, 2], 'B', 1, { C: 1, B: 2 }],
  ['up, with gaps in the stored order', [5, 6, 7], 'B', -1, { B: 0, A: 1, C: 2 }],
  ['up from the first place', [0, 1, 2], 'A', -1, {}],
  ['down from the last place', [0, 1, 2], 'C', 1, {}],
  ['nowhere, being there already', [0, 1, 2], 'B', 0, {}],
] as const)('a role goes %s', (_como, ordens, id, passo, mudam) => {
  // With 5, 6, 7 stored and B moved up, the places become B 0, A 1, C 2: C is renumbered although
  // it stays third.
  const mudadas = reordenarFuncoes(funcoes(...ordens), id, passo);
  expect(Object.fromEntries(mudadas.map((funcao) => [funcao.id, funcao.ordem]))).toEqual(mudam);
});

test.each([
  ['  ', undefined, 'Dê um nome à função.'],
  [' musica ', undefined, 'Já existe a função Música.'],
  ['Musica', 'A', null],
  ['x'.repeat(40), undefined, null],
  ['x'.repeat(41), undefined, 'Use até 40 letras.'],
])('a role called "%s"', (nome, propria, erro) => {
  // Accents, case and outer spaces don't make a name different, and 40 characters still pass.
  expect(erroDoNomeDaFuncao(nome, funcoes(0, 1, 2), propria)).toBe(erro);
});

test('a role without an emoji is marked by its first letter', () => {
  expect(marcaDaFuncao({ nome: ' órgão' })).toBe('Ó');
  expect(marcaDaFuncao({ nome: ' ' })).toBe('•');
});
