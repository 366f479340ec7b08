/*
 * Opens a ministry's archived conversations, or nothing when the address has no `ministerio`; the
 * key mounts the screen anew for another ministry.
 */
import { useLocalSearchParams } from 'expo-router';
import { primeiro } from '@/core/rotas';
import { ConversasArquivadasScreen } from '@/features/communication/conversa/ConversasArquivadasScreen';

export default function ConversasArquivadasRoute() {
  const ministerioId = primeiro(useLocalSearchParams().ministerio);
  return ministerioId ? (
    <ConversasArquivadasScreen key={ministerioId} ministerioId={ministerioId} />
  ) : null;
}
