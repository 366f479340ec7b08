import { useLocalSearchParams } from 'expo-router';
import type { ComponentType } from 'react';

/**
 * For the route files of the management screens: opens one for the ministry that the address names,
 * and made anew for another one. Without a ministry there is nothing to show.
 */
export function RotaDaGestao({ Tela }: { Tela: ComponentType<{ ministerioId: string }> }) {
  const { ministerio } = useLocalSearchParams();
  const ministerioId = Array.isArray(ministerio) ? ministerio[0] : ministerio;
  return ministerioId ? <Tela key={ministerioId} ministerioId={ministerioId} /> : null;
}
