import { type ReactNode, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import {
  AccessibilityInfo,
  Animated,
  Easing,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { movimento, raios, useCores } from '@/design/theme';

/** One reading of the phone's setting serves every animation on the screen. */
const ouvintes = new Set<() => void>();
let reduzido = false;
let pararDeSeguir = () => {};

function guardar(valor: boolean) {
  if (valor === reduzido) return;
  reduzido = valor;
  for (const avisar of ouvintes) avisar();
}

function seguir() {
  let mudou = false;
  const inscricao = AccessibilityInfo.addEventListener('reduceMotionChanged', (valor) => {
    mudou = true;
    guardar(valor);
  });
  AccessibilityInfo.isReduceMotionEnabled().then(
    (valor) => {
      if (!mudou) guardar(valor);
    },
    () => {},
  );
  return () => inscricao.remove();
}

function assinar(avisar: () => void) {
  if (ouvintes.size === 0) pararDeSeguir = seguir();
  ouvintes.add(avisar);
  return () => {
    ouvintes.delete(avisar);
    if (ouvintes.size === 0) pararDeSeguir();
  };
}

/** Whether the phone is set to show less motion. Every animation of the app obeys it. */
export const useReduceMotion = (): boolean => useSyncExternalStore(assinar, () => reduzido);

type FadeInProps = {
  children: ReactNode;
  /** The block's place in a list: each starts a moment after the one above. */
  order?: number;
  /** Milliseconds, in place of the wait that `order` gives. */
  delay?: number;
  style?: StyleProp<ViewStyle>;
};

export function FadeIn({ children, order = 0, delay, style }: FadeInProps) {
  const entrada = useEntrada({
    altura: 6,
    duracao: movimento.folha,
    espera: delay ?? Math.min(order, 6) * 40,
  });
  return <Animated.View style={[style, entrada]}>{children}</Animated.View>;
}

/** The style of a block that rises into its place while it appears. */
export function useEntrada(p: { altura: number; duracao: number; espera: number }) {
  const { altura, duracao, espera } = p;
  const semMovimento = useReduceMotion();
  const [entrada] = useState(() => new Animated.Value(semMovimento ? 1 : 0));

  // Stops before its parts leave the screen: the phone crashes when it looks for one that has gone.
  useLayoutEffect(() => {
    if (semMovimento) {
      entrada.setValue(1);
      return;
    }
    const animacao = Animated.timing(entrada, {
      toValue: 1,
      duration: duracao,
      delay: espera,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    });
    animacao.start();
    return () => animacao.stop();
  }, [entrada, duracao, espera, semMovimento]);

  const translateY = entrada.interpolate({ inputRange: [0, 1], outputRange: [altura, 0] });
  return { opacity: entrada, transform: [{ translateY }] };
}

type TabSkeletonProps = { heights?: readonly number[]; label: string };

const DOIS_CARTOES = [92, 92];

export function TabSkeleton({ heights = DOIS_CARTOES, label }: TabSkeletonProps) {
  const { linha, superficie2 } = useCores();
  const semMovimento = useReduceMotion();
  const [pulso] = useState(() => new Animated.Value(1));

  useLayoutEffect(() => {
    if (semMovimento) {
      pulso.setValue(1);
      return;
    }
    const ir = (toValue: number) =>
      Animated.timing(pulso, { toValue, duration: 700, useNativeDriver: true });
    const animacao = Animated.loop(Animated.sequence([ir(0.55), ir(1)]));
    animacao.start();
    return () => animacao.stop();
  }, [pulso, semMovimento]);

  const blocos = heights.map((height, lugar) => ({ height, lugar }));
  return (
    <View accessible role="status" aria-label={label} aria-live="polite" style={estilos.coluna}>
      {blocos.map(({ height, lugar }) => (
        <Animated.View
          key={lugar}
          style={[
            estilos.bloco,
            { height, borderColor: linha, backgroundColor: superficie2, opacity: pulso },
          ]}
        />
      ))}
    </View>
  );
}

const estilos = StyleSheet.create({
  coluna: { gap: 10 },
  // The fill alone is all but the page's own colour in the light theme.
  bloco: { width: '100%', borderWidth: 1, borderRadius: raios.cartaoApp },
});
