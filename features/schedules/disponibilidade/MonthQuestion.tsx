/*
 * Shows one month's request from the leaders, either as a form with an answer for each service or
 * as a short card with a summary. The choices shown are those of the request with the member's own
 * laid over them, and only the latter are kept here and copied into a map of the parent, from
 * which a new mount takes them up again. After sending, the local choices are dropped, unless the
 * member changed something meanwhile. If the agenda gained services in that time, the form stays
 * open for them.
 */
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { textoSobreCor } from '@/design/colors';
import { type AvisoDaAcao, escrever, useAcao } from '@/design/feedback/acao';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { selecionado } from '@/design/kit/selecionado';
import { useAVista } from '@/design/list/a-vista';
import { textos } from '@/design/textos';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import type { respostasDoMes } from '@/features/schedules/disponibilidade/enviar-disponibilidade';
import {
  type CultoDoPedido,
  chaveDaEscolha,
  cultosNovos,
  type EscolhasDoPedido,
  escolhasIniciais,
  eventosEmQuePode,
  type PedidoDeDisponibilidade,
  prontoParaEnviar,
  rotuloDoCultoParaResponder,
  textosDaDisponibilidade,
} from '@/features/schedules/disponibilidade/pedido-de-disponibilidade';

type MonthQuestionProps = {
  pedido: PedidoDeDisponibilidade;
  /** What the member has done here before, by request: a look elsewhere takes the card away. */
  comecadas: Map<string, Respondendo>;
  /** Sends the answers. `pode`: the events at which the member can serve. */
  responder: (pode: string[]) => ReturnType<typeof respostasDoMes>;
};

/** `aberto` is missing until the member does something. */
export type Respondendo = { aberto?: boolean; escolhas?: EscolhasDoPedido };

/** Where the church itself says nothing of a failure. */
export const NAO_ENVIOU = 'Não foi possível enviar. Tente de novo.';

/**
 * Names the added services in one sentence, so the member sees that the answers did arrive and
 * which ones are still open.
 */
const faltam = (cultos: readonly CultoDoPedido[]) => {
  const quais = cultos.map(({ data, hora }) => rotuloDoCultoParaResponder(data, hora));
  return `Respostas enviadas. A agenda mudou enquanto você respondia: diga se pode também em ${juntarNomes(quais)}.`;
};

