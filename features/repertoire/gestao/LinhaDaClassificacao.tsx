import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Tag } from '@/design/icons';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { estilosDaLinha } from '@/design/kit/linha-de-lista';
import { Marca } from '@/design/kit/Marca';
import { useCores, useEsquemaDeCor } from '@/design/theme';

type LinhaDaClassificacaoProps = {
  nome: string;
  /** How many songs carry it, in words. */
  uso: string;
  indice: number;
  total: number;
  ocupado: boolean;
  aoEditar: () => void;
  aoMover: (passo: -1 | 1) => void;
};

/** One classification in the ministry's order. */
export function LinhaDaClassificacao({
  nome,
  uso,
  indice,
  total,
  ocupado,
  aoEditar,
  aoMover,
}: LinhaDaClassificacaoProps) {
  const linha = estilosDaLinha[useEsquemaDeCor()];
  const { primaria } = useCores();
  // Large letters take the whole width, and the arrows move under them.
  const { fontScale } = useWindowDimensions();
  return (
    <View style={[linha.linha, estilos.linha, indice > 0 && linha.separada]}>
      <Pressable
        role="button"
        aria-label={`${nome}, ${uso}. Editar`}
        onPress={aoEditar}
        style={({ pressed }) => [
          estilos.corpo,
          { flexBasis: 66 + 120 * fontScale },
          pressed && linha.pressionada,
        ]}
      >
        <Marca tamanho={40}>
          <Tag size={18} color={primaria} />
        </Marca>
        <View style={linha.textos}>
          <Text style={linha.titulo}>{nome}</Text>
          <Text style={linha.subtitulo}>{uso}</Text>
        </View>
      </Pressable>
      <View style={estilos.setas}>
        <SetasDeOrdem
          nome={nome}
          indice={indice}
          total={total}
          disabled={ocupado}
          aoMover={aoMover}
        />
      </View>
    </View>
  );
}

const estilos = StyleSheet.create({
  linha: { flexWrap: 'wrap', gap: 0, paddingVertical: 0, paddingLeft: 0, paddingRight: 4 },
  corpo: {
    flexDirection: 'row',
    alignItems: 'center',
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 0,
    gap: 12,
    minHeight: 68,
    paddingVertical: 9,
    paddingLeft: 14,
  },
  setas: { flexDirection: 'row', marginLeft: 'auto' },
});
