import type { ReactElement } from 'react';
import { FlatList, StyleSheet } from 'react-native';

type ListaInvertidaProps<T> = {
  /** The first one stands at the bottom. */
  itens: readonly T[];
  chave: (item: T) => string;
  /** Draws one row; wrap a heavy one in `memo`. */
  linha: (item: T) => ReactElement;
  /** The member comes near the top end. */
  aoChegarAoTopo: () => void;
  /** Stands above everything. */
  topo?: ReactElement | null;
};

/**
 * A list that fills its place from the bottom up, as a conversation does: it begins at its newest item,
 * and stays with what the member reads when others come at either end. It scrolls by itself, so it
 * stands in no `Screen`.
 */
export function ListaInvertida<T>({
  itens,
  chave,
  linha,
  aoChegarAoTopo,
  topo,
}: ListaInvertidaProps<T>) {
  return (
    <FlatList
      inverted
      data={itens}
      keyExtractor={chave}
      renderItem={({ item }) => linha(item)}
      onEndReached={aoChegarAoTopo}
      onEndReachedThreshold={0.3}
      ListFooterComponent={topo}
      keyboardShouldPersistTaps="handled"
      initialNumToRender={15}
      windowSize={7}
      // Android crashes now and then while rows come and go.
      removeClippedSubviews={false}
      // Without the threshold a phone keeps the old last row in place, and a new one comes below the edge.
      maintainVisibleContentPosition={PERTO_DO_FIM}
      contentContainerStyle={estilos.conteudo}
    />
  );
}

/** In the phone's own dots. */
const PERTO_DO_FIM = { minIndexForVisible: 0, autoscrollToTopThreshold: 150 };

const estilos = StyleSheet.create({
  conteudo: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    paddingVertical: 10,
    paddingHorizontal: 12,
  },
});
