import { View } from 'react-native';
import type { ItemDoRoteiro, ModeloDeRoteiro } from '@/core/data/services';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { NoRodape } from '@/design/kit/NoRodape';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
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
  const { ocupado, aviso, largar } = acao;
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos(
    { nome: modelo?.nome ?? '', itens: modelo?.itens ?? [] },
    largar,
  );
  const estilos = useEstilosDaGestao();

  const salvar = () => {
    const nome = valores.nome.trim();
    const certo = conferir({
      nome: !nome
        ? 'Dê um nome ao modelo.'
        : nomeEmUso(nome, nomesUsados)
          ? 'Já existe um modelo com esse nome.'
          : undefined,
      itens: valores.itens.length === 0 ? 'Ponha pelo menos um momento.' : undefined,
    });
    if (certo) aoSalvar(nome, valores.itens);
  };

  return (
    <View style={estilos.folha}>
      <CampoDeTexto
        rotulo="Nome do modelo"
        testID="nome-do-modelo"
        {...deTexto('nome')}
        placeholder="Culto de domingo, Santa Ceia…"
        maxLength={LIMITE_DO_NOME}
        autoCapitalize="sentences"
      />
      <EditorDeMomentos
        itens={valores.itens}
        aoMudar={(itens) => mudar({ itens })}
        ocupado={ocupado}
        topo={
          erros.itens ? (
            <View ref={lugar('itens')}>
              <TextoDeErro texto={erros.itens} />
            </View>
          ) : null
        }
        rodape={
          <>
            <NoRodape>
              {/* What worked is said on the page, once the sheet has closed. */}
              <CaixaDeAviso aviso={aviso?.tipo === 'erro' ? aviso : null} />
              <BotaoLargo testID="salvar-modelo" disabled={ocupado} onPress={salvar}>
                {modelo ? 'Salvar' : 'Criar modelo'}
              </BotaoLargo>
            </NoRodape>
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
