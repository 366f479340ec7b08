/*
 * Renders the provider with the real SDK, while `fetch` refuses every request with a 400. It
 * checks the name given to the resulting error and the abort signal on each request.
 */
import '@/session/test-phone-globals';

import { render, waitFor } from '@testing-library/react-native';
import { namedClerkError, reloadClerk, SignInProvider } from '@/session/provider/clerk';

jest.mock('@/core/settings', () => ({
  ...jest.requireActual('@/core/settings'),
  CLERK_PUBLISHABLE_KEY: 'pk_test_cHJvdmVkb3Iub3J2dS50ZXN0JA==',
}));
// Holds nothing and keeps nothing, so the SDK starts without a stored client.
jest.mock('expo-secure-store', () => ({
  getItemAsync: async () => null,
  setItemAsync: async () => {},
  deleteItemAsync: async () => {},
}));

test('the real SDK: every request has a limit, and a refusal gets a name that reports may carry', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const refusal = { errors: [{ code: 'host_invalid', message: 'no' }] };
  const request = jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => Response.json(refusal, { status: 400 }));

  render(<SignInProvider>{null}</SignInProvider>);
  // Waits for the two requests of the first render, so that `reloadClerk` starts after them.
  await waitFor(() => expect(request).toHaveBeenCalledTimes(2));
  const error: unknown = await reloadClerk().catch((reason) => reason);
  expect(namedClerkError(error)).toMatchObject({ name: 'ClerkAPIResponseError' });
  // Covers the requests of the reload as well as the first two.
  for (const [, options] of request.mock.calls) expect(options?.signal).toBeInstanceOf(AbortSignal);
});
