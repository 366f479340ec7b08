import type { ReactNode } from 'react';
import {
  type StyleProp,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { Cartao } from '@/design/kit/Cartao';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

type NumeroProps = {
  valor: string | number;
  rotulo: string;
  cor?: string;
  /** Spoken in place of "rotulo: valor". */
  rotuloAcessivel?: string;
  /** A card of its own, for figures with long values such as money. */
  cartao?: boolean;
};

/** A figure and what it counts. Several stand in a `GradeDeNumeros`. */
export function Numero({ valor, rotulo, cor, rotuloAcessivel, cartao = false }: NumeroProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // Large letters take more width, and then fewer figures stand in a row.
  const { fontScale } = useWindowDimensions();
  // An amount must never be cut off: the phone makes it fit, the browser doesn't.
  const tamanho = cartao ? Math.min(24, CABEM / String(valor).length) : 24;
  const textos = (
    <View
      accessible
      aria-label={rotuloAcessivel ?? `${rotulo}: ${valor}`}
      style={cartao && estilos.rotuloAntes}
    >
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        style={[estilos.valor, { fontSize: tamanho }, cor !== undefined && { color: cor }]}
      >
        {valor}
      </Text>
      <Text style={estilos.rotulo}>{rotulo}</Text>
    </View>
  );
  if (cartao) {
    return <Cartao style={[estilos.cartao, { minWidth: 140 * fontScale }]}>{textos}</Cartao>;
  }
  return <View style={[estilos.celula, { minWidth: 84 * fontScale }]}>{textos}</View>;
}

/** Letters of one point that have room in half a sheet. */
const CABEM = 240;

type GradeDeNumerosProps = { children: ReactNode; style?: StyleProp<ViewStyle> };

export function GradeDeNumeros({ children, style }: GradeDeNumerosProps) {
  return <View style={[grade, style]}>{children}</View>;
}

const { grade } = StyleSheet.create({
  grade: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
});

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    celula: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
    cartao: { flexGrow: 1, flexShrink: 1, flexBasis: '45%', maxWidth: '100%', padding: 14 },
    // The figure stays in line with its neighbour's, whose label may take two lines.
    rotuloAntes: {
      flexDirection: 'column-reverse',
      justifyContent: 'space-between',
      flexGrow: 1,
      gap: 2,
    },
    valor: {
      fontFamily: theme.fonts.displaySemiBold,
      lineHeight: 30,
      color: cores.texto,
    },
    rotulo: {
      fontFamily: theme.fonts.regular,
      fontSize: 12.5,
      lineHeight: 17,
      color: cores.textoSecundario,
    },
  }),
);
