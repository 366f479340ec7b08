import type { Escrita } from '@/core/data/escrita';
import { exclusao, existencia } from '@/core/data/mudanca';
import {
  fecharPedido,
  listarPedidosParaServir,
  type PedidoParaServir,
} from '@/features/team/equipe/dados';
import { entrada, type NaTela, novoPapel } from '@/features/team/equipe/gravar-pessoa';

export const fechamento = (onde: NaTela, pedido: PedidoParaServir) =>
  exclusao(
    existencia({
      ler: async () => (await listarPedidosParaServir(onde)).find(({ id }) => id === pedido.id),
      apagar: ({ id }) => fecharPedido(onde.api, id),
    }),
    pedido,
  );

/** Takes who has asked into the team, and closes the request: also of who is there by now. */
export function aceitarPedido(
  onde: NaTela,
  pedido: PedidoParaServir & { pessoaId: string },
): Escrita<unknown> {
  const entrar = entrada(onde, { ...pedido, id: pedido.pessoaId }, 'voluntario');
  const fechar = fechamento(onde, pedido);
  return {
    gravar: async () => {
      const { antes } = await entrar.gravar();
      // Who only takes part is on no schedule.
      if (antes) await novoPapel(onde, antes, { tipoVinculo: 'voluntario' }).gravar();
      return fechar.gravar();
    },
    // It is the last step.
    procurar: fechar.procurar,
  };
}
