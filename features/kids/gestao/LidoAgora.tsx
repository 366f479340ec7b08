import type { UseQueryResult } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';

type Leitura<T> = Pick<UseQueryResult<T>, 'data' | 'isError' | 'isFetching'> & {
  refetch: () => void;
};

type LidoAgoraProps<T> = {
  leitura: Leitura<T> | undefined;
  carregando?: string;
  /** What a failure says. */
  falha?: string;
  children: (dados: T) => ReactNode;
};

/**
 * What the kids' team has read. A re-read that fails takes the place of the old list: nobody hands a child
 * over by one that may be wrong.
 */
export function LidoAgora<T>({ leitura, carregando, falha, children }: LidoAgoraProps<T>) {
  if (leitura?.isError && !leitura.isFetching) {
    return <ErroDeLeitura texto={falha} aoTentar={leitura.refetch} />;
  }
  if (leitura?.data === undefined || leitura.isError) return <Carregando texto={carregando} />;
  return children(leitura.data);
}

/** Two reads that only make sense together. What is tried again is the one that has failed. */
export function juntas<A, B>(
  uma: Leitura<A> | undefined,
  outra: Leitura<B> | undefined,
): Leitura<[A, B]> | undefined {
  if (!uma || !outra) return undefined;
  const falhas = [uma, outra].filter(({ isError }) => isError);
  return {
    data: uma.data === undefined || outra.data === undefined ? undefined : [uma.data, outra.data],
    isError: falhas.length > 0,
    isFetching: falhas.some(({ isFetching }) => isFetching),
    refetch: () => {
      for (const { refetch } of falhas) refetch();
    },
  };
}
