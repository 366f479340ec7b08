/*
 * Draws a dashed, centred box with an optional icon, a heading and whatever explanation or
 * controls the caller puts inside. Plain text among the children gets the secondary text style,
 * and elements such as a button are drawn as they are.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { TextoOuElementos } from '@/design/kit/TextoOuElementos';
import { textos } from '@/design/textos';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type VazioProps = {
  icone?: ReactNode;
  titulo: string;
  /**
   * May be left out: `TextoOuElementos` then renders nothing, and the title stands alone.
   */
  children?: ReactNode;
  testID?: string;
  style?: StyleProp<ViewStyle>;
};

/** What a list shows while it has nothing. */
export function Vazio({ icone, titulo, children, testID, style }: VazioProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View testID={testID} style={[estilos.caixa, style]}>
      {icone}
      <Text role="heading" style={estilos.titulo}>
        {titulo}
      </Text>
      <TextoOuElementos style={estilos.texto}>{children}</TextoOuElementos>
    </View>
  );
}

/**
 * The shared text style is looked up by `esquema` because `textos` holds one set per scheme. It is
 * spread first, so the centring after it takes effect.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    caixa: {
      alignItems: 'center',
      gap: 6,
      paddingVertical: 24,
      paddingHorizontal: 20,
      borderRadius: raios.cartaoApp,
      borderWidth: 1.5,
      borderStyle: 'dashed',
      borderColor: cores.linha,
    },
    titulo: {
      fontFamily: theme.fonts.semibold,
      fontSize: 15.5,
      lineHeight: 21,
      textAlign: 'center',
      color: cores.texto,
    },
    texto: {
      ...textos[esquema].textoSecundario,
      textAlign: 'center',
    },
  }),
);
