import { isPassing } from '@/core/api/errors';
import { readNow } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import {
  disponibilidadeKeys,
  disponibilidadeOptions,
  responderDisponibilidade,
} from '@/features/schedules/disponibilidade/availability-data';
import {
  jaDiz,
  type PedidoDeDisponibilidade,
} from '@/features/schedules/disponibilidade/pedido-de-disponibilidade';
import type { MemberResources } from '@/session/member-watcher';

/** The request as the church has it, if it holds these answers. Wherever it shows, it is shown so. */
export async function procurarRespostas(
  { api, cache, scope }: MemberResources,
  pedidoId: string,
  pode: readonly string[],
): Promise<PedidoDeDisponibilidade | undefined> {
  const pedidos = await readNow(cache, disponibilidadeOptions(api, scope));
  return pedidos.find((pedido) => pedido.pedidoId === pedidoId && jaDiz(pedido, pode));
}

/** Sends all answers to one request, and gives it as the church has it from then on. */
export async function enviarDisponibilidade(
  resources: MemberResources,
  pedidoId: string,
  pode: readonly string[],
): Promise<PedidoDeDisponibilidade | undefined> {
  const { api, cache, scope } = resources;
  const queryKey = disponibilidadeKeys.mine(scope);
  const procurar = () => procurarRespostas(resources, pedidoId, pode);
  try {
    const novo = await gravarConferindo(
      () => responderDisponibilidade(api, pedidoId, pode),
      procurar,
    );
    // A read that began before would bring the old answers back.
    await cache.cancelQueries({ queryKey, exact: true });
    if (!novo) return await procurar().catch(() => undefined);
    cache.setQueryData<PedidoDeDisponibilidade[]>(queryKey, (pedidos) =>
      pedidos?.map((pedido) => (pedido.pedidoId === pedidoId ? novo : pedido)),
    );
    return novo;
  } catch (error) {
    // Refused: the request isn't what the member sees any more, such as one that has closed.
    if (!isPassing(error)) cache.invalidateQueries({ queryKey, exact: true });
    throw error;
  }
}
