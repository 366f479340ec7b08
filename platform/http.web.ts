import type { HttpTransport } from './http';

export const repeatsWrites: boolean = true;

/** Nothing is left on a shared computer's disk, whatever the church's replies say about keeping them. */
export const httpFetch: HttpTransport = (url, request) =>
  fetch(url, { ...request, credentials: 'omit', cache: 'no-store' });

export async function loadStreamingFetch(): Promise<HttpTransport> {
  return httpFetch;
}
