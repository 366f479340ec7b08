import { isPassing } from '@/core/api/errors';
import { gravarConferindo } from '@/core/data/criar-conferindo';
import {
  disponibilidadeKeys,
  fetchMeusPedidosDeDisponibilidade,
  responderDisponibilidade,
} from '@/features/schedules/disponibilidade/availability-data';
import {
  jaDiz,
  type PedidoDeDisponibilidade,
} from '@/features/schedules/disponibilidade/pedido-de-disponibilidade';
import type { MemberResources } from '@/session/member-watcher';

/** Sends all answers to one request, and shows them wherever the requests are shown. */
export async function enviarDisponibilidade(
  { api, cache, scope }: MemberResources,
  pedidoId: string,
  pode: readonly string[],
): Promise<void> {
  const queryKey = disponibilidadeKeys.mine(scope);
  try {
    const novo = await gravarConferindo(
      () => responderDisponibilidade(api, pedidoId, pode),
      async () => {
        const pedidos = await fetchMeusPedidosDeDisponibilidade(api);
        return pedidos.find((pedido) => pedido.pedidoId === pedidoId && jaDiz(pedido, pode));
      },
    );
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
