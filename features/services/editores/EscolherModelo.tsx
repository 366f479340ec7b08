import { StyleSheet, Text, View } from 'react-native';
import type { ModeloDeRoteiro } from '@/core/data/services';
import { contagem } from '@/core/domain/contagem';
import { ChevronRight } from '@/design/icons';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { usePassoDaFolha } from '@/design/kit/passos-da-folha';
import { Vazio } from '@/design/kit/Vazio';
import { useComecoDaVista } from '@/design/list/lugar-da-lista';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { EsperaDaLeitura } from '@/features/management/EsperaDaLeitura';
import { duracaoEmMinutos } from '@/features/services/horario';
import { useModelosDeRoteiro } from '@/features/services/leituras';
import { calcularRoteiro } from '@/features/services/roteiro';

type EscolherModeloProps = {
  ministerioId: string;
  aoEscolher: (modelo: ModeloDeRoteiro) => void;
  aoVoltar: () => void;
};

/** The ministry's templates, of which one takes the place of the draft. */
export function EscolherModelo({ ministerioId, aoEscolher, aoVoltar }: EscolherModeloProps) {
  const textos = useTextos();
  const comeco = useComecoDaVista();
  usePassoDaFolha(aoVoltar);
  const { result } = useModelosDeRoteiro(ministerioId);
  return (
    <View style={{ gap: 14 }}>
      <View style={estilos.cabeca}>
        <Text ref={comeco} role="heading" style={[textos.subtituloFolha, { flexShrink: 1 }]}>
          Aplicar um modelo
        </Text>
        <BotaoPequeno label="Voltar" onPress={aoVoltar} />
      </View>
      <Text style={textos.textoSecundario}>
        O modelo troca os momentos do rascunho. Dá para desfazer antes de salvar.
      </Text>
      {result?.data ? (
        <Modelos modelos={result.data} aoEscolher={aoEscolher} />
      ) : (
        <EsperaDaLeitura leitura={result} falha="Não foi possível carregar os modelos." />
      )}
    </View>
  );
}

type ModelosProps = Pick<EscolherModeloProps, 'aoEscolher'> & {
  modelos: readonly ModeloDeRoteiro[];
};

function Modelos({ modelos, aoEscolher }: ModelosProps) {
  const { textoSecundario } = useCores();
  const { forte } = useTextos();
  if (modelos.length === 0) {
    return (
      <Vazio titulo="Nenhum modelo ainda">
        Crie em Gestão › Modelos de roteiro: os momentos que se repetem todo culto.
      </Vazio>
    );
  }
  return (
    <Cartao>
      {modelos.map((modelo, i) => {
        const { id, nome, itens } = modelo;
        const momentos = contagem(itens.length, 'momento', 'momentos');
        return (
          <Linha
            key={id}
            primeira={i === 0}
            testID={`aplicar-modelo-${id}`}
            accessibilityLabel={`Aplicar ${nome}, ${momentos}`}
            onPress={() => aoEscolher(modelo)}
            titulo={<Text style={forte}>{nome}</Text>}
            subtitulo={`${momentos} · ${duracaoEmMinutos(calcularRoteiro(itens).totalSegundos)}`}
            fim={<ChevronRight size={18} color={textoSecundario} />}
          />
        );
      })}
    </Cartao>
  );
}

const estilos = StyleSheet.create({
  cabeca: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
  },
});
