import type { MinistrySummary } from '@/core/data/ministries';

/** Where a schedule opens as the service that it is. */
export const rotaDoCulto = (ministerio: string, escala: string) =>
  ({ pathname: '/(member)/ministries/culto', params: { ministerio, escala } }) as const;

/** Only with songs or a conversation is there more to a schedule than its card says. */
export const temTelaDoCulto = ({ abas }: Pick<MinistrySummary, 'abas'>): boolean =>
  abas.includes('repertorio') || abas.includes('conversa');
