/*
 * Holds the member's side of availability: absences, and the answers to the monthly requests of
 * the ministries where he or she serves. The person is taken from the request's profile, not from
 * the body or the address. An absence outweighs a yes, so motivoDaAusencia is consulted both when
 * answers are stored and when they are read. Absences are written and removed through
 * registrarAusencia and removerAusencia, and the first also reports the schedules that the person
 * leaves.
 */
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { dia, type Env, lerCorpo, recusar } from '@/local-church/api/request';
import { registrarAusencia, removerAusencia } from '@/local-church/ausencias';
import type { Church } from '@/local-church/church';
import { permissoesDe } from '@/local-church/direitos';
import { cultosDoMes, motivoDaAusencia, respostaDoCulto } from '@/local-church/disponibilidade';
import { horarioDa, publicada } from '@/local-church/escalas';
import { por } from '@/local-church/ordem';
import {
  type Indisponibilidade,
  type PedidoDeDisponibilidade,
  respostaId,
} from '@/local-church/registros/disponibilidade';
import type { Perfil } from '@/local-church/registros/pessoas';

/**
 * Measured after trimming, so four spaces don't pass for a reason.
 */
const motivo = z
  .string()
  .trim()
  .min(4, 'Conte o motivo em poucas palavras.')
  .max(280, 'Use até 280 caracteres no motivo.');
const Periodo = z.object({ data_inicio: dia, data_fim: dia, motivo });

