/*
 * Checks that the banners move on with time, and that they stay put when a screen reader is on.
 * The banner in front is recognised by the name of its button.
 */
import { act, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { BannersDaIgreja } from '@/features/home/inicio/BannersDaIgreja';

// Without focus the banners would not turn, so the screen counts as focused here.
jest.mock('expo-router/react-navigation', () => ({ useIsFocused: () => true }));

const access = { kids: true, presence: true, ministries: true, availability: true };
const banners = ['Retiro', 'Mutirão'].map((titulo) => ({
  id: titulo,
  titulo,
  imagem: '',
  link: 'https://igreja.example',
}));

test.each([
  ['turn by themselves', false, 'Abrir site: Mutirão'],
  ['stand still for who listens', true, 'Abrir site: Retiro'],
])('the banners %s', async (_caso, ouvindo, mostrado) => {
  jest.useFakeTimers();
  jest.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockResolvedValue(ouvindo);
  render(<BannersDaIgreja banners={banners} baseUrl="" access={access} />);
  // Lets the mocked answer about the screen reader arrive before the clock is moved.
  await act(async () => {});
  await act(() => jest.advanceTimersByTimeAsync(7000));
  expect(screen.getByRole('button', { name: mostrado })).toBeTruthy();
});
