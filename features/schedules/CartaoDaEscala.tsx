/*
 * Draws one schedule as a card: a body that opens it, a footer with counts and one button, and a
 * round chat button laid over the top right corner. `lerParaOCartao` works the schedule, its
 * summary and the answer just given into one reading, which feeds both the visible parts and the
 * spoken label, so that the two agree. The card keeps no state of its own: the parent passes the
 * optimistic state and the sending flag, and gets the schedule's id back through the callbacks.
 * The small components further down pick their styles from the same table by colour scheme.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ResumoDaEscala } from '@/core/data/services';
import { contagem, noSelo } from '@/core/domain/contagem';
import { corSegura, fundoDeMatiz, sombraDeCartao, textoSobreCor } from '@/design/colors';
import { ChevronRight, CircleMinus, MessageCircle, Music, ThumbsUp, Users } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { Chip } from '@/design/kit/Chip';
import { SeloCancelado } from '@/design/kit/SeloCancelado';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { lerParaOCartao, NINGUEM, rotuloDoCartao } from '@/features/schedules/cartao-da-escala';
import { EtiquetaDoPapel } from '@/features/schedules/EtiquetaDoPapel';
import type { EscalaDoMinisterio } from '@/features/schedules/escala-do-ministerio';
import { iconeDaFuncao } from '@/features/schedules/icone-da-funcao';
import type { EstadoNaEscala } from '@/features/schedules/linha-da-escala';
import { PilhaDeRostos } from '@/features/schedules/PilhaDeRostos';
import { SeloSoDoMinisterio } from '@/features/schedules/SeloSoDoMinisterio';

type CartaoDaEscalaProps = {
  escala: EscalaDoMinisterio;
  /**
   * May be missing. The card then shows no song count and no unread badge, and whether the member
   * serves decides about the chat button.
   */
  resumo?: ResumoDaEscala;
  /** The one that the member came for. */
  destacada?: boolean;
  /** As `quandoDaEscala` gives it, where the card doesn't stand under the name of its day. */
  quando?: { data: string; distancia: string };
  /**
   * Passes through `corSegura`, along with the primary colour, before it paints anything.
   */
  corDoMinisterio?: string;
  /**
   * Goes into the spoken label and the ministry-only badge. When it is left out the default word
   * stands in, which gives "Só do ministério".
   */
  nomeDoMinisterio?: string;
  /**
   * When false, the song count is dropped even if the summary has one, both from the footer and
   * from the label.
   */
  comRepertorio: boolean;
  /**
   * Not enough by itself for the chat button: the summary's `podeConversar` has to agree, or,
   * without a summary, the member has to serve.
   */
  comConversa: boolean;
  /**
   * Only handed on to the faces, for their photos.
   */
  baseUrl: string;
  /** What the member has just answered. */
  estadoOtimista?: EstadoNaEscala;
  /**
   * Keeps the footer button busy, whichever of the two stands there at the time.
   */
  enviando?: boolean;
  /**
   * The callbacks take the id instead of closing over it, so a list can give the same functions to
   * all its cards and `memo` can skip those whose props haven't changed.
   */
  onConfirmar: (escalaId: string) => void;
  onAbrir: (escalaId: string) => void;
  onConversa: (escalaId: string) => void;
};

