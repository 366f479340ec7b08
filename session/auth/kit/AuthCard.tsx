/*
 * Draws the card around the sign-in forms, or just a plain box where a sheet already plays that
 * part, which the context tells.
 */
import { createContext, type ReactNode, use } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { corComOpacidade, sombraDeCartao } from '@/design/colors';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

/** True within the welcome screen's sheet, which is the card there. */
export const NaFolhaDeBoasVindas = createContext(false);

export function AuthCard({
  children,
  style,
}: {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}) {
  // Within the sheet the padding goes along with the border and shadow. The caller's style comes
  // last and applies in both cases.
  const cartao = porTema[useEsquemaDeCor()].cartao;
  return <View style={[!use(NaFolhaDeBoasVindas) && cartao, style]}>{children}</View>;
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: {
      padding: 20,
      borderWidth: 1,
      borderColor: corComOpacidade(cores.linha, 0.85),
      borderRadius: 24,
      backgroundColor: cores.superficie,
      ...sombraDeCartao(cores),
    },
  }),
);
