/*
 * Shows a form's notice, its error, or both, with the notice read out politely by screen readers
 * when it changes.
 */
import { StyleSheet, Text, View } from 'react-native';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';
import { theme } from '@/design/theme';

type AuthFeedbackProps = { notice?: string | null; error?: string | null };

export function AuthFeedback({ notice, error }: AuthFeedbackProps) {
  const { textoSecundario } = useTextos();
  // Null, undefined and empty words all count as nothing, and then no empty box is left to take up
  // a gap in the form.
  if (!notice && !error) return null;
  return (
    <View style={estilos.coluna}>
      {notice ? (
        <View accessible aria-live="polite">
          <Text style={textoSecundario}>{notice}</Text>
        </View>
      ) : null}
      <TextoDeErro texto={error} style={estilos.erro} />
    </View>
  );
}

const estilos = StyleSheet.create({
  coluna: { gap: 6 },
  erro: { fontFamily: theme.fonts.regular, fontSize: 14, lineHeight: 20 },
});
