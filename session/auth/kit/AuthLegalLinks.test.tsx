/*
 * Presses both links with a stubbed Linking.openURL and checks that a failed opening shows an
 * error which the next press clears.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { AuthLegalLinks } from '@/session/auth/kit/AuthLegalLinks';

test('a page that does not open says so, until the next try', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValueOnce(new Error('no browser'));
  render(<AuthLegalLinks />);

  fireEvent.press(screen.getByRole('link', { name: 'Suporte' }));
  expect(await screen.findByText('Não foi possível abrir o link no navegador.')).toBeTruthy();
  expect(openURL).toHaveBeenLastCalledWith(expect.stringMatching(/^https:.*\/suporte$/));

  // A promise that never settles keeps the second opening pending, so the alert has to go at the
  // press itself, not on success.
  openURL.mockReturnValueOnce(new Promise(() => {}));
  fireEvent.press(screen.getByRole('link', { name: 'Política de Privacidade' }));
  expect(screen.queryByRole('alert')).toBeNull();
});
