import { Hono } from 'hono';
import type { Env } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { permissoesDe } from '@/local-church/direitos';
import { por } from '@/local-church/ordem';

export const rotasDaAgenda = (church: Church) =>
  new Hono<Env>()
    .get('/eventos', (c) =>
      c.json(church.eventos.rows().sort(por(({ data, hora_inicio }) => `${data} ${hora_inicio}`))),
    )

    .get('/eventos-ministerio', (c) => {
      const meus = new Set(permissoesDe(church, c.get('perfil')).map((p) => p.ministerio_id));
      return c.json(
        church.encontros
          .rows()
          .filter((e) => e.visibilidade === 'igreja' || meus.has(e.ministerio_id))
          .sort(por(({ data, hora }) => `${data} ${hora}`))
          .map((encontro) => {
            const ministerio = church.ministerios.get(encontro.ministerio_id);
            return {
              ...encontro,
              ministerio_nome: ministerio?.nome ?? null,
              ministerio_cor: ministerio?.cor ?? null,
            };
          }),
      );
    });
