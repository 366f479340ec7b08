/*
 * Draws a spinner and a line of text as one accessible status, so that a screen reader meets a
 * single polite message, while `FadeIn` holds the row back for `ESPERA`.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import { FadeIn } from '@/design/motion';
import { useCores } from '@/design/theme';
import { useEstilosDaGestao } from '@/features/management/estilos';

/** A read that answers sooner never shows the row. */
const ESPERA = 180;

export function Carregando({ texto = 'Carregando…' }: { texto?: string }) {
  const estilos = useEstilosDaGestao();
  const { primaria } = useCores();
  return (
    <FadeIn delay={ESPERA}>
      <View accessible role="status" aria-live="polite" style={estilos.carregando}>
        <ActivityIndicator color={primaria} />
        <Text style={estilos.textoSecundario}>{texto}</Text>
      </View>
    </FadeIn>
  );
}
