import { ApiError } from '@/core/api/errors';
import type { QueryOptions } from '@/core/data/data-cache';
import { mensagemDoErro } from '@/design/feedback/acao';
import { useConsulta, useOpcoes } from '@/session/leitura';
import type { MemberResources } from '@/session/member-watcher';

export type Leitura<T> = {
  /** As last read; missing until the first success. */
  readonly dados: T | undefined;
  readonly carregando: boolean;
  /** The server's own words for the failure, where they can be shown. */
  readonly erro: string | undefined;
  /** There is nothing to show. */
  readonly falhou: boolean;
  /**
   * What stands there is from before: the last read failed. Money that has been booked since isn't in it,
   * and would be booked again. Draw `LeituraAntiga` above it.
   */
  readonly antiga: boolean;
  readonly tentar: () => void;
};

/** How a finance read stands. Without `montar` nothing is read, and it goes on loading. */
export function useLeitura<T>(
  montar: ((resources: MemberResources) => QueryOptions<T>) | null | undefined | false,
): Leitura<T> {
  const { result } = useConsulta(useOpcoes(montar));
  const erro = result?.error;
  return {
    dados: result?.data,
    carregando: !result || result.isPending,
    erro: erro instanceof ApiError ? mensagemDoErro(erro, '') || undefined : undefined,
    falhou: result?.isError === true && result.data === undefined,
    antiga: result?.isError === true && result.data !== undefined,
    tentar: () => void result?.refetch(),
  };
}
