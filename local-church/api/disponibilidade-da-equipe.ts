/*
 * Lets whoever leads a ministry ask for a month's availability, follow the answers and withdraw
 * the question. A request belongs to one ministry and one month; the answers are rows of their own
 * that point to it by pedido_id and are written by the members' routes. The read joins the
 * request, the team, the month's services and the answers, corrected by absences. Every route
 * starts with doLider, and the ministry id it yields limits all that follows.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import {
  dia,
  type Env,
  lerCorpo,
  mes,
  ministerioCom,
  recusar,
  SO_QUEM_LIDERA,
} from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { cultosDoMes, motivoDaAusencia, pedidoDoMes } from '@/local-church/disponibilidade';
import { equipeDe, pessoaNaRede } from '@/local-church/equipe';
import { escalaDoCulto, postosDe } from '@/local-church/escalas';
import type { PedidoDeDisponibilidade } from '@/local-church/registros/disponibilidade';
import { somarMeses } from '@/local-church/tempo';

const Pedido = z.object({
  mes,
  respostas_ate: dia,
  recado: z.string().trim().max(500, 'Use até 500 caracteres no recado.').nullable(),
});

/** Leaders ask their team who can serve in a month, and read the answers. */
export function rotasDaDisponibilidadeDaEquipe(church: Church) {
  // A function and not a value: the routes are built once, but each request needs the current day.
  const hoje = () => church.agora().dia;

  const doLider = (c: Context<Env>) => ministerioCom(church, c, 'pode_escrever', SO_QUEM_LIDERA);

  const cultosDe = (doMes: string) => cultosDoMes(church, doMes).filter((e) => !e.cancelado);

  const respostasDe = (pedidoId: string) =>
    church.respostasDeDisponibilidade.rows().filter((r) => r.pedido_id === pedidoId);

  const pedidoNaRede = ({ ministerio_id: _, ...pedido }: PedidoDeDisponibilidade) => pedido;

  // The months that still have a service to come, once each and in order; today's service counts.
  // On 2024-05-20, services on 05-12, 05-26, 06-02 and 06-09 give 2024-05 and 2024-06. The POST
  // accepts only months from this list.
  function mesesQueVem(ministerioId: string) {
    const meses = church.eventos
      .rows()
      .filter((e) => e.tipo === 'culto' && !e.cancelado && e.data >= hoje())
      .map(({ data }) => data.slice(0, 7));
    return [...new Set(meses)].sort().map((doMes) => ({
      mes: doMes,
      ja_pedido: pedidoDoMes(church, ministerioId, doMes) !== undefined,
    }));
  }

  return new Hono<Env>()
    .get('/disponibilidade', (c) => {
      const { id } = doLider(c);
      // Without mes the read opens on next month: on 2024-05-20 that is 2024-06. A mes that
      // doesn't parse leaves data undefined and is refused on the next line.
      const lido = mes.safeParse(c.req.query('mes') ?? somarMeses(hoje().slice(0, 7), 1));
      const doMes = lido.data ?? recusar(400, 'Informe o mês.');
      const pedido = pedidoDoMes(church, id, doMes);
      // Team and services come even when nothing has been asked yet; only the answers are then
      // empty. Each postos adds up quantities: posts for 2 and 1 people make 3.
      return c.json({
        mes: doMes,
        pedido: pedido ? pedidoNaRede(pedido) : null,
        equipe: equipeDe(church, id).map(pessoaNaRede),
        cultos: cultosDe(doMes).map(({ id: evento_id, nome, data, hora_inicio }) => ({
          evento_id,
          nome,
          data,
          hora: hora_inicio,
          postos: postosDe(church, id, escalaDoCulto(church, id, evento_id)).reduce(
            (soma, { quantidade }) => soma + quantidade,
            0,
          ),
        })),
        respostas: (pedido ? respostasDe(pedido.id) : []).map(({ pessoa_id, evento_id, pode }) => {
          const data = church.eventos.get(evento_id)?.data ?? '';
          // Days marked since the answer count more than it.
          return {
            pessoa_id,
            evento_id,
            pode: pode && !motivoDaAusencia(church, pessoa_id, data),
          };
        }),
        meses: mesesQueVem(id),
      });
    })

    .post('/disponibilidade/pedidos', async (c) => {
      const { id } = doLider(c);
      const { recado, ...corpo } = await lerCorpo(c, Pedido);
      // A deadline of today still passes.
      if (corpo.respostas_ate < hoje()) recusar(400, 'O prazo para responder já passou.');
      if (!mesesQueVem(id).some((outro) => outro.mes === corpo.mes)) {
        recusar(400, 'Este mês não tem culto em que a equipe possa servir.');
      }
      // One request per ministry and month, since pedidoDoMes finds a request by just these two.
      if (pedidoDoMes(church, id, corpo.mes)) {
        recusar(409, 'A equipe já recebeu a pergunta deste mês.');
      }
      const pedido = church.pedidosDeDisponibilidade.put({
        ...corpo,
        id: randomUUID(),
        ministerio_id: id,
        pedido_em: church.now().toISOString(),
        recado: recado || null,
      });
      return c.json({ pedido: pedidoNaRede(pedido), pessoas: equipeDe(church, id).length });
    })

    .delete('/disponibilidade/pedidos/:pedido', (c) => {
      const { id } = doLider(c);
      const pedido = church.pedidosDeDisponibilidade.get(c.req.param('pedido'));
      // An unknown id gives undefined, which differs from the ministry's id as well, so a missing
      // request and one of another ministry share this 404.
      if (pedido?.ministerio_id !== id) return recusar(404, 'Este pedido não existe mais.');
      // Answers are found only through the request's id, so they go with it or would stay behind
      // unclaimed. The loop runs over a filtered copy, and deleting doesn't make it skip rows.
      for (const resposta of respostasDe(pedido.id)) {
        church.respostasDeDisponibilidade.delete(resposta.id);
      }
      church.pedidosDeDisponibilidade.delete(pedido.id);
      return c.body(null, 204);
    });
}
