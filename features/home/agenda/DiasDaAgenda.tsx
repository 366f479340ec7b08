/*
 * Draws the agenda's days as a long list, each day with its event cards. The properties that a
 * card needs travel unchanged from the list through the day to the row, where the event's id is
 * bound to abrir. Day and row are memoised, so they are drawn again when a property changes
 * identity.
 */
import { memo } from 'react';
import { type DiaDaAgenda, escalaNoEvento, type ItemDaAgenda } from '@/core/data/agenda';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { DiaDeEventos } from '@/design/calendar/DiaDeEventos';
import { EventCard } from '@/design/cards/EventCard';
import { ListaLonga } from '@/design/list/ListaLonga';

type DoCartao = {
  baseUrl: string;
  deviceZone: string;
  /** Opens the event with that id. */
  abrir: (id: string) => void;
};

type DiasDaAgendaProps = DoCartao & {
  dias: readonly DiaDaAgenda[];
  hoje: string;
  escalas: readonly EscalaDoInicio[];
};

/** The events under the name of their day. */
export function DiasDaAgenda({ dias, ...resto }: DiasDaAgendaProps) {
  return (
    <ListaLonga
      semEstado
      itens={dias}
      chave={({ dia }) => dia}
      intervalo={20}
      linha={(dia) => <Dia dia={dia} {...resto} />}
    />
  );
}

type DiaProps = Omit<DiasDaAgendaProps, 'dias'> & { dia: DiaDaAgenda };

/**
 * A cancelled event gets no schedule, even if the member was down to serve in it, so its card does
 * not present them as serving.
 */
const Dia = memo(function Dia({ dia: { dia, itens }, hoje, escalas, ...doCartao }: DiaProps) {
  return (
    <DiaDeEventos dia={dia} hoje={hoje}>
      {itens.map((item) => (
        <AgendaEventRow
          key={item.id}
          item={item}
          serving={item.cancelado ? undefined : escalaNoEvento(item, escalas)}
          {...doCartao}
        />
      ))}
    </DiaDeEventos>
  );
});

type AgendaEventRowProps = DoCartao & { item: ItemDaAgenda; serving: EscalaDoInicio | undefined };

/**
 * abrir takes an id, so the same function can serve all the rows; the closure for one event is
 * made in here, where it does not upset the memo.
 */
const AgendaEventRow = memo(function AgendaEventRow({
  item,
  abrir,
  ...doCartao
}: AgendaEventRowProps) {
  return <EventCard event={item} open={() => abrir(item.id)} {...doCartao} />;
});
