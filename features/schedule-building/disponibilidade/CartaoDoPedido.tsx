/*
 * Shows how a month's request for availability stands and lets the leader ask, or take the request
 * back. Without a request the card explains what asking does; with one, `Andamento` shows the
 * answers so far. Whether the confirmation is open is not kept here: the parent holds it, and
 * `aoDesfazer` opens it with the request's id and closes it with `undefined`. Every button waits
 * while `acao` is busy.
 */
import { Text, View } from 'react-native';
import { diaEMes, diaMes, mesSemAno } from '@/core/domain/datas';
import { type Acao, escrever } from '@/design/feedback/acao';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Barra } from '@/design/kit/Barra';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import type { Gestao } from '@/features/management/gestao';
import type {
  DisponibilidadeDoMes,
  PedidoDaEquipe,
} from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import { exclusaoDaPergunta } from '@/features/schedule-building/disponibilidade/gravar-pergunta';
import {
  type ResumoDaDisponibilidade,
  textoDeQuemFalta,
} from '@/features/schedule-building/disponibilidade/respostas-da-equipe';
import { semQuebra } from '@/features/schedule-building/textos';

type CartaoDoPedidoProps = {
  gestao: Gestao;
  dados: DisponibilidadeDoMes;
  resumo: ResumoDaDisponibilidade;
  acao: Acao;
  /** The leader is asked whether the request shall really go. */
  desfazendo: boolean;
  /**
   * An id asks for confirmation, `undefined` ends it. Neither deletes anything yet.
   */
  aoDesfazer: (pedidoId: string | undefined) => void;
  /** Opens the question for a month. */
  aoPedir: (mes: string) => void;
};

/** Whether the team has been asked about a month, and how many have answered. */
export function CartaoDoPedido({
  gestao,
  dados: { mes, pedido, meses },
  resumo,
  acao,
  desfazendo,
  aoDesfazer,
  aoPedir,
}: CartaoDoPedidoProps) {
  const estilos = useEstilosDaGestao();
  const nome = mesSemAno(mes);
  // The months that can still be asked about, in the order of `meses`.
  const porPedir = meses.filter(({ jaPedido }) => !jaPedido).map((outro) => outro.mes);
  // A month that `meses` doesn't list gets no button, even when it has no request.
  const podePedir = !pedido && porPedir.includes(mes);
  // Another month is offered only when this one can't be asked about, so there is one button for
  // asking at most. With March asked and April not, the card for March offers April.
  const outro = podePedir ? undefined : porPedir.find((cada) => cada !== mes);

  // Deletes the request together with the answers given to it, which is why it runs from the
  // confirmation and not from the first button.
  const desfazer = (qual: PedidoDaEquipe) => {
    const { resources, ministerio } = gestao;
    // Closes the confirmation before the write begins, so it doesn't stay open beside the outcome.
    aoDesfazer(undefined);
    escrever(
      acao,
      exclusaoDaPergunta(resources, ministerio.id, qual),
      () => `Pedido de ${nome} desfeito. As respostas foram apagadas.`,
    );
  };

  // The button for undoing and its confirmation take each other's place: `desfazendo` decides
  // which one is there, and without a request there is neither.
  return (
    <Cartao style={estilos.cartao}>
      {pedido ? (
        <Andamento pedido={pedido} resumo={resumo} />
      ) : (
        <>
          <Text style={estilos.forte}>Ainda não foi pedida</Text>
          <Text style={estilos.textoSecundario}>
            {`Pergunte à equipe em quais cultos de ${nome} cada um pode servir. As respostas chegam pelo app e aparecem aqui e no Escalar.`}
          </Text>
        </>
      )}
      {podePedir ? (
        <BotaoLargo disabled={acao.ocupado} onPress={() => aoPedir(mes)}>
          {`Pedir para ${nome}`}
        </BotaoLargo>
      ) : null}
      {outro ? (
        <BotaoLargo secundaria disabled={acao.ocupado} onPress={() => aoPedir(outro)}>
          {`Pedir para ${mesSemAno(outro)}`}
        </BotaoLargo>
      ) : null}
      {pedido && desfazendo ? (
        <ConfirmarNaLinha
          pergunta={`Desfazer o pedido de ${nome}? As respostas que já chegaram serão apagadas.`}
          confirmar="Desfazer pedido"
          ocupado={acao.ocupado}
          aoConfirmar={() => desfazer(pedido)}
          aoCancelar={() => {
            // A notice that came up while the question was open goes away with it.
            acao.setAviso(null);
            aoDesfazer(undefined);
          }}
        />
      ) : null}
      {pedido && !desfazendo ? (
        <BotaoDeTexto
          perigo
          rotulo="Desfazer pedido"
          disabled={acao.ocupado}
          onPress={() => aoDesfazer(pedido.id)}
        />
      ) : null}
    </Cartao>
  );
}

type AndamentoProps = { pedido: PedidoDaEquipe; resumo: ResumoDaDisponibilidade };

/**
 * The chip and the sentence below both go by `semResposta`: as long as one person is in it the
 * chip is waiting, and it turns to confirmed when the list is empty. The leader's message is shown
 * in quotes, and left out when there is none.
 */
function Andamento({
  pedido: { pedidoEm, respostasAte, recado },
  resumo: { total, responderam, semResposta },
}: AndamentoProps) {
  const estilos = useEstilosDaGestao();
  // The text starts from a width of 160 and takes the room that the chip leaves, or gives some up
  // when it is tight.
  return (
    <>
      <View style={estilos.acoes}>
        <Text style={[estilos.textoSecundario, { flexGrow: 1, flexShrink: 1, flexBasis: 160 }]}>
          {`Pedida pelo app em ${diaEMes(pedidoEm)} · respostas até ${semQuebra(diaMes(respostasAte))}`}
        </Text>
        <Chip estado={semResposta.length > 0 ? 'aguardando' : 'confirmada'}>
          {`${responderam} de ${total} responderam`}
        </Chip>
      </View>
      <Barra fracao={responderam / total} />
      <Text style={estilos.texto}>{textoDeQuemFalta(semResposta)}</Text>
      {recado ? <Text style={estilos.textoSecundario}>{`“${recado}”`}</Text> : null}
    </>
  );
}
