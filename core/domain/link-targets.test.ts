/*
 * Sends a table of typed links through both functions and holds them to one rule: a text that
 * isn't blank gets a problem message exactly when it has no destination. Blank text breaks that
 * rule, so it has its own test.
 */
import { destinoDoLink, problemaDoLink } from '@/core/domain/link-targets';

/**
 * The slash counts towards the length, so 500 is the longest link still accepted.
 */
const comTamanho = (tamanho: number) => `/${'a'.repeat(tamanho - 1)}`;

test.each([
  ['  /app/agenda  ', { tipo: 'app', caminho: '/app/agenda' }],
  ['/app?x=1#y', { tipo: 'app', caminho: '/app?x=1#y' }],
  ['HTTPS://Site.Exemplo', { tipo: 'externo', url: 'https://site.exemplo/' }],
  ['http://exemplo.com/a b', { tipo: 'externo', url: 'http://exemplo.com/a%20b' }],
  [comTamanho(500), { tipo: 'app', caminho: comTamanho(500) }],
  [comTamanho(501), undefined],
  ['//exemplo.com', undefined],
  ['/\\exemplo.com', undefined],
  ['exemplo.com/agenda', undefined],
  ['mailto:ana@exemplo.com', undefined],
  ['javascript:alert(1)', undefined],
  ['orvu://retorno', undefined],
])('%s', (link, destino) => {
  expect(destinoDoLink(link)).toEqual(destino);
  expect(problemaDoLink(link) === undefined).toBe(destino !== undefined);
});

test('an empty link is nowhere to go, and no problem in a form', () => {
  expect(destinoDoLink('   ')).toBeUndefined();
  expect(problemaDoLink('   ')).toBeUndefined();
});
