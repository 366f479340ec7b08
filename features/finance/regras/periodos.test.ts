/*
 * Checks how accountability periods are found, walked, changed and named, which closed version
 * stands for a period, and the sentence that sums one up. Days are fixed and today is passed in,
 * so the results don't depend on the clock. Labels are compared as whole texts, accents and
 * capitals included.
 */
import { fraseDoPeriodo } from '@/features/finance/regras/frase-do-periodo';
import {
  andar,
  doPeriodo,
  fechadaDoPeriodo,
  mudarTipoDoPeriodo,
  periodoEntre,
  periodoQueContem,
  umaPorPeriodo,
} from '@/features/finance/regras/periodos';

// February 2024 ends on the 29th, so a fixed length of month would fail here. The other days lie
// at the edge or in the middle of their period, and each must give the same whole months.
test.each([
  ['mes', '2024-02-10', '2024-02-01', '2024-02-29', 'Fevereiro de 2024', 'de fevereiro'],
  [
    'trimestre',
    '2025-05-31',
    '2025-04-01',
    '2025-06-30',
    '2º trimestre de 2025',
    'do 2º trimestre de 2025',
  ],
  [
    'semestre',
    '2025-07-01',
    '2025-07-01',
    '2025-12-31',
    '2º semestre de 2025',
    'do 2º semestre de 2025',
  ],
  ['ano', '2024-02-10', '2024-01-01', '2024-12-31', '2024', 'de 2024'],
] as const)('the %s of %s', (tipo, dia, de, ate, rotulo, complemento) => {
  const periodo = periodoQueContem(tipo, dia);
  expect(periodo).toEqual({ tipo, de, ate, rotulo });
  expect(doPeriodo(periodo)).toBe(complemento);
});

test('periods are walked over the turn of the year, two chosen days are not', () => {
  // One step from the fourth quarter of 2024 must change the year as well.
  expect(andar(periodoQueContem('trimestre', '2024-11-03'), 1).rotulo).toBe('1º trimestre de 2025');
  expect(andar(periodoQueContem('mes', '2025-01-31'), -1).rotulo).toBe('Dezembro de 2024');
  const datas = periodoEntre('2025-02-15', '2025-01-01');
  expect(datas).toMatchObject({ de: '2025-01-01', rotulo: '01/01/2025 a 15/02/2025' });
  // `toBe` asks for the very same object, not an equal one.
  expect(andar(datas, 3)).toBe(datas);
});

test('another kind of period keeps to the days that were looked at, and to the past', () => {
  const marco = periodoQueContem('mes', '2025-03-01');
  // March 2025 ended before today, so its own year is chosen and not 2026.
  expect(mudarTipoDoPeriodo(marco, 'ano', '2026-02-01').rotulo).toBe('2025');
  const futuro = periodoQueContem('mes', '2026-11-01');
  // November 2026 is still to come, so today's quarter takes its place.
  expect(mudarTipoDoPeriodo(futuro, 'trimestre', '2026-02-01').rotulo).toBe('1º trimestre de 2026');
});

test('of several versions of a period the first one listed was presented', () => {
  const versao = (id: string, de: string) => ({
    id,
    rotulo: '',
    de,
    ate: '2025-03-31',
    criadoEm: '',
  });
  // "c" and "a" cover the same days, and "c" stands first. "b" ends on the same day but begins
  // earlier, so it is a period of its own.
  const guardadas = [
    versao('c', '2025-03-01'),
    versao('b', '2025-01-01'),
    versao('a', '2025-03-01'),
  ];
  expect(umaPorPeriodo(guardadas).map(({ id }) => id)).toEqual(['c', 'b']);
  // Any day of March will do, since the period found from it has the first and last day that are
  // compared.
  expect(fechadaDoPeriodo(guardadas, periodoQueContem('mes', '2025-03-09'))?.id).toBe('c');
});

// A negative origin keeps its place in the sentence, worded as "a menos" with the amount shown
// without its sign.
test('the sentence of a period tells what came back, too', () => {
  expect(
    fraseDoPeriodo(
      [
        { origem: 'mensalidade', centavos: 30000 },
        { origem: 'avulso', centavos: -8000 },
      ],
      [{ categoria: 'alimentacao', acaoNome: 'Retiro', centavos: 12000 }],
    ),
  ).toBe(
    'Entraram R$ 300,00 de mensalidades e R$ 80,00 a menos de ofertas. Saíram R$ 120,00 com alimentação do Retiro.',
  );
  expect(fraseDoPeriodo([{ origem: 'acao', centavos: 100 }], [])).toBe(
    'Entraram R$ 1,00 do ação. Nada saiu.',
  );
  // With both lists empty, one sentence replaces the two about what came in and went out.
  expect(fraseDoPeriodo([], [])).toBe('Nada entrou nem saiu neste período.');
});
