/*
 * Checks which stored links reach the opener and in what form, and which site a link is said to
 * lead to. The opener is a mock that reports success, so a false result comes from `abrirFora`
 * itself.
 */
import { abrirFora, siteDoLink } from '@/design/abrir-fora';
import { abrirEndereco } from '@/platform/open-url';

jest.mock('@/platform/open-url', () => ({ abrirEndereco: jest.fn(async () => true) }));

test.each([
  [' https://a.br/x ', 'https://a.br/x'],
  ['HTTP://a.br', 'HTTP://a.br'],
  ['//a.br/x', 'https://a.br/x'],
  ['www.a.br/?u=javascript:x', 'https://www.a.br/?u=javascript:x'],
  ['spotify:track:1', 'spotify:track:1'],
  ['tel:+5511', 'tel:+5511'],
  ['javascript:alert(1)', undefined],
  ['JavaScript:alert(1)', undefined],
  ['\tdata:text/html,x', undefined],
  ['intent://x#Intent;end', undefined],
  ['file:///x', undefined],
  [' / ', undefined],
])('"%s" opens %s', async (link, aberto) => {
  // The rows share one mock, so without this the calls of earlier rows would be counted.
  jest.mocked(abrirEndereco).mockClear();
  await expect(abrirFora(link)).resolves.toBe(aberto !== undefined);
  // A refused link must not reach the opener at all. ' / ' is refused because nothing is left once
  // spaces and slashes are gone.
  expect(jest.mocked(abrirEndereco).mock.calls).toEqual(aberto ? [[aberto]] : []);
});

test.each([
  ['HTTPS://www.letras.example/canto?x=1', 'letras.example'],
  ['letras.example:8080#a@b', 'letras.example:8080'],
  ['https://banco.example@outro.example', 'outro.example'],
  ['https://www.banco.example:x@www.outro.example/banco.example', 'outro.example'],
  ['//banco.example@outro.example', 'outro.example'],
  // A browser reads "\\" as "/".
  ['https://outro.example\\@banco.example', 'outro.example'],
  ['/', '/'],
])('"%s" is a link to %s', (link, site) => {
  expect(siteDoLink(link)).toBe(site);
});
