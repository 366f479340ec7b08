import { useState } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { triggerLightHaptic } from '@/design/haptic';
import {
  bpmDosToques,
  registrarToque,
  type Toques,
} from '@/features/music-tools/metronomo/andamento';

/** Finds the tempo that somebody taps. `aoEncostar` is for the moment when the finger comes down. */
export function useToques(aoAchar: (bpm: number) => void) {
  const [toques, setToques] = useState<Toques>([]);
  function aoEncostar({ nativeEvent }: GestureResponderEvent) {
    triggerLightHaptic();
    // The finger's own time: the script may be late. A key of a keyboard brings none.
    const novos = registrarToque(toques, nativeEvent.timestamp ?? performance.now());
    setToques(novos);
    const bpm = bpmDosToques(novos);
    if (bpm !== undefined) aoAchar(bpm);
  }
  return { toques, aoEncostar };
}
