/*
 * Draws the label of a day as a small pill centred between messages. The text comes ready in
 * rotulo, and its heading role lets screen readers step from day to day.
 */
import { StyleSheet, Text, View } from 'react-native';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

export function SeparadorDeDia({ rotulo }: { rotulo: string }) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={estilos.linha}>
      <Text role="heading" style={estilos.rotulo}>
        {rotulo}
      </Text>
    </View>
  );
}

/**
 * The hidden overflow matters: iOS rounds the background of a Text only with it.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: { alignItems: 'center', marginVertical: 10 },
    rotulo: {
      overflow: 'hidden',
      paddingVertical: 5,
      paddingHorizontal: 12,
      borderRadius: raios.pilula,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
      fontFamily: theme.fonts.semibold,
      fontSize: 12.5,
      lineHeight: 17,
      color: cores.textoSecundario,
    },
  }),
);
