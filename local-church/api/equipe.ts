import { Hono } from 'hono';
import { type Env, ministerioCom, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';

/** The people of a ministry. */
export const rotasDaEquipe = (church: Church) =>
  new Hono<Env>().get('/pessoas/aniversariantes', (c) => {
    const { id } = ministerioCom(church, c, 'lista_participantes');
    const mes = Number(c.req.query('mes'));
    if (!Number.isInteger(mes) || mes < 1 || mes > 12) recusar(400, 'Informe o mês.');
    return c.json(
      church.vinculos
        .rows()
        .filter(({ ministerio_id }) => ministerio_id === id)
        .flatMap(({ pessoa_id }) => church.pessoas.get(pessoa_id) ?? [])
        .flatMap(({ id: pessoa_id, nome, foto, data_nascimento }) =>
          Number(data_nascimento?.slice(5, 7)) === mes
            ? [{ pessoa_id, nome, foto, dia_mes: `-${data_nascimento?.slice(4)}` }]
            : [],
        )
        .sort(por(({ dia_mes }) => dia_mes)),
    );
  });
