import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';

const { tab } = ministryShellKeys;

/** The keys of a ministry's music, services and conversations. */
export const louvorKeys = {
  repertorio: (scope: MemberScope, ministryId: string) => tab(scope, ministryId, 'repertorio'),
  relatorio: (scope: MemberScope, ministryId: string, de: string, ate: string) =>
    tab(scope, ministryId, 'repertorio', 'relatorio', de, ate),
  lixeira: (scope: MemberScope, ministryId: string) =>
    tab(scope, ministryId, 'repertorio', 'lixeira'),
  /** Above every service of the ministry. */
  cultos: (scope: MemberScope, ministryId: string) => tab(scope, ministryId, 'escala', 'culto'),
  culto: (scope: MemberScope, ministryId: string, escalaId: string) =>
    tab(scope, ministryId, 'escala', 'culto', escalaId),
  /** Without a day: the head of the keys of all days. */
  resumos: (scope: MemberScope, ministryId: string, de?: string) =>
    tab(scope, ministryId, 'escala', 'resumos', ...(de ? [de] : [])),
  modelos: (scope: MemberScope, ministryId: string) =>
    tab(scope, ministryId, 'gestao', 'modelos-de-roteiro'),
  canais: (scope: MemberScope, ministryId: string) => tab(scope, ministryId, 'conversa'),
  arquivadas: (scope: MemberScope, ministryId: string) =>
    tab(scope, ministryId, 'conversa', 'arquivadas'),
  mensagens: (scope: MemberScope, ministryId: string, canal: string) =>
    tab(scope, ministryId, 'conversa', 'mensagens', canal),
  /** Of all ministries together, so it outlives the closing of any of them. */
  naoLidas: (scope: MemberScope) => [...memberKeys.scope(scope), 'conversas', 'nao-lidas'] as const,
};
