import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, type ViewStyle } from 'react-native';
import { useReduceMotion } from '@/design/motion';
import { movimento } from '@/design/theme';

type EntradaProps = {
  children: ReactNode;
  /** Each block starts a moment after the one before. */
  ordem?: number;
  style?: StyleProp<ViewStyle>;
};

/** A block of the welcome screen that rises into its place. */
export function Entrada({ children, ordem = 0, style }: EntradaProps) {
  const semMovimento = useReduceMotion();
  const [entrada] = useState(() => new Animated.Value(semMovimento ? 1 : 0));

  useEffect(() => {
    if (semMovimento) {
      entrada.setValue(1);
      return;
    }
    const animacao = Animated.timing(entrada, {
      toValue: 1,
      duration: movimento.folha + 120,
      delay: ordem * 90,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    });
    animacao.start();
    return () => animacao.stop();
  }, [entrada, ordem, semMovimento]);

  const translateY = entrada.interpolate({ inputRange: [0, 1], outputRange: [18, 0] });
  return (
    <Animated.View style={[style, { opacity: entrada, transform: [{ translateY }] }]}>
      {children}
    </Animated.View>
  );
}
