/*
 * Reads the ministry's templates and lists them, so that a tap hands one to the caller. useLeitura
 * brings the data, Lida gets the texts for a failure and for an empty list, and Modelos draws the
 * rows. Nothing is changed here: replacing the draft, and keeping the old one for the undo, is up
 * to whoever passes aoEscolher.
 */
import { Text, View } from 'react-native';
import type { ModeloDeRoteiro } from '@/core/data/services';
import { contagem } from '@/core/domain/contagem';
import { Lida } from '@/design/feedback/Lida';
import { ChevronRight } from '@/design/icons';
import { CabecaDaVista } from '@/design/kit/CabecaDaVista';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { modelosOptions } from '@/features/services/leituras';
import { tamanhoDoRoteiro } from '@/features/services/roteiro';
import { useLeitura } from '@/session/leitura';

type EscolherModeloProps = {
  ministerioId: string;
  /**
   * Gets the whole template as it was read, moments included, so the caller needs no second read.
   * EditarRoteiro copies the moments before they become its draft.
   */
  aoEscolher: (modelo: ModeloDeRoteiro) => void;
  aoVoltar: () => void;
};

/** The ministry's templates, of which one takes the place of the draft. */
export function EscolherModelo({ ministerioId, aoEscolher, aoVoltar }: EscolherModeloProps) {
  const textos = useTextos();
  // Whoever may edit the service has come here, and that isn't the ministry's right to write.
  const leitura = useLeitura(({ api, scope }) => modelosOptions(api, scope, ministerioId));
  return (
    <View style={{ gap: 14 }}>
      <CabecaDaVista titulo="Aplicar um modelo" aoVoltar={aoVoltar} />
      <Text style={textos.textoSecundario}>
        O modelo troca os momentos do rascunho. Dá para desfazer antes de salvar.
      </Text>
      <Lida
        leitura={leitura}
        falha="Não foi possível carregar os modelos."
        vazio={{
          titulo: 'Nenhum modelo ainda',
          texto: 'Crie em Gestão › Modelos de roteiro: os momentos que se repetem todo culto.',
        }}
      >
        {(modelos) => <Modelos modelos={modelos} aoEscolher={aoEscolher} />}
      </Lida>
    </View>
  );
}

/**
 * Takes the type of aoEscolher from the outer props, so the two can't drift apart.
 */
type ModelosProps = Pick<EscolherModeloProps, 'aoEscolher'> & {
  modelos: readonly ModeloDeRoteiro[];
};

function Modelos({ modelos, aoEscolher }: ModelosProps) {
  const { textoSecundario } = useCores();
  const { forte } = useTextos();
  return (
    <Cartao>
      {modelos.map((modelo, i) => {
        // The id serves as the React key and in the testID, so it has to be unique within the
        // list.
        const { id, nome, itens } = modelo;
        return (
          <Linha
            key={id}
            primeira={i === 0}
            testID={`aplicar-modelo-${id}`}
            accessibilityLabel={`Aplicar ${nome}, ${contagem(itens.length, 'momento', 'momentos')}`}
            onPress={() => aoEscolher(modelo)}
            titulo={<Text style={forte}>{nome}</Text>}
            subtitulo={tamanhoDoRoteiro(itens)}
            fim={<ChevronRight size={18} color={textoSecundario} />}
          />
        );
      })}
    </Cartao>
  );
}
