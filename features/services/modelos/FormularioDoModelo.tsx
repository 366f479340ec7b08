import { useRef, useState } from 'react';
import { View } from 'react-native';
import type { ItemDoRoteiro, ModeloDeRoteiro } from '@/core/data/services';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useMostrar } from '@/design/list/a-vista';
import { EditorDeMomentos } from '@/features/services/editores/EditorDeMomentos';
import { LIMITE_DO_NOME, nomeEmUso } from '@/features/services/modelos/modelos-de-roteiro';

type FormularioDoModeloProps = {
  /** Missing for a new one. */
  modelo?: ModeloDeRoteiro;
  /** Names of the ministry's other templates. */
  nomesUsados: readonly string[];
  acao: Acao;
  aoSalvar: (nome: string, itens: ItemDoRoteiro[]) => void;
  aoApagar?: () => void;
};

export function FormularioDoModelo({
  modelo,
  nomesUsados,
  acao,
  aoSalvar,
  aoApagar,
}: FormularioDoModeloProps) {
  const [nome, setNome] = useState(modelo?.nome ?? '');
  const [itens, setItens] = useState(modelo?.itens ?? []);
  const [erros, setErros] = useState<{ nome?: string; itens?: string }>({});
  const estilos = useEstilosDaGestao();
  const { ocupado, aviso } = acao;
  const campoDoNome = useRef<View>(null);
  const mostrar = useMostrar();

  const salvar = () => {
    const limpo = nome.trim();
    const novos = {
      nome: !limpo
        ? 'Dê um nome ao modelo.'
        : nomeEmUso(limpo, nomesUsados)
          ? 'Já existe um modelo com esse nome.'
          : undefined,
      itens: itens.length === 0 ? 'Ponha pelo menos um momento.' : undefined,
    };
    setErros(novos);
    if (!novos.nome && !novos.itens) aoSalvar(limpo, itens);
    // The button stands below all the moments.
    else mostrar(campoDoNome.current);
  };

  return (
    <View style={estilos.folha}>
      {/* What worked is said on the page, once the sheet has closed. */}
      <CaixaDeAviso aviso={aviso?.tipo === 'erro' ? aviso : null} />
      <View ref={campoDoNome}>
        <CampoDeTexto
          rotulo="Nome do modelo"
          testID="nome-do-modelo"
          value={nome}
          onChangeText={(texto) => {
            setNome(texto);
            setErros({ ...erros, nome: undefined });
          }}
          erro={erros.nome}
          placeholder="Culto de domingo, Santa Ceia…"
          maxLength={LIMITE_DO_NOME}
          autoCapitalize="sentences"
        />
      </View>
      <EditorDeMomentos
        itens={itens}
        aoMudar={(novos) => {
          setItens(novos);
          setErros({ ...erros, itens: undefined });
        }}
        ocupado={ocupado}
        topo={erros.itens ? <TextoDeErro texto={erros.itens} /> : null}
        rodape={
          <>
            <BotaoLargo testID="salvar-modelo" disabled={ocupado} onPress={salvar}>
              {modelo ? 'Salvar' : 'Criar modelo'}
            </BotaoLargo>
            {modelo && aoApagar ? (
              <ApagarComPergunta
                rotulo="Apagar modelo"
                pergunta={`Apagar o modelo ${modelo.nome}? Os cultos que já usaram continuam com o roteiro deles.`}
                ocupado={ocupado}
                aoApagar={aoApagar}
              />
            ) : null}
          </>
        }
      />
    </View>
  );
}
