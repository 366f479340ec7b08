/*
 * Opens the schedule form for a ministry, whose id may come as `ministryId` or, failing that, as
 * `ministerio`.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { EscalaFormScreen } from '@/features/schedule-building/formulario/EscalaFormScreen';

export default function EscalaFormRoute() {
  const parametros = useLocalSearchParams();
  const ministerioId = primeiro(parametros.ministryId) ?? primeiro(parametros.ministerio);
  // Anything but 'culto', a missing value too, counts as 'ministerio'.
  const tipo = primeiro(parametros.tipo) === 'culto' ? 'culto' : 'ministerio';
  const eventoId = primeiro(parametros.eventoId);
  const escalaId = primeiro(parametros.escalaId);
  // With ministry m1 and schedule s9 the key is "m1:s9"; without a schedule, type and event stand
  // in, as in "m1:culto:e4". The month is not in the key, so changing it alone doesn't reset the
  // form.
  return ministerioId ? (
    <EscalaFormScreen
      key={[ministerioId, ...(escalaId ? [escalaId] : [tipo, eventoId])].join(':')}
      ministerioId={ministerioId}
      tipo={tipo}
      eventoId={eventoId}
      escalaId={escalaId}
      mes={primeiro(parametros.mes)}
    />
  ) : null;
}
