/** What signs a member in on another installation, once. */
export const isHandoffToken = (value: unknown): value is string =>
  typeof value === 'string' && /^h1_[\w-]{43}$/.test(value);

export const handoffReferrer = (token: string | undefined): string | undefined =>
  isHandoffToken(token) ? `handoff=${token}` : undefined;

/** The token that the store has handed to a new installation. */
export function tokenFromReferrer(referrer: unknown): string | undefined {
  if (typeof referrer !== 'string' || referrer.length > 1024) return undefined;
  const parte = referrer.split('&').find((texto) => texto.startsWith('handoff='));
  try {
    const token = decodeURIComponent(parte?.slice('handoff='.length) ?? '');
    return isHandoffToken(token) ? token : undefined;
  } catch {
    return undefined;
  }
}
