/*
 * Checks the small pieces of the repertoire by what a user can read and press: the song row, the
 * cover, the key picker and the order arrows. Each test renders one piece on its own and looks it
 * up by label, text or role, except the cover image, which is found by a property. Several tests
 * render again with other properties to see that the same piece follows them.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { musicaDoDto } from '@/core/data/repertoire';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { CapaDaMusica } from '@/features/repertoire/CapaDaMusica';
import { LinhaDaMusica } from '@/features/repertoire/LinhaDaMusica';
import { SeletorDeTom } from '@/features/repertoire/SeletorDeTom';

/**
 * Builds the song through `musicaDoDto`, so the pieces get it in the app's own form and not as the
 * raw object.
 */
const musica = (versoes: object[], resto: object = {}) =>
  musicaDoDto({ id: 's', titulo: 'Santo', artista: 'Coral', versoes, ...resto });

test('a song’s row says what it shows', () => {
  const duas = [
    { id: '1', tom: 'G', letra: 'l', cifra: 'c' },
    { id: '2', tom: 'A', video: 'v' },
  ];
  const { rerender } = render(<LinhaDaMusica musica={musica(duas)} />);
  screen.getByLabelText('Santo, Coral, tom G, 2 versões, tem letra, cifra');
  screen.getByText('+1 versão');

  const aberta = musica([...duas, { id: '3' }]);
  const abrir = jest.fn();
  // The chosen version has key A, but the label must say B: the `tom` given to the row wins. The
  // media named are those of the chosen version, so the first one's lyrics and chords aren't
  // mentioned.
  rerender(
    <LinhaDaMusica
      musica={aberta}
      versao={aberta.versoes[1]}
      prefixo="2"
      tom="B"
      onPress={abrir}
    />,
  );
  fireEvent.press(screen.getByLabelText('2, Santo, Coral, tom B, 3 versões, tem vídeo'));
  // The row hands back the whole song, not the version it shows.
  expect(abrir).toHaveBeenCalledWith(aberta);
  // Three versions less the one on show leave two.
  screen.getByText('+2 versões');

  rerender(<LinhaDaMusica musica={musica([])} />);
  screen.getByLabelText('Santo, Coral, sem referências');
});

test('a cover that can’t be loaded is tried no more; another one is', () => {
  const capa = (endereco: string) => (
    <CapaDaMusica musica={musica([{ id: '1' }], { capa: endereco })} />
  );
  const imagens = () => screen.UNSAFE_queryAllByProps({ contentFit: 'cover' });
  const { rerender } = render(capa('https://a'));
  fireEvent(imagens()[0] as never, 'error');
  expect(imagens()).toHaveLength(0);
  // The failure must be tied to the address: with a new one on the same mounted component, the
  // image has to appear again.
  rerender(capa('https://b'));
  expect(imagens()).not.toHaveLength(0);
});

test('the chosen key pressed again takes it back only where none is allowed', () => {
  const escolher = jest.fn();
  const { rerender } = render(<SeletorDeTom valor="D" aoEscolher={escolher} permitirNenhum />);
  fireEvent.press(screen.getByRole('radio', { name: 'Tom D', checked: true }));
  fireEvent.press(screen.getByRole('radio', { name: 'Sem tom', checked: false }));
  rerender(<SeletorDeTom valor="D" aoEscolher={escolher} />);
  fireEvent.press(screen.getByRole('radio', { name: 'Tom D' }));
  expect(screen.queryByText('Sem tom')).toBeNull();
  // With none allowed, pressing the chosen D and pressing "Sem tom" both give undefined. Without
  // that permission, pressing D gives D again.
  expect(escolher.mock.calls).toEqual([[undefined], [undefined], ['D']]);
});

test('an entry moves only where there is room', () => {
  const mover = jest.fn();
  render(<SetasDeOrdem nome="Santo" indice={0} total={2} aoMover={mover} />);
  fireEvent.press(screen.getByRole('button', { name: 'Subir Santo', disabled: true }));
  fireEvent.press(screen.getByRole('button', { name: 'Descer Santo' }));
  // At index 0 of 2 the upward press must do nothing, so the single call is the downward one, with
  // 1.
  expect(mover.mock.calls).toEqual([[1]]);
});
