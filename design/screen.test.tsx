/*
 * Draws a `Screen` and feeds its `ScrollView` made-up layout, size and scroll events, since
 * nothing is really laid out here. From these it checks when the content hears that the end is
 * near, how much room the padding leaves for the bars, and where a footer given from inside the
 * page is drawn.
 */
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { NoRodape } from '@/design/kit/NoRodape';
import { useAoChegarPertoDoFim } from '@/design/list/a-vista';
import { MemberChromeInsetsContext, Screen } from '@/design/screen';

function Lista({ aoFim, ativo }: { aoFim: () => void; ativo?: boolean }) {
  useAoChegarPertoDoFim(aoFim, ativo);
  return <Text>lista</Text>;
}

const pagina = () => screen.UNSAFE_getByType(ScrollView);
const medir = (altura: number, conteudo: number) => {
  fireEvent(pagina(), 'layout', { nativeEvent: { layout: { height: altura } } });
  fireEvent(pagina(), 'contentSizeChange', 360, conteudo);
};
const rolarPara = (y: number) =>
  fireEvent.scroll(pagina(), {
    nativeEvent: { contentOffset: { x: 0, y }, layoutMeasurement: { width: 360, height: 800 } },
  });
const proximoQuadro = () =>
  act(() => new Promise<void>((pronto) => requestAnimationFrame(() => pronto())));

// The tests' stand-in for a view can't be measured.
Object.assign(View.prototype, { getBoundingClientRect: () => ({ height: 0 }) });

test('tells its content each time less than 1600 points remain below', async () => {
  const aoFim = jest.fn();
  const tela = (ativo: boolean) => (
    <Screen>
      <Lista aoFim={aoFim} ativo={ativo} />
    </Screen>
  );
  render(tela(true));
  await proximoQuadro();
  expect(aoFim).not.toHaveBeenCalled();

  medir(800, 5000);
  // `medir` tells the layout before the content's height, so a call may come while that is still
  // 0. The count starts only here.
  aoFim.mockClear();
  // 5000 - (2600 + 800) leaves exactly 1600, which isn't less. At 2601 there remain 1599, and from
  // there each scroll calls again.
  rolarPara(2600);
  expect(aoFim).not.toHaveBeenCalled();
  rolarPara(2601);
  rolarPara(2700);
  expect(aoFim).toHaveBeenCalledTimes(2);

  screen.rerender(tela(false));
  rolarPara(2800);
  expect(aoFim).toHaveBeenCalledTimes(2);
  // Called without any new scroll: listening again checks in the next frame, and the page, at 2800
  // by now, has 1400 left.
  screen.rerender(tela(true));
  await proximoQuadro();
  expect(aoFim).toHaveBeenCalledTimes(3);
});

// The bars add to the page's own 16: 16 + 80 = 96 above, 16 + 70 = 86 below. A side drops its bar
// when the page has a top inset or gives up the bottom one; with a footer, the footer takes the
// 70.
test.each([
  ['outside the member area', null, {}, { padding: 16 }],
  [
    'under its bars',
    { topPadding: 80, bottomPadding: 70 },
    {},
    { paddingTop: 96, paddingBottom: 86 },
  ],
  [
    'with insets of its own',
    { topPadding: 80, bottomPadding: 70 },
    { topInset: true, bottomInset: false },
    { paddingTop: 16, paddingBottom: 16 },
  ],
  [
    'above a footer, which stands over the bars',
    { topPadding: 80, bottomPadding: 70 },
    { rodape: <Text>Salvar</Text> },
    { paddingTop: 96, paddingBottom: 16 },
  ],
])('leaves room %s', (_, barras, recuos, esperado) => {
  render(
    <MemberChromeInsetsContext.Provider value={barras}>
      <Screen {...recuos}>
        <Text>conteúdo</Text>
      </Screen>
    </MemberChromeInsetsContext.Provider>,
  );
  const estilo = StyleSheet.flatten(pagina().props.contentContainerStyle);
  expect(estilo).toMatchObject(esperado);
});

test('a form inside a page keeps its button in the foot, and takes it along when it goes', () => {
  const tela = (editando: boolean) => (
    <Screen>
      <Text>conteúdo</Text>
      {editando ? (
        <NoRodape>
          <Text>Salvar</Text>
        </NoRodape>
      ) : null}
    </Screen>
  );
  const { rerender } = render(tela(true));
  expect(screen.getByText('Salvar')).toBeTruthy();
  // Found on the screen but not inside the `ScrollView`: the button has left its place in the
  // content.
  expect(within(pagina()).queryByText('Salvar')).toBeNull();
  rerender(tela(false));
  expect(screen.queryByText('Salvar')).toBeNull();
});
