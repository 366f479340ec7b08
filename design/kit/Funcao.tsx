/*
 * Shows a role's name in a rounded tag, after its emoji if it has one. The emoji is hidden from
 * the screen reader, which reads the name alone.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type FuncaoProps = { emoji?: string | null; nome: string; style?: StyleProp<ViewStyle> };

/** Small tag of a serving role. */
export function Funcao({ emoji, nome, style }: FuncaoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={[estilos.etiqueta, style]}>
      {emoji ? (
        <Text aria-hidden style={estilos.texto}>
          {emoji}
        </Text>
      ) : null}
      <Text style={[estilos.texto, estilos.nome]}>{nome}</Text>
    </View>
  );
}

/**
 * `flex-start` keeps the tag as narrow as its content; at full width, `flexShrink` lets a long
 * name wrap beside the emoji instead of running out.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    etiqueta: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'flex-start',
      maxWidth: '100%',
      gap: 5,
      paddingVertical: 4,
      paddingHorizontal: 8,
      borderRadius: raios.pequeno,
      backgroundColor: cores.superficie2,
    },
    texto: { fontFamily: theme.fonts.regular, fontSize: 12.5, lineHeight: 18, color: cores.texto },
    nome: { flexShrink: 1 },
  }),
);
