/*
 * Lays out a month as rows of weeks under the weekday names and leaves the drawing of each day to
 * the caller. FadeIn is keyed by the month, so another month mounts it afresh instead of updating
 * the old weeks in place.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { DIAS3 } from '@/core/domain/datas';
import { type CasaDoMes, semanasDoMes } from '@/core/domain/meses';
import { FadeIn } from '@/design/motion';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type MesEmSemanasProps = {
  /** YYYY-MM */
  mes: string;
  /** Draws one day: a `DiaComMarcas`, with its `data` as the key. */
  dia: (casa: CasaDoMes) => ReactNode;
};

/** A card with whole weeks, the neighbouring months' days included. For one month alone: `CalendarioDoMes`. */
export function MesEmSemanas({ mes, dia }: MesEmSemanasProps) {
  // dia goes straight to map, so it also receives the index and the week; a callback with an
  // optional second parameter would get the index there.
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={estilos.cartao}>
      <View aria-hidden importantForAccessibility="no-hide-descendants" style={estilos.semana}>
        {DIAS3.map((nome) => (
          <Text key={nome} maxFontSizeMultiplier={1.3} style={estilos.diaDaSemana}>
            {nome.toUpperCase()}
          </Text>
        ))}
      </View>
      <FadeIn key={mes}>
        {semanasDoMes(mes).map((semana) => (
          <View key={semana[0]?.data} style={estilos.semana}>
            {semana.map(dia)}
          </View>
        ))}
      </FadeIn>
    </View>
  );
}

/**
 * The names share the width through flex: 1 without a gap; what dia returns has to do the same, as
 * DiaComMarcas does, for the columns to line up.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: {
      gap: 4,
      paddingVertical: 12,
      paddingHorizontal: 8,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.cartaoApp,
      backgroundColor: cores.superficie,
    },
    semana: { flexDirection: 'row' },
    diaDaSemana: {
      flex: 1,
      fontFamily: theme.fonts.mono,
      fontSize: 10,
      lineHeight: 15,
      textAlign: 'center',
      color: cores.textoSecundario,
    },
  }),
);
