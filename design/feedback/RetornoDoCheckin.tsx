/*
 * Draws the outcome of a check-in as one bordered box, marked as an alert for screen readers. The
 * tone settles only the colours, which come from the theme; title and details are shown as given,
 * and without details the title stands alone.
 */
import { StyleSheet, Text, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { useAVista } from '@/design/list/a-vista';
import { useTextos } from '@/design/textos';
import { raios, useCores } from '@/design/theme';

type RetornoDoCheckinProps = {
  tone: 'success' | 'warning' | 'info' | 'error';
  title: string;
  /**
   * Each text is also its React key, so two equal details would clash.
   */
  details?: readonly string[];
};

/** What a check-in at the church came to, above what it was about. */
export function RetornoDoCheckin({ tone, title, details = [] }: RetornoDoCheckinProps) {
  const { ok, compromisso, dado, alerta } = useCores();
  const { forte, texto } = useTextos();
  // A 'warning' takes `compromisso`, at half opacity for the border and 0.12 for the fill.
  const cor = { success: ok, warning: compromisso, info: dado, error: alerta }[tone];
  return (
    <View
      ref={useAVista(title)}
      accessible
      role="alert"
      aria-live="polite"
      style={[
        estilos.caixa,
        { borderColor: corComOpacidade(cor, 0.5), backgroundColor: corComOpacidade(cor, 0.12) },
      ]}
    >
      <Text style={forte}>{title}</Text>
      {details.map((detalhe) => (
        <Text key={detalhe} style={texto}>
          {detalhe}
        </Text>
      ))}
    </View>
  );
}

const estilos = StyleSheet.create({
  caixa: { gap: 4, padding: 14, borderWidth: 1, borderRadius: raios.cartao },
});
