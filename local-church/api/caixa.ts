/*
 * Shows a ministry's book for one month and takes new entries, reversals and receipts. Every route
 * asks for the 'financeiro' right, and those that name an entry also check that it belongs to that
 * ministry. No route here deletes an entry or takes a new amount for one: a mistake is answered by
 * an estorno, and only the receipt can be replaced directly.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod/v4';
import { categoria, comprovanteEm, pagamento } from '@/local-church/api/dinheiro';
import { type Env, lerCorpo, mes, ministerioCom, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { saldoDe, somaDo } from '@/local-church/financas';
import {
  estornar,
  extrato,
  lancar,
  linhaDoLancamento,
  livroDo,
  mesAtual,
} from '@/local-church/livro';
import type { Lancamento } from '@/local-church/registros/financeiro';

const descricao = texto('Escreva o que foi.', 140);

/**
 * The tipo picks the shape: a 'saida' must carry a categoria, while one sent along with an
 * 'entrada' is dropped in parsing.
 */
const Novo = z.discriminatedUnion('tipo', [
  z.object({ tipo: z.literal('entrada'), ...pagamento, descricao }),
  z.object({ tipo: z.literal('saida'), ...pagamento, descricao, categoria }),
]);

const Estorno = z.object({ motivo: texto('Diga por que está sendo estornado.', 200) });
/**
 * Null is accepted, but leaving the key out is refused.
 */
const Comprovante = z.object({ comprovante: z.string().nullable() });

/** A ministry's cash book, month by month. */
export function rotasDoCaixa(church: Church) {
  // An entry of another ministry gets the same 404 as one that does not exist. The right is
  // checked before the entry is looked up.
  function lancamentoDo(c: Context<Env>): Lancamento {
    const { id } = ministerioCom(church, c, 'financeiro');
    const lancamento = church.lancamentos.get(c.req.param('lancamento') ?? '');
    return lancamento?.ministerio_id === id
      ? lancamento
      : recusar(404, 'Este lançamento não existe.');
  }

  return new Hono<Env>()
    .get('/', (c) => {
      const livro = livroDo(church, ministerioCom(church, c, 'financeiro').id);
      // Without a mes the current month is taken. A malformed one leaves data undefined and is
      // refused below.
      const pedido = mes.safeParse(c.req.query('mes') ?? mesAtual(church)).data;
      if (!pedido) return recusar(400, 'Informe um mês válido.');
      // A month is the beginning of its days: '2024-03' takes in '2024-03-15'. The balance is
      // still reckoned from the whole book; only the two sums and the list are cut to the month.
      const doMes = livro.filter(({ data }) => data.startsWith(pedido));
      return c.json({
        saldo_centavos: saldoDe(livro),
        entradas_do_mes_centavos: somaDo('entrada', doMes),
        saidas_do_mes_centavos: somaDo('saida', doMes),
        mes: pedido,
        lancamentos: extrato(church, doMes),
      });
    })

    .post('/lancamentos', async (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      const novo = await lerCorpo(c, Novo, 422);
      // The last three keys follow the spread, so ministry and author come from the request's
      // context, whatever the body holds.
      const lancamento = lancar(church, {
        ...novo,
        comprovante: comprovanteEm(church, novo.comprovante),
        ministerio_id: id,
        criado_por: c.get('perfil').pessoa_id,
      });
      return c.json(linhaDoLancamento(church, lancamento));
    })

    .post('/lancamentos/:lancamento/estorno', async (c) => {
      const errado = lancamentoDo(c);
      const { motivo } = await lerCorpo(c, Estorno, 422);
      // Together the two checks keep reversals one step deep: an estorno cannot itself be
      // reversed, and an entry that carries estornado_por cannot be reversed again.
      if (errado.estorno_de) recusar(409, 'Um estorno não se estorna. Lance de novo.');
      if (errado.estornado_por) recusar(409, 'Este lançamento já foi estornado.');
      const criado_por = c.get('perfil').pessoa_id;
      return c.json(linhaDoLancamento(church, estornar(church, errado, { motivo, criado_por })));
    })

    .put('/lancamentos/:lancamento/comprovante', async (c) => {
      const { id } = lancamentoDo(c);
      const { comprovante } = await lerCorpo(c, Comprovante, 422);
      church.lancamentos.change(id, { comprovante: comprovanteEm(church, comprovante) });
      return c.body(null, 204);
    });
}
