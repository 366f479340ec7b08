import type { UseQueryResult } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import type { ApiClient } from '@/core/api/client';
import type { QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { Vazio } from '@/design/kit/Vazio';
import { temDireito, useGestao } from '@/features/management/gestao';
import { useConsulta, useOpcoes } from '@/session/leitura';

type Opcoes<T> = (api: ApiClient, scope: MemberScope, ministerioId: string) => QueryOptions<T[]>;

/**
 * One list of what leaders keep for their ministry. Nothing is asked before the right is known: the server
 * would send those of the whole church.
 */
export function useListaDaGestao<T>(ministerioId: string, opcoes: Opcoes<T>) {
  const { gestao } = useGestao(ministerioId);
  const { result, observer } = useConsulta(
    useOpcoes(temDireito(gestao) && (({ api, scope }) => opcoes(api, scope, ministerioId))),
  );
  return { result, atualizar: observer?.refetch };
}

type EstadoDaListaProps<T> = {
  result: Pick<UseQueryResult<T[]>, 'data' | 'isError' | 'refetch'> | undefined;
  vazio: { titulo: string; texto: string };
  /** What is being read, such as "Carregando avisos…". */
  carregando?: string;
  children: (lista: T[]) => ReactNode;
};

export function EstadoDaLista<T>({ result, vazio, carregando, children }: EstadoDaListaProps<T>) {
  if (!result?.data) return <EsperaDaLeitura leitura={result} carregando={carregando} />;
  if (result.data.length === 0) return <Vazio titulo={vazio.titulo}>{vazio.texto}</Vazio>;
  return children(result.data);
}
