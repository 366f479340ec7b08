import { useMutation, useMutationState } from '@tanstack/react-query';
import type { ApiClient } from '@/core/api/client';
import {
  amend,
  type DataCache,
  KEPT_FRESH,
  type QueryOptions,
  readNow,
} from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import { type MarcaDaLicao, marcarLicao } from '@/features/community/estudos/dados';

type Marcando = {
  api: ApiClient;
  cache: DataCache;
  estudoId: string;
  /** How the member's progress in this study is read. */
  progresso: QueryOptions<string[]>;
  /** What the church has said last. */
  lidas: readonly string[] | undefined;
};

const consta = (lidas: readonly string[], { licaoId, concluida }: MarcaDaLicao): boolean =>
  lidas.includes(licaoId) === concluida;

const comAMarca = (lidas: readonly string[], { licaoId, concluida }: MarcaDaLicao): string[] => {
  const outras = lidas.filter((id) => id !== licaoId);
  return concluida ? [...outras, licaoId] : outras;
};

/**
 * Marks lessons, one at a time. A mark shows from the tap on and is busy until the church's own record
 * has been read again. It belongs to the session and not to the screen: whoever closes the ministry
 * right after the tap has marked the lesson all the same.
 */
export function useMarcarLicao({ api, cache, estudoId, progresso, lidas }: Marcando) {
  const { queryKey } = progresso;
  const filtro = { mutationKey: queryKey, exact: true, status: 'pending' } as const;
  const [pendente] = useMutationState(
    { filters: filtro, select: ({ state }) => state.variables as MarcaDaLicao },
    cache,
  );
  const { mutate, error, variables } = useMutation(
    {
      mutationKey: queryKey,
      retry: KEPT_FRESH.retry,
      mutationFn: async (marca: MarcaDaLicao) => {
        await gravarConferindo(
          () => marcarLicao(api, estudoId, marca),
          async () => consta(await readNow(cache, progresso), marca),
        );
        // It stands now, also while the church can't be asked for its record.
        amend<string[]>(cache, queryKey, (antes) => comAMarca(antes, marca));
      },
      onSettled: () => cache.invalidateQueries({ queryKey, exact: true }),
    },
    cache,
  );
  // Its reply was lost and the church could be asked only later: whoever tried again would undo it.
  const chegou = lidas !== undefined && variables !== undefined && consta(lidas, variables);
  return {
    salvando: pendente !== undefined,
    falha: pendente || chegou ? null : error,
    /** What is to be shown as done. */
    feitas: lidas && pendente ? comAMarca(lidas, pendente) : lidas,
    marcar: (marca: MarcaDaLicao) => {
      // Two taps can come before the next drawing has disabled the row.
      if (cache.isMutating(filtro) === 0) mutate(marca);
    },
  };
}