/** A whole schedule: when, what the member does in it, who else serves. */
export const CartaoDaEscala = memo(function CartaoDaEscala({
  escala,
  resumo,
  destacada = false,
  quando,
  corDoMinisterio,
  nomeDoMinisterio = 'ministério',
  comRepertorio,
  comConversa,
  baseUrl,
  estadoOtimista,
  enviando = false,
  onConfirmar,
  onAbrir,
  onConversa,
}: CartaoDaEscalaProps) {
  const cores = useCores();
  const estilos = porTema[useEsquemaDeCor()];
  // The optimistic answer is already worked in here. With 1 of 3 roles confirmed and the other two
  // the member's own, 'confirmada' makes `confirmadas` 3 and `podeConfirmar` false at once, so the
  // footer changes from "Confirmar" to "Ver escala" before the server's data does.
  const lido = lerParaOCartao({ escala, resumo, comRepertorio, estadoOtimista });
  // The top line shows `quando` where it is given and `hora` only without it; with neither, the
  // title comes first. The spoken label says the hour in both cases, if there is one.
  const { escalaId, hora, pessoas, semParticipantes } = escala;
  const { titulo, minha, musicas } = lido;
  // Until the summary says it, whoever serves may talk.
  const conversa = comConversa && (resumo ? resumo.podeConversar : minha);
  // One colour for both the stripe on the left edge and the tint behind the chat button.
  const cor = corSegura(corDoMinisterio, cores.primaria);

  // The chat button lies outside the Pressable and is placed absolutely, so a tap on it doesn't
  // open the schedule, and it comes last so that it is drawn on top. The body makes room for it:
  // its text ends 16 + 46 = 62 points from the right edge. The counts and badges in the footer are
  // hidden from screen readers because the body's label says them already; whatever is added there
  // has to go into `rotuloDoCartao` too.
  return (
    <View style={[estilos.cartao, minha && estilos.minha, destacada && estilos.destacada]}>
      {minha ? <View style={[estilos.faixa, { backgroundColor: cor }]} /> : null}
      <Pressable
        role="button"
        aria-label={rotuloDoCartao(escala, lido, nomeDoMinisterio)}
        accessibilityHint="Abre músicas, equipe e roteiro"
        onPress={() => onAbrir(escalaId)}
        style={({ pressed }) => [estilos.corpo, pressed && estilos.pressionado]}
      >
        <View style={conversa && estilos.aoLadoDaConversa}>
          {quando ? (
            <View style={estilos.quando}>
              <Text numberOfLines={1} maxFontSizeMultiplier={1.6} style={estilos.data}>
                {quando.data}
              </Text>
              {quando.distancia ? <Text style={estilos.distancia}>{quando.distancia}</Text> : null}
            </View>
          ) : hora ? (
            <Text style={estilos.hora}>{hora}</Text>
          ) : null}
          <Text numberOfLines={2} style={estilos.titulo}>
            {titulo}
          </Text>
        </View>
        <View style={estilos.quem}>
          {semParticipantes ? (
            <SemPapel Icone={Users} texto={NINGUEM} />
          ) : minha ? (
            <EtiquetaDoPapel
              icone={iconeDaFuncao(escala.minhas[0]?.funcao)}
              texto={lido.funcoes || 'Você serve'}
              palavra={lido.palavra}
              estado={lido.estado}
              paleta={cores}
            />
          ) : (
            <SemPapel Icone={CircleMinus} texto="Você não participa" />
          )}
          {semParticipantes ? null : <PilhaDeRostos pessoas={pessoas} baseUrl={baseUrl} />}
        </View>
      </Pressable>

      <View style={estilos.rodape}>
        <View aria-hidden importantForAccessibility="no-hide-descendants" style={estilos.contagens}>
          {semParticipantes ? null : escala.pedirConfirmacao ? (
            <Contagem Icone={ThumbsUp} texto={`${lido.confirmadas}/${escala.total}`} />
          ) : (
            <Contagem Icone={Users} texto={`${pessoas.length}`} />
          )}
          {musicas === undefined ? null : <Contagem Icone={Music} texto={`${musicas}`} />}
          {escala.cancelada ? <SeloCancelado /> : null}
          {escala.rascunho ? <Chip estado="aguardando">Rascunho</Chip> : null}
          {escala.soDoMinisterio ? <SeloSoDoMinisterio ministerio={nomeDoMinisterio} /> : null}
        </View>
        {lido.podeConfirmar ? (
          <BotaoLargo
            ocupado={enviando}
            accessibilityLabel={`Confirmar presença em ${titulo}`}
            onPress={() => onConfirmar(escalaId)}
            style={estilos.botao}
            estiloDoTexto={estilos.textoDoBotao}
          >
            <ThumbsUp size={16} color={cores.sobrePrimaria} />
            {enviando ? 'Enviando…' : 'Confirmar'}
          </BotaoLargo>
        ) : (
          <BotaoLargo
            secundaria
            // It has just taken the place of "Confirmar": a second, hasty tap means that one.
            ocupado={enviando}
            accessibilityLabel={`Ver a escala de ${titulo}`}
            onPress={() => onAbrir(escalaId)}
            style={estilos.botao}
            estiloDoTexto={estilos.textoDoBotao}
          >
            Ver escala
            <ChevronRight size={16} color={cores.textoSecundario} />
          </BotaoLargo>
        )}
      </View>

      {conversa ? (
        <BotaoDaConversa
          titulo={titulo}
          cor={cor}
          novas={resumo?.naoLidas ?? 0}
          onPress={() => onConversa(escalaId)}
        />
      ) : null}
    </View>
  );
});

/**
 * Takes its type from one icon as a sample; others of the same component type fit as well.
 */
type ComIcone = { Icone: typeof Users; texto: string };

/**
 * Takes the place of the role label when the member has no role to show: nobody is scheduled yet,
 * or the member isn't among those who are. Its text can shrink and wrap, which leaves the faces
 * beside it their full width.
 */
function SemPapel({ Icone, texto }: ComIcone) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <View style={estilos.semPapel}>
      <Icone size={15} color={textoSecundario} />
      <Text style={estilos.textoSemPapel}>{texto}</Text>
    </View>
  );
}

/**
 * Gets its number as finished text, so a share such as "2/3" and a plain "5" take the same path.
 * It has no label of its own, as it is drawn only within the row that is hidden from readers.
 * Tabular digits keep the width steady while a count changes.
 */
