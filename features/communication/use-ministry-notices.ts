/*
 * Reads a ministry's notices through the shell's live read and reduces the result to what a screen
 * shows: a list, its loading state and an error text. The read gets its options only when the
 * permission, the cache, the subscription and member access are all there. Errors split in two: a
 * refusal hides what was read, another failure keeps it on show.
 */
import type { MinistrySummary } from '@/core/data/ministries';
import {
  canReadMinistryNotices,
  isMinistryNoticesAccessError,
  ministryNoticesOptions,
  NOTICE_TABLES,
  selectMinistryNotices,
} from '@/features/communication/notices';
import type { Aviso } from '@/features/communication/registros';
import { type MinistryPermissions, useMinistryShell } from '@/features/ministry-shell/context';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';
import { useChurchToday } from '@/session/use-church-today';

export type MinistryNoticesResult = {
  readonly canRead: boolean;
  readonly notices: readonly Aviso[];
  /** They have been read, even if there are none. */
  readonly ready: boolean;
  readonly loading: boolean;
  readonly error: string | undefined;
  readonly retry: () => void;
};

/** The open ministry's notices that are on the air, the newest first. */
export function useMinistryNotices(
  { id }: Pick<MinistrySummary, 'id'>,
  permissions: MinistryPermissions,
): MinistryNoticesResult {
  const { user, cache, scope, subscription } = useMinistryShell();
  const hoje = useChurchToday();
  const pode = canReadMinistryNotices(user, permissions) && cache && subscription;
  // Without options there is nothing to read; `canRead` and `loading` below both depend on a
  // result having come back.
  const result = useLeituraAoVivo(
    pode && scope?.access === 'member' ? (...de) => ministryNoticesOptions(...de, id) : undefined,
    NOTICE_TABLES,
  );
  // Whoever has lost the right to them no longer sees what was read before.
  const negado = isMinistryNoticesAccessError(result?.error);
  // Dropping the data here empties `notices` and turns `ready` false together, even if earlier
  // rows are still in the result.
  const data = negado ? undefined : result?.data;
  return {
    canRead: result !== undefined,
    notices: data ? selectMinistryNotices(data, id, hoje) : [],
    ready: data !== undefined,
    loading: result !== undefined && !data && !result.error,
    error: result?.error ? textoDaFalha(negado, data) : undefined,
    retry: () => {
      result?.refetch();
    },
  };
}

/**
 * An empty list gets the same text as no list, because there are no earlier notices to speak of.
 */
function textoDaFalha(negado: boolean, data: readonly Aviso[] | undefined): string {
  if (negado) return 'Você não tem permissão para ver os avisos deste ministério.';
  return data?.length
    ? 'Não foi possível atualizar os avisos. Exibindo os últimos avisos carregados.'
    : 'Não foi possível carregar os avisos. Verifique a conexão e tente novamente.';
}
