import { router } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';

/**
 * For a management screen that another screen has opened for one record, to edit or delete it: once the
 * list is there, it is asked for that record, a single time. `encerrar` leads back to where the member
 * came from, if that was it.
 */
export function usePedidoDaRota<T extends { id: string }>(
  lista: readonly T[] | undefined,
  pedido: string | undefined,
  atender: (registro: T) => void,
) {
  const veioPorEle = useRef(false);
  const comecar = useEffectEvent(() => {
    const registro = lista?.find(({ id }) => id === pedido);
    if (!registro) return;
    veioPorEle.current = true;
    atender(registro);
  });
  const leu = lista !== undefined;
  useEffect(() => {
    if (leu && pedido) comecar();
  }, [leu, pedido]);
  return {
    encerrar: () => {
      if (!veioPorEle.current) return;
      veioPorEle.current = false;
      if (router.canGoBack()) router.back();
    },
  };
}
