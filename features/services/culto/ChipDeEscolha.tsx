/*
 * Draws a pill that can be pressed and shows whether it is the active choice. It keeps no
 * selection itself: the parent passes ativo and changes it in onPress.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { selecionado } from '@/design/kit/selecionado';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type ChipDeEscolhaProps = {
  rotulo: string;
  ativo: boolean;
  onPress: () => void;
  testID?: string;
};

/** One way to look at a list, among others beside it. */
export function ChipDeEscolha({ rotulo, ativo, onPress, testID }: ChipDeEscolhaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <Pressable
      role="button"
      testID={testID}
      {...selecionado(ativo)}
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.chip,
        ativo && estilos.ativo,
        pressed && estilos.pressionado,
      ]}
    >
      <Text style={[estilos.texto, ativo && estilos.textoDoAtivo]}>{rotulo}</Text>
    </Pressable>
  );
}

/**
 * The active chip inverts the colours: the text colour fills it and the background colour writes
 * on it, so both have to change together to stay readable. A chip 36 points high with a hitSlop of
 * 6 on each side can be touched over 48 points.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    chip: {
      justifyContent: 'center',
      minHeight: 36,
      paddingVertical: 6,
      paddingHorizontal: 14,
      borderRadius: raios.pilula,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    ativo: { borderColor: cores.texto, backgroundColor: cores.texto },
    pressionado: { opacity: 0.75 },
    texto: {
      fontFamily: theme.fonts.semibold,
      fontSize: 13.5,
      lineHeight: 18,
      color: cores.texto,
    },
    textoDoAtivo: { color: cores.fundo },
  }),
);
