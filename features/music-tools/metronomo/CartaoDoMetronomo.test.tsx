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
  for (const timestamp of [1000, 1750]) {
    fireEvent(screen.getByTestId('ferramentas-metronomo-tap'), 'pressIn', {
      nativeEvent: { timestamp },
    });
  }
  fireEvent(campo, 'blur');
  expect(campo.props.value).toBe('80');
});
