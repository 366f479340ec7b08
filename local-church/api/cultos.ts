/*
 * Serves what a ministry's team sees and edits around a service: summaries for the list, the whole
 * service, and reusable templates for the running order. Each handler first resolves the ministry
 * together with the right it needs, then looks for the schedule or template within it. Both edits
 * of a service go through mudar, which stores one list and answers with the service rebuilt by
 * culto. Chat data depends on the reader, so the profile travels along to the functions that build
 * the answers.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import {
  dia,
  type Env,
  escalaDo,
  lerCorpo,
  ministerioCom,
  recusar,
  texto,
} from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import {
  type Canal,
  canaisDaEscala,
  canalDaEscala,
  escalasComConversa,
  naoLidas,
  ultimaMensagem,
} from '@/local-church/conversas';
import { permissoesNo } from '@/local-church/direitos';
import { escalasPublicadas, horarioDa } from '@/local-church/escalas';
import type { Escala, ModeloDeRoteiro } from '@/local-church/registros/escalas';
import type { Ministerio } from '@/local-church/registros/ministerios';
import type { Perfil } from '@/local-church/registros/pessoas';

/**
 * A duration may be zero but not negative, and null when none is set. Unlike the song list,
 * musica_id is not looked up here.
 */
const Momento = z.object({
  /** Made by the phone, so that a moment keeps its id while it is moved about. */
  id: z.string().min(1),
  titulo: z.string().trim(),
  responsavel: z.string().trim().nullable(),
  duracao_segundos: z.number().nonnegative().nullable(),
  musica_id: z.string().nullable(),
});

/**
 * A template holds the same moments as a service, ids included.
 */
const Modelo = z.object({ nome: texto('Dê um nome ao modelo.', 60), itens: z.array(Momento) });

/**
 * The song schemas are built in here because their check has to read this church's repertoire,
 * which it does at each parse.
 */
