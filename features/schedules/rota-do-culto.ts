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
