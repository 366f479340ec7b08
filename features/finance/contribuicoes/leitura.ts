/*
 * Ties the contributions query to the shell's live reading, together with the tables whose changes
 * concern it.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { CONTRIBUTION_TABLES, contributionsOptions } from '@/features/finance/contribuicoes/dados';
import type { MinhasContribuicoes } from '@/features/finance/registros';
import { useMinistryShell } from '@/features/ministry-shell/context';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';

/** One year of a member's contributions, or the one that the church chooses, kept fresh. */
export function useContributionQuery(
  ministryId: string,
  personId: string | null,
  year: string | undefined,
  enabled = true,
): UseQueryResult<MinhasContribuicoes> | undefined {
  const { cache } = useMinistryShell();
  // While it is disabled or the shell has no cache, no query is handed over; callers must expect
  // an undefined result.
  return useLeituraAoVivo(
    enabled && cache
      ? (api, scope) => contributionsOptions({ api, cache, scope, ministryId, personId, year })
      : undefined,
    CONTRIBUTION_TABLES,
  );
}
