import { gravarConferindo } from '@/core/data/criar-conferindo';
import { excluirMusica, type Musica, restaurarMusica } from '@/core/data/repertoire';
import { cacheDoRepertorio } from '@/features/repertoire/cache-do-repertorio';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import type { MemberResources } from '@/session/member-watcher';

async function estaNoRepertorio(resources: MemberResources, ministryId: string, id: string) {
  const { musicas } = await lerRepertorioAgora(resources, ministryId);
  return musicas.some((musica) => musica.id === id);
}

export async function mandarParaLixeira(
  resources: MemberResources,
  ministryId: string,
  { id }: Musica,
): Promise<void> {
  await gravarConferindo(
    () => excluirMusica(resources.api, ministryId, id),
    async () => !(await estaNoRepertorio(resources, ministryId, id)),
  );
  cacheDoRepertorio.semMusica(resources, ministryId, id);
}

export async function tirarDaLixeira(
  resources: MemberResources,
  ministryId: string,
  { id }: Musica,
): Promise<void> {
  await gravarConferindo(
    async () => {
      const musica = await restaurarMusica(resources.api, ministryId, id);
      cacheDoRepertorio.musica(resources, ministryId, musica);
    },
    () => estaNoRepertorio(resources, ministryId, id),
  );
}
