/*
 * Shows a song's key in a small bordered badge and colours it when `tomMudou` finds that it
 * differs from the version's own key. The same comparison picks the colours and the spoken label,
 * so a screen reader learns of the change as well.
 */
import { StyleSheet, Text, View } from 'react-native';
import { tomMudou } from '@/core/domain/musical-keys';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type SeloDoTomProps = {
  tom?: string;
  /** The version's key: a song that is played in another one stands out. */
  original?: string;
};

/** The key of a song at a service; nothing without one. */
export function SeloDoTom({ tom, original }: SeloDoTomProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // Comes after the theme hook, because hooks must run in the same order whether or not there is a
  // key.
  if (!tom) return null;
  const mudou = tomMudou(tom, original);
  return (
    <View
      accessible
      aria-label={mudou ? `Tom ${tom}, diferente do original ${original}` : `Tom ${tom}`}
      style={[estilos.selo, mudou && estilos.mudou]}
    >
      <Text numberOfLines={1} style={[estilos.texto, mudou && estilos.textoMudou]}>
        {tom}
      </Text>
    </View>
  );
}

/**
 * The width stays between 40 and 96, and a longer key is cut to one line.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    selo: {
      flexShrink: 0,
      alignItems: 'center',
      justifyContent: 'center',
      minWidth: 40,
      maxWidth: 96,
      minHeight: 30,
      paddingHorizontal: 8,
      borderRadius: raios.pequeno,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie2,
    },
    mudou: {
      borderColor: corComOpacidade(cores.primaria, 0.45),
      backgroundColor: corComOpacidade(cores.primaria, 0.16),
    },
    texto: { fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 19, color: cores.texto },
    textoMudou: { color: misturarCores(cores.primaria, 0.85, cores.texto) },
  }),
);
