import { useIsFocused } from 'expo-router/react-navigation';
import { useLayoutEffect, useState } from 'react';
import { Animated } from 'react-native';
import { useReduceMotion } from '@/design/motion';
import { movimento } from '@/design/theme';

/** The small dot beside a status. It pulses while what the status tells of is on. */
export function PulsoDot({ color, active }: { color: string; active: boolean }) {
  const semMovimento = useReduceMotion();
  const [opacity] = useState(() => new Animated.Value(1));
  // A tab that is out of sight lives on, and would keep the phone drawing.
  const naFrente = useIsFocused();
  const pulsa = active && naFrente && !semMovimento;

  useLayoutEffect(() => {
    if (!pulsa) return;
    const ir = (toValue: number) =>
      Animated.timing(opacity, {
        toValue,
        duration: movimento.pulsoAoVivo / 2,
        useNativeDriver: true,
      });
    const animacao = Animated.loop(Animated.sequence([ir(0.35), ir(1)]));
    animacao.start();
    return () => {
      animacao.stop();
      opacity.setValue(1);
    };
  }, [opacity, pulsa]);

  return (
    <Animated.View
      aria-hidden
      style={{ width: 7, height: 7, borderRadius: 3.5, backgroundColor: color, opacity }}
    />
  );
}
