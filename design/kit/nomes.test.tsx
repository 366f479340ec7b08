/*
 * Runs nomeCurto and iniciais over the same names, as the second builds on the first.
 */
import { iniciais, nomeCurto } from '@/design/kit/nomes';

// With one word left besides particles, the very first word stands: 'de Souza' gives 'de'.
test.each([
  ['Maria da Silva Santos', 'Maria Santos', 'MS'],
  ['bruno DOS anjos', 'bruno anjos', 'BA'],
  ['  Ana   Souza ', 'Ana Souza', 'AS'],
  ['ana', 'ana', 'A'],
  ['Maria de', 'Maria', 'M'],
  ['de Souza', 'de', 'D'],
  ['érica van Dijk', 'érica Dijk', 'ÉD'],
  ['   ', '', '?'],
  [undefined, '', '?'],
])('%s is short for %s, initials %s', (nome, curto, letras) => {
  expect(nomeCurto(nome)).toBe(curto);
  expect(iniciais(nome)).toBe(letras);
});
