/*
 * Reads and sets a person's wish to serve together with their spouse. The wish is a flag on each
 * person's own record, so the answer puts both flags side by side and a write touches only that of
 * whoever asks.
 */
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, lerCorpo, recusar } from '@/local-church/api/request';
import { conjugeDe } from '@/local-church/casal';
import type { Church } from '@/local-church/church';

/** Each of a couple can ask that both serve at the same service or neither does. */
export function rotasDoCasal(church: Church) {
  // Without a record or a spouse the flags fall back to false and the spouse's fields to null.
  function preferencia(pessoaId: string) {
    const pessoa = church.pessoas.get(pessoaId);
    const conjuge = pessoa && conjugeDe(church, pessoa);
    return {
      ativo: pessoa?.serve_com_conjuge ?? false,
      conjuge_pediu: conjuge?.serve_com_conjuge ?? false,
      conjuge_id: conjuge?.id ?? null,
      conjuge_nome: conjuge?.nome ?? null,
    };
  }

  return new Hono<Env>()
    .get('/me/servir-junto', (c) => c.json(preferencia(c.get('perfil').pessoa_id)))

    .put('/me/servir-junto', async (c) => {
      const { pessoa_id } = c.get('perfil');
      const { ativo } = await lerCorpo(c, z.object({ ativo: z.boolean() }));
      // A spouse is required for switching the wish off as well as on.
      if (!preferencia(pessoa_id).conjuge_id) {
        recusar(409, 'Não há cônjuge na sua ficha. Fale com a secretaria.');
      }
      church.pessoas.change(pessoa_id, { serve_com_conjuge: ativo });
      return c.json(preferencia(pessoa_id));
    });
}
