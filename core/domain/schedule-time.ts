import { CHURCH_TIME_LABEL, wallHour } from '@/core/domain/church-time';
import { diaPorExtenso } from '@/core/domain/dias';
import { horaCurta } from '@/core/domain/hora-curta';

/** "19h · Brasília", which never breaks apart, and as a screen reader should say it. */
export function formatScheduleTime(
  hora: string | undefined,
): { text: string; accessibilityLabel: string } | null {
  if (!wallHour(hora)) return null;
  const curta = horaCurta(hora);
  return {
    text: `${curta}\u00a0·\u00a0Brasília`,
    accessibilityLabel: `${curta} · ${CHURCH_TIME_LABEL}`,
  };
}

/** "segunda, 3 de março, 19h · horário de Brasília", for the middle of a sentence. */
export const diaEHora = (data: string, hora: string | undefined): string =>
  [diaPorExtenso(data).toLowerCase(), formatScheduleTime(hora)?.accessibilityLabel]
    .filter(Boolean)
    .join(', ');
