import type { ApiClient } from '@/core/api/client';
import { isPassing } from '@/core/api/errors';
import { isAmbiguousWriteError } from '@/core/data/checkin-writes';
import {
  jaDiz,
  type PedidoDeDisponibilidade,
} from '@/features/schedules/disponibilidade/pedido-de-disponibilidade';
import {
  disponibilidadeKeys,
  fetchMeusPedidosDeDisponibilidade,
  responderDisponibilidade,
} from '@/features/schedules/schedule-data';
import type { MemberResources } from '@/session/member-watcher';

/** Where only the reply may have been lost, what the church holds now decides. */
async function gravar(
  api: ApiClient,
  pedidoId: string,
  pode: readonly string[],
): Promise<PedidoDeDisponibilidade | undefined> {
  try {
    return await responderDisponibilidade(api, pedidoId, pode);
  } catch (error) {
    if (!isAmbiguousWriteError(error, () => true)) throw error;
    const pedidos = await fetchMeusPedidosDeDisponibilidade(api).catch(() => []);
    const atual = pedidos.find((pedido) => pedido.pedidoId === pedidoId);
    if (!atual || !jaDiz(atual, pode)) throw error;
    return atual;
  }
}

/** Sends all answers to one request, and shows them wherever the requests are shown. */
export async function enviarDisponibilidade(
  { api, cache, scope }: MemberResources,
  pedidoId: string,
  pode: readonly string[],
): Promise<void> {
  const queryKey = disponibilidadeKeys.mine(scope);
  try {
    const novo = await gravar(api, pedidoId, pode);
    // A read that began before would bring the old answers back.
    await cache.cancelQueries({ queryKey, exact: true });
    if (!novo) {
      await cache.invalidateQueries({ queryKey, exact: true });
      return;
    }
    cache.setQueryData<PedidoDeDisponibilidade[]>(queryKey, (pedidos) =>
      pedidos?.map((pedido) => (pedido.pedidoId === pedidoId ? novo : pedido)),
    );
  } catch (error) {
    // Refused: the request isn't what the member sees any more, such as one that has closed.
    if (!isPassing(error)) cache.invalidateQueries({ queryKey, exact: true });
    throw error;
  }
}
