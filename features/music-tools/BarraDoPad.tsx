/*
 * Shows a floating bar while the pad sounds, with its key and a button that stops it, and fades it
 * in and out. The outer component decides whether the bar is mounted, and the inner one reads the
 * pad's state and runs the fade. When the pad stops, the bar stays mounted until the fade-out ends
 * and only then reports back to be removed. Pages reserve room for it through
 * `espacoDaBarraDoPad`, which must agree with the height and gap used here.
 */
import { useLayoutEffect, useState } from 'react';
import { Animated, StyleSheet, Text, View } from 'react-native';
import { sombraDeCartao } from '@/design/colors';
import { AudioLines, Square } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { useReduceMotion } from '@/design/motion';
import { movimento, porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { pararPad } from '@/features/music-tools/pad';
import { nomeDoPad, useDoPad } from '@/features/music-tools/pad-state';

/**
 * Serves both as the drawn height and in the room that pages leave: 60 + 8 = 68 while the pad
 * sounds, otherwise 0.
 */
const ALTURA_DA_BARRA_DO_PAD = 60;
/** Between the bar and what stands under it. */
const VAO = 8;

/** The room that a page leaves free for the bar. */
export const espacoDaBarraDoPad = (tocando: boolean): number =>
  tocando ? ALTURA_DA_BARRA_DO_PAD + VAO : 0;

/** Says on every page that the pad sounds, and stops it. `base` is the height of what stands below. */
export function BarraDoPad({ base }: { base: number }) {
  const tocando = useDoPad('tocando');
  const [desenhada, setDesenhada] = useState(tocando);
  // Set during render, so the bar mounts without an effect in between. Nothing here sets it back
  // when `tocando` turns false: that is left to `aoSumir`, or the fade-out would have nothing to
  // show.
  if (tocando && !desenhada) setDesenhada(true);
  return desenhada ? <Barra base={base} aoSumir={() => setDesenhada(false)} /> : null;
}

/**
 * Reads `tocando` for itself, because it outlives the sound by the length of the fade-out.
 */
function Barra({ base, aoSumir }: { base: number; aoSumir: () => void }) {
  const tocando = useDoPad('tocando');
  const tom = useDoPad('tom');
  const seguindo = useDoPad('seguindo');
  const { estilos, tinta, sobrePrimaria } = porTema[useEsquemaDeCor()];
  const semMovimento = useReduceMotion();
  // Made once and kept across renders. It starts at 0, so a newly mounted bar fades in.
  const [opacidade] = useState(() => new Animated.Value(0));

  // Stops before its parts leave the screen: the phone crashes when it looks for one that has gone.
  useLayoutEffect(() => {
    const toValue = tocando ? 1 : 0;
    // With reduced motion the value jumps to its end, and the bar is removed right away, since no
    // animation will report that it finished.
    if (semMovimento) {
      opacidade.setValue(toValue);
      if (!tocando) aoSumir();
      return;
    }
    const animacao = Animated.timing(opacidade, {
      toValue,
      duration: movimento.padrao,
      useNativeDriver: true,
    });
    animacao.start(({ finished }) => {
      // A stopped animation reports `finished` as false. So if the pad starts again halfway
      // through the fade-out, the bar stays mounted and fades back in from the opacity it had
      // reached.
      if (finished && !tocando) aoSumir();
    });
    return () => animacao.stop();
  }, [opacidade, semMovimento, tocando, aoSumir]);

  return (
    <Animated.View
      style={[
        estilos.camada,
        { bottom: base + VAO, opacity: opacidade, pointerEvents: tocando ? 'box-none' : 'none' },
      ]}
    >
      <View testID="barra-do-pad" style={estilos.barra}>
        <View style={estilos.placa}>
          <AudioLines size={20} color={tinta} />
        </View>
        <View
          accessible
          role="img"
          aria-label={`Pad em ${nomeDoPad(tom)} tocando`}
          style={estilos.textos}
        >
          <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={estilos.titulo}>
            Pad em {nomeDoPad(tom)}
          </Text>
          <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={estilos.estado}>
            {seguindo ? 'Tocando · segue o culto' : 'Tocando'}
          </Text>
        </View>
        <BotaoRedondo
          testID="barra-do-pad-parar"
          rotulo="Parar o pad"
          aparencia="primaria"
          hitSlop={4}
          onPress={pararPad}
        >
          <Square size={15} color={sobrePrimaria} fill={sobrePrimaria} />
        </BotaoRedondo>
      </View>
    </Animated.View>
  );
}

/**
 * `camada` spans the page's width apart from 12 on each side and centres the bar, which stops
 * growing at 616. While the pad plays, `box-none` lets touches beside the bar reach the page;
 * during the fade-out the bar takes none at all.
 */
const porTema = porEsquema(({ cores }) => ({
  tinta: cores.tintaSelecao,
  sobrePrimaria: cores.sobrePrimaria,
  estilos: StyleSheet.create({
    camada: { position: 'absolute', left: 12, right: 12, zIndex: 10, alignItems: 'center' },
    barra: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      width: '100%',
      maxWidth: 616,
      height: ALTURA_DA_BARRA_DO_PAD,
      paddingLeft: 10,
      paddingRight: 8,
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.bordaSelecao,
      backgroundColor: cores.selecaoSuave,
      ...sombraDeCartao(cores),
    },
    placa: {
      width: 38,
      height: 38,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: raios.controle,
      backgroundColor: cores.superficie,
    },
    textos: { flex: 1 },
    titulo: {
      fontFamily: theme.fonts.semibold,
      fontSize: 15,
      lineHeight: 20,
      color: cores.texto,
    },
    estado: {
      fontFamily: theme.fonts.regular,
      fontSize: 13,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
  }),
}));
