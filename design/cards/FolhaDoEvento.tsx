/*
 * Fills the shared event sheet with the notice of a cancellation, the cover, and a card with rows
 * for the place and the hour. Everything but `baseUrl` passes on to the frame, which deals with
 * closing, links and buttons. It keeps no copy of the event, so the caller has to hold on to it
 * until the sheet has gone.
 */
import type { ItemDaAgenda } from '@/core/data/agenda';
import { diaPorExtenso, horaCurta } from '@/core/domain/datas';
import type { PodeAbrir } from '@/design/cards/evento';
import {
  AvisoDeCancelamento,
  CapaDoEvento,
  MolduraDaFolhaDoEvento,
} from '@/design/cards/MolduraDaFolhaDoEvento';
import { Clock, MapPin } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { useCores } from '@/design/theme';

type FolhaDoEventoProps = {
  evento: ItemDaAgenda;
  aberta: boolean;
  aoMudar: (aberta: boolean) => void;
  aoTerminarDeFechar?: () => void;
  podeAbrir?: PodeAbrir;
  baseUrl: string;
};

export function FolhaDoEvento({ baseUrl, ...folha }: FolhaDoEventoProps) {
  const { textoSecundario } = useCores();
  const { evento } = folha;
  const { local } = evento;
  // An empty result drops the hour from the subtitle and its row from the card; without a place
  // either, the card goes as well.
  const hora = horaCurta(evento.hora);
  // The map link sits under the place in its row. The hour's row counts as the first one only when
  // no place stands above it.
  return (
    <MolduraDaFolhaDoEvento
      {...folha}
      subtitulo={[diaPorExtenso(evento.data), hora].filter(Boolean).join(' · ')}
    >
      {(mapa) => (
        <>
          <AvisoDeCancelamento evento={evento} />
          <CapaDoEvento evento={evento} baseUrl={baseUrl} />
          {local || hora ? (
            <Cartao>
              {local ? (
                <Linha
                  primeira
                  inicio={<MapPin size={18} color={textoSecundario} />}
                  titulo={local}
                  subtitulo={mapa}
                />
              ) : null}
              {hora ? (
                <Linha
                  primeira={!local}
                  inicio={<Clock size={18} color={textoSecundario} />}
                  titulo={hora}
                  subtitulo="Chegue 10 minutos antes"
                />
              ) : null}
            </Cartao>
          ) : null}
        </>
      )}
    </MolduraDaFolhaDoEvento>
  );
}
