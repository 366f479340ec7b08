/*
 * Draws one meeting of a list as a card: a colour strip at the left edge and a pressable body that
 * hands the meeting's id to its caller. The card keeps no state of its own. Count, places and the
 * member's own answer come from one reading of the meeting by getMeetingCapacityState, and the
 * clock times from eventTime, which is given the device's zone.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { eventTime } from '@/core/domain/church-time';
import { contagem } from '@/core/domain/contagem';
import { HORARIO_A_CONFIRMAR } from '@/design/cards/evento';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Check, Repeat } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { SeloCancelado } from '@/design/kit/SeloCancelado';
import { useCores } from '@/design/theme';
import { rotuloDaCategoria } from '@/features/communication/encontros/categorias';
import { getMeetingCapacityState } from '@/features/communication/encontros/dados';
import type { MinistryMeeting } from '@/features/communication/registros';
import { normalizeMinistryColor } from '@/features/ministry-shell/cabecalho/header-model';

type MinistryMeetingCardProps = {
  meeting: MinistryMeeting;
  ministryColor: string;
  pessoaId: string | undefined;
  deviceZone: string;
  /**
   * Gets the id rather than being bound to one meeting, so a list can give the same function to
   * all its cards.
   */
  onPress: (id: string) => void;
};

/** A meeting at a glance: what, when, where, how full, and whether the member is going. */
export const MinistryMeetingCard = memo(function MinistryMeetingCard({
  meeting,
  ministryColor,
  pessoaId,
  deviceZone,
  onPress,
}: MinistryMeetingCardProps) {
  const estilos = useEstilosDaGestao();
  const { textoSecundario, ok } = useCores();
  const { id, titulo, data, hora, local, categoria, cancelado, serieId, ministerioCor } = meeting;
  const { confirmedCount, vagas, isConfirmedByMe } = getMeetingCapacityState(meeting, pessoaId);
  // May come back empty, and then the card says HORARIO_A_CONFIRMAR instead of a time. The
  // device's own reading gets a second line only when there is one.
  const quando = eventTime(data, hora, deviceZone);
  // Missing places, or 0 of them, show no limit: 5 confirmed with 12 places reads "5/12 vagas",
  // while without places contagem words the 5 alone.
  const quantos = vagas
    ? `${confirmedCount}/${vagas} vagas`
    : contagem(confirmedCount, 'confirmado', 'confirmados');
  return (
    <Cartao>
      <View
        aria-hidden
        style={[
          proprios.faixa,
          { backgroundColor: normalizeMinistryColor(ministerioCor, ministryColor) },
        ]}
      />
      <Pressable
        role="button"
        onPress={() => onPress(id)}
        style={({ pressed }) => [proprios.corpo, pressed && proprios.pressionado]}
      >
        <View style={estilos.acoes}>
          <Text style={estilos.forte}>{titulo}</Text>
          {categoria ? <Chip>{rotuloDaCategoria(categoria)}</Chip> : null}
          {cancelado ? <SeloCancelado /> : null}
          {serieId ? (
            <Chip icone={<Repeat size={13} color={textoSecundario} />}>Recorrente</Chip>
          ) : null}
        </View>
        <Text style={estilos.texto}>{quando?.church ?? HORARIO_A_CONFIRMAR}</Text>
        {quando?.device ? <Text style={estilos.textoSecundario}>{quando.device}</Text> : null}
        <Text style={estilos.textoSecundario}>{[local, quantos].filter(Boolean).join(' · ')}</Text>
        {isConfirmedByMe ? (
          <Chip
            estado="confirmada"
            icone={<Check size={13} strokeWidth={3} color={ok} />}
            style={proprios.confirmada}
          >
            Presença confirmada
          </Chip>
        ) : null}
      </Pressable>
    </Cartao>
  );
});

/**
 * The strip is absolute and takes no room, so the body's left padding of 18 has to clear its width
 * of 5, which leaves 13 before the text.
 */
const proprios = StyleSheet.create({
  faixa: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 5 },
  corpo: { gap: 4, padding: 14, paddingLeft: 18 },
  pressionado: { opacity: 0.75 },
  confirmada: { alignSelf: 'flex-start', marginTop: 4 },
});
