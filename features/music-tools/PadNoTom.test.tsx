/*
 * Checks that when two song sheets of one service are mounted, only the focused one changes the
 * pad's key, and that a stopped pad isn't started again by a change of focus.
 */
import { act, render } from '@testing-library/react-native';
import { createContext, useContext } from 'react';
import { PadNoTom } from '@/features/music-tools/PadNoTom';
import { pararPad, tocarPad } from '@/features/music-tools/pad';
import { estadoDoPad } from '@/features/music-tools/pad-state';

// Nothing sounds here.
jest.mock('@/features/music-tools/pad/motor', () => ({}));

const NaFrente = createContext(true);
/**
 * Jest hoists `jest.mock` above these constants and lets its factory name only outside variables
 * that begin with `mock`. The arrow functions put off reading the context until a render.
 */
const mockNaFrente = () => useContext(NaFrente);
jest.mock('expo-router/react-navigation', () => ({ useIsFocused: () => mockNaFrente() }));

const [D, A] = [2, 9];

/** Two songs of one service, one sheet above the other. */
const Folhas = ({ naFrente }: { naFrente: 'D' | 'A' }) =>
  (['D', 'A'] as const).map((tom) => (
    <NaFrente.Provider key={tom} value={tom === naFrente}>
      <PadNoTom tom={tom} escalaId="domingo" />
    </NaFrente.Provider>
  ));

test('of two sheets of a service only the one in front leads the pad', async () => {
  const tela = await render(<Folhas naFrente="D" />);
  await act(async () => tocarPad(D, { seguindo: 'domingo' }));
  expect(estadoDoPad()).toMatchObject({ tom: D, seguindo: 'domingo' });
  await tela.rerender(<Folhas naFrente="A" />);
  expect(estadoDoPad()).toMatchObject({ tom: A, tocando: true, seguindo: 'domingo' });

  // With the pad stopped, bringing D to the front must change nothing: the key stays at 9.
  await act(async () => pararPad());
  await tela.rerender(<Folhas naFrente="D" />);
  expect(estadoDoPad()).toMatchObject({ tom: A, tocando: false });
});
