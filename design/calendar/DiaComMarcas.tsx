/*
 * Draws one day as a pressable cell: its number in a circle, and the caller's marks in a row
 * below. Today outlines the circle and the choice fills it, so a day that is both shows both. The
 * marks carry no words of their own, so rotulo has to say what they show; it follows the full date
 * in the button's label.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { diaPorExtenso } from '@/core/domain/datas';
import { selecionado } from '@/design/kit/selecionado';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

type DiaComMarcasProps = {
  /**
   * YYYY-MM-DD, read only for the label; the number drawn comes from numero.
   */
  data: string;
  numero: number;
  /** Belongs to the month before or after. */
  fora: boolean;
  hoje: boolean;
  escolhido: boolean;
  /** What its marks say. */
  rotulo: string;
  disabled?: boolean;
  onPress: () => void;
  /** The marks below the number: `PontoDoDia`. */
  children?: ReactNode;
};

/** A day of `MesEmSemanas`. */
export function DiaComMarcas({
  data,
  numero,
  fora,
  hoje,
  escolhido,
  rotulo,
  disabled = false,
  onPress,
  children,
}: DiaComMarcasProps) {
  // Later entries of a style list win: a chosen day with fora set gets opacity 1 back in place of
  // 0.5, so its number stays readable on the filled circle.
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <Pressable
      role="button"
      aria-label={`${diaPorExtenso(data)}: ${rotulo}`}
      aria-disabled={disabled}
      {...selecionado(escolhido)}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [estilos.casa, pressed && estilos.pressionada]}
    >
      <View style={[estilos.circulo, hoje && estilos.hoje, escolhido && estilos.escolhido]}>
        <Text
          maxFontSizeMultiplier={1.4}
          style={[
            estilos.numero,
            fora && estilos.numeroDeFora,
            hoje && estilos.numeroDeHoje,
            escolhido && estilos.numeroDoEscolhido,
          ]}
        >
          {numero}
        </Text>
      </View>
      <View style={estilos.marcas}>{children}</View>
    </Pressable>
  );
}

export const PontoDoDia = ({ cor }: { cor: string }) => (
  <View style={[ponto, { backgroundColor: cor }]} />
);

/**
 * Outside porTema because nothing here depends on the colour scheme.
 */
const ponto = { width: 6, height: 6, borderRadius: 3 };

/**
 * The row of marks is 9 high even when empty, which keeps the numbers of a week level. At normal
 * text size a cell adds up to 2 + 34 + 2 + 9 + 8 = 55, above the minimum of 50.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    // More room below the marks than above them: they belong to the day over them.
    casa: {
      flex: 1,
      alignItems: 'center',
      gap: 2,
      minHeight: 50,
      paddingTop: 2,
      paddingBottom: 8,
    },
    pressionada: { opacity: 0.7 },
    circulo: {
      width: 34,
      height: 34,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 17,
    },
    hoje: { borderWidth: 1.5, borderColor: cores.selecao },
    escolhido: { backgroundColor: cores.selecao },
    numero: {
      fontFamily: theme.fonts.medium,
      fontSize: 14.5,
      fontVariant: ['tabular-nums'],
      includeFontPadding: false,
      color: cores.texto,
    },
    numeroDeFora: { color: cores.textoSecundario, opacity: 0.5 },
    numeroDeHoje: { fontFamily: theme.fonts.semibold, color: cores.tintaSelecao },
    numeroDoEscolhido: {
      fontFamily: theme.fonts.bold,
      color: cores.sobreSelecao,
      opacity: 1,
    },
    marcas: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 3,
      height: 9,
    },
  }),
);
