import { type MesDeEscalas, mesDeEscalasOptions } from '@/core/data/schedule-months';
import { type Leitura, useLeitura } from '@/session/leitura';

/** A month as those see it who build its schedules. Without a ministry nothing is read. */
export const useMesDeEscalas = (
  ministerioId: string | null | undefined,
  mes: string,
): Leitura<MesDeEscalas> | undefined =>
  useLeitura(
    ministerioId
      ? ({ api, scope }) => mesDeEscalasOptions(api, scope, ministerioId, mes)
      : undefined,
  );
