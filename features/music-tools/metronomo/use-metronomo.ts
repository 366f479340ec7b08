import { useEffect, useState, useSyncExternalStore } from 'react';
import type { Acentos } from '@/features/music-tools/metronomo/compasso';
import { criarMetronomo, prepararSons } from '@/features/music-tools/metronomo/metronomo';
import { useSomAcordado } from '@/features/music-tools/use-som-acordado';

/** A metronome that lives as long as its screen. What it begins with counts only then. */
export function useMetronomo(bpmInicial?: number, acentosIniciais?: Acentos) {
  const [metronomo] = useState(() => criarMetronomo(bpmInicial, acentosIniciais));
  const estado = useSyncExternalStore(metronomo.assinar, metronomo.estado);
  useSomAcordado();
  useEffect(() => {
    prepararSons();
    return metronomo.parar;
  }, [metronomo]);
  return { ...metronomo, ...estado };
}

export type ControleDoMetronomo = ReturnType<typeof useMetronomo>;
