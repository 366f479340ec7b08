/*
 * Serves the meetings that ministries publish: the list each member sees, single and repeated
 * meetings, edits, and confirmations. Members read through vistosPor, which applies the
 * visibility. Writing needs the right in the meeting's own ministry, which is known only from the
 * body or the stored meeting, so one of them is read before the check. New and edited meetings are
 * stored through guardar, which ties the site to the visibility, while confirmations change only
 * the list of person ids on the meeting.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import {
  dia,
  type Env,
  hora,
  lerCorpo,
  ministerioDe,
  recusar,
  texto,
} from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { permissoesDe } from '@/local-church/direitos';
import { por } from '@/local-church/ordem';
import type { Encontro } from '@/local-church/registros/agenda';
import type { Perfil } from '@/local-church/registros/pessoas';

/**
 * What a leader may edit. zod drops other keys, so an edit can neither move a meeting to another
 * ministry or series nor touch its confirmations.
 */
const Escrito = z.object({
  titulo: texto('Escreva o título.', 200),
  descricao: z.string().trim().nullable(),
  data: dia,
  hora: z.union([z.literal(''), hora]),
  local: z.string().trim(),
  maps_url: z
    .string()
    .regex(/^https?:\/\/\S+$/i, 'Cole um link que comece com https://')
    .nullable(),
  categoria: z.string(),
  vagas: z.int().min(1, 'Use um número a partir de 1.').nullable(),
  visibilidade: z.enum(['igreja', 'ministerio']),
  mostrar_no_site: z.boolean(),
  cancelado: z.boolean(),
});
const Novo = Escrito.extend({ ministerio_id: z.string() });
/**
 * The modelo must carry a data like any new meeting, but each entry of datas takes its place.
 */
const Serie = z.object({ modelo: Novo, datas: z.array(dia).min(1).max(100) });

