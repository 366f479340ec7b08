/*
 * Shows a person the requests to serve in those ministries where he or she has pode_escrever, and
 * lets him or her delete one under the same right.
 */
import { Hono } from 'hono';
import { type Env, ministerioDe, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { permissoesDe } from '@/local-church/direitos';

/** One list for all ministries: each leader finds those who want to serve in his or hers. */
export const rotasDosPedidosParaServir = (church: Church) =>
  new Hono<Env>()
    .get('/voluntarias-interesse', (c) => {
      const lidera = permissoesDe(church, c.get('perfil'))
        .filter((permissoes) => permissoes.pode_escrever)
        .map((permissoes) => permissoes.ministerio_id);
      return c.json(
        church.pedidosParaServir
          .rows()
          .filter(({ ministerio_id }) => lidera.includes(ministerio_id)),
      );
    })

    .delete('/voluntarias-interesse/:pedido', (c) => {
      const pedido =
        church.pedidosParaServir.get(c.req.param('pedido')) ??
        recusar(404, 'Este pedido não existe mais.');
      // The address names only the request, so the ministry comes from the stored row. That is why
      // the request is looked up before the right can be checked.
      ministerioDe(church, c, pedido.ministerio_id, 'pode_escrever');
      church.pedidosParaServir.delete(pedido.id);
      return c.body(null, 204);
    });
