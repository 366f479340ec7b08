/*
 * Shows a member the card for their own answer on one service's schedule, with their state, roles
 * and buttons. The schedule lines decide whether this person has something to answer; the member
 * merged over all roles supplies the state and the reason. Confirming calls `handleRespond` at
 * once, while declining only opens the sheet, and its submit runs through `usePedidoDeSubstituto`,
 * which is given the same `handleRespond`. Busy flags, optimistic states and refusals are looked
 * up by `escalaId`, so the card reads just the entries of its own schedule.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Culto } from '@/core/data/services';
import { corComOpacidade } from '@/design/colors';
import { ThumbsUp } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';
import { raios, theme, useCores } from '@/design/theme';
import {
  canRespondToScheduleLine,
  type EstadoNaEscala,
} from '@/features/schedules/linha-da-escala';
import { SubstituteModal } from '@/features/schedules/respostas/SubstituteModal';
import { usePedidoDeSubstituto } from '@/features/schedules/respostas/use-pedido-de-substituto';
import type { RespostaDaEscalaNaTela } from '@/features/schedules/respostas/use-resposta-da-escala';
import { ICONE_DA_SITUACAO } from '@/features/services/culto/AvatarDaEquipe';
import {
  ESTADO_NA_EQUIPE,
  type MembroDaEquipe,
  type ParticipantesDaEscala,
} from '@/features/services/culto/equipe';

/**
 * Typed over every `EstadoNaEscala`, so a new state doesn't compile until it has a title here.
 */
const TITULOS: Readonly<Record<EstadoNaEscala, string>> = {
  aguardando: 'Confirme sua presença',
  confirmada: 'Presença confirmada',
  substituto: 'Você pediu substituto',
};

type MinhaPresencaProps = {
  culto: Culto;
  participantes: ParticipantesDaEscala;
  /**
   * Undefined matches no member, since members are built only from lines that name a person; the
   * card is then left out.
   */
  pessoaId: string | undefined;
  respostas: RespostaDaEscalaNaTela;
};

/** The member's own answer to the schedule; nothing for who isn't on it, or isn't asked. */
export function MinhaPresenca({
  culto,
  participantes: { linhas, membros },
  pessoaId,
  respostas,
}: MinhaPresencaProps) {
  const { escalaId } = culto;
  const { handleRespond, aoRecusar, busyScales, optimisticByScale, feedback, recusas } = respostas;
  // Stands before the early returns because hooks must run in the same order on each render.
  const pedido = usePedidoDeSubstituto(escalaId, handleRespond, aoRecusar);

  // The first answerable line stands for all of this person's roles: its `rascunho` decides
  // whether they are asked, and its `hora` fills in when the service has no start time.
  const linha = linhas.find((uma) => canRespondToScheduleLine(uma, pessoaId));
  const eu = membros.find((membro) => membro.pessoaId === pessoaId);
  // An error in `feedback` goes before the refusal kept for this schedule. Feedback of kind `ok`
  // doesn't hide that refusal.
  const falha = feedback?.kind === 'error' ? feedback.text : recusas[escalaId];
  // Taken off the schedule while answering: the sheet goes with the card, its reason doesn't.
  if (!linha || !eu) return <TextoDeErro texto={falha ?? pedido.erro} />;
  // Nobody is asked while the leaders are still at it.
  const pergunta = culto.pedirConfirmacao !== false && !linha.rascunho;
  // Only an explicit `false` switches the question off, so a service without `pedirConfirmacao`
  // still asks. Someone who already asked for a substitute keeps the card even then, to see their
  // request and its reason; it has no buttons in that state.
  if (!pergunta && eu.estado !== 'substituto') return null;

  // A schedule without an entry counts as idle. The title shows the optimistic answer first, but
  // the buttons follow `eu.estado`, so they keep their place while an answer is under way and
  // depend on this flag to show that it is.
  const enviando = busyScales[escalaId] === true;
  return (
    <Cartao style={estilos.cartao}>
      <Situacao estado={optimisticByScale[escalaId] ?? eu.estado} eu={eu} />
      {eu.estado === 'substituto' ? null : (
        <View style={estilos.botoes}>
          {eu.estado === 'aguardando' ? (
            <Confirmar
              enviando={enviando}
              onPress={() => handleRespond(escalaId, { confirmada: true })}
            />
          ) : null}
          <BotaoLargo
            secundaria
            disabled={enviando}
            testID={eu.estado === 'aguardando' ? 'nao-posso' : 'nao-vou-poder'}
            onPress={pedido.abrir}
            style={estilos.botao}
          >
            {eu.estado === 'aguardando' ? 'Não posso' : 'Não vou poder'}
          </BotaoLargo>
        </View>
      )}
      <TextoDeErro texto={falha} />
      {feedback?.kind === 'ok' ? <Recado texto={feedback.text} /> : null}
      <SubstituteModal
        visible={pedido.aberto}
        escala={{
          titulo: culto.nome?.trim() || 'Culto',
          funcao: eu.funcoes.join(', '),
          horaInicio: culto.horaInicio ?? linha.hora,
        }}
        busy={enviando}
        serverError={pedido.erro}
        onClearServerError={pedido.esquecerErro}
        onClose={pedido.fechar}
        onSubmit={pedido.enviar}
      />
    </Cartao>
  );
}

