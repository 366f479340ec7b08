import type { UseQueryResult } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';

type Lista<T> = Pick<UseQueryResult<T[]>, 'data' | 'refetch'>;

/**
 * For a management screen that another screen has opened for one record, to edit or delete it: once the
 * list is there, it is asked for that record, a single time. A list of some minutes ago may not have it
 * yet, and is read again first; `ocupada` says that the member has begun something else by then.
 * `encerrar` leads back to where the member came from, if that was it.
 */
export function usePedidoDaRota<T extends { id: string }>(
  lista: Lista<T> | undefined,
  pedido: string | undefined,
  ocupada: boolean,
  atender: (registro: T) => void,
) {
  const veioPorEle = useRef(false);
  const comecar = useEffectEvent((registros: readonly T[] | undefined) => {
    const registro = registros?.find(({ id }) => id === pedido);
    if (registro && !ocupada) {
      veioPorEle.current = true;
      atender(registro);
    }
    return registro !== undefined;
  });
  const comALista = useEffectEvent(() => comecar(lista?.data));
  const reler = useEffectEvent(() => lista?.refetch({ cancelRefetch: false }));
  const leu = lista?.data !== undefined;
  useEffect(() => {
    if (!leu || !pedido || comALista()) return;
    let aqui = true;
    reler()?.then(({ data }) => {
      if (aqui) comecar(data);
    });
    return () => {
      aqui = false;
    };
  }, [leu, pedido]);
  return {
    encerrar: () => {
      if (!veioPorEle.current) return;
      veioPorEle.current = false;
      if (router.canGoBack()) router.back();
    },
  };
}
