/*
 * Draws the heading of a day: a large number, the weekday over a detail, and a thin line that
 * fills the rest of the row. The texts arrive ready made, and nothing about dates is worked out
 * here.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CabecalhoDoDia as Dia } from '@/core/domain/datas';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

/** "14", "Domingo", "mar · daqui a 4 dias", over what happens on that day. */
export function CabecalhoDoDia({ dia: { numero, semana, detalhe } }: { dia: Dia }) {
  const estilos = porTema[useEsquemaDeCor()];
  // Read as a single heading, weekday first and with commas for the dots: "Domingo, 14, mar, daqui
  // a 4 dias".
  return (
    <View
      accessible
      role="heading"
      aria-label={[semana, numero, ...detalhe.split(' · ')].join(', ')}
      style={estilos.linha}
    >
      <Text maxFontSizeMultiplier={1.4} style={estilos.numero}>
        {numero}
      </Text>
      <View style={estilos.textos}>
        <Text style={estilos.semana}>{semana}</Text>
        <Text style={estilos.detalhe}>{detalhe}</Text>
      </View>
      <View style={estilos.risco} />
    </View>
  );
}

/**
 * The texts may shrink but not grow, and the line takes what is left, at least 12 points even
 * beside a long detail.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: { flexDirection: 'row', alignItems: 'center', gap: 10 },
    numero: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 30,
      lineHeight: 36,
      fontVariant: ['tabular-nums'],
      color: cores.texto,
    },
    textos: { flexShrink: 1 },
    semana: { fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 19, color: cores.texto },
    detalhe: {
      fontFamily: theme.fonts.regular,
      fontSize: 12.5,
      lineHeight: 17,
      color: cores.textoSecundario,
    },
    risco: {
      flexGrow: 1,
      minWidth: 12,
      height: StyleSheet.hairlineWidth,
      backgroundColor: cores.linha,
    },
  }),
);
