/*
 * Gives leaders the figures of their ministry's schedules and repertoire over a chosen period, and
 * suggestions drawn on request up to a daily limit. Each route takes the ministry from doLider
 * first. A new suggestion is stored in church.sugestoes, and the reply is then built by the same
 * function that serves the reading route. Ratings change single items of a stored suggestion.
 */
import { randomUUID } from 'node:crypto';
import { setTimeout } from 'node:timers/promises';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import {
  type Env,
  lerCorpo,
  ministerioCom,
  recusar,
  SO_QUEM_LIDERA,
} from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { cultosServidos, metricasDasEscalas } from '@/local-church/metricas';
import { metricasDoRepertorio } from '@/local-church/metricas-do-repertorio';
import { PEDIDOS_POR_DIA, restantesHoje, sugerir } from '@/local-church/sugestoes';

/**
 * Query values arrive as text, so the choice is made among strings and then converted: '3' becomes
 * the number 3, while '2' is refused.
 */
const meses = z.enum(['1', '3', '6', '12']).transform(Number);
const Pedido = z.object({ meses, tipo: z.enum(['equipe', 'repertorio']) });
const Avaliacao = z.object({ util: z.boolean().nullable() });

const CULTOS_PARA_SUGERIR = 2;

/** What the numbers of a ministry's schedules tell its leaders. */
export function rotasDasMetricas(church: Church) {
  const doLider = (c: Context<Env>) => ministerioCom(church, c, 'pode_escrever', SO_QUEM_LIDERA).id;

  function lerPedido<S extends z.ZodType>(c: Context<Env>, forma: S): z.infer<S> {
    const lido = forma.safeParse(c.req.query());
    return lido.success ? lido.data : recusar(400, 'Escolha o período.');
  }

  function sugestoes(ministerioId: string, { meses, tipo }: z.infer<typeof Pedido>) {
    // The last matching row is the one shown, which makes it the latest as long as rows() keeps
    // the order of insertion.
    const atual = church.sugestoes
      .rows()
      .filter((s) => s.ministerio_id === ministerioId && s.meses === meses && s.tipo === tipo)
      .at(-1);
    const { ministerio_id: _, ...sugestao } = atual ?? { ministerio_id: '' };
    return {
      // Nobody learns anything from a ministry that has never served.
      disponivel: cultosServidos(church, ministerioId).length > 0,
      limite: PEDIDOS_POR_DIA,
      restantes_hoje: restantesHoje(church, ministerioId),
      sugestao: atual ? sugestao : null,
    };
  }

  return new Hono<Env>()
    .get('/escalas/metricas', (c) => {
      const id = doLider(c);
      return c.json(metricasDasEscalas(church, id, lerPedido(c, z.object({ meses })).meses));
    })

    .get('/escalas/metricas/repertorio', (c) => {
      const id = doLider(c);
      return c.json(metricasDoRepertorio(church, id, lerPedido(c, z.object({ meses })).meses));
    })

    .get('/escalas/sugestoes', (c) => c.json(sugestoes(doLider(c), lerPedido(c, Pedido))))

    .post('/escalas/sugestoes', async (c) => {
      const id = doLider(c);
      const pedido = lerPedido(c, Pedido);
      const { cultos } = metricasDasEscalas(church, id, pedido.meses);
      // One service in the period is refused with 422; two are enough.
      if (cultos < CULTOS_PARA_SUGERIR) {
        recusar(422, 'Poucos cultos neste período para sugerir algo. Escolha um período maior.');
      }
      const exigirResto = () => {
        if (restantesHoje(church, id) === 0) {
          recusar(429, 'Os pedidos de hoje acabaram. Amanhã dá para pedir de novo.');
        }
      };
      // Checked before the wait too, so a ministry with nothing left is refused at once.
      exigirResto();
      await setTimeout(church.sugestaoLeva);
      // Another leader may have asked meanwhile.
      exigirResto();
      // No await stands between the second check and this write, so no other request can run in
      // between. With one request left and two leaders asking together, both pass the first check,
      // but the later one to wake is refused.
      church.sugestoes.put({
        id: randomUUID(),
        ...sugerir(church, id, pedido.tipo, pedido.meses),
      });
      return c.json(sugestoes(id, pedido));
    })

    .put('/escalas/sugestoes/:sugestao/itens/:indice/avaliacao', async (c) => {
      const id = doLider(c);
      const { util } = await lerCorpo(c, Avaliacao);
      const sugestao = church.sugestoes.get(c.req.param('sugestao'));
      const indice = Number(c.req.param('indice'));
      // Covers a sugestao of another ministry, an unknown one and a bad position alike: text that
      // is not a number becomes NaN, which finds no item.
      if (sugestao?.ministerio_id !== id || !sugestao.itens[indice]) {
        return recusar(404, 'Esta sugestão não existe mais.');
      }
      // Builds a new list in which only the item at indice differs. A null util is stored like the
      // other values.
      const itens = sugestao.itens.map((item, n) => (n === indice ? { ...item, util } : item));
      church.sugestoes.change(sugestao.id, { itens });
      return c.body(null, 204);
    });
}
