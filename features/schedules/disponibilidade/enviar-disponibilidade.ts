import { isPassing } from '@/core/api/errors';
import { readNow } from '@/core/data/data-cache';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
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

/** All answers to one request, which is given as the church has it from then on, if it says so. */
export function respostasDoMes(
  { api, cache, scope }: MemberResources,
  pedidoId: string,
  pode: readonly string[],
): Escrita<{ agora?: PedidoDeDisponibilidade }> {
  const queryKey = disponibilidadeKeys.mine(scope);
  const procurar = async () => {
    const pedidos = await readNow(cache, disponibilidadeOptions(api, scope));
    return pedidos.find((pedido) => pedido.pedidoId === pedidoId && jaDiz(pedido, pode));
  };
  const enviar = async () => {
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
  };
  return {
    gravar: async () => {
      try {
        return { agora: await enviar() };
      } catch (error) {
        // Refused: the request isn't what the member sees any more, such as one that has closed.
        if (!isPassing(error)) cache.invalidateQueries({ queryKey, exact: true });
        throw error;
      }
    },
    procurar: async () => {
      const agora = await procurar();
      return agora && { agora };
    },
  };
}