/** What a member says about his or her own time, for all ministries at once. */
export function rotasDaDisponibilidade(church: Church) {
  const hoje = () => church.agora().dia;

  // Fields are picked by name, so that pessoa_id, observacao, registrado_por and the saidas of a
  // new absence stay out of the answer.
  const naRede = ({ id, tipo, motivo, data_inicio, data_fim, dia_semana }: Indisponibilidade) => ({
    id,
    tipo,
    motivo,
    data_inicio,
    data_fim,
    dia_semana,
  });

  // Requests of the ministries that give this profile the indisponibilidade right, earliest month
  // first. Those past their deadline stay in the list. Reading and answering both start from here,
  // so a request outside it is a 404 for this member.
  const pedidosPara = (perfil: Perfil): PedidoDeDisponibilidade[] => {
    const serveEm = permissoesDe(church, perfil)
      .filter((permissoes) => permissoes.indisponibilidade)
      .map((permissoes) => permissoes.ministerio_id);
    return church.pedidosDeDisponibilidade
      .rows()
      .filter((pedido) => serveEm.includes(pedido.ministerio_id))
      .sort(por(({ mes }) => mes));
  };

  const cultosDo = (pedido: PedidoDeDisponibilidade) =>
    cultosDoMes(church, pedido.mes).filter(({ cancelado }) => !cancelado);

  // The deadline day itself is still open: with respostas_ate at 2024-05-20, aberto is true on the
  // 20th and false on the 21st, the same limit that the PUT applies.
  const pedidoNaRede = (pedido: PedidoDeDisponibilidade, pessoaId: string) => ({
    pedido_id: pedido.id,
    ministerio_id: pedido.ministerio_id,
    ministerio_nome: church.ministerios.get(pedido.ministerio_id)?.nome ?? '',
    mes: pedido.mes,
    respostas_ate: pedido.respostas_ate,
    recado: pedido.recado,
    aberto: hoje() <= pedido.respostas_ate,
    cultos: cultosDo(pedido).map(({ id, nome, data, hora_inicio }) => {
      // No row means not answered yet, which goes out as null and not as a no. The absence is
      // worked out at each read, so one marked after the answer shows up beside it.
      const resposta = respostaDoCulto(church, pedido, pessoaId, id);
      return {
        evento_id: id,
        nome,
        data,
        hora: hora_inicio,
        resposta: resposta ? (resposta.pode ? 'pode' : 'nao') : null,
        indisponivel: motivoDaAusencia(church, pessoaId, data),
      };
    }),
  });

  return new Hono<Env>()
    .get('/indisponibilidades/minhas', (c) => {
      const { pessoa_id } = c.get('perfil');
      const minhas = church.indisponibilidades
        .rows()
        .filter((i) => i.pessoa_id === pessoa_id)
        .sort(por(({ data_inicio }) => data_inicio ?? ''));
      return c.json(minhas.map(naRede));
    })

    .post('/indisponibilidades/minhas', async (c) => {
      const perfil = c.get('perfil');
      // The right in a single ministry is enough, because the absence isn't tied to one.
      if (!permissoesDe(church, perfil).some((permissoes) => permissoes.indisponibilidade)) {
        recusar(403, 'Só quem serve em um ministério marca indisponibilidade.');
      }
      const periodo = await lerCorpo(c, Periodo);
      if (periodo.data_fim < periodo.data_inicio) {
        recusar(400, 'O último dia não pode vir antes do primeiro.');
      }
      // A period that has already begun is fine as long as it isn't over: on 2024-05-20, 05-18 to
      // 05-20 passes and 05-10 to 05-19 doesn't.
      if (periodo.data_fim < hoje()) recusar(400, 'Este período já passou.');
      const ausencia = registrarAusencia(church, {
        ...periodo,
        pessoa_id: perfil.pessoa_id,
        tipo: 'periodo',
        observacao: null,
        dia_semana: null,
        registrado_por: null,
      });
      // On drafts the person hasn't seen his or her name.
      const datas = ausencia.saidas.flatMap(({ escala_id }) => {
        const escala = church.escalas.get(escala_id);
        return escala && publicada(escala) ? [horarioDa(church, escala).data] : [];
      });
      // Two schedules on the same day free one date, hence the Set.
      return c.json({
        indisponibilidade: naRede(ausencia),
        datas_liberadas: [...new Set(datas)],
      });
    })

    .delete('/indisponibilidades/minhas/:id', (c) => {
      const minha = church.indisponibilidades.get(c.req.param('id'));
      // An unknown id gives undefined, which is no one's pessoa_id, so a period that is gone and
      // one of somebody else get the same answer.
      if (minha?.pessoa_id !== c.get('perfil').pessoa_id) {
        return recusar(404, 'Este período não existe mais.');
      }
      removerAusencia(church, minha);
      return c.body(null, 204);
    })

    .get('/minha-disponibilidade', (c) => {
      const perfil = c.get('perfil');
      return c.json(pedidosPara(perfil).map((pedido) => pedidoNaRede(pedido, perfil.pessoa_id)));
    })

    .put('/minha-disponibilidade/:pedido', async (c) => {
      const perfil = c.get('perfil');
      const pedido =
        pedidosPara(perfil).find(({ id }) => id === c.req.param('pedido')) ??
        recusar(404, 'Este pedido não existe mais.');
      const { pode } = await lerCorpo(c, z.object({ pode: z.array(z.string()) }));
      if (pedido.respostas_ate < hoje()) recusar(409, 'O prazo para responder já terminou.');
      // Goes over the month's services and not over the ids sent: a service left out is stored as
      // a no, and an id from elsewhere is ignored. Of services A, B and C, with A and C sent and
      // an absence on C's day, A is stored as true, B and C as false.
      for (const culto of cultosDo(pedido)) {
        // The id is made of request, person and service, so answering again overwrites the earlier
        // answer where a random id would add a second one.
        church.respostasDeDisponibilidade.put({
          id: respostaId(pedido.id, perfil.pessoa_id, culto.id),
          pedido_id: pedido.id,
          pessoa_id: perfil.pessoa_id,
          evento_id: culto.id,
          pode: pode.includes(culto.id) && !motivoDaAusencia(church, perfil.pessoa_id, culto.data),
        });
      }
      return c.json(pedidoNaRede(pedido, perfil.pessoa_id));
    });
}
