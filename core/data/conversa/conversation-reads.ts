import type { ApiClient } from '@/core/api/client';
import {
  type Canal,
  fetchCanais,
  fetchCanaisArquivados,
  fetchMensagens,
  fetchNaoLidas,
  type NaoLidas,
} from '@/core/data/conversa/conversations';
import {
  LIMITE_DA_PAGINA,
  mesclarMensagens,
  ordem,
  type PaginaDaConversa,
  paginaLida,
} from '@/core/data/conversa/mensagens';
import { type LugarDaConversa, reconhecerNaoEnviadas } from '@/core/data/conversa/nao-enviadas';
import { amend, type DataCache, type QueryOptions } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { MemberScope } from '@/core/data/member-keys';

/** Whoever comes back within ten minutes sees at once what was read before. */
const GUARDADA = { gcTime: 600_000, retry: 1 } as const;

export const canaisOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministryId: string,
): QueryOptions<Canal[]> => ({
  queryKey: louvorKeys.canais(scope, ministryId),
  queryFn: ({ signal }) => fetchCanais(api, ministryId, scope.userId, signal),
  staleTime: 30_000,
  ...GUARDADA,
});

/** The channels of the services that are over. */
export const arquivadasOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministryId: string,
): QueryOptions<Canal[]> => ({
  queryKey: louvorKeys.arquivadas(scope, ministryId),
  queryFn: ({ signal }) => fetchCanaisArquivados(api, ministryId, scope.userId, signal),
  staleTime: 300_000,
  ...GUARDADA,
});

/** Between reads the live events and the notifications mark them stale. */
export const naoLidasOptions = (api: ApiClient, scope: MemberScope): QueryOptions<NaoLidas> => ({
  queryKey: louvorKeys.naoLidas(scope),
  queryFn: ({ signal }) => fetchNaoLidas(api, signal),
  staleTime: 30_000,
  gcTime: 1_800_000,
  retry: 1,
});

const chaveDaPagina = ({ scope, ministryId, canal }: LugarDaConversa) =>
  louvorKeys.mensagens(scope, ministryId, canal);

export const paginaEm = (cache: DataCache, lugar: LugarDaConversa): PaginaDaConversa | undefined =>
  cache.getQueryData(chaveDaPagina(lugar));

/** Every change of a page but its reading. Where nothing has been read, nothing is made up. */
export function mudarPagina(
  cache: DataCache,
  lugar: LugarDaConversa,
  mudar: (pagina: PaginaDaConversa) => PaginaDaConversa,
): void {
  amend(cache, chaveDaPagina(lugar), mudar);
  reconhecerNaoEnviadas(lugar, paginaEm(cache, lugar)?.mensagens ?? []);
}

/** So many readings in a row go after what a member has scrolled up to. */
const LEITURAS_PARA_TRAS = 10;

/**
 * The newest messages of a channel, and whatever older ones the member has scrolled up to: since they
 * were read, some may have been deleted.
 */
export function mensagensOptions(
  api: ApiClient,
  cache: DataCache,
  scope: MemberScope,
  ministryId: string,
  canal: string,
): QueryOptions<PaginaDaConversa> {
  const lugar = { scope, ministryId, canal };
  const queryKey = chaveDaPagina(lugar);

  async function lerPagina({ signal }: { signal: AbortSignal }): Promise<PaginaDaConversa> {
    const ler = (quantas: number, antes?: string) =>
      fetchMensagens(
        api,
        ministryId,
        canal,
        { antes, limite: quantas, meuUserId: scope.userId },
        signal,
      );
    const noComeco = paginaEm(cache, lugar);
    let lidas = await ler(LIMITE_DA_PAGINA);
    let pagina = paginaLida({ noComeco, agora: paginaEm(cache, lugar), lidas });

    for (let vez = 1; ; vez++) {
      // What is new doesn't wait for what is old.
      cache.setQueryData(queryKey, pagina);
      reconhecerNaoEnviadas(lugar, lidas);
      const [ateAqui] = [...lidas].sort(ordem);
      const faltam = ateAqui ? pagina.mensagens.findIndex((m) => ordem(m, ateAqui) >= 0) : 0;
      if (!ateAqui || faltam <= 0) return pagina;
      if (vez > LEITURAS_PARA_TRAS) {
        return { mensagens: pagina.mensagens.slice(faltam), temMais: true };
      }
      const quantas = Math.min(faltam, LIMITE_DA_PAGINA);
      lidas = await ler(quantas, ateAqui.criadaEm);
      const { mensagens, temMais } = paginaEm(cache, lugar) ?? pagina;
      pagina = {
        mensagens: mesclarMensagens(mensagens, lidas),
        temMais: temMais && lidas.length >= quantas,
      };
    }
  }

  return {
    queryKey,
    queryFn: lerPagina,
    staleTime: 15_000,
    ...GUARDADA,
    // The page keeps what is still the same by the messages' ids; by their places nothing would be.
    structuralSharing: false,
  };
}
