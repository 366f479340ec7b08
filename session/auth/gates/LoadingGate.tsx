import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { theme, useCores } from '@/design/theme';
import { AuthCenteredGate } from '@/session/auth/kit/AuthCenteredGate';

export function LoadingGate() {
  const { primaria, textoSecundario } = useCores();
  return (
    <AuthCenteredGate testID="auth-loading">
      <ActivityIndicator size="large" color={primaria} />
      <Text style={[estilos.texto, { color: textoSecundario }]}>Carregando…</Text>
    </AuthCenteredGate>
  );
}

const estilos = StyleSheet.create({
  texto: { marginTop: 12, fontFamily: theme.fonts.regular, fontSize: 14, lineHeight: 20 },
});
