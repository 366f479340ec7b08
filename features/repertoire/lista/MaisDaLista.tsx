/*
 * Shows how far a paged list has got and asks for its next page; the page state belongs to the
 * caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { useTextos } from '@/design/textos';
import type { Paginacao } from '@/features/repertoire/lista/paginacao';

/**
 * `unknown` because only the number of items is used, so a page of anything fits.
 */
type MaisDaListaProps = { pagina: Paginacao<unknown>; singular: string; plural: string };

/** How much of a list shows, and the way to the rest; nothing once all of it does. */
export function MaisDaLista({ pagina, singular, plural }: MaisDaListaProps) {
  // Called before the early return, as hooks must run in the same order on each render.
  const { textoSecundario } = useTextos();
  if (!pagina.temMais) return null;
  return (
    <View style={estilos.mais}>
      <Text style={[textoSecundario, estilos.texto]}>
        Mostrando {pagina.itens.length} de {contagem(pagina.total, singular, plural)}
      </Text>
      <BotaoLargo secundaria onPress={pagina.mostrarMais}>
        {`Mostrar mais ${plural}`}
      </BotaoLargo>
    </View>
  );
}

const estilos = StyleSheet.create({
  mais: { gap: 10 },
  texto: { textAlign: 'center' },
});
