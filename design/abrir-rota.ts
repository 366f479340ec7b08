import { type Href, router } from 'expo-router';
import { NavigationContext } from 'expo-router/react-navigation';
import { useContext, useEffect } from 'react';
import { ROTA_DO_INICIO } from '@/core/rotas';
import { useDepoisDeFechar } from '@/design/kit/depois-de-fechar';

const ehAba = (rota: Href) =>
  (typeof rota === 'string' ? rota : rota.pathname).startsWith(ROTA_DO_INICIO);

/**
 * Goes to a screen of the member area from anywhere in it. A tab is gone back to, for opening it
 * from a screen above the tabs would lay a second set of tabs over that screen.
 */
export function abrirRota(rota: Href): void {
  if (ehAba(rota) && router.canDismiss()) router.dismissTo(rota);
  else router.navigate(rota);
}

/**
 * Goes back to the place that a link names. A reload or an opened link has only the tabs below the
 * screen, and the place isn't the one that was open there: then it takes this screen's own.
 */
export function useVoltarPara(lugar: Href): () => void {
  const navegacao = useContext(NavigationContext);
  return () => {
    const soAsAbas = navegacao?.getState().index === 1;
    if (!soAsAbas) voltar(lugar);
    else if (ehAba(lugar)) abrirRota(lugar);
    else router.replace(lugar);
  };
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
