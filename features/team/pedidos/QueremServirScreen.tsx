/*
 * Shows the requests to serve in a ministry and lets a leader accept or discard each one. The
 * screen reads the list and hands it down; one shared action then carries both kinds of write, so
 * while one runs the buttons of all cards are disabled, and its outcome shows in the box above the
 * list. Accepting writes at once, while discarding first swaps the card's buttons for a question.
 * A single id in state says which card is asking.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { AvatarDeIniciais } from '@/design/kit/AvatarDeIniciais';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { iniciais, primeiroNome } from '@/design/kit/nomes';
import { Vazio } from '@/design/kit/Vazio';
import type { Gestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { PedidoParaServir } from '@/features/team/equipe/dados';
import { useAcaoDaEquipe, usePedidosParaServir } from '@/features/team/equipe/leituras';
import { aceitarPedido, fechamento } from '@/features/team/pedidos/aceitar-pedido';
import { areaDoPedido, dataDoPedido } from '@/features/team/pedidos/regras';
import type { Leitura } from '@/session/leitura';

/** Who has asked in the app to serve in a ministry. */
export function QueremServirScreen({ ministerioId }: { ministerioId: string }) {
  // Read up here, and not inside the page, because pulling to refresh needs its refetch as well.
  // It may be undefined, hence the optional call.
  const leitura = usePedidosParaServir(ministerioId);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Querem servir" aoAtualizar={leitura?.refetch}>
      {(gestao) =>
        gestao.ministerio.servico ? (
          <Pedidos gestao={gestao} leitura={leitura} />
        ) : (
          <Vazio titulo="Só ministérios de serviço recebem pedidos para servir" />
        )
      }
    </TelaDaGestao>
  );
}

type PedidosProps = { gestao: Gestao; leitura: Leitura<PedidoParaServir[]> | undefined };

/**
 * Holds the action and the open question for the whole list, so that the cards themselves keep no
 * state.
 */
function Pedidos({ gestao: { resources, ministerio }, leitura }: PedidosProps) {
  const acao = useAcaoDaEquipe(
    ministerio.id,
    'Não foi possível mudar o pedido. Verifique a conexão e tente de novo.',
  );
  /** The request that is about to be thrown away. */
  const [descartando, setDescartando] = useState<string>();
  // Whatever has become of it, the question is answered.
  if (descartando && acao.aviso) setDescartando(undefined);
  // The session's resources and the ministry together are what both aceitarPedido and fechamento
  // work on.
  const onde = { ...resources, ministerioId: ministerio.id };
  // The type asks for a pessoaId because aceitarPedido enters the person in the team under that
  // id, not under the request's own.
  const aceitar = (pedido: PedidoParaServir & { pessoaId: string }) => {
    // Accepting one request also closes a question left open on another card.
    setDescartando(undefined);
    escrever(
      acao,
      aceitarPedido(onde, pedido),
      () => `${primeiroNome(pedido.nome)} entrou na equipe.`,
    );
  };
  return (
    <>
      <CaixaDeAviso acao={acao} />
      <Lida
        leitura={leitura}
        falha="Não foi possível carregar os pedidos. Verifique a conexão."
        vazio={{
          titulo: 'Ninguém pedindo para servir agora',
          texto: 'Os pedidos feitos pelo app aparecem aqui.',
        }}
      >
        {(pedidos) =>
          pedidos.map((pedido) => {
            // Taken out as a constant so that the check against undefined below still holds inside
            // the callback, where a property of pedido would count as optional again.
            const { id, pessoaId, nome } = pedido;
            return (
              <CartaoDoPedido key={id} pedido={pedido}>
                {descartando === id ? (
                  <ConfirmarNaLinha
                    pergunta={`Descartar o pedido de ${primeiroNome(nome)}? O pedido sai da lista e não dá para desfazer.`}
                    confirmar="Descartar"
                    ocupado={acao.ocupado}
                    aoConfirmar={() =>
                      escrever(acao, fechamento(onde, pedido), () => 'Pedido descartado.')
                    }
                    aoCancelar={() => setDescartando(undefined)}
                  />
                ) : (
                  <Botoes
                    nome={nome}
                    ocupado={acao.ocupado}
                    aoAceitar={
                      pessoaId === undefined ? undefined : () => aceitar({ ...pedido, pessoaId })
                    }
                    aoDescartar={() => {
                      // The old notice has to go first: with one still there, the check during
                      // render would take the question for answered and close it as soon as it
                      // opened.
                      acao.setAviso(null);
                      // As one id is kept, asking about a second request puts the buttons back on
                      // the first card.
                      setDescartando(id);
                    }}
                  />
                )}
              </CartaoDoPedido>
            );
          })
        }
      </Lida>
    </>
  );
}

type CartaoDoPedidoProps = { pedido: PedidoParaServir; children: ReactNode };

/**
 * The frame of one request; what stands at its foot, buttons or question, comes in as children.
 * Without a pessoaId it explains why there is no button to accept.
 */
function CartaoDoPedido({ pedido, children }: CartaoDoPedidoProps) {
  const textos = useEstilosDaGestao();
  const { nome, telefone, area, pessoaId, criadoEm } = pedido;
  // A missing phone or an unreadable date leaves no stray dot: with no phone, a request of
  // 2025-03-05T02:00:00 shows just "04/03/2025", and with neither the line is left out.
  const contato = [telefone, dataDoPedido(criadoEm)].filter(Boolean).join(' · ');
  // Undefined where the request names no area, and then there is no chip.
  const querServir = areaDoPedido(area);
  return (
    <Cartao style={textos.cartao}>
      <View style={estilos.quem}>
        <AvatarDeIniciais iniciais={iniciais(nome)} tamanho={40} fontSize={14} />
        <View style={estilos.textos}>
          <Text numberOfLines={2} style={textos.forte}>
            {nome}
          </Text>
          {contato ? <Text style={textos.textoSecundario}>{contato}</Text> : null}
        </View>
      </View>
      {querServir ? <Chip>{querServir}</Chip> : null}
      {pessoaId === undefined ? (
        <Text style={textos.textoSecundario}>
          Sem cadastro no sistema: adicione a pessoa pela busca na Equipe.
        </Text>
      ) : null}
      {children}
    </Cartao>
  );
}

type BotoesProps = {
  nome: string;
  ocupado: boolean;
  /** Missing where the church has no record of the person. */
  aoAceitar?: () => void;
  /**
   * Opens the question; the request is closed from the confirmation, not from here.
   */
  aoDescartar: () => void;
};

/**
 * Both buttons carry the person's name in their accessible label, since on a list of cards the
 * visible words are the same on each.
 */
function Botoes({ nome, ocupado, aoAceitar, aoDescartar }: BotoesProps) {
  const { acoes } = useEstilosDaGestao();
  return (
    <View style={acoes}>
      {aoAceitar ? (
        <BotaoPequeno
          destaque
          label="Aceitar na equipe"
          rotuloAcessivel={`Aceitar ${nome} na equipe`}
          disabled={ocupado}
          onPress={aoAceitar}
        />
      ) : null}
      <BotaoPequeno
        label="Descartar"
        rotuloAcessivel={`Descartar o pedido de ${nome}`}
        disabled={ocupado}
        onPress={aoDescartar}
      />
    </View>
  );
}

/**
 * With flex 1 the name takes the width the avatar leaves, and wraps there instead of running off
 * the card.
 */
const estilos = StyleSheet.create({
  quem: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  textos: { flex: 1 },
});
