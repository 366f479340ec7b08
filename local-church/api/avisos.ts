import { Hono } from 'hono';
import type { Env } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { permissoesDe } from '@/local-church/direitos';
import { por } from '@/local-church/ordem';

/** Scheduled, ended and switched-off notices too: the leaders see when each one is on air. */
export const rotasDosAvisos = (church: Church) =>
  new Hono<Env>().get('/avisos', (c) => {
    const meus = permissoesDe(church, c.get('perfil')).map((p) => p.ministerio_id);
    return c.json(
      church.avisos
        .rows()
        .filter(({ ministerio_id }) => ministerio_id && meus.includes(ministerio_id))
        .sort(por(({ criado_em }) => criado_em))
        .reverse(),
    );
  });
