/*
 * Puts one permission check in front of the routes for children, rooms and printer.
 */
import { Hono } from 'hono';
import { rotasDasCriancas } from '@/local-church/api/criancas';
import { rotasDaImpressora } from '@/local-church/api/impressora';
import { type Env, recusar } from '@/local-church/api/request';
import { rotasDasSalas } from '@/local-church/api/salas';
import type { Church } from '@/local-church/church';
import { gerenciarKids } from '@/local-church/direitos';

/** What the kids' team works with. One right, asked here for all of it. */
export function rotasDaGestaoKids(church: Church) {
  const api = new Hono<Env>();
  for (const area of ['criancas', 'crianca-responsaveis', 'turmas', 'salas', 'kids']) {
    // Hono runs handlers in the order they were added, so these checks must be registered before
    // the routes below. A route under a new first segment needs that segment in the list, or it
    // goes unchecked.
    api.use(`/${area}/*`, async (c, next) => {
      if (!gerenciarKids(c.get('perfil'))) recusar(403, 'Só a equipe do Kids pode ver isto.');
      await next();
    });
  }
  return api
    .route('/', rotasDasCriancas(church))
    .route('/', rotasDasSalas(church))
    .route('/', rotasDaImpressora(church));
}
