import { useState } from 'react';
import { Text, View } from 'react-native';
import { escritaDeExclusao } from '@/core/data/apagar-conferindo';
import {
  criarConferindo,
  type EnviosDoFormulario,
  novosEnvios,
} from '@/core/data/criar-conferindo';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { type Acao, escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Chip } from '@/design/kit/Chip';
import { Folha } from '@/design/kit/Folha';
import { NoRodape } from '@/design/kit/NoRodape';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import type { Estudo } from '@/features/community/estudo';
import { CartaoComApagar } from '@/features/community/grupo/CartaoComApagar';
import {
  apagarEstudo,
  criarEstudo,
  definirEstudoAtual,
  estudos,
  tirarEstudoAtual,
} from '@/features/community/grupo/dados';
import { estudoAtual, resumoDoEstudo, validarEstudo } from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { EstadoDaLista, useListaDaGestao } from '@/features/management/ListaDaGestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { MemberResources } from '@/session/member-watcher';
import { useChurchToday } from '@/session/use-church-today';

/** The studies of a group; their lessons are written on the church's panel. */
export function EstudosDaGestao({ ministerioId }: { ministerioId: string }) {
  const { result, atualizar } = useListaDaGestao(ministerioId, estudos.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Estudos" aoAtualizar={atualizar}>
      {(gestao) => <Estudos gestao={gestao} result={result} />}
    </TelaDaGestao>
  );
}

type EstudosProps = {
  gestao: Gestao;
  result: ReturnType<typeof useListaDaGestao<Estudo>>['result'];
};

function Estudos({ gestao: { resources, ministerio }, result }: EstudosProps) {
  const { api, scope } = resources;
  const estilos = useEstilosDaGestao();
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível mudar os estudos. Verifique a conexão e tente de novo.',
  );
  const folha = useAbertura<EnviosDoFormulario<Estudo>>();
  const [apagando, setApagando] = useState<string>();

  const criar = async (novo: { titulo: string; ano: number }) => {
    if (!folha.com) return;
    const criou = await escrever(
      acao,
      criarConferindo<Estudo, unknown>({
        scope,
        pedido: ['estudo', ministerio.id, novo],
        criar: () => criarEstudo(api, ministerio.id, novo),
        listar: () => estudos.ler(api, ministerio.id),
        igual: ({ titulo, ano }) => titulo === novo.titulo && ano === novo.ano,
        formulario: {
          envios: folha.com,
          // Its name can't be changed here: what an earlier press has sent goes, and this one comes.
          corrigir: async (enviado) => {
            await apagarEstudo(api, enviado.id);
            await criarEstudo(api, ministerio.id, novo);
            return enviado;
          },
        },
      }),
      () => 'Estudo criado.',
    );
    if (criou) folha.fechar();
  };
  const apagar = async ({ id }: Estudo) => {
    const apagou = await escrever(
      acao,
      escritaDeExclusao(api, apagarEstudo, estudos, ministerio.id, id),
      () => 'Estudo apagado.',
    );
    if (apagou) setApagando(undefined);
  };

  return (
    <>
      <Text style={estilos.textoSecundario}>
        O estudo atual abre primeiro na aba Estudos. As lições e os materiais se acrescentam no
        painel.
      </Text>
      <BotaoLargo
        testID="estudo-novo"
        onPress={() => {
          acao.setAviso(null);
          folha.abrir(novosEnvios(result?.data));
        }}
      >
        Novo estudo
      </BotaoLargo>
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      <EstadoDaLista
        result={result}
        vazio={{
          titulo: 'Nenhum estudo',
          texto: 'Crie o primeiro para ele aparecer na aba Estudos do grupo.',
        }}
      >
        {(lista) =>
          lista.map((estudo) => (
            <CartaoComApagar
              key={estudo.id}
              rotuloDoApagar={`Apagar o estudo ${estudo.titulo}`}
              pergunta={`Apagar o estudo ${estudo.titulo}? Some da aba Estudos, com as lições. Não dá para desfazer.`}
              perguntando={apagando === estudo.id}
              ocupado={acao.ocupado}
              aoPerguntar={(pergunta) => setApagando(pergunta ? estudo.id : undefined)}
              aoApagar={() => apagar(estudo)}
              acoes={
                estudo.atual ? null : (
                  <BotaoPequeno
                    destaque
                    label="Marcar como atual"
                    rotuloAcessivel={`Marcar ${estudo.titulo} como atual`}
                    disabled={acao.ocupado}
                    onPress={() =>
                      escrever(
                        acao,
                        escolhaDoAtual(resources, estudo, estudoAtual(lista)?.id),
                        (desfazer) => ({ texto: `${estudo.titulo} é o estudo atual.`, desfazer }),
                      )
                    }
                  />
                )
              }
            >
              <View style={estilos.linhaEntre}>
                <View style={{ flex: 1 }}>
                  <Text style={estilos.forte}>{estudo.titulo}</Text>
                  <Text style={estilos.textoSecundario}>{resumoDoEstudo(estudo)}</Text>
                </View>
                {estudo.atual ? <Chip estado="confirmada">Atual</Chip> : null}
              </View>
            </CartaoComApagar>
          ))
        }
      </EstadoDaLista>
      <Folha
        aberta={folha.aberta}
        aoMudar={folha.fechar}
        titulo="Novo estudo"
        subtitulo="Depois, acrescente as lições e os materiais no painel."
      >
        <NovoEstudo key={folha.numero} acao={acao} aoCriar={criar} />
      </Folha>
    </>
  );
}

