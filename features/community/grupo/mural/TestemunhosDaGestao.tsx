import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { escritaDeExclusao } from '@/core/data/apagar-conferindo';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { ListaLonga } from '@/design/list/ListaLonga';
import { raios, useCores } from '@/design/theme';
import { CartaoComApagar } from '@/features/community/grupo/CartaoComApagar';
import { apagarTestemunho, testemunhos } from '@/features/community/grupo/dados';
import type { Testemunho } from '@/features/community/grupo/registros';
import { diaDoRegistro } from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { EstadoDaLista, useListaDaGestao } from '@/features/management/ListaDaGestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';

/** The stories that a group has told. */
export function TestemunhosDaGestao({ ministerioId }: { ministerioId: string }) {
  const { result, atualizar } = useListaDaGestao(ministerioId, testemunhos.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Testemunhos" aoAtualizar={atualizar}>
      {(gestao) => <Testemunhos gestao={gestao} result={result} />}
    </TelaDaGestao>
  );
}

type TestemunhosProps = {
  gestao: Gestao;
  result: ReturnType<typeof useListaDaGestao<Testemunho>>['result'];
};

function Testemunhos({ gestao: { resources, ministerio }, result }: TestemunhosProps) {
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível apagar o testemunho. Verifique a conexão e tente de novo.',
  );
  const [apagando, setApagando] = useState<string>();
  const apagar = async ({ id }: Testemunho) => {
    const apagou = await escrever(
      acao,
      escritaDeExclusao(resources.api, apagarTestemunho, testemunhos, ministerio.id, id),
      () => 'Testemunho apagado.',
    );
    if (apagou) setApagando(undefined);
  };
  return (
    <>
      <CaixaDeAviso acao={acao} />
      <EstadoDaLista
        result={result}
        vazio={{
          titulo: 'Nenhum testemunho',
          texto: 'Quando alguém do grupo contar um testemunho pelo app, ele aparece aqui.',
        }}
      >
        {(lista) => (
          <ListaLonga
            itens={lista}
            chave={({ id }) => id}
            intervalo={14}
            linha={(testemunho) => {
              const nome = testemunho.autoraNome || 'Sem nome';
              return (
                <CartaoComApagar
                  rotuloDoApagar={`Apagar o testemunho de ${nome}`}
                  pergunta={`Apagar o testemunho de ${nome}? Não dá para desfazer.`}
                  perguntando={apagando === testemunho.id}
                  ocupado={acao.ocupado}
                  aoPerguntar={(pergunta) => setApagando(pergunta ? testemunho.id : undefined)}
                  aoApagar={() => apagar(testemunho)}
                >
                  <Historia {...testemunho} nome={nome} baseUrl={resources.api.baseUrl} />
                </CartaoComApagar>
              );
            }}
          />
        )}
      </EstadoDaLista>
    </>
  );
}

type HistoriaProps = Testemunho & { nome: string; baseUrl: string };

function Historia({ nome, texto, criadoEm, foto, baseUrl }: HistoriaProps) {
  const estilos = useEstilosDaGestao();
  const imagem = useImagem(resolverUrlArquivo(foto, baseUrl));
  const { superficie2 } = useCores();
  const dia = diaDoRegistro(criadoEm);
  return (
    <>
      <View style={tela.cabeca}>
        {imagem ? (
          <Imagem {...imagem} style={[tela.foto, { backgroundColor: superficie2 }]} />
        ) : null}
        <View style={{ flex: 1 }}>
          <Text style={estilos.forte}>{nome}</Text>
          {dia ? <Text style={estilos.textoSecundario}>{dia}</Text> : null}
        </View>
      </View>
      <Text style={[estilos.texto, { fontStyle: 'italic' }]}>{`“${texto}”`}</Text>
    </>
  );
}

const tela = StyleSheet.create({
  cabeca: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  foto: { width: 48, height: 48, borderRadius: raios.cartao },
});
