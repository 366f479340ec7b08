import { readNow } from '@/core/data/data-cache';
import { type Repertorio, repertorioOptions } from '@/core/data/repertoire';
import type { MemberResources } from '@/session/member-watcher';

/**
 * The repertoire as it stands on the server at this moment, for writes that send back whole songs
 * or lists. The screens show it too.
 */
export const lerRepertorioAgora = (
  { api, cache, scope }: MemberResources,
  ministerioId: string,
): Promise<Repertorio> => readNow(cache, repertorioOptions(api, scope, ministerioId));
