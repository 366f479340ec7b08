/*
 * Checks the rules and texts for notices, meetings and repetitions by calling the functions
 * directly, with no church behind them. Today is passed in as a fixed day, so the results don't
 * depend on when the tests run. Most cases sit on either side of a limit, where a comparison that
 * is off by one would show.
 */
import { dataLonga, semanaEDataNaFrase } from '@/core/domain/datas';
import {
  normalizarPeriodo,
  periodoDoAviso,
  publicadoHa,
  situacaoDoAviso,
  validarAviso,
} from '@/features/communication/publicar/avisos/regras';
import {
  encontroEmBranco,
  mensagemDaSerie,
  perguntaDeApagar,
  separarEncontros,
  validarEncontro,
} from '@/features/communication/publicar/encontros/regras';
import {
  datasDaEscolha,
  descreverDias,
  ligarRepeticao,
  problemaDaEscolha,
} from '@/features/communication/publicar/encontros/repeticao';
import type { Encontro } from '@/features/communication/registros';

const HOJE = '2027-03-10';
/**
 * A notice that is switched on and has no period; `mais` comes last and so replaces any of these.
 */
const aviso = (mais: object = {}) => ({
  titulo: 'Ensaio',
  corpo: '',
  ativo: true,
  inicioEm: '',
  fimEm: '',
  ...mais,
});

// Both ends of a period belong to it: a notice ending today is still on air, one that ended
// yesterday is over, and one starting tomorrow is only scheduled.
test.each([
  ['No ar', 'Fica sempre', {}],
  ['No ar', 'Até 10/03', { fimEm: HOJE }],
  ['Encerrado', 'De 01/03 até 09/03', { inicioEm: '2027-03-01', fimEm: '2027-03-09' }],
  ['Agendado', 'Desde 11/03 · fica sempre', { inicioEm: '2027-03-11' }],
  ['Desligado', 'Fica sempre', { ativo: false }],
])('a notice that is "%s": %s', (rotulo, periodo, mais) => {
  expect(situacaoDoAviso(aviso(mais), HOJE).rotulo).toBe(rotulo);
  expect(periodoDoAviso(aviso(mais))).toBe(periodo);
});

// Days are counted up to 13, and 14 become two weeks. 10 January is 59 days back, which still
// makes 8 whole weeks; at 60 days the date itself is shown.
test.each([
  ['2027-03-10T23:59:00Z', 'hoje'],
  ['2027-03-09', 'ontem'],
  ['2027-02-25', 'há 13 dias'],
  ['2027-02-24', 'há 2 semanas'],
  ['2027-01-10', 'há 8 semanas'],
  ['2027-01-09', 'em 09/01'],
  ['', ''],
])('published on %s reads "%s"', (criadoEm, idade) => {
  expect(publicadoHa(criadoEm, HOJE)).toBe(idade);
});

test('a notice that nobody would ever see is refused; one that has ended may keep its last day', () => {
  // Its end is both past and before its start; the complaint about the order wins.
  const acabado = aviso({ inicioEm: HOJE, fimEm: '2027-03-09' });
  expect(validarAviso(acabado, HOJE).fimEm).toBe('O fim não pode vir antes do começo.');
  const semInicio = aviso({ fimEm: '2027-03-09' });
  expect(validarAviso(semInicio, HOJE).fimEm).toContain('já passou');
  // The third argument is the last day that the notice already had: unchanged, it is accepted
  // although it has passed.
  expect(validarAviso(semInicio, HOJE, '2027-03-09').fimEm).toBeUndefined();
  expect(validarAviso(aviso({ titulo: ` ${'a'.repeat(81)} ` }), HOJE).titulo).toBe(
    'Use até 80 letras.',
  );
  expect(normalizarPeriodo(aviso({ inicioEm: HOJE }), HOJE).inicioEm).toBe('');
});

// From 7 January to 7 April there are 90 days, so 12 more Wednesdays follow the first: 13 in all,
// the last on 1 April. From 30 November the sum gives 30 February, which turns into 2 March.
test('a repetition goes on for three months, on the weekday of the first one', () => {
  const escolha = ligarRepeticao('2026-01-07');
  expect(escolha).toEqual({ ativa: true, fim: '2026-04-07', dias: [3] });
  const datas = datasDaEscolha('2026-01-07', escolha);
  expect([datas.length, datas[0], datas.at(-1)]).toEqual([13, '2026-01-07', '2026-04-01']);
  // A day that doesn't exist rolls over.
  expect(ligarRepeticao('2024-11-30').fim).toBe('2025-03-02');
});

