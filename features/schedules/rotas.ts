import { temEscalasDoTime } from '@/features/ministry-shell/tab-choice';

/** Where a schedule opens as the service that it is. */
export const rotaDoCulto = (ministerio: string, escala: string) =>
  ({ pathname: '/(member)/ministries/culto', params: { ministerio, escala } }) as const;

/** Where those who serve at a schedule talk. */
export const rotaDaConversa = (ministerio: string, escala: string) =>
  ({
    pathname: '/(member)/ministries/conversa',
    params: { ministerio, canal: `escala:${escala}` },
  }) as const;

/** Elsewhere a schedule's card says all there is. */
export const temTelaDoCulto = temEscalasDoTime;

/** Where leaders fill the places of a month; `culto` is the event to begin with, `mes` YYYY-MM. */
export const rotaDeEscalar = (
  ministerio: string,
  { culto, mes }: { culto?: string; mes?: string } = {},
) =>
  ({
    pathname: '/(member)/ministries/escalar',
    params: { ministerio, ...(culto && { culto }), ...(mes && { mes }) },
  }) as const;

/** The ways in which a leader starts a schedule. */
export type NovaEscala =
  | { tipo: 'escolherCulto' | 'ministerio' | 'automatica' }
  /** For a service of the church's agenda; `mes` is that service's, YYYY-MM. */
  | { tipo: 'culto'; eventoId: string; mes?: string };

/** The screen that builds such a schedule. */
export function rotaDaNovaEscala(ministryId: string, nova: NovaEscala) {
  switch (nova.tipo) {
    case 'automatica':
      return rotaDeEscalar(ministryId);
    case 'escolherCulto':
      return { pathname: '/(member)/ministries/escolher-culto', params: { ministryId } } as const;
    case 'culto': {
      const { tipo, eventoId, mes } = nova;
      return {
        pathname: '/(member)/ministries/escala-form',
        params: { ministryId, tipo, eventoId, ...(mes && { mes }) },
      } as const;
    }
    default:
      return {
        pathname: '/(member)/ministries/escala-form',
        params: { ministryId, tipo: 'ministerio' },
      } as const;
  }
}
