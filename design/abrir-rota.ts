import { type Href, router } from 'expo-router';

/**
 * Goes to a screen of the member area from anywhere in it. A tab is gone back to, for opening it
 * from a screen above the tabs would lay a second set of tabs over that screen.
 */
export function abrirRota(rota: Href): void {
  const caminho = typeof rota === 'string' ? rota : rota.pathname;
  if (caminho.startsWith('/(member)/(tabs)') && router.canDismiss()) router.dismissTo(rota);
  else router.navigate(rota);
}
