import { type Repertorio, repertorioOptions } from '@/core/data/repertoire';
import type { MemberResources } from '@/session/member-watcher';

/**
 * The repertoire as it stands on the server at this moment, for writes that send back whole songs
 * or lists. The screens show it too.
 */
export async function lerRepertorioAgora(
  { api, cache, scope }: MemberResources,
  ministryId: string,
): Promise<Repertorio> {
  const opcoes = repertorioOptions(api, scope, ministryId);
  // One that is under way may have begun before somebody else's change.
  await cache.cancelQueries({ queryKey: opcoes.queryKey, exact: true });
  return cache.fetchQuery({ ...opcoes, staleTime: 0 });
}
