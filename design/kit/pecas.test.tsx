/*
 * Renders small pieces of the kit and checks them by what a screen reader is told: role, name,
 * state and value. Presses and a failed image are fired by hand. One mock serves both busy
 * buttons, so its calls are wiped before each test.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { Barra } from '@/design/kit/Barra';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Rosto } from '@/design/kit/Rosto';
import { Segmentos } from '@/design/kit/Segmentos';

const nada = jest.fn();
beforeEach(() => nada.mockClear());

test.each([
  [
    'BotaoLargo',
    <BotaoLargo key="largo" ocupado disabled onPress={nada}>
      Salvando…
    </BotaoLargo>,
  ],
  ['BotaoPequeno', <BotaoPequeno key="p" ocupado disabled onPress={nada} label="Salvando…" />],
])('a busy %s says so, takes no press and can still be read', (_nome, botao) => {
  render(botao);
  const ocupado = screen.getByRole('button', { name: 'Salvando…', busy: true, disabled: true });
  // Of one without a name of its own, the phone says nothing but "ocupado", and that for good.
  expect(ocupado.props.accessibilityLabel).toBe('Salvando…');
  fireEvent.press(ocupado);
  expect(nada).not.toHaveBeenCalled();
  // A style without an opacity counts as fully opaque; flattening merges nested styles first.
  expect(StyleSheet.flatten(ocupado.props.style).opacity ?? 1).toBe(1);
});

// Shares outside 0 to 1 are held to the ends, and 0 / 0, which is NaN, counts as empty.
test.each([
  [1.4, 100],
  [-1, 0],
  [0.333, 33],
  [0 / 0, 0],
])('a share of %d fills %d percent', (fracao, porcento) => {
  render(<Barra fracao={fracao} rotulo="Respostas" />);
  expect(screen.getByRole('progressbar')).toHaveAccessibilityValue({ now: porcento });
});

// A count of 0 is spoken too; only a segment without one has its bare label as name.
test('a segment is spoken with its count, and tells of a press even when it is chosen', () => {
  const opcoes = [
    { valor: 'musicas', rotulo: 'Músicas', contagem: 12 },
    { valor: 'pastas', rotulo: 'Pastas', contagem: 0 },
    { valor: 'artistas', rotulo: 'Artistas' },
  ];
  const aoMudar = jest.fn();
  render(<Segmentos rotulo="Ver por" opcoes={opcoes} valor="musicas" aoMudar={aoMudar} />);
  expect(screen.getByRole('tab', { name: 'Pastas, 0', selected: false })).toBeTruthy();
  expect(screen.getByRole('tab', { name: 'Artistas', selected: false })).toBeTruthy();
  fireEvent.press(screen.getByRole('tab', { name: 'Músicas, 12', selected: true }));
  expect(aoMudar.mock.calls).toEqual([['musicas']]);
});

test('a face that can’t be loaded gives way to the initials, until there is another photo', () => {
  const rosto = (foto: string) => (
    <Rosto nome="Ana de Souza" foto={foto} baseUrl="https://igreja.example" />
  );
  // Hidden elements are included, or initials kept from the screen reader would seem absent even
  // while drawn. "de" is a particle, hence AS.
  const iniciais = () => screen.queryByText('AS', { includeHiddenElements: true });
  render(rosto('/api/arquivos/velha.png'));
  expect(iniciais()).toBeNull();
  fireEvent(screen.UNSAFE_getByProps({ contentFit: 'cover' }), 'error');
  expect(iniciais()).toBeTruthy();
  // The same Rosto stays mounted here, so the failure of the old photo must not carry over to the
  // new one.
  screen.rerender(rosto('/api/arquivos/nova.png'));
  expect(iniciais()).toBeNull();
});
