/*
 * Opens the metronome with the tempo, title and accents that the address carries.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { lerAcentosDoEndereco } from '@/features/music-tools/metronomo/compasso';
import { MetronomoScreen } from '@/features/music-tools/metronomo/MetronomoScreen';

export default function MetronomoRoute() {
  const parametros = useLocalSearchParams();
  // Text such as "abc" becomes NaN and fails the check below, as "0" and "Infinity" do; the screen
  // then gets undefined.
  const bpm = Number(primeiro(parametros.bpm));
  return (
    <MetronomoScreen
      bpmInicial={bpm > 0 && Number.isFinite(bpm) ? bpm : undefined}
      titulo={primeiro(parametros.titulo)}
      acentosIniciais={lerAcentosDoEndereco(primeiro(parametros.acentos))}
    />
  );
}
