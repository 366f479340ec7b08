import { ehRegistro } from '@/core/domain/registro';
import { STORE_HOST } from '@/core/settings';
import { handoffReferrer } from '@/features/distribution/handoff/token';

/** How the app came onto this phone: from the store, or from the church's own file. */
export type AppVariant = 'sideload' | 'play';

export const CHECK_THROTTLE_MS = 30 * 60_000;

/** The app's package in the store. */
export const PLAY_PACKAGE = 'br.org.orvu.membros';
/** The same in the church's own file: phones take the one as an update of the other. */
export const SIDELOAD_PACKAGE = PLAY_PACKAGE;

/** A build that doesn't say where it comes from is the store's, which is told nothing. */
export const appVariant = (extra: unknown): AppVariant =>
  ehRegistro(extra) && extra.appVariant === 'sideload' ? 'sideload' : 'play';

export type Distribuicao = {
  playStore: { disponivel: boolean; obrigatorio: boolean; pacote: string; url: string };
  /** The newest file; null where there is none, or where one of its fields is not what it must be. */
  sideload: {
    versionCode: number;
    versionName: string;
    apkUrl: string;
    sha256: string;
    tamanhoBytes: number;
    minVersionCode: number;
  } | null;
};

const PACOTE = /^[a-z][a-z\d_]{0,40}(\.[a-z][a-z\d_]{0,40}){1,6}$/;
const VERSAO = /^\d{1,3}(\.\d{1,4}){1,3}$/;
const SHA256 = /^[\da-f]{64}$/i;
const MAIOR_VERSAO = 2_100_000_000;
const MAIOR_ARQUIVO = 500 * 1_048_576;

/** A web address that can be shown to a member, as the URL parser writes it. */
function enderecoSeguro(valor: unknown, host?: string): string | undefined {
  if (typeof valor !== 'string' || valor.length > 500 || !URL.canParse(valor)) return undefined;
  const url = new URL(valor);
  const anonimo = url.username === '' && url.password === '';
  const doSite = host === undefined || url.host === host;
  return url.protocol === 'https:' && anonimo && doSite ? url.href : undefined;
}

const inteiro = (valor: unknown, de: number, ate: number): number | undefined =>
  typeof valor === 'number' && Number.isSafeInteger(valor) && valor >= de && valor <= ate
    ? valor
    : undefined;

const comoE = (valor: unknown, forma: RegExp): string | undefined =>
  typeof valor === 'string' && forma.test(valor) ? valor : undefined;

export const playStoreWebUrl = (pacote: string): string =>
  `https://${STORE_HOST}/store/apps/details?id=${encodeURIComponent(pacote)}`;

function lerArquivo(dto: unknown): Distribuicao['sideload'] {
  if (!ehRegistro(dto)) return null;
  const versionCode = inteiro(dto.versionCode, 1, MAIOR_VERSAO);
  const minVersionCode = inteiro(dto.minVersionCode ?? 0, 0, MAIOR_VERSAO);
  const tamanhoBytes = inteiro(dto.tamanhoBytes, 1, MAIOR_ARQUIVO);
  const apkUrl = enderecoSeguro(dto.apkUrl);
  const versionName = comoE(dto.versionName, VERSAO);
  const sha256 = comoE(dto.sha256, SHA256);
  if (versionCode === undefined || minVersionCode === undefined || tamanhoBytes === undefined) {
    return null;
  }
  if (!apkUrl || !versionName || !sha256) return null;
  return { versionCode, versionName, apkUrl, sha256, tamanhoBytes, minVersionCode };
}

/** What the church has published; null for anything that isn't such a document. */
export function parseDistribuicao(json: unknown): Distribuicao | null {
  if (!ehRegistro(json) || !ehRegistro(json.playStore)) return null;
  const { playStore, sideload } = json;
  const disponivel = playStore.disponivel === true;
  const pacote = comoE(playStore.pacote, PACOTE) ?? PLAY_PACKAGE;
  return {
    playStore: {
      disponivel,
      obrigatorio: disponivel && playStore.obrigatorio === true,
      pacote,
      url: enderecoSeguro(playStore.url, STORE_HOST) ?? playStoreWebUrl(pacote),
    },
    sideload: lerArquivo(sideload),
  };
}

/** What the member has put aside, and on which of the church's days. */
export type DistribuicaoDismissals = {
  playDay?: string;
  updateDay?: string;
  updateVersionCode?: number | null;
};

export type DistribuicaoDecision =
  | { kind: 'none' }
  | { kind: 'play'; obrigatorio: boolean; pacote: string; url: string }
  | { kind: 'update'; forced: boolean; versionName: string; apkUrl: string; tamanhoBytes: number };

type Situacao = {
  variant: AppVariant;
  platform: string;
  installedVersionCode: number | undefined;
  distribuicao: Distribuicao | null;
  /** The church's day, YYYY-MM-DD. */
  today: string;
  dismissals: DistribuicaoDismissals;
};

const NADA: DistribuicaoDecision = { kind: 'none' };

/** Which notice is due. An available store always wins over a newer file. */
export function decide({
  variant,
  platform,
  installedVersionCode,
  distribuicao,
  today,
  dismissals,
}: Situacao): DistribuicaoDecision {
  if (variant !== 'sideload' || platform !== 'android' || !distribuicao) return NADA;
  const { playStore, sideload } = distribuicao;
  if (playStore.disponivel) {
    const { obrigatorio, pacote, url } = playStore;
    const due = obrigatorio || dismissals.playDay !== today;
    return due ? { kind: 'play', obrigatorio, pacote, url } : NADA;
  }
  if (!sideload || !installedVersionCode || sideload.versionCode <= installedVersionCode) {
    return NADA;
  }
  const { versionCode, minVersionCode, versionName, apkUrl, tamanhoBytes } = sideload;
  const forced = installedVersionCode < minVersionCode;
  const postoDeLado =
    dismissals.updateDay === today && dismissals.updateVersionCode === versionCode;
  return forced || !postoDeLado
    ? { kind: 'update', forced, versionName, apkUrl, tamanhoBytes }
    : NADA;
}

/** Times in milliseconds. A clock that was set back counts as a long time. */
export const shouldCheck = (
  lastCheckAt: number | undefined,
  now: number,
  reason: 'launch' | 'foreground',
): boolean =>
  reason === 'launch' ||
  lastCheckAt === undefined ||
  now < lastCheckAt ||
  now - lastCheckAt >= CHECK_THROTTLE_MS;

/** Whether the store installs over this very app. */
export const isSamePackage = (pacote: string, ownPackage: string | undefined): boolean =>
  Boolean(ownPackage) && ownPackage === pacote;

/** "5,0 MB", "12 MB" */
export function formatMegabytes(bytes: number): string {
  const mega = bytes / 1_048_576;
  if (mega >= 10) return `${Math.round(mega)} MB`;
  return `${(Math.round(mega * 10) / 10).toFixed(1).replace('.', ',')} MB`;
}

/** The store's own app, and its web page for a phone that can't open that. */
export function playStoreUrls(
  { pacote, url }: { pacote: string; url: string },
  token?: string,
): { market: string; web: string } {
  const referrer = handoffReferrer(token);
  const com = referrer ? `referrer=${encodeURIComponent(referrer)}` : undefined;
  const pagina = enderecoSeguro(url, STORE_HOST) ?? playStoreWebUrl(pacote);
  const market = `market://details?id=${encodeURIComponent(pacote)}`;
  return {
    market: com ? `${market}&${com}` : market,
    web: com ? `${pagina}${pagina.includes('?') ? '&' : '?'}${com}` : pagina,
  };
}
