import { TAMANHO_MAXIMO_DO_LINK } from '@/core/domain/link-targets';

const CAMINHO_DE_ARQUIVO = /^\/api\/arquivos\/[\w./-]+$/;
const CARACTERE_DE_CONTROLE = /\p{Cc}/u;

/** A text that may be read as an address at all. */
export function textoDeEndereco(valor: string | undefined, maximo: number): string | undefined {
  const texto = valor?.trim() ?? '';
  const serve = texto !== '' && texto.length <= maximo && !CARACTERE_DE_CONTROLE.test(texto);
  return serve ? texto : undefined;
}

/** A web address that carries no name and no password. */
export function enderecoDaWeb(texto: string): URL | undefined {
  if (!URL.canParse(texto)) return undefined;
  const url = new URL(texto);
  const daWeb = url.protocol === 'https:' || url.protocol === 'http:';
  return daWeb && !url.username && !url.password ? url : undefined;
}

function normalizeHttpBaseUrl(valor: string | undefined): string | undefined {
  const texto = textoDeEndereco(valor?.trim().replace(/\/+$/, ''), TAMANHO_MAXIMO_DO_LINK);
  const url = texto && enderecoDaWeb(texto);
  return url ? `${url.origin}${url.pathname.replace(/\/+$/, '')}` : undefined;
}

/** Where a ministry's cover is loaded from; nothing for any other kind of address. */
export function resolveMinistryCoverUrl(
  capa: string | undefined,
  apiBaseUrl: string | undefined,
): string | undefined {
  const texto = textoDeEndereco(capa, TAMANHO_MAXIMO_DO_LINK);
  if (!texto || texto.includes('\\')) return undefined;
  if (!texto.startsWith('/')) return enderecoDaWeb(texto)?.href;
  const base = normalizeHttpBaseUrl(apiBaseUrl);
  return base && CAMINHO_DE_ARQUIVO.test(texto) && !texto.includes('..')
    ? `${base}${texto}`
    : undefined;
}
