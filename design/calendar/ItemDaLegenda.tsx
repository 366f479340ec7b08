/*
 * Draws one entry of a calendar's legend: a small sample of a day's look, with its explanation
 * beside it. The sample is hidden from screen readers, so the children have to make sense without
 * it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { RiscadoDiagonal } from '@/design/calendar/RiscadoDiagonal';
import { corComOpacidade, corSegura } from '@/design/colors';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type ItemDaLegendaProps = {
  /**
   * A "ponto" is a round dot of 8; the others are squares of 12 that copy a day's fill, outline or
   * hatch.
   */
  tipo: 'ponto' | 'serve' | 'pede' | 'indisponivel';
  /** Of a "ponto" or "serve". */
  cor?: string | null;
  children: ReactNode;
};

export function ItemDaLegenda({ tipo, cor, children }: ItemDaLegendaProps) {
  const { primaria } = useCores();
  const estilos = porTema[useEsquemaDeCor()];
  // The other two kinds take their colours from the theme and ignore cor.
  const preenchida = tipo === 'ponto' || tipo === 'serve';
  return (
    <View style={estilos.item}>
      <View
        aria-hidden
        style={[
          tipo === 'ponto' ? estilos.ponto : estilos.amostra,
          preenchida && { backgroundColor: corSegura(cor, primaria) },
          tipo === 'pede' && estilos.pede,
          tipo === 'indisponivel' && estilos.indisponivel,
        ]}
      >
        {tipo === 'indisponivel' && <RiscadoDiagonal lado={12} />}
      </View>
      <Text style={estilos.rotulo}>{children}</Text>
    </View>
  );
}

/**
 * The 1.5 border and the 0.22 tint of pede repeat the figures in DiaDoCalendario; change them
 * together, or the legend no longer matches the days.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    item: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
    ponto: { width: 8, height: 8, borderRadius: 4 },
    amostra: { width: 12, height: 12, borderRadius: 4, overflow: 'hidden' },
    pede: {
      borderWidth: 1.5,
      borderColor: cores.compromisso,
      backgroundColor: corComOpacidade(cores.compromisso, 0.22),
    },
    indisponivel: { backgroundColor: corComOpacidade(cores.alerta, 0.08) },
    rotulo: {
      flexShrink: 1,
      fontFamily: theme.fonts.regular,
      fontSize: 12,
      lineHeight: 17,
      color: cores.textoSecundario,
    },
  }),
);