/** Makes a study the current one; gives what makes current again the one that was. */
function escolhaDoAtual(
  { api }: MemberResources,
  { id, ministerioId }: Estudo,
  mostrado: string | undefined,
): Escrita<() => Promise<void>> {
  const atual = async () => estudoAtual(await estudos.ler(api, ministerioId))?.id;
  const definir = async (novo: string) => {
    await gravarConferindo(
      () => definirEstudoAtual(api, novo),
      async () => (await atual()) === novo,
    );
  };
  let antes = mostrado;
  const desfazer = async () => {
    // Another leader may have chosen one since.
    if ((await atual()) !== id) return;
    if (antes) await definir(antes);
    else {
      await gravarConferindo(
        () => tirarEstudoAtual(api, id),
        async () => (await atual()) !== id,
      );
    }
  };
  return {
    gravar: async () => {
      const deAgora = await atual();
      // After a lost reply it may be this one already.
      if (deAgora !== id) antes = deAgora;
      await definir(id);
      return desfazer;
    },
    procurar: async () => ((await atual()) === id ? desfazer : undefined),
    encerrar: () => {},
  };
}

type NovoEstudoProps = {
  acao: Acao;
  aoCriar: (estudo: { titulo: string; ano: number }) => void;
};

function NovoEstudo({ acao, aoCriar }: NovoEstudoProps) {
  const hoje = useChurchToday();
  const { valores, deTexto, mudar, conferir } = useCampos(
    { titulo: '', ano: hoje.slice(0, 4) },
    acao.largar,
  );
  const criar = () => {
    const { erros, ano } = validarEstudo(valores);
    if (conferir(erros) && ano) aoCriar({ titulo: valores.titulo.trim(), ano });
  };
  return (
    <View style={{ gap: 16 }}>
      <CampoDeTexto
        rotulo="Título"
        {...deTexto('titulo')}
        placeholder="O livro de Rute"
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Ano"
        {...deTexto('ano')}
        onChangeText={(texto) => mudar({ ano: texto.replace(/\D/g, '') })}
        keyboardType="number-pad"
        maxLength={4}
      />
      <NoRodape>
        {acao.aviso?.tipo === 'erro' ? <TextoDeErro texto={acao.aviso.texto} /> : null}
        <BotaoLargo testID="estudo-criar" disabled={acao.ocupado} onPress={criar}>
          Criar estudo
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}
