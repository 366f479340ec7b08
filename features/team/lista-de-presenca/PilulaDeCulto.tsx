/*
 * Draws a pressable pill whose colour fades in when it becomes the active one and out when it
 * stops being so. The colour is a layer of its own behind the texts, and only the opacity of that
 * layer is animated; the text colour switches at once. On layout the pill reports its x to the
 * parent, which can scroll the row with it.
 */
import { useLayoutEffect, useState } from 'react';
import { Animated, Easing, Pressable, StyleSheet, Text } from 'react-native';
import { useReduceMotion } from '@/design/motion';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type PilulaDeCultoProps = {
  titulo: string;
  detalhe?: string;
  ativo: boolean;
  rotuloAcessivel: string;
  aoTocar: () => void;
  /** Where it stands in its row. */
  aoMedir: (x: number) => void;
};

/** One service in a row of them. */
export function PilulaDeCulto({
  titulo,
  detalhe,
  ativo,
  rotuloAcessivel,
  aoTocar,
  aoMedir,
}: PilulaDeCultoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const semMovimento = useReduceMotion();
  // The lazy initializer makes one Animated.Value that lives as long as the pill. It starts at its
  // final value, so a pill mounted as active is full from the start, without a fade.
  const [cheia] = useState(() => new Animated.Value(ativo ? 1 : 0));
  useLayoutEffect(() => {
    const toValue = ativo ? 1 : 0;
    if (semMovimento) {
      cheia.setValue(toValue);
      return;
    }
    // Opacity is something the native driver can animate, so the fade doesn't wait for JavaScript
    // at each frame.
    const passagem = Animated.timing(cheia, {
      toValue,
      duration: 180,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    });
    passagem.start();
    // Stops a fade still under way when ativo changes or the pill goes away, so that two never
    // drive the same value.
    return () => passagem.stop();
  }, [ativo, cheia, semMovimento]);
  return (
    <Pressable
      role="tab"
      aria-label={rotuloAcessivel}
      aria-selected={ativo}
      onPress={aoTocar}
      onLayout={({ nativeEvent }) => aoMedir(nativeEvent.layout.x)}
      style={({ pressed }) => [estilos.pilula, pressed && !ativo && estilos.pressionada]}
    >
      <Animated.View style={[StyleSheet.absoluteFill, estilos.cor, { opacity: cheia }]} />
      <Text style={[estilos.titulo, ativo && estilos.sobreCor]}>{titulo}</Text>
      {detalhe ? <Text style={[estilos.detalhe, ativo && estilos.sobreCor]}>{detalhe}</Text> : null}
    </Pressable>
  );
}

/**
 * The colour layer has square corners; overflow hidden on pilula cuts it to the rounded border.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    pilula: {
      minWidth: 76,
      minHeight: 48,
      alignItems: 'center',
      justifyContent: 'center',
      paddingVertical: 6,
      paddingHorizontal: 14,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: cores.linha,
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie2,
      overflow: 'hidden',
    },
    pressionada: { opacity: 0.75 },
    cor: { backgroundColor: cores.primaria },
    titulo: { fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 19, color: cores.texto },
    detalhe: {
      fontFamily: theme.fonts.regular,
      fontSize: 12,
      lineHeight: 16,
      color: cores.textoSecundario,
    },
    sobreCor: { color: cores.sobrePrimaria },
  }),
);
