import type { Notification } from 'expo-notifications';
import { router } from 'expo-router';
import { useEffect } from 'react';
import type { ApiClient } from '@/core/api/client';
import { texto } from '@/core/api/dto';
import { canalValido, estaAberto, estaEmCima } from '@/core/data/conversa/open-channel';
import { type DataCache, readOnceMore } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { MemberScope } from '@/core/data/member-keys';
import { ehRegistro } from '@/core/domain/registro';
import { rotaDaConversa } from '@/core/rotas';
import {
  askPushPermission,
  loadNotifications,
  type NotificationLibrary,
  readPushPermission,
} from '@/platform/push';
import { perguntarPelaPrimeiraVez, registrarAparelho, registrarToken } from '@/session/push-device';

export type DestinoDaNotificacao = { ministerio: string; canal: string };

/** The member area that is on: whose notifications this phone handles. */
type Area = {
  readonly api: ApiClient;
  readonly aoReceber: (notificacao: Notification) => void;
  ligada: boolean;
  /** Set once its notifications are being handled. */
  ouvintes?: { remove: () => void }[];
};

let areaAtual: Area | undefined;
let ultimoToque = '';
let biblioteca: Promise<NotificationLibrary | null> | undefined;

/** Once for each run: what failed to load will not load later either. */
function carregar(): Promise<NotificationLibrary | null> {
  biblioteca ??= loadNotifications().catch((error) => {
    console.warn('[notificacoes] módulo indisponível', error);
    return null;
  });
  return biblioteca;
}

/** The conversation that a notification is about, if it is about one. */
export function destinoDaNotificacao(dados: unknown): DestinoDaNotificacao | undefined {
  if (!ehRegistro(dados) || dados.tipo !== 'conversa') return undefined;
  const ministerio = texto(dados.ministerio_id);
  const canal = texto(dados.canal);
  return ministerio && canal && canalValido(canal) ? { ministerio, canal } : undefined;
}

/** Nobody needs to be told of a message while looking at it. */
export function deveMostrar(dados: unknown): boolean {
  const destino = destinoDaNotificacao(dados);
  return !destino || !estaAberto(destino.ministerio, destino.canal);
}

const dadosDe = (notificacao: Notification): unknown => notificacao.request.content.data;

function abrirConversa(notificacao: Notification): void {
  // The tap that launched the app is reported in two ways.
  const { identifier } = notificacao.request;
  if (identifier && identifier === ultimoToque) return;
  ultimoToque = identifier;
  const destino = destinoDaNotificacao(dadosDe(notificacao));
  if (!destino) return;
  const { ministerio, canal } = destino;
  setTimeout(() => {
    if (estaEmCima(ministerio, canal)) return;
    // biome-ignore lint/plugin: over a conversation that stands open, another one opens as well.
    router.push(rotaDaConversa(ministerio, canal));
  }, 0);
}

function ouvir(notificacoes: NotificationLibrary, area: Area): void {
  notificacoes.setNotificationHandler({
    handleNotification: async (notificacao) => {
      const mostrar = deveMostrar(dadosDe(notificacao));
      return {
        shouldShowBanner: mostrar,
        shouldShowList: mostrar,
        shouldPlaySound: mostrar,
        shouldSetBadge: false,
      };
    },
  });
  notificacoes
    .setNotificationChannelAsync('default', {
      name: 'Conversas',
      importance: notificacoes.AndroidImportance.HIGH,
    })
    .catch(() => {});
  area.ouvintes = [
    notificacoes.addNotificationResponseReceivedListener(({ notification }) =>
      abrirConversa(notification),
    ),
    notificacoes.addNotificationReceivedListener(area.aoReceber),
    notificacoes.addPushTokenListener(({ data }) => {
      if (typeof data === 'string') registrarToken(area.api, data);
    }),
  ];
  const toqueQueAbriuOApp = notificacoes.getLastNotificationResponse();
  if (toqueQueAbriuOApp) {
    abrirConversa(toqueQueAbriuOApp.notification);
    notificacoes.clearLastNotificationResponse();
  }
}

/** With the permission only: without it there is nothing to show, to tap or to register. */
async function iniciar(area: Area): Promise<void> {
  const notificacoes = await carregar();
  if (!notificacoes || !area.ligada) return;
  if (!area.ouvintes) ouvir(notificacoes, area);
  await registrarAparelho(area.api);
}

async function iniciarSePermitido(area: Area): Promise<void> {
  const permissao = await readPushPermission().catch(() => null);
  if (permissao?.granted && area.ligada) await iniciar(area);
}

function ligar(
  api: ApiClient,
  cache: DataCache | undefined,
  scope: MemberScope | undefined,
): () => void {
  const area: Area = {
    api,
    ligada: true,
    aoReceber: (notificacao) => {
      if (!cache || !scope) return;
      cache.invalidateQueries({ queryKey: louvorKeys.naoLidas(scope) });
      const destino = destinoDaNotificacao(dadosDe(notificacao));
      if (!destino) return;
      // Whoever has the conversation open is told nothing, and its live line may be long dead.
      readOnceMore(cache, louvorKeys.mensagens(scope, destino.ministerio, destino.canal));
    },
  };
  areaAtual = area;
  iniciarSePermitido(area);
  return () => {
    area.ligada = false;
    for (const ouvinte of area.ouvintes ?? []) ouvinte.remove();
    if (areaAtual === area) areaAtual = undefined;
  };
}

/** Handles this phone's notifications while the member area is on; without a client, nothing. */
export function useNotificacoesDoMembro(
  api: ApiClient | undefined,
  cache: DataCache | undefined,
  scope: MemberScope | undefined,
): void {
  useEffect(() => (api ? ligar(api, cache, scope) : undefined), [api, cache, scope]);
}

/** Asks for the permission when a member first opens a conversation. Never rejects. */
export async function pedirPermissaoNaPrimeiraConversa(): Promise<void> {
  if (!perguntarPelaPrimeiraVez()) return;
  const area = areaAtual;
  if (!area) return;
  try {
    const atual = await readPushPermission();
    const permissao =
      atual && !atual.granted && atual.canAskAgain ? await askPushPermission() : atual;
    if (permissao?.granted) await iniciar(area);
  } catch (error) {
    console.warn('[notificacoes] não foi possível pedir a permissão', error);
  }
}
