import type { MemberScope } from '@/core/data/member-keys';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

/** What leaders read of their team's availability, below everything of the ministry. */
export const gestaoEscalasKeys = {
  disponibilidade: (scope: MemberScope, ministerioId: string, mes: string) =>
    chaveDaGestao({ scope }, ministerioId, 'disponibilidade', mes),
  indisponibilidades: (scope: MemberScope, ministerioId: string, mes: string) =>
    chaveDaGestao({ scope }, ministerioId, 'indisponibilidades', mes),
};
