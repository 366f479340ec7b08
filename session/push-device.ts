import type { ApiClient } from '@/core/api/client';
import { registrarDispositivo, removerDispositivo } from '@/core/data/conversa/conversations';
import { nativeClock } from '@/core/data/native-clock';
import { withTimeLimit } from '@/core/data/time-limit';
import { appVersion } from '@/platform/device';
import {
  clearNotifications,
  dropPushToken,
  readPushPermission,
  readPushToken,
} from '@/platform/push';

/** The token that the church's server knows for whoever is signed in, as far as this run can say. */
let registrado: string | undefined;
let registrando: string | undefined;
let perguntado = false;
/** Grows with each sign-out: what was begun for one member counts for nobody after that. */
let saidas = 0;
let apagando = Promise.resolve();
const LIMITE_PARA_APAGAR_MS = 15_000;

/** True once for each member and run of the app. */
export function perguntarPelaPrimeiraVez(): boolean {
  const primeira = !perguntado;
  perguntado = true;
  return primeira;
}

/** The phone also reports a token whenever it is read, so one that is known changes nothing. */
export async function registrarToken(api: ApiClient, token: string): Promise<void> {
  if (!token || token === registrado || token === registrando) return;
  const saida = saidas;
  registrando = token;
  try {
    await registrarDispositivo(api, token, 'android', appVersion);
    if (saida === saidas) registrado = token;
  } catch (error) {
    console.warn('[notificacoes] não foi possível registrar o aparelho', error);
  } finally {
    registrando = undefined;
  }
}

/** Once for each member and run; asks for no permission. */
export async function registrarAparelho(api: ApiClient): Promise<void> {
  if (registrado) return;
  const saida = saidas;
  try {
    // Else the token that is being dropped would be registered once more.
    await apagando.catch(() => {});
    const token = await readPushToken();
    if (token && saida === saidas) await registrarToken(api, token);
  } catch (error) {
    console.warn('[notificacoes] sem token de push neste aparelho', error);
  }
}

/** Whether the server confirmed within the limit that this phone gets nothing any more. */
async function removerNoServidor(
  api: ApiClient,
  token: string,
  limiteMs: number,
): Promise<boolean> {
  try {
    await withTimeLimit(nativeClock, limiteMs, removerDispositivo(api, token));
    return true;
  } catch (error) {
    console.warn('[notificacoes] não foi possível remover o aparelho', error);
    return false;
  }
}

async function apagarToken(houveRegistro: boolean): Promise<void> {
  try {
    // An earlier run may have registered the phone, but never one without the permission.
    if (houveRegistro || (await readPushPermission())?.granted) await dropPushToken();
  } catch (error) {
    console.warn('[notificacoes] não foi possível apagar o token de push', error);
  }
}

/**
 * Ends the notifications for whoever signs out, also those that the phone still shows. Where the
 * server can't confirm it in time, the phone drops its token, or it would go on showing that member's
 * messages to the next one. Never rejects.
 */
export async function removerAparelhoAntesDeSair(
  api: ApiClient | undefined,
  limiteMs = 2500,
): Promise<void> {
  const token = registrado;
  registrado = undefined;
  perguntado = false;
  saidas += 1;
  clearNotifications().catch((error) => {
    console.warn('[notificacoes] não foi possível apagar as notificações', error);
  });
  const confirmada = api && token ? await removerNoServidor(api, token, limiteMs) : false;
  if (!confirmada) {
    // Bounded, for the next member's registration waits for it.
    apagando = withTimeLimit(nativeClock, LIMITE_PARA_APAGAR_MS, apagarToken(token !== undefined));
    apagando.catch(() => {});
  }
}
