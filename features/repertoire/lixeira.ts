import { gravarConferindo } from '@/core/data/escrita';
import { excluirMusica, type Musica, restaurarMusica } from '@/core/data/repertoire';
import { cacheDoRepertorio } from '@/features/repertoire/cache-do-repertorio';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import type { MemberResources } from '@/session/member-watcher';

export async function estaNoRepertorio(
  resources: MemberResources,
  ministerioId: string,
  id: string,
): Promise<boolean> {
  const { musicas } = await lerRepertorioAgora(resources, ministerioId);
  return musicas.some((musica) => musica.id === id);
}

export async function mandarParaLixeira(
  resources: MemberResources,
  ministerioId: string,
  { id }: Musica,
): Promise<void> {
  await gravarConferindo(
    () => excluirMusica(resources.api, ministerioId, id),
    async () => !(await estaNoRepertorio(resources, ministerioId, id)),
  );
  cacheDoRepertorio.semMusica(resources, ministerioId, id);
}

export async function tirarDaLixeira(
  resources: MemberResources,
  ministerioId: string,
  { id }: Musica,
): Promise<void> {
  await gravarConferindo(
    async () => {
      const musica = await restaurarMusica(resources.api, ministerioId, id);
      cacheDoRepertorio.musica(resources, ministerioId, musica);
    },
    () => estaNoRepertorio(resources, ministerioId, id),
  );
}
