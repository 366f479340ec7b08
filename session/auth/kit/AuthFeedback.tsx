import { StyleSheet, Text, View } from 'react-native';
import { theme, useCores } from '@/design/theme';

type AuthFeedbackProps = { notice?: string | null; error?: string | null };

export function AuthFeedback({ notice, error }: AuthFeedbackProps) {
  const { textoSecundario, destrutivo } = useCores();
  if (!notice && !error) return null;
  return (
    <View style={styles.coluna}>
      {notice ? (
        <View accessible aria-live="polite">
          <Text style={[styles.texto, { color: textoSecundario }]}>{notice}</Text>
        </View>
      ) : null}
      {error ? (
        <View accessible role="alert" aria-live="polite">
          <Text style={[styles.texto, { color: destrutivo }]}>{error}</Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  coluna: { gap: 6 },
  texto: { fontFamily: theme.fonts.regular, fontSize: 14, lineHeight: 20 },
});
