/*
 * Checks the rules for a schedule's draft, its repetition and its people by calling the functions
 * directly, without cache or network. Drafts come from one helper that starts from the empty
 * ministry draft, so each row names only the fields it is about. Expected messages stand in full,
 * so a new wording in the form fails here too.
 */
import type { VoluntarioDoMes } from '@/core/data/schedule-months';
import {
  equipeFiltrada,
  funcoesDisponiveis,
  participantesPorFuncao,
  trocarFuncao,
} from '@/features/schedule-building/formulario/participantes';
import {
  errosDoRascunho,
  pedidoDoRascunho,
  type RascunhoDaEscala,
  rascunhoSoDoMinisterio,
} from '@/features/schedule-building/formulario/rascunho';
import {
  datasDaRepeticao,
  type RepeticaoDaEscala,
  resumoDaRepeticao,
} from '@/features/schedule-building/formulario/repeticao';

const rascunho = (mudancas: Partial<RascunhoDaEscala>): RascunhoDaEscala => ({
  ...rascunhoSoDoMinisterio('2027-01-05'),
  nome: 'Ensaio',
  ...mudancas,
});

// Without an end a series reaches twelve weeks or three months on: 13 weekly dates, 7 fortnightly,
// 4 monthly. Weekly from 1 January to 1 July gives 26; one day more would make a 27th, and then
// there are none at all, rather than the first 26. A day that doesn't exist gives none either.
test.each<[RepeticaoDaEscala, string, string | undefined, number, string | undefined]>([
  ['nao', '2027-01-05', undefined, 1, '2027-01-05'],
  ['semanal', '2027-01-05', undefined, 13, '2027-03-30'],
  ['quinzenal', '2027-01-05', undefined, 7, '2027-03-30'],
  ['mensal', '2027-01-31', undefined, 4, '2027-04-30'],
  ['mensal', '2027-11-30', undefined, 4, '2028-02-29'],
  ['semanal', '2027-01-01', '2027-07-01', 26, '2027-06-25'],
  ['semanal', '2027-01-01', '2027-07-02', 0, undefined],
  ['quinzenal', '2027-01-01', '2027-12-31', 0, undefined],
  ['semanal', '2027-01-05', '2027-01-05', 1, '2027-01-05'],
  ['semanal', '2027-01-05', '2027-01-04', 0, undefined],
  ['semanal', '2027-02-30', undefined, 0, undefined],
])('%s from %s to %s makes %i schedules', (repetir, inicio, ate, quantas, ultima) => {
  const datas = datasDaRepeticao(inicio, repetir, ate);
  expect([datas.length, datas.at(-1)]).toEqual([quantas, ultima]);
});

// Stepping on from the date before would stay on the 28th after February; here March gets its 31st
// back.
test('each month of a series is reckoned from its start', () => {
  expect(datasDaRepeticao('2027-01-31', 'mensal')).toEqual([
    '2027-01-31',
    '2027-02-28',
    '2027-03-31',
    '2027-04-30',
  ]);
});

test.each<[Partial<RascunhoDaEscala>, string | undefined]>([
  [{ repetir: 'nao' }, undefined],
  [{ repetir: 'semanal' }, 'Cria 13 escalas, até 30/03. Cada uma se edita sozinha.'],
  [{ repetir: 'semanal', repetirAte: '2027-01-11' }, 'Só cabe uma data até o fim escolhido.'],
  [{ repetir: 'semanal', data: '' }, undefined],
])('a repetition in words: %o', (mudancas, texto) => {
  expect(resumoDaRepeticao(rascunho(mudancas))).toBe(texto);
});

/**
 * The limit is written out here, though the code fills it in, so a new limit must be changed in
 * both.
 */
const MUITAS = 'No máximo 26 repetições de uma vez. Escolha uma data final mais perto.';

