/*
 * Adapts the agenda's data to the general month calendar. Month, days and callbacks are passed
 * through, and for a day that the calendar asks about, the items are looked up in the map and
 * turned into dots with a spoken label. The choices are kept by the parent.
 */
import type { ReactNode } from 'react';
import type { ItemDaAgenda } from '@/core/data/agenda';
import { CalendarioDoMes } from '@/design/calendar/CalendarioDoMes';
import type { MarcaDoDia } from '@/design/calendar/MarcaDoDia';
import { eventColor } from '@/design/cards/evento';
import { type PaletaDeCores, useCores } from '@/design/theme';

type AgendaCalendarProps = {
  /** YYYY-MM */
  month: string;
  today: string;
  selectedDay: string | undefined;
  /**
   * Keyed by the day in the same text form that the calendar passes to marca; a day without items
   * needs no entry.
   */
  eventsByDay: ReadonlyMap<string, readonly ItemDaAgenda[]>;
  navigate: (step: -1 | 1) => void;
  choose: (day: string) => void;
  legend: ReactNode;
};

/** The month with a dot for each event of a day, in the event's colour. */
export function AgendaCalendar({
  month,
  today,
  selectedDay,
  eventsByDay,
  navigate,
  choose,
  legend,
}: AgendaCalendarProps) {
  const cores = useCores();
  return (
    <CalendarioDoMes
      mes={month}
      hoje={today}
      selecionado={selectedDay}
      aoTrocarMes={navigate}
      aoEscolher={choose}
      marca={(dia) => marcaDe(eventsByDay.get(dia), cores)}
      legenda={legend}
    />
  );
}

/**
 * A day without an entry gets no mark. Three items give three dots, in the order of the list, and
 * the label "3 itens"; a single one reads "1 item".
 */
const marcaDe = (
  itens: readonly ItemDaAgenda[] | undefined,
  cores: PaletaDeCores,
): MarcaDoDia | undefined =>
  itens && {
    pontos: itens.map((item) => eventColor(item, cores)),
    rotulo: itens.length === 1 ? '1 item' : `${itens.length} itens`,
  };
