import { StyleSheet, Text, View } from 'react-native';
import type { ItemDaAgenda } from '@/core/data/agenda';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { EventHours } from '@/design/cards/EventHours';
import { eventColor, papelSemEmoji, textoDeQuemServe } from '@/design/cards/evento';
import {
  type DegradeDaCapa,
  MolduraDoEvento,
  PilulaDeQuemServe,
  TituloDoEvento,
  useTextosDoEvento,
} from '@/design/cards/MolduraDoEvento';
import { useImagem } from '@/design/kit/Imagem';
import { useCores } from '@/design/theme';

type EventCardProps = {
  event: ItemDaAgenda;
  open: () => void;
  /** The member's own schedule at the event. */
  serving?: Pick<EscalaDoInicio, 'funcao' | 'confirmada'>;
  baseUrl?: string;
  /** The phone's own, unless given. */
  deviceZone?: string;
};

/** An event under the name of its day, with its hour at the church and on the phone. */
export function EventCard({ event, open, serving, baseUrl = '', deviceZone }: EventCardProps) {
  const cores = useCores();
  const capa = useImagem(resolverUrlArquivo(event.capa, baseUrl));
  const sobreCapa = capa !== undefined;
  const { subtitulo } = useTextosDoEvento(sobreCapa);
  const lugar = [event.local, event.ministerioNome].filter(Boolean).join(' · ');
  return (
    <MolduraDoEvento capa={capa} degrade={DEGRADE} faixa={eventColor(event, cores)} onPress={open}>
      <View style={estilos.corpo}>
        <TituloDoEvento evento={event} sobreCapa={sobreCapa} />
        <EventHours event={event} sobreCapa={sobreCapa} deviceZone={deviceZone} />
        {lugar ? <Text style={[subtitulo, sobreCapa && estilos.branco]}>{lugar}</Text> : null}
        {serving && papelSemEmoji(serving.funcao) ? (
          <PilulaDeQuemServe
            texto={textoDeQuemServe(serving.funcao)}
            confirmada={serving.confirmada === true}
            sobreCapa={sobreCapa}
          />
        ) : null}
      </View>
    </MolduraDoEvento>
  );
}

/** Darker at the right than other covers: the lines with the hours are long. */
const DEGRADE: DegradeDaCapa = {
  colors: ['#182632', 'rgba(24, 38, 50, 0.95)', 'rgba(24, 38, 50, 0.55)'],
};

const estilos = StyleSheet.create({
  corpo: { flex: 1, alignItems: 'flex-start', gap: 2 },
  branco: { color: '#ffffff' },
});