/** One request of the leaders: all services of a month, answered together. */
export function MonthQuestion({ pedido, comecadas, responder }: MonthQuestionProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { pergunta, apoio, resumo, respondeu } = textosDaDisponibilidade(pedido);
  // Only what the member has done here: all else may change meanwhile, on another phone too.
  const [aqui, setAqui] = useState<Respondendo>(() => comecadas.get(pedido.pedidoId) ?? {});
  // The map belongs to the parent and is changed in place, which causes no render there. Each
  // change is stored at once, so nothing depends on a last step when the card goes away.
  useEffect(() => {
    comecadas.set(pedido.pedidoId, aqui);
  }, [comecadas, pedido.pedidoId, aqui]);
  // Until the member does something, an unanswered request is open and an answered one is folded
  // up. After that the local value wins, so the card folds right after sending, even if the
  // request doesn't yet say it was answered.
  const respondendo = aqui.aberto ?? !respondeu;
  // The later spread wins, even where its value is undefined: a key set to undefined here takes
  // away the answer that the request would have supplied. The step after sending relies on this.
  const escolhas = { ...escolhasIniciais(pedido), ...aqui.escolhas };
  const acao = useAcao(null, NAO_ENVIOU);
  const { ocupado, aviso, setAviso, largar } = acao;

  const enviar = async () => {
    const respostas = responder(eventosEmQuePode(pedido, escolhas));
    // Filled in by the callback that words the notice and read after the wait. It stays empty when
    // the reply brings no newer request.
    let novos: CultoDoPedido[] = [];
    const enviou = await escrever(acao, respostas, ({ agora }) => {
      novos = agora ? cultosNovos(pedido, agora) : [];
      return novos.length > 0 ? faltam(novos) : 'Respostas enviadas para a liderança';
    });
    // After a failure the local choices stay as they are, so the member can press again without
    // answering anew.
    if (!enviou) return;
    // The explicit undefined makes each added service count as unanswered, whatever the request
    // would start it with.
    const semResposta = novos.map((culto) => [chaveDaEscolha(culto), undefined]);
    // Example: four services were answered and the reply shows a fifth. The form stays open with
    // only the fifth key, set to undefined, while the other four take their answers from the
    // request. With no new service the card folds up and holds no local choices.
    const depois =
      novos.length > 0
        ? { aberto: true, escolhas: Object.fromEntries(semResposta) }
        : { aberto: false };
    // What was chosen after the press is still to be sent.
    setAqui((agora) => (agora === aqui ? depois : agora));
  };
  const escolher = (culto: string, escolha: 'pode' | 'nao') => {
    largar();
    // Makes a new object on each choice. The step after sending compares objects to find out
    // whether the member chose something during the wait, so changing the old one in place would
    // lose that choice.
    setAqui((antes) => ({ aberto: true, escolhas: { ...antes.escolhas, [culto]: escolha } }));
  };
  const mudar = () => {
    setAviso(null);
    // Holds no choices, so changing the answers starts from those of the request.
    setAqui({ aberto: true });
  };

  // Shared by both forms of the card, so the question and the leaders' message stay the same when
  // it folds.
  const cabeca = (
    <>
      <View style={estilos.pergunta}>
        <Text role="heading" style={estilos.titulo}>
          {pergunta}
        </Text>
        <Text style={estilos.apoio}>{apoio}</Text>
      </View>
      {pedido.recado ? (
        <View style={estilos.recado}>
          <Text style={estilos.textoDoRecado}>{pedido.recado}</Text>
        </View>
      ) : null}
    </>
  );

  // The leaders may close it while the member is still answering.
  if (!pedido.aberto || !respondendo) {
    // A closed request lands here even if the member had it open. It then offers no button, but
    // the outcome of the last sending is still told.
    return (
      <Cartao style={estilos.resumido}>
        {cabeca}
        {resumo ? <Text style={estilos.resumo}>{resumo}</Text> : null}
        {pedido.aberto ? (
          <BotaoLargo secundaria onPress={mudar}>
            Mudar respostas
          </BotaoLargo>
        ) : null}
        <Desfecho aviso={aviso} />
      </Cartao>
    );
  }
  return (
    <Cartao>
      <BlocoDeCartao style={estilos.bloco}>{cabeca}</BlocoDeCartao>
      {pedido.cultos.map((culto) => {
        // The same key identifies the row and the stored answer, so an answer stays with its
        // service when the list changes.
        const chave = chaveDaEscolha(culto);
        return (
          <CultoParaResponder
            key={chave}
            culto={culto}
            escolha={escolhas[chave]}
            aoEscolher={(escolha) => escolher(chave, escolha)}
          />
        );
      })}
      <BlocoDeCartao style={[estilos.bloco, estilos.fim]}>
        {prontoParaEnviar(pedido, escolhas) ? (
          <BotaoLargo ocupado={ocupado} onPress={enviar}>
            {ocupado ? 'Enviando…' : 'Enviar respostas'}
          </BotaoLargo>
        ) : (
          <Text style={estilos.apoio}>Marque todos os cultos para enviar.</Text>
        )}
        <Desfecho aviso={aviso} />
      </BlocoDeCartao>
    </Cartao>
  );
}

type CultoParaResponderProps = {
  culto: CultoDoPedido;
  /**
   * Undefined while the service is unanswered; then neither button is shown as chosen.
   */
  escolha: EscolhasDoPedido[string];
  aoEscolher: (escolha: 'pode' | 'nao') => void;
};