/** The meetings that the ministries publish, and who says that he or she will come. */
export function rotasDosEncontros(church: Church) {
  // Cancelled meetings stay in the list; visibility alone decides.
  function vistosPor(perfil: Perfil): Encontro[] {
    const meus = new Set(permissoesDe(church, perfil).map((p) => p.ministerio_id));
    return church.encontros
      .rows()
      .filter((e) => e.visibilidade === 'igreja' || meus.has(e.ministerio_id));
  }

  function naRede(encontro: Encontro) {
    const ministerio = church.ministerios.get(encontro.ministerio_id);
    return {
      ...encontro,
      ministerio_nome: ministerio?.nome ?? null,
      ministerio_cor: ministerio?.cor ?? null,
    };
  }

  // A meeting for the ministry alone doesn't go on the site. Narrowing the visibility therefore
  // switches mostrar_no_site off in the stored row, and widening it again doesn't switch it back
  // on.
  const guardar = (encontro: Encontro) =>
    church.encontros.put({
      ...encontro,
      mostrar_no_site: encontro.visibilidade === 'igreja' && encontro.mostrar_no_site,
    });

  const criar = (novo: z.infer<typeof Novo>, serie_id: string | null = null) =>
    guardar({ ...novo, id: randomUUID(), serie_id, confirmadas_pessoa_ids: [] });

  /** The meeting of the address, for who leads its ministry. */
  function encontroDo(c: Context<Env>): Encontro {
    const encontro =
      church.encontros.get(c.req.param('encontro') ?? '') ??
      recusar(404, 'Este encontro não existe mais.');
    ministerioDe(church, c, encontro.ministerio_id, 'pode_escrever');
    return encontro;
  }

  return new Hono<Env>()
    .get('/eventos-ministerio', (c) =>
      c.json(
        vistosPor(c.get('perfil'))
          .sort(por(({ data, hora }) => `${data} ${hora}`))
          .map(naRede),
      ),
    )

    .post('/eventos-ministerio', async (c) => {
      const novo = await lerCorpo(c, Novo);
      ministerioDe(church, c, novo.ministerio_id, 'pode_escrever');
      return c.json(naRede(criar(novo)));
    })

    .post('/eventos-ministerio/serie', async (c) => {
      const { modelo, datas } = await lerCorpo(c, Serie);
      ministerioDe(church, c, modelo.ministerio_id, 'pode_escrever');
      const serieId = randomUUID();
      const criados: Encontro[] = [];
      const pulados: { data: string; motivo: string }[] = [];
      // The rows are read anew for each date, so a date sent twice finds the meeting just created:
      // 05-05, 05-12 and 05-05 again create two and skip one.
      for (const data of datas) {
        const repetido = church.encontros
          .rows()
          .some(
            (e) =>
              e.ministerio_id === modelo.ministerio_id &&
              e.data === data &&
              e.titulo === modelo.titulo,
          );
        if (repetido) pulados.push({ data, motivo: 'já existe' });
        else criados.push(criar({ ...modelo, data }, serieId));
      }
      // With every date skipped no meeting carries the new id, so there is no series to name.
      return c.json({ serie_id: criados.length ? serieId : null, criados, pulados });
    })

    .delete('/eventos-ministerio/serie/:serie', (c) => {
      // A series has no row of its own; it is just the serie_id that its meetings share.
      const daSerie = church.encontros
        .rows()
        .filter(({ serie_id }) => serie_id === c.req.param('serie'));
      const [primeiro] = daSerie;
      if (!primeiro) return recusar(404, 'Esta repetição não existe mais.');
      // Checking the first meeting covers the rest: a series is created for one ministry, and
      // edits can't change it.
      ministerioDe(church, c, primeiro.ministerio_id, 'pode_escrever');
      const desde = c.req.query('a_partir_de') ?? '';
      // The day given is included: from 2024-05-12 on, the meetings of 05-12 and 05-19 go and that
      // of 05-05 stays.
      for (const { id, data } of daSerie) if (data >= desde) church.encontros.delete(id);
      return c.body(null, 204);
    })

    .patch('/eventos-ministerio/:encontro', async (c) => {
      const mudanca = await lerCorpo(c, Escrito.partial());
      // The edit is laid over the stored meeting, so id, series and confirmations survive. It goes
      // through guardar and not change because the site rule needs the merged visibility.
      return c.json(naRede(guardar({ ...encontroDo(c), ...mudanca })));
    })

    .delete('/eventos-ministerio/:encontro', (c) => {
      church.encontros.delete(encontroDo(c).id);
      return c.body(null, 204);
    })

    .put('/eventos-ministerio/:encontro/minha-confirmacao', async (c) => {
      const perfil = c.get('perfil');
      // Read before the meeting is looked up, so no await falls between counting the places and
      // taking one; otherwise two requests could both see the last place free.
      const { confirmada } = await lerCorpo(c, z.object({ confirmada: z.boolean() }));
      const encontro =
        vistosPor(perfil).find(({ id }) => id === c.req.param('encontro')) ??
        recusar(404, 'Este encontro não está mais disponível.');
      // Seeing a meeting open to the church isn't enough to confirm; its ministry must also grant
      // area_do_membro.
      ministerioDe(church, c, encontro.ministerio_id, 'area_do_membro');
      const { cancelado, vagas, confirmadas_pessoa_ids: confirmadas } = encontro;
      // Taking back a confirmation stays possible after the meeting is cancelled.
      if (confirmada && cancelado) recusar(403, 'Este encontro foi cancelado.');
      // Nothing to change. This comes before the count of places, so someone already confirmed in
      // a full meeting isn't told that it is full.
      if (confirmadas.includes(perfil.pessoa_id) === confirmada) return c.body(null, 204);
      // A null vagas sets no limit. With 10 places, the tenth person passes with 9 confirmed and
      // the eleventh is refused.
      if (confirmada && vagas && confirmadas.length >= vagas) {
        recusar(409, 'Este encontro já está lotado.');
      }
      church.encontros.change(encontro.id, {
        confirmadas_pessoa_ids: confirmada
          ? [...confirmadas, perfil.pessoa_id]
          : confirmadas.filter((id) => id !== perfil.pessoa_id),
      });
      return c.body(null, 204);
    });
}
