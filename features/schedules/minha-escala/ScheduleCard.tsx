/*
 * Shows one schedule with its day, times, role and state, and takes the member's answer.
 * Confirming calls onRespond at once, while declining opens SubstituteModal, whose opening, error
 * and sending are run by usePedidoDeSubstituto. The state shown is the optimistic one if given,
 * otherwise the server's, and it decides the chip and the buttons alike. Being memoised, the card
 * draws anew for its props only when one of them changes by reference.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { churchDay, eventTime } from '@/core/domain/church-time';
import { diaPorExtenso, formatScheduleTime, MESES } from '@/core/domain/datas';
import { corSegura, fundoDeMatiz } from '@/design/colors';
import { Check, ChevronRight } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { SeloCancelado } from '@/design/kit/SeloCancelado';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import type { EstadoNaEscala, RespostaDaEscala } from '@/features/schedules/linha-da-escala';
import type { ResultadoDaResposta } from '@/features/schedules/respostas/respostas';
import { SubstituteModal } from '@/features/schedules/respostas/SubstituteModal';
import { usePedidoDeSubstituto } from '@/features/schedules/respostas/use-pedido-de-substituto';

type ScheduleCardProps = {
  escala: EscalaDoInicio;
  /** The schedule that the member came for. */
  highlighted?: boolean;
  /** The church has called its service off. */
  cancelada?: boolean;
  /** The member has a line in it. */
  canRespond: boolean;
  /** The phone's own unless given. */
  deviceZone?: string;
  /**
   * While an answer is under way the open buttons are blocked, and the sheet is told too.
   */
  busy?: boolean;
  /**
   * Wins over what escala says for as long as it is given. Leaving it out brings the server's
   * state back.
   */
  optimisticStatus?: EstadoNaEscala;
  /**
   * Serves both answers. The request for a substitute runs through the hook, which gets
   * onLateError along with it.
   */
  onRespond: (escalaId: string, resposta: RespostaDaEscala) => Promise<ResultadoDaResposta>;
  /** Why a request for a substitute failed whose sheet was closed meanwhile. */
  onLateError?: (escalaId: string, texto: string) => void;
  /** Opens the schedule as a service, where it is one. */
  onOpenDetails?: (escalaId: string) => void;
};

/**
 * Typed by EstadoNaEscala, so a new state will not compile without its label.
 */
const CHIPS: Readonly<Record<EstadoNaEscala, string>> = {
  aguardando: 'Sem resposta',
  confirmada: 'Confirmada',
  substituto: 'Pediu substituto',
};

/**
 * Keeps the same precedence as estadoDaLinhaDaEscala, for a schedule of the home data's type.
 */
function estadoNoServidor({ precisaSubstituto, confirmada }: EscalaDoInicio): EstadoNaEscala {
  // Comes first: with both flags set, the request for a substitute outweighs the confirmation.
  if (precisaSubstituto) return 'substituto';
  return confirmada ? 'confirmada' : 'aguardando';
}

