import type { UseQueryResult } from '@tanstack/react-query';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';

type EsperaDaLeituraProps = {
  leitura: Pick<UseQueryResult, 'isError' | 'refetch'> | undefined;
  /** What a failure says. */
  falha?: string;
  /** What is being read, such as "Carregando o mês…". */
  carregando?: string;
};

/** Stands in place of what has not been read yet, or could not be. */
export function EsperaDaLeitura({ leitura, falha, carregando }: EsperaDaLeituraProps) {
  if (!leitura?.isError) return <Carregando texto={carregando} />;
  return <ErroDeLeitura texto={falha} aoTentar={leitura.refetch} />;
}
