/*
 * Lets the leaders of a ministry fill, adjust, restore, publish and delete its schedules. Each
 * route first passes ministerioDo, which demands pode_escrever. Paths with /culto/ name a service,
 * which may have no schedule yet; paths with :escala name a schedule that must exist. The routes
 * check the input and turn results into answers, while placing people and building a month
 * automatically are left to the imported functions.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import {
  type Env,
  escalaDo,
  lerCorpo,
  mes,
  ministerioCom,
  recusar,
  texto,
} from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { cultosDoMes } from '@/local-church/disponibilidade';
import { escalaDoCulto, mesmaFuncao, passou } from '@/local-church/escalas';
import { montarMes } from '@/local-church/mes-automatico';
import { mesDeEscalas } from '@/local-church/mes-de-escalas';
import {
  apagarEscala,
  colocar,
  gravarEquipe,
  mudarPosto,
  restaurarCulto,
} from '@/local-church/montar-escala';
import { diaDaSemana } from '@/local-church/tempo';

const SO_A_LIDERANCA = 'Só quem lidera este ministério monta a escala.';

const funcao = texto('Diga a função.', 80);
const quantidade = z.number().int().min(0).max(50);
const status = z.enum(['publicada', 'rascunho']);
const textoOuNulo = z.string().nullable();

const Colocar = z.object({ funcao, pessoa_id: z.string(), substituir: textoOuNulo });
const Ajuste = z.object({ funcao, quantidade, mesmo_dia_no_mes: z.boolean() });
/**
 * The client sends the whole former state of a service, and restaurarCulto receives it as soon as
 * its shape is checked. These routes keep no copy of their own to restore from.
 */
const Retrato = z.object({
  existia: z.boolean(),
  status: status.nullable(),
  postos: z.array(z.object({ funcao, quantidade })),
  itens: z.array(
    z.object({
      pessoa_id: z.string(),
      funcao,
      confirmada: z.boolean().nullable(),
      precisa_substituto: z.boolean(),
      motivo_substituto: textoOuNulo,
      manual: z.boolean(),
    }),
  ),
});
const Mes = z.object({ mes });
const Automatica = z.object({ mes, dividir_por_igual: z.boolean() });

/** The month as its leaders build it, service by service. */
export function rotasDaMontagem(church: Church) {
  const ministerioDo = (c: Context<Env>) =>
    ministerioCom(church, c, 'pode_escrever', SO_A_LIDERANCA);

  // An event of another kind gets the same 404 as a missing one. Since recusar never returns,
  // callers always hold a real service.
  function cultoDe(c: Context<Env>) {
    const evento = church.eventos.get(c.req.param('evento') ?? '');
    return evento?.tipo === 'culto' ? evento : recusar(404, 'Este culto não existe mais.');
  }

  return new Hono<Env>()
    .get('/escalas/mes', (c) => {
      const { id } = ministerioDo(c);
      // The month comes from the query, which lerCorpo doesn't read, so it is parsed here. A
      // missing month fails like a malformed one.
      const pedido = mes.safeParse(c.req.query('mes'));
      return pedido.success
        ? c.json(mesDeEscalas(church, id, pedido.data))
        : recusar(400, 'Informe o mês.');
    })

    .put('/escalas/culto/:evento/posto', async (c) => {
      const { id } = ministerioDo(c);
      const corpo = await lerCorpo(c, Colocar);
      const colocada = colocar(church, id, cultoDe(c), corpo);
      // A text from colocar is a refusal, and it becomes the message of the 409; anything else is
      // the result.
      return typeof colocada === 'string' ? recusar(409, colocada) : c.json(colocada);
    })

    .delete('/escalas/culto/:evento/posto', (c) => {
      const { id } = ministerioDo(c);
      const escala = escalaDoCulto(church, id, cultoDe(c).id);
      const { funcao = '', pessoa_id } = c.req.query();
      // Without a schedule there is nothing to take away, and the answer is 204 all the same.
      if (escala) {
        // A place goes only if both person and function match, so somebody who holds two functions
        // at a service keeps the other one.
        gravarEquipe(
          church,
          escala,
          escala.itens.filter(
            (lugar) => lugar.pessoa_id !== pessoa_id || !mesmaFuncao(lugar.funcao, funcao),
          ),
        );
      }
      return c.body(null, 204);
    })

    .put('/escalas/culto/:evento/postos', async (c) => {
      const { id } = ministerioDo(c);
      const { mesmo_dia_no_mes, ...posto } = await lerCorpo(c, Ajuste);
      const culto = cultoDe(c);
      // The first seven characters of the date are its YYYY-MM. For a service on a Sunday this
      // finds the month's other Sunday services that are neither cancelled nor over; without
      // mesmo_dia_no_mes the list is empty. The chosen service is left out because it is added
      // below and would otherwise be changed and counted twice.
      const outros = cultosDoMes(church, culto.data.slice(0, 7)).filter(
        (outro) =>
          mesmo_dia_no_mes &&
          outro.id !== culto.id &&
          !outro.cancelado &&
          !passou(church, outro) &&
          diaDaSemana(outro.data) === diaDaSemana(culto.data),
      );
      // The chosen service is changed in any case, even if it is over or cancelled; those
      // conditions hold only for the others.
      const removidos = [culto, ...outros].map((evento) =>
        mudarPosto(church, id, evento.id, posto),
      );
      // Adds up what mudarPosto returned for each service: 1, 0 and 2 give 3. The second number
      // leaves out the chosen service.
      return c.json({
        removidos: removidos.reduce((soma, n) => soma + n, 0),
        aplicado_em_outros: outros.length,
      });
    })

    .put('/escalas/culto/:evento/restaurar', async (c) => {
      const { id } = ministerioDo(c);
      const retrato = await lerCorpo(c, Retrato);
      restaurarCulto(church, id, cultoDe(c).id, retrato);
      return c.body(null, 204);
    })

    .post('/escalas/publicar-mes', async (c) => {
      const { id } = ministerioDo(c);
      const corpo = await lerCorpo(c, Mes);
      // Services without a schedule drop out through the empty array. Empty drafts stay drafts, so
      // a month can be published while parts of it are still unfilled.
      const prontas = cultosDoMes(church, corpo.mes)
        .filter((evento) => !evento.cancelado && !passou(church, evento))
        .flatMap((evento) => escalaDoCulto(church, id, evento.id) ?? [])
        .filter((escala) => escala.status === 'rascunho' && escala.itens.length > 0);
      for (const escala of prontas) church.escalas.change(escala.id, { status: 'publicada' });
      // The answer is how many schedules were published just now, 0 if none was ready.
      return c.json(prontas.length);
    })

    .post('/escalas/automatica', async (c) => {
      const { id } = ministerioDo(c);
      const corpo = await lerCorpo(c, Automatica);
      return c.json(montarMes(church, id, corpo.mes, corpo.dividir_por_igual));
    })

    .post('/escalas/:escala/publicar', (c) => {
      const { id, itens, quando } = escalaDo(church, c, ministerioDo(c));
      // Only a schedule tied to an event needs somebody on it; one whose evento_id is null may be
      // published empty.
      if (quando.evento_id !== null && itens.length === 0) {
        recusar(409, 'Escale ao menos uma pessoa antes de publicar.');
      }
      church.escalas.change(id, { status: 'publicada' });
      return c.body(null, 204);
    })

    .delete('/escalas/:escala', (c) => {
      apagarEscala(church, escalaDo(church, c, ministerioDo(c)));
      return c.body(null, 204);
    });
}
