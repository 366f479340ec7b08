import { useLocalSearchParams } from 'expo-router';
import { PastaScreen } from '@/features/repertoire/pastas/PastaScreen';
import { primeiro } from '@/features/repertoire/rotas';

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
