/*
 * Draws one tab of the bar and animates it being chosen and being pressed. The pill and a stronger
 * copy of the label share one opacity, so both fade in over the plain label together. The press
 * has a scale of its own on the inner view. The tab holds no choice itself: it is told whether it
 * is selected, and hands taps and its measured layout up to its parent.
 */
import { useLayoutEffect, useState } from 'react';
import { Animated, Easing, Pressable, StyleSheet, Text, View } from 'react-native';
import { noSelo } from '@/core/domain/contagem';
import { coresDoSegmento } from '@/design/colors';
import { useReduceMotion } from '@/design/motion';
import { movimento, porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import type { MinistryTabId } from '@/features/ministry-shell/context';

/**
 * A disabled item is still drawn, paler and deaf to taps, with a hint for screen readers. A
 * `badge` of 0 shows no pill, just as a missing one.
 */
export type MinistryTabBarItem = {
  readonly id: MinistryTabId;
  readonly label: string;
  readonly disabled: boolean;
  /** Of unread things, in a pill of its own beside the label. */
  readonly badge?: number;
};

/**
 * `aoMedir` is called after each layout of the tab, not just the first, so a label that grows by a
 * count is reported again.
 */
type MinistryTabProps = {
  tab: MinistryTabBarItem;
  selecionada: boolean;
  aoTocar: () => void;
  aoMedir: (medida: { x: number; width: number }) => void;
};

export function MinistryTab({ tab, selecionada, aoTocar, aoMedir }: MinistryTabProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { disabled, label, badge } = tab;
  const opacity = useSelecao(selecionada);
  const { scale, apertar, soltar } = useAperto(disabled);
  return (
    <Pressable
      role="tab"
      aria-label={label}
      aria-selected={selecionada}
      aria-disabled={disabled}
      disabled={disabled}
      accessibilityHint={disabled ? 'Seção ainda não disponível' : undefined}
      onPress={aoTocar}
      onPressIn={apertar}
      onPressOut={soltar}
      onLayout={({ nativeEvent }) => aoMedir(nativeEvent.layout)}
      style={[estilos.aba, disabled && estilos.desativada]}
    >
      <Animated.View style={[estilos.dentro, { transform: [{ scale }] }]}>
        <Animated.View style={[estilos.pilula, { opacity }]} />
        <View>
          <Text numberOfLines={1} style={estilos.rotulo}>
            {label}
          </Text>
          {/* The colour of a text can't be animated on the phone's own side; how much shows of it can. */}
          <Animated.Text
            aria-hidden
            importantForAccessibility="no-hide-descendants"
            numberOfLines={1}
            style={[estilos.rotulo, estilos.rotuloForte, { opacity }]}
          >
            {label}
          </Animated.Text>
        </View>
        {badge ? (
          <View accessible aria-label={`${badge} não lidas`} style={estilos.selo}>
            <Text style={estilos.numero}>{noSelo(badge)}</Text>
          </View>
        ) : null}
      </Animated.View>
    </Pressable>
  );
}

/**
 * The value is made once, already at its end: a tab mounted as selected starts at 1 and doesn't
 * fade in.
 */
function useSelecao(selecionada: boolean): Animated.Value {
  const semMovimento = useReduceMotion();
  const [opacity] = useState(() => new Animated.Value(selecionada ? 1 : 0));
  // A layout effect, so that the change begins before the new selection is painted.
  useLayoutEffect(() => {
    const toValue = selecionada ? 1 : 0;
    // With reduced motion the value jumps to its end, and there is no animation to stop
    // afterwards.
    if (semMovimento) {
      opacity.setValue(toValue);
      return;
    }
    // The chosen tab comes in over `padrao` and slows towards the end; the one left behind goes
    // over `rapido` and gathers speed. The native driver can run this because opacity is all that
    // changes.
    const animacao = Animated.timing(opacity, {
      toValue,
      duration: selecionada ? movimento.padrao : movimento.rapido,
      easing: selecionada ? Easing.out(Easing.cubic) : Easing.in(Easing.quad),
      useNativeDriver: true,
    });
    animacao.start();
    // Stops a fade still under way when the selection turns again or the tab goes, so that two
    // fades don't pull at the same value.
    return () => animacao.stop();
  }, [opacity, selecionada, semMovimento]);
  return opacity;
}

/**
 * Gives the scale and the two handlers that move it: 0.96 while the finger is down, 1 when it
 * lifts. A transform doesn't change the layout, so pressing a tab leaves its measured width as it
 * was.
 */
function useAperto(disabled: boolean) {
  const semMovimento = useReduceMotion();
  const [scale] = useState(() => new Animated.Value(1));
  const ir = (toValue: number) => {
    if (disabled || semMovimento) return;
    // Without bounciness the spring settles at its target and doesn't swing past it.
    Animated.spring(scale, { toValue, speed: 40, bounciness: 0, useNativeDriver: true }).start();
  };
  return { scale, apertar: () => ir(0.96), soltar: () => ir(1) };
}

/**
 * `flexGrow` lets a few tabs fill the bar, and `flexShrink: 0` keeps many from being squeezed, so
 * that they overflow and scroll. `rotuloForte` lies exactly over `rotulo` and changes just the
 * colour; a different font or size there would show as a doubled label during the fade.
 */
const porTema = porEsquema(({ cores }) => {
  const { ativo, sombra } = coresDoSegmento(cores);
  return StyleSheet.create({
    aba: { flexGrow: 1, flexShrink: 0, minHeight: 44 },
    desativada: { opacity: 0.55 },
    dentro: {
      flexGrow: 1,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 6,
      paddingHorizontal: 14,
    },
    pilula: {
      ...StyleSheet.absoluteFill,
      borderRadius: raios.pilula,
      backgroundColor: ativo,
      ...sombra,
      shadowRadius: 10,
      shadowOffset: { width: 0, height: 3 },
      elevation: 2,
    },
    rotulo: {
      fontFamily: theme.fonts.semibold,
      fontSize: 13.5,
      lineHeight: 18,
      textAlign: 'center',
      color: cores.textoSecundario,
    },
    rotuloForte: { ...StyleSheet.absoluteFill, color: cores.texto },
    selo: {
      minWidth: 18,
      minHeight: 18,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 5,
      borderRadius: raios.pilula,
      backgroundColor: cores.selecao,
    },
    numero: {
      fontFamily: theme.fonts.bold,
      fontSize: 10.5,
      lineHeight: 14,
      color: cores.sobreSelecao,
    },
  });
});
