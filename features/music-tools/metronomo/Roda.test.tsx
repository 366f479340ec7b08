/*
 * Sends raw touch events to the dial and collects the tempos that it reports.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Roda } from '@/features/music-tools/metronomo/Roda';

test('the dial follows the finger that came first', () => {
  const ouvidos: number[] = [];
  render(<Roda bpm={120} aoMudar={(bpm) => ouvidos.push(bpm)} />);
  const tocar = (evento: string, identifier: number, pageX: number) =>
    fireEvent(screen.getByTestId('metronomo-roda', { includeHiddenElements: true }), evento, {
      nativeEvent: { changedTouches: [{ identifier, pageX }], touches: [{ identifier }] },
    });
  tocar('responderStart', 0, 100);
  tocar('responderStart', 1, 200);
  tocar('responderMove', 1, 201);
  tocar('responderMove', 0, 101);
  // One point is round(1 / 7) = 0 beats, and the second finger's move counts for nothing.
  expect(ouvidos).toEqual([]);
  // 70 points from where the finger came down, at 7 a beat: 120 + 10.
  tocar('responderMove', 0, 170);
  expect(ouvidos).toEqual([130]);
  tocar('responderEnd', 0, 170);
  // The finger left over doesn't take the dial on.
  tocar('responderMove', 1, 300);
  expect(ouvidos).toEqual([130]);
});
