import type { UseQueryResult } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import type { Repertorio } from '@/core/data/repertoire';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';

/** Missing for a ministry without a repertoire. */
export type LeituraDoRepertorio = UseQueryResult<Repertorio> | undefined;

type ComRepertorioProps = {
  leitura: LeituraDoRepertorio;
  /** There are songs to show, whose names and lengths only the repertoire has. */
  falta: boolean;
  /** What stands here is of no use without it. */
  soCom?: boolean;
  children: ReactNode;
};

/** Waits for the repertoire, and offers to read it again where that failed. */
export function ComRepertorio({ leitura, falta, soCom = false, children }: ComRepertorioProps) {
  if (!leitura || !falta) return children;
  if (leitura.isPending) return <Carregando texto="Carregando o repertório…" />;
  return (
    <>
      <ErroDeLeitura
        texto="Não foi possível carregar o repertório. Verifique a conexão."
        aoTentar={() => leitura.refetch()}
      />
      {soCom ? null : children}
    </>
  );
}
