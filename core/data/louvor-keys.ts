import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';

const { tab } = ministryShellKeys;

/** The keys of a ministry's music, services and conversations. */
export const louvorKeys = {
  repertorio: (scope: MemberScope, ministerioId: string) => tab(scope, ministerioId, 'repertorio'),
  relatorio: (scope: MemberScope, ministerioId: string, de: string, ate: string) =>
    tab(scope, ministerioId, 'repertorio', 'relatorio', de, ate),
  lixeira: (scope: MemberScope, ministerioId: string) =>
    tab(scope, ministerioId, 'repertorio', 'lixeira'),
  /** Above every service of the ministry. */
  cultos: (scope: MemberScope, ministerioId: string) => tab(scope, ministerioId, 'escala', 'culto'),
  culto: (scope: MemberScope, ministerioId: string, escalaId: string) =>
    tab(scope, ministerioId, 'escala', 'culto', escalaId),
  /** Without a day: the head of the keys of all days. */
  resumos: (scope: MemberScope, ministerioId: string, de?: string) =>
    tab(scope, ministerioId, 'escala', 'resumos', ...(de ? [de] : [])),
  modelos: (scope: MemberScope, ministerioId: string) =>
    tab(scope, ministerioId, 'gestao', 'modelos-de-roteiro'),
  canais: (scope: MemberScope, ministerioId: string) => tab(scope, ministerioId, 'conversa'),
  arquivadas: (scope: MemberScope, ministerioId: string) =>
    tab(scope, ministerioId, 'conversa', 'arquivadas'),
  mensagens: (scope: MemberScope, ministerioId: string, canal: string) =>
    tab(scope, ministerioId, 'conversa', 'mensagens', canal),
  /** Of all ministries together, so it outlives the closing of any of them. */
  naoLidas: (scope: MemberScope) => [...memberKeys.scope(scope), 'conversas', 'nao-lidas'] as const,
};
