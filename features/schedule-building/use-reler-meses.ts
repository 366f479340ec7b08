import { useContext } from 'react';
import { memberKeys } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { escalarKeys } from '@/core/data/schedule-months';
import { MemberResourcesContext } from '@/session/member-resources';

/**
 * Reads again what a change of a ministry's schedules can show in. Ends with the months that leaders
 * build; the ministry's other screens and the home follow by themselves.
 */
export function useRelerMeses(ministerioId: string): () => Promise<void> {
  const resources = useContext(MemberResourcesContext);
  return async () => {
    if (!resources) return;
    const { cache, scope } = resources;
    await cache.invalidateQueries({ queryKey: escalarKeys.meses(scope, ministerioId) });
    cache.invalidateQueries({ queryKey: ministryShellKeys.ministry(scope, ministerioId) });
    cache.invalidateQueries({ queryKey: memberKeys.home(scope) });
  };
}
