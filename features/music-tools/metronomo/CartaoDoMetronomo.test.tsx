/*
 * Plays out on the whole card what happens when a typed, a tapped and a stepped tempo meet, and
 * reads the outcome from the value of the field. No test starts the beat itself.
 */
import '@/session/test-phone-globals';

import { fireEvent, render, screen } from '@testing-library/react-native';
import { CartaoDoMetronomo } from '@/features/music-tools/metronomo/CartaoDoMetronomo';

jest.mock('expo-router', () => ({ router: {}, useFocusEffect: () => {} }));
jest.mock('@/features/music-tools/som-das-ferramentas', () => ({
  TAXA: 48_000,
  somLigado: async () => undefined,
  segurarSom: () => () => {},
}));

test('the tempo that is tapped while the field has the cursor holds when the field is left', () => {
  render(<CartaoDoMetronomo />);
  const campo = screen.getByTestId('ferramentas-metronomo-bpm');
  fireEvent(campo, 'focus');
  // 750 ms between two taps make 60,000 / 750 = 80.
  for (const timestamp of [1000, 1750]) {
    fireEvent(screen.getByTestId('ferramentas-metronomo-tap'), 'pressIn', {
      nativeEvent: { timestamp },
    });
  }
  // Each tap has concluded the typing before it counted, so the blur finds nothing typed and
  // leaves the tempo alone.
  fireEvent(campo, 'blur');
  expect(campo.props.value).toBe('80');
});

test('plus counts from what is typed, also where the old tempo could grow no more', () => {
  render(<CartaoDoMetronomo />);
  const campo = screen.getByTestId('ferramentas-metronomo-bpm');
  const digitar = (bpm: string) => {
    fireEvent(campo, 'focus');
    fireEvent.changeText(campo, bpm);
  };
  digitar('300');
  fireEvent(campo, 'blur');
  digitar('90');
  // Pressed with no blur before it: the field has to hand over its 90 first, or this would count
  // from 300.
  fireEvent.press(screen.getByLabelText(/^Mais 1 BPM/));
  expect(campo.props.value).toBe('91');
});

test('a screen reader’s taps find the tempo too, and a finger’s count once', () => {
  const relogio = jest.spyOn(performance, 'now');
  render(<CartaoDoMetronomo />);
  const area = screen.getByTestId('ferramentas-metronomo-tap');
  for (const agora of [1000, 1500]) {
    relogio.mockReturnValue(agora);
    fireEvent(area, 'press', { nativeEvent: {} });
  }
  const campo = screen.getByTestId('ferramentas-metronomo-bpm');
  expect(campo.props.value).toBe('120');
  // These begin 7.5 s after the last tap, past the 2 s that a series may pause, so they count
  // anew. If press counted as well, four taps within 1090 ms would give 165.
  for (const timestamp of [9000, 10000]) {
    fireEvent(area, 'pressIn', { nativeEvent: { timestamp } });
    fireEvent(area, 'press', { nativeEvent: { timestamp: timestamp + 90 } });
  }
  expect(campo.props.value).toBe('60');
});
