/*
 * Fills the window with two octaves of piano, turned by a quarter when the window is taller than
 * wide. Drawing and touching are kept apart: the keys are drawn inside the box that may be turned,
 * while an unturned surface over them catches the fingers. This takes two measurements in order:
 * the window's, before the box can be drawn, and the keys' place in it, before the surface can be
 * laid. `inicio` then decides the keys, the sounds and the label.
 */
import { StatusBar } from 'expo-status-bar';
import { useState } from 'react';
import { type LayoutRectangle, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ROTA_DOS_MINISTERIOS } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { ChevronLeft, ChevronRight, X } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { nomeDaNota } from '@/features/music-tools/piano/notas';
import { PIANO_ATE, PIANO_DE } from '@/features/music-tools/piano/sons-do-piano';
import { Teclas } from '@/features/music-tools/piano/Teclado';
import { limitarInicio, teclaNoPonto, teclasDoTeclado } from '@/features/music-tools/piano/teclas';
import { useDedos } from '@/features/music-tools/piano/use-dedos';
import { usePiano } from '@/features/music-tools/piano/use-piano';
import { TouchSurface } from '@/platform/touch-surface';

/**
 * An octave below middle C: the two octaves then run from 48 to 72, with 60 in the middle.
 */
const C3 = 48;

/** The box that covers a tall window once it is turned by a quarter. */
const deitada = ({ width, height }: LayoutRectangle): ViewStyle => ({
  position: 'absolute',
  width: height,
  height: width,
  left: (width - height) / 2,
  top: (height - width) / 2,
  transform: [{ rotate: '90deg' }],
});

/** Where a part of that box lies in the window. */
const depoisDeDeitar = (parte: LayoutRectangle, janela: LayoutRectangle): LayoutRectangle => ({
  x: janela.width - parte.y - parte.height,
  y: parte.x,
  width: parte.height,
  height: parte.width,
});

