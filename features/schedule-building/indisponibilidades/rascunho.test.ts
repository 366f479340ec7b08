/*
 * Pins down the rules of the unavailability draft: how dates correct each other, which error
 * belongs to which field, and the exact Portuguese sentences before and after recording. A shared
 * base draft is varied case by case, and today is passed in as a fixed day, so no result depends
 * on the clock.
 */
import {
  errosDaNova,
  mensagemDoRegistro,
  mudarFim,
  mudarInicio,
  novaVazia,
  preenchida,
  type RascunhoDaIndisponibilidade,
  textoDaPrevia,
} from '@/features/schedule-building/indisponibilidades/rascunho';

const HOJE = '2025-03-10';

/**
 * Valid as it stands: a period of one day, two days after HOJE. Each case overrides only what it
 * is about.
 */
const rascunho = (dados: Partial<RascunhoDaIndisponibilidade> = {}) => ({
  ...novaVazia('ana'),
  de: '2025-03-12',
  ...dados,
});

const vocal = { data: '2025-03-16', hora: '19:00', funcao: 'Vocal' };
const noKids = { data: '2025-03-19', funcao: 'Auxiliar', outroMinisterio: 'Kids' };

// With the end on the 14th, a start on the 15th empties it and a start on the 13th keeps it. An
// end on the 11th is raised to the start, the 12th.
test('the last day never lies before the first', () => {
  const r = rascunho({ ate: '2025-03-14' });
  expect(mudarInicio(r, '2025-03-15').ate).toBe('');
  expect(mudarInicio(r, '2025-03-13').ate).toBe('2025-03-14');
  expect(mudarFim(r, '2025-03-11').ate).toBe('2025-03-12');
});

test.each([
  [{}, {}],
  [{ pessoaId: '' }, { pessoaId: 'Escolha a pessoa.' }],
  [{ de: '' }, { de: 'Escolha as datas.' }],
  [{ tipo: 'fixa' as const }, { de: 'Escolha o dia da semana.' }],
  [{ tipo: 'fixa' as const, dia: 0 }, {}],
  [{ ate: '2025-03-11' }, { de: 'A data final vem antes da inicial.' }],
  [{ de: '2025-03-08', ate: '2025-03-09' }, { de: 'Esse período já passou.' }],
  [{ de: '2025-03-08', ate: HOJE }, {}],
  [{ motivo: ` ${'x'.repeat(280)} ` }, {}],
  [{ motivo: 'x'.repeat(281) }, { motivo: 'O motivo pode ter até 280 caracteres.' }],
  [{ obs: 'x'.repeat(501) }, { obs: 'A observação pode ter até 500 caracteres.' }],
])('%o may be recorded unless %o', (dados, erros) => {
  // toEqual ignores keys whose value is undefined, so `{}` here means that no field has an error.
  expect(errosDaNova(rascunho(dados), HOJE)).toEqual(erros);
});

// An end date alone or a reason of blanks does not count, but Sunday, which is 0, does.
test('only what somebody has filled in can be cleared', () => {
  expect(preenchida(novaVazia())).toBe(false);
  expect(preenchida({ ...novaVazia(), ate: HOJE, motivo: ' ' })).toBe(false);
  expect(preenchida({ ...novaVazia(), dia: 0 })).toBe(true);
});

// Schedules and places are counted apart: two functions at one service give "1 escala" but "os
// postos". 7 February and 7 March 2027 are both shown as a Sunday the 7th and must still count as
// two.
test.each([
  [rascunho(), [], 'Ana indisponível em 12 mar.'],
  [
    rascunho({ ate: '2025-03-14' }),
    [vocal],
    'Ana indisponível de 12 mar a 14 mar. Saiu de 1 escala e o posto ficou vago.',
  ],
  [
    rascunho({ tipo: 'fixa', dia: 3 }),
    [vocal, noKids],
    'Ana indisponível toda quarta. Saiu de 2 escalas e os postos ficaram vagos.',
  ],
  [
    rascunho(),
    [vocal, { ...vocal, funcao: 'Teclado' }],
    'Ana indisponível em 12 mar. Saiu de 1 escala e os postos ficaram vagos.',
  ],
  [
    rascunho({ tipo: 'fixa', dia: 0 }),
    [
      { ...vocal, data: '2027-02-07' },
      { ...vocal, data: '2027-03-07' },
    ],
    'Ana indisponível toda domingo. Saiu de 2 escalas e os postos ficaram vagos.',
  ],
])('what was recorded, in a sentence', (r, saidas, texto) => {
  expect(mensagemDoRegistro('Ana Souza', r, saidas)).toBe(texto);
});

test('what a registration would touch, before it is made', () => {
  expect(textoDaPrevia('Ana Souza', { cultos: 0, escalas: [] })).toEqual({
    titulo: 'Ana fica indisponível em nenhum culto.',
    alerta: false,
  });
  expect(textoDaPrevia('Ana Souza', { cultos: 1, escalas: [] }).detalhe).toBe(
    'Ninguém poderá escalar Ana nesses cultos.',
  );
  // One place has no ministry and the other no hour; either is left out without a stray space or
  // empty brackets.
  expect(textoDaPrevia('Ana Souza', { cultos: 2, escalas: [vocal, noKids] })).toEqual({
    titulo: 'Ana fica indisponível em 2 cultos.',
    alerta: true,
    detalhe:
      'Está na escala de Dom 16 19:00, Qua 19 (Kids). Ao registrar, sai dessas escalas e os postos ficam vagos para você escolher outra pessoa.',
  });
});
