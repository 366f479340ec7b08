import { type Href, router } from 'expo-router';
import { useEffect } from 'react';
import { ROTA_DO_INICIO } from '@/core/rotas';
import { useDepoisDeFechar } from '@/design/kit/depois-de-fechar';

/**
 * Goes to a screen of the member area from anywhere in it. A tab is gone back to, for opening it
 * from a screen above the tabs would lay a second set of tabs over that screen.
 */
export function abrirRota(rota: Href): void {
  const caminho = typeof rota === 'string' ? rota : rota.pathname;
  if (caminho.startsWith(ROTA_DO_INICIO) && router.canDismiss()) router.dismissTo(rota);
  else router.navigate(rota);
}

/** Goes back, or to `senao` where the member came here directly. */
export function voltar(senao: Href): void {
  if (router.canGoBack()) router.back();
  else router.replace(senao);
}

/**
 * `useDepoisDeFechar` for a sheet that leads to a screen. Where the sheet goes together with what drew
 * it, the way is followed by itself.
 */
export function useRotaAdiada() {
  const { marcar, seguir } = useDepoisDeFechar();
  useEffect(() => seguir, [seguir]);
  return { marcar: (rota: Href) => marcar(() => abrirRota(rota)), seguir };
}
