/*
 * Draws a `Text` in the label style and passes the other text props through; the caller's `style`
 * comes last, so it wins.
 */
import { StyleSheet, Text, type TextProps } from 'react-native';
import { theme, tipografia, useCores } from '@/design/theme';

/** Small upper-case label. */
export function Rotulo({ style, ...texto }: TextProps) {
  const { textoSecundario } = useCores();
  return <Text {...texto} style={[estilos.rotulo, { color: textoSecundario }, style]} />;
}

/**
 * Letter spacing is given in points, hence the multiplication; a `fontSize` passed in `style`
 * doesn't change it.
 */
const estilos = StyleSheet.create({
  rotulo: {
    fontFamily: theme.fonts.mono,
    fontSize: tipografia.tamanhos.rotulo,
    letterSpacing: tipografia.tamanhos.rotulo * tipografia.espacamentoDoRotulo,
    textTransform: 'uppercase',
  },
});
