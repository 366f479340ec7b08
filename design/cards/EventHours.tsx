/*
 * Writes the time of an event in one or two lines. The first joins the church's time and the
 * duration, and the second appears only when `eventTime` returns a separate time for the device.
 */
import { StyleSheet, Text, View } from 'react-native';
import { duracao, type ItemDaAgenda } from '@/core/data/agenda';
import { eventTime } from '@/core/domain/church-time';
import { HORARIO_A_CONFIRMAR } from '@/design/cards/evento';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

type EventHoursProps = {
  event: Pick<ItemDaAgenda, 'data' | 'hora' | 'horaFim'>;
  sobreCapa?: boolean;
  /** The phone's own, unless given. */
  deviceZone?: string;
};

/** When an event is at the church and, for a phone that shows another time, when it is there. */
export function EventHours({ event, sobreCapa = false, deviceZone }: EventHoursProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { data, hora, horaFim } = event;
  const quando = eventTime(data, hora ?? '', deviceZone);
  // From 09:30 to 10:15 this gives "09:30 · horário de Brasília · 45min". With "manhã" as the hour
  // there is neither a time nor a duration, and the filter leaves "Horário a confirmar" without a
  // trailing dot.
  const linha = [quando?.church ?? HORARIO_A_CONFIRMAR, duracao(hora, horaFim)];
  return (
    <View>
      <Text style={[estilos.igreja, sobreCapa && estilos.igrejaSobreCapa]}>
        {linha.filter(Boolean).join(' · ')}
      </Text>
      {quando?.device ? (
        <Text style={[estilos.aparelho, sobreCapa && estilos.aparelhoSobreCapa]}>
          {quando.device}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * The styles for a cover hold a colour alone and must come after the base ones in the style
 * arrays, where the later entry wins.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    igreja: {
      fontFamily: theme.fonts.medium,
      fontSize: 13.5,
      lineHeight: 19,
      color: cores.texto,
    },
    igrejaSobreCapa: { color: '#ffffff' },
    aparelho: {
      fontFamily: theme.fonts.regular,
      fontSize: 12.5,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
    aparelhoSobreCapa: { color: 'rgba(255, 255, 255, 0.9)' },
  }),
);
