/*
 * Draws a word between two thin lines, to part two ways of going on. It is mere decoration and
 * hidden from screen readers.
 */
import { StyleSheet, Text, View } from 'react-native';
import { theme, useCores } from '@/design/theme';

export function AuthDivisor({ rotulo = 'ou' }: { rotulo?: string }) {
  const { linha, textoSecundario } = useCores();
  // One element used twice; both stretch equally, which keeps the word in the middle.
  const traco = <View style={[estilos.traco, { backgroundColor: linha }]} />;
  return (
    <View aria-hidden style={estilos.linha}>
      {traco}
      <Text style={[estilos.texto, { color: textoSecundario }]}>{rotulo}</Text>
      {traco}
    </View>
  );
}

const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  traco: { flex: 1, height: StyleSheet.hairlineWidth },
  texto: { fontFamily: theme.fonts.regular, fontSize: 13, lineHeight: 18 },
});
