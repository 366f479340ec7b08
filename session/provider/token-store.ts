import { read, remove, write } from '@/platform/secure-storage';
import type { TokenCache } from '@/session/provider/token-cache';

/**
 * The provider's token, straight in the phone's secure storage. The provider's own cache deletes
 * the token when reading it fails once, and so signs the member out for a moment's hiccup.
 */
export const tokenStore: Required<TokenCache> = {
  // The provider takes a failed read for a signed-out member, so a hiccup gets a second chance.
  getToken: (key) => read(key).catch(() => read(key)),
  saveToken: write,
  clearToken: remove,
};
