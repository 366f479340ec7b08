/*
 * Shows a titled notice in a filled box, alert-coloured unless `tom` is `neutro`, with styles
 * picked by the current colour scheme.
 */
import { StyleSheet, Text, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { textos } from '@/design/textos';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type DestaqueProps = { titulo: string; texto: string; tom?: 'alerta' | 'neutro' };

/** What nobody may overlook about a child, or about today's labels. */
export function Destaque({ titulo, texto, tom = 'alerta' }: DestaqueProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // `accessible` makes title and text one element for a screen reader, so the notice is read in
  // one go.
  return (
    <View accessible style={[estilos.caixa, tom === 'alerta' && estilos.alerta]}>
      <Text style={estilos.titulo}>{titulo}</Text>
      <Text style={estilos.texto}>{texto}</Text>
    </View>
  );
}

/**
 * In `texto`, `fontFamily` stands after the spread so that it wins over whatever the shared style
 * sets.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    caixa: { gap: 4, padding: 14, borderRadius: raios.cartao, backgroundColor: cores.superficie2 },
    alerta: { backgroundColor: corComOpacidade(cores.alerta, 0.14) },
    titulo: { fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 20, color: cores.texto },
    texto: { ...textos[esquema].textoDoAviso, fontFamily: theme.fonts.regular },
  }),
);
