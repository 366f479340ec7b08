/*
 * Draws the position in a service between two arrows. It doesn't keep the position: an arrow
 * reports the neighbouring index and its entry, and the bar moves on when the parent passes a new
 * `indice`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { MusicaDoCulto } from '@/core/data/services';
import { ChevronLeft, ChevronRight } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';

type BarraDoCultoProps = {
  musicas: readonly MusicaDoCulto[];
  indice: number;
  aoIr: (indice: number, item: MusicaDoCulto) => void;
};

/** Leads through a service's songs, in their order. */
export function BarraDoCulto({ musicas, indice, aoIr }: BarraDoCultoProps) {
  const { forte } = useTextos();
  const { texto } = useCores();
  // Builds the props of one arrow. With three songs, `indice` 0 and a step of -1 look up
  // musicas[-1], which is undefined, so the arrow is disabled; so is the other one at `indice` 2.
  // The ends don't wrap around.
  const seta = (passo: -1 | 1) => {
    const item = musicas[indice + passo];
    return {
      tamanho: 52,
      aparencia: 'contorno' as const,
      disabled: !item,
      // The index goes along with the entry because a song may be in the service twice, and its id
      // alone wouldn't tell which one.
      onPress: () => item && aoIr(indice + passo, item),
    };
  };
  return (
    <View style={estilos.barra}>
      <BotaoRedondo rotulo="Música anterior" {...seta(-1)}>
        <ChevronLeft size={26} color={texto} />
      </BotaoRedondo>
      <View accessible role="heading" aria-live="polite" style={estilos.titulo}>
        <Text style={forte}>
          Música {indice + 1} de {musicas.length}
        </Text>
      </View>
      <BotaoRedondo rotulo="Próxima música" {...seta(1)}>
        <ChevronRight size={26} color={texto} />
      </BotaoRedondo>
    </View>
  );
}

const estilos = StyleSheet.create({
  barra: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  titulo: { flex: 1, alignItems: 'center' },
});
