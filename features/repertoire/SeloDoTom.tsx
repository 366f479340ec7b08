/*
 * Draws a song's key as a pill in the colours of the current scheme. The styles are built per
 * scheme at the bottom and picked on each render; `grande` lays the larger ones over the small
 * ones, and the length of the text then decides how big the letters are.
 */
import { StyleSheet, Text, View } from 'react-native';
import { misturarCores } from '@/design/colors';
import { fundoTingido } from '@/design/kit/Marca';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

/** A song's key. */
export function SeloDoTom({ tom, grande = false }: { tom: string; grande?: boolean }) {
  const esquema = useEsquemaDeCor();
  const estilos = porTema[esquema];
  // Old songs can have a whole sentence for a key.
  const ehFrase = tom.length > 5;
  // Only the large pill looks at the length: "C#m7" (4 characters) is written at 26, while a text
  // of 6 or more gets 15 and may run over two lines.
  return (
    <View style={[estilos.selo, fundoTingido[esquema], grande && estilos.seloGrande]}>
      <Text
        numberOfLines={grande ? 2 : 1}
        maxFontSizeMultiplier={grande ? 1.3 : undefined}
        style={[estilos.texto, grande && (ehFrase ? estilos.fraseGrande : estilos.textoGrande)]}
      >
        {tom}
      </Text>
    </View>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    selo: {
      flexShrink: 0,
      alignItems: 'center',
      justifyContent: 'center',
      minWidth: 40,
      maxWidth: 96,
      minHeight: 28,
      paddingHorizontal: 9,
      borderRadius: raios.pilula,
    },
    seloGrande: { minWidth: 64, maxWidth: '100%', minHeight: 44, paddingHorizontal: 10 },
    texto: {
      fontFamily: theme.fonts.semibold,
      fontSize: 13,
      lineHeight: 18,
      color: misturarCores(cores.primaria, 0.85, cores.texto),
    },
    textoGrande: { fontSize: 26, lineHeight: 34 },
    fraseGrande: { fontSize: 15, lineHeight: 19, textAlign: 'center' },
  }),
);
