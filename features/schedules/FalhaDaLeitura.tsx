/*
 * Puts a failed reading into words and decides whether the member may try again.
 */
import { ApiError } from '@/core/api/errors';
import { mensagemDoErro } from '@/design/feedback/acao';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';

export const SEM_PERMISSAO = 'Você não tem permissão para acessar as escalas deste ministério.';

type FalhaDaLeituraProps = { texto: string; aoTentar?: () => void };

export const FalhaDaLeitura = (props: FalhaDaLeituraProps) => (
  <ErroDeLeitura {...props} rotulo="Tentar novamente" />
);

type FalhaDaPrimeiraLeituraProps = {
  error: Error;
  /** "suas escalas" */
  oQue: string;
  /**
   * Not handed on for 403 and 404, so those failures come without a retry.
   */
  aoTentar: () => void;
};

/** Stands in place of the schedules while there are none to show. */
export function FalhaDaPrimeiraLeitura({ error, oQue, aoTentar }: FalhaDaPrimeiraLeituraProps) {
  // An error that isn't an `ApiError` counts as 0, which matches neither case below: it gets the
  // general message and keeps its retry.
  const status = error instanceof ApiError ? error.status : 0;
  if (status === 403) return <FalhaDaLeitura texto={SEM_PERMISSAO} />;
  return (
    <FalhaDaLeitura
      texto={mensagemDoErro(
        error,
        `Não foi possível carregar ${oQue}. Verifique a conexão e tente novamente.`,
      )}
      aoTentar={status === 404 ? undefined : aoTentar}
    />
  );
}
