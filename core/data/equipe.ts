import type { ApiClient } from '@/core/api/client';
import { textoCru } from '@/core/api/dto';
import { cru, type Lido, listaDeTextos, registro, sim } from '@/core/api/registro';
import { KEPT_FRESH, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';

const VINCULOS = ['voluntario', 'participante'] as const;

export const mapPessoaDaEquipeDto = registro({
  id: cru,
  nome: cru,
  foto: textoCru,
  /** Missing for who has no account in the app. */
  userId: textoCru,
  /** Administers the ministry. */
  lidera: sim,
  /** Keeps the ministry's cash. */
  tesoureiro: sim,
  tipoVinculo: (valor) => VINCULOS.find((vinculo) => vinculo === valor),
  /** A key of `NIVEL_ECLESIASTICO_LABEL`. */
  nivelEclesiastico: textoCru,
  funcaoIds: listaDeTextos,
  /** As the person wrote it. */
  whatsapp: textoCru,
});

/** Somebody who belongs to a ministry. */
export type PessoaDaEquipe = Lido<typeof mapPessoaDaEquipeDto>;

const base = (scope: MemberScope, ministerioId: string) =>
  [...memberKeys.scope(scope), 'ministry-team', ministerioId] as const;

/** Not below the ministry's own branch: whoever re-reads that names `base` beside it. */
export const teamQueryKeys = {
  base,
  roster: (scope: MemberScope, ministerioId: string) => [...base(scope, ministerioId), 'roster'],
};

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
  meta: { tabelas: ['pessoas', 'pessoa_ministerios'] },
});
