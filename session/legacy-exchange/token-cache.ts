import type { TokenCache } from '@/session/provider/token-cache';

const CLIENT_KEY = '__clerk_client_jwt';
const EXCHANGED_CLIENT_KEY = 'orvu_clerk_exchanged_client';
export const quorvaneClientSelectedKey = 'orvu_clerk_exchanged_client_selected';

export type QuorvaneTokenCache = Required<TokenCache> & {
  /** Whether the exchanged client's token stands in for the provider's own. */
  isSelected(): Promise<boolean>;
  stage(token: string): Promise<void>;
  discard(): Promise<void>;
  select(selected: boolean): Promise<void>;
};

/**
 * The provider's token cache with room for a second client beside its own, so that an exchange
 * that fails half-way leaves the provider's client untouched.
 */
export function createQuorvaneTokenCache(
  tokens: TokenCache,
  staging: TokenCache,
  onSelect: (selected: boolean) => void | Promise<void>,
): QuorvaneTokenCache {
  let selected: boolean | undefined;
  let reading: Promise<string | null> | undefined;

  async function isSelected(): Promise<boolean> {
    if (selected !== undefined) return selected;
    reading ??= tokens.getToken(quorvaneClientSelectedKey);
    try {
      const stored = await reading;
      selected ??= stored === '1';
      return selected;
    } catch (error) {
      reading = undefined;
      throw error;
    }
  }

  const storedAs = async (key: string): Promise<string> =>
    key === CLIENT_KEY && (await isSelected()) ? EXCHANGED_CLIENT_KEY : key;

  return {
    isSelected,
    getToken: async (key) => tokens.getToken(await storedAs(key)),
    saveToken: async (key, token) => tokens.saveToken(await storedAs(key), token),
    clearToken: async (key) => tokens.clearToken?.(await storedAs(key)),
    stage: (token) => staging.saveToken(EXCHANGED_CLIENT_KEY, token),
    discard: async () => staging.clearToken?.(EXCHANGED_CLIENT_KEY),
    async select(next) {
      await onSelect(next);
      selected = next;
    },
  };
}
