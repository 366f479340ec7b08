/*
 * Draws a conversation in a plain scroll view with the newest message at the bottom. The items
 * come newest first and are reversed on a copy, so the caller's list stays untouched. The view
 * jumps to the end only when the newest item changes.
 */
import { type ReactNode, useRef } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { useCores } from '@/design/theme';
import type { ItemDaConversa } from '@/features/communication/conversa/itens';

type ListaEmbutidaProps = {
  /** The newest first. */
  itens: readonly ItemDaConversa[];
  /**
   * Handed straight to `map`, so the element it returns must carry its own key.
   */
  linha: (item: ItemDaConversa) => ReactNode;
  temMais: boolean;
  lendoAntigas: boolean;
  aoPedirAntigas: () => void;
};

/** The messages in a box inside a page that scrolls itself: older ones come only when asked for. */
export function ListaEmbutida({
  itens,
  linha,
  temMais,
  lendoAntigas,
  aoPedirAntigas,
}: ListaEmbutidaProps) {
  const { primaria } = useCores();
  const lista = useRef<ScrollView>(null);
  const maisNova = itens[0]?.chave;
  const fim = useRef<string>(undefined);
  return (
    <ScrollView
      ref={lista}
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      maintainVisibleContentPosition={DEPOIS_DO_BOTAO}
      onContentSizeChange={() => {
        // Older messages make the content grow too but leave the first key as it was; without this
        // return, asking for them would throw the reader back to the end.
        if (fim.current === maisNova) return;
        fim.current = maisNova;
        lista.current?.scrollToEnd({ animated: false });
      }}
      contentContainerStyle={estilos.conteudo}
    >
      <View style={estilos.topo}>
        {lendoAntigas ? <ActivityIndicator color={primaria} /> : null}
        {temMais && !lendoAntigas ? (
          <BotaoPequeno label="Ver mensagens anteriores" onPress={aoPedirAntigas} />
        ) : null}
      </View>
      {[...itens].reverse().map(linha)}
    </ScrollView>
  );
}

/**
 * Child 0 is the box with the button or the spinner, so the position is held by a message.
 */
const DEPOIS_DO_BOTAO = { minIndexForVisible: 1 };

const estilos = StyleSheet.create({
  conteudo: { paddingVertical: 10, paddingHorizontal: 12 },
  topo: { alignItems: 'center' },
});
