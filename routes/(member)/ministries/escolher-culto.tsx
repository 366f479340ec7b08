/*
 * Opens the choice of a service for a ministry, whose id is taken from `ministryId` first and then
 * from `ministerio`; with neither it draws nothing.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { EscolherCultoScreen } from '@/features/schedule-building/escolher/EscolherCultoScreen';

export default function EscolherCultoRoute() {
  const { ministryId, ministerio } = useLocalSearchParams();
  const ministerioId = primeiro(ministryId) ?? primeiro(ministerio);
  return ministerioId ? (
    <EscolherCultoScreen key={ministerioId} ministerioId={ministerioId} />
  ) : null;
}
