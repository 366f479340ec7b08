import { lerEquipe } from '@/core/data/equipe';
import { type Escrita, escritaDeMudanca } from '@/core/data/escrita';
import {
  fecharPedido,
  listarPedidosParaServir,
  type Onde,
  type PedidoParaServir,
} from '@/features/team/equipe/dados';
import { entrada } from '@/features/team/equipe/mudancas';

const fechado = async (onde: Onde, { id }: PedidoParaServir) =>
  (await listarPedidosParaServir(onde)).every((pedido) => pedido.id !== id);

export const fechamento = (onde: Onde, pedido: PedidoParaServir): Escrita<true> =>
  escritaDeMudanca<true>(
    async () => {
      await fecharPedido(onde.api, pedido.id);
      return true;
    },
    () => fechado(onde, pedido),
  );

/** Takes who has asked into the team, and closes the request: also of who is there by now. */
export const aceitarPedido = (
  onde: Onde,
  pedido: PedidoParaServir & { pessoaId: string },
): Escrita<true> => ({
  gravar: async () => {
    await entrada(onde, pedido.pessoaId, 'voluntario').gravar();
    return fechamento(onde, pedido).gravar();
  },
  procurar: async () => {
    const equipe = await lerEquipe(onde.api, onde.ministerioId);
    const entrou = equipe.some(({ id }) => id === pedido.pessoaId);
    return entrou && (await fechado(onde, pedido)) ? true : undefined;
  },
  encerrar: () => {},
});
