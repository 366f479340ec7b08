import { MINISTRY_STREAM_RECONNECTED, type MinistryStreamEvent } from '@/core/api/ministry-stream';
import { type DataCache, readOnceMore } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { MemberScope } from '@/core/data/member-keys';

/** How many screens hold a ministry's live stream, by its id. */
const streams = new Map<string, number>();
const ouvintes = new Set<() => void>();

function contar(ministryId: string, mais: 1 | -1) {
  const agora = (streams.get(ministryId) ?? 0) + mais;
  if (agora > 0) streams.set(ministryId, agora);
  else streams.delete(ministryId);
  for (const avisar of [...ouvintes]) avisar();
}

/** For whoever holds a ministry's stream open, so that no other screen opens a second one. */
export function registrarStream(ministryId: string): () => void {
  let solto = false;
  contar(ministryId, 1);
  return () => {
    if (solto) return;
    solto = true;
    contar(ministryId, -1);
  };
}

export const temStream = (ministryId: string): boolean => streams.has(ministryId);

export function assinarStreams(ouvinte: () => void): () => void {
  ouvintes.add(ouvinte);
  return () => {
    ouvintes.delete(ouvinte);
  };
}

const DA_CONVERSA: readonly unknown[] = [
  'mensagem',
  'mensagem_apagada',
  'conversa_limpa',
  // Any of them may have been missed meanwhile.
  MINISTRY_STREAM_RECONNECTED,
];

/** Lets one live event of a ministry reach what was read of its conversations and services. */
export function aplicarEventoNoCache(
  cache: DataCache,
  scope: MemberScope,
  ministryId: string,
  evento: MinistryStreamEvent,
): void {
  const { tipo, escala_id: escalaId } = evento;
  if (tipo === 'culto' && typeof escalaId === 'string' && escalaId) {
    readOnceMore(cache, louvorKeys.culto(scope, ministryId, escalaId));
  }
  // Songs and keys may have changed while nobody could tell this phone.
  if (tipo === MINISTRY_STREAM_RECONNECTED) {
    readOnceMore(cache, louvorKeys.cultos(scope, ministryId));
  }
  if (DA_CONVERSA.includes(tipo)) {
    readOnceMore(cache, louvorKeys.canais(scope, ministryId));
    readOnceMore(cache, louvorKeys.naoLidas(scope));
  }
}
