import type { UseQueryResult } from '@tanstack/react-query';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';

type EsperaDaLeituraProps = {
  leitura: Pick<UseQueryResult, 'isError' | 'refetch'> | undefined;
  /** What a failure says. */
  falha?: string;
};

/** Stands in place of what has not been read yet, or could not be. */
export function EsperaDaLeitura({ leitura, falha }: EsperaDaLeituraProps) {
  if (!leitura?.isError) return <Carregando />;
  return <ErroDeLeitura texto={falha} aoTentar={leitura.refetch} />;
}
