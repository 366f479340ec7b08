/*
 * Keeps which profile each device token belongs to.
 */
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, lerCorpo } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';

const Registro = z.object({
  token: z.string().min(1),
  plataforma: z.enum(['android', 'ios']),
  app_versao: z.string().nullable(),
});

export const rotasDosDispositivos = (church: Church) =>
  new Hono<Env>()
    .post('/me/dispositivos', async (c) => {
      const { token, ...aparelho } = await lerCorpo(c, Registro);
      // The token is the row's id, so registering it again under another account moves the device
      // to that profile.
      church.dispositivos.put({ ...aparelho, id: token, perfil_id: c.get('perfil').id });
      return c.body(null, 204);
    })

    .delete('/me/dispositivos/:token', (c) => {
      const aparelho = church.dispositivos.get(c.req.param('token'));
      // Only the owner's token is deleted; an unknown one or someone else's changes nothing and
      // still gets 204.
      if (aparelho?.perfil_id === c.get('perfil').id) church.dispositivos.delete(aparelho.id);
      return c.body(null, 204);
    });
