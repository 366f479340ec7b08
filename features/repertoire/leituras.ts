import { useContext } from 'react';
import { isAmbiguousWriteError } from '@/core/api/errors';
import { ALWAYS_OLD } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import { type Repertorio, repertorioOptions } from '@/core/data/repertoire';
import { type Culto, cultoOptions } from '@/core/data/services';
import { type Acao, useAcao } from '@/design/feedback/acao';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import { type Leitura, useLeitura } from '@/session/leitura';
import { MemberResourcesContext } from '@/session/member-resources';

export const ERRO_DO_REPERTORIO =
  'Não foi possível salvar no repertório. Verifique a conexão e tente de novo.';

/**
 * For screens that send back whole songs, folders or lists: what they don't know of would be erased, so they
 * read it as they open, however new the last reading.
 */
export const repertorioDeAgora: typeof repertorioOptions = (...deQue) => ({
  ...repertorioOptions(...deQue),
  staleTime: ALWAYS_OLD,
});

type LeituraDoRepertorio = {
  /** Off for a ministry without a repertoire: nothing is read. */
  ligado?: boolean;
  /** As `repertorioDeAgora`. */
  aoAbrir?: boolean;
};

export const useRepertorio = (
  ministerioId: string,
  { ligado = true, aoAbrir = false }: LeituraDoRepertorio = {},
): Leitura<Repertorio> | undefined => {
  const opcoes = aoAbrir ? repertorioDeAgora : repertorioOptions;
  return useLeitura(ligado && (({ api, scope }) => opcoes(api, scope, ministerioId)));
};

/** A schedule as the service that it is; nothing without one. */
export const useCultoDaEscala = (
  ministerioId: string,
  escalaId: string | undefined,
): Leitura<Culto> | undefined =>
  useLeitura(
    escalaId ? ({ api, scope }) => cultoOptions(api, scope, ministerioId, escalaId) : undefined,
  );

/**
 * What `useAcao` runs after each write in the repertoire. The write's answer stands in the cache
 * already, so everything is only marked as old; after a write that nobody knows the outcome of, the
 * repertoire is read.
 */
export function useRelerRepertorio(ministerioId: string): (falha?: unknown) => Promise<void> {
  const resources = useContext(MemberResourcesContext);
  return async (falha) => {
    if (!resources) return;
    const { cache, scope } = resources;
    const queryKey = louvorKeys.repertorio(scope, ministerioId);
    await cache.invalidateQueries({ queryKey, refetchType: 'none' });
    if (falha !== undefined && isAmbiguousWriteError(falha)) {
      await lerRepertorioAgora(resources, ministerioId);
    }
  };
}

/** Runs a screen's writes in the repertoire. */
export const useAcaoDoRepertorio = (ministerioId: string): Acao =>
  useAcao(useRelerRepertorio(ministerioId), ERRO_DO_REPERTORIO);
