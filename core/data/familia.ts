import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { ALWAYS_OLD, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';

export type TurmaDaFamilia = {
  nome: string;
  /** In whole years, both included. */
  faixa_min: number;
  faixa_max: number;
};

export type FilhoDaFamilia = {
  id: string;
  nome: string;
  apelido: string;
  data_nascimento: string;
  sexo?: 'F' | 'M';
  alergias: string;
  observacoes_saude: string;
  observacoes: string;
  autoriza_imagem: boolean;
  /** A data URL or the path of a stored file. */
  foto?: string;
  turma_nome?: string;
  revisao_pendente: boolean;
  pode_editar: boolean;
  /** Goes back unchanged with an edit. */
  revisao: unknown;
};

/** The member's children as the Kids ministry keeps them, under the server's own field names. */
export type Familia = {
  /** The server's today: ages are taken at this day. */
  hoje: string;
  turmas: TurmaDaFamilia[];
  filhos: FilhoDaFamilia[];
};

export const FAMILIA_TABLES = ['criancas', 'crianca_responsaveis', 'turmas'] as const;

const turmaDaFamilia = (dto: Dto): TurmaDaFamilia => ({
  nome: textoCru(dto.nome) ?? '',
  faixa_min: numero(dto.faixa_min) ?? 0,
  faixa_max: numero(dto.faixa_max) ?? 0,
});

const filhoDaFamilia = (dto: Dto): FilhoDaFamilia => ({
  id: textoCru(dto.id) ?? '',
  nome: textoCru(dto.nome) ?? '',
  apelido: textoCru(dto.apelido) ?? '',
  data_nascimento: textoCru(dto.data_nascimento) ?? '',
  sexo: dto.sexo === 'F' || dto.sexo === 'M' ? dto.sexo : undefined,
  alergias: textoCru(dto.alergias) ?? '',
  observacoes_saude: textoCru(dto.observacoes_saude) ?? '',
  observacoes: textoCru(dto.observacoes) ?? '',
  autoriza_imagem: dto.autoriza_imagem === true,
  foto: textoCru(dto.foto),
  turma_nome: textoCru(dto.turma_nome),
  revisao_pendente: dto.revisao_pendente === true,
  pode_editar: dto.pode_editar === true,
  revisao: dto.revisao,
});

function familiaDoDto(reply: unknown): Familia {
  const dto = umRegistro(reply);
  if (typeof dto.hoje !== 'string') throw unreadableReply();
  return {
    hoje: dto.hoje,
    turmas: asDtoList(dto.turmas).map(turmaDaFamilia),
    filhos: asDtoList(dto.filhos).map(filhoDaFamilia),
  };
}

export const familiaKey = (scope: MemberScope) =>
  [...memberKeys.scope(scope), 'familia-kids'] as const;

/** Past every cache: what is said about the children's health must not stay in a file. */
export const lerFamilia = async (api: ApiClient, signal?: AbortSignal): Promise<Familia> =>
  familiaDoDto(await lerAgora(api, '/api/me/filhos', signal));

/** Read again each time it is shown, and forgotten once it isn't. */
export const familiaOptions = (api: ApiClient, scope: MemberScope): QueryOptions<Familia> => ({
  queryKey: familiaKey(scope),
  queryFn: ({ signal }) => lerFamilia(api, signal),
  staleTime: ALWAYS_OLD,
  gcTime: 0,
  retry: false,
  meta: { tabelas: FAMILIA_TABLES },
});
