import type { UseQueryResult } from '@tanstack/react-query';
import { useEffect } from 'react';
import { isPassing } from '@/core/api/errors';

const PRIMEIRA_ESPERA = 3_000;
const MAIOR_ESPERA = 30_000;

/**
 * Reads again, less and less often, what failed before it was ever there: for a page that shows
 * nothing but its skeleton until then. A refusal is final.
 */
export function useInsistir(result: UseQueryResult<unknown> | undefined): void {
  const falhas = result?.errorUpdateCount ?? 0;
  const insistir = result?.isLoadingError === true && isPassing(result.error);
  const refetch = result?.refetch;
  useEffect(() => {
    if (!insistir || !refetch) return;
    const espera = Math.min(MAIOR_ESPERA, PRIMEIRA_ESPERA * 2 ** (falhas - 1));
    const timer = setTimeout(refetch, espera);
    return () => clearTimeout(timer);
  }, [insistir, falhas, refetch]);
}