function CultoParaResponder({
  culto: { data, hora, indisponivel },
  escolha,
  aoEscolher,
}: CultoParaResponderProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const rotulo = rotuloDoCultoParaResponder(data, hora);
  // A day already marked as unavailable has a fixed answer. Without buttons the member can't
  // choose anything for it here; the row gives the reason instead.
  if (indisponivel) {
    return (
      <Linha
        titulo={rotulo}
        subtitulo={`Indisponível: ${indisponivel}`}
        fim={<Text style={estilos.fixo}>Não posso</Text>}
      />
    );
  }
  return (
    <Linha
      titulo={rotulo}
      fim={
        <View role="group" aria-label={rotulo} style={estilos.respostas}>
          <Resposta valor="pode" escolhida={escolha === 'pode'} aoEscolher={aoEscolher} />
          <Resposta valor="nao" escolhida={escolha === 'nao'} aoEscolher={aoEscolher} />
        </View>
      }
    />
  );
}

type RespostaProps = {
  /**
   * Also the name of a style: the chosen button takes the styles called after this value, so nao
   * uses nao and naoTexto. Renaming one side alone would leave it without its colours.
   */
  valor: 'pode' | 'nao';
  escolhida: boolean;
  aoEscolher: (valor: 'pode' | 'nao') => void;
};

function Resposta({ valor, escolhida, aoEscolher }: RespostaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <Pressable
      role="button"
      {...selecionado(escolhida)}
      onPress={() => aoEscolher(valor)}
      style={({ pressed }) => [
        estilos.resposta,
        escolhida && estilos[valor],
        pressed && estilos.pressionada,
      ]}
    >
      <Text style={[estilos.textoDaResposta, escolhida && estilos[`${valor}Texto`]]}>
        {valor === 'pode' ? 'Posso' : 'Não posso'}
      </Text>
    </Pressable>
  );
}

function Desfecho({ aviso }: { aviso: AvisoDaAcao | null }) {
  const estilos = porTema[useEsquemaDeCor()];
  // The card is short once it is answered, and then ends far above what was pressed.
  const desfecho = useAVista(aviso);
  // Comes after the hooks, which have to run without a notice too. Only an error gets the alert
  // role; a success is announced politely.
  if (!aviso) return null;
  return (
    <View
      ref={desfecho}
      accessible
      role={aviso.tipo === 'erro' ? 'alert' : undefined}
      aria-live="polite"
    >
      <Text style={[estilos.desfecho, estilos[aviso.tipo]]}>{aviso.texto}</Text>
    </View>
  );
}

const porTema = porEsquema(({ cores, esquema }) => {
  // The light palette's own are too pale for small letters.
  const verde = esquema === 'dark' ? cores.ok : '#166534';
  const vermelho = esquema === 'dark' ? cores.destrutivo : '#b91c1c';
  const { textoSecundario, textoDoAviso, rotuloDoCampo } = textos[esquema];
  // Some of these names are looked up by value, not written out: pode and nao with their Texto
  // partners by the answer, ok and erro by the kind of notice.
  return StyleSheet.create({
    resumido: { gap: 12, padding: 16 },
    bloco: { gap: 12 },
    fim: { borderTopWidth: 1, borderTopColor: cores.linha },
    pergunta: { gap: 3 },
    titulo: { fontFamily: theme.fonts.semibold, fontSize: 16, lineHeight: 22, color: cores.texto },
    apoio: textoSecundario,
    recado: {
      paddingVertical: 10,
      paddingHorizontal: 12,
      borderRadius: raios.controle,
      backgroundColor: cores.selecaoSuave,
    },
    textoDoRecado: textoDoAviso,
    resumo: textoDoAviso,
    fixo: { ...rotuloDoCampo, color: cores.textoSecundario },
    respostas: { flexDirection: 'row', flexWrap: 'wrap', gap: 5 },
    resposta: {
      justifyContent: 'center',
      minHeight: 44,
      paddingVertical: 8,
      paddingHorizontal: 10,
      borderRadius: 22,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    pressionada: { opacity: 0.75 },
    textoDaResposta: rotuloDoCampo,
    pode: { borderColor: verde, backgroundColor: verde },
    podeTexto: { color: textoSobreCor(verde) },
    nao: { borderColor: cores.texto, backgroundColor: cores.texto },
    naoTexto: { color: cores.superficie },
    desfecho: textoDoAviso,
    ok: { color: verde },
    erro: { color: vermelho },
  });
});
