/*
 * Shows a group's prayer requests to its leaders, who can highlight or delete them. The outer
 * component holds the reading, and the inner one draws a long list of cards in the order of
 * ordenarPedidos. There is no sheet here, so acao is made directly with useAcao and shared by the
 * highlight button, the deletions and the notice box. Highlighting runs as a mudanca on a single
 * yes or no.
 */
import { Text, View } from 'react-native';
import { type Coisa, mudanca, novaEdicao } from '@/core/data/mudanca';
import { minhaOuDeles } from '@/core/domain/juntar-mudancas';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Chip } from '@/design/kit/Chip';
import { ListaLonga } from '@/design/list/ListaLonga';
import { CartaoComApagar } from '@/features/community/grupo/CartaoComApagar';
import { pedidosDeOracao } from '@/features/community/grupo/dados';
import type { PedidoDeOracao } from '@/features/community/grupo/registros';
import {
  autorDoPedido,
  diaDoRegistro,
  ordenarPedidos,
  rotuloDeOrando,
} from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao, useReler } from '@/features/management/leitura';
import { useExclusoes } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { Leitura } from '@/session/leitura';

/** What a group has asked prayer for. */
export function OracaoDaGestao({ ministerioId }: { ministerioId: string }) {
  // Shared by the refresh of the screen and by the list, so both work on the same data.
  const leitura = useLeituraDaGestao(ministerioId, pedidosDeOracao.opcoes);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Pedidos de oração"
      aoAtualizar={leitura?.refetch}
    >
      {(gestao) => <Pedidos gestao={gestao} leitura={leitura} />}
    </TelaDaGestao>
  );
}

type PedidosProps = { gestao: Gestao; leitura: Leitura<PedidoDeOracao[]> | undefined };

function Pedidos({ gestao: { resources, ministerio }, leitura }: PedidosProps) {
  const { api } = resources;
  const estilos = useEstilosDaGestao();
  // Made with useReler for this ministry, as there is no editable list here to provide an acao.
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível mudar os pedidos. Verifique a conexão e tente de novo.',
  );
  // Built on the same acao, so deleting and highlighting report in the same place.
  const exclusoes = useExclusoes(acao);
  // Turns the highlight round from what the card shows, not from what the church has at that
  // moment; ler fetches the latter for mudanca.
  const destacar = (pedido: PedidoDeOracao) => {
    // The thing that changes is the flag alone and not the request, so a change elsewhere in the
    // request doesn't come into it.
    const destaque: Coisa<boolean> = {
      // Fetches this one request again, because the card can be out of date.
      ler: async () => (await pedidosDeOracao.lerUm(api, pedido)).destaque,
      // Sends one field, which leaves the text and the number of people praying as they are. The
      // earlier value isn't needed, since a flag is written whole.
      gravar: (fica) => pedidosDeOracao.mudar(api, pedido, { destaque: fica }),
      juntar: minhaOuDeles,
    };
    // The message looks at the flag from before the change: a request that was highlighted has now
    // left the highlight, so true gives the text about leaving.
    return escrever(acao, mudanca(destaque, novaEdicao(pedido.destaque), !pedido.destaque), () =>
      pedido.destaque ? 'Pedido saiu do destaque.' : 'Pedido em destaque.',
    );
  };

  // The button stands out while the request isn't highlighted and turns plain once it is. In the
  // last line of a card, filter drops the parts that are empty before the dots are set, so a
  // missing author or day leaves no loose separator.
  return (
    <>
      <Text style={estilos.textoSecundario}>
        Os em destaque aparecem primeiro no mural do grupo.
      </Text>
      <CaixaDeAviso acao={acao} deFolha={Boolean(acao.aviso?.volta)} />
      <Lida
        leitura={leitura}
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
                registro={pedido}
                exclusoes={exclusoes}
                nome="este pedido de oração"
                pergunta="Apagar este pedido de oração? Não dá para desfazer."
                exclusao={pedidosDeOracao.exclusao(api, pedido)}
                apagado="Pedido apagado."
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
      </Lida>
    </>
  );
}
