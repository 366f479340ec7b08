import { DEFAULT_LEGAL_WEB_BASE_URL } from '@/core/settings';

/** The privacy and support pages of the members' web site. */
export type LegalUrls = { privacidade: string; suporte: string };

const HOSTS_DESTA_MAQUINA = ['localhost', '127.0.0.1'];

/** The address without what doesn't belong into a base; undefined when it can't be one. */
function normalizar(endereco: string): string | undefined {
  if (!URL.canParse(endereco)) return undefined;
  const { protocol, hostname, username, password, search, hash, origin, pathname } = new URL(
    endereco,
  );
  const segura =
    protocol === 'https:' || (protocol === 'http:' && HOSTS_DESTA_MAQUINA.includes(hostname));
  if (!segura || username || password || search || hash) return undefined;
  return origin + pathname.replace(/\/+$/, '');
}

export function resolveLegalUrls(base = ''): LegalUrls {
  const endereco = normalizar(base) ?? DEFAULT_LEGAL_WEB_BASE_URL;
  return { privacidade: `${endereco}/privacidade`, suporte: `${endereco}/suporte` };
}
