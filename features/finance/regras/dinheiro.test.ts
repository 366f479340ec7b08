/*
 * Pins down how centavos become Brazilian money text and how typed text becomes centavos again.
 * The tables cover both directions, the messages a field shows and the sign of a total, and one
 * test sends amounts through `reaisDe` and `lerReais` to prove that nothing is lost.
 */
import {
  erroDoValor,
  formatarReais,
  formatarSoma,
  lerReais,
  reaisDe,
} from '@/features/finance/regras/dinheiro';

test.each([
  [0, 'R$ 0,00'],
  [5, 'R$ 0,05'],
  [123456, 'R$ 1.234,56'],
  [100_000_000, 'R$ 1.000.000,00'],
  [-150, '-R$ 1,50'],
  [-50, '-R$ 0,50'],
  [undefined, 'R$ 0,00'],
])('%p centavos are %p', (centavos, texto) => expect(formatarReais(centavos)).toBe(texto));

// Without a comma, a single dot followed by one or two digits marks the centavos, so "12.5" is
// 1250; "12.345" has three, so its dot groups thousands and gives 1234500.
test.each([
  ['170', 17000],
  [' r$ 12,3 ', 1230],
  ['R$ 1.234,56', 123456],
  ['1,', 100],
  ['12.5', 1250],
  ['12.34', 1234],
  ['12.345', 1234500],
  ['1.2.3', 12300],
  ['1.2,3', 1230],
  ['0,00', 0],
  ['1,234', undefined],
  ['1,2,3', undefined],
  [',5', undefined],
  ['-5', undefined],
  ['abc', undefined],
  // More than a number can hold to the last centavo.
  ['99999999999999', undefined],
])('"%s" reads as %p centavos', (texto, centavos) => {
  expect(lerReais(texto)).toBe(centavos);
});

// Zero stays out of the loop because it is written as an empty field, which `lerReais` can't read.
test('an amount put back into its field is read as the same', () => {
  for (const centavos of [1, 5, 100, 123456, 999_999_999]) {
    expect(lerReais(reaisDe(centavos))).toBe(centavos);
  }
  expect(reaisDe(123456)).toBe('1234,56');
  expect(reaisDe(0)).toBe('');
});

test.each([
  [' ', true, 'Informe o valor.'],
  [' ', false, undefined],
  ['1,234', false, 'Use o formato 170,00 — até dois dígitos depois da vírgula.'],
  ['0', true, 'Informe um valor maior que zero.'],
  ['0,01', true, undefined],
])('of "%s" the field says %p %p', (texto, obrigatorio, erro) => {
  expect(erroDoValor(texto, obrigatorio)).toBe(erro);
});

// A negative total flips the sign of its side, while zero keeps it.
test.each([
  [8000, 'entrada', '+ R$ 80,00'],
  [-8000, 'entrada', '− R$ 80,00'],
  [0, 'entrada', '+ R$ 0,00'],
  [5000, 'saida', '− R$ 50,00'],
  [-5000, 'saida', '+ R$ 50,00'],
  [0, 'saida', '− R$ 0,00'],
] as const)('%i centavos of the side "%s" read %s', (centavos, lado, texto) => {
  expect(formatarSoma(centavos, lado)).toBe(texto);
});