/** One of the member's own schedules, with the answer that it asks for. */
export const ScheduleCard = memo(function ScheduleCard({
  escala,
  highlighted = false,
  cancelada = false,
  canRespond,
  deviceZone,
  busy = false,
  optimisticStatus,
  onRespond,
  onLateError,
  onOpenDetails,
}: ScheduleCardProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { primaria, texto, textoSecundario } = useCores();
  // The sheet's state lives in this card, so a new key on the card closes the sheet and drops its
  // error.
  const pedido = usePedidoDeSubstituto(escala.escalaId, onRespond, onLateError);

  // The empty defaults let the day and time helpers take a string where the schedule has none.
  const { escalaId, titulo, funcao, data = '', horaInicio = '', ministerioNome } = escala;
  const estado = optimisticStatus ?? estadoNoServidor(escala);
  // Read from estado and not from escala.confirmada, so that an optimistic answer changes the
  // buttons at once.
  const confirmada = estado === 'confirmada';
  // Without a usable hour the title stands alone. The spoken form is kept apart from the written
  // one for screen readers.
  const hora = formatScheduleTime(horaInicio);
  const checkin = formatScheduleTime(escala.horaCheckinInicio);
  // The event's time on the device's clock; where there is none to tell, its line is left out.
  const noAparelho = eventTime(data, horaInicio, deviceZone)?.device;
  // The filter keeps a missing ministry or role from leaving a stray dot: "Louvor" and "Cantor"
  // give "Louvor · Cantor", "Cantor" alone just "Cantor".
  const subtitulo = [ministerioNome, funcao].filter(Boolean).join(' · ');

  // The answer buttons need three things: a line of the member's, a service not cancelled and no
  // substitute asked for. Who has confirmed can still decline, but the confirm button turns into a
  // disabled mark. A cancelled service shows its seal instead of the state, since no answer
  // matters any more. The details row stays outside the padded part, so it can span the card.
  return (
    <Cartao style={[estilos.cartao, highlighted && estilos.destacado]}>
      <View style={estilos.dentro}>
        <View style={estilos.cabeca}>
          <Dia data={data} cor={corSegura(escala.ministerioCor, primaria)} />
          <View style={estilos.textos}>
            <Text
              role="heading"
              aria-label={hora ? `${titulo} · ${hora.accessibilityLabel}` : undefined}
              style={estilos.titulo}
            >
              {hora ? `${titulo} · ${hora.text}` : titulo}
            </Text>
            {noAparelho ? <Text style={estilos.secundario}>{noAparelho}</Text> : null}
            {subtitulo ? <Text style={estilos.secundario}>{subtitulo}</Text> : null}
            {checkin ? (
              <Text
                aria-label={`Check-in a partir das ${checkin.accessibilityLabel}`}
                style={estilos.secundario}
              >
                {`Check-in a partir das ${checkin.text}`}
              </Text>
            ) : null}
            {cancelada ? (
              <SeloCancelado style={estilos.chip} />
            ) : (
              <Chip estado={estado} style={estilos.chip}>
                {CHIPS[estado]}
              </Chip>
            )}
          </View>
        </View>
        {canRespond && !cancelada && estado !== 'substituto' ? (
          <View style={estilos.respostas}>
            <BotaoLargo secundaria disabled={busy} onPress={pedido.abrir} style={estilos.botao}>
              <TextoDoBotao cor={texto}>{confirmada ? 'Não vou poder' : 'Não posso'}</TextoDoBotao>
            </BotaoLargo>
            {confirmada ? (
              <BotaoLargo secundaria disabled style={estilos.botao}>
                <Check size={17} color={texto} />
                <TextoDoBotao cor={texto}>Confirmada</TextoDoBotao>
              </BotaoLargo>
            ) : (
              <BotaoDeConfirmar
                ocupado={busy}
                onPress={() => onRespond(escalaId, { confirmada: true })}
              />
            )}
          </View>
        ) : null}
      </View>
      {onOpenDetails ? (
        <Linha
          titulo="Músicas, equipe e roteiro"
          accessibilityLabel={`Ver músicas, equipe e roteiro de ${titulo}`}
          testID={`abrir-culto-${escalaId}`}
          onPress={() => onOpenDetails(escalaId)}
          fim={<ChevronRight size={18} color={textoSecundario} />}
        />
      ) : null}
      <SubstituteModal
        visible={pedido.aberto}
        escala={{ titulo, horaInicio, funcao }}
        busy={busy}
        serverError={pedido.erro}
        onClearServerError={pedido.esquecerErro}
        onClose={pedido.fechar}
        onSubmit={pedido.enviar}
      />
    </Cartao>
  );
});

