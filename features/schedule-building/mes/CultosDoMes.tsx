/*
 * Lists a month's services in a card, each row with its day, hour, name and a chip for its state.
 * The component keeps no state of its own: the services come in from the parent, and a tap hands
 * the whole service back through `aoAbrir`. The chip's look comes from a fixed table, its words
 * from textoDaSituacao.
 */
import { StyleSheet, View } from 'react-native';
import type { CultoDoMes, SituacaoDoCulto } from '@/core/data/schedule-months';
import { diaPorExtenso, semanaEData } from '@/core/domain/datas';
import { ChevronRight } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import { textoDaSituacao } from '@/features/schedule-building/mes/postos';

/**
 * The Record type demands an entry for each situation, so a new one won't compile until it has a
 * look here. Three situations share the neutral look and are told apart by the chip's text.
 */
const ESTADO: Readonly<
  Record<SituacaoDoCulto, 'confirmada' | 'aguardando' | 'substituto' | 'neutro'>
> = {
  publicada: 'confirmada',
  rascunho: 'aguardando',
  vaga: 'substituto',
  vazio: 'neutro',
  passou: 'neutro',
  cancelado: 'neutro',
};

type CultosDoMesProps = {
  cultos: readonly CultoDoMes[];
  aoAbrir: (culto: CultoDoMes) => void;
};

/** The month's services, those that are over included. */
export function CultosDoMes({ cultos, aoAbrir }: CultosDoMesProps) {
  const { textoSecundario } = useCores();
  return (
    <Cartao>
      <ListaLonga
        semEstado
        itens={cultos}
        chave={({ eventoId }) => eventoId}
        linha={(culto, indice) => {
          const { eventoId, nome, data, hora, situacao } = culto;
          // Used twice, so that the chip and the label for screen readers say the same.
          const texto = textoDaSituacao(culto);
          return (
            <Linha
              primeira={indice === 0}
              testID={`culto-${eventoId}`}
              accessibilityLabel={`${diaPorExtenso(data)}, ${hora}, ${nome}: ${texto}`}
              onPress={() => aoAbrir(culto)}
              titulo={`${semanaEData(data)} · ${hora}`}
              subtitulo={nome}
              fim={
                <View style={estilos.fim}>
                  <Chip estado={ESTADO[situacao]}>{texto}</Chip>
                  <ChevronRight size={18} color={textoSecundario} />
                </View>
              }
            />
          );
        }}
      />
    </Cartao>
  );
}

const estilos = StyleSheet.create({
  fim: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});
