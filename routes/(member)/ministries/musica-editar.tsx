/*
 * Opens the song editor for the ministry in the address, and renders nothing without one.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { EditarMusicaScreen } from '@/features/repertoire/editor/EditarMusicaScreen';

export default function EditarMusicaRoute() {
  const parametros = useLocalSearchParams();
  // As the key too, it remounts the editor when the ministry changes.
  const ministerioId = primeiro(parametros.ministerio);
  return ministerioId ? (
    <EditarMusicaScreen
      key={ministerioId}
      ministerioId={ministerioId}
      musicaId={primeiro(parametros.musica)}
    />
  ) : null;
}