/** The day as a leaf of a calendar. */
function Dia({ data, cor }: { data: string; cor: string }) {
  const estilos = porTema[useEsquemaDeCor()];
  // Number turns "03" into 3. An empty day splits into a single 0, which leaves month and day
  // undefined.
  const [, mes, dia] = churchDay(data).split('-').map(Number);
  // Read out as one element with the full day. An undefined day shows a dash and no month; month 3
  // takes MESES[2], cut to three letters.
  return (
    <View
      accessible
      aria-label={diaPorExtenso(churchDay(data)) || undefined}
      style={[estilos.dia, { backgroundColor: fundoDeMatiz(cor, 0.14) }]}
    >
      <Text maxFontSizeMultiplier={1.3} style={estilos.numero}>
        {dia ?? '–'}
      </Text>
      {mes ? (
        <Text maxFontSizeMultiplier={1.3} style={estilos.mes}>
          {MESES[mes - 1]?.slice(0, 3)}
        </Text>
      ) : null}
    </View>
  );
}

function BotaoDeConfirmar({ ocupado, onPress }: { ocupado: boolean; onPress: () => void }) {
  const estilos = porTema[useEsquemaDeCor()];
  const { sobrePrimaria } = useCores();
  // One text for both the label and the screen reader, so the two cannot drift apart while
  // sending.
  const texto = ocupado ? 'Enviando…' : 'Confirmo';
  return (
    <BotaoLargo
      ocupado={ocupado}
      accessibilityLabel={texto}
      onPress={onPress}
      style={estilos.botao}
    >
      <Check size={17} color={sobrePrimaria} />
      <TextoDoBotao cor={sobrePrimaria}>{texto}</TextoDoBotao>
    </BotaoLargo>
  );
}

/** Two buttons share the row: their labels rather shrink a little than break. */
function TextoDoBotao({ cor, children }: { cor: string; children: string }) {
  const estilos = porTema[useEsquemaDeCor()];
  // At 15 points the label may shrink to 0.85 of its size, 12.75, before it is cut. The cap of 1.3
  // on the system's text size keeps both buttons in one row.
  return (
    <Text
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.85}
      maxFontSizeMultiplier={1.3}
      style={[estilos.textoDoBotao, { color: cor }]}
    >
      {children}
    </Text>
  );
}

/**
 * One style sheet for each colour scheme; the components pick theirs with useEsquemaDeCor. The
 * card's own padding is 0 because "dentro" brings its 16, and flex 1 gives both answer buttons
 * equal widths.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: { padding: 0 },
    destacado: { borderWidth: 2, borderColor: cores.compromisso },
    dentro: { gap: 14, padding: 16 },
    cabeca: { flexDirection: 'row', gap: 14 },
    dia: {
      alignSelf: 'flex-start',
      alignItems: 'center',
      justifyContent: 'center',
      width: 56,
      minHeight: 60,
      paddingVertical: 6,
      borderRadius: raios.cartao,
    },
    numero: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 24,
      lineHeight: 28,
      color: cores.texto,
    },
    mes: {
      fontFamily: theme.fonts.mono,
      fontSize: 11,
      lineHeight: 15,
      letterSpacing: 0.8,
      textTransform: 'uppercase',
      color: cores.textoSecundario,
    },
    textos: { flex: 1, alignItems: 'flex-start', gap: 3 },
    titulo: { fontFamily: theme.fonts.semibold, fontSize: 16, lineHeight: 22, color: cores.texto },
    secundario: {
      fontFamily: theme.fonts.regular,
      fontSize: 13.5,
      lineHeight: 19,
      color: cores.textoSecundario,
    },
    chip: { marginTop: 5 },
    respostas: { flexDirection: 'row', gap: 10 },
    botao: { flex: 1, width: 'auto', minHeight: 48, paddingVertical: 10, paddingHorizontal: 8 },
    textoDoBotao: {
      flexShrink: 1,
      fontFamily: theme.fonts.semibold,
      fontSize: 15,
      lineHeight: 21,
    },
  }),
);
