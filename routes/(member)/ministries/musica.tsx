/*
 * Opens one song of a ministry from the address, and renders nothing unless both are named.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { MusicaScreen } from '@/features/repertoire/musica/MusicaScreen';

export default function MusicaRoute() {
  const parametros = useLocalSearchParams();
  const ministerio = primeiro(parametros.ministerio);
  const musica = primeiro(parametros.musica);
  // Kept as text until it is passed on, because Number(undefined) would give the screen NaN
  // instead of undefined.
  const vez = primeiro(parametros.vez);
  if (!ministerio || !musica) return null;
  return (
    <MusicaScreen
      key={ministerio}
      ministerioId={ministerio}
      musicaId={musica}
      versaoId={primeiro(parametros.versao)}
      escalaId={primeiro(parametros.escala)}
      vez={vez === undefined ? undefined : Number(vez)}
    />
  );
}
