import { louvorKeys } from '@/core/data/louvor-keys';
import type { Repertorio } from '@/core/data/repertoire';
import type { Culto, MusicaDoCulto } from '@/core/data/services';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import type { CultoAberto } from '@/features/services/gravar-culto';

const chaveDe = ({ musicaId, versaoId }: MusicaDoCulto) => `${musicaId} ${versaoId}`;

/**
 * Somebody has just made a song, or a version of it, and put it into the service: the repertoire that
 * this phone remembers doesn't have it, and the band would read another version's key. Gives a function
 * that reads the repertoire again for such a service, and ends when its songs are known.
 */
export function procurarMusicasNovas({ resources, ministerioId, escalaId }: CultoAberto) {
  const { cache, scope } = resources;
  /** Once each: what isn't found has been deleted. */
  const procuras = new Map<string, Promise<unknown>>();

  return async ({ musicas }: Pick<Culto, 'musicas'>): Promise<void> => {
    const lido = cache.getQueryState<Repertorio>(louvorKeys.repertorio(scope, ministerioId));
    if (!lido?.data) return;
    const conhecidas = new Set(
      lido.data.musicas.flatMap(({ id, versoes }) =>
        versoes.map((versao) => chaveDe({ musicaId: id, versaoId: versao.id })),
      ),
    );
    const novas = musicas.map(chaveDe).filter((chave) => !conhecidas.has(chave));
    const culto = cache.getQueryState(louvorKeys.culto(scope, ministerioId, escalaId));
    const maisVelho = lido.dataUpdatedAt <= (culto?.dataUpdatedAt ?? 0);
    if (maisVelho && novas.some((chave) => !procuras.has(chave))) {
      const leitura = lerRepertorioAgora(resources, ministerioId)
        // The screens hear of it one tick later.
        .then(() => new Promise((pronto) => setTimeout(pronto)))
        .catch(() => {});
      for (const chave of novas) procuras.set(chave, leitura);
    }
    await Promise.all(novas.map((chave) => procuras.get(chave)));
  };
}
