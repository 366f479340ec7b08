import { useEffect, useState } from 'react';
import { criarPiano } from '@/features/music-tools/piano/piano';
import { useSomAcordado } from '@/features/music-tools/use-som-acordado';
import { onAppActivity } from '@/platform/app-activity';

/** Plays a note. The keyboard's own are made ready before anybody touches them. */
export function usePiano(inicio: number, oitavas: number): (nota: number) => void {
  const [piano] = useState(criarPiano);
  useSomAcordado();
  useEffect(() => piano.preparar(inicio, inicio + 12 * oitavas), [piano, inicio, oitavas]);
  // Otherwise the rest of a note would be heard when the member comes back.
  useEffect(() => onAppActivity((estado) => estado === 'background' && piano.calar()), [piano]);
  return piano.tocar;
}
