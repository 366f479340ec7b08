/*
 * Opens a folder of a ministry's repertoire, remounting the screen when the ministry changes.
 * Exactly nova=1 sets the flag; nova=true doesn't.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { PastaScreen } from '@/features/repertoire/pastas/PastaScreen';

export default function PastaRoute() {
  const { ministerio, pasta, nova } = useLocalSearchParams();
  const ministerioId = primeiro(ministerio);
  if (!ministerioId) return null;
  return (
    <PastaScreen
      key={ministerioId}
      ministerioId={ministerioId}
      pastaId={primeiro(pasta)}
      nova={primeiro(nova) === '1'}
    />
  );
}
