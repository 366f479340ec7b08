import type { ReactNode } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { useEntrada } from '@/design/motion';
import { movimento } from '@/design/theme';

/** Holds the open tab, which rises into its place each time another one is chosen. */
export function MinistryTabPanel({ children }: { children: ReactNode }) {
  const entrada = useEntrada({ altura: 8, duracao: movimento.folha, espera: 0 });
  return (
    <Animated.View role="tabpanel" style={[estilos.painel, entrada]}>
      {children}
    </Animated.View>
  );
}

const estilos = StyleSheet.create({ painel: { gap: 14 } });
