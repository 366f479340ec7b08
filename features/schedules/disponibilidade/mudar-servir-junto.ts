import { isAmbiguousWriteError } from '@/core/data/checkin-writes';
import {
  mensagemDeServirJunto,
  type ServirJunto,
} from '@/features/schedules/disponibilidade/servir-junto';
import {
  fetchServirJunto,
  servirJuntoKeys,
  setServirJunto,
} from '@/features/schedules/schedule-data';
import type { MemberResources } from '@/session/member-watcher';

/** Where only the reply may have been lost, what the church holds now decides. */
async function gravar({ api }: MemberResources, ativo: boolean): Promise<ServirJunto> {
  try {
    return await setServirJunto(api, ativo);
  } catch (error) {
    if (!isAmbiguousWriteError(error, () => true)) throw error;
    const atual = await fetchServirJunto(api).catch(() => null);
    if (atual?.ativo !== ativo) throw error;
    return atual;
  }
}

/** Turns the member's wish on or off: at once on the screen, and back where the church refuses. */
export async function mudarServirJunto(
  resources: MemberResources,
  antes: ServirJunto,
  ativo: boolean,
  meuNome: string | undefined,
): Promise<string> {
  const { cache, scope } = resources;
  const queryKey = servirJuntoKeys.mine(scope);
  // A read that began before would bring the old value back.
  await cache.cancelQueries({ queryKey });
  cache.setQueryData<ServirJunto>(queryKey, { ...antes, ativo });
  try {
    const agora = await gravar(resources, ativo);
    cache.setQueryData(queryKey, agora);
    return mensagemDeServirJunto(agora, meuNome);
  } catch (error) {
    cache.setQueryData(queryKey, antes);
    // What the other of the two has wished meanwhile, or a wish that arrived after all.
    cache.invalidateQueries({ queryKey, exact: true });
    throw error;
  }
}