// The 80 letters between spaces pass, as lengths are taken after trimming. Without a date the
// repetition isn't judged, so the third row gets two errors and not three.
test.each<[Partial<RascunhoDaEscala>, Record<string, string>]>([
  [{ nome: ` ${'a'.repeat(80)} `, hora: '' }, {}],
  [{ nome: 'a'.repeat(81) }, { nome: 'O título pode ter até 80 caracteres.' }],
  [
    { nome: ' ', data: '', repetir: 'semanal' },
    { nome: 'Dê um título à escala (ex.: Ensaio, Reunião).', data: 'Informe a data.' },
  ],
  [{ hora: '24:00' }, { hora: 'Hora inválida.' }],
  [{ hora: '7:30' }, { hora: 'Hora inválida.' }],
  [{ local: 'a'.repeat(121) }, { local: 'O local pode ter até 120 caracteres.' }],
  [
    { observacoes: 'a'.repeat(501) },
    { observacoes: 'As observações podem ter até 500 caracteres.' },
  ],
  [
    { repetir: 'semanal', repetirAte: '2027-01-04' },
    { repetir: 'A repetição termina antes de começar.' },
  ],
  [{ repetir: 'semanal', repetirAte: '2027-12-01' }, { repetir: MUITAS }],
])('a schedule of the ministry’s own with %o', (mudancas, erros) => {
  expect(errosDoRascunho(rascunho(mudancas), 'ministerio', true)).toEqual(erros);
});

test('a service needs somebody to be published, and no title; what is there repeats no more', () => {
  const vazia = rascunho({ nome: '' });
  expect(errosDoRascunho(vazia, 'culto', true)).toEqual({
    itens: 'Escale ao menos uma pessoa antes de publicar.',
  });
  expect(errosDoRascunho({ ...vazia, publicar: false }, 'culto', true)).toEqual({});
  // Weekly to 1 December would be 48 dates, too many for a new schedule; `nova: false` lets it
  // pass and leaves the repetition out of the request.
  const longa = rascunho({ repetir: 'semanal', repetirAte: '2027-12-01' });
  expect(errosDoRascunho(longa, 'ministerio', false)).toEqual({});
  expect(pedidoDoRascunho(longa, 'ministerio', { nova: false })).not.toHaveProperty('repetir');
});

const pessoa = (pessoaId: string, nome: string, ...funcoes: string[]) =>
  ({ pessoaId, nome, funcoes }) as VoluntarioDoMes;
const EQUIPE = [
  pessoa('c', 'Caio', 'Violão'),
  pessoa('a', 'Ágata', ' vocal ', 'Teclado'),
  pessoa('b', 'Bia', ''),
];

test('roles are offered once, as the service writes them, and found without accents', () => {
  const postos = [
    { funcao: 'Vocal', quantidade: 2 },
    { funcao: 'Baixo', quantidade: 1 },
  ];
  expect(funcoesDisponiveis(EQUIPE, { postos })).toEqual(['Vocal', 'Baixo', 'Violão', 'Teclado']);
  const achados = (busca: string) => equipeFiltrada(EQUIPE, busca).map(({ nome }) => nome);
  // A lone space finds everybody, and Ágata comes first, where a plain comparison of characters
  // would put her last.
  expect(achados(' ')).toEqual(['Ágata', 'Bia', 'Caio']);
  expect(achados('VIOLAO')).toEqual(['Caio']);
  expect(achados('agata')).toEqual(['Ágata']);
});

test('a change of role touches one place, whatever else the person does', () => {
  // Kept in a variable because `trocarFuncao` finds the place by identity: an equal copy would
  // match nothing.
  const vocal = { pessoaId: 'a', funcao: 'vocal' };
  const itens = [vocal, { pessoaId: 'c', funcao: 'Violão' }, { pessoaId: 'a', funcao: 'Teclado' }];
  const nomeDe = (id: string) => EQUIPE.find(({ pessoaId }) => pessoaId === id)?.nome ?? '';
  expect(trocarFuncao(itens, vocal, 'Baixo').map(({ funcao }) => funcao)).toEqual([
    'Baixo',
    'Violão',
    'Teclado',
  ]);
  // She has Teclado already, so the changed place goes away instead of doubling it.
  expect(trocarFuncao(itens, vocal, 'teclado')).toEqual(itens.slice(1));
  // Baixo has nobody and gets no group. The heading is written as in the order given, while the
  // item keeps its own `vocal`.
  expect(participantesPorFuncao(itens, ['Vocal', 'Baixo'], nomeDe)).toEqual([
    { funcao: 'Vocal', pessoas: [vocal] },
    { funcao: 'Violão', pessoas: [itens[1]] },
    { funcao: 'Teclado', pessoas: [itens[2]] },
  ]);
});
