/*
 * Keeps the studies of the ministries and each member's finished lessons. Reading the list takes
 * an approved profile, marking a lesson takes the member's area of the study's ministry, and
 * changing a study takes the right to write there. Progress lives in records of its own, tied to
 * study and person, so deleting a study has to clear them as well.
 */
import { randomUUID } from 'node:crypto';
import { type Context, Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, lerCorpo, ministerioDe, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { aprovado } from '@/local-church/direitos';
import { type Estudo, progressoId } from '@/local-church/registros/convivencia';

const Novo = z.object({
  ministerio_id: z.string(),
  titulo: texto('Dê um título ao estudo.', 200),
  ano: z.int().min(1900).max(2999),
  capa: z.string().max(500).nullable(),
});

const Passo = z.object({ licao_id: z.string(), concluida: z.boolean() });

/** The studies of all groups, and how far each member has come. */
export function rotasDosEstudos(church: Church) {
  const estudoDo = (c: Context<Env>): Estudo =>
    church.estudos.get(c.req.param('estudo') ?? '') ?? recusar(404, 'Este estudo não existe mais.');

  /** The study of the address, for who leads its ministry. */
  function estudoParaEscrever(c: Context<Env>): Estudo {
    const estudo = estudoDo(c);
    // Called for its refusal; the ministry it returns is not needed.
    ministerioDe(church, c, estudo.ministerio_id, 'pode_escrever');
    return estudo;
  }

  return new Hono<Env>()
    .get('/estudos', (c) => {
      if (!aprovado(c.get('perfil'))) recusar(403, 'Seu cadastro ainda aguarda aprovação.');
      // Newest year first.
      return c.json(church.estudos.rows().sort((a, b) => b.ano - a.ano));
    })

    .get('/progressos-estudo', (c) => {
      const { pessoa_id } = c.get('perfil');
      return c.json(church.progressos.rows().filter((p) => p.pessoa_id === pessoa_id));
    })

    .put('/estudos/:estudo/meu-progresso', async (c) => {
      const { id, ministerio_id, licoes } = estudoDo(c);
      ministerioDe(church, c, ministerio_id, 'area_do_membro');
      const { licao_id, concluida } = await lerCorpo(c, Passo);
      if (!licoes.some((licao) => licao.id === licao_id)) {
        recusar(404, 'Esta lição não existe mais.');
      }
      const { pessoa_id } = c.get('perfil');
      // The id is derived from study and person, so each pair has one record and the put below
      // replaces it.
      const registro = progressoId(id, pessoa_id);
      const antes = church.progressos.get(registro)?.licoes_concluidas ?? [];
      // Taking the lesson out first keeps it from being listed twice. From [a, b], finishing a
      // again gives [b, a], and undoing it gives [b].
      const outras = antes.filter((licao) => licao !== licao_id);
      return c.json(
        church.progressos.put({
          id: registro,
          pessoa_id,
          estudo_id: id,
          licoes_concluidas: concluida ? [...outras, licao_id] : outras,
        }),
      );
    })

    .post('/estudos', async (c) => {
      const novo = await lerCorpo(c, Novo);
      ministerioDe(church, c, novo.ministerio_id, 'pode_escrever');
      const vazio = { atual: false, devocional: null, licoes: [], materiais: [] };
      // A new study starts without lessons and not as the current one; set-atual is the step that
      // makes it so.
      return c.json(church.estudos.put({ ...novo, ...vazio, id: randomUUID() }));
    })

    .post('/estudos/:estudo/set-atual', (c) => {
      const { id, ministerio_id } = estudoParaEscrever(c);
      // Leaves one current study in the ministry and writes only the rows that differ. With A
      // current and B chosen, A turns false, B turns true, and a third study is not touched.
      for (const estudo of church.estudos.rows()) {
        if (estudo.ministerio_id === ministerio_id && estudo.atual !== (estudo.id === id)) {
          church.estudos.change(estudo.id, { atual: estudo.id === id });
        }
      }
      return c.body(null, 204);
    })

    .patch('/estudos/:estudo', async (c) => {
      const { id } = estudoParaEscrever(c);
      // Only false is accepted. Turning a study on must go through set-atual, which also turns the
      // others off.
      church.estudos.change(id, await lerCorpo(c, z.object({ atual: z.literal(false) })));
      return c.body(null, 204);
    })

    .delete('/estudos/:estudo', (c) => {
      const { id } = estudoParaEscrever(c);
      church.estudos.delete(id);
      // Progress points to the study by id and would otherwise stay behind without one.
      for (const progresso of church.progressos.rows()) {
        if (progresso.estudo_id === id) church.progressos.delete(progresso.id);
      }
      return c.body(null, 204);
    });
}
