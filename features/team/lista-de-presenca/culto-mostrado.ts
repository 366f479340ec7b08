import { useState } from 'react';
import type { CultoDaPresenca } from '@/core/data/checkin/presence';
import { cultoInicial } from '@/features/team/lista-de-presenca/regras';

/**
 * The service that a month's list is about. It opens on today's, or the last one; after that only the
 * leader chooses another: at midnight somebody may still be marking the vigil.
 */
export function useCultoMostrado(cultos: readonly CultoDaPresenca[], hoje: string) {
  const [id, escolher] = useState<string>();
  const inicial = cultoInicial(cultos, hoje);
  const culto = cultos.find((um) => um.id === id) ?? cultos.find((um) => um.id === inicial);
  if (culto && culto.id !== id) escolher(culto.id);
  return { culto, escolher };
}
