import { ActivityIndicator, Text, View } from 'react-native';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { FadeIn } from '@/design/motion';
import { useCores } from '@/design/theme';

/** A read that answers sooner never shows the row. */
const ESPERA = 180;

type CarregandoProps = {
  texto?: string;
  /** Spoken name of the spinner, where the text alone doesn't say what is being read. */
  rotulo?: string;
};

export function Carregando({ texto = 'Carregando…', rotulo }: CarregandoProps) {
  const estilos = useEstilosDaGestao();
  const { primaria } = useCores();
  return (
    <FadeIn delay={ESPERA}>
      <View accessible role="status" aria-live="polite" style={estilos.carregando}>
        <ActivityIndicator color={primaria} aria-label={rotulo} />
        <Text style={estilos.textoSecundario}>{texto}</Text>
      </View>
    </FadeIn>
  );
}