/**
 * `estado` comes apart from `eu` because it may be the optimistic one, ahead of what `eu` holds.
 * The reason appears only once `eu` has it. Roles "Voz" and "Violão" read "Você está como Voz e
 * Violão"; without roles the line is left out.
 */
function Situacao({ estado, eu }: { estado: EstadoNaEscala; eu: MembroDaEquipe }) {
  const cores = useCores();
  const textos = useTextos();
  const cor = cores[ESTADO_NA_EQUIPE[estado].cor];
  const Icone = ICONE_DA_SITUACAO[estado];
  return (
    <View style={estilos.situacao}>
      <View style={[estilos.icone, { backgroundColor: corComOpacidade(cor, 0.16) }]}>
        <Icone size={20} color={cor} />
      </View>
      <View style={estilos.textos}>
        <Text role="heading" style={textos.forte}>
          {TITULOS[estado]}
        </Text>
        {eu.funcoes.length > 0 ? (
          <Text style={textos.textoSecundario}>{`Você está como ${eu.funcoes.join(' e ')}`}</Text>
        ) : null}
        {estado === 'substituto' && eu.motivo ? (
          <Text style={textos.textoSecundario}>{`“${eu.motivo}”`}</Text>
        ) : null}
      </View>
    </View>
  );
}

/**
 * The spoken label is the same text as the visible one, so both change to "Enviando…" together.
 */
function Confirmar({ enviando, onPress }: { enviando: boolean; onPress: () => void }) {
  const { sobrePrimaria } = useCores();
  const texto = enviando ? 'Enviando…' : 'Confirmar';
  return (
    <BotaoLargo
      ocupado={enviando}
      accessibilityLabel={texto}
      testID="confirmar-presenca"
      onPress={onPress}
      style={estilos.botao}
    >
      <ThumbsUp size={18} color={sobrePrimaria} />
      <Text style={[estilos.rotulo, { color: sobrePrimaria }]}>{texto}</Text>
    </BotaoLargo>
  );
}

/**
 * A polite live region, so a screen reader speaks the message without cutting off what it is
 * reading.
 */
function Recado({ texto }: { texto: string }) {
  const { textoSecundario } = useTextos();
  return (
    <View accessible role="status" aria-live="polite">
      <Text style={textoSecundario}>{texto}</Text>
    </View>
  );
}

const estilos = StyleSheet.create({
  cartao: { gap: 14, padding: 16 },
  situacao: { flexDirection: 'row', gap: 12 },
  icone: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: raios.cartao,
  },
  textos: { flex: 1, justifyContent: 'center', gap: 2 },
  // In large letters one stands below the other.
  botoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  botao: { flexGrow: 1, width: 'auto', minHeight: 48, paddingVertical: 10 },
  rotulo: { flexShrink: 1, fontFamily: theme.fonts.bold, fontSize: 15.5, lineHeight: 22 },
});
