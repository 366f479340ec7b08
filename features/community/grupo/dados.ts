import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto } from '@/core/api/dto';
import { ApiError } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { exclusao, existencia } from '@/core/data/mudanca';
import { comparar } from '@/core/domain/comparar';
import { estudoDaLinha } from '@/features/community/estudo';
import {
  bannerDaLinha,
  celulaDaLinha,
  pedidoDaLinha,
  testemunhoDaLinha,
  versiculoDaLinha,
} from '@/features/community/grupo/registros';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

type DoGrupo = { readonly id: string; readonly ministerioId: string };

type Colecao<T> = {
  /** Where it lies, below `/api/`. */
  path: string;
  query: string;
  daLinha: (dto: Dto) => T;
  ordenar?: (lista: T[]) => T[];
  /** What one is called, as in "Este banner não existe mais." */
  este: string;
};

/** One kind of what leaders keep for their group. The server lists those of the whole church. */
function colecao<T extends DoGrupo>({
  path,
  query,
  daLinha,
  ordenar = (lista) => lista,
  este,
}: Colecao<T>) {
  const endereco = (id: string) => `/api/${path}/${segmento(id)}`;
  const ler = async (api: ApiClient, ministerioId: string, signal?: AbortSignal): Promise<T[]> => {
    const linhas = asDtoList(await lerAgora(api, `/api/${path}?${query}`, signal));
    return ordenar(linhas.filter((dto) => dto.ministerio_id === ministerioId).map(daLinha));
  };
  const achar = async (api: ApiClient, { id, ministerioId }: DoGrupo) =>
    (await ler(api, ministerioId)).find((registro) => registro.id === id);
  /** For whoever changes what somebody else has deleted. */
  const sumiu = () => new ApiError(404, `${este} não existe mais.`);
  const apagar = (api: ApiClient, { id }: DoGrupo) => api.delete(endereco(id));
  return {
    ler,
    opcoes: (api: ApiClient, scope: MemberScope, ministerioId: string): QueryOptions<T[]> => ({
      queryKey: chaveDaGestao({ scope }, ministerioId, 'convivencia', path),
      queryFn: ({ signal }) => ler(api, ministerioId, signal),
      ...GOOD_FOR_A_MINUTE,
    }),
    /** As the church has it now. */
    lerUm: async (api: ApiClient, registro: DoGrupo): Promise<T> => {
      const achado = await achar(api, registro);
      if (!achado) throw sumiu();
      return achado;
    },
    criar: (api: ApiClient, campos: Record<string, unknown>) => api.post(`/api/${path}`, campos),
    /** Only what is given. */
    mudar: (api: ApiClient, { id }: Pick<DoGrupo, 'id'>, campos: Record<string, unknown>) =>
      api.patch(endereco(id), campos),
    /** All that the record has. */
    trocar: (api: ApiClient, { id }: DoGrupo, campos: Record<string, unknown>) =>
      api.put(endereco(id), campos),
    apagar,
    sumiu,
    /** `trazer` brings it back with all that it had, where there is a way. */
    exclusao: (api: ApiClient, registro: T, trazer?: (registro: T) => Promise<unknown>) =>
      exclusao(
        existencia({
          ler: () => achar(api, registro),
          apagar: () => apagar(api, registro),
          trazer,
        }),
        registro,
      ),
  };
}

export const banners = colecao({
  path: 'ministerio-banners',
  query: 'orderBy=ordem',
  daLinha: bannerDaLinha,
  ordenar: (lista) => lista.sort((a, b) => a.ordem - b.ordem),
  este: 'Este banner',
});
export const versiculos = colecao({
  path: 'versiculos-dia',
  query: 'orderBy=data&desc=true',
  daLinha: versiculoDaLinha,
  ordenar: (lista) => lista.sort((a, b) => comparar(b.data, a.data)),
  este: 'Este versículo',
});
export const estudos = colecao({
  path: 'estudos',
  query: 'orderBy=ano&desc=true',
  daLinha: estudoDaLinha,
  este: 'Este estudo',
});
export const celulas = colecao({
  path: 'celulas',
  query: 'orderBy=nome',
  daLinha: celulaDaLinha,
  este: 'Esta célula',
});
export const pedidosDeOracao = colecao({
  path: 'pedidos-oracao',
  query: 'orderBy=created_at&desc=true',
  daLinha: pedidoDaLinha,
  este: 'Este pedido',
});
export const testemunhos = colecao({
  path: 'testemunhos',
  query: 'orderBy=created_at&desc=true',
  daLinha: testemunhoDaLinha,
  este: 'Este testemunho',
});
