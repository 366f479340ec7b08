import { Hono } from 'hono';
import { z } from 'zod/v4';
import { lerCorpo } from '@/local-church/api/request';

const Credenciais = z.object({
  username: z.string().min(1).max(254),
  api_key: z.string().regex(/^[0-9a-f]{40}$/i),
  id: z.int(),
});

/** What an installed app says on its own, with or without somebody signed in. */
export const rotasDoAppInstalado = new Hono()
  /** Reports are for whoever watches the server's log; nothing is kept. */
  .post('/telemetry/client-errors', (c) => c.body(null, 204))

  /** This church never used the earlier platform, so nobody has an account to bring over. */
  .post('/auth/quorvane-troca', async (c) => {
    await lerCorpo(c, Credenciais);
    c.header('X-Quorvane-Exchange-Outcome', 'denied');
    return c.json({ detail: 'Esta conta não foi encontrada. Entre com seu e-mail.' }, 401);
  });
