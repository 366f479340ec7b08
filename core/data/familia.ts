import type { ApiClient } from '@/core/api/client';
import { textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { cru, type Lido, lista, quanto, registro, sim } from '@/core/api/registro';
import { ALWAYS_OLD, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';

const turma = registro({
  nome: cru,
  /** In whole years, both included. */
  faixa_min: quanto,
  faixa_max: quanto,
});

const filho = registro({
  id: cru,
  nome: cru,
  apelido: cru,
  data_nascimento: cru,
  sexo: (valor): 'F' | 'M' | undefined => (valor === 'F' || valor === 'M' ? valor : undefined),
  alergias: cru,
  observacoes_saude: cru,
  observacoes: cru,
  autoriza_imagem: sim,
  /** A data URL or the path of a stored file. */
  foto: textoCru,
  turma_nome: textoCru,
  revisao_pendente: sim,
  pode_editar: sim,
  /** Goes back unchanged with an edit. */
  revisao: (valor) => valor,
});
export type FilhoDaFamilia = Lido<typeof filho>;

const daFamilia = registro({
  /** The server's today: ages are taken at this day. */
  hoje: (valor) => {
    if (typeof valor !== 'string') throw unreadableReply();
    return valor;
  },
  turmas: lista(turma),
  filhos: lista(filho),
});
/** The member's children as the Kids ministry keeps them, under the server's own field names. */
export type Familia = Lido<typeof daFamilia>;

const FAMILIA_TABLES = ['criancas', 'crianca_responsaveis', 'turmas'] as const;

export const familiaKey = (scope: MemberScope) =>
  [...memberKeys.scope(scope), 'familia-kids'] as const;

/** Past every cache: what is said about the children's health must not stay in a file. */
export const lerFamilia = async (api: ApiClient, signal?: AbortSignal): Promise<Familia> =>
  daFamilia(umRegistro(await lerAgora(api, '/api/me/filhos', signal)));

/** Read again each time it is shown, and forgotten once it isn't. */
export const familiaOptions = (api: ApiClient, scope: MemberScope): QueryOptions<Familia> => ({
  queryKey: familiaKey(scope),
  queryFn: ({ signal }) => lerFamilia(api, signal),
  staleTime: ALWAYS_OLD,
  gcTime: 0,
  retry: false,
  meta: { tabelas: FAMILIA_TABLES },
});
