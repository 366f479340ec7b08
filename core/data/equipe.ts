import type { ApiClient } from '@/core/api/client';
import { type Dto, textoCru } from '@/core/api/dto';
import { KEPT_FRESH, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';

/** Somebody who belongs to a ministry. */
export type PessoaDaEquipe = {
  id: string;
  nome: string;
  foto?: string;
  /** Missing for who has no account in the app. */
  userId?: string;
  /** Administers the ministry. */
  lidera: boolean;
  /** Keeps the ministry's cash. */
  tesoureiro: boolean;
  tipoVinculo?: 'voluntario' | 'participante';
  /** A key of `NIVEL_ECLESIASTICO_LABEL`. */
  nivelEclesiastico?: string;
  funcaoIds: string[];
  /** As the person wrote it. */
  whatsapp?: string;
};

const base = (scope: MemberScope, ministerioId: string) =>
  [...memberKeys.scope(scope), 'ministry-team', ministerioId] as const;

/** Not below the ministry's own branch: whoever re-reads that names `base` beside it. */
export const teamQueryKeys = {
  base,
  roster: (scope: MemberScope, ministerioId: string) => [...base(scope, ministerioId), 'roster'],
};

export function mapPessoaDaEquipeDto(dto: Dto): PessoaDaEquipe {
  const vinculo = dto.tipo_vinculo;
  return {
    id: textoCru(dto.id) ?? '',
    nome: textoCru(dto.nome) ?? '',
    foto: textoCru(dto.foto),
    userId: textoCru(dto.user_id),
    lidera: dto.lidera === true,
    tesoureiro: dto.tesoureiro === true,
    tipoVinculo: vinculo === 'voluntario' || vinculo === 'participante' ? vinculo : undefined,
    nivelEclesiastico: textoCru(dto.nivel_eclesiastico),
    funcaoIds: Array.isArray(dto.funcao_ids)
      ? dto.funcao_ids.filter((id) => typeof id === 'string')
      : [],
    whatsapp: textoCru(dto.whatsapp),
  };
}

export const mapPessoaDaEquipeList = (reply: unknown): PessoaDaEquipe[] =>
  Array.isArray(reply) ? reply.filter(ehRegistro).map(mapPessoaDaEquipeDto) : [];

export const lerEquipe = async (
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<PessoaDaEquipe[]> =>
  mapPessoaDaEquipeList(await lerAgora(api, `${ministryPath(ministerioId)}/pessoas`, signal));

/** Who belongs to a ministry. Nothing is asked while the right to know isn't there. */
export const teamRosterQueryOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  enabled: boolean,
): QueryOptions<PessoaDaEquipe[]> => ({
  queryKey: teamQueryKeys.roster(scope, ministerioId),
  queryFn: async ({ signal }) =>
    enabled && scope.access === 'member' && ministerioId !== ''
      ? lerEquipe(api, ministerioId, signal)
      : [],
  ...KEPT_FRESH,
  retry: false,
});
