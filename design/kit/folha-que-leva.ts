import type { Href } from 'expo-router';
import { useLayoutEffect, useRef } from 'react';
import { useRotaAdiada } from '@/design/abrir-rota';
import { useAbertura } from '@/design/kit/abertura';

/**
 * A sheet that makes something and leads on to its screen. Whoever has closed it meanwhile is at something
 * else, and stays there. `seguir` is the sheet's `aoTerminarDeFechar`.
 */
export function useFolhaQueLeva<T = void>() {
  const folha = useAbertura<T>();
  const { marcar, seguir } = useRotaAdiada();
  const { aberta, numero } = folha;
  const agora = useRef<number>(undefined);
  useLayoutEffect(() => {
    agora.current = aberta ? numero : undefined;
  }, [aberta, numero]);
  return {
    folha,
    seguir: () => {
      folha.saiu();
      seguir();
    },
    /** To be called from the opening that has made it. */
    levarA: (rota: Href) => {
      if (agora.current === numero) marcar(rota);
    },
  };
}
