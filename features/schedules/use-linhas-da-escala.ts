import type { UseQueryResult } from '@tanstack/react-query';
import {
  type MinistryPermissions,
  type MinistryTabContext,
  useMinistryShell,
} from '@/features/ministry-shell/context';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';
import { type LeituraDasLinhas, ministryScheduleOptions } from '@/features/schedules/schedule-data';

const NENHUMA: readonly LinhaDaEscala[] = [];

export type LinhasDaEscala = {
  readonly canReadSchedule: boolean;
  /** Missing while the member may not read. Its `refetch` is for "Tentar novamente". */
  readonly scheduleResult: UseQueryResult<LinhaDaEscala[]> | undefined;
  /** The same list until something in it changes; empty until it is read. */
  readonly lines: readonly LinhaDaEscala[];
};

/** The first reading of a tab that shows the lines. */
export const primeirasLinhas = (
  { api, scope, ministry, permissions: { areaDoMembro, recursos } }: MinistryTabContext,
  leitura: LeituraDasLinhas,
) =>
  areaDoMembro && recursos ? ministryScheduleOptions(api, scope, ministry.id, leitura) : undefined;

/** The open ministry's schedules, line by line, as fresh as the ministry itself. */
export function useLinhasDaEscala(
  ministerioId: string,
  { areaDoMembro, recursos }: Pick<MinistryPermissions, 'areaDoMembro' | 'recursos'>,
  { incluirVazias = false }: LeituraDasLinhas = {},
): LinhasDaEscala {
  const { user, cache, subscription } = useMinistryShell();
  const pode = areaDoMembro && recursos && user && cache && subscription;
  const scheduleResult = useLeituraAoVivo(
    pode ? (...de) => ministryScheduleOptions(...de, ministerioId, { incluirVazias }) : undefined,
  );
  return {
    canReadSchedule: scheduleResult !== undefined,
    scheduleResult,
    lines: scheduleResult?.data ?? NENHUMA,
  };
}
