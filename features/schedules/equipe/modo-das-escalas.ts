import { useState } from 'react';
import { readNow, write } from '@/platform/secure-storage';

const MODOS = ['linha', 'lista', 'calendario'] as const;

/** How a ministry's schedules are shown: by day, by month in single rows, or in the calendar. */
export type ModoDasEscalas = (typeof MODOS)[number];

const CHAVE = 'escalas_modo';

function lerModo(): ModoDasEscalas {
  const guardado = readNow(CHAVE);
  return MODOS.find((modo) => modo === guardado) ?? 'linha';
}

/** The mode chosen last, in whichever ministry, and what changes it for this and the next time. */
export function useModoDasEscalas() {
  const [modo, setModo] = useState(lerModo);
  const aoTrocar = (novo: ModoDasEscalas) => {
    setModo(novo);
    // Where the phone can't keep it, it holds for as long as the screen is open.
    write(CHAVE, novo).catch(() => {});
  };
  return [modo, aoTrocar] as const;
}
