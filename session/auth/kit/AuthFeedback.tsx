import { StyleSheet, Text, View } from 'react-native';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { theme, useCores } from '@/design/theme';

type AuthFeedbackProps = { notice?: string | null; error?: string | null };

export function AuthFeedback({ notice, error }: AuthFeedbackProps) {
  const { textoSecundario } = useCores();
  if (!notice && !error) return null;
  return (
    <View style={estilos.coluna}>
      {notice ? (
        <View accessible aria-live="polite">
          <Text style={[estilos.texto, { color: textoSecundario }]}>{notice}</Text>
        </View>
      ) : null}
      <TextoDeErro texto={error} style={estilos.texto} />
    </View>
  );
}

const estilos = StyleSheet.create({
  coluna: { gap: 6 },
  texto: { fontFamily: theme.fonts.regular, fontSize: 14, lineHeight: 20 },
});
