/*
 * Draws a filled circle with the given initials centred in white. The fill is what corSegura makes
 * of the caller's colour and the theme's identidade. The whole is hidden from screen readers, so
 * the name has to be spoken by something beside it.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { corSegura } from '@/design/colors';
import { theme, useCores } from '@/design/theme';

type AvatarDeIniciaisProps = {
  /** As `iniciais` gives them for a name. */
  iniciais: string;
  cor?: string | null;
  /**
   * Side of the square; half of it is the radius, so 30 gives 15. fontSize does not follow it: set
   * both together.
   */
  tamanho?: number;
  fontSize?: number;
  style?: StyleProp<ViewStyle>;
};

export function AvatarDeIniciais({
  iniciais,
  cor,
  tamanho = 30,
  fontSize = 11.5,
  style,
}: AvatarDeIniciaisProps) {
  const { identidade } = useCores();
  const circulo = {
    width: tamanho,
    height: tamanho,
    borderRadius: tamanho / 2,
    backgroundColor: corSegura(cor, identidade),
  };
  return (
    <View aria-hidden style={[estilos.circulo, circulo, style]}>
      {/* The circle keeps its size, so its letters do too. */}
      <Text allowFontScaling={false} style={[estilos.letras, { fontSize }]}>
        {iniciais}
      </Text>
    </View>
  );
}

const estilos = StyleSheet.create({
  circulo: { flexShrink: 0, alignItems: 'center', justifyContent: 'center' },
  letras: { fontFamily: theme.fonts.bold, includeFontPadding: false, color: '#ffffff' },
});
