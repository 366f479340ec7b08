import { type Href, router } from 'expo-router';
import { useEffect, useState } from 'react';

/**
 * Goes to a screen of the member area from anywhere in it. A tab is gone back to, for opening it
 * from a screen above the tabs would lay a second set of tabs over that screen.
 */
export function abrirRota(rota: Href): void {
  const caminho = typeof rota === 'string' ? rota : rota.pathname;
  if (caminho.startsWith('/(member)/(tabs)') && router.canDismiss()) router.dismissTo(rota);
  else router.navigate(rota);
}

/**
 * For a sheet that leads to a screen: mark the way in the moment of the tap, close the sheet, and
 * follow it in `aoTerminarDeFechar`. A screen opened under a sheet would stay covered by it. Where
 * the sheet goes together with what drew it, the way is followed by itself.
 */
export function useRotaAdiada() {
  const [adiada] = useState(criarRotaAdiada);
  useEffect(() => adiada.seguir, [adiada]);
  return adiada;
}

function criarRotaAdiada() {
  let marcada: Href | undefined;
  return {
    marcar: (rota: Href) => {
      marcada = rota;
    },
    seguir: () => {
      const rota = marcada;
      marcada = undefined;
      if (rota) abrirRota(rota);
    },
  };
}
