/*
 * Opens the scheduling screen for a ministry, with an optional service and month from the address.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { EscalarScreen } from '@/features/schedule-building/mes/EscalarScreen';

export default function EscalarRoute() {
  const parametros = useLocalSearchParams();
  const ministerioId = primeiro(parametros.ministerio);
  const culto = primeiro(parametros.culto);
  const mes = primeiro(parametros.mes);
  // `join` leaves an empty place for a missing value: m1 with only a month x gives "m1::x", with
  // only a service x "m1:x:", so the two keys differ.
  return ministerioId ? (
    <EscalarScreen
      // Who comes for another service finds that one open.
      key={[ministerioId, culto, mes].join(':')}
      ministerioId={ministerioId}
      culto={culto}
      mes={mes}
    />
  ) : null;
}
