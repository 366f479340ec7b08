/*
 * Sends three requests through `httpFetch` and compares what the global `fetch` and the streaming
 * client were each called with. Both full call lists are checked, so a request that took the wrong
 * client, or both, fails the test.
 */
import { httpFetch } from '@/platform/http';

const mockStreaming = jest.fn(async (..._args: unknown[]) => new Response());
// Jest lifts this above the imports. The inner function looks up `mockStreaming` only when called;
// named directly, it would be read before it has a value.
jest.mock('expo/fetch', () => ({ fetch: (...args: unknown[]) => mockStreaming(...args) }));

test('only streams and forms take the client that takes half a reply for a whole one', async () => {
  const whole = jest.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response());
  const form = new FormData();

  await httpFetch('/json', { method: 'POST', body: '{}' });
  await httpFetch('/stream', { headers: { Accept: 'text/event-stream' } });
  await httpFetch('/form', { method: 'POST', body: form });

  expect(whole.mock.calls).toEqual([
    ['/json', { method: 'POST', body: '{}', credentials: 'omit' }],
  ]);
  expect(mockStreaming.mock.calls).toEqual([
    [
      '/stream',
      {
        headers: { Accept: 'text/event-stream', 'Accept-Encoding': 'identity' },
        credentials: 'omit',
      },
    ],
    ['/form', { method: 'POST', body: form, credentials: 'omit' }],
  ]);
});