/** Two octaves over the whole window. A tall one shows them turned: the phone is held on its side. */
export function PianoScreen({ inicioInicial = C3 }: { inicioInicial?: number }) {
  const estilos = porTema[useEsquemaDeCor()];
  const { texto } = useCores();
  const bordas = useSafeAreaInsets();
  // Limited here because the start that is asked for may lie outside the range, as when the card
  // stands at its lowest octave and asks for 12 less. It is read at the first render only; a later
  // `inicioInicial` doesn't move the keys.
  const [inicio, setInicio] = useState(() => limitarInicio(inicioInicial, 2, PIANO_DE, PIANO_ATE));
  // Null until the first layout; up to then neither the box nor the touch surface is drawn.
  const [janela, setJanela] = useState<LayoutRectangle | null>(null);
  // Measured inside the box as if it were not turned, for layout events leave transforms out.
  const [lugar, setLugar] = useState<LayoutRectangle | null>(null);
  const tocar = usePiano(inicio, 2);
  const teclas = teclasDoTeclado(inicio, 2);
  // A square window is not turned. One of 400 by 800 gets a box of 800 by 400 at left -200 and top
  // 200: it shares the window's middle, about which it turns, and so covers it exactly.
  const deitado = janela !== null && janela.height > janela.width;
  // The surface is not turned, but the keys are: their left end lies at the top and their upper
  // edge at the right. So `y` tells how far along the keys a finger is, and `1 - x` how far down:
  // at x 0.9 and y 0.25 it is a quarter along and 0.1 down.
  const { seguradas, toques } = useDedos(
    (x, y) => (deitado ? teclaNoPonto(teclas, y, 1 - x) : teclaNoPonto(teclas, x, y)),
    tocar,
  );

  // Moves by one octave though two are shown, so half of the keys stay in view: 48 to 72 becomes
  // 60 to 84, if the range allows it.
  const mudarOitavas = (sentido: 1 | -1) =>
    setInicio(limitarInicio(inicio + 12 * sentido, 2, PIANO_DE, PIANO_ATE));
  // Turned, the box has its left side at the window's top, so it needs the insets from there and
  // from the bottom. An inset of 59 pads by 67; with none it is 16 + 8 = 24.
  const [esquerda, direita] = deitado ? [bordas.top, bordas.bottom] : [bordas.left, bordas.right];
  // From the box to the window: in one of 400 by 800, keys at x 24 and y 70, 752 wide and 280
  // high, come to x 400 - 70 - 280 = 50 and y 24, 280 wide and 752 high.
  const sobreAsTeclas = deitado && lugar ? depoisDeDeitar(lugar, janela) : lugar;
  // The surface comes last, so it lies above the keys, and is hidden from screen readers, which
  // find the keys beneath. The label and the right button both reckon with `inicio + 24`, the
  // upper end: from 48 that is 72.
  return (
    <View style={estilos.tela} onLayout={({ nativeEvent }) => setJanela(nativeEvent.layout)}>
      <StatusBar hidden hideTransitionAnimation="fade" />
      {janela ? (
        <View
          style={[
            deitado ? deitada(janela) : estilos.tela,
            estilos.conteudo,
            { paddingLeft: Math.max(esquerda, 16) + 8, paddingRight: Math.max(direita, 16) + 8 },
          ]}
        >
          <View style={estilos.topo}>
            <BotaoRedondo
              testID="piano-fechar"
              rotulo="Fechar o piano"
              aparencia="suave"
              onPress={() => voltar(ROTA_DOS_MINISTERIOS)}
            >
              <X size={20} color={texto} />
            </BotaoRedondo>
            <Text role="heading" maxFontSizeMultiplier={1.3} style={estilos.titulo}>
              Piano
            </Text>
            <View style={estilos.oitavas}>
              <BotaoRedondo
                rotulo="Oitavas mais graves"
                disabled={inicio <= PIANO_DE}
                onPress={() => mudarOitavas(-1)}
              >
                <ChevronLeft size={20} color={texto} />
              </BotaoRedondo>
              <Text maxFontSizeMultiplier={1.3} style={estilos.extensao}>
                {`${nomeDaNota(inicio, true)} a ${nomeDaNota(inicio + 24, true)}`}
              </Text>
              <BotaoRedondo
                rotulo="Oitavas mais agudas"
                disabled={inicio + 24 >= PIANO_ATE}
                onPress={() => mudarOitavas(1)}
              >
                <ChevronRight size={20} color={texto} />
              </BotaoRedondo>
            </View>
          </View>
          <View
            style={estilos.teclado}
            onLayout={({ nativeEvent }) => setLugar(nativeEvent.layout)}
          >
            <Teclas teclas={teclas} seguradas={seguradas} tocar={tocar} />
          </View>
          <Text maxFontSizeMultiplier={1.3} style={estilos.dica}>
            Encoste várias teclas juntas para formar o acorde.
          </Text>
        </View>
      ) : null}
      {sobreAsTeclas ? (
        // Not inside what is turned: there the phone turns the place of the first finger only.
        <TouchSurface
          aria-hidden
          testID="piano-teclas"
          style={{
            position: 'absolute',
            left: sobreAsTeclas.x,
            top: sobreAsTeclas.y,
            width: sobreAsTeclas.width,
            height: sobreAsTeclas.height,
          }}
          {...toques}
        />
      ) : null}
    </View>
  );
}

/**
 * `tela` serves the window and also the box when it isn't turned. `teclado` takes the height that
 * the top row and the hint leave over, and `minWidth` steadies the octave buttons while the names
 * between them change.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    tela: { flex: 1, backgroundColor: cores.fundo },
    conteudo: { paddingVertical: 14, gap: 12 },
    topo: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    titulo: {
      flex: 1,
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 22,
      lineHeight: 28,
      color: cores.texto,
    },
    oitavas: {
      flexDirection: 'row',
      alignItems: 'center',
      borderRadius: 22,
      backgroundColor: cores.superficie2,
    },
    extensao: {
      minWidth: 74,
      fontFamily: theme.fonts.semibold,
      fontSize: 14,
      lineHeight: 20,
      textAlign: 'center',
      color: cores.texto,
    },
    teclado: { flex: 1 },
    dica: {
      fontFamily: theme.fonts.regular,
      fontSize: 13,
      lineHeight: 18,
      textAlign: 'center',
      color: cores.textoSecundario,
    },
  }),
);
