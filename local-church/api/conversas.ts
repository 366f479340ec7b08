/*
 * Runs the conversations of the ministries: listing, paging, sending, deleting, marking as read
 * and counting what is unread. A Canal ties it together: conversa is the key under which messages
 * and read marks are kept, ministerios says who hears of changes, and arquivado closes it to new
 * messages. Routes that name a canal go through conversaAberta, which finds it only among those
 * open to the perfil. Changes to messages are stored first and then published, so nobody hears of
 * one that was not kept.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, lerCorpo, ministerioCom, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import {
  type Canal,
  canaisDe,
  canalConjunto,
  canalDaEscala,
  escalasComConversa,
  mensagemNaRede,
  mensagensDe,
  naoLidas,
  ultimaMensagem,
} from '@/local-church/conversas';
import { permissoesNo } from '@/local-church/direitos';
import type { LiveEvent } from '@/local-church/live';
import { leituraId } from '@/local-church/registros/conversas';
import type { Ministerio } from '@/local-church/registros/ministerios';
import type { Perfil } from '@/local-church/registros/pessoas';

/**
 * Used when limite is missing, is no number or is not above zero.
 */
const POR_PAGINA = 50;

/**
 * The sender makes up id_cliente and must repeat it when sending again, for it is how a repeat is
 * recognised.
 */
const Envio = z.object({
  texto: texto('Escreva uma mensagem.', 2000),
  id_cliente: z.string().min(1),
});