export function rotasDosCultos(church: Church) {
  // Songs that have gone to the trash since may stay in a service that had them.
  const musica_id = z
    .string()
    .refine((id) => church.musicas.get(id), 'Uma das músicas não está mais no repertório.');
  // Only the song is looked up; versao_id is stored as sent, and resumo copes with one that
  // matches no version.
  const Musicas = z.object({
    musicas: z.array(
      z.object({
        musica_id,
        versao_id: z.string(),
        tom: z.string().trim().nullable(),
        observacao: z.string().trim().nullable(),
      }),
    ),
  });
  const Roteiro = z.object({ roteiro: z.array(Momento) });

  const novasEm = (canais: Canal[], perfil: Perfil) =>
    canais.reduce((soma, canal) => soma + naoLidas(church, perfil, canal), 0);

  function culto(ministerio: Ministerio, escala: Escala, perfil: Perfil) {
    const horario = horarioDa(church, escala);
    // The comparison is by identity: it holds only while both helpers hand out the very same
    // stored object. With a copy, conversa would turn null for everyone.
    const canal = escalasComConversa(church, ministerio, perfil).some((e) => e.escala === escala)
      ? canalDaEscala(church, escala)
      : null;
    // Readers without the right to write get this answer too, with pode_editar false. The unread
    // count adds up the channels of canaisDaEscala, while ultima looks at canal alone.
    return {
      escala_id: escala.id,
      nome: horario.titulo,
      data: horario.data,
      hora_inicio: horario.hora_inicio,
      local: horario.local,
      status: escala.status,
      musicas: escala.musicas,
      roteiro: escala.roteiro,
      pode_editar: permissoesNo(church, ministerio, perfil).pode_escrever,
      so_do_ministerio: escala.quando.evento_id === null,
      pedir_confirmacao: escala.pedir_confirmacao,
      observacoes: escala.observacoes,
      conversa: canal && {
        nao_lidas: novasEm(canaisDaEscala(church, escala), perfil),
        ultima: ultimaMensagem(church, canal),
      },
    };
  }

  // Each schema has a single key, so saving the songs leaves the running order alone and the other
  // way round. The list sent replaces the stored one whole; an empty list clears it.
  async function mudar(c: Context<Env>, forma: typeof Musicas | typeof Roteiro) {
    const ministerio = ministerioCom(church, c, 'pode_escrever');
    const { id } = escalaDo(church, c, ministerio);
    church.escalas.change(id, await lerCorpo(c, forma));
    // The schedule is fetched a second time because the answer must show what change has just
    // stored.
    return c.json(culto(ministerio, escalaDo(church, c, ministerio), c.get('perfil')));
  }

  function resumo(escala: Escala, canais: Canal[], perfil: Perfil) {
    // A song that can't be found any more drops out of the count, the time and the list alike. A
    // song whose version can't be found stays and adds no time.
    const musicas = escala.musicas.flatMap(({ musica_id, versao_id }) => {
      const musica = church.musicas.get(musica_id);
      return musica ? [{ musica, versao: musica.versoes.find((v) => v.id === versao_id) }] : [];
    });
    // Songs of 240 and 200 seconds plus one without a known version give 3 songs and 440 seconds.
    // A total of 0 goes out as null, so an unknown length doesn't pass for a length of zero.
    return {
      escala_id: escala.id,
      musicas: musicas.length,
      duracao_segundos:
        musicas.reduce((soma, { versao }) => soma + (versao?.duracao_segundos ?? 0), 0) || null,
      pode_conversar: canais.length > 0,
      nao_lidas: novasEm(canais, perfil),
      lista_de_musicas: musicas.map(({ musica: { id, titulo } }) => ({ musica_id: id, titulo })),
    };
  }

  const modeloNaRede = ({ id, nome, itens }: ModeloDeRoteiro) => ({ id, nome, itens });

  // A template of another ministry gets the same 404 as one that doesn't exist, so the right to
  // write in one ministry doesn't reach the templates of another.
  function modeloDe(ministerioId: string, id: string): ModeloDeRoteiro {
    const modelo = church.modelosDeRoteiro.get(id);
    return modelo?.ministerio_id === ministerioId
      ? modelo
      : recusar(404, 'Este modelo não existe mais.');
  }

  return new Hono<Env>()
    .get('/escalas/resumos', (c) => {
      const ministerio = ministerioCom(church, c, 'recursos');
      const perfil = c.get('perfil');
      // A blank de counts as absent and is passed on as undefined; anything else must be a valid
      // day.
      const de = dia.optional().safeParse(c.req.query('de') || undefined);
      if (!de.success) return recusar(400, 'Informe um dia válido.');
      // Unwrapped to bare schedules because includes below compares by identity. A schedule not in
      // this list gets no channels, hence pode_conversar false and nao_lidas 0.
      const comConversa = escalasComConversa(church, ministerio, perfil).map((e) => e.escala);
      return c.json(
        escalasPublicadas(church, ministerio.id, de.data).map(({ escala }) =>
          resumo(
            escala,
            comConversa.includes(escala) ? canaisDaEscala(church, escala) : [],
            perfil,
          ),
        ),
      );
    })

    .get('/escalas/:escala/culto', (c) => {
      const ministerio = ministerioCom(
        church,
        c,
        'recursos',
        'Só a equipe deste ministério vê o culto.',
      );
      return c.json(culto(ministerio, escalaDo(church, c, ministerio), c.get('perfil')));
    })

    .put('/escalas/:escala/musicas', (c) => mudar(c, Musicas))

    .put('/escalas/:escala/roteiro', (c) => mudar(c, Roteiro))

    .get('/modelos-de-roteiro', (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      const modelos = church.modelosDeRoteiro.rows().filter((m) => m.ministerio_id === id);
      return c.json(modelos.map(modeloNaRede));
    })

    .post('/modelos-de-roteiro', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      // The ministry is the one whose right was just checked; the body has no say in it.
      const modelo = { ...(await lerCorpo(c, Modelo)), id: randomUUID(), ministerio_id: id };
      return c.json(modeloNaRede(church.modelosDeRoteiro.put(modelo)));
    })

    .put('/modelos-de-roteiro/:modelo', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      // The stored template is spread first, so its id and ministerio_id survive and put replaces
      // the same row, while name and items come from the body.
      const modelo = { ...modeloDe(id, c.req.param('modelo')), ...(await lerCorpo(c, Modelo)) };
      return c.json(modeloNaRede(church.modelosDeRoteiro.put(modelo)));
    })

    .delete('/modelos-de-roteiro/:modelo', (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      church.modelosDeRoteiro.delete(modeloDe(id, c.req.param('modelo')).id);
      return c.body(null, 204);
    });
}
