/*
 * A pressable row with something at its start, free content in the middle and an arrow at the end.
 * The presence of `onPress` alone decides whether it can be pressed, has the arrow and is
 * announced as enabled.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ChevronRight } from '@/design/icons';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';

type LinhaQueLevaProps = {
  /**
   * Spoken in place of the texts inside, so it has to say what matters in `children` and where the
   * row leads.
   */
  rotulo: string;
  /** Without it the row only shows. */
  onPress?: () => void;
  inicio: ReactNode;
  children: ReactNode;
  /**
   * Comes after the row's own style and can override it, but the opacity of a pressed row wins
   * over both.
   */
  style?: StyleProp<ViewStyle>;
};

/** One row of the ministry's home that leads to where there is more. */
export function LinhaQueLeva({ rotulo, onPress, inicio, children, style }: LinhaQueLevaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <Pressable
      role="button"
      aria-label={rotulo}
      aria-disabled={!onPress}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [estilos.linha, style, pressed && estilos.pressionada]}
    >
      {inicio}
      <View style={estilos.textos}>{children}</View>
      {onPress ? <ChevronRight size={18} color={textoSecundario} /> : null}
    </Pressable>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 60,
      paddingVertical: 12,
      paddingHorizontal: 14,
      borderRadius: raios.cartaoApp,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    pressionada: { opacity: 0.75 },
    textos: { flex: 1, gap: 2 },
  }),
);
