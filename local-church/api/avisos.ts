/*
 * Lets the leaders of a ministry list, publish, edit and delete its notices. Every write first
 * asks ministerioDe for the right to write in the notice's ministry: a new notice names it in the
 * body, while an existing one is found by avisoDo, which takes it from the stored record.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { dia, type Env, lerCorpo, ministerioDe, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { permissoesDe } from '@/local-church/direitos';
import { por } from '@/local-church/ordem';
import type { Aviso } from '@/local-church/registros/ministerios';

/**
 * Either day may be null, which leaves that side open. Equal days pass, so a notice can last a
 * single day.
 */
const Escrito = z
  .object({
    titulo: texto('Escreva o título do aviso.', 80),
    corpo: z.string().trim().max(280, 'Use até 280 letras.'),
    ativo: z.boolean(),
    inicio_em: dia.nullable(),
    fim_em: dia.nullable(),
  })
  .refine(
    ({ inicio_em, fim_em }) => !inicio_em || !fim_em || inicio_em <= fim_em,
    'O fim não pode vir antes do começo.',
  );

const Novo = Escrito.and(
  z.object({
    ministerio_id: z.string(),
    /** A deleted notice comes back as it was. */
    id: z.string().min(1).optional(),
    criado_em: z.string().optional(),
    autor_id: z.string().optional(),
  }),
);

export function rotasDosAvisos(church: Church) {
  /** The notice of the address, for who leads its ministry. Those of the whole church stay as they are. */
  function avisoDo(c: Context<Env>): Aviso {
    const aviso = church.avisos.get(c.req.param('aviso') ?? '');
    // A notice without a ministry belongs to the whole church and gets the same 404 as a missing
    // one, so it can't be edited or deleted here.
    if (!aviso?.ministerio_id) return recusar(404, 'Este aviso não existe mais.');
    ministerioDe(church, c, aviso.ministerio_id, 'pode_escrever');
    return aviso;
  }

  return (
    new Hono<Env>()
      /** Scheduled, ended and switched-off notices too: the leaders see when each one is on air. */
      .get('/avisos', (c) => {
        const meus = permissoesDe(church, c.get('perfil')).map((p) => p.ministerio_id);
        return c.json(
          church.avisos
            .rows()
            .filter(({ ministerio_id }) => ministerio_id && meus.includes(ministerio_id))
            .sort(por(({ criado_em }) => criado_em))
            .reverse(),
        );
      })

      .post('/avisos', async (c) => {
        const novo = await lerCorpo(c, Novo);
        ministerioDe(church, c, novo.ministerio_id, 'pode_escrever');
        // Without this check, bringing back a notice that is still there would overwrite it.
        if (novo.id && church.avisos.get(novo.id)) recusar(409, 'Este aviso já está publicado.');
        // The defaults come before the spread, so a restored notice keeps the id, date and author
        // it brings, and a new one gets fresh values.
        return c.json(
          church.avisos.put({
            id: randomUUID(),
            criado_em: church.now().toISOString(),
            autor_id: c.get('perfil').id,
            ...novo,
          }),
        );
      })

      .put('/avisos/:aviso', async (c) => {
        // The right is checked before the body is read. Escrito has no ministry, author or
        // creation date, so an edit can't move a notice to another ministry.
        const { id } = avisoDo(c);
        church.avisos.change(id, await lerCorpo(c, Escrito));
        return c.body(null, 204);
      })

      .delete('/avisos/:aviso', (c) => {
        church.avisos.delete(avisoDo(c).id);
        return c.body(null, 204);
      })
  );
}
