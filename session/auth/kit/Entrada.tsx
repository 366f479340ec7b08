import type { ReactNode } from 'react';
import { Animated, type StyleProp, type ViewStyle } from 'react-native';
import { useEntrada } from '@/design/motion';
import { movimento } from '@/design/theme';

type EntradaProps = {
  children: ReactNode;
  /** Each block starts a moment after the one before. */
  ordem?: number;
  style?: StyleProp<ViewStyle>;
};

/** A block of the welcome screen that rises into its place. */
export function Entrada({ children, ordem = 0, style }: EntradaProps) {
  const entrada = useEntrada({
    altura: 18,
    duracao: movimento.folha + 120,
    espera: ordem * 90,
  });
  return <Animated.View style={[style, entrada]}>{children}</Animated.View>;
}
