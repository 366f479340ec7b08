/*
 * Checks the name under which a picture is kept, and what `Imagem` makes of it: where the picture
 * may be cached, and how a reused row tells two pictures apart.
 */
import { render, screen } from '@testing-library/react-native';
import { chaveDaImagem, Imagem } from '@/design/kit/Imagem';

const loja = 'https://loja.example/fotos/ana.jpg';

test.each([
  ['https://igreja.example/api/arquivos/a.png', 'https://igreja.example/api/arquivos/a.png'],
  ['https://fotos.example/ver?id=1&v=2', 'https://fotos.example/ver?id=1&v=2'],
  ['data:image/png;base64,AAAA', undefined],
])('the picture %s is kept as %s', (endereco, chave) => {
  expect(chaveDaImagem(endereco)).toBe(chave);
});

// Signing parameters are cut out and their separators stay: both addresses of the first pair end
// in `?&&v=3`. Other parameters count, so `v=4` is another picture.
test.each([
  ['?X-Amz-Date=1&X-Amz-Signature=a%2Fb&v=3', '?X-Amz-Date=2&X-Amz-Signature=c&v=3'],
  ['?v=3&Expires=10&Signature=a&Key-Pair-Id=K', '?v=3&Expires=20&Signature=b&Key-Pair-Id=K'],
])('a new signature (%s, %s) leaves it the same picture', (antes, depois) => {
  expect(chaveDaImagem(loja + depois)).toBe(chaveDaImagem(loja + antes));
  expect(chaveDaImagem(loja + depois.replace('v=3', 'v=4'))).not.toBe(chaveDaImagem(loja + antes));
});

// Such a picture has no cache key, so its length and last 64 characters name it.
test('a row that is used again for another child names another picture, also one written out as text', () => {
  const foto = (fim: string) => (
    <Imagem
      testID="rosto"
      endereco={`data:image/png;base64,AAAA${fim}`}
      aoFalhar={() => {}}
      style={{}}
    />
  );
  const { rerender } = render(foto('Théo'));
  // The picture is `aria-hidden`, and queries would pass over it without this option.
  const marca = () =>
    screen.getByTestId('rosto', { includeHiddenElements: true }).props.recyclingKey;
  const antes = marca();
  rerender(foto('Clara'));
  // Both must be named: a missing name would also differ from the other.
  expect(antes).toBeTruthy();
  expect(marca()).toBeTruthy();
  expect(marca()).not.toBe(antes);
});

test.each([
  ['written out as text, as children’s are, leaves no file on the phone', 'data:,A', 'memory'],
  ['that has an address is loaded once', loja, 'memory-disk'],
])('a picture %s', (_caso, endereco, guardada) => {
  render(<Imagem testID="foto" endereco={endereco} aoFalhar={() => {}} style={{}} />);
  const { cachePolicy } = screen.getByTestId('foto', { includeHiddenElements: true }).props;
  expect(cachePolicy).toBe(guardada);
});
