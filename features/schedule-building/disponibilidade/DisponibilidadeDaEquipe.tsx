/*
 * Puts together the view of a team's availability in one month: the card of the request, the
 * services short of people, the answers by service, and two sheets. `resumoDaDisponibilidade`
 * works out the figures once, and the sections below share them. A tap on a service in either list
 * opens the same sheet with who can serve; the card opens the other one, where the team is asked.
 * The open sheets are kept here, while the month and the confirmation for undoing belong to the
 * parent.
 */
import { Text, View } from 'react-native';
import { horaDoCulto, semanaEData } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { ChevronRight } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import { CartaoDoPedido } from '@/features/schedule-building/disponibilidade/CartaoDoPedido';
import type { DisponibilidadeDoMes } from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import { PedirDisponibilidade } from '@/features/schedule-building/disponibilidade/PedirDisponibilidade';
import { QuemPodeNoCulto } from '@/features/schedule-building/disponibilidade/QuemPodeNoCulto';
import {
  type RespostasDoCulto,
  resumoDaDisponibilidade,
} from '@/features/schedule-building/disponibilidade/respostas-da-equipe';
import { useChurchToday } from '@/session/use-church-today';

/**
 * Takes anything with a date and a time, so the sheet's title and the rows of both lists read the
 * same.
 */
const diaEHora = ({ data, hora }: { data: string; hora: string }) =>
  `${semanaEData(data)} · ${horaDoCulto(hora)}`;

type DisponibilidadeDaEquipeProps = {
  gestao: Gestao;
  dados: DisponibilidadeDoMes;
  /**
   * Shared by the card, the notice and the form for asking, so one write at a time keeps all of
   * them busy.
   */
  acao: Acao;
  /** The request that its leader is asked about before it goes. */
  desfazendo: string | undefined;
  /**
   * Also handed to the form for asking, as `aoJaTerRespostas`: the form can thus bring up the
   * card's confirmation for a request.
   */
  aoDesfazer: (pedidoId: string | undefined) => void;
  /**
   * Called after another month than the one on view has been asked about.
   */
  aoIrPara: (mes: string) => void;
};

/** What the team has been asked about a month, and what it has answered. */
export function DisponibilidadeDaEquipe({
  gestao,
  dados,
  acao,
  desfazendo,
  aoDesfazer,
  aoIrPara,
}: DisponibilidadeDaEquipeProps) {
  // The day at the church, which decides whether a service is over.
  const hoje = useChurchToday();
  const estilos = useEstilosDaGestao();
  // Holds the month to ask about, whereas `culto` holds the id of a service.
  const pergunta = useAbertura<string>();
  const culto = useAbertura<string>();
  const resumo = resumoDaDisponibilidade(dados, hoje);
  const { pedido, cultos, mes } = dados;
  // Looked up by id at each render, so the sheet shows the data as they are now. If the service is
  // gone from them, this is `undefined` and the sheet counts as closed.
  const aberto = cultos.find(({ eventoId }) => eventoId === culto.com);

  // The notice is hidden here while the sheet for asking is on screen. `desfazendo` must match
  // this month's request, so an id from another month opens no confirmation; the check for
  // `pedido` keeps two `undefined` from matching. `acabou` asks for at least one service, as
  // `every` is true for an empty list, and a service held today is not over yet.
  return (
    <>
      {pergunta.naTela ? null : (
        <CaixaDeAviso
          // A question that is open below must stay in view.
          deFolha={desfazendo === undefined}
          acao={acao}
        />
      )}
      <CartaoDoPedido
        gestao={gestao}
        dados={dados}
        resumo={resumo}
        acao={acao}
        desfazendo={pedido !== undefined && desfazendo === pedido.id}
        aoDesfazer={aoDesfazer}
        aoPedir={pergunta.abrir}
      />
      <OndeVaiFaltar
        pedida={pedido !== undefined}
        cultos={resumo.aperto}
        acabou={cultos.length > 0 && cultos.every(({ data }) => data < hoje)}
        aoAbrir={culto.abrir}
      />
      {pedido ? (
        <>
          <Rotulo role="heading" style={estilos.rotuloSecao}>
            Respostas por culto
          </Rotulo>
          <RespostasPorCulto cultos={resumo.porCulto} aoAbrir={culto.abrir} />
        </>
      ) : null}

      <Folha
        aberta={culto.aberta && aberto !== undefined}
        aoMudar={culto.fechar}
        titulo={aberto ? diaEHora(aberto) : ''}
        subtitulo={aberto && `${aberto.nome} · precisa de ${aberto.postos}`}
      >
        {aberto ? (
          <QuemPodeNoCulto
            dados={dados}
            eventoId={aberto.eventoId}
            baseUrl={gestao.resources.scope.baseUrl}
          />
        ) : null}
      </Folha>
      <Folha
        aberta={pergunta.aberta}
        aoMudar={() => {
          // An error or the like ends with the sheet it came up in. A success stays, to be read on
          // the screen behind it.
          if (acao.aviso && acao.aviso.tipo !== 'ok') acao.setAviso(null);
          pergunta.fechar();
        }}
        aoTerminarDeFechar={pergunta.saiu}
        titulo="Perguntar à equipe"
        subtitulo="Cada pessoa recebe no app a lista de cultos do mês e marca em quais pode servir. As respostas aparecem no Escalar, ao lado de cada nome."
      >
        <PedirDisponibilidade
          key={pergunta.numero}
          gestao={gestao}
          meses={dados.meses}
          mesInicial={pergunta.com ?? mes}
          acao={acao}
          aoJaTerRespostas={aoDesfazer}
          aoPedir={(pedido) => {
            // `pedido` is a month here, not the request of the outer scope. The sheet closes
            // first; then the view moves, but only if another month was asked about: asking for
            // April while March is open leads to April.
            pergunta.fechar();
            if (pedido !== mes) aoIrPara(pedido);
          }}
        />
      </Folha>
    </>
  );
}

