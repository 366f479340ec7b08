import { type MesDeEscalas, mesDeEscalasOptions } from '@/core/data/schedule-months';
import { type Consulta, useConsulta, useOpcoes } from '@/session/leitura';

/** A month as those see it who build its schedules. Without a ministry nothing is read. */
export const useMesDeEscalas = (
  ministryId: string | null | undefined,
  mes: string,
): Consulta<MesDeEscalas> =>
  useConsulta(
    useOpcoes(
      ministryId ? ({ api, scope }) => mesDeEscalasOptions(api, scope, ministryId, mes) : undefined,
    ),
  );
