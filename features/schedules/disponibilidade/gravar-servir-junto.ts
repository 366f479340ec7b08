import { gravarConferindo } from '@/core/data/escrita';
import {
  fetchServirJunto,
  servirJuntoKeys,
  setServirJunto,
} from '@/features/schedules/disponibilidade/availability-data';
import {
  mensagemDeServirJunto,
  type ServirJunto,
} from '@/features/schedules/disponibilidade/servir-junto';
import type { MemberResources } from '@/session/member-watcher';

/** Turns the member's wish on or off: at once on the screen, and back where the church refuses. */
export async function mudarServirJunto(
  resources: MemberResources,
  antes: ServirJunto,
  ativo: boolean,
  meuNome: string | undefined,
): Promise<string> {
  const { api, cache, scope } = resources;
  const queryKey = servirJuntoKeys.mine(scope);
  // A read that began before would bring the old value back.
  await cache.cancelQueries({ queryKey });
  cache.setQueryData<ServirJunto>(queryKey, { ...antes, ativo });
  try {
    const agora = await gravarConferindo(
      () => setServirJunto(api, ativo),
      async () => {
        const atual = await fetchServirJunto(api);
        return atual.ativo === ativo && atual;
      },
    );
    cache.setQueryData(queryKey, agora);
    return mensagemDeServirJunto(agora, meuNome);
  } catch (error) {
    cache.setQueryData(queryKey, antes);
    // What the other of the two has wished meanwhile, or a wish that arrived after all.
    cache.invalidateQueries({ queryKey, exact: true });
    throw error;
  }
}
