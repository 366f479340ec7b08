/*
 * Draws the head of a tool's card: an icon on a tinted plate, with a title and a subtitle beside
 * it. It keeps no state, and its colours follow the current colour scheme.
 */
import type { LucideIcon } from 'lucide-react-native';
import { StyleSheet, Text, View } from 'react-native';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type CabecalhoDaFerramentaProps = { icone: LucideIcon; titulo: string; subtitulo: string };

/** What a card of the tools is called, and what it is for. */
export function CabecalhoDaFerramenta({
  icone: Icone,
  titulo,
  subtitulo,
}: CabecalhoDaFerramentaProps) {
  // The style sets are built outside the component, so a render only picks the one for the scheme
  // in use.
  const { estilos, tinta } = porTema[useEsquemaDeCor()];
  return (
    <View style={estilos.fila}>
      <View style={estilos.placa}>
        <Icone size={22} color={tinta} />
      </View>
      <View style={estilos.textos}>
        <Text role="heading" style={estilos.titulo}>
          {titulo}
        </Text>
        <Text style={estilos.subtitulo}>{subtitulo}</Text>
      </View>
    </View>
  );
}

/**
 * `flex: 1` on `textos` gives the text the width left beside the 44-wide plate, so a long subtitle
 * wraps instead of running out of the row.
 */
const porTema = porEsquema(({ cores }) => ({
  tinta: cores.tintaSelecao,
  estilos: StyleSheet.create({
    fila: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    placa: {
      width: 44,
      height: 44,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: raios.controle,
      backgroundColor: cores.selecaoSuave,
    },
    textos: { flex: 1 },
    titulo: {
      fontFamily: theme.fonts.semibold,
      fontSize: 17,
      lineHeight: 22,
      color: cores.texto,
    },
    subtitulo: {
      fontFamily: theme.fonts.regular,
      fontSize: 13.5,
      lineHeight: 19,
      color: cores.textoSecundario,
    },
  }),
}));
