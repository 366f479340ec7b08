import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { comparar } from '@/core/domain/comparar';
import { type Estudo, estudoDaLinha } from '@/features/community/estudo';
import {
  type BannerDoMinisterio,
  bannerDaLinha,
  type Celula,
  celulaDaLinha,
  type PedidoDeOracao,
  pedidoDaLinha,
  type Testemunho,
  testemunhoDaLinha,
  type VersiculoDoDia,
  versiculoDaLinha,
} from '@/features/community/grupo/registros';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

type Entidade = 'banners' | 'versiculos' | 'estudos' | 'celulas' | 'pedidos' | 'testemunhos';

export const convivenciaKeys = {
  entidade: (scope: MemberScope, ministerioId: string, qual: Entidade) =>
    chaveDaGestao({ scope }, ministerioId, 'convivencia', qual),
};

/** One kind of what leaders keep for their group. The server lists those of the whole church. */
function colecao<T>(
  qual: Entidade,
  path: string,
  daLinha: (dto: Dto) => T,
  ordenar: (lista: T[]) => T[] = (lista) => lista,
) {
  const ler = async (api: ApiClient, ministerioId: string, signal?: AbortSignal): Promise<T[]> => {
    const linhas = asDtoList(await lerAgora(api, `/api/${path}`, signal));
    return ordenar(linhas.filter((dto) => dto.ministerio_id === ministerioId).map(daLinha));
  };
  const opcoes = (api: ApiClient, scope: MemberScope, ministerioId: string): QueryOptions<T[]> => ({
    queryKey: convivenciaKeys.entidade(scope, ministerioId, qual),
    queryFn: ({ signal }) => ler(api, ministerioId, signal),
    ...GOOD_FOR_A_MINUTE,
  });
  return { ler, opcoes };
}

export const banners = colecao<BannerDoMinisterio>(
  'banners',
  'ministerio-banners?orderBy=ordem',
  bannerDaLinha,
  (lista) => lista.sort((a, b) => a.ordem - b.ordem),
);
export const versiculos = colecao<VersiculoDoDia>(
  'versiculos',
  'versiculos-dia?orderBy=data&desc=true',
  versiculoDaLinha,
  (lista) => lista.sort((a, b) => comparar(b.data, a.data)),
);
export const estudos = colecao<Estudo>('estudos', 'estudos?orderBy=ano&desc=true', estudoDaLinha);
export const celulas = colecao<Celula>('celulas', 'celulas?orderBy=nome', celulaDaLinha);
export const pedidosDeOracao = colecao<PedidoDeOracao>(
  'pedidos',
  'pedidos-oracao?orderBy=created_at&desc=true',
  pedidoDaLinha,
);
export const testemunhos = colecao<Testemunho>(
  'testemunhos',
  'testemunhos?orderBy=created_at&desc=true',
  testemunhoDaLinha,
);

const doBanner = (id: string) => `/api/ministerio-banners/${segmento(id)}`;

export const criarBanner = (api: ApiClient, novo: Omit<BannerDoMinisterio, 'id'>) =>
  api.post('/api/ministerio-banners', bannerDaLinha.inteira(novo));

/** It goes out whole. */
export const salvarBanner = (api: ApiClient, banner: BannerDoMinisterio) =>
  api.put(doBanner(banner.id), bannerDaLinha.inteira(banner));

export const mudarOrdemDoBanner = (api: ApiClient, id: string, ordem: number) =>
  api.patch(doBanner(id), { ordem });

export const apagarBanner = (api: ApiClient, id: string) => api.delete(doBanner(id));

export const criarVersiculo = (
  api: ApiClient,
  { id, ministerioId, referencia, texto, data }: Omit<VersiculoDoDia, 'id'> & { id?: string },
) =>
  api.post('/api/versiculos-dia', {
    ...(id ? { id } : {}),
    ministerio_id: ministerioId,
    referencia: referencia.trim(),
    texto: texto.trim(),
    data,
  });

export const apagarVersiculo = (api: ApiClient, id: string) =>
  api.delete(`/api/versiculos-dia/${segmento(id)}`);

export const CAPA_PADRAO_DO_ESTUDO = 'linear-gradient(135deg,#c084fc,#f472b6)';

const doEstudo = (id: string) => `/api/estudos/${segmento(id)}`;

export const criarEstudo = (
  api: ApiClient,
  ministerioId: string,
  { titulo, ano }: { titulo: string; ano: number },
) =>
  api.post('/api/estudos', {
    ministerio_id: ministerioId,
    titulo: titulo.trim(),
    ano,
    capa: CAPA_PADRAO_DO_ESTUDO,
    licoes: [],
    materiais: [],
  });

/** The server takes the mark off the one that had it. */
export const definirEstudoAtual = (api: ApiClient, id: string) =>
  api.post(`${doEstudo(id)}/set-atual`);
export const tirarEstudoAtual = (api: ApiClient, id: string) =>
  api.patch(doEstudo(id), { atual: false });
export const apagarEstudo = (api: ApiClient, id: string) => api.delete(doEstudo(id));

export type CamposDaCelula = Omit<Celula, 'id' | 'ministerioId'>;

/** Only what is given: a leader who may not see the participants sends none. */
export function linhaDaCelula(campos: Partial<CamposDaCelula>) {
  const linha = {
    nome: campos.nome?.trim(),
    bairro: campos.bairro?.trim(),
    endereco: campos.endereco?.trim(),
    lider_user_id: campos.liderUserId,
    // A cell that had no day has none again when its first one is taken back.
    dia_semana: 'diaSemana' in campos ? (campos.diaSemana ?? null) : undefined,
    hora: campos.hora,
    zarovav_pessoa_ids: campos.participantes,
  };
  return Object.fromEntries(Object.entries(linha).filter(([, valor]) => valor !== undefined));
}

const daCelula = (id: string) => `/api/celulas/${segmento(id)}`;

export const criarCelula = (
  api: ApiClient,
  ministerioId: string,
  campos: Partial<CamposDaCelula>,
) => api.post('/api/celulas', { ministerio_id: ministerioId, ...linhaDaCelula(campos) });
export const editarCelula = (api: ApiClient, id: string, campos: Partial<CamposDaCelula>) =>
  api.patch(daCelula(id), linhaDaCelula(campos));
export const apagarCelula = (api: ApiClient, id: string) => api.delete(daCelula(id));

const doPedido = (id: string) => `/api/pedidos-oracao/${segmento(id)}`;

export const destacarPedido = (api: ApiClient, id: string, destaque: boolean) =>
  api.patch(doPedido(id), { destaque });
export const apagarPedido = (api: ApiClient, id: string) => api.delete(doPedido(id));

export const apagarTestemunho = (api: ApiClient, id: string) =>
  api.delete(`/api/testemunhos/${segmento(id)}`);
