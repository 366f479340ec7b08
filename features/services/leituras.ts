import { useContext } from 'react';
import type { ApiClient } from '@/core/api/client';
import type { QueryOptions } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { MemberScope } from '@/core/data/member-keys';
import { fetchModelosDeRoteiro, type ModeloDeRoteiro } from '@/core/data/services';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';
import { ministryScheduleOptions } from '@/features/schedules/schedule-data';
import { type Leitura, useLeitura } from '@/session/leitura';
import { MemberResourcesContext } from '@/session/member-resources';

/** The ministry's schedules, line by line: the same reading that the ministry's own tabs show. */
export const useLinhasDaEquipe = (
  ministerioId: string,
  ligado = true,
): Leitura<LinhaDaEscala[]> | undefined =>
  useLeitura(
    ligado &&
      (({ api, scope }) => ({
        ...ministryScheduleOptions(api, scope, ministerioId, { incluirVazias: true }),
        // A service can be opened where no ministry is open, and then nothing else keeps them fresh.
        staleTime: 60_000,
      })),
  );

export const modelosOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<ModeloDeRoteiro[]> => ({
  queryKey: louvorKeys.modelos(scope, ministerioId),
  queryFn: ({ signal }) => fetchModelosDeRoteiro(api, ministerioId, signal),
  staleTime: 60_000,
  gcTime: 1_800_000,
  retry: 1,
});

/** Marks the templates as old; those that show are read again. */
export function useRelerModelos(ministerioId: string): () => Promise<void> {
  const resources = useContext(MemberResourcesContext);
  return async () => {
    if (!resources) return;
    const { cache, scope } = resources;
    await cache.invalidateQueries({ queryKey: louvorKeys.modelos(scope, ministerioId) });
  };
}
