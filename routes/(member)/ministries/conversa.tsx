/*
 * Opens one conversation of a ministry from the address, and draws nothing without a ministry.
 */
import { useLocalSearchParams } from 'expo-router';
import { CANAL_GERAL, primeiro } from '@/core/rotas';
import { TelaDaConversa } from '@/features/communication/conversa/TelaDaConversa';

export default function ConversaRoute() {
  const parametros = useLocalSearchParams();
  const ministerioId = primeiro(parametros.ministerio);
  // Without a channel the general one opens; the channel is part of the key, so another one mounts
  // the screen anew.
  const canal = primeiro(parametros.canal) ?? CANAL_GERAL;
  return ministerioId ? (
    <TelaDaConversa key={`${ministerioId}:${canal}`} ministerioId={ministerioId} canal={canal} />
  ) : null;
}
