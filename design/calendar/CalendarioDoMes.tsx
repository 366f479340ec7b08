/*
 * Draws one month as a card: navigation, weekday letters, the weeks and an optional legend. It
 * keeps no state: the caller owns the month and the chosen day, and hears of touches through
 * aoTrocarMes and aoEscolher. Entries that semanasDoMes flags as fora keep their box but stay
 * empty, so the other days remain under their weekday. For each remaining day the answer of marca
 * goes on to DiaDoCalendario.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { semanasDoMes } from '@/core/domain/meses';
import { DiaDoCalendario } from '@/design/calendar/DiaDoCalendario';
import type { MarcaDoDia } from '@/design/calendar/MarcaDoDia';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type CalendarioDoMesProps = {
  /** YYYY-MM */
  mes: string;
  /** The church's current day, YYYY-MM-DD. */
  hoje: string;
  /**
   * Gets a step, not a month: the caller works out the new month and passes it back as mes.
   */
  aoTrocarMes: (passo: -1 | 1) => void;
  /**
   * Called during rendering for each day of the month, so it has to be quick and free of side
   * effects.
   */
  marca: (dia: string) => MarcaDoDia | null | undefined;
  /**
   * Compared as text with each YYYY-MM-DD day; a date outside the month shown highlights nothing.
   */
  selecionado?: string | null;
  /**
   * Without it the days are still announced as buttons, but a press does nothing.
   */
  aoEscolher?: (dia: string) => void;
  /** `ItemDaLegenda` entries. */
  legenda?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

/**
 * Sunday comes first; the weeks have to start on the same day for the letters to stand over their
 * columns.
 */
const LETRAS = ['D', 'S', 'T', 'Q', 'Q', 'S', 'S'];
const SEM_MARCA: MarcaDoDia = {};

export function CalendarioDoMes({
  mes,
  hoje,
  aoTrocarMes,
  marca,
  selecionado,
  aoEscolher,
  legenda,
  style,
}: CalendarioDoMesProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={[estilos.cartao, style]}>
      <NavegacaoDoMes mes={mes} aoTrocarMes={aoTrocarMes} />
      <View aria-hidden style={estilos.semana}>
        {LETRAS.map((letra, coluna) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the letters repeat, the columns don't.
          <Text key={coluna} maxFontSizeMultiplier={1.5} style={estilos.letra}>
            {letra}
          </Text>
        ))}
      </View>
      <View style={estilos.grade}>
        {semanasDoMes(mes).map((semana, numero) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a week is its place in the month.
          <View key={numero} style={estilos.semana}>
            {semana.map(({ data: dia, fora }, coluna) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a day stands in the column of its weekday.
              <View key={coluna} style={estilos.casa}>
                {fora ? null : (
                  <DiaDoCalendario
                    dia={dia}
                    marca={marca(dia) ?? SEM_MARCA}
                    hoje={dia === hoje}
                    escolhido={dia === selecionado}
                    onPress={() => aoEscolher?.(dia)}
                  />
                )}
              </View>
            ))}
          </View>
        ))}
      </View>
      {legenda ? <View style={estilos.legenda}>{legenda}</View> : null}
    </View>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: {
      gap: 6,
      padding: 14,
      borderRadius: raios.cartaoApp,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    grade: { gap: 3 },
    semana: { flexDirection: 'row', gap: 3 },
    // Apart from the day: a flexible box with a border is wider than those without.
    casa: { flex: 1, height: 40 },
    letra: {
      flex: 1,
      paddingTop: 4,
      fontFamily: theme.fonts.mono,
      fontSize: 10,
      letterSpacing: 0.8,
      textAlign: 'center',
      color: cores.textoSecundario,
    },
    legenda: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 6, marginTop: 6 },
  }),
);
