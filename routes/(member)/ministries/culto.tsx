/*
 * Opens one service of a ministry, and draws nothing unless the address names both `ministerio`
 * and `escala`. Both make up the key, so a change of either starts the screen with fresh state.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { CultoScreen } from '@/features/services/culto/CultoScreen';

export default function CultoRoute() {
  const parametros = useLocalSearchParams();
  const ministerioId = primeiro(parametros.ministerio);
  const escalaId = primeiro(parametros.escala);
  return ministerioId && escalaId ? (
    <CultoScreen
      key={`${ministerioId}:${escalaId}`}
      ministerioId={ministerioId}
      escalaId={escalaId}
    />
  ) : null;
}
