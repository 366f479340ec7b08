import { pageOrigin } from '@/platform/page-origin';

/**
 * Everything that is decided when the app is built. Expo replaces each
 * `process.env.EXPO_PUBLIC_…` by its value, so the names must be written out here.
 */

/** The church server's address. In the browser, where none is given, the page's own origin. */
export const API_BASE_URL = process.env.EXPO_PUBLIC_API_BASE_URL || pageOrigin || '';

const publishableKey = process.env.EXPO_PUBLIC_CLERK_PUBLISHABLE_KEY;

/** Where the sign-in provider is reached when it is not at its own address. */
export const CLERK_PROXY_URL =
  process.env.EXPO_PUBLIC_CLERK_PROXY_URL ||
  (pageOrigin && !publishableKey ? '/provedor' : undefined);

const LOCAL_CHURCH_KEY = 'pk_test_cHJvdmVkb3Iub3J2dS50ZXN0JA==';

/** The sign-in provider's key. Only the local church, whose provider has no address, has a default. */
export const CLERK_PUBLISHABLE_KEY = publishableKey || (CLERK_PROXY_URL ? LOCAL_CHURCH_KEY : '');

/** The members' web site: privacy policy and support. */
export const DEFAULT_LEGAL_WEB_BASE_URL =
  process.env.EXPO_PUBLIC_MEMBERS_SITE_URL || 'https://membros.orvu.example';

/** Where the store's public pages are. */
export const STORE_HOST = process.env.EXPO_PUBLIC_STORE_HOST || 'play.google.com';

/**
 * Hands the signed-in session over to the store's build. Off, and to stay so until two things are
 * settled: who may ask the other installation for a token (any app on the phone could), and how the
 * member sees whose account it is before it is used, for a store link can carry a stranger's token.
 */
export const SESSION_HANDOFF = process.env.EXPO_PUBLIC_SESSION_HANDOFF === 'on';

export const NOME_DA_IGREJA = process.env.EXPO_PUBLIC_CHURCH_NAME || 'ORVU Zarovav';
export const LEMA_DA_IGREJA = process.env.EXPO_PUBLIC_CHURCH_TAGLINE || 'Uma casa para todos';

const grupos: string = process.env.EXPO_PUBLIC_CHURCH_GROUPS || '';

/** The church's own groups, by a word of their names, where they have a place among the ministries. */
export const GRUPOS_DA_IGREJA: readonly string[] = grupos
  .split(',')
  .map((palavra) => palavra.trim())
  .filter(Boolean);
