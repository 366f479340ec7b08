/*
 * Calculates a ministry's financial statement for a period, closes it under a name and gives back
 * those already closed. Every route needs the financeiro right. A closed statement is answered
 * from its stored retrato, not calculated again.
 */
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { dia, type Env, lerCorpo, ministerioCom, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { nomeDe } from '@/local-church/livro';
import { fecharPrestacao, prestacaoDe } from '@/local-church/prestacoes';

const Periodo = z.object({ de: dia, ate: dia });
const Fechamento = Periodo.extend({ rotulo: texto('Dê um nome ao período.', 100) });

/**
 * Days are YYYY-MM-DD texts, so comparing them as text follows the calendar. The same day twice is
 * a valid period of one day.
 */
const emOrdem = ({ de, ate }: z.infer<typeof Periodo>) => {
  if (ate < de) recusar(422, 'O último dia não pode vir antes do primeiro.');
};

/** What a ministry tells the church about its money. */
export const rotasDasPrestacoes = (church: Church) =>
  new Hono<Env>()
    .get('/', (c) => {
      const ministerio = ministerioCom(church, c, 'financeiro');
      // A failed parse has no data, so a missing or impossible day ends in the 400 below.
      const periodo = Periodo.safeParse(c.req.query()).data;
      if (!periodo) return recusar(400, 'Informe o período.');
      emOrdem(periodo);
      return c.json(prestacaoDe(church, ministerio, periodo));
    })

    .post('/', async (c) => {
      const ministerio = ministerioCom(church, c, 'financeiro');
      const fechamento = await lerCorpo(c, Fechamento, 422);
      emOrdem(fechamento);
      const criado_por = c.get('perfil').pessoa_id;
      // The author is taken from who is signed in; the body has no say in it.
      return c.json(fecharPrestacao(church, ministerio, { ...fechamento, criado_por }).retrato);
    })

    /** The latest first: that is the one that was presented. */
    .get('/guardadas', (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      // Nothing is sorted here: the latest comes first only as long as rows() yields the oldest
      // first. The retrato is left out and fetched one by one.
      return c.json(
        church.prestacoes
          .rows()
          .filter(({ ministerio_id }) => ministerio_id === id)
          .reverse()
          .map(({ ministerio_id: _, retrato: __, criado_por, ...guardada }) => ({
            ...guardada,
            criado_por_nome: nomeDe(church, criado_por),
          })),
      );
    })

    .get('/guardadas/:guardada', (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      const guardada = church.prestacoes.get(c.req.param('guardada'));
      // A statement of another ministry gets the same 404 as one that doesn't exist.
      return guardada?.ministerio_id === id
        ? c.json(guardada.retrato)
        : recusar(404, 'Esta prestação não foi encontrada.');
    });
