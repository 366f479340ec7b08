import type { ReactNode } from 'react';
import { Animated } from 'react-native';
import { useEntrada } from '@/design/motion';
import { movimento } from '@/design/theme';

/** Fades in the body of a tab; another `key` fades in the next one. */
export function Esmaecer({ children }: { children: ReactNode }) {
  const entrada = useEntrada({ altura: 0, duracao: movimento.padrao, espera: 0 });
  return <Animated.View style={[{ gap: 14 }, entrada]}>{children}</Animated.View>;
}
