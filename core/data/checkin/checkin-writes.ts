import { CancelledError, hashKey } from '@tanstack/react-query';
import type { ApiClient } from '@/core/api/client';
import { checkinKeys } from '@/core/data/checkin/kids-checkin';
import type { DataCache } from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';

type Chave = readonly unknown[];

/** What a check-in, a check-out or a presence is sent with. */
export type QuemEnvia = {
  client: ApiClient;
  cache: DataCache;
  scope: MemberScope;
  /** Does the screen that asked still want the result? */
  isActive: () => boolean;
};

/** What comes of it describes the church day on which it was sent. */
export type Envio = QuemEnvia & { enviadoEm: number };

export const exigirAtiva = ({ isActive }: QuemEnvia) => {
  if (!isActive()) throw new CancelledError();
};

/** Puts what the server said into the cache. An older read still under way must not overwrite it. */
export async function guardar(
  envio: Envio,
  ...valores: readonly (readonly [Chave, unknown])[]
): Promise<void> {
  const { cache, enviadoEm: updatedAt } = envio;
  await Promise.all(valores.map(([queryKey]) => cache.cancelQueries({ queryKey, exact: true })));
  exigirAtiva(envio);
  for (const [queryKey, valor] of valores) cache.setQueryData(queryKey, valor, { updatedAt });
}

/** What a check-in or a presence changes: the check-in data, the home and every list of schedules. */
function afetadas(scope: MemberScope) {
  const cabeca = memberKeys.scope(scope);
  const fixas = new Set(
    [
      checkinKeys.kidsOptions(scope),
      checkinKeys.kidsToday(scope),
      memberKeys.home(scope),
      checkinKeys.servicePresence(scope),
    ].map((chave) => hashKey(chave)),
  );
  const ehEscala = (parte: unknown) => typeof parte === 'string' && /escala|schedule/i.test(parte);
  return {
    queryKey: cabeca,
    predicate: ({ queryKey, queryHash }: { queryKey: Chave; queryHash: string }) =>
      fixas.has(queryHash) || queryKey.slice(cabeca.length).some(ehEscala),
  };
}

/**
 * Marks what a write changed as old, and no read that began before it takes the mark away. What a screen
 * shows of it is read again, but for what is `alreadyFresh`; nobody waits for that, least of all at a door.
 */
export async function invalidateCheckinQueries(
  cache: DataCache,
  scope: MemberScope,
  isCurrent: () => boolean,
  { alreadyFresh = [] }: { alreadyFresh?: readonly Chave[] } = {},
): Promise<void> {
  const mudadas = afetadas(scope);
  if (!isCurrent()) return;
  await cache.cancelQueries(mudadas);
  if (!isCurrent()) return;
  await cache.invalidateQueries({ ...mudadas, refetchType: 'none' });
  const frescas = new Set(alreadyFresh.map((chave) => hashKey(chave)));
  cache.refetchQueries({
    ...mudadas,
    type: 'active',
    predicate: (query) => mudadas.predicate(query) && !frescas.has(query.queryHash),
  });
}
