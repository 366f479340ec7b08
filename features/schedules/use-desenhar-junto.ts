import { useEffect, useState } from 'react';
import { disponibilidadeOptions, servirJuntoOptions } from '@/features/schedules/schedule-data';
import { useMemberQuery } from '@/session/member-resources';

/** How long the schedules wait for what stands above them. */
const PACIENCIA = 1000;

/**
 * Whether the schedules may be drawn, once they have been read. The leaders' questions and the
 * spouse's card stand above them: coming in later, they would push a button away from under the
 * finger. So they are read beside the schedules, which wait for them a moment and no longer.
 */
export function useDesenharJunto(chegaram: boolean): boolean {
  const perguntas = useMemberQuery(disponibilidadeOptions);
  const conjuge = useMemberQuery(servirJuntoOptions);
  const faltam = Boolean(perguntas?.isPending || conjuge?.isPending);
  const [esperou, setEsperou] = useState(false);
  const esperando = chegaram && faltam;
  useEffect(() => {
    if (!esperando) return;
    const espera = setTimeout(() => setEsperou(true), PACIENCIA);
    return () => clearTimeout(espera);
  }, [esperando]);
  return chegaram && (esperou || !faltam);
}
