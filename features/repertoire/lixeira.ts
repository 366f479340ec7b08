/*
 * Holds the query that reads the trash and the two opposite changes that send a song there and
 * bring it back. Both changes rest on one boolean, whether the song is in the repertoire, and on a
 * single object that knows how to read and write it.
 */
import type { ApiClient } from '@/core/api/client';
import type { QueryOptions } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { MemberScope } from '@/core/data/member-keys';
import { type Coisa, mudanca, novaEdicao } from '@/core/data/mudanca';
import { excluirMusica, fetchLixeira, type Musica, restaurarMusica } from '@/core/data/repertoire';
import { minhaOuDeles } from '@/core/domain/juntar-mudancas';
import { cacheDoRepertorio } from '@/features/repertoire/cache-do-repertorio';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import type { MemberResources } from '@/session/member-watcher';

export const lixeiraOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<Musica[]> => ({
  queryKey: louvorKeys.lixeira(scope, ministerioId),
  queryFn: ({ signal }) => fetchLixeira(api, ministerioId, signal),
  staleTime: 30_000,
});

/**
 * Only the song's id is needed, so a full Musica will do as well as an object with just the id.
 */
type DeQue = [resources: MemberResources, ministerioId: string, musica: Pick<Musica, 'id'>];

/** Whether a song is in the repertoire, and not in the trash. `sabido`: as the screen shows it. */
function noRepertorio([resources, ministerioId, { id }]: DeQue, sabido: boolean): Coisa<boolean> {
  const { api } = resources;
  let esta = sabido;
  return {
    // Not read before: it would be all of the repertoire, and the church refuses what it doesn't have.
    conhecida: () => esta,
    // Looks the song up in a new reading and remembers the answer, so `conhecida` gives that from
    // then on instead of the value it began with.
    ler: async () => {
      const { musicas } = await lerRepertorioAgora(resources, ministerioId);
      esta = musicas.some((musica) => musica.id === id);
      return esta;
    },
    // The server comes first: if a request throws, the cache and `esta` stay as they were.
    // Restoring uses the song in the reply to put it back in the cache, while deleting needs only
    // the id.
    gravar: async (fica) => {
      if (fica) {
        const musica = await restaurarMusica(api, ministerioId, id);
        cacheDoRepertorio.musica(resources, ministerioId, musica);
      } else {
        await excluirMusica(api, ministerioId, id);
        cacheDoRepertorio.semMusica(resources, ministerioId, id);
      }
      esta = fica;
    },
    juntar: minhaOuDeles,
  };
}

/**
 * Begins with the song known to be in the repertoire and aims at false, the value for which
 * `gravar` deletes.
 */
export const idaParaLixeira = (...deQue: DeQue) =>
  mudanca(noRepertorio(deQue, true), novaEdicao(true), false);

/**
 * The mirror image: begins out of the repertoire and aims at true, for which `gravar` restores.
 */
export const voltaDaLixeira = (...deQue: DeQue) =>
  mudanca(noRepertorio(deQue, false), novaEdicao(false), true);
