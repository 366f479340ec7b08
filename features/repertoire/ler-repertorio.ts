import { ALWAYS_OLD, readNow } from '@/core/data/data-cache';
import { type Repertorio, repertorioOptions } from '@/core/data/repertoire';
import type { MemberResources } from '@/session/member-watcher';

/**
 * The repertoire as it stands on the server at this moment, for writes that send back whole songs
 * or lists. The screens show it too.
 */
export const lerRepertorioAgora = (
  { api, cache, scope }: MemberResources,
  ministerioId: string,
): Promise<Repertorio> =>
  // Somebody waits for it with a finger on the button, who had better hear at once that the line is gone.
  readNow(cache, { ...repertorioOptions(api, scope, ministerioId), retry: false });

/** For so long another leader's change may be missed: on a weak line a large repertoire takes as long. */
const RECENTE_MS = 10_000;

/**
 * The repertoire as it stood a moment ago, if the phone has read it then: for who only puts things in order,
 * again and again.
 */
export function repertorioRecente(
  { api, cache, scope }: MemberResources,
  ministerioId: string,
): Repertorio | undefined {
  const { queryKey } = repertorioOptions(api, scope, ministerioId);
  const { data, dataUpdatedAt = 0 } = cache.getQueryState<Repertorio>(queryKey) ?? {};
  const idade = Date.now() - dataUpdatedAt;
  return 0 <= idade && idade < RECENTE_MS ? data : undefined;
}

/** The same for who looks at what others have saved: it is read where it must be. */
export async function lerRepertorioRecente(
  resources: MemberResources,
  ministerioId: string,
): Promise<Repertorio> {
  const recente = () => repertorioRecente(resources, ministerioId);
  // A reading that is under way will do as well.
  if (!recente()) {
    const options = repertorioOptions(resources.api, resources.scope, ministerioId);
    await resources.cache.fetchQuery({ ...options, staleTime: ALWAYS_OLD });
  }
  return recente() ?? lerRepertorioAgora(resources, ministerioId);
}
