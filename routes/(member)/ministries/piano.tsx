/*
 * Opens the piano, starting where the address says if that is a whole number above zero; "2.5"
 * gives undefined.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { PianoScreen } from '@/features/music-tools/piano/PianoScreen';

export default function PianoRoute() {
  const inicio = Number(primeiro(useLocalSearchParams().inicio));
  return (
    <PianoScreen inicioInicial={Number.isInteger(inicio) && inicio > 0 ? inicio : undefined} />
  );
}
