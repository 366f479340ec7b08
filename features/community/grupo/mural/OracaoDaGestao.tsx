import { useState } from 'react';
import { Text, View } from 'react-native';
import { escritaDeExclusao } from '@/core/data/apagar-conferindo';
import { escritaDeMudanca } from '@/core/data/escrita';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Chip } from '@/design/kit/Chip';
import { ListaLonga } from '@/design/list/ListaLonga';
import { CartaoComApagar } from '@/features/community/grupo/CartaoComApagar';
import { apagarPedido, destacarPedido, pedidosDeOracao } from '@/features/community/grupo/dados';
import type { PedidoDeOracao } from '@/features/community/grupo/registros';
import {
  autorDoPedido,
  diaDoRegistro,
  ordenarPedidos,
  rotuloDeOrando,
} from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { EstadoDaLista, useListaDaGestao } from '@/features/management/ListaDaGestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { MemberResources } from '@/session/member-watcher';

/** What a group has asked prayer for. */
export function OracaoDaGestao({ ministerioId }: { ministerioId: string }) {
  const { result, atualizar } = useListaDaGestao(ministerioId, pedidosDeOracao.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Pedidos de oração" aoAtualizar={atualizar}>
      {(gestao) => <Pedidos gestao={gestao} result={result} />}
    </TelaDaGestao>
  );
}

type PedidosProps = {
  gestao: Gestao;
  result: ReturnType<typeof useListaDaGestao<PedidoDeOracao>>['result'];
};

function Pedidos({ gestao: { resources, ministerio }, result }: PedidosProps) {
  const estilos = useEstilosDaGestao();
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível mudar os pedidos. Verifique a conexão e tente de novo.',
  );
  const [apagando, setApagando] = useState<string>();
  const apagar = async ({ id }: PedidoDeOracao) => {
    const apagou = await escrever(
      acao,
      escritaDeExclusao(resources.api, apagarPedido, pedidosDeOracao, ministerio.id, id),
      () => 'Pedido apagado.',
    );
    if (apagou) setApagando(undefined);
  };
  const destacar = (pedido: PedidoDeOracao) =>
    escrever(acao, mudancaDoDestaque(resources, pedido, !pedido.destaque), () => ({
      texto: pedido.destaque ? 'Pedido saiu do destaque.' : 'Pedido em destaque.',
      desfazer: async () => {
        await mudancaDoDestaque(resources, pedido, pedido.destaque).gravar();
      },
    }));

  return (
    <>
      <Text style={estilos.textoSecundario}>
        Os em destaque aparecem primeiro no mural do grupo.
      </Text>
      <CaixaDeAviso acao={acao} />
      <EstadoDaLista
        result={result}
        vazio={{
          titulo: 'Nenhum pedido',
          texto: 'Quando alguém do grupo pedir oração pelo app, o pedido aparece aqui.',
        }}
      >
        {(lista) => (
          <ListaLonga
            itens={ordenarPedidos(lista)}
            chave={({ id }) => id}
            intervalo={14}
            linha={(pedido) => (
              <CartaoComApagar
                rotuloDoApagar="Apagar este pedido de oração"
                pergunta="Apagar este pedido de oração? Não dá para desfazer."
                perguntando={apagando === pedido.id}
                ocupado={acao.ocupado}
                aoPerguntar={(pergunta) => setApagando(pergunta ? pedido.id : undefined)}
                aoApagar={() => apagar(pedido)}
                acoes={
                  <BotaoPequeno
                    destaque={!pedido.destaque}
                    label={pedido.destaque ? 'Tirar do destaque' : 'Destacar'}
                    disabled={acao.ocupado}
                    onPress={() => destacar(pedido)}
                  />
                }
              >
                {pedido.destaque ? (
                  <Chip estado="confirmada" style={{ alignSelf: 'flex-start' }}>
                    Em destaque
                  </Chip>
                ) : null}
                <View>
                  <Text style={[estilos.texto, { fontStyle: 'italic' }]}>
                    {`“${pedido.texto}”`}
                  </Text>
                  <Text style={estilos.textoSecundario}>
                    {[
                      autorDoPedido(pedido),
                      rotuloDeOrando(pedido.oramCount),
                      diaDoRegistro(pedido.criadoEm),
                    ]
                      .filter(Boolean)
                      .join(' · ')}
                  </Text>
                </View>
              </CartaoComApagar>
            )}
          />
        )}
      </EstadoDaLista>
    </>
  );
}

const mudancaDoDestaque = (
  { api }: MemberResources,
  { id, ministerioId }: PedidoDeOracao,
  destaque: boolean,
) =>
  escritaDeMudanca<true>(
    async () => {
      await destacarPedido(api, id, destaque);
      return true;
    },
    async () =>
      (await pedidosDeOracao.ler(api, ministerioId)).some(
        (pedido) => pedido.id === id && pedido.destaque === destaque,
      ),
  );
