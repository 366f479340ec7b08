import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

type FaixaHorizontalProps = {
  /** Spoken name of the whole row. */
  rotulo?: string;
  /** From one item's start to the next one's: scrolling stops there. */
  passo?: number;
  children: ReactNode;
};

/** A row that scrolls sideways, from one edge of the page to the other. */
export function FaixaHorizontal({ rotulo, passo, children }: FaixaHorizontalProps) {
  return (
    <View role="group" aria-label={rotulo}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        snapToInterval={passo}
        snapToAlignment="start"
        decelerationRate={passo ? 'fast' : 'normal'}
        style={estilos.faixa}
        contentContainerStyle={estilos.conteudo}
      >
        {children}
      </ScrollView>
    </View>
  );
}

/** Between two items. */
export const VAO = 12;

const estilos = StyleSheet.create({
  // The page has 16 points of margin. The shadows of cards need room below.
  faixa: { flexGrow: 0, marginHorizontal: -16, marginBottom: -8 },
  conteudo: { gap: VAO, paddingHorizontal: 16, paddingBottom: 8 },
});
