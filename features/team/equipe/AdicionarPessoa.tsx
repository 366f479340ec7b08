import { type Ref, useRef } from 'react';
import { Text, type TextInput, View } from 'react-native';
import type { PessoaDaEquipe } from '@/core/data/equipe';
import { type Acao, escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Carregando } from '@/design/feedback/Carregando';
import { comVolta } from '@/design/feedback/com-volta';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useBuscaAoDigitar } from '@/design/form/busca-ao-digitar';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { Plus } from '@/design/icons';
import type { Abertura } from '@/design/kit/abertura';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { primeiroNome } from '@/design/kit/nomes';
import { Rosto } from '@/design/kit/Rosto';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import { buscarCandidatas, type Candidata } from '@/features/team/equipe/dados';
import { entrada, saida } from '@/features/team/equipe/mudancas';
import { candidatasDeFora, vinculoPadrao } from '@/features/team/equipe/regras';
import { termosDaEquipe } from '@/features/team/equipe/termos';

const MOSTRADAS = 8;

type AdicionarPessoaProps = {
  gestao: Gestao;
  equipe: readonly PessoaDaEquipe[];
  acao: Acao;
};

/** Looks for somebody among all whom the church knows: one tap on the name, and the person is in. */
export function FolhaDeAdicionar({
  abertura,
  ...props
}: AdicionarPessoaProps & { abertura: Abertura }) {
  const campo = useRef<TextInput>(null);
  return (
    <Folha
      aberta={abertura.aberta}
      aoMudar={() => {
        props.acao.setAviso(null);
        abertura.fechar();
      }}
      titulo={`Adicionar ${termosDaEquipe(props.gestao.ministerio).a}`}
      subtitulo="Um toque no nome e a pessoa já entra."
      campoInicial={campo}
    >
      <AdicionarPessoa key={abertura.numero} {...props} campo={campo} />
    </Folha>
  );
}

function AdicionarPessoa({
  gestao: { resources, ministerio },
  equipe,
  acao,
  campo,
}: AdicionarPessoaProps & { campo: Ref<TextInput> }) {
  const estilos = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  const { a, de, em } = termosDaEquipe(ministerio);
  const onde = { ...resources, ministerioId: ministerio.id };
  const { texto, buscar, estado } = useBuscaAoDigitar({
    procurar: (palavras, signal) => buscarCandidatas(onde, palavras.trim(), signal),
    basta: (palavras) => palavras.trim().length >= 2,
    pausaMs: 250,
  });

  const adicionar = ({ id, nome }: Candidata) => {
    if (acao.ocupado) return;
    buscar('');
    escrever(acao, entrada(onde, id, vinculoPadrao(ministerio)), ({ jaEstava }) =>
      comVolta(`${primeiroNome(nome)} entrou ${em}.`, jaEstava ? undefined : saida(onde, id)),
    );
  };

  const resposta = () => {
    if (texto.trim().length < 2) return null;
    // What was found for other words must not be tapped by mistake.
    if (!('para' in estado) || estado.para !== texto) return <Carregando texto="Procurando…" />;
    if (estado.tipo === 'erro') {
      return <TextoDeErro texto="Não foi possível buscar agora. Verifique a conexão." />;
    }
    const achadas = candidatasDeFora(estado.resultados, equipe).slice(0, MOSTRADAS);
    if (achadas.length === 0) {
      return (
        <View accessible role="status" aria-live="polite">
          <Text style={estilos.textoSecundario}>Ninguém de fora {de} com esse nome.</Text>
        </View>
      );
    }
    return (
      <View>
        {achadas.map((pessoa, indice) => (
          <Linha
            key={pessoa.id}
            primeira={indice === 0}
            inicio={
              <Rosto
                nome={pessoa.nome}
                foto={pessoa.foto}
                baseUrl={resources.api.baseUrl}
                tamanho={32}
              />
            }
            titulo={pessoa.nome}
            fim={<Plus size={20} color={textoSecundario} />}
            accessibilityLabel={`Adicionar ${pessoa.nome} ${a}`}
            onPress={() => adicionar(pessoa)}
          />
        ))}
      </View>
    );
  };

  return (
    <View style={estilos.folha}>
      <CaixaDeAviso acao={acao} />
      <CampoDeTexto
        ref={campo}
        rotulo="Nome da pessoa"
        placeholder="Digite o nome"
        ajuda="Digite ao menos 2 letras do nome."
        autoCapitalize="words"
        autoCorrect={false}
        value={texto}
        onChangeText={buscar}
      />
      {resposta()}
    </View>
  );
}
