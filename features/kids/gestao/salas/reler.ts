import { useContext } from 'react';
import { memberKeys } from '@/core/data/member-keys';
import { useReler } from '@/features/management/leitura';
import { MemberResourcesContext } from '@/session/member-resources';

/** Rooms open at the services of the church's agenda, so that is read again with them. */
export function useRelerSalas(ministerioId: string): () => Promise<void> {
  const resources = useContext(MemberResourcesContext);
  return useReler(ministerioId, resources ? [memberKeys.churchEvents(resources.scope)] : []);
}
