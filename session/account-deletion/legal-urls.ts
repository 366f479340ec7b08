import { serverAddress } from '@/core/api/server-address';
import { DEFAULT_LEGAL_WEB_BASE_URL } from '@/core/settings';

/** The privacy and support pages of the members' web site. */
export type LegalUrls = { privacidade: string; suporte: string };

const HOSTS_DESTA_MAQUINA = ['localhost', '127.0.0.1'];

function normalizar(endereco: string): string | undefined {
  const destaMaquina =
    URL.canParse(endereco) && HOSTS_DESTA_MAQUINA.includes(new URL(endereco).hostname);
  return serverAddress(endereco, destaMaquina ? ['https:', 'http:'] : ['https:']);
}

export function resolveLegalUrls(base = ''): LegalUrls {
  const endereco = normalizar(base) ?? DEFAULT_LEGAL_WEB_BASE_URL;
  return { privacidade: `${endereco}/privacidade`, suporte: `${endereco}/suporte` };
}
