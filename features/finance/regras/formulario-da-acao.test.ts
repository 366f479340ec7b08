/*
 * Plays through what somebody does in the form of an action and checks both the amount shown and
 * the amount saved. Gestures are applied in turn to a typed state by `depoisDe`, and
 * `dadosDigitados` then yields the record to compare. Much of it guards `repartido`, the whole
 * amount kept beside a rounded instalment, so that switching or retyping doesn't change what a
 * participant owes.
 */
import type { DadosDaAcao } from '@/features/finance/registros';
import {
  type AcaoDigitada,
  acaoDigitada,
  comTantasParcelas,
  dadosDigitados,
  descreverParcelas,
  noModo,
  pagandoAssim,
  terminaDepoisDoEvento,
} from '@/features/finance/regras/formulario-da-acao';

/**
 * The current month for the form; a new action therefore starts its instalments in 2027-04.
 */
const MES = '2027-03';
const nova = acaoDigitada(undefined, MES);

const acampamento: DadosDaAcao = {
  nome: 'Acampamento',
  modo: 'inscricao',
  valorPorParticipanteCentavos: 10000,
  parcelas: 3,
  primeiraParcela: '2027-02',
};
const semParcelas = { ...acampamento, parcelas: undefined, primeiraParcela: undefined };

/**
 * A gesture gets the state as it stands and returns just the fields it changes.
 */
type Gesto = (digitada: AcaoDigitada) => Partial<AcaoDigitada>;
const digitar =
  (mudancas: Partial<AcaoDigitada>): Gesto =>
  () =>
    mudancas;
/**
 * Typing an amount drops `repartido`; if it stayed, the old whole amount would be saved instead of
 * the new one.
 */
const valor = (texto: string) => digitar({ valor: texto, repartido: undefined });
const tantas =
  (texto: string): Gesto =>
  (digitada) =>
    comTantasParcelas(digitada, texto);
const emParcelas: Gesto = (digitada) => pagandoAssim(digitada, 'parcelas');
const noTempoDeCadaUm: Gesto = (digitada) => pagandoAssim(digitada, 'livre');

/**
 * Works on a copy, so the shared `nova` stays untouched, and each gesture sees what the earlier
 * ones left.
 */
function depoisDe(inicio: AcaoDigitada, gestos: readonly Gesto[]) {
  const digitada = { ...inicio };
  for (const gesto of gestos) Object.assign(digitada, gesto(digitada));
  return digitada;
}

// The last two columns are the field's text and the centavos saved. An action saved in 3 keeps its
// 10000 for that count only, so 4 gives 4 × 3333 = 13332. A whole amount just split has no fixed
// count, so going from 10 to 3 shares 10000 out anew as 33,33.
test.each<[string, DadosDaAcao | undefined, Gesto[], string, number | undefined]>([
  ['renamed, it costs what it did', acampamento, [digitar({ nome: 'Retiro' })], '33,33', 10000],
  ['so it does with its count retyped', acampamento, [tantas(''), tantas('3')], '33,33', 10000],
  ['another count of the same instalment', acampamento, [tantas('4')], '33,33', 13332],
  ['another instalment', acampamento, [valor('50')], '50', 15000],
  ['paid at once from now on', acampamento, [noTempoDeCadaUm], '100,00', 10000],
  ['in instalments from now on', semParcelas, [emParcelas], '10,00', 10000],
  ['in other ones', semParcelas, [emParcelas, tantas(''), tantas('3')], '33,33', 10000],
  ['there and back', semParcelas, [emParcelas, tantas('3'), noTempoDeCadaUm], '100,00', 10000],
  [
    'without a value, as it was',
    { ...semParcelas, valorPorParticipanteCentavos: undefined },
    [],
    '',
    undefined,
  ],
  ['a new one', undefined, [emParcelas, valor('50,00')], '50,00', 50000],
])('what a participant pays: %s', (_, editando, gestos, mostrado, centavos) => {
  const digitada = depoisDe(acaoDigitada(editando, MES), gestos);
  expect(digitada.valor).toBe(mostrado);
  expect(dadosDigitados(digitada, false).valorPorParticipanteCentavos).toBe(centavos);
});

test('each kind of action is saved with its own fields', () => {
  const digitada = { ...nova, nome: ' Bazar ', descricao: ' ', valor: '50' };
  const comuns = { nome: 'Bazar', encerrada: false };
  // `toEqual` ignores keys that are undefined, so the fields that don't belong to this kind
  // needn't be listed.
  expect(dadosDigitados(digitada, false)).toEqual({
    ...comuns,
    modo: 'inscricao',
    valorPorParticipanteCentavos: 5000,
  });
  // The value is now one instalment: 5000 times the 10 that a new form starts with.
  expect(dadosDigitados({ ...digitada, como: 'parcelas' }, false)).toEqual({
    ...comuns,
    modo: 'inscricao',
    valorPorParticipanteCentavos: 50000,
    parcelas: 10,
    primeiraParcela: '2027-04',
  });
  // Its instalments were chosen before it became a fund-raising.
  const campanha = { ...digitada, como: 'parcelas', modo: 'arrecadacao' } as const;
  // A goal isn't multiplied, although `como` still says instalments: "50" is saved as 5000.
  expect(dadosDigitados(campanha, false)).toEqual({
    ...comuns,
    modo: 'arrecadacao',
    metaCentavos: 5000,
  });
});

test('a sign-up in instalments that becomes a fund-raising keeps its whole amount, and its instalments for the way back', () => {
  // The 300 becomes 10 instalments of 30,00, and turning it into a goal brings back 300,00.
  const digitada = depoisDe(nova, [
    valor('300'),
    emParcelas,
    (antes) => noModo(antes, 'arrecadacao'),
  ]);
  expect(digitada.valor).toBe('300,00');
  expect(dadosDigitados(digitada, false)).toMatchObject({ metaCentavos: 30000 });

  const deVolta = depoisDe(digitada, [(antes) => noModo(antes, 'inscricao')]);
  expect(deVolta.valor).toBe('30,00');
  expect(dadosDigitados(deVolta, false)).toMatchObject({
    valorPorParticipanteCentavos: 30000,
    parcelas: 10,
  });
});

test('the instalments in words, and whether they end after the event', () => {
  const digitada = { ...nova, como: 'parcelas', valor: '50' } as const;
  expect(descreverParcelas(digitada)).toBe(
    '10 × R$ 50,00 = R$ 500,00 por participante, de abr/2027 a jan/2028.',
  );
  expect(descreverParcelas({ ...digitada, valor: '0' })).toBe('De abr/2027 a jan/2028.');
  // Empty, outside 2 to 36, or not a whole number: nothing is described.
  for (const parcelas of ['', '0', '1', '37', '2,5']) {
    expect(descreverParcelas({ ...digitada, parcelas })).toBeUndefined();
  }
  // Without an event date the answer is false. The last instalment falls in 2028-01, and since
  // months alone are compared, an event on the first day of that month isn't passed.
  expect(terminaDepoisDoEvento(digitada)).toBe(false);
  expect(terminaDepoisDoEvento({ ...digitada, data: '2027-12-31' })).toBe(true);
  expect(terminaDepoisDoEvento({ ...digitada, data: '2028-01-01' })).toBe(false);
});
