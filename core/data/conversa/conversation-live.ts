import { MINISTRY_STREAM_RECONNECTED, type MinistryStreamEvent } from '@/core/api/ministry-stream';
import { mudarPagina, paginaEm } from '@/core/data/conversa/conversation-reads';
import type { Canal, NaoLidas } from '@/core/data/conversa/conversations';
import {
  aplicarNaPagina,
  aplicarNasNaoLidas,
  aplicarNosCanais,
  type EventoDeConversa,
  eventoDeConversa,
} from '@/core/data/conversa/eventos-da-conversa';
import { reconhecerNaoEnviadas } from '@/core/data/conversa/nao-enviadas';
import { estaAberto } from '@/core/data/conversa/open-channel';
import { amend, type DataCache, readOnceMore } from '@/core/data/data-cache';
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

/** Puts a change into what has been read; what it can't be put into is read again. */
function mudarOuReler<T>(
  cache: DataCache,
  queryKey: readonly unknown[],
  mudar: (antes: T) => T | undefined,
): void {
  const query = cache.getQueryCache().find<T>({ queryKey, exact: true });
  const antes = query?.state.data;
  const depois = antes === undefined ? undefined : mudar(antes);
  if (depois !== undefined) amend<T>(cache, queryKey, () => depois);
  // A reading that is under way may have begun before it.
  if (depois === undefined || query?.state.fetchStatus === 'fetching') {
    readOnceMore(cache, queryKey, true);
  }
}

/** Lets what is known of a conversation show in all that was read of it. */
export function aplicarNaConversa(
  cache: DataCache,
  scope: MemberScope,
  ministryId: string,
  evento: EventoDeConversa,
): void {
  const { tipo, canal } = evento;
  const aberto = estaAberto(ministryId, canal);
  const lugar = { scope, ministryId, canal };

  const pagina = paginaEm(cache, lugar);
  const depois = pagina && aplicarNaPagina(pagina, evento);
  if (depois) mudarPagina(cache, lugar, () => depois);
  const chaveDaPagina = louvorKeys.mensagens(scope, ministryId, canal);
  // A reading that is under way may still bring the text that has just gone.
  const lendo = cache.getQueryState(chaveDaPagina)?.fetchStatus === 'fetching';
  const mudouTexto = tipo !== 'mensagem' || evento.mensagem?.editadaEm;
  if (!depois || (lendo && mudouTexto)) readOnceMore(cache, chaveDaPagina, true);
  if (tipo === 'mensagem' && evento.mensagem) reconhecerNaoEnviadas(lugar, [evento.mensagem]);

  const canais = louvorKeys.canais(scope, ministryId);
  const naoLidas = louvorKeys.naoLidas(scope);
  mudarOuReler<Canal[]>(cache, canais, (antes) => aplicarNosCanais(antes, evento, aberto));
  // Whether one that has gone was still counted as new, only the church knows.
  if (tipo === 'mensagem_apagada') readOnceMore(cache, canais, true);
  if (tipo !== 'mensagem') readOnceMore(cache, naoLidas);
  if (tipo === 'mensagem') {
    mudarOuReler<NaoLidas>(cache, naoLidas, (totais) =>
      aplicarNasNaoLidas(totais, ministryId, evento, aberto),
    );
  }
}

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
  // Whoever was put on it takes part in its conversation, with what is new there.
  if (tipo === 'escala') {
    readOnceMore(cache, louvorKeys.canais(scope, ministryId), true);
    readOnceMore(cache, louvorKeys.naoLidas(scope));
  }
  // Anything may have changed while nobody could tell this phone: songs, keys, messages.
  if (tipo === MINISTRY_STREAM_RECONNECTED) {
    readOnceMore(cache, louvorKeys.cultos(scope, ministryId));
    readOnceMore(cache, louvorKeys.canais(scope, ministryId));
    readOnceMore(cache, louvorKeys.naoLidas(scope));
  }
  const daConversa = eventoDeConversa(evento, scope.userId);
  if (daConversa) aplicarNaConversa(cache, scope, ministryId, daConversa);
}
