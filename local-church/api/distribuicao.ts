import { Hono } from 'hono';
import type { Church } from '@/local-church/church';

/** What the church tells those who have the app from a file. It has told them nothing so far. */
export const rotasDaDistribuicao = (church: Church) =>
  new Hono().get('/app/android-distribuicao', (c) => {
    const { publicada } = church.distribuicao;
    return publicada === undefined ? c.body(null, 204) : Response.json(publicada);
  });
