import { useIsFocused } from 'expo-router/react-navigation';
import { useContext, useEffect, useSyncExternalStore } from 'react';
import {
  createMinistryScheduleStreamAdapter,
  MINISTRY_STREAM_RECONNECTED,
  type MinistryStreamEvent,
} from '@/core/api/ministry-stream';
import {
  aplicarEventoNoCache,
  assinarStreams,
  temStream,
} from '@/core/data/conversa/conversation-live';
import { appActivity, onAppActivity } from '@/platform/app-activity';
import { MemberResourcesContext } from '@/session/member-resources';
import type { MemberResources } from '@/session/member-watcher';

const seguirStream = createMinistryScheduleStreamAdapter();

/** Keeps one live line for as long as the app is in use. */
function seguir({ api, cache, scope }: MemberResources, ministryId: string): () => void {
  let linha: AbortController | undefined;
  let jaAbriu = false;
  const emitEvent = (evento: MinistryStreamEvent) =>
    aplicarEventoNoCache(cache, scope, ministryId, evento);

  function acompanhar() {
    if (appActivity() !== 'active') {
      linha?.abort();
      linha = undefined;
    } else if (!linha) {
      const esta = new AbortController();
      linha = esta;
      // Nobody could tell this phone anything in between.
      if (jaAbriu) emitEvent({ tipo: MINISTRY_STREAM_RECONNECTED });
      jaAbriu = true;
      seguirStream({ ministryId, api, signal: esta.signal, notifyTables: () => {}, emitEvent })
        .catch(() => {})
        .then(() => {
          if (linha === esta) linha = undefined;
        });
    }
  }

  acompanhar();
  const parar = onAppActivity(acompanhar);
  return () => {
    parar();
    linha?.abort();
  };
}

/**
 * A conversation's own live line, for when no open ministry has one: a notification or a schedule's
 * card may have led straight here. Only of the conversation on top.
 */
export function useStreamDaConversa(ministryId: string | undefined): void {
  const resources = useContext(MemberResourcesContext);
  const naFrente = useIsFocused();
  const temOutra = useSyncExternalStore(
    assinarStreams,
    () => ministryId === undefined || temStream(ministryId),
  );
  useEffect(() => {
    if (resources && ministryId && naFrente && !temOutra) return seguir(resources, ministryId);
  }, [resources, ministryId, naFrente, temOutra]);
}
