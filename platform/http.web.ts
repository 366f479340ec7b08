import type { HttpTransport } from './http';

export const httpFetch: HttpTransport = (url, request) =>
  fetch(url, { ...request, credentials: 'omit' });

export async function loadStreamingFetch(): Promise<HttpTransport> {
  return httpFetch;
}