function Contagem({ Icone, texto }: ComIcone) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <View style={estilos.contagem}>
      <Icone size={15} color={textoSecundario} />
      <Text style={estilos.numero}>{texto}</Text>
    </View>
  );
}

/**
 * `cor` has been through `corSegura` by now, and `novas` is 0 when there is no summary.
 */
type BotaoDaConversaProps = { titulo: string; cor: string; novas: number; onPress: () => void };

/**
 * Tells the unread messages twice: in words within the label, as in "Conversa de Ceia, 2 mensagens
 * novas", and as a badge in the form that `noSelo` gives. At 0 both fall away. The badge has a
 * fixed height of 20, so its text doesn't follow the system's font size, and its colour is derived
 * from the alert colour beneath it.
 */
function BotaoDaConversa({ titulo, cor, novas, onPress }: BotaoDaConversaProps) {
  const { texto, alerta } = useCores();
  const estilos = porTema[useEsquemaDeCor()];
  const deQue = `Conversa de ${titulo}`;
  return (
    <BotaoRedondo
      rotulo={
        novas > 0 ? `${deQue}, ${contagem(novas, 'mensagem nova', 'mensagens novas')}` : deQue
      }
      onPress={onPress}
      style={[estilos.conversa, { backgroundColor: fundoDeMatiz(cor) }]}
    >
      <MessageCircle size={20} color={texto} />
      {novas > 0 ? (
        <View style={estilos.selo}>
          <Text allowFontScaling={false} style={[estilos.novas, { color: textoSobreCor(alerta) }]}>
            {noSelo(novas)}
          </Text>
        </View>
      ) : null}
    </BotaoRedondo>
  );
}

/**
 * Side inset of body and footer, so that their contents line up. The body takes it as padding,
 * which lets the pressed background reach the edges; the footer takes it as a margin, which
 * shortens its top line as well.
 */
const LADO = 16;

/**
 * One sheet for each colour scheme, since the styles hold palette colours. `minha` pads the card
 * by 4, the width of `faixa`, which is placed absolutely and takes no room itself: the two numbers
 * must change together. `overflow` clips the stripe and the pressed background to the rounded
 * corners. `destacada` replaces the border of `cartao`, so it has to come later in the card's
 * style array.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: {
      flexGrow: 1,
      borderRadius: raios.cartaoApp,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
      overflow: 'hidden',
      ...sombraDeCartao(cores),
    },
    minha: { paddingLeft: 4 },
    destacada: { borderWidth: 2, borderColor: cores.compromisso },
    faixa: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
    // Where cards stand side by side, their footers end on one line.
    corpo: {
      flexGrow: 1,
      justifyContent: 'space-between',
      gap: 12,
      paddingTop: 14,
      paddingBottom: 12,
      paddingHorizontal: LADO,
    },
    pressionado: { backgroundColor: cores.superficie2 },
    aoLadoDaConversa: { paddingRight: 46, minHeight: 44 },
    quando: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      columnGap: 8,
      justifyContent: 'space-between',
    },
    data: {
      fontFamily: theme.fonts.semibold,
      fontSize: 13,
      lineHeight: 18,
      color: cores.texto,
    },
    distancia: {
      fontFamily: theme.fonts.regular,
      fontSize: 13,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
    hora: { fontFamily: theme.fonts.mono, fontSize: 14, lineHeight: 20, color: cores.texto },
    titulo: {
      marginTop: 3,
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 17.5,
      lineHeight: 23,
      color: cores.texto,
    },
    quem: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 10,
    },
    semPapel: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, gap: 6 },
    textoSemPapel: {
      flexShrink: 1,
      fontFamily: theme.fonts.regular,
      fontSize: 13.5,
      lineHeight: 19,
      color: cores.textoSecundario,
    },
    rodape: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 10,
      marginHorizontal: LADO,
      paddingVertical: 12,
      borderTopWidth: 1,
      borderTopColor: cores.linha,
    },
    contagens: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      flexShrink: 1,
      gap: 12,
    },
    contagem: { flexDirection: 'row', alignItems: 'center', gap: 5 },
    numero: {
      fontFamily: theme.fonts.medium,
      fontSize: 13.5,
      lineHeight: 19,
      fontVariant: ['tabular-nums'],
      color: cores.textoSecundario,
    },
    botao: {
      width: 'auto',
      flexShrink: 1,
      minHeight: 44,
      marginLeft: 'auto',
      paddingVertical: 8,
      paddingHorizontal: 16,
      borderRadius: 22,
    },
    textoDoBotao: { fontFamily: theme.fonts.semibold, fontSize: 14.5, lineHeight: 20 },
    conversa: { position: 'absolute', top: 10, right: 10 },
    selo: {
      position: 'absolute',
      top: -3,
      right: -3,
      minWidth: 20,
      height: 20,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 5,
      borderRadius: 10,
      backgroundColor: cores.alerta,
    },
    novas: { fontFamily: theme.fonts.bold, fontSize: 11 },
  }),
);
