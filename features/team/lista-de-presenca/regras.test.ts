/*
 * Checks the attendance rules from raw record to result: listaDePresencaFromDto turns the records
 * into a typed month, which then feeds the rules for marking everybody and for the month's
 * figures. Two small builders make those records, so a case states little more than its marks.
 * Days and hours are passed in as strings, so the results don't hang on when the tests run. The
 * last case is about how days are worded.
 */
import { diaComFeira, semanaEData } from '@/core/domain/datas';
import {
  comCelulas,
  cultoInicial,
  descricaoDaCelula,
  listaDePresencaFromDto,
  proximoStatus,
  resumoDaPresenca,
  statusAoTocar,
  todosPresentes,
  voltaDaCelula,
} from '@/features/team/lista-de-presenca/regras';

/**
 * A mark's place decides its service: the first goes to c1, the second to c2. [null] gives a cell
 * without a mark, while no argument at all leaves the person without cells, and the rules tell the
 * two apart.
 */
const pessoa = (nome: string, ...marcas: [status: string | null, origem?: string][]) => ({
  pessoa_id: nome,
  nome,
  celulas: marcas.map(([status, origem], indice) => ({
    evento_id: `c${indice + 1}`,
    status,
    origem,
    escalado: true,
  })),
});
/**
 * c1 has no starting hour, so the figures count it from 00:00 of its day.
 */
const lista = (...pessoas: object[]) =>
  listaDePresencaFromDto({
    mes: '2025-01',
    cultos: [
      { id: 'c1', nome: 'Culto', dia: '2025-01-05' },
      { id: 'c2', nome: 'Culto', dia: '2025-01-12', hora_inicio: '19:00' },
    ],
    pessoas,
  });

test.each([
  [
    'an automatic absence, tapped on P',
    { status: 'falta', origem: 'auto' },
    'presente',
    'presente',
    null,
  ],
  [
    'an automatic absence, tapped on F',
    { status: 'falta', origem: 'auto' },
    'falta',
    'falta',
    null,
  ],
  [
    'a check-in, tapped on P',
    { status: 'presente', origem: 'checkin' },
    'presente',
    'presente',
    null,
  ],
  [
    'the leader’s own, tapped again',
    { status: 'presente', origem: 'manual' },
    'presente',
    null,
    'presente',
  ],
  [
    'the leader’s own, changed',
    { status: 'presente', origem: 'manual' },
    'falta',
    'falta',
    'presente',
  ],
  ['no mark', {}, 'justificada', 'justificada', null],
] as const)('%s', (_quem, celula, tocado, escrito, volta) => {
  expect(statusAoTocar(celula, tocado)).toBe(escrito);
  // Just a manual mark is worth writing back; after an automatic one or a check-in, null is what
  // undoes the leader's.
  expect(voltaDaCelula(celula)).toBe(volta);
});

test('who goes through the marks one by one comes back to none', () => {
  const todos = [undefined, 'presente', 'falta', 'justificada'] as const;
  expect(todos.map((status) => proximoStatus({ status }))).toEqual([
    'presente',
    'falta',
    'justificada',
    null,
  ]);
});

test('the list opens on today’s service, else on the last one, else on the next', () => {
  const { cultos } = lista();
  // On the 11th there is no service, so c1 of the 5th is taken as the last one; on the 1st none
  // has passed, and the first to come is.
  const em = (dia: string) => cultoInicial(cultos, dia);
  expect(['2025-01-01', '2025-01-05', '2025-01-11', '2025-01-20'].map(em)).toEqual([
    'c1',
    'c1',
    'c1',
    'c2',
  ]);
  expect(cultoInicial([], '2025-01-05')).toBeUndefined();
});

test('everybody present: whom it marks, and how that shows at once', () => {
  const mes = lista(
    pessoa('Ana', [null]),
    pessoa('Bia', ['falta', 'auto']),
    pessoa('Cid', ['presente']),
    pessoa('Dora'),
  );
  // Dora has no cell at c1 and Cid is present already, so neither is marked.
  const faltando = todosPresentes(mes.pessoas, 'c1').map(({ pessoaId }) => pessoaId);
  expect(faltando).toEqual(['Ana', 'Bia']);
  const depois = comCelulas(
    mes,
    'c1',
    faltando.map((pessoaId) => ({ pessoaId, status: 'presente' })),
  );
  // Three texts for four people: comCelulas changes cells but adds none, so Dora still has nothing
  // to describe.
  expect(depois.pessoas.flatMap(({ celulas }) => celulas.map(descricaoDaCelula))).toEqual([
    'Presente (marcado pela liderança)',
    'Presente (marcado pela liderança)',
    'Presente pelo check-in',
  ]);
});

test('the month in figures', () => {
  const mes = lista(
    pessoa('Zeca', ['presente'], ['presente']),
    pessoa('Ana', ['presente'], ['justificada']),
    pessoa('Bia', [null], [null]),
  );
  const as = (hora: string) => resumoDaPresenca(mes, '2025-01-12', hora);
  // Zeca has 2 of 2 and Ana 1 of 2, since a justified absence counts among the marks: 3 of 4 is
  // 75. Bia's empty cells count nowhere.
  expect(as('18:59')).toMatchObject({ cultos: 1, geral: 75, comRegistro: 2 });
  expect(as('19:00').cultos).toBe(2);
  // A missing rate sorts as -1, which puts Bia last.
  expect(as('19:00').porPessoa.map(({ nome, taxa }) => [nome, taxa])).toEqual([
    ['Zeca', 100],
    ['Ana', 50],
    ['Bia', null],
  ]);
  expect(resumoDaPresenca(lista(pessoa('Bia', [null])), '2025-01-12', '10:00').geral).toBeNull();
});

test('a day reads as the calendar has it', () => {
  expect(semanaEData('2025-01-05')).toBe('Dom 05/01');
  expect(diaComFeira('2025-01-05T22:00')).toBe('Domingo, 5 de janeiro');
  expect(diaComFeira('2025-01-06T00:00:00Z')).toBe('Segunda-feira, 6 de janeiro');
});
