/*
 * Checks the wording and sums with which instalments and monthly dues are paid, each case with
 * small lists built on the spot. One helper builds instalments of which the first may be partly
 * paid, another builds single months with a situation and what they lack. The instalments all
 * carry the same `situacao`, since the functions tested here go by amounts and months instead.
 * Expected values are written out in full, so a change of wording or rounding shows up here.
 */
import { somarMeses } from '@/core/domain/meses';
import type { MesDaPessoa, Parcela, SituacaoDoMes } from '@/features/finance/registros';
import { descreverParcelamento, porcento } from '@/features/finance/regras/acoes';
import {
  anoDoCredito,
  contaDoPagamento,
  janelaDoPagamento,
  mesesDoAtalho,
} from '@/features/finance/regras/mensalidades';
import { atalhosDeParcelas, fraseDaCobertura } from '@/features/finance/regras/parcelas';

/** Of 50,00 each, from January 2025 on; `pago` is what the first one has. */
const parcelas = (quantas: number, pago = 0): Parcela[] =>
  Array.from({ length: quantas }, (_, antes) => ({
    numero: antes + 1,
    mes: somarMeses('2025-01', antes),
    valorCentavos: 5000,
    pagoCentavos: antes === 0 ? pago : 0,
    situacao: 'aberta',
  }));

// The first instalment already has 20,00, so it lacks 30,00: of 120,00, 80,00 settle two and 40,00
// go to the third.
test.each([
  [12000, 'Quita da 1ª à 2ª (jan/2025–fev/2025), e R$ 40,00 da 3ª (mar/2025).'],
  [15000, 'Quita da 1ª à 3ª (jan/2025–mar/2025) — 1 adiantada, e R$ 20,00 da 4ª (abr/2025).'],
  [2000, 'Paga R$ 20,00 da 1ª (jan/2025).'],
  [3000, 'Quita a 1ª (jan/2025).'],
  [0, undefined],
])('%i centavos: %s', (centavos, frase) => {
  // With February as the current month, a settled March counts as paid ahead, while January and
  // February don't.
  expect(fraseDaCobertura(parcelas(4, 2000), centavos, '2025-02')).toBe(frase);
});

// Ten instalments in March have three overdue, so one more makes 4 × 50,00 = 200,00. With two in
// January, one more would already be all of them, so just the full settlement follows the overdue
// one.
test.each([
  [
    10,
    '2025-03',
    'As 3 vencidas 150, + 1 adiantada 200, + 2 adiantadas 250, + 4 adiantadas 350, Quitar tudo (10) 500',
  ],
  [10, '2024-12', '1 parcela 50, 2 parcelas 100, 4 parcelas 200, Quitar tudo (10) 500'],
  [2, '2025-01', 'A vencida 50, Quitar tudo (2) 100'],
  [1, '2024-12', 'Quitar tudo (1) 50'],
  [0, '2025-01', ''],
])('shortcuts for %i instalments in %s', (quantas, mesAtual, atalhos) => {
  const lista = atalhosDeParcelas(parcelas(quantas), mesAtual);
  expect(lista.map(({ rotulo, centavos }) => `${rotulo} ${centavos / 100}`).join(', ')).toBe(
    atalhos,
  );
});

/**
 * Months that cost nothing more, paid or exempt, must be given 0 here, or they would count as
 * lacking 30,00.
 */
const mes = (nome: string, situacao: SituacaoDoMes, faltaCentavos = 3000): MesDaPessoa => ({
  mes: nome,
  situacao,
  pagoCentavos: 0,
  faltaCentavos,
});

test('a payment uses the credit of its months’ years first', () => {
  const meses = ['2025-01', '2025-02', '2025-03'].map((nome) => mes(nome, 'aberto'));
  const creditos = [
    { ano: '2025', saldoCentavos: 1000 },
    { ano: '2024', saldoCentavos: 9000 },
  ];
  // February is marked twice and out of order, yet counts once. The 90,00 of 2024 stay untouched
  // because no marked month is of that year: 6000 − 1000 = 5000 suggested, and 6000 paid leaves
  // 1000.
  expect(contaDoPagamento(meses, ['2025-02', '2025-01', '2025-02'], creditos, 6000)).toEqual({
    devido: 6000,
    creditoUsado: 1000,
    sugerido: 5000,
    sobra: 1000,
    ordenados: ['2025-01', '2025-02'],
    proximo: '2025-03',
  });
  // Without a marked month there is no surplus, even though an amount was typed.
  expect(contaDoPagamento(meses, [], creditos, 6000)).toMatchObject({ sobra: 0, ordenados: [] });
});

test('a surplus of December becomes no credit that its year can’t use any more', () => {
  const meses = [mes('2027-11', 'pago', 0), mes('2027-12', 'aberto'), mes('2028-01', 'futuro')];
  // November is paid and the list reaches into 2028, so nothing of 2027 is left to pay.
  expect(anoDoCredito(meses, ['2027-12'])).toBeUndefined();
  expect(anoDoCredito([mes('2027-11', 'aberto'), ...meses.slice(1)], ['2027-12'])).toBe('2027');
  // The list ends in January 2028, before that year's December, so the year still counts as open.
  expect(anoDoCredito(meses, ['2028-01'])).toBe('2028');
});

test('the shortcuts choose payable months only', () => {
  const meses = [
    mes('2025-01', 'pago', 0),
    mes('2025-02', 'parcial'),
    mes('2025-03', 'aberto'),
    mes('2025-04', 'isento', 0),
    mes('2025-05', 'parcial'),
    mes('2025-06', 'futuro'),
  ];
  // May is partly paid but lies after the current month, so it isn't in arrears.
  expect(mesesDoAtalho(meses, 'atrasados', '2025-03')).toEqual(['2025-02', '2025-03']);
  // A number counts payable months, passing over the paid January and the exempt April.
  expect(mesesDoAtalho(meses, 4, '2025-03')).toEqual(['2025-02', '2025-03', '2025-05', '2025-06']);
  // An older month in arrears moves the start back; otherwise it is two months before the current
  // one.
  expect(janelaDoPagamento('2025-03', '2024-06')).toEqual({ de: '2024-06', ate: '2026-03' });
  expect(janelaDoPagamento('2025-03', undefined, '2029-05')).toEqual({
    de: '2025-01',
    ate: '2029-05',
  });
});

test('a plan in words, and a share in percent', () => {
  const acao = {
    modo: 'inscricao',
    parcelas: 10,
    primeiraParcela: '2025-01',
    valorPorParticipanteCentavos: 50000,
  } as const;
  expect(descreverParcelamento(acao)).toBe('10 × R$ 50,00, de jan/2025 a out/2025');
  // The share stops at 100, and a whole of zero gives 0 instead of a division by zero.
  expect([porcento(2, 3), porcento(150, 100), porcento(5, 0)]).toEqual([67, 100, 0]);
});
