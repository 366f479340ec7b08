import { useLocalSearchParams } from 'expo-router';
import { EditarMusicaScreen } from '@/features/repertoire/editor/EditarMusicaScreen';
import { primeiro } from '@/features/repertoire/rotas';

export default function EditarMusicaRoute() {
  const parametros = useLocalSearchParams();
  const ministerioId = primeiro(parametros.ministerio);
  return ministerioId ? (
    <EditarMusicaScreen
      key={ministerioId}
      ministerioId={ministerioId}
      musicaId={primeiro(parametros.musica)}
    />
  ) : null;
}
