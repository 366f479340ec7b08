import { createContext, type ReactNode, useContext } from 'react';
import {
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { sombraDeCartao } from '@/design/colors';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

/**
 * How far rows and headers stand in from their container's sides: in a card without padding they
 * keep the text off the border themselves, anywhere else they align with what surrounds them.
 */
export const RecuoDasLinhas = createContext(0);

const RECUO = 16;

const temRecuo = ({ padding, paddingHorizontal, paddingLeft, paddingStart }: ViewStyle) =>
  Boolean(paddingStart ?? paddingLeft ?? paddingHorizontal ?? padding);

type BlocoDeCartaoProps = { children?: ReactNode; style?: StyleProp<ViewStyle> };

/** A padded part of a card whose rows go from edge to edge. Rows inside it align with its text. */
export function BlocoDeCartao({ children, style }: BlocoDeCartaoProps) {
  return (
    <View style={[{ padding: RECUO }, style]}>
      <RecuoDasLinhas.Provider value={0}>{children}</RecuoDasLinhas.Provider>
    </View>
  );
}

type CartaoProps = { children?: ReactNode; style?: StyleProp<ViewStyle> };

/**
 * The card of lists and records. Rows fill it from edge to edge; for anything else give `style` a
 * padding. A plain block of text is a `Card`.
 */
export function Cartao({ children, style }: CartaoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={[estilos.cartao, style]}>
      <RecuoDasLinhas.Provider value={temRecuo(StyleSheet.flatten(style) ?? {}) ? 0 : RECUO}>
        {children}
      </RecuoDasLinhas.Provider>
    </View>
  );
}

type CabecalhoDeCartaoProps = {
  titulo: string;
  acao?: ReactNode;
  style?: StyleProp<ViewStyle>;
  estiloDoTitulo?: StyleProp<TextStyle>;
};

export function CabecalhoDeCartao({ titulo, acao, style, estiloDoTitulo }: CabecalhoDeCartaoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const recuo = useContext(RecuoDasLinhas);
  return (
    <View style={[estilos.cabecalho, { paddingHorizontal: recuo }, style]}>
      <Text role="heading" style={[estilos.titulo, estiloDoTitulo]}>
        {titulo}
      </Text>
      {acao}
    </View>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: {
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
      overflow: 'hidden',
      ...sombraDeCartao(cores),
    },
    cabecalho: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      alignContent: 'center',
      justifyContent: 'space-between',
      gap: 10,
      minHeight: 48,
      paddingVertical: 10,
      borderBottomWidth: 1,
      borderBottomColor: cores.linha,
    },
    titulo: {
      flexGrow: 1,
      maxWidth: '100%',
      fontFamily: theme.fonts.semibold,
      fontSize: 15.5,
      lineHeight: 21,
      color: cores.texto,
    },
  }),
);
