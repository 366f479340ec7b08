/*
 * Draws one month of the member's schedules and unavailable days, with a legend. It holds no
 * state: month and chosen day come from the parent, which has to change them when the callbacks
 * fire. getScheduleDayMark decides each day's mark.
 */
import type { EscalaDoInicio } from '@/core/data/home-data';
import { CalendarioDoMes } from '@/design/calendar/CalendarioDoMes';
import { ItemDaLegenda } from '@/design/calendar/ItemDaLegenda';
import { corSegura } from '@/design/colors';
import { useCores } from '@/design/theme';
import type { Indisponibilidade } from '@/features/schedules/disponibilidade/indisponibilidade';
import { getScheduleDayMark } from '@/features/schedules/minha-escala/my-schedules';

type ScheduleCalendarProps = {
  /** YYYY-MM */
  month: string;
  today: string;
  selectedDay?: string;
  /** The member's schedules to come in this ministry. */
  myLines: readonly EscalaDoInicio[];
  unavailabilities: readonly Indisponibilidade[];
  /**
   * May be missing; the theme's primary colour is passed to corSegura beside it.
   */
  ministryColor?: string;
  /**
   * A step of one month, not the new month: the parent works that out.
   */
  onChangeMonth: (step: -1 | 1) => void;
  onSelectDay: (day: string) => void;
};

/** The month in which the member sees when he or she serves. */
export function ScheduleCalendar({
  month,
  today,
  selectedDay,
  myLines,
  unavailabilities,
  ministryColor,
  onChangeMonth,
  onSelectDay,
}: ScheduleCalendarProps) {
  const { primaria } = useCores();
  // Marks and legend take this one colour, so that "Confirmada" looks the same in both.
  const cor = corSegura(ministryColor, primaria);
  return (
    <CalendarioDoMes
      mes={month}
      hoje={today}
      selecionado={selectedDay}
      aoTrocarMes={onChangeMonth}
      aoEscolher={onSelectDay}
      marca={(dia) => getScheduleDayMark(dia, myLines, unavailabilities, cor)}
      legenda={
        <>
          <ItemDaLegenda tipo="serve" cor={cor}>
            Confirmada
          </ItemDaLegenda>
          <ItemDaLegenda tipo="pede">Pede resposta</ItemDaLegenda>
          <ItemDaLegenda tipo="indisponivel">Indisponível</ItemDaLegenda>
        </>
      }
    />
  );
}
