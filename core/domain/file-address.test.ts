/*
 * Checks which stored paths, web addresses and inline pictures can be shown or loaded, and that
 * other schemes and app routes give nothing.
 */
import { resolverUrlArquivo, uriDaFoto } from '@/core/domain/file-address';

test.each([
  ['/api/arquivos/ana.jpg', 'https://igreja.example/api/arquivos/ana.jpg'],
  ['https://fotos.example/ana.jpg', 'https://fotos.example/ana.jpg'],
  [`data:image/jpeg;base64,${'A'.repeat(2000)}`, `data:image/jpeg;base64,${'A'.repeat(2000)}`],
  ['data:text/html,<p>oi</p>', undefined],
  ['javascript:alert(1)', undefined],
  ['file:///data/ana.jpg', undefined],
  ['/app/perfil', undefined],
  ['', undefined],
  [null, undefined],
])('the photo "%.40s" is shown from "%.40s"', (foto, endereco) => {
  // The base ends in a slash and the path begins with one; the base's is cut, so only one stands
  // between them.
  expect(uriDaFoto(foto, 'https://igreja.example/')).toBe(endereco);
});

// Spaces around the path are trimmed, and the host comes back in lower case.
test.each([
  [' /api/arquivos/x.png ', 'https://igreja.example/api/arquivos/x.png'],
  ['https://Fotos.example/x.png', 'https://fotos.example/x.png'],
  ['/app/agenda', undefined],
  ['javascript:alert(1)', undefined],
  ['', undefined],
])('the file %s is loaded from %s', (caminho, url) => {
  expect(resolverUrlArquivo(caminho, 'https://igreja.example/')).toBe(url);
});