type OndeVaiFaltarProps = {
  /**
   * Decides what an empty list means: enough people everywhere, or no answers to judge by yet.
   */
  pedida: boolean;
  cultos: readonly RespostasDoCulto[];
  /** All services of the month have been held: nothing can be lacking any more. */
  acabou: boolean;
  aoAbrir: (eventoId: string) => void;
};

/**
 * Lists the services that the summary counts as tight and says what can be done about them. It
 * chooses nothing itself: the rows are those of `resumo.aperto`, in the order given.
 */
function OndeVaiFaltar({ pedida, cultos, acabou, aoAbrir }: OndeVaiFaltarProps) {
  const estilos = useEstilosDaGestao();
  // Comes before the empty list is looked at; otherwise a month that is over would be told that
  // all is well, or that answers are to come.
  if (acabou) return null;
  return (
    <>
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Onde vai faltar gente
      </Rotulo>
      {cultos.length === 0 ? (
        <Cartao style={estilos.cartao}>
          <Text style={estilos.textoSecundario}>
            {pedida
              ? 'Todos os cultos têm gente disponível de sobra.'
              : 'Aparece quando a equipe começar a responder.'}
          </Text>
        </Cartao>
      ) : (
        <>
          <Cartao>
            {cultos.map(({ eventoId, podem, precisa, ...culto }, indice) => {
              // One person "pode", any other number "podem", zero included.
              const quantos = `${podem} ${podem === 1 ? 'pode' : 'podem'}`;
              // Fewer than needed gives the stronger chip: 2 for 3 posts is 'substituto', while 3
              // for 3 is 'aguardando', enough but with nobody to spare. The label for screen
              // readers says in words what the chip shows.
              return (
                <Linha
                  key={eventoId}
                  primeira={indice === 0}
                  titulo={<Text style={estilos.forte}>{diaEHora(culto)}</Text>}
                  subtitulo={`${culto.nome} · precisa de ${precisa}`}
                  fim={
                    <Chip estado={podem < precisa ? 'substituto' : 'aguardando'}>{quantos}</Chip>
                  }
                  accessibilityLabel={`${semanaEData(culto.data)}, ${culto.hora}: ${quantos}, precisa de ${precisa}`}
                  onPress={() => aoAbrir(eventoId)}
                />
              );
            })}
          </Cartao>
          <Text style={estilos.textoSecundario}>
            Vale chamar quem não respondeu ou abrir para quem quer servir.
          </Text>
        </>
      )}
    </>
  );
}

type RespostasPorCultoProps = {
  cultos: readonly RespostasDoCulto[];
  aoAbrir: (eventoId: string) => void;
};

/**
 * Shows every service it is given, also those with people enough. The parent renders it only once
 * the month has a request, as there are no answers to show before.
 */
function RespostasPorCulto({ cultos, aoAbrir }: RespostasPorCultoProps) {
  const estilos = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  // Without this, a month with no services would show an empty card.
  if (cultos.length === 0) return <Vazio titulo="Nenhum culto neste mês" />;
  // Having just enough counts as good here: 3 of 3 is 'confirmada', though the list of tight
  // services would mark the same figures as 'aguardando'.
  return (
    <Cartao>
      {cultos.map(({ eventoId, podem, precisa, ...culto }, indice) => (
        <Linha
          key={eventoId}
          primeira={indice === 0}
          titulo={<Text style={estilos.forte}>{diaEHora(culto)}</Text>}
          subtitulo={culto.nome}
          fim={
            <View style={estilos.acoes}>
              <Chip estado={podem < precisa ? 'substituto' : 'confirmada'}>
                {`${podem}/${precisa} podem`}
              </Chip>
              <ChevronRight size={18} color={textoSecundario} />
            </View>
          }
          accessibilityLabel={`${semanaEData(culto.data)}, ${culto.hora}: ${podem} de ${precisa} podem. Toque para ver quem.`}
          onPress={() => aoAbrir(eventoId)}
        />
      ))}
    </Cartao>
  );
}
