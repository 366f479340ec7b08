/*
 * Draws a rounded, coloured shape around an optional icon and a text, for other components to fill
 * with their own colours. The text goes through `TextoOuElementos`, so plain text gets the pill's
 * style while elements passed as `texto` keep their own.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { TextoOuElementos } from '@/design/kit/TextoOuElementos';
import { raios, theme } from '@/design/theme';

type PilulaProps = {
  cores: { fundo: string; texto: string };
  icone?: ReactNode;
  texto: ReactNode;
  /**
   * Lifts the limit of one line and swaps the full rounding for a fixed radius.
   */
  emVariasLinhas?: boolean;
  style?: StyleProp<ViewStyle>;
  estiloDoTexto?: StyleProp<TextStyle>;
};

/** The shape that chips and badges share: one line in a pill that hugs it. */
export function Pilula({
  cores,
  icone,
  texto,
  emVariasLinhas = false,
  style,
  estiloDoTexto,
}: PilulaProps) {
  return (
    <View
      style={[
        estilos.pilula,
        emVariasLinhas && estilos.bloco,
        { backgroundColor: cores.fundo },
        style,
      ]}
    >
      {icone}
      <TextoOuElementos
        numberOfLines={emVariasLinhas ? undefined : 1}
        style={[estilos.texto, { color: cores.texto }, estiloDoTexto]}
      >
        {texto}
      </TextoOuElementos>
    </View>
  );
}

/**
 * One line is 16 high plus 4 of padding above and below, 24 in all, so half of that gives the 12
 * in `bloco`. Changing the line height or padding means changing that radius too.
 */
const estilos = StyleSheet.create({
  pilula: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    flexShrink: 1,
    maxWidth: '100%',
    gap: 5,
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderRadius: raios.pilula,
  },
  // As round as a pill of one line.
  bloco: { borderRadius: 12 },
  texto: { flexShrink: 1, fontFamily: theme.fonts.semibold, fontSize: 12, lineHeight: 16 },
});
