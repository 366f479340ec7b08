/*
 * Draws a row of piano keys and lets fingers play them through a surface laid on top. `useDedos`
 * turns touches into the held notes, which colour the keys, and is given `tocar` for the sound.
 * While a key is held, the list around the keyboard is locked. The drawn keys can also be used
 * without `Teclado`, by a screen that lays a touch surface of its own.
 */
import { memo, useContext, useEffect } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { RolagemContext } from '@/design/list/rolagem';
import { theme, useCores } from '@/design/theme';
import { nomeDaNota, rotuloDaNota } from '@/features/music-tools/piano/notas';
import {
  ALTURA_DA_PRETA,
  type Tecla,
  teclaNoPonto,
  teclasDoTeclado,
} from '@/features/music-tools/piano/teclas';
import { useDedos } from '@/features/music-tools/piano/use-dedos';
import { TouchSurface } from '@/platform/touch-surface';

type TecladoProps = {
  /** The lowest note, as MIDI counts them. */
  inicio: number;
  oitavas: number;
  /**
   * Only the height is given: keys are placed in percent, so the width is whatever the parent
   * leaves.
   */
  altura: number;
  /** For each key that a finger comes to. */
  tocar: (nota: number) => void;
};

export function Teclado({ inicio, oitavas, altura, tocar }: TecladoProps) {
  // One list serves both the drawing and the search for the key under a finger, so the two can't
  // drift apart.
  const teclas = teclasDoTeclado(inicio, oitavas);
  const { seguradas, toques } = useDedos((x, y) => teclaNoPonto(teclas, x, y), tocar);
  // May be missing; the keyboard then plays without locking anything.
  const rolagem = useContext(RolagemContext);
  // Whether a key is held, not which: while a finger slides from one to the next this stays true,
  // so the effect below doesn't let the list go in between.
  const tocando = seguradas.length > 0;
  useEffect(() => {
    if (!tocando || !rolagem) return;
    rolagem.travar(true);
    // Runs when the last key is let go, and also if the keyboard disappears under a finger;
    // without it the list would stay locked.
    return () => rolagem.travar(false);
  }, [tocando, rolagem]);
  // The surface follows the keys so that it lies above them and gets the touches first.
  return (
    <View style={{ height: altura }}>
      <Teclas teclas={teclas} seguradas={seguradas} tocar={tocar} />
      <TouchSurface aria-hidden style={StyleSheet.absoluteFill} {...toques} />
    </View>
  );
}

type TeclasProps = {
  /**
   * Drawn in this order: where two keys overlap, the later one lies on top.
   */
  teclas: readonly Tecla[];
  /**
   * MIDI numbers, compared with each key's `midi`.
   */
  seguradas: readonly number[];
  tocar: (nota: number) => void;
};

/** The keys as one sees them, and as a screen reader finds them. Fingers touch what lies above. */
export const Teclas = ({ teclas, seguradas, tocar }: TeclasProps) =>
  teclas.map((tecla) => (
    <TeclaDoTeclado
      key={tecla.midi}
      tecla={tecla}
      segurada={seguradas.includes(tecla.midi)}
      tocar={tocar}
    />
  ));

/**
 * `memo` compares these by identity: a key is passed over only if all three are the same as
 * before, so a new `tocar` at each render would draw every key again.
 */
type TeclaDoTecladoProps = { tecla: Tecla; segurada: boolean; tocar: (nota: number) => void };

/** Drawn anew by itself: while one key is, the next finger waits. */
const TeclaDoTeclado = memo(function TeclaDoTeclado({
  tecla: { midi, preta, x, largura },
  segurada,
  tocar,
}: TeclaDoTecladoProps) {
  const { selecao, sobreSelecao } = useCores();
  // Place and width come as fractions of the keyboard: an `x` of 0.25 becomes `left: 25%`. The
  // colours of a held key stand last in their lists, for later styles win over the fixed ones.
  return (
    <Pressable
      role="button"
      aria-label={rotuloDaNota(midi)}
      onPress={() => tocar(midi)}
      style={[
        estilos.tecla,
        preta ? estilos.preta : estilos.branca,
        { left: `${100 * x}%`, width: `${100 * largura}%` },
        segurada && { backgroundColor: selecao },
      ]}
    >
      <Text
        allowFontScaling={false}
        style={[
          estilos.nome,
          preta ? estilos.nomeNaPreta : estilos.nomeNaBranca,
          segurada && { color: sobreSelecao },
        ]}
      >
        {nomeDaNota(midi)}
      </Text>
    </Pressable>
  );
});

// The colours of a piano, by day and by night.
const estilos = StyleSheet.create({
  tecla: {
    position: 'absolute',
    top: 0,
    alignItems: 'center',
    justifyContent: 'flex-end',
  },
  branca: {
    height: '100%',
    paddingBottom: 10,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(0,0,0,0.25)',
    borderBottomLeftRadius: 8,
    borderBottomRightRadius: 8,
    backgroundColor: '#f4f2ee',
  },
  preta: {
    height: `${100 * ALTURA_DA_PRETA}%`,
    paddingBottom: 6,
    borderBottomLeftRadius: 6,
    borderBottomRightRadius: 6,
    backgroundColor: '#25282f',
  },
  nome: { fontFamily: theme.fonts.medium },
  nomeNaBranca: { fontSize: 13, lineHeight: 17, color: '#4a4d55' },
  nomeNaPreta: { fontSize: 10, lineHeight: 13, color: '#b9bcc4' },
});
