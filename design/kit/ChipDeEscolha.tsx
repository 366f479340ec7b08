/*
 * Draws a pill that can be ticked or chosen, and a wrapping row to lay several out in. The chip
 * holds no state: a tap only calls aoTocar, and the look changes once the caller passes a new
 * marcado.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useTravado } from '@/design/form/travado';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { comEspaco } from '@/platform/space-key';

type ChipDeEscolhaProps = {
  rotulo: string;
  marcado: boolean;
  /**
   * Gets no value and also runs when the chip is already marked, so the caller decides what a
   * second tap does, such as clearing a tick or leaving a radio as it is.
   */
  aoTocar: () => void;
  /** "radio" where one of several is chosen. */
  tipo?: 'checkbox' | 'radio';
  testID?: string;
  rotuloAcessivel?: string;
};

export function ChipDeEscolha({
  rotulo,
  marcado,
  aoTocar,
  tipo = 'checkbox',
  testID,
  rotuloAcessivel,
}: ChipDeEscolhaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const travado = useTravado();
  // hitSlop adds 4 on each side, so a chip of the minimum height of 40 can be hit over 48.
  return (
    <Pressable
      role={tipo}
      testID={testID}
      aria-label={rotuloAcessivel ?? rotulo}
      aria-checked={marcado}
      aria-disabled={travado}
      disabled={travado}
      hitSlop={4}
      onPress={aoTocar}
      {...comEspaco(aoTocar)}
      style={({ pressed }) => [
        estilos.chip,
        marcado && estilos.marcado,
        pressed && estilos.pressionado,
      ]}
    >
      <Text numberOfLines={1} style={[estilos.texto, marcado && estilos.textoDoMarcado]}>
        {rotulo}
      </Text>
    </Pressable>
  );
}

type GradeDeChipsProps = { children: ReactNode; style?: StyleProp<ViewStyle> };

export function GradeDeChips({ children, style }: GradeDeChipsProps) {
  return <View style={[grade, style]}>{children}</View>;
}

/**
 * Uses no theme colour, so one sheet serves both schemes. The gap of 8 holds between chips and
 * between lines.
 */
const { grade } = StyleSheet.create({
  grade: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});

/**
 * Marking changes colours only, never the border's width or the font, so the chips around it stay
 * in place.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    chip: {
      justifyContent: 'center',
      maxWidth: '100%',
      minHeight: 40,
      paddingVertical: 8,
      paddingHorizontal: 14,
      borderRadius: raios.pilula,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    marcado: { borderColor: cores.selecao, backgroundColor: cores.selecaoSuave },
    pressionado: { opacity: 0.75 },
    texto: { fontFamily: theme.fonts.medium, fontSize: 14, lineHeight: 20, color: cores.texto },
    textoDoMarcado: { color: cores.tintaSelecao },
  }),
);
