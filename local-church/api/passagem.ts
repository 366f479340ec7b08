import { randomBytes, randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, lerCorpo } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';

const MINUTO_MS = 60_000;
/** Long enough to install the app from the store. */
const PASSAGEM_MS = 30 * MINUTO_MS;

/** 43 characters that fit into any address. */
const segredo = () => randomBytes(32).toString('base64url');

/** Who is signed in takes the sign-in along to another installation of the app. */
export const rotasDaPassagem = (church: Church) =>
  new Hono<Env>()
    .post('/auth/handoff', (c) => {
      const { id } = church.passagens.put({
        id: `h1_${segredo()}`,
        conta_id: c.get('perfil').id,
        vale_ate: new Date(church.now().getTime() + PASSAGEM_MS),
      });
      return c.json({ token: id });
    })

    /** What a phone does with it is between its two installations; nothing here takes it back. */
    .post('/auth/handoff/concessao', (c) => c.json({ concessao: `c1_${segredo()}` }));

/** The other installation has nobody signed in yet. */
export const rotasDaChegada = (church: Church) =>
  new Hono().post('/auth/handoff/troca', async (c) => {
    const { token } = await lerCorpo(c, z.object({ token: z.string() }));
    const passagem = church.passagens.get(token);
    church.passagens.delete(token);
    if (!passagem || passagem.vale_ate <= church.now() || !church.contas.has(passagem.conta_id)) {
      c.header('X-Handoff-Outcome', 'denied');
      return c.json({ detail: 'Esta passagem não vale mais. Entre com seu e-mail.' }, 401);
    }
    const { id } = church.bilhetes.put({
      id: randomUUID(),
      conta_id: passagem.conta_id,
      vale_ate: new Date(church.now().getTime() + MINUTO_MS),
    });
    return c.json({ ticket: id });
  });