// 5 January 2026 is a Monday, so a period of that one day holds no Tuesday. From 1 January to 10
// April there are exactly 100 days, the most allowed; one day more is refused.
test.each([
  ['2026-01-05', '2026-01-05', [2], 'Nenhum desses dias da semana cai no período.'],
  ['2026-01-05', '2026-01-04', [1], 'O fim precisa ser depois do início.'],
  ['2026-01-05', '', [1], 'Escolha até quando repete.'],
  ['2026-01-05', '2026-02-05', [], 'Escolha ao menos um dia da semana.'],
  ['2026-01-01', '2026-04-10', [0, 1, 2, 3, 4, 5, 6], undefined],
  [
    '2026-01-01',
    '2026-04-11',
    [0, 1, 2, 3, 4, 5, 6],
    'Passa de 100 datas. Encurte o período ou tire algum dia.',
  ],
])('from %s to %s on %j: %s', (inicio, fim, dias, problema) => {
  expect(problemaDaEscolha(inicio, { ativa: true, fim, dias })).toBe(problema);
});

test.each([
  [[1, 3], 'toda segunda e quarta'],
  [[0, 3], 'todo domingo e quarta'],
  [[1, 2, 3], 'toda segunda, terça e quarta'],
  [[0, 1, 2, 3, 4, 5, 6], 'todos os dias'],
  [[], ''],
])('%j reads "%s"', (dias, texto) => expect(descreverDias(dias)).toBe(texto));

test('the texts about days, meetings to delete and series', () => {
  expect([semanaEDataNaFrase('2026-06-03'), dataLonga('2026-06-03')]).toEqual([
    'qua., 03/06',
    'quarta, 3 de junho',
  ]);
  // 2023 had no 29 February: such a day comes back as it was written.
  expect(semanaEDataNaFrase('2023-02-29')).toBe('2023-02-29');
  const encontro: Encontro = {
    ...encontroEmBranco('2026-06-03'),
    titulo: 'Ensaio',
    id: '1',
    ministerioId: 'm',
    confirmadas: 1,
  };
  expect(perguntaDeApagar(encontro, 2)).toBe(
    'Apagar Ensaio, quarta, 3 de junho às 19:30? Ele se repete: há 1 outro depois deste. 1 pessoa confirmou presença. Não dá para desfazer.',
  );
  const serie = { id: 's', repete: true, encontros: [encontro] };
  const pulados = [{ data: '2026-06-10', motivo: 'já existe' }];
  expect(mensagemDaSerie({ ...serie, pulados }, ['2026-06-03', '2026-06-10'])).toBe(
    '1 encontro criado. 1 data ficou de fora — qua., 10/06: já existe.',
  );
  // Nothing is missing from the days asked for, so the text ends after the count.
  expect(mensagemDaSerie(serie, ['2026-06-03'])).toBe('1 encontro criado.');
  const ontem = { ...encontro, id: '2', data: '2026-06-02' };
  const anteontem = { ...encontro, id: '3', data: '2026-06-01' };
  const { proximos, passados } = separarEncontros([anteontem, ontem, encontro], '2026-06-03');
  // Today's meeting counts as still to come; the past ones are turned round, with the latest
  // first.
  expect([proximos, passados]).toEqual([[encontro], [ontem, anteontem]]);
});

// Each case spoils one field of a valid meeting, and exactly that field must be reported, so a
// check that is too strict elsewhere fails too.
test.each<[string, { vagas?: string; [campo: string]: string | undefined }]>([
  ['vagas', { vagas: '0' }],
  ['vagas', { vagas: '2.5' }],
  ['mapsUrl', { mapsUrl: 'maps.example/templo' }],
  ['hora', { hora: '24:00' }],
  ['data', { data: '2024-04-31' }],
  ['titulo', { titulo: ' ' }],
])('a meeting is refused for its %s', (campo, { vagas = '', ...mais }) => {
  // `mais` comes after the title "A", or the case with a blank title would be overwritten. `vagas`
  // goes in apart, as typed text.
  const erros = validarEncontro({ ...encontroEmBranco(HOJE), titulo: 'A', ...mais }, vagas);
  const errados = Object.entries(erros).filter(([, erro]) => erro);
  expect(errados.map(([nome]) => nome)).toEqual([campo]);
});
