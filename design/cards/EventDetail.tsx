/*
 * Shows the details of whichever event a screen has open, inside the sheet that other event views
 * share. The event is copied into `shown`, which outlives the prop: when the screen drops its
 * event, the sheet closes with the old content still in it. Only the end of the closing clears
 * `shown`, and then nothing is rendered until the next event comes.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { duracao, type ItemDaAgenda } from '@/core/data/agenda';
import { eventTime } from '@/core/domain/church-time';
import { diaPorExtenso } from '@/core/domain/datas';
import { eventColor, HORARIO_A_CONFIRMAR, type PodeAbrir } from '@/design/cards/evento';
import {
  AvisoDeCancelamento,
  CapaDoEvento,
  MolduraDaFolhaDoEvento,
} from '@/design/cards/MolduraDaFolhaDoEvento';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';

type EventDetailProps = {
  /** Nothing while no event is open. */
  event: ItemDaAgenda | undefined;
  /**
   * The sheet is open only while this holds and there is an event, so a screen can close it
   * without dropping the event first.
   */
  aberta?: boolean;
  /**
   * Goes to the frame as `aoMudar`, so it runs on each change the sheet reports, whatever the new
   * value.
   */
  close: () => void;
  podeAbrir?: PodeAbrir;
  baseUrl: string;
};

/** One sheet for all the events of a screen, which says which one is open. */
export function EventDetail({ event, aberta = true, close, podeAbrir, baseUrl }: EventDetailProps) {
  // The screen forgets the event in the moment it closes it, and the sheet is still on its way out.
  const [shown, setShown] = useState(event);
  // Setting state while rendering makes React start over before anything is drawn, so the former
  // event never flashes by. It stops after one round, since `shown` is then the same object. A
  // fresh object with the same id is taken over too, and the unchanged key keeps the sheet
  // mounted.
  if (event && event !== shown) setShown(event);
  if (!shown) return null;
  return (
    <MolduraDaFolhaDoEvento
      // What could not be loaded or opened is of that event.
      key={shown.id}
      evento={shown}
      aberta={aberta && event !== undefined}
      aoMudar={close}
      aoTerminarDeFechar={() => setShown(undefined)}
      podeAbrir={podeAbrir}
      subtitulo={diaPorExtenso(shown.data)}
    >
      {(mapa) => (
        <>
          <CapaDoEvento evento={shown} baseUrl={baseUrl} />
          <AvisoDeCancelamento evento={shown} />
          <QuandoEOnde event={shown}>{mapa}</QuandoEOnde>
        </>
      )}
    </MolduraDaFolhaDoEvento>
  );
}

function QuandoEOnde({ event, children }: { event: ItemDaAgenda; children: ReactNode }) {
  const cores = useCores();
  const estilos = porTema[useEsquemaDeCor()];
  const { data, hora, horaFim, ministerioNome, local } = event;
  // A missing hour goes in as an empty string. When no time comes back, the text for an
  // unconfirmed hour takes its place and the phone's line is left out.
  const quando = eventTime(data, hora ?? '');
  const tempo = duracao(hora, horaFim);
  return (
    <View style={[estilos.caixa, { borderLeftColor: eventColor(event, cores) }]}>
      <Text style={estilos.igreja}>{quando?.church ?? HORARIO_A_CONFIRMAR}</Text>
      {quando?.device ? <Text style={estilos.texto}>{quando.device}</Text> : null}
      {tempo ? <Text style={estilos.texto}>{`Duração · ${tempo}`}</Text> : null}
      {ministerioNome ? <Text style={estilos.texto}>{ministerioNome}</Text> : null}
      {local ? <Text style={estilos.texto}>{local}</Text> : null}
      {children}
    </View>
  );
}

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    caixa: {
      gap: 4,
      paddingVertical: 14,
      paddingHorizontal: 16,
      borderLeftWidth: 4,
      borderRadius: raios.cartao,
      backgroundColor: cores.fundo,
    },
    igreja: textos[esquema].forte,
    texto: textos[esquema].textoSecundario,
  }),
);
