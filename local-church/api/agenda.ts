import { Hono } from 'hono';
import type { Env } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';

/** The church's own agenda. */
export const rotasDaAgenda = (church: Church) =>
  new Hono<Env>().get('/eventos', (c) =>
    c.json(church.eventos.rows().sort(por(({ data, hora_inicio }) => `${data} ${hora_inicio}`))),
  );
