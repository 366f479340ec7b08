/*
 * Shows one octave of piano in a card, with buttons that move it by an octave and one that opens
 * two octaves on a screen of their own. Its one state is `inicio`, the lowest note: the keyboard,
 * the sounds, the label, the limits of the buttons and the route's parameter follow from it. A
 * touched key goes from `Teclado` to the `tocar` that `usePiano` returns.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { rotaDoPiano } from '@/core/rotas';
import { ChevronLeft, ChevronRight, Maximize2, Piano } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { Cartao } from '@/design/kit/Cartao';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { CabecalhoDaFerramenta } from '@/features/music-tools/CabecalhoDaFerramenta';
import { PIANO_ATE, PIANO_DE } from '@/features/music-tools/piano/sons-do-piano';
import { Teclado } from '@/features/music-tools/piano/Teclado';
import { limitarInicio } from '@/features/music-tools/piano/teclas';
import { usePiano } from '@/features/music-tools/piano/use-piano';

/**
 * As MIDI counts; the label below makes it octave 4.
 */
const DO_CENTRAL = 60;

export function CartaoDoPiano() {
  const estilos = porTema[useEsquemaDeCor()];
  const { texto } = useCores();
  const [inicio, setInicio] = useState(DO_CENTRAL);
  // Given the same start and the same single octave as `Teclado`; change one and the other must
  // follow, or keys and sounds cover different ranges.
  const tocar = usePiano(inicio, 1);
  // Twelve semitones at a time: 60 goes to 72 or 48, and passes through `limitarInicio` with the
  // ends of the range.
  const mudarOitava = (sentido: 1 | -1) =>
    setInicio(limitarInicio(inicio + 12 * sentido, 1, PIANO_DE, PIANO_ATE));
  // The label counts from the lowest note: 60 gives 60 / 12 - 1 = 4, and 48 gives 3. The upper
  // button goes out once `inicio + 12` reaches `PIANO_ATE`. The large piano is asked to start an
  // octave lower, so from 60 it gets 48, and the card's octave becomes its upper half.
  return (
    <Cartao style={estilos.cartao}>
      <CabecalhoDaFerramenta
        icone={Piano}
        titulo="Piano"
        subtitulo="Toque a nota para conferir o tom"
      />
      <Teclado inicio={inicio} oitavas={1} altura={150} tocar={tocar} />
      <View style={estilos.linha}>
        <View style={estilos.pilula}>
          <Text maxFontSizeMultiplier={1.2} style={[estilos.texto, estilos.entreOsBotoes]}>
            {`Oitava ${Math.floor(inicio / 12) - 1}`}
          </Text>
          <BotaoRedondo
            rotulo="Oitava mais grave"
            disabled={inicio <= PIANO_DE}
            onPress={() => mudarOitava(-1)}
          >
            <ChevronLeft size={20} color={texto} />
          </BotaoRedondo>
          <BotaoRedondo
            rotulo="Oitava mais aguda"
            disabled={inicio + 12 >= PIANO_ATE}
            onPress={() => mudarOitava(1)}
          >
            <ChevronRight size={20} color={texto} />
          </BotaoRedondo>
        </View>
        <Pressable
          role="button"
          testID="ferramentas-piano-tela-cheia"
          aria-label="Abrir o piano com duas oitavas, com o celular deitado"
          onPress={() => router.navigate(rotaDoPiano({ inicio: inicio - 12 }))}
          style={({ pressed }) => [estilos.pilula, estilos.botao, pressed && estilos.pressionado]}
        >
          <Maximize2 size={18} color={texto} />
          <Text style={estilos.texto}>Duas oitavas</Text>
        </Pressable>
      </View>
    </Cartao>
  );
}

/**
 * `flexBasis` 0 with equal growth makes both pills equally wide, whatever their texts.
 * `entreOsBotoes` takes no room in the row, so `space-between` sends the two buttons to the edges.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: { padding: 16, gap: 14 },
    linha: { flexDirection: 'row', gap: 10 },
    pilula: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 0,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      minHeight: 48,
      borderRadius: 24,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie2,
    },
    // Under the buttons, whose icons leave it room that they take for the finger.
    entreOsBotoes: { position: 'absolute', left: 30, right: 30 },
    botao: { justifyContent: 'center', gap: 8, paddingHorizontal: 10 },
    pressionado: { opacity: 0.75 },
    texto: {
      flexShrink: 1,
      fontFamily: theme.fonts.semibold,
      fontSize: 14.5,
      lineHeight: 20,
      textAlign: 'center',
      color: cores.texto,
    },
  }),
);
