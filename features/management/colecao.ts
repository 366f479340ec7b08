import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, texto } from '@/core/api/dto';
import { ApiError } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { exclusao, existencia } from '@/core/data/mudanca';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

type DoMinisterio = { readonly id: string; readonly ministerioId: string };

type Colecao<T> = {
  /** Where it lies, below `/api/`. */
  path: string;
  query: string;
  /** Nothing for a row that makes no sense. */
  daLinha: (dto: Dto) => T | undefined;
  ordenar?: (lista: T[]) => T[];
  /** What one is called, as in "Este banner não existe mais." */
  este: string;
  /** The church's tables behind it: another leader's change then shows on an open list. */
  tabelas?: readonly string[];
};

/** One kind of what leaders keep for their ministry. The server lists those of the whole church. */
export function colecao<T extends DoMinisterio>({
  path,
  query,
  daLinha,
  ordenar = (lista) => lista,
  este,
  tabelas = [],
}: Colecao<T>) {
  const endereco = (id: string) => `/api/${path}/${segmento(id)}`;
  const doMinisterio = (linhas: readonly Dto[], ministerioId: string): T[] => {
    const daqui = linhas.filter(
      (dto) => texto(dto.ministerio_id) === ministerioId && texto(dto.id) !== undefined,
    );
    return ordenar(daqui.flatMap((dto) => daLinha(dto) ?? []));
  };
  const ler = async (api: ApiClient, ministerioId: string, signal?: AbortSignal): Promise<T[]> =>
    doMinisterio(asDtoList(await lerAgora(api, `/api/${path}?${query}`, signal)), ministerioId);
  const achar = async (api: ApiClient, { id, ministerioId }: DoMinisterio) =>
    (await ler(api, ministerioId)).find((registro) => registro.id === id);
  /** For whoever changes what somebody else has deleted. */
  const sumiu = () => new ApiError(404, `${este} não existe mais.`);
  const apagar = (api: ApiClient, { id }: Pick<DoMinisterio, 'id'>) => api.delete(endereco(id));
  /** `trazer` brings it back with all that it had, where there is a way. */
  const umDeles = (api: ApiClient, registro: T, trazer?: (registro: T) => Promise<unknown>) =>
    existencia({
      ler: () => achar(api, registro),
      apagar: () => apagar(api, registro),
      trazer,
    });
  return {
    /** Those of one ministry, of the rows as they were read. */
    doMinisterio,
    ler,
    opcoes: (api: ApiClient, scope: MemberScope, ministerioId: string): QueryOptions<T[]> => ({
      queryKey: chaveDaGestao({ scope }, ministerioId, path),
      queryFn: ({ signal }) => ler(api, ministerioId, signal),
      ...GOOD_FOR_A_MINUTE,
      meta: { tabelas },
    }),
    /** As the church has it now. */
    lerUm: async (api: ApiClient, registro: DoMinisterio): Promise<T> => {
      const achado = await achar(api, registro);
      if (!achado) throw sumiu();
      return achado;
    },
    criar: (api: ApiClient, campos: Record<string, unknown>) => api.post(`/api/${path}`, campos),
    /** Only what is given. */
    mudar: (api: ApiClient, { id }: Pick<DoMinisterio, 'id'>, campos: Record<string, unknown>) =>
      api.patch(endereco(id), campos),
    /** All that the record has. */
    trocar: (api: ApiClient, { id }: DoMinisterio, campos: Record<string, unknown>) =>
      api.put(endereco(id), campos),
    apagar,
    sumiu,
    umDeles,
    exclusao: (...[api, registro, trazer]: Parameters<typeof umDeles>) =>
      exclusao(umDeles(api, registro, trazer), registro),
  };
}
