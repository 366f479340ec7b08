/*
 * Fits the member's availability into the shared month calendar, which asks for the mark of a day
 * and gets it from the unavailabilities and schedules passed in. It keeps no state: the month
 * shown and what follows from choosing a day are the parent's business.
 */
import type { EscalaDoInicio } from '@/core/data/home-data';
import { CalendarioDoMes } from '@/design/calendar/CalendarioDoMes';
import { ItemDaLegenda } from '@/design/calendar/ItemDaLegenda';
import type { Indisponibilidade } from '@/features/schedules/disponibilidade/indisponibilidade';
import { getAvailabilityDayMark } from '@/features/schedules/minha-escala/my-schedules';

type AvailabilityCalendarProps = {
  /** YYYY-MM */
  month: string;
  today: string;
  unavailabilities: readonly Indisponibilidade[];
  /** The member's schedules to come, in all ministries. */
  servingScales: readonly EscalaDoInicio[];
  /**
   * Gives the step, not the new month: the parent works that out and hands it back as `month`.
   */
  onChangeMonth: (step: -1 | 1) => void;
  onSelectDay: (day: string) => void;
};

/** The month in which the member sees when he or she can't serve. */
export function AvailabilityCalendar({
  month,
  today,
  unavailabilities,
  servingScales,
  onChangeMonth,
  onSelectDay,
}: AvailabilityCalendarProps) {
  // The legend is fixed, so it explains all three marks even in a month that has none of them.
  return (
    <CalendarioDoMes
      mes={month}
      hoje={today}
      aoTrocarMes={onChangeMonth}
      aoEscolher={onSelectDay}
      marca={(dia) => getAvailabilityDayMark(dia, unavailabilities, servingScales)}
      legenda={
        <>
          <ItemDaLegenda tipo="indisponivel">Indisponível</ItemDaLegenda>
          <ItemDaLegenda tipo="serve">Você serve</ItemDaLegenda>
          <ItemDaLegenda tipo="pede">Escala sem resposta</ItemDaLegenda>
        </>
      }
    />
  );
}
