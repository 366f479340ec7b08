/*
 * Shows a spinner and a word while the session is being worked out; the welcome screen and the
 * gate over the member area both fall back on it.
 */
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { AuthCenteredGate } from '@/session/auth/kit/AuthCenteredGate';

export function LoadingGate() {
  const { primaria } = useCores();
  const { textoSecundario } = useTextos();
  return (
    <AuthCenteredGate testID="auth-loading">
      <ActivityIndicator size="large" color={primaria} />
      <Text style={[textoSecundario, estilos.texto]}>Carregando…</Text>
    </AuthCenteredGate>
  );
}

const estilos = StyleSheet.create({
  texto: { marginTop: 12 },
});
