/*
 * Draws a schedule as a single pressable row: time, title, a line of detail with an icon, and
 * badges when it is cancelled, a draft or the ministry's alone. The schedule, its summary and an
 * answer that is still optimistic are first read into one value, from which the title, the detail
 * and the spoken label are taken, so that they agree. The row is memoised on its props, and a
 * press hands the schedule's id to the caller.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ResumoDaEscala } from '@/core/data/services';
import { corSegura } from '@/design/colors';
import { ChevronRight, ThumbsUp, Users } from '@/design/icons';
import { Chip } from '@/design/kit/Chip';
import { SeloCancelado } from '@/design/kit/SeloCancelado';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import {
  detalheDoCartaoCompacto,
  lerParaOCartao,
  rotuloDoCartaoCompacto,
} from '@/features/schedules/cartao-da-escala';
import type { EscalaDoMinisterio } from '@/features/schedules/escala-do-ministerio';
import { iconeDaFuncao } from '@/features/schedules/icone-da-funcao';
import type { EstadoNaEscala } from '@/features/schedules/linha-da-escala';
import { SeloSoDoMinisterio } from '@/features/schedules/SeloSoDoMinisterio';

type CartaoCompactoProps = {
  escala: EscalaDoMinisterio;
  /**
   * Undefined when the caller's map has no summary for this schedule.
   */
  resumo?: ResumoDaEscala;
  /** The one that the member came for. */
  destacada?: boolean;
  /** As the function of that name gives it. */
  linhaDeData?: string;
  ministerio: string;
  /**
   * Passes through corSegura together with the theme's primary colour before it is drawn.
   */
  corDoMinisterio?: string;
  comRepertorio: boolean;
  /**
   * The member's answer ahead of the stored one; undefined when there is none.
   */
  estadoOtimista?: EstadoNaEscala;
  /**
   * Takes the id, so one function can serve all rows. The memo compares props by identity, so a
   * new function on each render would draw each row again.
   */
  onAbrir: (escalaId: string) => void;
};

/** A schedule in one row, for long lists. */
export const CartaoCompacto = memo(function CartaoCompacto({
  escala,
  resumo,
  destacada = false,
  linhaDeData,
  ministerio,
  corDoMinisterio,
  comRepertorio,
  estadoOtimista,
  onAbrir,
}: CartaoCompactoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { primaria, textoSecundario } = useCores();
  // Read once per render; title, icon, strip, detail and label all depend on it.
  const lido = lerParaOCartao({ escala, resumo, comRepertorio, estadoOtimista });
  // Either reason is enough: the schedule has no participants, or it doesn't ask for confirmation.
  // It matters only where the member isn't in the schedule.
  const semContagem = escala.semParticipantes || !escala.pedirConfirmacao;
  // The member's own role wins over the other two icons. With lido.minha false, a schedule that
  // has participants and asks for confirmation gets the thumb, any other the group. An empty
  // minhas gives iconeDaFuncao undefined instead of throwing.
  const Icone = lido.minha
    ? iconeDaFuncao(escala.minhas[0]?.funcao)
    : semContagem
      ? Users
      : ThumbsUp;
  // The label gets linhaDeData too, for it stands in for the texts inside the row when a screen
  // reader speaks. In the style list later entries win, so a pressed row changes its background
  // and keeps the border of a highlighted one.
  return (
    <Pressable
      role="button"
      aria-label={rotuloDoCartaoCompacto(escala, lido, ministerio, linhaDeData)}
      accessibilityHint="Abre músicas, equipe e roteiro"
      onPress={() => onAbrir(escala.escalaId)}
      style={({ pressed }) => [
        estilos.cartao,
        destacada && estilos.destacada,
        pressed && estilos.pressionado,
      ]}
    >
      {lido.minha ? (
        <View style={[estilos.faixa, { backgroundColor: corSegura(corDoMinisterio, primaria) }]} />
      ) : null}
      <Text maxFontSizeMultiplier={1.6} style={estilos.hora}>
        {escala.hora ?? '--:--'}
      </Text>
      <View style={estilos.meio}>
        {linhaDeData ? <Text style={estilos.data}>{linhaDeData}</Text> : null}
        <Text numberOfLines={1} style={estilos.titulo}>
          {lido.titulo}
        </Text>
        <View style={estilos.detalhe}>
          <Icone size={14} color={textoSecundario} />
          <Text style={estilos.textoDoDetalhe}>{detalheDoCartaoCompacto(escala, lido)}</Text>
        </View>
        {escala.soDoMinisterio || escala.rascunho || escala.cancelada ? (
          <View style={estilos.selos}>
            {escala.cancelada ? <SeloCancelado /> : null}
            {escala.rascunho ? <Chip estado="aguardando">Rascunho</Chip> : null}
            {escala.soDoMinisterio ? <SeloSoDoMinisterio ministerio={ministerio} /> : null}
          </View>
        ) : null}
      </View>
      <ChevronRight size={18} color={textoSecundario} />
    </Pressable>
  );
});

/**
 * The strip is placed absolutely over the left edge, and overflow hidden cuts it to the card's
 * rounded corners. The left padding of 16 keeps the time clear of its 4.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 64,
      paddingVertical: 10,
      paddingLeft: 16,
      paddingRight: 12,
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
      overflow: 'hidden',
    },
    destacada: { borderWidth: 2, borderColor: cores.compromisso },
    pressionado: { backgroundColor: cores.superficie2 },
    faixa: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
    hora: {
      minWidth: 46,
      fontFamily: theme.fonts.mono,
      fontSize: 14,
      lineHeight: 20,
      color: cores.texto,
    },
    meio: { flex: 1, gap: 2 },
    data: {
      fontFamily: theme.fonts.medium,
      fontSize: 12.5,
      lineHeight: 17,
      color: cores.textoSecundario,
    },
    titulo: { fontFamily: theme.fonts.semibold, fontSize: 15, lineHeight: 21, color: cores.texto },
    detalhe: { flexDirection: 'row', alignItems: 'center', gap: 6, marginBottom: 2 },
    selos: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
    textoDoDetalhe: {
      flexShrink: 1,
      fontFamily: theme.fonts.regular,
      fontSize: 13,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
  }),
);
