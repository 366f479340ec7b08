import { StyleSheet, Text, View } from 'react-native';
import { misturarCores } from '@/design/colors';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { fundoTingido } from '@/features/repertoire/Marca';

/** A song's key. */
export function SeloDoTom({ tom, grande = false }: { tom: string; grande?: boolean }) {
  const esquema = useEsquemaDeCor();
  const estilos = porTema[esquema];
  return (
    <View style={[estilos.selo, fundoTingido[esquema], grande && estilos.seloGrande]}>
      <Text numberOfLines={1} style={[estilos.texto, grande && estilos.textoGrande]}>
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
      // Old songs can have a whole sentence for a key.
      maxWidth: 96,
      minHeight: 28,
      paddingHorizontal: 9,
      borderRadius: raios.pilula,
    },
    seloGrande: { minWidth: 52, maxWidth: 200, minHeight: 36, paddingHorizontal: 14 },
    texto: {
      fontFamily: theme.fonts.semibold,
      fontSize: 13,
      lineHeight: 18,
      color: misturarCores(cores.primaria, 0.85, cores.texto),
    },
    textoGrande: { fontSize: 17, lineHeight: 23 },
  }),
);
