/*
 * Draws one box for each click of the bar, and under them a line about the accents with a button.
 * It holds no state: batida and acentos come from above, touches go back up through aoAlternar and
 * aoTirarTodos, and the boxes change when new props arrive. The boxes are numbered from 1 for the
 * reader, while acentos, batida and the callbacks count from 0, so each crossing takes one off.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { triggerSelectionHaptic } from '@/design/haptic';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import {
  ACENTO_PADRAO,
  type Acentos,
  type Compasso,
  descreverAcentos,
} from '@/features/music-tools/metronomo/compasso';
import { comEspaco } from '@/platform/space-key';

type TemposDoCompassoProps = {
  compasso: Compasso;
  /** The click that has just sounded, from 0; -1 while none has. */
  batida: number;
  acentos: Acentos;
  /**
   * Goes as it is to each memoized Tempo, so it should stay the same function between renders; a
   * new one each time would redraw all the boxes at each click.
   */
  aoAlternar: (posicao: number) => void;
  aoTirarTodos: () => void;
  testID: string;
};

/** The clicks of one bar, which light up as they sound; a touch accents one. */
export function TemposDoCompasso({
  compasso,
  batida,
  acentos,
  aoAlternar,
  aoTirarTodos,
  testID,
}: TemposDoCompassoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // Exactly the usual accent and no other. The text then invites a touch instead of describing the
  // accents.
  const ehOPadrao = acentos.length === 1 && acentos[0] === ACENTO_PADRAO[0];
  // With no accent left to remove, the button changes its part and offers to accent the first
  // click.
  const acentuarOPrimeiro = acentos.length === 0;
  return (
    <View style={estilos.tudo}>
      {/* Another bar has buttons of its own: a light left over would mark the wrong click. */}
      <View key={compasso.id} style={estilos.tempos}>
        {Array.from({ length: compasso.tempos }, (_, i) => i + 1).map((numero) => (
          <Tempo
            key={numero}
            numero={numero}
            soando={numero - 1 === batida}
            acentuado={acentos.includes(numero - 1)}
            aoAlternar={aoAlternar}
            testID={`${testID}-${numero}`}
          />
        ))}
      </View>
      <View style={estilos.resumo}>
        <View accessible aria-live="polite" style={estilos.textoDoResumo}>
          <Text style={estilos.descricao}>
            {ehOPadrao ? 'Toque num tempo' : descreverAcentos(acentos)}
          </Text>
        </View>
        <BotaoPequeno
          testID={`${testID}-sem-acento`}
          rotuloAcessivel={acentuarOPrimeiro ? 'Acentuar o tempo 1' : 'Tirar todos os acentos'}
          label={acentuarOPrimeiro ? 'Acentuar o 1' : 'Sem acento'}
          onPress={() => {
            triggerSelectionHaptic();
            // A toggle, but on an empty list it can only add.
            if (acentuarOPrimeiro) aoAlternar(0);
            else aoTirarTodos();
          }}
        />
      </View>
    </View>
  );
}

/**
 * memo compares these one by one, so within a bar a new beat redraws two boxes: the one that goes
 * dark and the one that lights up.
 */
type TempoProps = {
  numero: number;
  /**
   * With batida at -1 this is false for each box, since numero - 1 starts at 0.
   */
  soando: boolean;
  acentuado: boolean;
  aoAlternar: (posicao: number) => void;
  testID: string;
};

/** Up to fifteen of them light up in a second: each draws itself alone. */
const Tempo = memo(function Tempo({ numero, soando, acentuado, aoAlternar, testID }: TempoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // Shared by the touch and comEspaco, so that both give the same haptic and the same toggle.
  function aoTocar() {
    triggerSelectionHaptic();
    aoAlternar(numero - 1);
  }
  // The name picks two styles: the box's and, with Numero after it, the figure's, as in
  // soandoAcentuado and soandoAcentuadoNumero. Another state would need both entries in porTema.
  const aparencia = soando
    ? acentuado
      ? 'soandoAcentuado'
      : 'soando'
    : acentuado
      ? 'acentuado'
      : 'simples';
  return (
    <Pressable
      role="checkbox"
      testID={testID}
      aria-label={`Tempo ${numero}`}
      aria-checked={acentuado}
      accessibilityHint={acentuado ? 'Toque para tirar o acento' : 'Toque para acentuar'}
      onPress={aoTocar}
      {...comEspaco(aoTocar)}
      style={[estilos.tempo, acentuado && estilos.bordaDoAcento, estilos[aparencia]]}
    >
      <Text
        maxFontSizeMultiplier={1.6}
        style={[estilos.numero, acentuado && estilos.numeroDoAcento, estilos[`${aparencia}Numero`]]}
      >
        {numero}
      </Text>
    </Pressable>
  );
});

/**
 * An accent changes the colour of the border but not its width, so a box keeps its size. A
 * flexBasis of 0 with equal growth shares the row evenly, whatever the figures' widths.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    tudo: { gap: 10 },
    tempos: { flexDirection: 'row', gap: 6 },
    tempo: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 0,
      minHeight: 48,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: raios.controle,
      borderWidth: 1.5,
      borderColor: cores.linha,
    },
    bordaDoAcento: { borderColor: cores.selecao },
    simples: { backgroundColor: cores.superficie },
    acentuado: { backgroundColor: cores.selecaoSuave },
    soando: { backgroundColor: cores.texto },
    soandoAcentuado: { backgroundColor: cores.selecao },
    numero: { fontFamily: theme.fonts.medium, fontSize: 16, lineHeight: 22 },
    numeroDoAcento: { fontFamily: theme.fonts.bold },
    simplesNumero: { color: cores.textoSecundario },
    acentuadoNumero: { color: cores.tintaSelecao },
    soandoNumero: { color: cores.superficie },
    soandoAcentuadoNumero: { color: cores.sobreSelecao },
    // In large letters the button goes below the text.
    resumo: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 8,
    },
    textoDoResumo: { flexShrink: 1, minHeight: 20 },
    descricao: {
      fontFamily: theme.fonts.regular,
      fontSize: 14,
      lineHeight: 20,
      color: cores.textoSecundario,
    },
  }),
);
