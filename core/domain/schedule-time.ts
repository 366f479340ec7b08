import { CHURCH_TIME_LABEL, wallHour } from '@/core/domain/church-time';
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
