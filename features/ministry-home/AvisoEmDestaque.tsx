/*
 * Draws one notice as a row that leads to the tab with all of them, or a line of text when there
 * is none. The caller picks the notice and decides whether there is a way on: without `aoVerTodos`
 * the row still shows the notice but can't be pressed.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Megaphone } from '@/design/icons';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { Aviso } from '@/features/communication/registros';
import { LinhaQueLeva } from '@/features/ministry-home/LinhaQueLeva';
import { Secao } from '@/features/ministry-home/Secao';

type AvisoEmDestaqueProps = {
  /** Missing where there is none. */
  aviso: Aviso | undefined;
  /** Missing where the member has no such tab. */
  aoVerTodos?: () => void;
};

/** The ministry's newest notice. */
export function AvisoEmDestaque({ aviso, aoVerTodos }: AvisoEmDestaqueProps) {
  const { forte, textoSecundario } = useTextos();
  const { selecaoSuave, tintaSelecao } = useCores();
  if (!aviso) {
    return (
      <Secao titulo="Avisos">
        <Text style={textoSecundario}>Nenhum aviso em destaque</Text>
      </Secao>
    );
  }
  // A title of nothing but spaces becomes empty, and then takes no line in the row; the spoken
  // label uses the text instead.
  const titulo = aviso.titulo.trim();
  // Line breaks and runs of spaces become one space each, so that a blank line between two
  // paragraphs doesn't use up one of the two lines shown.
  const corpo = aviso.corpo.replace(/\s+/g, ' ').trim();
  return (
    <Secao titulo="Avisos" acao="Ver todos" aoAgir={aoVerTodos}>
      <LinhaQueLeva
        rotulo={`Aviso: ${titulo || corpo}. Abrir avisos`}
        onPress={aoVerTodos}
        inicio={
          <View style={[estilos.icone, { backgroundColor: selecaoSuave }]}>
            <Megaphone size={18} color={tintaSelecao} />
          </View>
        }
      >
        {titulo ? (
          <Text numberOfLines={1} style={[forte, estilos.titulo]}>
            {titulo}
          </Text>
        ) : null}
        {corpo ? (
          <Text numberOfLines={2} style={textoSecundario}>
            {corpo}
          </Text>
        ) : null}
      </LinhaQueLeva>
    </Secao>
  );
}

const estilos = StyleSheet.create({
  icone: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 19,
  },
  titulo: { fontSize: 15, lineHeight: 21 },
});