export function rotasDasConversas(church: Church) {
  // The name is looked up among the canais open to this perfil, so an unknown one and a closed one
  // are both refused with 403.
  function conversaAberta(c: Context<Env>): { ministerio: Ministerio; canal: Canal } {
    const ministerio = ministerioCom(church, c, 'area_do_membro');
    const pedido = c.req.param('canal');
    const canal = canaisDe(church, ministerio, c.get('perfil')).find((k) => k.canal === pedido);
    return canal ? { ministerio, canal } : recusar(403, 'Esta conversa não está aberta para você.');
  }

  // The right is checked in the ministry of the address, not in the others that share a joint
  // canal.
  function soLideranca(c: Context<Env>, ministerio: Ministerio) {
    if (!permissoesNo(church, ministerio, c.get('perfil')).pode_escrever) {
      recusar(403, 'Só quem escreveu ou a liderança pode fazer isso.');
    }
  }

  // A joint canal has several ministries, and each of them gets the event.
  const publicar = (canal: Canal, event: LiveEvent) => {
    for (const id of canal.ministerios) church.publish(id, event);
  };

  // The row is emptied and marked rather than removed, so its id, instant and id_cliente remain.
  const apagar = (id: string) => church.mensagens.change(id, { apagada: true, texto: '' });

  const situacao = (perfil: Perfil, canal: Canal) => ({
    canal: canal.canal,
    nao_lidas: naoLidas(church, perfil, canal),
    ultima: ultimaMensagem(church, canal),
  });

  // One line for each escala, with the joint conversation nested in it if there is one. The names
  // listed there are those of the other ministries, since the reader already knows their own.
  const linhasDasEscalas = (ministerio: Ministerio, perfil: Perfil) =>
    escalasComConversa(church, ministerio, perfil).map(({ escala, horario }) => {
      const canal = canalDaEscala(church, escala);
      const conjunto = canalConjunto(church, escala);
      return {
        ...situacao(perfil, canal),
        titulo: horario.titulo,
        escala_id: escala.id,
        data: horario.data,
        arquivada: canal.arquivado,
        conjunta: conjunto && {
          ...situacao(perfil, conjunto),
          ministerios: conjunto.ministerios
            .filter((id) => id !== ministerio.id)
            .map((id) => church.ministerios.get(id)?.nome),
        },
      };
    });

  return new Hono<Env>()
    .get('/', (c) => {
      const ministerio = ministerioCom(church, c, 'area_do_membro');
      const perfil = c.get('perfil');
      // Only 'geral' is taken from this list, because the conversations of the escalas are added
      // below with their title and date.
      const gerais = canaisDe(church, ministerio, perfil).filter(({ canal }) => canal === 'geral');
      return c.json([
        ...gerais.map((canal) => ({
          ...situacao(perfil, canal),
          titulo: 'Geral',
          arquivada: false,
          conjunta: null,
        })),
        ...linhasDasEscalas(ministerio, perfil).filter((linha) => !linha.arquivada),
      ]);
    })

    .get('/arquivadas', (c) => {
      const ministerio = ministerioCom(church, c, 'area_do_membro');
      // An archived line is worth showing only if something was written in it or in its joint
      // conversation. The order is the reverse of that in the main list.
      return c.json(
        linhasDasEscalas(ministerio, c.get('perfil'))
          .filter((linha) => linha.arquivada && (linha.ultima || linha.conjunta?.ultima))
          .reverse(),
      );
    })

    .get('/:canal/mensagens', (c) => {
      const { canal } = conversaAberta(c);
      const { antes, depois, limite } = c.req.query();
      const quantas = Number(limite) > 0 ? Number(limite) : POR_PAGINA;
      // Both bounds are strict, so the message at the edge is not sent twice. The cut takes the
      // newest of what is left: of 120 messages the first request gets the last 50, and passing
      // the oldest instant of those as antes gets the 50 before them. This relies on mensagensDe
      // giving the oldest first.
      const pagina = mensagensDe(church, canal)
        .filter((m) => (!antes || m.criada_em < antes) && (!depois || m.criada_em > depois))
        .slice(-quantas);
      return c.json(pagina.map((mensagem) => mensagemNaRede(church, canal, mensagem)));
    })

    .post('/:canal/mensagens', async (c) => {
      const { ministerio, canal } = conversaAberta(c);
      const perfil = c.get('perfil');
      const { texto, id_cliente } = await lerCorpo(c, Envio);
      const anteriores = mensagensDe(church, canal);
      // A phone that missed the reply sends the same message again.
      const repetida = anteriores.find(
        (m) => m.id_cliente === id_cliente && m.autor_user_id === perfil.id,
      );
      // This comes before the check for archiving, so a message that got through in time is still
      // confirmed when its repeat arrives late. Nothing is published a second time.
      if (repetida) return c.json(mensagemNaRede(church, canal, repetida));
      if (canal.arquivado) recusar(409, 'Esta conversa foi arquivada depois do culto.');

      // Pages are cut by the instant, so no two messages of a conversation share one.
      const ultima = Date.parse(anteriores.at(-1)?.criada_em ?? '') || 0;
      // If the clock is not past the last message, the new one is placed a millisecond after it:
      // with the last at 10:00:00.000 and the clock the same, it gets 10:00:00.001. In an empty
      // conversation the date does not parse, ultima is 0 and the clock decides.
      const mensagem = church.mensagens.put({
        id: randomUUID(),
        conversa: canal.conversa,
        ministerio_id: ministerio.id,
        autor_user_id: perfil.id,
        autor_pessoa_id: perfil.pessoa_id,
        texto,
        criada_em: new Date(Math.max(church.now().getTime(), ultima + 1)).toISOString(),
        editada_em: null,
        apagada: false,
        sistema: false,
        id_cliente,
      });
      const naRede = mensagemNaRede(church, canal, mensagem);
      publicar(canal, { tipo: 'mensagem', canal: canal.canal, mensagem: naRede });
      return c.json(naRede);
    })

    .delete('/:canal/mensagens/:mensagem', (c) => {
      const { ministerio, canal } = conversaAberta(c);
      // The search stays within this canal, so the id of a message from another conversation gives
      // 404.
      const mensagem =
        mensagensDe(church, canal).find((m) => m.id === c.req.param('mensagem')) ??
        recusar(404, 'Esta mensagem não existe mais.');
      // Authors may delete what they wrote; for anybody else's message the right to write in the
      // ministry is needed.
      if (mensagem.autor_user_id !== c.get('perfil').id) soLideranca(c, ministerio);
      apagar(mensagem.id);
      publicar(canal, {
        tipo: 'mensagem_apagada',
        canal: canal.canal,
        mensagem_id: mensagem.id,
      });
      return c.body(null, 204);
    })

    .post('/:canal/lida', async (c) => {
      const { canal } = conversaAberta(c);
      const { ate } = await lerCorpo(c, z.object({ ate: z.iso.datetime().nullable() }));
      const id = leituraId(c.get('perfil').id, canal.conversa);
      // Without an instant everything up to the last message counts as read. The mark only moves
      // forward, so an older instant from a second device does not bring messages back as unread,
      // and an empty conversation stores nothing, '' not being greater than ''.
      const lida = ate ?? mensagensDe(church, canal).at(-1)?.criada_em ?? '';
      if (lida > (church.leituras.get(id)?.ate ?? '')) church.leituras.put({ id, ate: lida });
      return c.body(null, 204);
    })

    .post('/:canal/limpar', (c) => {
      const { ministerio, canal } = conversaAberta(c);
      soLideranca(c, ministerio);
      // System messages survive the clearing. One event is published for the whole conversation,
      // not one for each message.
      for (const { id, sistema } of mensagensDe(church, canal)) {
        if (!sistema) apagar(id);
      }
      publicar(canal, { tipo: 'conversa_limpa', canal: canal.canal });
      return c.body(null, 204);
    });
}

export const rotasDasNaoLidas = (church: Church) =>
  new Hono<Env>().get('/me/conversas/nao-lidas', (c) => {
    const perfil = c.get('perfil');
    // The same conversa can turn up under several ministries. Keyed by conversa, it enters the
    // total once, yet it counts in full for each ministry: 3 unread in one shared by two
    // ministries give a total of 3 and 3 for each of them.
    const porConversa = new Map<string, number>();
    const porMinisterio = new Map<string, number>();
    for (const ministerio of church.ministerios.rows()) {
      for (const canal of canaisDe(church, ministerio, perfil)) {
        const quantas = canal.arquivado ? 0 : naoLidas(church, perfil, canal);
        // Leaves ministries with nothing unread out of the answer altogether.
        if (!quantas) continue;
        porConversa.set(canal.conversa, quantas);
        porMinisterio.set(ministerio.id, (porMinisterio.get(ministerio.id) ?? 0) + quantas);
      }
    }
    return c.json({
      total: [...porConversa.values()].reduce((soma, quantas) => soma + quantas, 0),
      por_ministerio: Object.fromEntries(porMinisterio),
    });
  });
