import { ehRegistro } from '@/core/domain/registro';
import {
  type Distribuicao,
  type DistribuicaoDismissals,
  parseDistribuicao,
} from '@/features/distribution/regras';
import { type HttpTransport, httpFetch } from '@/platform/http';
import { read, write } from '@/platform/secure-storage';

const LIMITE_MS = 8000;

/**
 * Whoever can change the document on its way chooses the file that members install. So that part
 * counts only from a server that proves who it is, or from this very machine.
 */
function provaQuemE(baseUrl: string): boolean {
  if (!URL.canParse(baseUrl)) return false;
  const { protocol, hostname } = new URL(baseUrl);
  return protocol === 'https:' || /^(localhost|127(\.\d+){3}|\[::1\])$/.test(hostname);
}

/** What the church has published; null for whatever else comes, or doesn't. Never rejects. */
export async function fetchDistribuicao(
  baseUrl: string,
  fetchImpl: HttpTransport = httpFetch,
): Promise<Distribuicao | null> {
  const prazo = new AbortController();
  const relogio = setTimeout(() => prazo.abort(), LIMITE_MS);
  try {
    const endereco = `${baseUrl.replace(/\/+$/, '')}/api/app/android-distribuicao`;
    const resposta = await fetchImpl(endereco, { method: 'GET', signal: prazo.signal });
    const lida = resposta.ok ? parseDistribuicao(await resposta.json()) : null;
    return lida && !provaQuemE(baseUrl) ? { ...lida, sideload: null } : lida;
  } catch {
    return null;
  } finally {
    clearTimeout(relogio);
  }
}

const CHAVE = 'orvu_android_distribuicao_dispensas';

/** What this run of the app has put aside: a storage that refuses must not bring a notice back. */
let destaVez: DistribuicaoDismissals = {};

async function guardadas(): Promise<DistribuicaoDismissals> {
  try {
    const valor: unknown = JSON.parse((await read(CHAVE)) ?? '{}');
    return ehRegistro(valor) ? valor : {};
  } catch {
    return {};
  }
}

export const readDismissals = async (): Promise<DistribuicaoDismissals> => ({
  ...(await guardadas()),
  ...destaVez,
});

export async function writeDismissals(novas: DistribuicaoDismissals): Promise<void> {
  destaVez = { ...destaVez, ...novas };
  const todas = await readDismissals();
  await write(CHAVE, JSON.stringify(todas)).catch(() => {});
}
