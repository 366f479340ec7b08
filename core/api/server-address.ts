/**
 * A server's base address as the URL parser writes it, without a slash at its end; nothing when
 * it can't be read, is of another scheme, or carries more than an address (a user, a query …).
 */
export function serverAddress(
  baseUrl: string,
  schemes: readonly ('https:' | 'http:')[],
): string | undefined {
  let url: URL;
  try {
    url = new URL(baseUrl);
  } catch {
    return undefined;
  }
  const bare = url.username === '' && url.password === '' && !/[?#]/.test(url.href);
  const allowed = schemes.some((scheme) => scheme === url.protocol);
  return bare && allowed ? url.href.replace(/\/+$/, '') : undefined;
}
